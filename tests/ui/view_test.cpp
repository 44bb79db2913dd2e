// A window with pages as features write them, driven through the manager and by touches.
#include "core/util.h"
#include "tests/ui/ui_test.h"
#include "ui/sub_view.h"
#include "ui/xui_base_view.h"

namespace {

std::vector<std::string> told;  // moments, in their order

template <class Base>
struct Teller : Base {
  void Tell(const std::string& what) { told.push_back(this->GetViewDef()->def_str + " " + what); }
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

struct ApplePage : Teller<SubView> {
  int clicks = 0, ticks = 0;
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 2}}; }
  void LoadCallBack(int index, int times) override {
    Teller::LoadCallBack(index, times);
    Click("btnDo", ON(OnClickDo));
    AddRunQuest([this] { ++ticks; }, 1);
    N("labName").SetText(view_def->name);
  }
  void OnClickDo() { ++clicks; }
};
VIEW("scripts/game/sample/apple_page", ApplePage);

struct PearPage : Teller<SubView> {
  void InitSkin() override { config_tab = {{"sample_ui_cfg", 2}}; }
};
VIEW("scripts/game/sample/pear_page", PearPage);

struct SampleView : Teller<BaseView> {
  void InitRes() override { texture_path_list = {"res/xui/sample.png"}; }
  void InitSkin() override {
    is_modal = is_any_click_close = true;
    config_tab = {{"sample_ui_cfg", 1}};
    AddPage("scripts/game/sample/pear_page", "Sample#Fruit");
    AddPage("scripts/game/sample/apple_page", "Sample#Stone");
  }
};
VIEW("scripts/game/sample/sample_view", SampleView);

struct ViewTest : UiTest {
  ViewTest() {
    told.clear();
    windows->AddRequire("scripts/game/sample/sample_view", "Sample");
  }
  std::string Told() { return Join(std::exchange(told, {}), ", "); }
  BaseView& View(const char* keys) { return *ViewManager::GetView(keys); }
  ApplePage& Page() { return static_cast<ApplePage&>(View("Sample#Stone")); }
};

TEST_F(ViewTest, LivesThroughItsMoments) {
  windows->OpenFlushByDef("Sample#Stone", 0, "a", {{"n", 1}});
  windows->FlushOpenByDef("Sample#Stone", 0, "a", {{"n", 2}});
  EXPECT_EQ(Told(), "Sample open, Fruit close, Stone open");
  Seconds(0.5);
  EXPECT_EQ(Told(), "Stone load0 1, Stone show0, Stone flush0 a=2, Sample load0 1, Sample show0");
  EXPECT_EQ(Page().N("labName").GetText(), "石头");
  EXPECT_TRUE(ViewManager::HasWinOpen());

  Tap(Page().N("btnDo"));
  Tap(Page().N("btnDo"));  // too soon
  Seconds(0.3);
  Tap(Page().N("btnDo"));
  EXPECT_EQ(Page().clicks, 2);

  windows->OpenViewByDef("Sample#Fruit");
  Seconds(0.5);
  EXPECT_EQ(Told(), "Sample show0, Fruit open, Stone close, Fruit load0 1, Fruit show0");
  EXPECT_FALSE(Page().N("layer_page").IsVisible());
  EXPECT_TRUE(View("Sample#Fruit").N("layer_page").IsVisible());

  Node close = View("Sample").N("btn_close_window");
  Tap(close);
  EXPECT_EQ(Told(), "Sample close, Fruit close, Stone close");
  EXPECT_FALSE(close.As()->isShown());
  int ticks = Page().ticks;
  Seconds(ViewCacheTime::NORMAL - 1);
  EXPECT_EQ(Page().ticks, ticks + 14);
  EXPECT_EQ(Told(), "");
  Seconds(2);
  EXPECT_EQ(Told(), "Fruit release, Stone release, Sample release");
  EXPECT_FALSE(close);
  ticks = Page().ticks;
  Seconds(2);
  EXPECT_EQ(Page().ticks, ticks);

  windows->OpenViewByDef("Sample#Stone");
  Seconds(0.5);
  EXPECT_EQ(Told(),
            "Sample open, Fruit close, Stone open, Stone load0 1, Stone show0, Sample load0 1, Sample show0");
}

}  // namespace
