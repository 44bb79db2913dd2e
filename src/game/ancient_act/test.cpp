/*
 * Plays the events with targets against the local server, from the press of the button to the item
 * in the bag. The needs in the tables are rewritten first: 0 lets a test win at once, a high one
 * keeps the targets open. The page entries run the plain claim for each event, and the tests below
 * add the notices, the change of phase and the links of the targets.
 */
#include "feature.h"
#include "game/ancient_act/targets.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"

using enum OBJ_ATTR::Key;

namespace {

void SetNeed(const Value& table, int need) {
  for (const auto& [name, phase] : table.Pairs())
    for (Value target : Targets::GetList(phase)) target.Set(target["value"] ? "value" : "nValue", need);
}
// With a need of 0 a count of 0 is enough.
void Ease(const Value& table) { SetNeed(table, 0); }
const auto press = [](Game& g) { g.Press("btnDo"); };

const EventPage ancient{"AncientAct", Item(9965, 1), [](Player&) { Ease(Targets::GetAncient(1)); }, press};
const EventPage gods{"GodEquipAct", Item(318, 1), [](Player&) { Ease(Targets::GetGods(1)); }, press};
const EventPage artifact{"Artifact", Item(14874, 1), [](Player&) { Ease(Targets::GetArtifact(1)); }, press};

struct TargetEventTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "DestinyCtrl", "CombineTargetCtrl", "AncientActCtrl", "ArtifactCtrl"}};
  Player& player = g.UseRealm();
};

TEST_F(TargetEventTest, GivesItsPrizeForAllTargetsOnceInEachPhase) {
  player.SetAttr(ACTOR_CIRCLE, 0);
  g.Open("AncientAct");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("Artifact.Tip2"));
  Ease(Targets::GetAncient(1));
  // The tables changed without an event; the new attribute is what makes the client measure again.
  player.SetAttr(ACTOR_CIRCLE, 1);
  g.Advance(1);
  EXPECT_TRUE(g.RedDot("btnDo"));
  const int64_t had = g.Count(9965);
  g.Press("btnDo");
  EXPECT_EQ(g.Count(9965), had + 1);
  g.Advance(1);
  EXPECT_FALSE(ViewManager::CanOpen("AncientAct"));
  // This is the fourth day, still in the claimed phase, so the window stays shut.
  BeginNextDay(g, player);
  EXPECT_FALSE(ViewManager::CanOpen("AncientAct"));
  BeginNextDay(g, player);
  EXPECT_TRUE(ViewManager::CanOpen("AncientAct")) << "the fifth day has another prize";
}

TEST_F(TargetEventTest, LeadsToTheGoalsOfADayFromThatDayOn) {
  player.Get<ServerCalendar>().SetMergedDays(2);
  g.Day(9, 2, 1);
  // Keeps all targets open, since a met one ignores its button.
  SetNeed(Targets::GetAncient(1), 999);
  g.Open("AncientAct");
  g.Press(g.Row("phList", 4)["btnGo"]);
  EXPECT_EQ(g.Notices(), L("Artifact.Tip3", {3}));
  g.Press(g.Row("phList", 3)["btnGo"]);
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("CombineTarget#Goals"));
  EXPECT_TRUE(g.Text("labRequire").starts_with("青龙")) << "that of the second day";
}

TEST_F(TargetEventTest, HasNoPrizeBeyondItsTable) {
  Cfg("ZhiZunShenZhuangCfg")[3].Set("combineTimes", 6);
  g.Day(9, 3, 7);
  g.Recv(ProtocolIDConst::Dream, 23, UShort(7), UShort(1), UChar(1), UInt(0));
  g.Open("GodEquipAct");
  // HasAward is false for an empty list as well as for an unmet target, so both give this notice.
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("Artifact.Tip2"));
}

}  // namespace
