/*
 * Plays the spirit's pages against the local server and checks both the client's state and the
 * role's attributes. Some tests press buttons and let the server answer; others feed server
 * messages straight to the client to reach late stages at once. Such fed messages leave the
 * server's own spirit as it was. The fixture starts the game, attaches the realm and lets time
 * pass before a test begins, and further waits let delayed refreshes and button pauses run out.
 */
#include "game/bag/bag_data.h"
#include "game/yuanshen/yuanshen_cc.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSword = 14011, kRing = 14041, kCrystal = 14059;

struct YuanShenTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "YuanShenCtrl"}};
  Player& player = g.UseRealm();
  YuanShenCC& cc = *YuanShenCC::Instance;
  YuanShenTest() { g.Advance(2); }
  // Reads the client's copy, so a change shows here only after the server's message has arrived.
  int Worn(int slot) {
    const ItemPtr item = cc.GetEquipVo(slot);
    return item ? int(item->item_id) : 0;
  }
  // Sets all positions to this level.
  void Info(int stage, int level) {
    // Changes the client alone; the realm's Spirit keeps its own stage and levels.
    Body levels;
    for (int position = 1; position <= YuanShenCC::SlotCount; ++position) levels.Add(UChar(level));
    g.Recv(ProtocolIDConst::YuanShen, 1, UChar(stage), UChar(YuanShenCC::SlotCount), levels);
  }
};

TEST_F(YuanShenTest, ExperienceRaisesOnePositionAfterTheOther) {
  EXPECT_EQ(cc.GetShowStage(), 0);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("YuanShen#Common");
  for (int level = 1; level <= 10; ++level) g.Press("btnDo");
  // Ten presses fill position 1 and leave position 2 at 0; the eleventh press moves on to position
  // 2.
  EXPECT_EQ(std::tuple(cc.GetLevel(1), cc.GetLevel(2), cc.GetShowStage()), std::tuple(10, 0, 1));
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(2), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

TEST_F(YuanShenTest, FullPositionsLeadToTheNextStage) {
  g.Open("YuanShen#Common");
  Info(1, 10);
  g.Advance(1);
  EXPECT_EQ(g.Text("btnDo"), L("YuanShen.Break"));
  EXPECT_EQ(g.Remind("YuanShenUp"), 1);
  g.Click("btnDo");
  // The realm still has open positions and would refuse the break, so the test counts the request
  // and supplies the answer itself.
  EXPECT_EQ(g.SentCount(YuanShenCmd::kBreak), 1);
  Info(2, 0);
  g.Recv(YuanShenCmd::kBroken);
  g.Advance(2);
  ASSERT_TRUE(Feature::IsOpenByDef("YuanShenBreak"));
  g.Press("btnDo");
  g.Advance(1);
  // Stage 2 without levels: (2 - 1) * 10 + 0 = 10.
  EXPECT_EQ(cc.GetSlotLv(1), 10);  // the levels of the first stage count
  EXPECT_EQ(g.Text("btnDo"), L("Common.Up"));
  EXPECT_NE(g.Text("richUp"), "");
  Info(10, 3);
  g.Advance(1);
  EXPECT_EQ(g.Text("richUp"), "") << "no stage comes after the last one";
  // With the last stage full, GetUpState gives Top and the button has nothing left to send.
  Info(10, 10);
  g.Advance(1);
  EXPECT_FALSE(g.Enabled("btnDo"));
}

TEST_F(YuanShenTest, RoleLevelsBecomeExperience) {
  Give(player, {{"type", tagAwardType::qatCoin}, {"count", 50000}});
  SetLevel(player, 102);
  g.Open("YuanShen#Common");
  g.Advance(1);
  for (int i = 0; i < 2; ++i) g.Tap(g.N("btnExchange")), g.Advance(0.3);
  EXPECT_EQ(RoleData::Instance->GetRoleLevel(), 101) << "a double tap gives up one level";
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int64_t exp = cc.GetExp();
  // Waits out the pause that made the second of the two taps count for nothing.
  g.Advance(0.5);
  g.Press("btnExchange");
  EXPECT_GT(cc.GetExp(), exp);
  EXPECT_EQ(RoleData::Instance->GetRoleLevel(), 100);
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Advance(0.5);
  g.Press("btnExchange");
  EXPECT_EQ(RoleData::Instance->GetRoleLevel(), 100) << "what opens with a level stays open";
}

TEST_F(YuanShenTest, NoFunctionClosesWhenLevelsAreExchanged) {
  // An exchange starts above minLevel, so a function that opens at or below the smallest minLevel
  // isn't closed by giving up a level.
  int64_t least = INT64_MAX;
  for (const Value& offer : Cfg("YuanShenSystemCfg")["expExchange"])
    least = std::min(least, offer["minLevel"].Int());
  for (const auto& [id, cond] : Cfg("GameCond").Pairs())
    EXPECT_LE(cond["RoleLevel"].Int(), least) << id.Str() << ": let it wait for a circle";
}

TEST_F(YuanShenTest, BothHandsAreFilledAndAPieceIsMadeBetter) {
  Give(player, {{"id", kRing}, {"count", 2}});
  g.Advance(0.5);
  g.Wear(kRing);
  g.Wear(kRing);
  // Slots 3 and 8 share the ring type, so the second ring goes to the free hand instead of
  // replacing the first.
  EXPECT_EQ(std::tuple(Worn(3), Worn(8)), std::tuple(kRing, kRing));

  g.Open("YuanShen#Mix");
  EXPECT_EQ(g.Text("btnDo"), "获 取");
  g.Wear(kSword);
  g.Open("YuanShen#Mix");
  g.Press("btnDo");
  EXPECT_EQ(Worn(0), kSword);  // its position has no level yet
  EXPECT_EQ(g.Notices(), L("YuanShen.Tip7", {"乾位", YuanShenCC::GetStageName(1), 10}));
  Info(1, 10);
  g.Advance(0.5);
  const int crystals = g.Count(kCrystal);
  g.Press("btnDo");
  EXPECT_EQ(Worn(0), kSword + 1);
  EXPECT_LT(g.Count(kCrystal), crystals);
}

TEST_F(YuanShenTest, ShowsThePiecesOfAnotherPlayer) {
  g.Browse("Browse#Equip#YuanShen");
  EXPECT_EQ(g.Item("phPos1"), kSword);
  // The other player's pieces are kept apart from the player's own, whose weapon slot stays empty.
  EXPECT_EQ(Worn(0), 0);
}

TEST_F(YuanShenTest, IgnoresUnknownPositions) {
  g.Open("YuanShen#Common");
  // Just below the range, just above it and far beyond it.
  for (int position : {0, YuanShenCC::SlotCount + 1, 200}) {
    g.Recv(ProtocolIDConst::YuanShen, 3, UChar(position), UChar(1));
    g.Advance(1);
    EXPECT_EQ(cc.GetLevel(position), 0);
  }
}

}  // namespace
