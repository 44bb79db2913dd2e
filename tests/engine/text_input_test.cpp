/*
 * Drives text entry without a GPU or sound and compares the box's text and events with what is
 * expected. A tap through the TouchRouter or a call to Open chooses the box; then Compose holds
 * unfinished text, Commit enters text, and Key moves, selects or deletes. The last tests go
 * through WindowEvents, which also sees hidden boxes and shares key presses between the box and
 * the scene.
 */
#include "engine/text/text_input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/window_events.h"
#include "engine/engine.h"
#include "engine/scene/input.h"
#include "engine/text/edit_box.h"

namespace {

struct Scene : XNode {
  Scene() { running_ = true; }
};

// The order of the members matters: the engine is built first, because the input and the nodes
// need it, and is destroyed last.
struct TextInputTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  TextInput& input = Engine::Get<TextInput>();
  Ref<Scene> scene = Make<Scene>();
  Ref<XEditBox> box = XEditBox::create({200, 40}, "res/xui/common/input.png");
  std::string events;

  void SetUp() override {
    scene->addChild(box);
    // The names are joined in order, so one comparison checks both which events came and their
    // sequence.
    box->addEventListener([this](const std::string& event, XEditBox*) { events += event + " "; });
  }
  // Began and Ended carry the same touch id, 1, and so form one tap. The root is set first because
  // the router looks for the box below it.
  void Tap(Point p) {
    auto& router = Engine::Get<TouchRouter>();
    router.SetRoot(scene);
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended}) router.Handle(kind, 1, p);
  }
};

TEST_F(TextInputTest, ATappedBoxTakesTextUntilTheNextTapElsewhere) {
  box->setOpacity(0);
  // No box is open yet, so this text is dropped and must not turn up after the tap.
  input.Commit("无人");
  Tap({0, 0});
  EXPECT_TRUE(input.IsActive());
  input.Compose("ni hao", 6);
  EXPECT_EQ(box->getText(), "");
  input.Commit("你好");
  // This tap is still inside the box, which reaches 100 to each side and 20 up and down, so
  // editing goes on without a second "began". The next one is outside and ends it.
  Tap({50, 10});
  Tap({500, 300});
  input.Commit("晚了");
  EXPECT_FALSE(input.IsActive());
  EXPECT_EQ(box->getText(), "你好");
  EXPECT_EQ(events, "began changed ended return ");
}

// Each row starts behind the last character of 剑气山河. In "{{<三" two steps with shift select 山河,
// Left goes to the start of that selection, and 三 lands behind 剑气. The fifth backspace finds an
// empty line and changes nothing.
TEST_F(TextInputTest, KeysEditTheLine) {
  input.Open(box);
  for (auto [keys, text] : std::initializer_list<std::pair<std::string, std::string>>{
           {"<<一", "剑气一山河"},
           {"^>`", "剑山河"},  // ` deletes, ^ is home
           {"\b\b\b\b\b", ""},
           {"{{二", "剑气二"},       // { and } move with the shift key
           {"{{<三", "剑气三山河"},  // a selection collapses to its side
           {"*四", "四"},            // * selects all
           {">>>>五", "剑气山河五"}}) {
    box->setText("剑气山河");
    input.Key(EditKey::End);
    const std::string codes = "<>^`\b*{}";
    const EditKey meant[] = {EditKey::Left,      EditKey::Right,     EditKey::Home, EditKey::Delete,
                             EditKey::Backspace, EditKey::SelectAll, EditKey::Left, EditKey::Right};
    for (size_t i = 0; i < keys.size(); ++i) {
      size_t code = codes.find(keys[i]);
      if (code == codes.npos) {
        // The first byte that is no code starts the text, and the whole rest is committed so that
        // no UTF-8 character is split.
        input.Commit(keys.substr(i));
        break;
      }
      // Codes 6 and 7 are { and }, which repeat Left and Right with shift held.
      input.Key(meant[code], code >= 6);
    }
    EXPECT_EQ(box->getText(), text) << keys;
  }
}

