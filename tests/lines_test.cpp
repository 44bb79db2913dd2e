// Lines of equipment, played by presses alone: from their button on the main interface to a raised level.
#include "boot/modules.h"
#include "core/require.h"
#include "core/util.h"
#include "game/bag/bag_data.h"
#include "game/bag/item_data.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/shop/api.h"
#include "tests/event_pages.h"
#include "tests/game.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

// The game is declared before the player, because UseRealm is called on it while the members are
// built in this order.
struct LinesOfEquipment : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  LinesOfEquipment() {
    // A scene id alone isn't enough: the loading window must have closed too before a test presses
    // anything.
    g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
    g.Advance(5);
  }
  // Presses the first child of an icon, not the icon itself. ASSERT_TRUE leaves only this
  // function, so after a missing icon the test goes on and its later presses fail as well.
  void Tap(XNode* icon) {
    ASSERT_TRUE(icon);
    g.Press(icon->getChildren()[0].get());
    g.Advance(1);
  }
  // The icon is looked up only after the menu button was pressed and the clock has moved on.
  void TapInMenu(const std::string& window) {
    g.Press(ViewManager::Instance->GetUiNode("MainUi", "btnMenu"));
    g.Advance(1);
    Tap(Mainui::GetBottomIcon(window));
  }
  // Presses a slot, then the first row of the grid. That row is looked up after the first press,
  // and the half second at the end leaves time for the answer.
  void Wear(const char* slot) {
    g.Press(slot);
    g.Press(g.Row("phGrid", 1));
    g.Advance(0.5);
  }
};

// Calls for a view before its pages, then goes down into each page in the same way, to any depth.
void ForEachView(const ViewDef& def, const std::function<void(const ViewDef&)>& call) {
  call(def);
  for (const auto& page : def.child_group) ForEachView(*page, call);
}

// Otherwise the link beside a price has no way to show.
TEST_F(LinesOfEquipment, NeedOnlyMaterialThatCanBeHad) {
  // A set, so a material that several slots of one view lack is told once.
  std::set<std::string> lost;
  auto look = [&](const ViewDef& view) {
    // A view without a line gives null, and the condition of the loop ends it at once. Slots count
    // from 1 up to and including the count.
    const UpgradeLine* line = UpgradeLine::Find(view.GetKeys());
    for (int slot = 1; line && slot <= line->GetConfig().count; ++slot)
      for (const Upgrade& up : line->GetNext(slot))
        for (const Cost::Part& part : Cost(up.price).parts)
          if (const int id = int(part.item["id"].Int()); part.IsMaterial() && !up.way &&
                                                         !ShopApi::GetGoodsByItem(id, 0) &&
                                                         GlobalFunc::GetItemWayByID(id).Empty())
            lost.insert(view.GetKeys() + ": " + std::to_string(id) + " " + part.GetName());
  };
  for (const ViewDef* window : GetAllRoots()) ForEachView(*window, look);
  EXPECT_TRUE(lost.empty()) << Join(lost, "\n");
}

// Only types in this list are offered when they come into the bag.
TEST_F(LinesOfEquipment, HaveTheirTypesInTheListOfOfferedOnes) {
  std::set<int> types, offered;
  for (const Value& type : Cfg("CLIENT_GAME_GLOBAL_CFG")["openEquipType"]) offered.insert(int(type.Int()));
  for (const ItemPtr& item : BagData::Instance->GetItemDataList()) {
    const int type = ItemData::GetItemConfig(item->item_id)->type;
    // Three kinds of types are exempt. An item outside all lines isn't checked, and the test sees
    // only types that lie in the bag now.
    if (EquipLine::Of(item) && !ItemKinds::IsBaseEquipType(type) && !ItemKinds::GetIsSupreme(type) &&
        !ItemKinds::GetIsAncientRock(type) && !offered.contains(type))
      types.insert(type);
  }
  EXPECT_TRUE(types.empty()) << Join(types, " ");
}

