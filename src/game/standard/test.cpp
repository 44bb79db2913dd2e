/*
 * Plays the growth ladders through the client and the local realm together: single claims, quick
 * presses, a limited rung wanted by many, and links to a tab. The fixture begins on the server's
 * first day, and tests that need later lines move the day on. One test compares only config
 * tables, to see that the highest requirements can be met.
 */
#include "core/require.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

const EventPage levels{"Standard#Level", Item(276, 10)};

struct StandardTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "WingCtrl", "PetCtrl", "DestinyCtrl", "QianghuaCtrl", "StandardCtrl"}};
  Player& player = g.UseRealm(60);
  StandardTest() { SetDay(1); }
  // The realm's calendar and the client's day are set together, because the server checks claims
  // by the one and the client shows its pages by the other.
  void SetDay(int day) {
    player.Get<ServerCalendar>().SetOpenDays(day);
    g.Day(day);
    g.Advance(3);
  }
};

TEST_F(StandardTest, ARungIsClaimedOnceItIsReached) {
  g.Open("Standard#Level");
  const int64_t had = g.Count(276);
  EXPECT_TRUE(g.RedDot(g.Row("phList", 1)["btnDo"]));
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(276), had + 10);
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible()) << "the next one is too high";
  player.SetAttr(CREATURE_LEVEL, 80);
  g.Advance(1);
  g.Press(g.Row("phList", 1)["btnDo"]);
  // The total includes the 10 of the first rung, so the second one gives 20.
  EXPECT_EQ(g.Count(276), had + 30);
  g.Advance(1);
  EXPECT_EQ(g.Remind("StandardLevel"), 0);
}

// Each claimed rung leaves its place to the next one.
TEST_F(StandardTest, QuickPressesClaimOneAwardAfterTheOther) {
  player.SetAttr(CREATURE_LEVEL, 200);
  g.Open("Standard#Level");
  const Node claim = g.Row("phList", 1)["btnDo"];
  // Two taps on the same button, at either pace, must send two claims: by the second tap the
  // button belongs to the next rung.
  for (double pace : {0.3, 0.6}) {  // seconds
    g.Advance(1);
    const int sent = g.SentCount(ProtocolIDConst::Misc2, 75);
    g.Tap(claim);
    g.Advance(pace);
    g.Tap(claim);
    EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 75), sent + 2) << pace;
  }
}

// The client and the server measure alike, in each line.
TEST_F(StandardTest, TheServerGivesAllAwardsThatTheClientOffers) {
  player.SetAttr(ACTOR_SWING_LEVEL, 30);
  // On the first day the pages of later lines would still be closed.
  SetDay(5);
  for (const char* line : {"Level", "Pet", "Wing", "Dragon", "Tiger", "Bird", "Turtle", "Strengthen"}) {
    const std::string page = std::string("Standard#") + line;
    g.Open(page);
    // Presses until the reminder goes out, eight times at most. If the server refused an award
    // that the client offers, the reminder would stay lit and the check below would fail.
    for (int press = 0; press < 8 && g.Remind("Standard" + std::string(line)); ++press)
      g.Press(g.Row("phList", 1)["btnDo"]), g.Advance(1);
    EXPECT_EQ(g.Remind("Standard" + std::string(line)), 0) << line;
  }
}

TEST_F(StandardTest, TheTopOfEachLadderIsWithinReach) {
  const std::string server = "scripts/config/server/config/";
  // Highest level that exists for each line, keyed by line number: 2 is Pet, 3 Wing and 8
  // Strengthen.
  std::map<int, int64_t> tops{
      {2, Cfg("BattlePetCfg")["allLev"].Count()},
      {3, Require(server + "swing/JobLevelCfg/SwingJob1LevelCfg")[1].Count()},
      {8, Require(server + "equipSynthesis/EquipSlotStrongConsume/StrongConsume1")[1].Count()}};
  for (int beast = 1; beast <= 4; ++beast)
    tops[3 + beast] =
        Require(server + "SubSystem/FateConfig/Fate" + std::to_string(beast))[1]["allLev"].Count();
  for (const auto& [line, top] : tops) {
    const Value rungs = Cfg("StandardActivity")["allActivity"][line]["allLevel"];
    EXPECT_LE(rungs[rungs.Count()]["needValue"].Int(), top) << line;
  }
}

TEST_F(StandardTest, TheLastOfALimitedRungGoesToOneOfTwoPlayers) {
  constexpr int kRung = 8;  // twenty awards
  player.SetAttr(CREATURE_LEVEL, 200);
  g.Advance(1);
  g.Open("Standard#Level");
  std::vector<std::unique_ptr<SecondClient>> others;
  // Twenty other players claim directly at the server and use up the whole quota.
  for (int i = 1; i <= 20; ++i) {
    others.push_back(std::make_unique<SecondClient>(player.server, "故人" + std::to_string(i)));
    others.back()->player.SetAttr(CREATURE_LEVEL, 200);
    others.back()->Send(ProtocolIDConst::Misc2, 75, UChar(1), UChar(kRung));
  }
  g.Advance(1);
  const int sent = g.SentCount(ProtocolIDConst::Misc2, 75);
  // This player has claimed nothing, so each rung still stands in the row of its own number.
  Node row = g.Row("phList", kRung);
  EXPECT_EQ(row["labLeft"].GetText(), "剩余0份");
  g.Press(row["btnDo"]);
  EXPECT_EQ(g.Notices(), "该奖励已被领完");
  // The server would give the same notice. The unchanged count shows that the client refused by
  // itself, without sending a claim.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 75), sent);
}

TEST_F(StandardTest, ALinkOpensItsLine) {
  SetDay(5);
  Feature::OpenFlushByDef("Standard", 0, "param", Value::List({3}));
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Standard#Wing"));
}

}  // namespace