TEST_F(TextInputTest, TextFromTheClipboardFitsTheLine) {
  box->setMaxLength(6);
  input.Open(box);
  // The line break becomes a space and the control character vanishes. The space counts, so 一二,
  // the space and 三四五 fill the six characters and the rest is cut.
  input.Commit("一二\n三\x01四五六七八");
  EXPECT_EQ(box->getText(), "一二 三四五");
  input.Key(EditKey::Home);
  input.Key(EditKey::Right, true);
  // With true the selection is also removed from the box, as a cut does.
  EXPECT_EQ(input.Copy(true), "一");
  EXPECT_EQ(box->getText(), "二 三四五");
  box->setPassword(true);
  input.Key(EditKey::SelectAll);
  EXPECT_EQ(input.Copy(), "");
}

TEST_F(TextInputTest, TabGoesToTheNextBoxAndReturnEndsTheLast) {
  auto second = XEditBox::create({200, 40}, ""), hidden = XEditBox::create({200, 40}, "");
  second->setPosition(0, 100);
  hidden->setPosition(0, 200);
  hidden->setVisible(false);
  auto row = Make<XNode>();
  row->addChild(second);
  // The second box sits a level deeper than the first, and the hidden one comes last. Tab must
  // find the one and pass over the other, which makes the second box the last where Return ends
  // the editing.
  for (const Ref<XNode>& node : {row, Ref<XNode>(hidden)}) scene->addChild(node);
  Engine::Get<TouchRouter>().SetRoot(scene);
  XEditBox* entered = nullptr;
  input.SetEnterHandler([&](XEditBox* of) { entered = of; });
  box->setText("剑客");
  second->setPassword(true);
  second->setText("123456");
  input.Open(box);
  input.Key(EditKey::Tab);
  input.Commit("1");  // replaces the password's dots
  input.Key(EditKey::Tab, true);
  // Going back by Tab selects the whole text, so 剑客 is replaced and not extended.
  input.Commit("山");
  EXPECT_EQ(box->getText() + second->getText(), "山1");
  input.Key(EditKey::Tab);
  EXPECT_FALSE(entered);
  input.Key(EditKey::Return);
  EXPECT_EQ(entered, second);
  EXPECT_FALSE(input.IsActive());
  Tap({0, 100});
  input.Commit("2");
  EXPECT_EQ(second->getText(), "2");
}

TEST_F(TextInputTest, TakesNoLettersThatCanNotBeShown) {
  input.Open(box);
  input.Commit("剑\U0010FFFD\U000E0041客");
  EXPECT_EQ(box->getText(), "剑客");
}

TEST_F(TextInputTest, KeysBelongToTheInputMethodWhileItComposes) {
  input.Open(box);
  input.Commit("剑");
  input.Compose("shan", 4);
  // None of these keys may reach the box: Return and Escape would end the editing, and Backspace
  // would delete 剑.
  for (auto key : {EditKey::Backspace, EditKey::Return, EditKey::Escape, EditKey::SelectAll}) input.Key(key);
  EXPECT_TRUE(input.IsComposing());
  input.Commit("山");
  EXPECT_EQ(box->getText(), "剑山");
  // The input method finished the composition itself by committing, so it needs no reset.
  EXPECT_FALSE(input.TakeReset());
}

// However the composition ends, the input method must not continue it in the next text.
TEST_F(TextInputTest, ACompositionEndsWithTheEditing) {
  auto other = XEditBox::create({200, 40}, "");
  other->setPosition(0, 100);
  scene->addChild(other);
  // Four ways to break off a composition: new text from the program, a tap in the same box,
  // another box opened, and a tap outside.
  const std::function<void()> ends[] = {[&] { box->setText("新"); },
                                        [&] {
                                          Tap({0, 0});
                                        },
                                        [&] { input.Open(other); },
                                        [&] {
                                          Tap({500, 300});
                                        }};
  for (const auto& end : ends) {
    input.Open(box);
    input.Compose("shan", 4);
    end();
    EXPECT_FALSE(input.IsComposing());
    EXPECT_TRUE(input.TakeReset());
    // Taking the reset clears it, so each broken composition is reported once.
    EXPECT_FALSE(input.TakeReset());
  }
  EXPECT_EQ(box->getText(), "新");
  EXPECT_EQ(other->getText(), "");
}

