// The client, played by touches and keys. Tests may read the server's state, or change it where the way to it would be long.
#pragma once
#include <SDL.h>

#include "engine/app/app.h"
#include "engine/app/window_events.h"
#include "engine/base/clock.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/presses.h"
#include "engine/scene/touch.h"
#include "engine/text/utf8.h"
#include "game/feature.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/boot/test_client.h"
#include "tests/event_pages.h"

struct PlayedClient : ClientTest {
  PlayedClient() { realm.Publish(); }

  // Runs frames until then, and restarts the client if it asks for that. Sockets, disks and workers need real time, so it gives up only
  // after so many frames and seconds.
  template <class F>
  bool Until(F reached) {
    constexpr int kFrames = 5000;
    constexpr double kSeconds = 30;
    const double begun = XCommon::getHighPrecisionTime();
    for (int i = 0; !(run && reached()); ++i) {
      if (i >= kFrames && XCommon::getHighPrecisionTime() - begun > kSeconds) return false;
      if (!run || Engine::Get<App>().GetNext() == App::Next::Restart) ++starts, StartOnNet(false);
      Frame(1, step);
      Engine::Get<App>().RunFrame(step);
      realm.game.step = step;
      realm.Update(1);
    }
    return true;
  }
  int starts = 0;
  double step = 0.02;  // seconds of the client's clock in a frame
  void Wait(double seconds) {
    Until([&] { return (seconds -= step) < 0; });
  }

  // --- what the player sees ---

  static Node Find(const char* window, const char* node) {
    BaseView* view = ViewManager::Instance ? ViewManager::GetView(window) : nullptr;
    return view && view->IsOpen() && view->IsLoadedIndex(0) && view->Has(node) ? view->N(node) : Node();
  }
  // A node of a dialog, which has no record among the windows.
  static Node Shown(const char* node) {
    const Node found = RenderUnit::Instance ? Node(RenderUnit::Instance->GetUiNode())[node] : Node();
    return found && found.As()->isShown() ? found : Node();
  }
  static bool Shows(const std::string& text, XNode* among = &Engine::Get<GameScene>()) {
    auto* words = dynamic_cast<XTextWidget*>(among);
    auto& children = among->getChildren();
    return among->isVisible() && ((words && words->getString() == text) ||
                                  std::any_of(children.begin(), children.end(),
                                              [&](auto& child) { return Shows(text, child.get()); }));
  }
  bool Reads(const std::string& text) {
    return Until([=] { return Shows(text); });
  }
  static std::string GetOpenWindows() {
    std::string open;
    for (const ViewDef* def : GetAllRoots())
      if (def->view_obj && def->view_obj->IsOpen()) open += " " + def->def_str;
    return open;
  }
  static std::string Place() { return Shown("labPlace").GetText(); }

  // --- what the player does ---

