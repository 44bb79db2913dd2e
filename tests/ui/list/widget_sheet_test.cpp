// Lists, tabs and small controls in all their states, for the eye: out/lists.png. Run with
// --gtest_also_run_disabled_tests.
#include "core/table_reader.h"
#include "tests/game.h"
#include "ui/layout.h"
#include "ui/list/accordion.h"
#include "ui/list/combo_box.h"
#include "ui/list/list_view.h"
#include "ui/list/scroll_tabbar.h"
#include "ui/list/small_controls.h"
#include "ui/list/tabbar_two.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

// Background, two places and a template row. The other controls are added by code, at coordinates
// within these 1382 by 768.
const char* const kLayout = R"({t = "layout", n = "layTop", x = 0, y = 0, w = 1382, h = 768,
  {t = "img9", x = 691, y = 384, w = 1382, h = 768, p = "res/xui/common_panel2/win_bg.png"},
  {t = "ph", n = "phList", x = 230, y = 600, w = 420, h = 250},
  {t = "ph", n = "phTree", x = 230, y = 240, w = 260, h = 400},
  {t = "ph", n = "phCell", w = 420, h = 56,
    {t = "img9", x = 210, y = 28, w = 420, h = 56, p = "res/xui/common_panel2/row.png"},
    {t = "text", n = "labName", x = 16, y = 42, w = 160, h = 28, tfs = 20, r = 237, g = 217, b = 178},
    {t = "btn", n = "btnLook", x = 364, y = 28, pn = "res/xui/common_btn/btn_blue_88x38.png", txt = "查看", tfs = 20}}})";

// Builds the controls once and keeps them as members, so they are alive when the picture is taken.
// Most are put into a particular state, so that the states can be compared side by side.
struct Page : Panel {
  struct Cell : BaseRender {
    void OnFlush() override {
      // The rows of this list are plain strings, so the data is the text itself.
      N("labName").SetText(data);
      // Passes false for the other rows instead of skipping them, since a cell may be filled again
      // with another row and would keep its dot.
      N("btnLook").SetRemindFlag(index == 2);
    }
  };
  Own<ListView> list;
  struct Entry : AccordionTxtRender {
    // Gives one entry a red dot by its name, since the data carries no field for it.
    int GetRemind() override { return data["name"].Str() == "蓝宝石"; }
  };
  Own<Accordion> tree;
  Own<Tabbar> row, column, disabled;
  Own<ScrollTabbar> scrolled;
  Own<TabbarTwo> two;
  Own<RadioButtonView> dots;
  Own<CheckBoxView> ticked, unticked;
  Own<SlideSwitchView> left, right;
  Own<ComboBox> combo = New<ComboBox>();

  void Init() override {
    Panel::Init();
    // Comes first, because the lookups by name below depend on it.
    XUI::GeneratorUI(ReadTables(kLayout, "layout"), RenderUnit::Instance->GetUiNode(), 0, this);
    Node top = N("layTop");
    list = CreateListView("phList", "phCell", ClassOf<Cell>());
    list->SetItemsInterval(6);
    list->SetDataList({"听雨阁主", "青衫客", "白衣渡江", "月下独酌", "一剑霜寒"});
    list->ChangeToIndex(2);

    tree = CreateAccordion("phTree", ClassOf<Entry>());
    // Only the middle group has entries, so the sheet shows groups with and without children.
    tree->SetData(ReadTables(R"({{name = "武器", child = {}},
      {name = "宝石", child = {{name = "红宝石"}, {name = "蓝宝石"}, {name = "绿宝石"}}}, {name = "时装", child = {}}})",
                             "tree"));
    tree->SetSelectChildIndex(1, 2);

    row = New<Tabbar>();
    // The labels name the states that the next calls set: normal, chosen, with a dot, with a
    // number and not yet open. Keep the order of both the same.
    row->CreateWithNameList(top, 480, 660, nullptr, {"普通", "选中", "提醒", "数量", "未开放"});
    row->SetSpaceInterval(8);
    row->ChangeToIndex(2);
    row->SetRemindByIndex(3, true);
    row->SetRemindNumByIndex(4, 12);
    row->SetBtnViewEnable(5, false);
    column = New<Tabbar>();
    // Here the strip is a column with its own picture and a font size of 24, so tabs of both
    // shapes are on the sheet.
    column->CreateWithNameList(top, 1210, 740, nullptr, {"角色", "技能", "背包"}, true,
                               "res/xui/common_btn/toggle_2_normal.png", 24);
    column->SetRemindByIndex(2, true);
    scrolled = New<ScrollTabbar>();
    // Six tabs go into a view 600 wide, within a scroll view made for them: the strip doesn't
    // create its own.
    Node scroll = top.Add(XUI::CreateScrollView(780, 560, 600, 60, ScrollDir::Horizontal), 99);
    scrolled->CreateWithNameList(scroll, 0, 0, nullptr, {"甲", "乙", "丙", "丁", "戊", "己"});
    two = New<TabbarTwo>();
    two->SetGroupPosition(480, 500);
    two->SetSubPosition(640, 450);
    // Group 2 gets three tabs of its own. The first and the third have none, which is the other
    // case the control has to draw.
    two->Init({"装备", "宝石", "时装"}, {{2, {"攻击", "防御", "特殊"}}});
    two->ChangeToIndex(22, top);
    dots = New<RadioButtonView>(900.f, 400.f, "res/xui/common2/sz_fy_normal.png", 28.f, 4);
    top.Add(dots->GetView(), 99);
    dots->ChangeToIndex(2);

    ticked = New<CheckBoxView>(860.f, 340.f, top, 99);
    ticked->SetString("自动拾取");
    ticked->SetSelect(true);
    unticked = New<CheckBoxView>(1000.f, 340.f, top, 99, 1, true);
    // The colour markup within the text shows whether a label can change colour in the middle of a
    // line.
    unticked->SetString("今日{color;48eb00;不再}提醒");
    // Keeps its starting state, while its neighbour is turned over with SetState, so both sides
    // can be seen.
    left = New<SlideSwitchView>(890.f, 290.f, top, 99);
    left->SetTxt("手动", "自动");
    right = New<SlideSwitchView>(1000.f, 290.f, top, 99);
    right->SetTxt("手动", "自动");
    right->SetState(false);
    // Five labels from 40 to 80. They carry no value, since nobody chooses here.
    Value levels = Value::NewTable();
    for (int i = 4; i <= 8; ++i) levels.Push({{"label", std::to_string(i * 10) + "级"}});
    // Opened last and never pressed, so the list is still open in the picture. Its callback has
    // nothing to do.
    combo->SetDataAndOpen(
        levels, [](int) {}, Point{1220, 150}, 2);
  }
};

// Google Test skips names that begin with DISABLED_ unless told otherwise. There are no
// expectations, so a pass says nothing about the looks: someone has to view the picture.
TEST(WidgetSheet, DISABLED_Draw) {
  Game g({}, true);
  auto page = New<Page>();
  // Lets time pass before the picture, for what is drawn or moved only in later frames.
  g.Advance(0.5);
  g.Shot("lists");
}

}  // namespace
