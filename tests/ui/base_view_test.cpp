/*
 * Drives views through opening, loading, switching, flushing and closing, and compares the
 * callbacks they make with an expected transcript. Teller's overrides append words to the shared
 * string told, and Told() empties it, so a comparison covers what happened since the last one.
 * Loads and flushes complete while Game::Advance moves the clock; an expectation with no Advance
 * before it therefore checks what a call does at once.
 */
#include "ui/base_view.h"

#include "core/process.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "game/role/role_data.h"
#include "tests/game.h"
#include "tests/ui/sample_data.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"
#include "ui/widget/role_display.h"
#include "ui/window/list_window.h"
#include "ui/xui_base_view.h"

namespace {

std::string told;
std::string Told() { return std::exchange(told, ""); }

template <class Base>
struct Teller : Base {
  std::vector<int> layouts;
  void OpenCallBack() override { told += "open "; }
  void LoadCallBack(int index, int times) override {
    told += "load" + std::to_string(index) + ":" + std::to_string(times) + " ";
  }
  void ShowIndexCallBack(int index) override { told += "show" + std::to_string(index) + " "; }
  void OnFlush(const Value& t, int index) override {
    told += "flush" + std::to_string(index);
    // Keys merged into one flush share one word, so two payloads for index 2 read
    // "flush2,stored=2,list=3".
    for (auto [key, values] : t.Pairs()) told += "," + key.Str() + "=" + values["n"].Str();
    told += " ";
  }
  void CloseCallBack() override { told += "close "; }
  void ReleaseCallBack() override { told += "release "; }
};

struct Indexed : Teller<BaseView> {
  // The first layout belongs to index 1 and the second to index 2, where 7 is the z-order its
  // layer gets. Index 3 has no layout here.
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 1, {1}}, {"sample_ui_cfg", 2, {2}, true, 7}}; }
};

struct BaseViewTest : testing::Test {
  Game g;
  BaseViewTest() {
    told.clear();
    AddSampleData();
  }
};

TEST_F(BaseViewTest, ShowsTheLastIndexThatWasAskedFor) {
  Own<Indexed> view = New<Indexed>();
  view->Open(1);
  view->ShowIndex(3);
  view->ShowIndex(2);  // while the first loads
  g.Advance(0.3);
  // Index 1 was already loading when the request changed, so its load completes but it is not
  // shown. The request for 3 leaves no trace.
  EXPECT_EQ(Told(), "open load1:1 load2:2 show2 ");
  EXPECT_FALSE(view->N("layer_root").IsVisible());
  EXPECT_TRUE(view->N("layer_page").IsVisible());
  EXPECT_EQ(view->N("layer_page").As()->getLocalZOrder(), 7);
  view->ShowIndex(1);
  EXPECT_EQ(Told(), "show1 ");
  EXPECT_TRUE(view->N("layer_root").IsVisible());

  Own<Indexed> hasty = New<Indexed>();
  hasty->Open(1);
  hasty->ShowIndex(2);
  hasty->ShowIndex(1);
  g.Advance(0.3);
  EXPECT_EQ(Told(), "open load1:1 show1 ");
  EXPECT_TRUE(hasty->N("layer_root").IsVisible());
  hasty->ShowIndex(2);
  hasty->ShowIndex(1);  // while the second loads
  g.Advance(0.3);
  // The load of index 2 completes while 1 is wanted, so it must skip its show callback and leave
  // its layer hidden.
  EXPECT_EQ(Told(), "show1 load2:2 ");
  EXPECT_TRUE(hasty->N("layer_root").IsVisible());
  EXPECT_FALSE(hasty->N("layer_page").IsVisible());
}

