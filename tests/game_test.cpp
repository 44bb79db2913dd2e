// Game in tests: windows that open by themselves, menus, and item cells.
#include "tests/game.h"

#include <gtest/gtest-spi.h>

#include "core/table_reader.h"
#include "game/bag/types.h"
#include "ui/item/item_cell.h"
#include "ui/layout.h"
#include "ui/list/accordion.h"
#include "ui/view_manager.h"

namespace {

// Two small windows with known contents let one test drive Game's helpers: a bag with a menu, an
// item slot and a button, and an award that the button opens. The test ties them to the names Bag
// and GetItem before it opens the first. A choice in the menu shows up in a label; presses go into
// a static count, which outlives the window, so the test resets it.
struct SlotsWindow : BaseView {
  void LoadCallBack(int, int) override {
    XUI::GeneratorUI(ReadTables(R"({t = "layout", x = -300, y = -200, w = 600, h = 400,
        {t = "ph", n = "phMenu", x = 100, y = 200, w = 200, h = 150},
        {t = "ph", n = "phSlot", x = 400, y = 200, w = 80, h = 80},
        {t = "btn", n = "btnDo", x = 400, y = 50, pn = "btn_gold_160x50.png"},
        {t = "text", n = "labChosen", x = 300, y = 300, w = 200, h = 24}})",
                                "test"),
                     root_node, 0, this);
    menu = CreateAccordion("phMenu", ClassOf<AccordionTxtRender>(), ON(OnChoose));
    auto group = [](const char* name, const char* first, const char* second) {
      return Value{{"name", name}, {"child", Value::List({Value{{"name", first}}, Value{{"name", second}}})}};
    };
    menu->SetData(Value::List({group("武器", "长剑", "短刀"), group("防具", "铁甲", "布衣")}));
    slot = CreateItemCell("phSlot");
    Click("btnDo", [this] {
      if (++pressed == 2) OpenViewByDef("GetItem");
    });
  }
  void OnChoose(int, const Value& entry) { N("labChosen").SetText(entry["name"]); }

  static inline int pressed = 0;
  Own<Accordion> menu;
  Own<ItemCell> slot;
};
VIEW("test/slots", SlotsWindow);

struct AwardWindow : BaseView {
  void InitSkin() override {
    config_tab = {{"dialog_ui_cfg", 2}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override { N("rich_dialog").ParseRichText("获得短刀"); }
};
VIEW("test/award", AwardWindow);

TEST(Harness, PressesAndReadsAllThatIsVisible) {
  // Static, since the statement in EXPECT_FATAL_FAILURE can't use a test's automatic variables.
  static Game* game;  // for checks that must fail
  Game g;
  game = &g;
  Feature::AddRequire("test/slots", "Bag");
  Feature::AddRequire("test/award", "GetItem");
  g.Open("Bag");
  // Rows count from 1, so this is 防具. Press lets half a second pass, so that the group's entries
  // are there for the next line.
  g.Press(g.Row("phMenu", 2));
  g.Click(g.Row(g.Row("phMenu", 2), 2));
  EXPECT_EQ(g.Text("labChosen"), "布衣");
  // Only the open group adds its entries, and they are read before its own name.
  EXPECT_EQ(g.Text("phMenu"), "武器|铁甲|布衣|防具");
  EXPECT_EQ(g.Item("phSlot"), 0);
  static_cast<SlotsWindow*>(ViewManager::GetView("Bag"))->slot->SetData(150);
  EXPECT_EQ(g.Item("phSlot"), 150);

  SlotsWindow::pressed = 0;
  // The count goes from 0 to 1 to 2, and only 2 opens the award.
  for (int i = 0; i < 2; ++i) g.Click("btnDo");
  EXPECT_EQ(g.Text("rich_dialog"), "获得短刀");
  EXPECT_NONFATAL_FAILURE(game->N("nobody"), "open are: GetItem Bag");
  // The button is still found in the window beneath; it is the click that fails.
  EXPECT_FATAL_FAILURE(game->Click("btnDo"), "GetItem lies over Bag's btnDo");
}

}  // namespace
