// A window with pages as features write them, driven through the manager and by touches.
#include <random>

#include "core/util.h"
#include "tests/game.h"
#include "tests/ui/sample_data.h"
#include "ui/render_unit.h"
#include "ui/sub_view.h"
#include "ui/view_manager.h"
#include "ui/xui_base_view.h"

namespace {

std::vector<std::string> heard;  // calls, in order
// Called after each entry in heard, so that a test can act from within a callback.
std::function<void()> in_moment;

// Writes down each callback of a page or window behind the def_str of its record, which is only
// the last part of the key: Sample#Stone is heard as Stone.
template <class Base>
struct Speaker : Base {
  void Tell(const std::string& what) {
    heard.push_back(this->GetViewDef()->def_str + " " + what);
    if (in_moment) in_moment();
  }
  void OpenCallBack() override { Tell("open"); }
  void LoadCallBack(int index, int times) override {
    Tell("load" + std::to_string(index) + " " + std::to_string(times));
  }
  void ShowIndexCallBack(int index) override { Tell("show" + std::to_string(index)); }
  void OnFlush(const Value& t, int index) override {
    std::string keys;
    for (auto [key, values] : t.Pairs()) keys += " " + key.Str() + "=" + values["n"].Str();
    Tell("flush" + std::to_string(index) + keys);
  }
  void CloseCallBack() override { Tell("close"); }
  void ReleaseCallBack() override { Tell("release"); }
};

struct ApplePage : Speaker<SubView> {
  int clicks = 0, ticks = 0;
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 2}}; }
  void LoadCallBack(int index, int times) override {
    Speaker::LoadCallBack(index, times);
    Click("btnDo", ON(OnClickDo));
    // Counts seconds, which shows later whether a page that is closed or released still runs.
    AddRunQuest([this] { ++ticks; }, 1);
    N("labName").SetText(view_def->name);
  }
  void OnClickDo() { ++clicks; }
};
VIEW("scripts/game/sample/apple_page", ApplePage);

struct PearPage : Speaker<SubView> {
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 2}}; }
};
VIEW("scripts/game/sample/pear_page", PearPage);

struct SampleView : Speaker<BaseView> {
  void InitRes() override { texture_path_list = {"res/xui/sample.png"}; }
  void InitSkin() override {
    is_modal = is_any_click_close = true;
    config_tab = {{"sample_ui_cfg", 1}};
    AddPage("Sample#Fruit");
    AddPage("Sample#Stone");
  }
};
VIEW("scripts/game/sample/sample_view", SampleView);

struct ViewTest : testing::Test {
  Game g;
  ViewTest() {
    heard.clear();
    AddSampleData();
    Feature::AddRequire("scripts/game/sample/sample_view", "Sample");
    Feature::AddRequire("scripts/game/sample/pear_page", "Sample#Fruit");
    Feature::AddRequire("scripts/game/sample/apple_page", "Sample#Stone");
  }
  std::string Told() { return Join(std::exchange(heard, {}), ", "); }
  // Valid only once the page exists, as the pointer is followed at once and the cast is unchecked.
  ApplePage& Apple() { return static_cast<ApplePage&>(*ViewManager::GetView("Sample#Stone")); }
};

