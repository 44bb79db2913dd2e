// Every kind of window with its tabs, for the eye: out/window_*.png. Run with
// --gtest_also_run_disabled_tests.
#include "tests/game.h"
#include "tests/ui/sample_data.h"
#include "ui/window/act_window.h"
#include "ui/window/sub_act_view.h"
#include "ui/window/sub_tab_view.h"

namespace {

// Pages made from this differ only in the base and in kLayout, the entry of pages_ui_cfg that they
// take. Each writes the name of its view_def into labName, so a picture shows which tab it belongs
// to.
template <class Base, int kLayout>
struct Sheet : Base {
  void InitSkin() override { this->config_tab = {{"pages_ui_cfg", kLayout}}; }
  void LoadCallBack(int, int) override { this->N("labName").SetText(this->view_def->name); }
};
using SheetPage1 = Sheet<SubView, 1>;
VIEW("sheet/page1", SheetPage1);
using SheetPage3 = Sheet<SubView, 3>;
VIEW("sheet/page3", SheetPage3);
using SheetPage4 = Sheet<SubView, 4>;
VIEW("sheet/page4", SheetPage4);
using SheetPage5 = Sheet<SubView, 5>;
VIEW("sheet/page5", SheetPage5);
using SheetActPage = Sheet<SubActView, 2>;
VIEW("sheet/act_page", SheetActPage);

// A page with a row of tabs of its own, one for each child of the view_def it was opened for. All
// of them show sheet/act_page and differ only in their def.
struct SheetTabPage : SubTabView {
  void InitSkin() override { config_tab = {{"common_win2_cfg", 4, {0}, true, 3}}; }
  void InitTabbarData() override {
    std::vector<std::pair<std::string, ViewKey>> pages;
    for (auto& def : view_def->child_group) pages.emplace_back("sheet/act_page", def.get());
    InitPagesDef(pages);
  }
};
VIEW("sheet/tab_page", SheetTabPage);

// kPage ends the name of the page for tabs without children, so it must be one of the registered
// sheets: 1 gives sheet/page1, while 2 has no such page. Tabs with children get sheet/tab_page,
// which makes the inner tabs from them.
template <class Base, int kPage>
struct SheetWindow : Base {
  void InitTabbarData() override {
    std::vector<std::pair<std::string, ViewKey>> pages;
    for (auto& def : this->view_def->child_group)
      pages.emplace_back(def->child_group.empty() ? "sheet/page" + std::to_string(kPage) : "sheet/tab_page",
                         def.get());
    this->InitPagesDef(pages);
    this->tabbarOnScroll = pages.size() > 8;
    // The exact type counts, so the windows on ActWindow4 and ActWindow5 get no such button. In a
    // template the branch is dropped for other bases, which therefore need no SetAddBtn.
    if constexpr (std::is_same_v<Base, ActWindow>) this->SetAddBtn(true);
    this->showMoneyBar = true;
  }
};
using SheetBig = SheetWindow<BigWindow, 1>;
VIEW("sheet/big", SheetBig);
using SheetAct = SheetWindow<ActWindow, 3>;
VIEW("sheet/act", SheetAct);
using SheetAct4 = SheetWindow<ActWindow4, 4>;
VIEW("sheet/act4", SheetAct4);
using SheetAct5 = SheetWindow<ActWindow5, 5>;
VIEW("sheet/act5", SheetAct5);

TEST(WindowSheet, DISABLED_Draw) {
  Game g({}, true);
  AddSampleData();
  const std::pair<const char*, const char*> windows[] = {{"big", "Role#Inner"},
                                                         {"big", "Boss#WildBoss"},
                                                         {"act", "OpenServer"},
                                                         {"act4", "Shop"},
                                                         {"act5", "Bag"}};
  int number = 0;
  for (auto [skin, key] : windows) {
    // The view is set for the part before '#': "Role#Inner" gives "Role". In "Shop" find returns
    // npos, and substr then takes the whole key.
    Feature::AddRequire("sheet/" + std::string(skin), std::string(key).substr(0, std::string(key).find('#')));
    g.Open(key);
    g.Advance(1);
    g.Shot("window_" + std::to_string(++number));
    Feature::CloseViewByDef(ViewKey(key)->GetRoot());
  }
}

}  // namespace
