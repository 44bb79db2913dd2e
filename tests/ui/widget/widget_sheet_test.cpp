// The widgets of windows for the eye: out/small_widgets.png. Run with --gtest_also_run_disabled_tests.
#include "core/table_reader.h"
#include "engine/text/edit_box.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/button.h"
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

// The places that the first sheet fills. The calls below find them by n, so a name has to be the
// same in both.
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

// Nothing is expected here: the result is the picture, which gathers the widgets on one page.
TEST(SmallWidgetSheet, DISABLED_Draw) {
  Game g({}, true);
  // Formats pairs of type and value, counted from 1: {1, 18420} becomes 生命 with +18420. Types have
  // to stay between 0 and 3, the rows of names.
  g.Stub(RoleApi::FormatRoleAttrStr, [](const Value& attrs, bool) {
    Value rows = Value::NewTable();
    const char* names[] = {"攻击", "生命", "物理防御", "暴击"};
    for (const Value& attr : attrs)
      rows.Push({{"type", attr[1]}, {"type_str", names[attr[1].Int()]}, {"value_str", "+" + attr[2].Str()}});
    return rows;
  });
  // What is added goes through the same stub, so {0, 60} is formatted as +60.
  g.Stub(RoleApi::GetAdditionalAttr,
         [](const Value&, const Value& next) { return RoleApi::FormatRoleAttrStr(next, false); });
  g.Stub(TitleApi::GetCfgById, Value{{"name", "剑圣"}});
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 1500);
  g.Role(OBJ_ATTR::ACTOR_COIN_L, 1284560);
  struct Page : Panel {};
  auto page = New<Page>();
  // Builds the nodes first, as the Create calls below look for their places among them.
  XUI::GeneratorUI(ReadTables(kLayout, "layout"), RenderUnit::Instance->GetUiNode(), 0, page);
  // next has no type 1, so the sheet also shows a row without an addition.
  const Value attrs = Value::List({Value::List({0, 1240}), Value::List({1, 18420}), Value::List({2, 320})}),
              next = Value::List({Value::List({0, 60}), Value::List({2, 20})});
  auto list = page->CreateAttrView("phAttr");
  list->SetData(attrs, next);
  auto columns = page->CreateAttrView1("phAttr1");
  columns->SetData(attrs);
  columns->ExpandOne("对首领伤害加成", "1%");
  auto texts = page->CreateAttrView2("phAttr2");
  texts->SetData(attrs, next);
  UiInstanceMgr::FlushAttr(page->N("richAttr"), attrs);
  auto num = page->CreateNumText("phNum", ResPath::GetCommonNum2("ty_zl_num_"), -7);
  num->SetNumber(1284560);
  auto centred = page->CreateNumText("phNum2", ResPath::GetCommonNum2("ty_zl_num_"), -7);
  centred->SetGravity(NumberBarGravity::Center);
  centred->SetHasPlus(true);
  // A short number with its plus sign, which shows that it is centred in the 320 of phNum2.
  centred->SetNumber(37);
  Node top = page->N("layTop");
  // An Own frees its object when it goes, so each widget stays in a variable until the picture is
  // taken.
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

// What the player presses and types into, in all states: out/controls.png.
TEST(SmallWidgetSheet, DISABLED_Controls) {
  Game g({}, true);
  Node ui = RenderUnit::Instance->GetUiNode();
  // The middle of the screen, since images are placed by their middle: 691 is half of 1382.
  ui.Add(XUI::CreateImageViewScale9(691, 384, 1382, 768, "res/xui/common_panel2/win_bg.png"));
  auto& touches = Engine::Get<TouchRouter>();
  // Each press is a new finger that is never lifted, so several buttons stay down at once in the
  // picture.
  int finger = 0;
  auto press = [&](Point at) { touches.Handle(XuiTouchEventType::Began, ++finger, at); };
  auto button = [&](float x, float y, Size size, const std::string& image, const std::string& title) {
    Ref<XButton> made =
        XUI::CreateButton(x, y, size.width, size.height, "res/xui/common_btn/" + image + ".png");
    made->setTitleText(title);
    // Low buttons get smaller letters: 42 and 36 high take 18, 50 and 60 take 22.
    made->setTitleFontSize(size.height < 45 ? 18 : 22);
    return ui.Add(made, 1);
  };
  float x = 130;
  // A column for each size, the next one half a width and 150 further: 130, 360, 570, 764.
  for (Size size : {Size{160, 50}, {120, 42}, {88, 36}, {240, 60}}) {
    float y = 700;
    // Two groups of four states, 290 apart: from 700 down to 490, then from 410 to 200.
    for (const char* image : {"ty_btn_1", "btn_blue"}) {
      button(x, y, size, image, "确定");
      button(x, y - 70, size, image, "按下");
      // Comes after the button, as a touch needs something to hit, and aims at its middle.
      press({x, y - 70});
      button(x, y - 140, size, image, "未达标").SetEnabled(false);
      button(x, y - 210, size, image, "提醒").SetRemindFlag(true);
      y -= 290;
    }
    x += size.width / 2 + 150;
  }
  x = 1160;
  const std::string common = "res/xui/common1/";
  // Off and on, then both again in grey.
  for (int i = 0; i < 4; ++i) {
    Node box = ui.Add(XUI::CreateImageView(x - 100 + 70 * float(i), 700, common + "ty_xuank1_2.png"), 1);
    UiInstanceMgr::SetCheckBoxState(box, i % 2 == 1);
    box.SetGrey(i > 1);
  }
  float y = 650;
  for (const char* bar : {"prog_gold", "prog_red", "prog_blue", "prog_green"}) {
    for (auto [column, height] : {std::pair(0.f, 20.f), {1.f, 12.f}}) {
      const std::string folder = "res/xui/common_bar/";
      Node made = ui.Add(XUI::CreateLoadingBar(x - 80 + 190 * column, y, folder + bar + ".png",
                                               folder + "prog_1.png", 170, height),
                         1);
      // The low bars show how an almost empty one looks: 3 percent of 170 is about 5.
      made.SetPercent(column > 0 ? 3 : 65);
    }
    y -= 36;
  }
  // Four rows of 36 have taken y from 650 to 506, so the slider stands at 496.
  auto slider = XUI::CreateSlider(x, y - 10, common + "slider_ball.png", common + "prog_gold.png",
                                  common + "prog_1.png");
  slider->setPercent(40);
  ui.Add(slider, 1);
  auto edit = [&](float y, const std::string& text) {
    auto box = XUI::CreateEditBox(x, y, 260, 42, ResPath::GetCommonPanel2("hy_frame_input"), {6, 8, 29, 22});
    box->setPlaceHolder("输入名字…");
    box->setText(text);
    ui.Add(box, 1);
    return box;
  };
  edit(380, "");
  edit(320, "听雨阁主");
  auto composing = edit(260, "听雨");
  auto& input = Engine::Get<TextInput>();
  // The box needs the input before syllables can be composed in it. They are not finished when the
  // picture is taken, so it shows them in that state; 6 is their length.
  input.Open(composing);
  input.Compose("ge'zhu", 6);
  g.Shot("controls");
}

}  // namespace