// On a slow link the button is still there, though the piece has gone.
TEST_F(LinesOfEquipment, NothingIsTakenOffTwice) {
  std::set<const EquipLine*> lines;
  // Goes through a copy of the list, since wearing and taking off can change the bag during the
  // loop.
  for (const ItemPtr& item : std::vector(BagData::Instance->GetItemDataList())) {
    EquipLine* line = EquipLine::Of(item);
    const auto slot = line && line->GetConfig().off ? line->Better(item) : std::nullopt;
    // The insert fails for a line that had its turn, so each line is tried once, with the first
    // piece that fits a slot.
    if (!slot || !lines.insert(line).second) continue;
    line->Wear(*slot, item->series);
    g.Advance(0.5);
    // The pointer is kept, so that the second request can name the same piece after its slot is
    // empty.
    const ItemPtr worn = line->GetWorn(*slot);
    line->Do(EquipLine::Act::Off, worn, slot);
    g.Advance(0.5);
    EXPECT_FALSE(line->GetWorn(*slot)) << line->GetConfig().page;
    // The clock stands still from here on, so a different count can only come from the second
    // request.
    const size_t sent = g.net.sent.size();
    line->Do(EquipLine::Act::Off, worn, slot);
    EXPECT_EQ(g.net.sent.size(), sent) << line->GetConfig().page;
  }
  // Without this the test would also pass if no piece in the bag suited any line.
  EXPECT_GT(lines.size(), 5u);
}

TEST_F(LinesOfEquipment, FormationsAreFilledAndRaised) {
  TapInMenu("ZhenFa");
  // The action is handed over as a function, so that ExpectStronger decides when it runs.
  g.ExpectStronger([this] { Wear("phPos1"); });
  g.Press(GetTab("ZhenFa#Mix"));
  g.Advance(0.5);
  g.Press(g.Row(g.Row("phAccordion", 1), 2));  // the worn piece, behind another first one
  g.ExpectStronger([this] { g.Press("btnDo"); });
}

// Here the order is the other way round than for formations: first the level is raised, then a
// piece is put in.
TEST_F(LinesOfEquipment, SwordsAreActivatedAndRaised) {
  TapInMenu("Sword");
  g.Press(GetTab("Sword#Common#MW"));
  // This window is closed before the button of the page is pressed.
  Feature::CloseViewByDef("SwordActive");
  g.Advance(0.5);
  g.ExpectStronger([this] { g.Press("btnDo"); });
  g.Press("phPos1");  // unlocks it
  // Wear presses the slot a second time, and only then chooses from the grid.
  g.ExpectStronger([this] { Wear("phPos1"); });
}

TEST_F(LinesOfEquipment, SupremeEquipmentIsFilledAndRaised) {
  TapInMenu("ZZEquip");
  g.ExpectStronger([this] { Wear("phPos1"); });
  g.Press(GetTab("ZZEquip#Mix"));
  g.Advance(0.5);
  g.Press(g.Row(g.Row("phAccordion", 1), 2));  // the worn piece, behind another first one
  g.ExpectStronger([this] { g.Press("btnDo"); });
}

TEST_F(LinesOfEquipment, TreasuresAreFilledAndRaised) {
  TapInMenu("FaBao");
  g.ExpectStronger([this] { Wear("phPos1"); });
  // The button is on the page that is open already, so no tab is pressed in between.
  g.ExpectStronger([this] { g.Press("btnDo"); });
}

TEST_F(LinesOfEquipment, WornEquipmentIsStrengthened) {
  Tap(Mainui::GetPartIcon("Role"));
  g.ExpectStronger([this] { Wear("phPos1"); });
  // The second icon is tapped only after the window of the first has closed.
  Feature::CloseViewByDef("Role");
  g.Advance(0.5);
  Tap(Mainui::GetPartIcon("Equipment"));
  g.ExpectStronger([this] { g.Press("btnDo"); });
}

}  // namespace
