/*
 * Checks the exchange of equipment from the page down to the local server. HandIn goes the way of
 * a player, from the tip's button to the box that asks. The two EventPage entries describe the
 * reward of each page, and the tests below them cover the shared quotas and the choice of a grade.
 */
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/event_pages.h"
#include "tests/second_client.h"
#include "ui/equip/tip_section.h"

namespace {

constexpr int kHelmet = 111, kWeapon = 183;

Value Item(int id) { return {{"type", 0}, {"id", id}, {"count", 1}}; }

// Hands the piece in by the button in its tip, and confirms.
void HandIn(Game& g, int item_id) {
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == item_id) {
      // Runs the first action that tips from this page have; at() throws if none is registered.
      TipAct::Get(TipItem(item, EquipTip::FROM_EXCHANGE_GOLD_VIEW)).at(0).run();
      break;
    }
  g.Advance(0.5);
  g.Press("btnSure");
}
// `piece`: one that a new role has.
EventPage Page(const char* view, int award, int count, int piece) {
  return {
      view, {{"type", award}, {"id", 0}, {"count", count}}, nullptr, [piece](Game& g) { HandIn(g, piece); }};
}
const EventPage gold{Page("ExchangeGold#Gold", tagAwardType::qatGold, 100, 115)},
    diamonds{Page("ExchangeGold#Diamond", tagAwardType::qatZS, 200, kWeapon)};

struct ExchangeGoldTest : testing::Test {
  Game g{{"BagCtrl", "TipCtrl", "ShopCtrl", "ExchangeGoldCtrl"}};
  Player& player = g.UseRealm();
};

TEST_F(ExchangeGoldTest, AllPlayersShareTheQuotas) {
  SecondClient other(player.server, "故人");
  g.Open("ExchangeGold#Diamond");
  EXPECT_EQ(g.Text(g.Row("phAwards", 1)["richQuota"]), "全服剩余：3/3");
  // The partner gets a fresh weapon and hands it in by message, so only the player's side uses the
  // page.
  const auto exchange = [&] {
    Give(other.player, Item(kWeapon));
    const ItemPtr piece = other.player.Get<Bag>().items.back();
    other.Send(ProtocolIDConst::Misc2, 13, Char(2), Short(1), piece->series);
    g.Advance(0.5);
  };
  exchange();
  EXPECT_EQ(g.Text(g.Row("phAwards", 1)["richQuota"]), "全服剩余：2/3");
  EXPECT_EQ(g.Text(g.Row("phAwards", 1)["labName"]), "最近兑换：故人");
  Give(player, Item(kWeapon));
  g.Advance(0.5);
  const int told = other.Count(ProtocolIDConst::Misc2, 12);
  HandIn(g, kWeapon);
  // One exchange sends the partner exactly one new list.
  EXPECT_EQ(other.Count(ProtocolIDConst::Misc2, 12), told + 1);
  // The third exchange of three: the quota went from 3 to 2 by the partner, to 1 by the player,
  // and now to 0.
  exchange();
  EXPECT_EQ(g.Text(g.Row("phAwards", 1)["richQuota"]), "全服剩余：0/3");
  Give(player, Item(kWeapon));
  g.Advance(0.5);
  const int64_t had = g.Count(kWeapon);
  HandIn(g, kWeapon);
  EXPECT_EQ(g.Count(kWeapon), had) << "none is left, and the piece stays";
}

TEST_F(ExchangeGoldTest, AnotherGradeShowsWhenTheServerHasTold) {
  g.Open("ExchangeGold#Gold");
  g.Press(g.Row("phList", 2));
  EXPECT_EQ(g.Item(g.Row("phAwards", 1)["phEquip"]), kHelmet + 1);
  // An answer for grade 1 with no time left, while grade 2 is chosen. The round is still number 1,
  // so the selection must stay, and only the time changes.
  g.Recv(ProtocolIDConst::Misc2, 12, Char(3), Char(1), UInt(0), Char(1), Char(0));
  g.Advance(1);
  EXPECT_EQ(g.Item(g.Row("phAwards", 1)["phEquip"]), kHelmet + 1);
  EXPECT_EQ(g.Text("richTime"), "本轮剩余：已结束");
}

}  // namespace
