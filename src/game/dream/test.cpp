/*
 * Plays the treasure hunt through its windows and messages and checks what the client and the
 * local realm hold afterwards. A pressed button goes the whole way from the client to the realm
 * and back. g.Recv instead puts a server message straight into the client, and player.Recv hands a
 * client message to the realm without a window. Red dots, lights and arrows need time, so
 * g.Advance has to come before they are checked.
 */
#include "game/bag/bag_data.h"
#include "game/dream/dream_cc.h"
#include "game/dream/wheel/wheel_cc.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::Dream, kKey = 4151;

// The order of the members matters: the game with its controllers comes first, then the realm, and
// only then is DreamCC::Instance read. The two seconds let the login and the delayed red dots
// settle. The role starts with ten draws, so store, spins and rebate are not empty.
struct DreamTest : testing::Test {
  Game g{{"BagCtrl", "ChatCtrl", "ShopCtrl", "DreamCtrl"}};
  Player& player = g.UseRealm();
  DreamCC& cc = *DreamCC::Instance;
  DreamTest() { g.Advance(2); }
  void Open(const char* view) {
    g.Open(view);
    g.Advance(0.5);
  }
};

TEST_F(DreamTest, DrawnTreasuresGoIntoTheStore) {
  const int64_t keys = g.Count(kKey);
  const size_t stored = cc.GetStore().GetItems().size();
  Open("Dream#Main");
  EXPECT_TRUE(g.RedDot("btnDraw2"));
  g.Click("btnDraw2");
  g.Advance(1);
  EXPECT_EQ(g.Count(kKey), keys - 10);
  EXPECT_EQ(cc.GetStore().GetItems().size(), stored + 10);
  EXPECT_EQ(cc.GetDrawn().Count(), 10u);
  // 10 points for each of ten draws; those at the start gave none.
  EXPECT_EQ(player.attrs[ACTOR_XUNBAO_POINT], 100);
  EXPECT_EQ(g.Item(g.Row("phGrid", 10)), cc.GetDrawn()[10]["id"].Int());
  g.Press("btnOk");

  Open("Dream#Store");
  g.Press("btnTake");
  EXPECT_TRUE(cc.GetStore().GetItems().empty());

  // Spends the remaining keys, so that the next draw must be refused.
  Pay(player, {{"type", 0}, {"id", kKey}, {"count", g.Count(kKey)}});
  Open("Dream#Main");
  g.Press("btnDraw1");
  EXPECT_EQ(g.Notices(), "寻宝钥匙不足");
}

TEST_F(DreamTest, ARarePieceIsDrawnOnlyOnce) {
  Give(player, {{"type", 0}, {"id", kKey}, {"count", 600}});
  // Message 2 with kind 3 draws 50 times, so twelve of them use 12 * 50 = 600 keys.
  for (int i = 0; i < 12; ++i) player.Recv(MsgType(kSys, 2), Body(UChar(3)).Bytes());
  Open("Dream#Store");
  int hairpins = 0;
  for (const ItemPtr& item : cc.GetStore().GetItems()) hairpins += item->item_id == 216;
  // At most one and not exactly one, as chance may leave the piece out.
  EXPECT_LE(hairpins, 1);
}

TEST_F(DreamTest, PiecesThatNobodyCanMeltAreNeitherSoldNorDrawnTwice) {
  constexpr int kHairpin = 215, kBetterHairpin = 216;
  player.SetAttr(ACTOR_XUNBAO_POINT, 5000);
  Give(player, {{"type", 0}, {"id", kBetterHairpin}, {"count", 1}});
  g.Advance(1);
  g.Wear(kBetterHairpin);
  const auto drawn = [&] {
    return std::ranges::count(cc.GetStore().GetItems(), kBetterHairpin, &ItemDataWrapper::item_id);
  };
  const auto had = drawn();  // some treasures are drawn before
  Give(player, {{"type", 0}, {"id", kKey}, {"count", 600}});
  // The worn 216 has the same stage as a drawn one, which is enough for the realm to pass it over.
  for (int i = 0; i < 12; ++i) player.Recv(MsgType(kSys, 2), Body(UChar(3)).Bytes());
  EXPECT_EQ(drawn(), had);
  Open("Dream#Exchange#Clothes");
  int row = 1;
  while (g.Item(g.Row("phList", row)) != kHairpin) ++row;
  g.Press(g.Row("phList", row)["btnDo"]);
  EXPECT_EQ(g.Notices(), "已有同样或更好的装备");
}

