/*
 * Tests buying through the window against the local server, and how the client merges lists of
 * bought gifts.
 */
#include "game/equip_gift/api.h"
#include "game/equip_gift/commands.h"
#include "realm/bag.h"
#include "tests/earned.h"
#include "tests/game.h"
#include "ui/common/links.h"

namespace {

const Earned gift{&IsRich, EquipGiftCmd::kBuy, 1};

TEST(EquipGift, IsBoughtOnceForDiamonds) {
  Game g{{"BagCtrl", "ShopCtrl", "EquipGiftCtrl"}};
  Player& player = g.UseRealm();
  // One diamond less than the price, so the first press brings up the offer and buys nothing.
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 979);
  g.Open("EquipGift");
  EXPECT_EQ(g.Text("labPrice"), "现价 980钻石");
  g.Press("btnDo");
  g.Dialog().Cancel();  // the offer to recharge
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 980);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_TRUE(EquipGift::IsBuy(1));
  EXPECT_FALSE(Feature::IsOpenByDef("EquipGift"));
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], 0);
  constexpr int kInFirst = 189, kInSecond = 184;
  // The only way to this item was the first gift, which is sold now.
  EXPECT_TRUE(GlobalFunc::GetItemWayByID(kInFirst).Empty());
  // Following the way selects the second gift, so the window opens with another title.
  GlobalFunc::FollowWay(GlobalFunc::GetItemWayByID(kInSecond)[1]);
  g.Open("EquipGift");
  EXPECT_EQ(g.Text("labTitle"), "月华战备礼包");
}

TEST(EquipGift, PacksMissingInAMessageKeepTheirState) {
  Game g{{"EquipGiftCtrl"}};
  g.Recv(EquipGiftCmd::kBought, List<int>{0, 1});
  // This list says nothing about the second gift, which therefore stays bought.
  g.Recv(EquipGiftCmd::kBought, List<int>{1});
  EXPECT_TRUE(EquipGift::IsBuy(1) && EquipGift::IsBuy(2));
}

}  // namespace