TEST_F(BaseViewTest, FlushesWaitForTheirIndex) {
  struct Eager : Indexed {
    void OpenCallBack() override { Flush(0, "early", {{"n", 1}}); }
  };
  Own<Eager> view = New<Eager>();
  // Flushed before the view is open and for an index not yet shown, so it stays stored until index
  // 2 has loaded.
  view->Flush(2, "stored", {{"n", 2}});
  view->Open(1);
  g.Advance(0.5);
  EXPECT_EQ(Told(), "load1:1 show1 flush0,early=1 ");
  view->ShowIndex(2);
  view->Flush(Value::List({0, 2}), "list", {{"n", 3}, {"flushTime", 0.05}});
  g.Advance(0.1);
  EXPECT_EQ(Told(), "load2:2 show2 flush0,list=3 flush2,stored=2,list=3 ");
  view->Flush(0, "news", {{"n", 4}});
  view->ShowIndex(1);  // before they are flushed
  view->Flush(1, "late", {{"n", 5}});
  g.Advance(0.3);
  EXPECT_EQ(Told(), "show1 flush0,news=4 flush1,late=5 ");

  Own<Indexed> closed = New<Indexed>();
  closed->Flush(0, "before", {{"n", 4}});
  closed->Open(1);
  g.Advance(0.1);
  EXPECT_EQ(Told(), "open load1:1 show1 flush0,before=4 ");
  closed->Close();
  closed->Flush(1, "meanwhile", {{"n", 5}});
  closed->Open(1);
  // No Advance comes before this: the layouts are already built, so Open shows the index and hands
  // over the stored flush within the call.
  EXPECT_EQ(Told(), "close open show1 flush1,meanwhile=5 ");
}

TEST_F(BaseViewTest, DrawsItselfWhileItIsOpen) {
  struct Purse : BaseView {
    void LoadCallBack(int, int) override { OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND}, ON(FlushPanel)); }
    void FlushPanel() override { told += std::to_string(RoleData::Instance->GetDiamond()) + " "; }
  };
  Own<Purse> view = New<Purse>();
  view->Open();
  view->Flush();
  g.Advance(0.3);
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 1);
  g.Day(5);
  EXPECT_EQ(Told(), "0 0 1 1 ");
  view->Close();
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 2);
  g.Day(6);
  EXPECT_EQ(Told(), "");
  view->Open();
  // Changes missed while closed are not replayed; opening draws once, with the current value.
  EXPECT_EQ(Told(), "2 ");
}

struct Detail : Teller<DetailView> {
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 1}}; }
};
VIEW("tests/detail", Detail);

TEST_F(BaseViewTest, ADetailViewWithoutDataCloses) {
  Feature::AddRequire("tests/detail", "Vip");
  Feature::OpenViewByDef("Vip");
  g.Advance(0.3);
  EXPECT_FALSE(Feature::IsOpenByDef("Vip"));
  // Drops the words of the first opening. Its layout stays built, which is why no load word is
  // expected below.
  Told();
  Feature::OpenFlushByDef("Vip", 0, "who", {{"n", 1}});
  g.Advance(0.07);  // before the player can press anything there
  EXPECT_EQ(Told(), "open show0 flush0,who=1 ");
  EXPECT_TRUE(Feature::IsOpenByDef("Vip"));
}

TEST_F(BaseViewTest, LacksALayoutWithoutHarm) {
  struct Bare : Teller<BaseView> {
    void InitSkin() override { config_tab = {{"nobodys_ui_cfg", 1}}; }
    // Throws in place of Teller's record, so no load word is expected; the view must still go on
    // to show0.
    void LoadCallBack(int, int) override { throw ScriptError("a feature's fault"); }
  };
  Own<Bare> view = New<Bare>();
  view->Open();
  g.Advance(0.1);
  EXPECT_EQ(Told(), "open show0 ");
  view->N("labName").SetText("nobody").SetVisible(true);
  view->Close();
  EXPECT_FALSE(view->IsOpen());
  EXPECT_EQ(g.Faults(), "[Error] LoadUiConfig fail 1:nobodys_ui_cfg\t1\nerror: a feature's fault\n");
}

TEST_F(BaseViewTest, LacksAListAndAStageWithoutHarm) {
  struct Bare : ListWindow {
    void InitSkin() override { config_tab = {{"sample_ui_cfg", 1}}; }
    void LoadCallBack(int, int) override { New<RoleDisplay>(this, "phNobody")->Show(RoleLook::Mine()); }
    void FlushPanel() override {
      FitRows(3);
      // Reached only if FitRows returns although the layout has no phList.
      told += "rows ";
    }
  };
  Own<Bare> view = New<Bare>();
  view->Open();
  g.Advance(0.1);
  EXPECT_EQ(Told(), "rows ");
  EXPECT_NE(g.Faults().find("phList"), std::string::npos);
}

