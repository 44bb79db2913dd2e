/*
 * Runs surprise boxes through the local server and the client's bag together: days pass at the
 * server, and the tests read the luck from the item or its tip at the client. Opening a box then
 * shows which tiers it pays.
 */
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/equip/tip_section.h"

TEST(AllWelfare, SurpriseBoxesGetLuckierUntilTheyAreOpened) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  Give(player, {{"id", 561}, {"count", 1}});
  g.Advance(1);
  auto says = [](std::string_view color, const std::string& row) {
    const std::string text = TipSection::Get({BagData::Instance->GetItem(561), EquipTip::FROM_BAG}).GetText();
    return text.find(WordColor(color, row)) != text.npos;
  };
  const std::string second = "幸运值2：" + ItemData::GetItemName(270) + "*20";
  EXPECT_TRUE(says(COLORSTR::GRAY, second));
  BeginNextDay(g, player);
  EXPECT_TRUE(says(COLORSTR::GREEN, second));
  // Counted before opening, so that the differences come from the box alone. At luck 2 the first
  // two tiers pay and the third, with item 277, doesn't.
  const int64_t stones = g.Count(276), potions = g.Count(270), rare = g.Count(277);
  ItemUse::Run(player, FindItem(player, BagData::Instance->GetItem(561)->series), 1, 0);
  g.Advance(0.5);
  EXPECT_EQ(g.Count(276), stones + 10);
  EXPECT_EQ(g.Count(270), potions + 20);
  EXPECT_EQ(g.Count(277), rare);
}

TEST(AllWelfare, SurpriseBoxesAlsoGetLuckierWhileThePlayerIsAway) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  Give(player, {{"id", 561}, {"count", 1}});
  g.Advance(1);
  for (int luck : {4, 7}) {
    // Two skipped days and the one that begins next make three: luck 1 becomes 4, then 7.
    player.Get<ServerCalendar>().ahead += 2 * 86400;
    BeginNextDay(g, player);
    EXPECT_EQ(int(BagData::Instance->GetItem(561)->lucky_value), luck);
  }
}
