/*
 * Drives the red packet windows as a player would, by pressing buttons and advancing time, and
 * checks the texts, the items and the diamonds. Two tests play against a local realm that answers
 * the client; the third feeds in server messages made by hand to reach exact counts and levels.
 * Time must be advanced after opening a packet, because the button turns for a second before the
 * value shows.
 */
#include "game/bag/bag_data.h"
#include "game/mainui/api.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "tests/event_pages.h"
#include "ui/runtime/game_cond_mgr.h"

namespace {

const EventPage packet{"RedPacket", {}, nullptr, [](Game& g) {
                         g.Press("btnDo");
                         g.Advance(1);
                         g.Press("btnGet");
                       }};

struct RedPacketTest : testing::Test {
  Game g{{"BagCtrl", "AvatarManager", "TipCtrl", "RedPacketCtrl"}};
  int64_t Diamonds(Player& player) { return CountMoney(player, tagAwardType::qatZS); }
  bool IsShown() {
    g.Advance(1);
    return GameCondMgr::Instance->GetValue("CondPacket2");
  }
};

TEST_F(RedPacketTest, APacketIsOpenedThenCollectedOnce) {
  std::string sender;
  g.Stub(Mainui::SetIconLab, [&](const std::string&, const std::string& text) { sender = text; });
  Player& player = g.UseRealm();
  g.Advance(1);
  EXPECT_EQ(sender, "城主");
  const int64_t had = Diamonds(player);
  g.Open("RedPacket");
  g.Press("btnDo");
  EXPECT_EQ(Diamonds(player), had);
  g.Advance(1);
  ASSERT_TRUE(g.Visible("btnGet"));
  const std::string shown = g.Text("labGain");
  // The value lives in RedPacketCC, so closing the window does not lose it.
  Feature::CloseViewByDef("RedPacket");
  g.Open("RedPacket");
  EXPECT_EQ(g.Text("labGain"), shown) << "it waits";
  g.Press("btnGet");
  const int64_t gain = Diamonds(player) - had;
  EXPECT_GE(gain, 300);
  EXPECT_EQ(g.Text("rich1"), "获得钻石：" + std::to_string(gain));
  EXPECT_EQ(sender, "老村长");
  // Sent straight to the realm, past the checks of the window, once the value has been collected:
  // neither message may pay again.
  player.Recv(MsgType(ProtocolIDConst::Misc2, 97), "");
  player.Recv(MsgType(ProtocolIDConst::Misc2, 95), Body(UChar(1)).Bytes());
  EXPECT_EQ(Diamonds(player), had + gain);
}

TEST_F(RedPacketTest, APlainPacketIsUsedUpWhenCollected) {
  Player& player = g.UseRealm();
  const int64_t had = Diamonds(player);
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == 410) TipApi::ClickUse(item, false);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(g.Text("labGain"), "5元");
  EXPECT_EQ(g.Count(410), 1);
  g.Press("btnGet");
  EXPECT_EQ(g.Count(410), 0);
  EXPECT_EQ(Diamonds(player), had + 500);
}

TEST_F(RedPacketTest, TheIconIsShownWhilePacketsCanStillCome) {
  // Each opened packet is worth 1230. Three make 3690, which the total shows as 36.9, while a row
  // keeps both decimals and shows 12.30.
  const auto tell = [&](int total, int opened) {
    Body all;
    for (int i = 1; i <= opened; ++i) all.Add(UChar(i)).Add(UInt(1230));
    g.Recv(ProtocolIDConst::Misc2, 104, UInt(total), UChar(1), UChar(opened), all);
  };
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 120);
  tell(0, 0);
  EXPECT_FALSE(IsShown());
  tell(5, 0);
  EXPECT_TRUE(IsShown());
  tell(0, 3);
  EXPECT_TRUE(IsShown());
  g.Open("RedPacket");
  EXPECT_EQ(g.Text("richTotal"), "已领取红包共 36.9元");
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "城主的红包：12.30元");
  // Five opened packets leave none to come at level 120, but one level lower the icon returns, as
  // HasPacket then accepts the level alone.
  tell(0, 5);
  EXPECT_FALSE(IsShown());
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 119);
  EXPECT_TRUE(IsShown());
}

}  // namespace
