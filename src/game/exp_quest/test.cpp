/*
 * Plays quests for experience through the NPC's window and by direct commands to the local server.
 * The first tests walk the whole course: accept, go, kill or pay, hand in. The others check what
 * must not happen, such as payment for a quest that isn't done or diamonds lost to hasty taps, and
 * compare the awards with the experience of the levels.
 */
#include "engine/engine.h"
#include "engine/scene/touch.h"
#include "game/exp_quest/commands.h"
#include "game/exp_quest/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "realm/fights.h"
#include "realm/strength.h"
#include "tests/activity_game.h"
#include "tests/earned.h"

namespace {

struct ExpQuestTest : ActivityGame {
  ExpQuestTest()
      : ActivityGame(
            {"QuestCtrl", "ActivityExpQuestCC", "Scene", "GuajiCtrl", "GameMapHelper", "MapLoading"}) {}
  static Value Cfg() { return GlobalTable("ExpQuestCfg"); }
  // Strikes the first living monster of this kind hard enough to kill it. FAIL ends only this
  // helper, so the test that called it goes on and is marked as failed.
  void StrikeDown(int kind) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.kind == kind && who.hp > 0) return Strike(player, who, 1e6), g.Pass(1);
    FAIL() << "there is none";
  }
};

TEST_F(ExpQuestTest, IsAcceptedDoneAndHandedIn) {
  Talk(743);
  EXPECT_FALSE(g.Visible("btnGo"));
  g.Press("btnDo");
  ASSERT_TRUE(IsOpen("ActExpQuestNpc")) << "it stays";
  // With none done today the server gives row 0 % count + 1, which is the first.
  const Value quest = Cfg()["questList"][1];
  EXPECT_NE(g.Text("richCond").find("0/" + quest["needNum"].Str()), std::string::npos) << g.Text("richCond");
  g.Press("btnGo");
  g.Pass(1);
  ASSERT_EQ(player.Get<Spot>().scene_id, quest["at"]["scene"].Int());
  for (int i = 0; i < quest["needNum"].Int(); ++i) {
    StrikeDown(int(quest["monster"].Int()));
    // A pause of 12 follows the kills 0, 5, 10 and so on, so that the scene doesn't run out of
    // living monsters.
    g.Pass(i % 5 ? 0 : 12);  // time for a respawn
  }
  Transfer(player, kTown);
  g.Pass(1);
  Talk(743);
  // The gold is read before the quest is handed in, as the award is recognised by its rise.
  const double level = player.attrs[OBJ_ATTR::CREATURE_LEVEL], gold = player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD];
  g.Press("btnDo");
  EXPECT_GT(player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD], gold) << level;
  EXPECT_NE(g.Text("richCount").find(std::to_string(Cfg()["maxTimes"].Int() - 1)), std::string::npos);
}

TEST_F(ExpQuestTest, LeadsToTheMonstersOfEachQuestAtOnce) {
  for (const Value& quest : Cfg()["questList"]) {
    Transfer(player, kTown);
    // The command is sent directly, with nothing accepted, so each row's place is tested without
    // playing the quests before it.
    Ask(player, ExpQuestCmd::kGo, int(quest["nId"].Int()));
    EXPECT_EQ(player.Get<Spot>().scene_id, quest["at"]["scene"].Int()) << quest["descTargetS"].Str();
  }
}

TEST_F(ExpQuestTest, IsFinishedForDiamondsUntilNoneIsLeft) {
  Talk(743);
  const int64_t most = Cfg()["maxTimes"].Int();
  const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
  for (int i = 0; i < most; ++i) {
    g.Press("btnDo");
    g.Press("btnKey");
    // Only the first round has a dialog to answer. It is ticked there, and the later rounds finish
    // without asking.
    if (!i) g.Dialog().Tick(), g.Dialog().Ok(), g.Advance(0.5);
    g.Press("btnDo");
  }
  // Each round costs the same: 5 quests at 20 diamonds would take 100.
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], had - double(most * Cfg()["needZs"].Int()));
  EXPECT_FALSE(g.Enabled("btnDo"));
}

