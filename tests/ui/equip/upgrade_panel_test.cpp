/*
 * Tests that a panel with two slots keeps its selection when upgrades change in the slot that
 * isn't selected. The line reads the number of upgrades per slot from a vector, and OnChange tells
 * the panel to read it again.
 */
#include "ui/equip/upgrade_panel.h"

#include "tests/game.h"

namespace {

VIEW("test/upgrades", CommonUpView);

TEST(UpgradePanel, KeepsAnEmptySlotSelectedWhileAnotherOneChanges) {
  Game g;
  std::vector<size_t> upgrades{1, 0};  // by slot
  const auto line = New<UpgradeLine>(UpgradeLine::Config{
      .count = 2,
      .next =
          [&](int slot) {
            const Upgrade up{.slot = slot, .price = {{"type", 0}, {"id", 276}, {"count", 1}}};
            return std::vector<Upgrade>(upgrades[size_t(slot) - 1], up);
          },
      .name = [](int slot) { return std::to_string(slot); },
      .views = {"Bag"}});
  Feature::AddRequire("test/upgrades", "Bag");
  g.Open("Bag");
  // Slot 1 is selected at first and has an upgrade, so the label for an empty slot is hidden.
  EXPECT_FALSE(g.Visible("labNone"));
  g.Click(g.Row("phList", 2));
  EXPECT_TRUE(g.Visible("labNone"));
  upgrades[0] = 2;  // a piece was put on
  line->OnChange();
  g.Advance(0.5);
  EXPECT_TRUE(g.Visible("labNone"));
}

}  // namespace