TEST_F(DreamTest, OnlyChosenEquipmentGoesBackAndOnlyWhenAsked) {
  Open("Dream#Store");
  // This store is put into the client alone, and the realm doesn't hold these items. That is
  // enough, as the test ends with the message that is sent.
  Body store{UShort(3)};
  for (int item : {101, 104, 276})  // of the first and the second grade, and no equipment
    store.Add(Body(Series(1, uint32_t(item)), UShort(item), UShort(1), UChar(0), Char(0)));
  g.Recv(kSys, 4, store);
  // Grades 0 to 1 cover item 101, and 0 to 40 also 104. Item 276 is left out both times.
  EXPECT_EQ(cc.CountEquip(0, 1), 1);
  EXPECT_EQ(cc.CountEquip(0, 40), 2);
  g.Recv(kSys, 9, UShort(1), Series(1, 101), UChar(0));  // refused
  EXPECT_EQ(cc.GetStore().GetItems().size(), 3u);
  g.Recv(kSys, 14, Series(1, 276), UShort(7));
  cc.GetStore().Sort();
  EXPECT_EQ(cc.GetStore().GetItems()[0]->item_id, 104);
  EXPECT_EQ(cc.GetStore().GetItems()[2]->num, 7);

  g.Press("btnBack");
  EXPECT_EQ(g.SentCount(kSys, 17), 0);
  EXPECT_NE(g.Dialog().Text().find("40阶以下的2件"), std::string::npos);
  g.Dialog().Ok();
  EXPECT_EQ(g.Sent(kSys, 17), Body(UChar(0), UChar(40)));
}

// The player's own come the oldest first, those of all the newest first.
TEST_F(DreamTest, LogsKeepTheNewest) {
  for (int mine : {0, 1}) {
    // Forty wins are more than the 30 that are kept. The own log ends with its newest, so 40 down
    // to 11 remain; the other begins with its newest, so 1 to 30 remain.
    Body log{UChar(mine), UChar(DrawLog::All), UShort(40)};
    for (int i = 1; i <= 40; ++i) log.Add(Body(UChar(0), UShort(i), Str("甲")));
    g.Recv(kSys, 6, log);
    // A mode that is neither New nor All must change nothing, or id 99 would turn up in the checks
    // below.
    g.Recv(kSys, 6, UChar(mine), UChar(0), UShort(1), UChar(0), UShort(99), Str("乙"));
    const auto& wins = cc.GetLog(mine).GetWins();
    ASSERT_EQ(wins.size(), 30u);
    EXPECT_EQ(wins[0].id, mine ? 40 : 1);
    EXPECT_EQ(wins[29].id, mine ? 11 : 30);
    g.Recv(kSys, 6, UChar(mine), UChar(DrawLog::New), UShort(1), UChar(0), UShort(99), Str("乙"));
    EXPECT_EQ(wins[0].player, "乙");
  }
}

TEST_F(DreamTest, PointsBuyAWeaponForTheRole) {
  player.SetAttr(ACTOR_XUNBAO_POINT, 1000);
  g.Advance(3);
  EXPECT_EQ(g.Remind("DreamExchangeWeapon"), 1);
  Open("Dream#Exchange#Weapon");
  const int weapon = g.Item(g.Row("phList", 1));
  EXPECT_EQ(weapon, 103 + RoleData::Instance->GetRoleJob());
  const int64_t had = g.Count(weapon);
  g.Press(g.Row("phList", 1)["btnDo"]);
  g.Advance(0.5);
  EXPECT_EQ(g.Count(weapon), had + 1);
  EXPECT_EQ(g.Text("labPoints"), "800");
  g.Advance(2);
  EXPECT_EQ(g.Remind("DreamExchangeWeapon"), 0);  // the player has seen the goods
  g.Press(g.Row("phList", 3)["btnDo"]);           // too expensive now
  // Still the one message of the first purchase: the client stops the second by itself.
  EXPECT_EQ(g.SentCount(kSys, 18), 1);

  Open("Dream#Exchange#Material");
  const int64_t stones = g.Count(276);
  g.Press(g.Row("phList", 1)["btnDo"]);
  g.Press("btn_max");
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(276), stones + 11);
  // 11 stones at 5 points take 55 off the 800, so 745 are left.
  EXPECT_EQ(player.attrs[ACTOR_XUNBAO_POINT], 800 - 11 * 5);
}