TEST_F(TextInputTest, AFingerSelects) {
  box->setText("剑气山河");  // 20 wide each, from -87 on
  Tap({-90, 0});
  auto& router = Engine::Get<TouchRouter>();
  // The borders between characters lie at -67, -47 and -27. The touch at -66 is nearest to -67,
  // behind 剑, and -28 is nearest to -27, behind 山, which selects 气山.
  router.Handle(XuiTouchEventType::Began, 1, {-66, 0});
  router.Handle(XuiTouchEventType::Moved, 1, {-28, 0});
  router.Handle(XuiTouchEventType::Ended, 1, {-28, 0});
  EXPECT_EQ(input.Copy(), "气山");
  input.Compose("jian", 4);
  input.Commit("见");
  EXPECT_EQ(box->getText(), "剑见河");
}

TEST_F(TextInputTest, ABoxThatIsHiddenOrGoesEndsItsEditing) {
  WindowEvents window;
  const Viewport viewport({200, 100}, {200, 100});
  auto edit = [&] {
    input.Open(box);
    input.Compose("shan", 4);
  };
  edit();
  scene->setVisible(false);
  // Hiding a parent is enough, and it counts at once, before the window's next update.
  EXPECT_FALSE(input.IsActive());
  window.Update(viewport);
  EXPECT_EQ(events, "began ended return ");
  scene->setVisible(true);
  window.Update(viewport);
  EXPECT_FALSE(input.IsActive());
  edit();
  scene->removeAllChildren();
  // Drops the test's own reference after the scene's, so the update and the commit that follow
  // must cope with a box that is gone.
  box = nullptr;
  window.Update(viewport);
  input.Commit("谁");
}

TEST_F(TextInputTest, KeysGoToTheBoxOrToTheGame) {
  std::string heard;
  auto layer = XLayer::create();
  layer->addKeyListener([&](int code, KeyEventType kind) {
    heard += (code == kBackKey ? "back" : std::string(1, char(code))) +
             (kind == KeyEventType::Pressed ? "+ " : "- ");
  });
  scene->addChild(layer);
  WindowEvents window;
  auto key = [&](SDL_Keycode code, bool down, int with = KMOD_NONE) {
    SDL_Event event{.type = uint32_t(down ? SDL_KEYDOWN : SDL_KEYUP)};
    event.key.keysym.sym = code;
    event.key.keysym.mod = uint16_t(with);
    window.Handle(event, {});
  };
  key(SDLK_w, true);
  input.Open(box);
  // The press came before the box opened, so the release still goes to the layer; otherwise the
  // game would take W as held down.
  key(SDLK_w, false);
  key(SDLK_a, true);
  key(SDLK_a, false);
  key(SDLK_b, true, KMOD_SHIFT);
  key(SDLK_1, true, KMOD_SHIFT);  // which sign that is only the keyboard knows
  EXPECT_EQ(box->getText(), "aB") << "typed before the window knew of the box";
  key(SDLK_ESCAPE, true);
  EXPECT_FALSE(input.IsActive());
  // The press closed the box, and its release is kept from the layer too. Only the next Escape is
  // heard as back.
  key(SDLK_ESCAPE, false);
  EXPECT_EQ(heard, "W+ W- ");
  key(SDLK_ESCAPE, true);
  key(SDLK_ESCAPE, false);
  EXPECT_EQ(heard, "W+ W- back+ back- ");
}

}  // namespace
