/*
 * Runs the client's ring wraiths both against the local realm and against messages fed in by hand.
 * The first test plays through windows and buttons, so that requests reach the realm and its
 * answers come back; the others set the state with Recv and read it from RingWraithCC or its
 * ports. The fixture loads the controllers needed and advances the clock once before each test.
 */
#include "game/bag/bag_data.h"
#include "game/ring/types.h"
#include "game/ring_wraith/api.h"
#include "game/ring_wraith/ring_wraith_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

namespace {

constexpr int kFurnace = ProtocolIDConst::GodFurnace;

struct RingWraithTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RingCtrl", "RingWraithCtrl"}};
  Player& player = g.UseRealm();
  RingWraithCC& cc = *RingWraithCC::Instance;
  // Imitates the full list: the count, then a flag and a level for each line. A level of 0 also
  // makes the line inactive.
  void Levels(int evil, int holy) {
    g.Recv(kFurnace, 19, UChar(2), Char(evil > 0), UChar(evil), Char(holy > 0), UChar(holy));
  }
  RingWraithTest() { g.Advance(1); }
};

TEST_F(RingWraithTest, IsActivatedWithItsRingsAndThenRaised) {
  g.Open("RingWraith#Wraith#Holy");
  g.Advance(0.5);
  g.Click("btnActive");
  EXPECT_EQ(g.SentCount(kFurnace, 16), 0);
  EXPECT_EQ(g.Notices(), L("RingWraith.NeedRings"));
  Rings& rings = player.Get<Rings>();
  // Levels serve the rings that are not of the worn kind; the worn one is judged by its item,
  // hence the item in slot 2.
  rings.levels.fill(21);
  rings.worn[2] = MakeItem(player, 10273);
  player.Enter();  // sends the rings
  g.Advance(4);
  EXPECT_EQ(g.Remind("RingWraithHolyActive"), 1);
  g.Press("btnActive");
  EXPECT_TRUE(cc.IsActive(2));
  EXPECT_FALSE(g.Visible("btnActive"));
  const int shards = g.Count(10413);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(2), 1);
  EXPECT_LT(g.Count(10413), shards);
}

TEST_F(RingWraithTest, TheLowerLineDecidesTheSharedSkill) {
  struct {
    // The level of 15 beside 31 gives stage 2, as levels 11 to 20 belong to it, while 10 still
    // ends stage 1.
    int evil, holy, stage;
  } cases[] = {{15, 0, 0}, {15, 31, 2}, {10, 10, 1}, {21, 20, 2}};
  for (const auto& [evil, holy, stage] : cases) {
    Levels(evil, holy);
    EXPECT_EQ(cc.GetSuit().GetStage(), stage) << evil << " and " << holy;
  }
  const auto row = cc.GetSuit().GetOfLevel(3);
  ASSERT_TRUE(row && row->skill);
  EXPECT_EQ(row->CountReached(), 1);
  EXPECT_EQ(RingWraith::GetStageName(1, 12), RingWraithCC::GetStageName(1, 5)) << "the last name stays";
  Levels(100, 100);
  EXPECT_TRUE(cc.GetUpgrade(1).IsTop());
}

TEST_F(RingWraithTest, KeepsOnlyTheAnswerForTheLastBrowsedPlayer) {
  cc.BrowsePlayer(7, 0);
  cc.BrowsePlayer(8, 0);
  // Role 7 was asked for first and then replaced by role 8, so its answer must leave nothing
  // behind.
  g.Recv(kFurnace, 22, UInt(7), UChar(1), UChar(1), UChar(9));
  EXPECT_FALSE(RingWraith::GetVo(1, true));
  g.Recv(kFurnace, 22, UInt(8), UChar(2), UChar(1), UChar(5), UChar(0), UChar(0));
  EXPECT_EQ(RingWraith::GetVo(1, true)->fuseLv, 5);
  EXPECT_FALSE(RingWraith::GetVo(2, true));
}

TEST_F(RingWraithTest, KeepsLinesThatAMessageOmits) {
  g.Recv(RingWraithCmd::kOne, 2, RingWraithCmd::Wraith{true, UChar(4)});
  g.Recv(RingWraithCmd::kAll, List<RingWraithCmd::Wraith>{{true, UChar(3)}});
  EXPECT_EQ(cc.GetLevel(1), 3);
  EXPECT_EQ(cc.GetLevel(2), 4);
}

}  // namespace