TEST_F(DreamTest, TheRebateOfTheDayIsClaimedOnce) {
  Open("Dream#Rebate");
  EXPECT_EQ(g.Remind("DreamRebate"), 1);
  const int64_t had = g.Count(4152);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(4152), had + 1);
  g.Advance(2);
  EXPECT_EQ(g.Remind("DreamRebate"), 0);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["btnDo"]), "去寻宝");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_TRUE(Feature::IsOpenByDef("Dream#Main"));
  // Moves the server's clock on by a day. The heartbeat then lets the realm notice the new day and
  // reset the count.
  player.Get<ServerCalendar>().ahead += 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(1);
  EXPECT_EQ(cc.GetRebateCount(), 0);
}

// Also if the window is closed before the arrow stops, or isn't open at all.
TEST_F(DreamTest, TheWheelPaysOnce) {
  auto& wheel = *DreamWheelCC::Instance;
  EXPECT_EQ(wheel.wheel2ShowID, 1);
  EXPECT_EQ(wheel.GetSpins(), 1);
  Open("Dream#Main");
  EXPECT_TRUE(g.RedDot("btnWheel"));
  g.Press("btnWheel");
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_FALSE(g.Enabled("btnDo"));
  // Message 15 asks for the prize and must wait until the arrow stops.
  EXPECT_EQ(g.SentCount(kSys, 15), 0);
  g.Advance(4);
  EXPECT_EQ(g.SentCount(kSys, 15), 1);
  EXPECT_EQ(wheel.GetLog().GetWins()[0].player, player.name);
  EXPECT_FALSE(g.RedDot(ViewManager::GetView("Dream#Main")->N("btnWheel")));
  g.Press("btnDo");
  EXPECT_NE(g.Notices().find("转盘次数不足"), std::string::npos);

  // The results from here on are made by hand, and the realm has no open win to pay for them.
  // Closing during the turn, having no window and closing before the turn must each lead to one
  // more request.
  g.Recv(kSys, 19, UChar(3), UShort(0));
  g.Advance(0.5);
  Feature::CloseViewByDef("DreamTurntable2");
  EXPECT_EQ(g.SentCount(kSys, 15), 2);
  g.Recv(kSys, 19, UChar(4), UShort(0));  // without the window
  EXPECT_EQ(g.SentCount(kSys, 15), 3);
  Open("DreamTurntable2");
  g.Recv(kSys, 19, UChar(5), UShort(0));
  Feature::CloseViewByDef("DreamTurntable2");  // before the arrow has begun
  g.Advance(1);
  EXPECT_EQ(g.SentCount(kSys, 15), 4);
}

// The messages there are about the cross server's wheel.
TEST_F(DreamTest, TheWheelRestsWhileTheRoleIsOnTheCrossServer) {
  const int spins = DreamWheelCC::Instance->GetSpins();
  const auto wheel = [&](int left) { g.Recv(DreamCmd::kWheel, 0, left, List<DreamCmd::Slot>()); };
  // A global flag, so it is set back below, or it would reach other tests.
  IS_ON_CROSSSERVER = true;
  wheel(spins + 1);
  EXPECT_EQ(DreamWheelCC::Instance->GetSpins(), spins);
  IS_ON_CROSSSERVER = false;
  wheel(spins + 1);
  EXPECT_EQ(DreamWheelCC::Instance->GetSpins(), spins + 1);
}