// The buttons lie over each other at their edges.
TEST_F(ExpQuestTest, TappingOnPaysNoDiamonds) {
  Talk(743);
  g.Press("btnDo");
  g.Press("btnKey");
  // The tick matters for this test: without a dialog in between, a stray tap on `btnKey` would pay
  // at once.
  g.Dialog().Tick(), g.Dialog().Ok(), g.Advance(0.5);
  g.Press("btnDo");
  const Node accept = g.N("btnDo"), finish = g.N("btnKey");
  const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
  // A point near the corner of `btnKey`, where `btnDo` lies too. The first tap accepts a quest,
  // which swaps the buttons under the finger while the tapping goes on.
  const Point left = finish.As()->convertToWorldSpace({10, 20});
  g.Advance(1);
  for (int i = 0; i < 5; ++i) {
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, left);
    g.Advance(0.4);
  }
  EXPECT_FALSE(accept.IsVisible()) << "the quest is accepted";
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], had);
}

TEST_F(ExpQuestTest, IsWorthMoreThanItsKillsAndADayTwoLevelsAtMost) {
  for (int level = int(Cfg()["openLev"].Int()); level < 224; ++level) {
    const double award = GetExpQuestAwards(level)[1]["count"].Num();
    // The award has to beat the experience of the kills it asks for, or the quest would be worth
    // less than plain fighting. The upper bound takes a full day of quests together.
    for (const Value& quest : Cfg()["questList"])
      EXPECT_GT(award, quest["needNum"].Num() * GetMonsterStrength(level).exp * GetExpFactor(level, level))
          << level;
    EXPECT_LE(award * Cfg()["maxTimes"].Num(), 2 * GetMaxExp(level)) << level;
  }
}

TEST_F(ExpQuestTest, ACompleteMainQuestClosesTheWindow) {
  Talk(743);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_TRUE(IsOpen("ActExpQuestNpc"));
  // The window was opened with the main quest incomplete, so the stub makes the change that the
  // window looks for when the event comes.
  g.Stub(Quest::GetFirstMainQuestIsComplete, true);
  Object::Fire(Quest::EventUpdate);
  EXPECT_FALSE(IsOpen("ActExpQuestNpc"));
}

TEST_F(ExpQuestTest, PaysForAcceptedAndFinishedQuests) {
  using namespace ExpQuestCmd;
  SecondClient role(player.server, "故人");
  IsRich(role.player);
  // Tells whether the gold has changed since the previous call. The lambda keeps the last amount,
  // so each call also sets the start for the next one.
  auto paid = [&, had = role.player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD]]() mutable {
    const double now = role.player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD];
    return std::exchange(had, now) != now;
  };
  role.Send(kAcceptOrFinish, HandIn);
  EXPECT_FALSE(paid()) << "none was accepted";
  // The loop runs one round past the limit: with 5 a day, rounds 0 to 4 are paid and round 5
  // isn't.
  for (int64_t quest = 0; quest <= Cfg()["maxTimes"].Int(); ++quest) {
    role.Send(kAcceptOrFinish, Accept);
    role.Send(kAcceptOrFinish, HandIn);
    EXPECT_FALSE(paid()) << "it isn't done";
    role.Send(kFinishAtOnce);
    role.Send(kAcceptOrFinish, HandIn);
    EXPECT_EQ(paid(), quest < Cfg()["maxTimes"].Int()) << quest;
  }
}

TEST_F(ExpQuestTest, FightsWhereverTheServerTakesTheRole) {
  Talk(743);
  g.Press("btnDo");
  Value quest = Cfg()["questList"][1];
  const Value at = quest["at"];
  // The place was read beforehand, as it is removed here. The client then has to wait for the
  // server, and the transfer below stands in for that within the 20 seconds it allows.
  quest.Set("at", {});
  g.Press("btnGo");
  g.Pass(1);
  Transfer(player, {int(at["scene"].Int()), {int(at["x"].Int()), int(at["y"].Int())}});
  g.Pass(3);
  EXPECT_TRUE(GuajiCtrl::Instance->IsHunting(int(quest["monster"].Int())));
}

}  // namespace
