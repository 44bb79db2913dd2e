/*
 * Drives the client's BossField of the sword tomb page with a stubbed sword level and set merges,
 * days and circles. The tests check the shown layers, the notices, the entry message and the text
 * of the condition. Each starts with a new fixture, whose swords begin at 0.
 */
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/sword/api.h"
#include "game/sword_burial_battle/commands.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

using enum OBJ_ATTR::Key;

namespace {

struct SwordTomb : testing::Test {
  Game g{{"AncientBattleCtrl", "SwordBurialBattleCtrl"}};
  BossField& field = *BossField::OfView("AncientBattle#SwordBurial");
  int swords = 0;
  SwordTomb() {
    g.Stub(Boss::GetMosterCfg, [](int) { return Value{{"name", "剑魂"}}; });
    // Reads swords at the call, so a test can change it after the stub is set.
    g.Stub(Sword::GetTotalLv, [this] { return swords; });
  }
};

TEST_F(SwordTomb, ShowsItsLayersBySwordsAndByTheDaysSinceTheMerger) {
  struct Case {
    int swords, merges, days;
    BossField::Layers shown;
  };
  // With two merges the days no longer matter, and 40 levels cut the list at layer 3 by range.
  for (const Case& each : {Case{300, 0, 0, {1}},
                           {300, 1, 1, {1, 2}},
                           {300, 1, 2, {1, 2, 3}},
                           {300, 2, 1, {1, 2, 3, 4, 5}},
                           {40, 2, 1, {1, 2, 3}}}) {
    swords = each.swords;
    g.Day(20, each.days, each.merges);
    EXPECT_EQ(field.GetShown(), each.shown) << each.merges << " " << each.days << " " << each.swords;
  }
}

TEST_F(SwordTomb, AnnouncesOnlyBossesOfItsPage) {
  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  swords = 300;
  g.Day(20, 1, 1);
  // On day 1 of the first merge layers 1 and 2 are shown, so the update of layer 3 must add
  // nothing.
  for (int layer : {2, 3}) field.Update({.layer = layer});
  EXPECT_EQ(said, field.GetNotice(2, 1));
}

TEST_F(SwordTomb, AsksForCirclesFirstAndThenForSwords) {
  g.Role(ACTOR_CIRCLE, 0);
  field.Enter(1, 1);
  EXPECT_EQ(g.Notices(), L("SwordBurialBattle.Tip5"));
  EXPECT_EQ(g.SentCount(SwordTombCmd::kEnter), 0);
  g.Role(ACTOR_CIRCLE, 1);
  EXPECT_FALSE(field.CanEnter(2));
  swords = 20;
  field.Enter(2, 3);  // the server checks the ticket
  EXPECT_EQ(g.Sent(ProtocolIDConst::CrossServer, 64), Body(UChar(2), UChar(3)));
}

TEST_F(SwordTomb, SaysAtOnceThatACircleWasReached) {
  g.Role(ACTOR_CIRCLE, 0);
  g.Open("AncientBattle#SwordBurial");
  EXPECT_NE(g.Text("richCond").find("0/1"), std::string::npos);
  g.Role(ACTOR_CIRCLE, 1);
  g.Advance(0.5);
  EXPECT_NE(g.Text("richCond").find("1/1"), std::string::npos);
}

}  // namespace
