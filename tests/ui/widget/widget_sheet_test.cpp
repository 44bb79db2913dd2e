// The widgets of windows for the eye: out/small_widgets.png. Run with --gtest_also_run_disabled_tests.
#include "core/table_reader.h"
#include "game/role/api.h"
#include "game/title/api.h"
#include "tests/game.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/widget/attr_fly_item.h"
#include "ui/widget/attr_view.h"
#include "ui/widget/fight_power_view.h"
#include "ui/widget/model_animate.h"
#include "ui/widget/progress_bar.h"
#include "ui/widget/title.h"
#include "ui/widget/ui_instance_mgr.h"
#include "ui/xui.h"

namespace {

const char* const kLayout = R"({t = "layout", n = "layTop", x = 0, y = 0, w = 1382, h = 768,
  {t = "img9", x = 691, y = 384, w = 1382, h = 768, p = "res/xui/common_panel2/win_bg.png"},
  {t = "ph", n = "phAttr", x = 200, y = 560, w = 320, h = 160},
  {t = "ph", n = "phAttr1", x = 560, y = 560, w = 320, h = 160},
  {t = "ph", n = "phAttr2", x = 920, y = 560, w = 320, h = 160},
  {t = "ph", n = "phNum", x = 200, y = 420, w = 320, h = 34}, {t = "ph", n = "phNum2", x = 620, y = 420, w = 320, h = 34},
  {t = "layout", n = "layModel", x = 1140, y = 400, w = 200, h = 300},
  {t = "rich", n = "richAttr", x = 760, y = 440, w = 320, h = 100},
  {t = "ph", n = "phEdit", x = 200, y = 160, w = 260, h = 40},
  {t = "prog9", n = "progExp", x = 200, y = 340, w = 300, h = 20, progress = "res/xui/common_bar/prog_gold.png"}})";

TEST(SmallWidgetSheet, DISABLED_Draw) {
  Game g({}, true);
  g.Stub(RoleApi::FormatRoleAttrStr, [](const Value& attrs, bool) {
    Value rows = Value::NewTable();
    const char* names[] = {"攻击", "生命", "物理防御", "暴击"};
    for (const Value& attr : attrs)
      rows.Push({{"type", attr[1]}, {"type_str", names[attr[1].Int()]}, {"value_str", "+" + attr[2].Str()}});
    return rows;
  });
  g.Stub(RoleApi::GetAdditionalAttr,
         [](const Value&, const Value& next) { return RoleApi::FormatRoleAttrStr(next, false); });
  g.Stub(TitleApi::GetCfgById, Value{{"name", "剑圣"}});
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 1500);
  g.Role(OBJ_ATTR::ACTOR_COIN_L, 1284560);
  struct Page : Panel {};
  auto page = New<Page>();
  XUI::GeneratorUI(ReadTables(kLayout, "layout"), RenderUnit::Instance->GetUiNode(), 0, page);
  const Value attrs = Value::List({Value::List({0, 1240}), Value::List({1, 18420}), Value::List({2, 320})}),
              next = Value::List({Value::List({0, 60}), Value::List({2, 20})});
  auto list = page->CreateAttrView("phAttr");
  list->SetData(attrs, next);
  auto columns = page->CreateAttrView1("phAttr1");
  columns->SetData(attrs);
  auto texts = page->CreateAttrView2("phAttr2");
  texts->SetData(attrs, next);
  UiInstanceMgr::FlushAttr(page->N("richAttr"), attrs);
  auto num = page->CreateNumText("phNum", ResPath::GetCommonNum2("ty_zl_num_"), -7);
  num->SetNumber(1284560);
  auto centred = page->CreateNumText("phNum2", ResPath::GetCommonNum2("ty_zl_num_"), -7);
  centred->SetGravity(NumberBarGravity::Center);
  centred->SetHasPlus(true);
  centred->SetNumber(37);
  Node top = page->N("layTop");
  auto power = New<FightPowerView>(260.f, 260.f, top, 99, true);
  power->SetNumber(1284560);
  auto power2 = New<FightPowerView2>(560.f, 260.f, top, 99, true);
  power2->SetNumber(1284560);
  auto power3 = New<FightPowerView3>(860.f, 260.f, top, 99, true);
  power3->SetNumber(1284560);
  auto power4 = New<FightPowerView4>(1100.f, 260.f, top, 99);
  auto bar = page->CreateProgressBar("progExp", 0, 60);
  bar->SetTailEffect(3);
  auto model = New<ModelAnimate>(ResPath::GetMonsterAnimPath, page->N("layModel"));
  model->Show(3);
  auto title = New<Title>();
  top.Add(title->GetView(), 100).SetPosition(700, 160);
  title->SetTitleId(12);
  AttrFlyItemMgr::StartFly({.id = 1, .res = "hp", .value = 500}, 1);
  AttrFlyItemMgr::StartFly(
      {.id = 2, .res = "hp", .doubleRes = "hp", .value = 500, .doubleValue = 800, .rate = 0.0001}, 2);
  page->CreateEdit("phEdit").SetText("剑客");
  UiInstanceMgr::Instance->GetMoneyBar().SetVisible(true);
  g.Advance(1);
  g.Shot("small_widgets");
}

}  // namespace