TEST_F(ViewTest, CallsItsCallbacksInOrder) {
  g.Open("Sample#Stone");
  // The sibling page is closed although it never opened, and the page is loaded and shown before
  // its window is.
  EXPECT_EQ(Told(),
            "Sample open, Fruit close, Stone open, Stone load0 1, Stone show0, Sample load0 1, Sample show0");
  EXPECT_EQ(g.Text("labName"), "石头");

  Feature::OpenFlushByDef("Sample#Stone", 0, "a", {{"n", 1}});
  Feature::FlushOpenByDef("Sample#Stone", 0, "a", {{"n", 2}});
  g.Advance(0.3);
  // Both calls use the key a before a frame has passed, so they become one flush with the later
  // value.
  EXPECT_EQ(Told(), "Stone flush0 a=2");

  g.Click("btnDo");
  g.N("btnDo").Click();  // too soon
  g.Click("btnDo");
  // Three clicks, of which the one right after the first is dropped.
  EXPECT_EQ(Apple().clicks, 2);

  Node layer = Apple().N("layer_page");
  g.Open("Sample#Fruit");
  EXPECT_EQ(Told(), "Sample show0, Fruit open, Stone close, Fruit load0 1, Fruit show0");
  // Both pages have a layer_page: that of the Stone is hidden now, and the one found by name
  // belongs to the Fruit.
  EXPECT_FALSE(layer.IsVisible());
  EXPECT_TRUE(g.Visible("layer_page"));

  g.Click("btn_close_window");
  EXPECT_EQ(Told(), "Sample close, Fruit close, Stone close");
  EXPECT_FALSE(g.Visible("btn_close_window"));
  int ticks = Apple().ticks;
  g.Advance(ViewCacheTime::NORMAL - 1);
  // A closed page is kept for a while and its quest goes on, once a second.
  EXPECT_EQ(Apple().ticks, ticks + 14);
  EXPECT_EQ(Told(), "");
  g.Advance(2);
  // Pages are released before their window. The Node turns false with the node it pointed to, and
  // the quest stops.
  EXPECT_EQ(Told(), "Fruit release, Stone release, Sample release");
  EXPECT_FALSE(layer);
  ticks = Apple().ticks;
  g.Advance(2);
  EXPECT_EQ(Apple().ticks, ticks);

  g.Open("Sample#Stone");
  EXPECT_TRUE(g.Visible("labName"));
}

struct SpoiltView : SampleView {
  void CleanRootNode() override { throw ScriptError("spoilt"); }
};
VIEW("scripts/game/sample/spoilt_view", SpoiltView);

TEST_F(ViewTest, PagesEndWithTheirWindowDespiteErrors) {
  Feature::AddRequire("scripts/game/sample/spoilt_view", "Sample");
  g.Open("Sample#Fruit");
  ViewManager::GetView("Sample")->DeleteMe();
  // The pages must be gone although the window's cleaning up was cut short.
  EXPECT_FALSE(ViewManager::GetView("Sample#Fruit"));
  EXPECT_NE(g.Faults().find("spoilt"), std::string::npos);
}

// After random calls, also from within callbacks, all windows must still work and free their objects.
TEST_F(ViewTest, StandsAnyOrderOfCalls) {
  // Taken before any of the three views exist, hence the 3 more at the end.
  const size_t nodes = HandleRenderUnit->GetUiNode()->getChildren().size(), objects = Object::LiveCount();
  const char* keys[] = {"Sample", "Sample#Stone", "Sample#Fruit", "Sample#Fruit#Pear"};
  // A fixed seed gives the same calls in each run, so a failure can be repeated.
  std::minstd_rand random(7);
  auto any = [&](int count) { return int(random() % unsigned(count)); };
  std::function<void()> act = [&] {
    const char* key = keys[any(4)];
    BaseView* view = ViewManager::GetView(key);
    switch (any(8)) {
      case 0:
      case 1: return void(Feature::OpenViewByDef(key));
      case 2: return Feature::CloseViewByDef(key);
      case 3: return Feature::FlushOpenByDef(key, 0, "a", {{"n", 1}});
      case 4: return ViewManager::Instance->CloseAllView();
      case 5: return view ? view->Release() : void();
      case 6: return view ? view->CloseHelper() : void();
      case 7: return view ? view->ShowIndex(any(3)) : void();
    }
  };
  in_moment = [&] {
    // Acting can call back into act again; at one in six such chains soon end.
    if (any(6) == 0) act();
  };
  for (int i = 0; i < 3000; ++i) {
    act();
    // Steps of 0.02 seconds or of 0 to 19 whole ones, so that closed windows are sometimes
    // released and sometimes reopened in time.
    if (any(3) == 0) g.Advance(any(2) ? 0.02 : any(20));
  }
  // It refers to locals of this test and would outlive them.
  in_moment = nullptr;
  g.Open("Sample#Stone");
  EXPECT_TRUE(g.Visible("btnDo") && !ViewManager::GetView("Sample#Fruit")->IsOpen());
  Feature::CloseViewByDef("Sample");
  g.Advance(ViewCacheTime::NORMAL + 1);
  EXPECT_EQ(HandleRenderUnit->GetUiNode()->getChildren().size(), nodes);
  EXPECT_EQ(Object::LiveCount(), objects + 3);  // the window and its pages
  heard.clear();
}

}  // namespace