// A server that was never merged has a wheel for two weeks, and nothing after that.
TEST_F(DreamTest, SpinsOfAClosedWheelShowNoRedDot) {
  g.Recv(kSys, 26, UChar(0), UInt(0));
  // The spins are the same on both days; the day alone puts the dot out.
  for (int day : {14, 15}) {
    g.Day(day);
    g.Advance(2);
    EXPECT_EQ(g.Remind("DreamWheel"), day == 14) << "day " << day;
  }
}

TEST_F(DreamTest, TheFirstWheelCountsTheDaysAfterToday) {
  g.Recv(kSys, 26, UChar(0), UInt(0));
  // Day 14 is the last one: 14 - 13 leaves 1 day and 14 - 14 leaves 0.
  for (int day : {13, 14}) {
    g.Day(day);
    Open("DreamTurntable");
    g.Advance(1);
    EXPECT_NE(g.Text("richTime").find(day == 13 ? "还有1天" : "还有0天"), std::string::npos)
        << g.Text("richTime");
  }
}

TEST_F(DreamTest, EachChangeOfLuckIsAnnounced) {
  Open("Dream#Main");
  // The second value is lower, so a fall must be announced just as a rise is.
  for (int luck : {95, 5}) {
    g.Recv(kSys, 30, UInt(luck));
    g.Advance(0.5);
  }
  EXPECT_NE(g.Notices().find("达标值额外+95"), std::string::npos);
  EXPECT_NE(g.Notices().find("达标值额外+5"), std::string::npos);
}

TEST_F(DreamTest, GreaterTreasuresAreDrawnOneByOne) {
  Open("Dream#ZB");
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(kSys, 22), 0);
  // The ten draws at the start give no chance yet. 50 more make 60, and 60 / 50 - 10 / 50 = 1.
  cc.Draw(3);
  g.Advance(1);
  g.Press("btnOk");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetZBCount(), 1);
  Open("Dream#ZB");
  g.Click("btnDo");
  g.Advance(3);
  int taken = 0;
  for (int place = 1; place <= 10; ++place) taken += cc.GetZBState(place);
  EXPECT_EQ(taken, 1);
  EXPECT_EQ(cc.GetZBCount(), 0);

  Feature::CloseViewByDef("Dream");
  // Nine times 50 draws lead from 60 to 510, which gives 510 / 50 - 60 / 50 = 9 chances. With the
  // one used above they take all ten places.
  Give(player, {{"type", 0}, {"id", kKey}, {"count", 450}});
  for (int i = 0; i < 9; ++i) player.Recv(MsgType(kSys, 2), Body(UChar(3)).Bytes());
  for (int i = 0; i < 9; ++i) player.Recv(MsgType(kSys, 22), "");
  for (int place = 1; place <= 10; ++place)
    EXPECT_FALSE(cc.GetZBState(place)) << "after the last come all again";
}

TEST_F(DreamTest, PlacesMissingInAMessageKeepTheirState) {
  g.Recv(kSys, 33, UChar(1), UChar(0), UInt(0), UChar(3), UChar(0), UChar(0), UChar(1));
  // Names place 1 alone, so places 2 and 3 have to stay as they were.
  g.Recv(kSys, 33, UChar(1), UChar(0), UInt(0), UChar(1), UChar(1));
  EXPECT_TRUE(cc.GetZBState(1) && !cc.GetZBState(2) && cc.GetZBState(3));

  const DreamWheelCC& wheel = *DreamWheelCC::Instance;
  // Each entry is a flag and a place: the first is free at 7, the second taken at 5. The next
  // message changes the first alone.
  g.Recv(kSys, 21, Int(0), UShort(0), UChar(2), Char(0), UChar(7), Char(1), UChar(5));
  g.Recv(kSys, 21, Int(0), UShort(0), UChar(1), Char(1), UChar(4));
  EXPECT_EQ(wheel.GetWheelTrueIndex(1), 4);
  EXPECT_EQ(wheel.GetWheelTrueIndex(2), 5);
  EXPECT_TRUE(wheel.GetWheelIsGet(2));
}

}  // namespace