  void Tell(const SDL_Event& event) {
    const App& app = Engine::Get<App>();
    window_.Handle(event, Viewport(app.GetFrameSize(), app.GetViewSize()));
  }
  void Finger(SDL_EventType what, Point at) {
    const Size view = Engine::Get<App>().GetViewSize();
    SDL_Event event{};
    event.type = what;
    event.tfinger.x = at.x / view.width;
    event.tfinger.y = 1 - at.y / view.height;
    Tell(event);
  }
  void Touch(Point at) {
    Engine::Get<Presses>().Wait();
    Finger(SDL_FINGERDOWN, at);
    Finger(SDL_FINGERUP, at);
    Wait(0.24);  // players don't press faster
  }
  // Unless something covers the ground there.
  void TouchGround(Point tile) {
    const Point at = RenderUnit::Instance->WorldToScreen(RenderUnit::LogicToWorld(tile));
    if (!Engine::Get<TouchRouter>().Find(at)) Touch(at);
  }
  static Point Middle(const Node& node) {
    const Size size = node.GetContentSize();
    return node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  }
  // The node itself, or the one around it that takes touches, such as the row of a list.
  static XWidget* Touched(const Node& node) {
    for (XNode* at = node.As(); at; at = at->getParent())
      if (auto* widget = dynamic_cast<XWidget*>(at); widget && widget->isTouchEnabled()) return widget;
    return nullptr;
  }
  static bool IsSeen(const Node& node) {  // its window has loaded
    const XNode* at = node.As();
    while (at && at->getOpacity()) at = at->getParent();
    return !at;
  }
  // Presses the node once nothing covers it.
  template <class F>
  void PressFound(F find, const std::string& what) {
    if (HasFatalFailure()) return;  // an earlier step has failed
    auto is_free = [&] {
      const Node found = find();
      return found && IsSeen(found) && Touched(found) &&
             Engine::Get<TouchRouter>().Find(Middle(found)) == Touched(found);
    };
    ASSERT_TRUE(Until(is_free)) << "there is no " << what << " to press; open are" << GetOpenWindows() << "\n"
                                << logged;
    Touch(Middle(find()));
  }
  void Press(const char* window, const char* node) {
    PressFound([=] { return Find(window, node); }, node);
  }
  void PressRow(const char* window, const char* list, int row) {
    auto find = [=]() -> Node {
      auto* rows = Find(window, list).As<XListView>();
      return rows ? rows->getItem(row - 1) : nullptr;
    };
    PressFound(find, list);
  }
  // An item in a grid of the page, to which it scrolls.
  void PressItem(const char* page, int item_id) {
    Node first, wanted;  // that can be pressed
    std::function<void(XNode*)> look = [&](XNode* among) {
      auto* cell = dynamic_cast<ItemCell*>(BaseRender::Of(among));
      if (cell && cell->GetItem() && Touched(among) &&
          Engine::Get<TouchRouter>().Find(Middle(among)) == Touched(among)) {
        if (!first) first = among;
        if (cell->GetItem()->item_id == item_id) wanted = among;
      }
      for (auto& child : among->getChildren()) look(child.get());
    };
    auto is_free = [&] {
      first = wanted = {};
      if (const Node root = Find(page, "layer_root")) look(root.As());
      return bool(wanted);
    };
    ASSERT_TRUE(Until([&] { return is_free() || first; })) << page << " shows no item";
    constexpr int kTurns = 160, kSettles = 10;
    Point at;
    float way = 200;
    for (int turns = 0, blank = 0; turns < kTurns && !is_free(); ++turns) {
      blank = first ? 0 : blank + 1;
      if (way > 0 && blank && blank < kSettles) {  // the grid is still scrolling
        Wait(0.1);
        continue;
      }
      if (blank || turns >= kTurns / 2) way = -200;  // scrolls back from the end
      if (first) at = Middle(first);
      const Point to = at + Point{0, way};
      Finger(SDL_FINGERDOWN, at);
      Finger(SDL_FINGERMOTION, to);
      Finger(SDL_FINGERUP, to);
      Wait(0.3);
    }
    ASSERT_TRUE(wanted) << page << " has no item " << item_id;
    Touch(Middle(wanted));
  }
  // An entry of a list or a grid, or a node in it.
  static Node Entry(const char* page, const char* list, int index, const char* node = nullptr) {
    std::function<Node(XNode*)> find = [&](XNode* among) -> Node {
      const BaseRender* entry = BaseRender::Of(among);
      if (entry && entry->GetIndex() == index) return node ? Node(among)[node] : Node(among);
      for (auto& child : among->getChildren())
        if (const Node found = find(child.get())) return found;
      return {};
    };
    const Node all = Find(page, list);
    return all ? find(all.As()) : Node();
  }
  void PressEntry(const char* page, const char* list, int index, const char* node = nullptr) {
    PressFound([=] { return Entry(page, list, index, node); }, list);
  }
  // Expects so many more of an item after the press.
  void Expect(int item_id, int64_t count, const std::function<void()>& press) {
    const int64_t had = Has(item_id);
    press();
    if (HasFatalFailure()) return;
    EXPECT_TRUE(Until([&] { return Has(item_id) >= had + count; })) << item_id << ": " << Has(item_id) - had;
  }
  // An icon of the main interface that is visible without opening a menu.
  void PressIcon(const char* window) {
    PressFound(
        [=]() -> Node {
          XNode* icon = Mainui::GetPartIcon(window);
          if (!icon) icon = Mainui::GetVisibleIcon(window);
          return icon && !icon->getChildren().empty() ? icon->getChildren()[0].get() : nullptr;
        },
        window);
  }
  void PressTab(const char* page) {
    PressFound([=] { return GetTab(page); }, std::string("tab of ") + page);
    if (HasFatalFailure()) return;
    ASSERT_TRUE(Until([=] { return Feature::IsOpenByDef(page); })) << page << " doesn't open";
  }
  void PressShown(const char* node) {
    PressFound([=] { return Shown(node); }, node);
  }
  void Key(SDL_Keycode key, int mod = 0) {
    for (auto what : {SDL_KEYDOWN, SDL_KEYUP}) {
      SDL_Event event{};
      event.type = what;
      event.key.keysym = {.sym = key, .mod = uint16_t(mod)};
      Tell(event);
    }
  }
  void Type(const char* window, const char* box, const std::string& text) {
    Press(window, box);
    Key(SDLK_a, KMOD_CTRL);
    for (char32_t letter : ToChars(text)) {
      SDL_Event event{};
      event.type = SDL_TEXTINPUT;
      ToUtf8(std::u32string(1, letter)).copy(event.text.text, sizeof event.text.text - 1);
      Tell(event);
    }
  }

  // Cuts the link, and expects that the client finds back by itself.
  void ComeBack() {
    const std::string place = Place();
    starts = 0;
    realm.game.DropAll();
    ASSERT_TRUE(Reads("自动连接中"));
    ASSERT_TRUE(Until([&] { return starts == 1 && Place() == place; })) << Place() << " is not " << place;
    EXPECT_FALSE(Shows("自动连接中"));
  }

  int64_t Has(int item_id) { return Count(Server(), {{"id", item_id}}); }
  int64_t CountAll() {  // in the bag
    int64_t count = 0;
    for (const ItemPtr& item : Server().Get<Bag>().items) count += item->num;
    return count;
  }
  ServerCalendar& Calendar() { return realm.game.GetMemory().Get<ServerCalendar>(); }
  Player& Server() { return *realm.game.FindRole(RoleData::Instance->GetRoleID()); }
  bool IsOpen(const char* window) {
    return Until([=] { return bool(Find(window, "layer_root")); });
  }
  bool IsThere(const std::string& place) {  // also where it changes the server on its way
    return Until([=] { return Place().starts_with(place) && !Feature::IsOpenByDef("CrossLoading"); });
  }
  bool IsInScene(const std::string& name = "") {
    return Until([&] {
      return RoleData::Instance && RoleData::Instance->GetRoleID() && SceneApi::GetSceneId() == 1 &&
             (name.empty() || RoleData::Instance->GetRoleName() == name);
    });
  }

 private:
  WindowEvents window_;
};