TEST_F(BaseViewTest, LacksASheetWithoutHarm) {
  struct Pictured : Indexed {
    void InitRes() override { texture_path_list = {"res/xui/nobodys.png"}; }
  };
  Engine::Get<Pictures>().SetPainter(nullptr);
  Own<Pictured> view = New<Pictured>();
  view->Open(1);
  // Steps until loading ends, at most 100 times 0.03 or 3 seconds, so a load that never ends fails
  // the comparison below instead of hanging.
  for (int i = 0; i < 100 && view->IsLoading(); ++i) g.Advance(0.03);
  EXPECT_EQ(Told(), "open load1:1 show1 ");
  EXPECT_EQ(g.Faults(), "[Error] BaseView:AsyncLoadPlist fail:res/xui/nobodys.png\n");
}

VIEW("tests/plain_view", BaseView);

TEST_F(BaseViewTest, MakesRoomForTheStatusBar) {
  Feature::AddRequire("tests/plain_view", "MainUiBottom");
  Feature::OpenViewByDef("MainUiBottom");
  ViewDef* def = GetDefByStr("MainUiBottom");
  struct Case {
    int bar, view;  // sides
    float moved;
  };
  STATUS_BAR_HEIGHT = 44;
  // A view moves when its side equals the bar's: by +44 on side 0 and by -44 on side 1. The cases
  // share one open view, so the 0 that follows 44 shows that shifts replace each other and do not
  // add up.
  for (const Case& c : {Case{0, 0, 44}, {0, 1, 0}, {1, 0, 0}, {1, 1, -44}}) {
    STATUS_BAR_DIR = c.bar;
    def->statusBarDir = c.view;
    ViewManager::Instance->UpdateStatusBarWin();
    EXPECT_EQ(def->view_obj->GetRootNode()->getPosition().x - GlobalData::screen_w / 2, c.moved);
  }
}

TEST_F(BaseViewTest, StandaloneWindowsAreQuicker) {
  struct Menu : Teller<XuiBaseView> {
    Menu() { open_mode = OpenMode::OpenToggle; }
    void InitSkin() override { config_tab = {{"sample_ui_cfg", 2}}; }
  };
  Own<Menu> menu = New<Menu>();
  menu->Flush(0, "a", {{"n", 1}});
  menu->Open();
  EXPECT_EQ(Told(), "open ");
  g.Advance(0.1);
  EXPECT_EQ(Told(), "load0:1 show0 flush0,a=1 ");
  menu->Open();
  EXPECT_EQ(Told(), "close ");
  menu->Open();
  EXPECT_EQ(Told(), "show0 open ");
  menu->Close();
  // Closing keeps the root node, which let the reopening above show at once. It goes, with the
  // release callback, between 59 and 61 seconds after the close.
  g.Advance(59);
  EXPECT_TRUE(menu->GetRootNode());
  g.Advance(2);
  EXPECT_FALSE(menu->GetRootNode());
  EXPECT_EQ(Told(), "close release ");
}

TEST_F(BaseViewTest, LeavesNothingBehind) {
  struct Busy : Indexed {
    int ticks = 0;
    Own<Object> child;
    void LoadCallBack(int, int) override {
      // Captures this, so a quest that outlived the view would write to a destroyed object during
      // the Advance that follows.
      AddRunQuest([this] { ++ticks; }, 0.1);
      child = New<Object>();
    }
  };
  const size_t objects = Object::LiveCount();
  XNode* stage = HandleRenderUnit->GetUiNode();
  const size_t nodes = stage->getChildren().size();
  for (int i = 0; i < 3; ++i) {
    Own<Busy> view = New<Busy>();
    view->Open(1);
    g.Advance(i * 0.1);  // before, while and after it loads
    view = nullptr;
    // Gives a load still under way time to finish without its view; both counts must return to
    // their baseline all the same.
    g.Advance(0.1);
    EXPECT_EQ(Object::LiveCount(), objects);
    EXPECT_EQ(stage->getChildren().size(), nodes);
  }
}

}  // namespace
