/*
 * Tests auto-quest, the quest texts and dialogs, and the whole main line, in simulated time. The
 * tests of QuestTest play the server themselves: they send quest messages with Hear, let time pass
 * with Advance, and often read from Did where the role was sent. Those of QuestLine and its
 * derived fixtures run the client against the local server, so a press or a kill takes its way
 * through both. There Begin brings the role to a given quest, Pass waits for a condition, and Now
 * tells the current main quest. Many waits come in pairs that enclose the expected moment.
 */
#include "boot/modules.h"
#include "core/attribute_type.h"
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/bag/bag_data.h"
#include "game/clientcmd/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/quest/commands.h"
#include "game/quest/quest_ctrl.h"
#include "game/quest/quest_hlp.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "game/tip/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "realm/forge.h"
#include "realm/outfit.h"
#include "realm/strength.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/scene_game.h"
#include "ui/api.h"
#include "ui/common/links.h"
#include "ui/window/big_window.h"

namespace {

// Three such deeds finish daily task 2, which is then claimed. PaysFinishedDailyTasksAtMidnight
// uses the same deeds but leaves the reward unclaimed.
const Earned daily{[](Player& player) {
                     for (int i = 0; i < 3; ++i) WorldEvents::TellDid(player, "strengthen");
                   },
                   DailyTaskCmd::kClaim, 2};

using enum OBJ_ATTR::Key;

// A main quest with one target and no NPC, so it can be handed in on the spot. Its progress is 0,
// and a goal of 0 makes it complete at once. The target has a tile but no scene; tests that need
// one set it themselves.
TaskInfo MakeQuest(int id, QuestTarget kind, int goal, int target_id = 0) {
  TaskInfo quest;
  quest.task_id = id;
  quest.task_type = int(QuestType::Main);
  quest.title = "任务";
  TaskInfo::Target target;
  target.target_type = int(kind);
  target.id = target_id;
  target.target_value = goal;
  target.name = "狼";
  target.x = 125, target.y = 80;
  quest.targets = {target};
  return quest;
}

// The test sends the server's messages.
struct QuestTest : SceneGame {
  // The role is alive and in no dungeon, and each skill gets the same short reach, so that where
  // it stands and walks doesn't depend on skill tables.
  QuestTest() : SceneGame({"QuestCtrl", "DigCtrl"}) {
    g.Role(CREATURE_HP_L, 100);
    g.Stub(SceneApi::GetFubenId, 0);
    g.Stub(SkillApi::GetSkillDisConds, [](int) { return SkillApi::Reach{.isNone = false, .rect_range = 1}; });
  }
  template <class... F>
  void Hear(int command, const F&... fields) {
    // Fields are written in the given order and with the width of their type, so callers must
    // choose UShort, UChar or Int as the message wants them.
    g.Recv(ProtocolIDConst::Quest, command, fields...);
  }
  // `value` is the new progress, not an increase, and `index` counts the quest's targets from 0.
  void Progress(int id, int index, int value) { Hear(8, UShort(id), UChar(index), Int(value)); }
  // Returns what a quest has sent the role to do, and stops the role.
  std::string Did() {
    // Taken before StopMove, which ends the errand. As the role stands still afterwards, a later
    // call reports what was started since.
    const Errand sent = GuajiCtrl::Instance->Now();
    Own().StopMove();
    if (!sent.quest) return "";
    return sent.npc_id ? "npc " + std::to_string(sent.npc_id) : "hunt " + std::to_string(sent.monster_id);
  }
  // HP of 0 makes it a corpse. It lies at least ten tiles from the living monsters that the tests
  // add beside it, so a role that goes on to them visibly moves.
  void AddCorpse(int64_t id = 5) { AddMonster(id, {102, 80}, {{CREATURE_HP_L, 0}, {ACTOR_EQUIP_WEIGHT, 1}}); }
};

TEST_F(QuestTest, IsCompleteOnceAllTargetsAre) {
  TaskInfo quest = MakeQuest(7, QuestTarget::KillMonster, 2, 5);
  quest.targets.push_back(quest.targets[0]);
  Hear(2, quest);
  Hear(2, TaskInfo());  // never complete, as it has no target
  auto state = [] { return QuestCC::Instance->GetQuestInfo(7)->task_state; };
  // Finishes the first of two equal targets. The next two messages name a target and a quest that
  // don't exist and must change nothing; the 3 for the second target exceeds its goal of 2, which
  // counts as done.
  Progress(7, 0, 2);
  Progress(7, 5, 2);
  Progress(99, 0, 2);
  EXPECT_EQ(state(), QuestState::NotComplete);
  Progress(7, 1, 3);
  EXPECT_EQ(state(), QuestState::Complete);
  EXPECT_EQ(QuestCC::Instance->GetQuestInfo(0)->task_state, QuestState::NotComplete);
  EXPECT_TRUE(QuestCC::Instance->GetFirstMainQuestIsComplete());
  Hear(3, UShort(7));
  EXPECT_FALSE(QuestCC::Instance->GetQuestInfo(7));
}

// Above quest_auto_level auto-quest needs a change of the quest.
TEST_F(QuestTest, StartsWithoutAChangeUpToQuestAutoLevel) {
  g.Role(CREATURE_LEVEL, 1);
  // Of the three levels tried, 1 and 81 bring no start by itself, and 80 does. Did stops the role
  // after each check, so an errand that follows is a new start.
  Hear(1, UShort(1), MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(5);
  EXPECT_EQ(Did(), "");
  g.Role(CREATURE_LEVEL, 80);
  g.Advance(2.5);
  EXPECT_EQ(Did(), "hunt 5");
  g.Stub(Guaji::IsSteered, true);
  g.Advance(5);
  EXPECT_EQ(Did(), "") << "the player steers";
  g.Stub(Guaji::IsSteered, false);
  g.Stub(Mainui::IsWildScene, true);
  g.Advance(5);
  EXPECT_EQ(Did(), "") << "the player has gone to bosses";
  g.Stub(Mainui::IsWildScene, false);
  g.Role(CREATURE_LEVEL, 81);
  g.Advance(5);
  EXPECT_EQ(Did(), "");
  // 901 arrives before 900 is removed, so the list is never empty; the changed main quest then
  // starts even at level 81.
  Hear(2, MakeQuest(901, QuestTarget::Collect, 2, 6));
  Hear(3, UShort(900));
  g.Advance(0.5);
  EXPECT_EQ(Did(), "hunt 6");
}

// The next monster may be too strong, and the announcement would hide it.
TEST_F(QuestTest, AttacksNoDistantMonsterWhileACorpseCanBeDug) {
  // Once below and once above quest_auto_level. The level also serves as id of the corpse, so each
  // round has its own.
  for (int level : {50, 120}) {
    g.Role(CREATURE_LEVEL, level);
    Hear(1, UShort(1), MakeQuest(900, QuestTarget::KillMonster, 1, 9));
    AddMonster(6, {114, 80}, {}, [](SCVisibleObjEnter& monster) { monster.monster_id = 9; });
    // Brings the role into a fight with the living monster first; otherwise it would have no
    // target to give up.
    GuajiCtrl::Instance->Hunt(9, 900);
    g.Advance(0.5);
    ASSERT_TRUE(GuajiCtrl::Instance->GetTargetObj());
    AddCorpse(level);
    Progress(900, 0, 1);
    AlertApi::ShowCommon("新功能", {});
    // One second to come to a halt; the three after it must not move the role.
    g.Advance(1);
    const Tile stands = Own().GetLogicPos();
    g.Advance(3);
    EXPECT_EQ(Own().GetLogicPos(), stands);
    EXPECT_FALSE(GuajiCtrl::Instance->GetTargetObj());
    g.Dialog().Cancel();
    scene.DeleteObj(level);
    scene.DeleteObj(6);
    Hear(3, UShort(900));
  }
}

// In a boss field the role is led by auto-battle, not by auto-quest.
TEST_F(QuestTest, FightsOnAmongBossesOnceThereWasTimeToDig) {
  g.Stub(Mainui::IsWildScene, true);
  g.Role(CREATURE_LEVEL, 50);
  Hear(1, UShort(1), MakeQuest(900, QuestTarget::KillMonster, 1, 9));
  Guaji::SetGuajiType(GuajiType::Auto);
  AddCorpse();
  AddMonster(6, {112, 80});
  // Auto-battle would go for the monster at x = 112. The wait for the corpse must last at least 10
  // seconds and end before 20.
  const Tile stands = Own().GetLogicPos();
  g.Advance(10);
  EXPECT_EQ(Own().GetLogicPos(), stands);
  g.Advance(10);
  EXPECT_NE(Own().GetLogicPos(), stands);
  EXPECT_EQ(Did(), "");
}

TEST_F(QuestTest, LeavesTimeToDigAfterAWindowHasClosed) {
  constexpr int kKing = 11;
  int flights = 0;
  g.Stub(Misc::SendQuestTransfer, [&](int) { ++flights; });
  // With completeT the quest teleports the role when complete, which shows here as a call of the
  // stubbed transfer.
  QuestCfg("quest_ext").Set(kKing, {{"completeT", true}});
  g.Role(CREATURE_LEVEL, 120);
  Hear(1, UShort(1), MakeQuest(kKing, QuestTarget::KillMonster, 1, 9));
  AlertApi::ShowCommon("读一读", {});
  AddCorpse();
  Progress(kKing, 0, 1);
  // Longer than the time to dig, so a wait counted from the kill would be over when the window
  // closes. It has to start anew: no flight 8 seconds after closing, one by 23 seconds.
  g.Advance(30);
  g.Dialog().Cancel();
  Quest::GoonQuest();  // as BigWindow does when it closes
  g.Advance(8);
  EXPECT_EQ(flights, 0) << "there was no time to dig";
  g.Advance(15);
  EXPECT_EQ(flights, 1);
}

// An empty window that the tests open under the name Guild, so that nothing but its opening and
// closing plays a part.
struct Hall : BigWindow {};
VIEW("quest/hall", Hall);

TEST_F(QuestTest, DoesNotReopenAWindowThatThePlayerHasClosed) {
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("quest/hall", "Guild");
  g.Role(CREATURE_LEVEL, 50);
  Hear(1, UShort(1), MakeQuest(900, QuestTarget::EnterGuild, 1));
  g.Advance(5);
  ASSERT_TRUE(Feature::IsOpenByDef("Guild"));
  Feature::CloseViewByDef("Guild");
  // Entering and leaving a boss field end with this event, at which auto-quest could start again;
  // what the player closed must stay closed through all three rounds.
  for (bool is_at_bosses : {false, true, false}) {
    g.Stub(Mainui::IsWildScene, is_at_bosses);
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(10);
    EXPECT_FALSE(Feature::IsOpenByDef("Guild"));
  }
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(900), true);  // pressed
  EXPECT_TRUE(Feature::IsOpenByDef("Guild"));
}

// The player opens it himself by tapping the quest. Neither a side quest nor a boss field opens it again.
TEST_F(QuestTest, DoesNotReopenAWindowThatThePlayerHasOpenedHimself) {
  constexpr int kJoin = 28;
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("quest/hall", "Guild");
  g.Role(CREATURE_LEVEL, 50);
  TaskInfo beside = MakeQuest(7, QuestTarget::KillMonster, 1, 6);
  beside.task_type = int(QuestType::Sub);
  Hear(2, beside);
  Hear(2, MakeQuest(kJoin, QuestTarget::EnterGuild, 1));
  Engine::Get<Presses>().OnInput();
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(kJoin), true);
  ASSERT_TRUE(Feature::IsOpenByDef("Guild"));
  Feature::CloseViewByDef("Guild");
  g.Advance(15);
  EXPECT_FALSE(Feature::IsOpenByDef("Guild"));
  Progress(7, 0, 1);
  g.Advance(15);
  EXPECT_FALSE(Feature::IsOpenByDef("Guild"));
  for (bool is_at_bosses : {true, false}) {
    g.Stub(Mainui::IsWildScene, is_at_bosses);
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(15);
  }
  EXPECT_FALSE(Feature::IsOpenByDef("Guild"));
}

TEST_F(QuestTest, AWindowOnlyPausesTheWalk) {
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("quest/hall", "Guild");
  g.Role(CREATURE_LEVEL, 100);
  TaskInfo beside = MakeQuest(7, QuestTarget::EnterGuild, 1);
  beside.task_type = int(QuestType::Sub);
  Hear(1, UShort(1), beside);
  // Quest 900 isn't in the list and the side quest just opens a window, so a walk seen at the end
  // can only be this one resumed.
  GuajiCtrl::Instance->MoveToSceneMonster(0, 125, 80, 9, 900);
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7), true);
  g.Advance(5);
  EXPECT_FALSE(Guaji::IsOnWay());
  Feature::CloseViewByDef("Guild");
  g.Advance(1);
  EXPECT_TRUE(Guaji::IsOnWay());
}

// The quest closes the window (closeWin), so there is no pause for the player.
TEST_F(QuestTest, GoesOnAtOnceWhenTheQuestClosesTheWindow) {
  constexpr int kDrink = 5;
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("quest/hall", "Guild");
  g.Role(CREATURE_LEVEL, 5);
  Hear(2, MakeQuest(kDrink, QuestTarget::KillMonster, 1, 9));
  g.Advance(10);
  // Opened by hand and followed by a press, which alone would hold auto-quest back, as in
  // WaitsWhileThePlayerKeepsPressing.
  Feature::OpenViewByDef("Guild");
  Engine::Get<Presses>().OnInput();
  Progress(kDrink, 0, 1);
  g.Advance(0.3);
  ASSERT_FALSE(Feature::IsOpenByDef("Guild"));
  // The next main quest must start within 3 seconds in spite of that press.
  Hear(3, UShort(kDrink));
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(3);
  EXPECT_EQ(Did(), "hunt 5");
}

// The window would cover the fight, and take the player's next press.
TEST_F(QuestTest, OpensItsWindowOnlyAfterTheFight) {
  constexpr int kJoin = 28;
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("quest/hall", "Guild");
  g.Role(CREATURE_LEVEL, 50);
  // The first is under attack when the quest arrives, the second stays alive: it shows that the
  // role stops fighting for the quest and not for want of monsters.
  AddMonster(6, {102, 80});
  AddMonster(7, {112, 80});
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(0.5);
  Hear(2, MakeQuest(kJoin, QuestTarget::EnterGuild, 1));
  g.Advance(4);
  EXPECT_FALSE(Feature::IsOpenByDef("Guild"));
  SetAttr(6, CREATURE_HP_L, 0);
  // The window must stay away for the first 0.8 seconds after the kill and be open by 3.8.
  g.Advance(0.8);
  EXPECT_FALSE(Feature::IsOpenByDef("Guild")) << "there may be loot";
  g.Advance(3);
  EXPECT_TRUE(Feature::IsOpenByDef("Guild")) << "the role doesn't go on to the next monster";
}

// He closes one window, for example, and looks for the next.
TEST_F(QuestTest, WaitsWhileThePlayerKeepsPressing) {
  g.Role(ACTOR_CIRCLE, 1);  // a rebirth: pause of kShown seconds
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  // Presses at 1, 4, 7 and 10 seconds. Each starts the wait again, so even after 10 seconds
  // nothing has begun; once they stop, 10 seconds are enough.
  for (int i = 0; i < 4; ++i) {
    g.Advance(i ? 3 : 1);
    Engine::Get<Presses>().OnInput();
  }
  EXPECT_EQ(Did(), "");
  g.Advance(10);
  EXPECT_EQ(Did(), "hunt 5");
}

TEST_F(QuestTest, GoesOnAtOnceAfterARewardWasTaken) {
  TaskInfo beside = MakeQuest(7, QuestTarget::KillMonster, 1, 6);
  beside.task_type = int(QuestType::Sub);
  beside.targets[0].cur_value = 1;
  g.Role(CREATURE_LEVEL, 100);
  Hear(2, beside);
  // Steering holds auto-quest back while the main quest arrives; without it the role might set out
  // before the reward is taken.
  g.Stub(Guaji::IsSteered, true);
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(1);
  g.Stub(Guaji::IsSteered, false);
  Engine::Get<Presses>().OnInput();
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7), true);
  g.Advance(3);
  EXPECT_EQ(Did(), "hunt 5");
}

// Even if his last blow has completed the quest.
TEST_F(QuestTest, DoesNotInterruptAFightByHand) {
  g.Role(CREATURE_LEVEL, 50);
  AddMonster(6, {102, 80});
  Guaji::SetGuajiType(GuajiType::Auto);
  // A blow by hand during auto-battle: for the next 5 seconds the fight is the player's, and the
  // new quest has to wait.
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(5);
  EXPECT_FALSE(Guaji::IsCollecting());
  g.Advance(5);
  EXPECT_TRUE(Guaji::IsCollecting()) << "it is his last";
}

TEST_F(QuestTest, ContinuesTheMainQuestAfterASideQuest) {
  TaskInfo beside = MakeQuest(7, QuestTarget::KillMonster, 1, 6);
  beside.task_type = int(QuestType::Sub);
  // Without a tap the role wasn't at the side quest, so its end is no reason to start the main
  // quest; after a tap the role goes back to it.
  for (bool was_at_it : {false, true}) {
    Hear(1, UShort(2), MakeQuest(900, QuestTarget::KillMonster, 2, 5), beside);
    g.Advance(1);
    Did();
    if (was_at_it) QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7), true);
    Hear(3, UShort(7));
    g.Advance(4);
    EXPECT_EQ(Did(), was_at_it ? "hunt 5" : "");
  }
}

TEST_F(QuestTest, FinishesTheSideQuestThatThePlayerChose) {
  TaskInfo beside = MakeQuest(7, QuestTarget::KillMonster, 1, 6);
  beside.task_type = int(QuestType::Sub);
  g.Role(CREATURE_LEVEL, 50);
  Hear(1, UShort(2), MakeQuest(900, QuestTarget::KillMonster, 2, 5), beside);
  Did();
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7), true);
  // 900 stays in the list as well, which is why the role goes back to it and not to 901 in the
  // end.
  Hear(2, MakeQuest(901, QuestTarget::KillMonster, 2, 8));  // the main quest changes
  g.Advance(8);
  EXPECT_EQ(Did(), "hunt 6");
  QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7), true);
  Progress(7, 0, 1);
  g.Advance(4);
  EXPECT_EQ(g.SentCount(QuestCmd::kFinishSide), 0) << "the player claims its reward";
  EXPECT_EQ(Did(), "hunt 5");
}

// The role fights the wolves for the main quest, in auto-battle or not at all.
enum class Fights { ForQuest, ByAuto, Not };
struct SideQuest : QuestTest, testing::WithParamInterface<std::tuple<Fights, int>> {};
TEST_P(SideQuest, IsFinishedFirstIfHalfDone) {
  // The side quest wants 8 wolves and the main quest 4. With 3 done the role leaves for quest 901
  // when 900 ends; with 4, half of 8, it stays for quest 7 until that is done and then goes to
  // 901.
  const auto [fights, done] = GetParam();
  auto is_wolf = [](SCVisibleObjEnter& monster) { monster.monster_id = 6; };
  TaskInfo quest = MakeQuest(900, QuestTarget::KillMonster, 4, 6);
  quest.targets[0].scene_id = SceneApi::GetSceneId();
  TaskInfo beside = quest;
  beside.task_id = 7;
  beside.task_type = int(QuestType::Sub);
  beside.targets[0].target_value = 8;
  g.Role(CREATURE_LEVEL, 50);
  AddMonster(5, {102, 80}, {}, is_wolf);
  AddMonster(6, {110, 80}, {}, is_wolf);
  Hear(1, UShort(2), quest, beside);
  Progress(7, 0, done);
  if (fights == Fights::ByAuto) Mainui::OnClickAutoFight();
  if (fights == Fights::ForQuest) QuestHlp::DoQuest(QuestCC::Instance->GetFirstMainQuest(), true);
  // With no fight the main quest is gone before the wait begins; the second removal below then has
  // nothing to remove.
  if (fights == Fights::Not) Hear(3, UShort(900));
  g.Advance(1);
  Hear(3, UShort(900));
  Hear(2, MakeQuest(901, QuestTarget::KillMonster, 1, 5));
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(6);
  EXPECT_EQ(GuajiCtrl::Instance->GetQuest(), done < 4 ? 901 : 7);
  SetAttr(6, CREATURE_HP_L, 0);
  Progress(7, 0, 8);
  g.Advance(6);
  EXPECT_EQ(GuajiCtrl::Instance->GetQuest(), 901);
}
INSTANTIATE_TEST_SUITE_P(, SideQuest,
                         testing::Combine(testing::Values(Fights::ForQuest, Fights::ByAuto, Fights::Not),
                                          testing::Values(3, 4)));

TEST_F(QuestTest, WaitsForTheGoalThatThePlayerChose) {
  bool is_over = false;
  g.Role(CREATURE_LEVEL, 100);
  GuajiCtrl::Instance->FlyToSceneMonsters(0, 125, 80);
  // The first function says when the chosen goal is over. Until then neither a new quest nor
  // auto-battle lets auto-quest take over.
  Guaji::ResumeQuestWhen([&] { return is_over; }, nullptr);
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(5);
  EXPECT_EQ(Did(), "");  // Did() stops the role, like a step of the player
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(5);
  EXPECT_EQ(Did(), "");
  is_over = true;
  g.Advance(5);
  EXPECT_EQ(Did(), "hunt 5");
}

TEST_F(QuestTest, WaitsAfterThePlayerHasEndedAutoBattle) {
  g.Role(CREATURE_LEVEL, 50);
  Guaji::SetGuajiType(GuajiType::Auto);
  // Ended by the player, auto-battle also holds back the new quest; switching it on again lifts
  // that.
  Guaji::TurnOff();
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 5));
  g.Advance(5);
  EXPECT_EQ(Did(), "");
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(5);
  EXPECT_EQ(Did(), "hunt 5");
}

TEST_F(QuestTest, LeavesForTheNextMonstersEvenIfLootRemains) {
  g.Stub(SceneApi::CanPickFallItem, true);
  AddMonster(6, {102, 80});
  // Living monsters are left behind as well: auto-battle alone would go for this one next.
  AddMonster(7, {112, 80});
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(0.5);
  Hear(2, MakeQuest(900, QuestTarget::KillMonster, 2, 9));
  SetAttr(6, CREATURE_HP_L, 0);
  g.Advance(7);
  EXPECT_EQ(Did(), "hunt 9");
}

TEST_F(QuestTest, GoesToMonstersThatAreTooFarForAutoBattle) {
  auto has_id = [](SCVisibleObjEnter& monster) { monster.monster_id = 5; };
  TaskInfo quest = MakeQuest(7, QuestTarget::KillMonster, 2, 5);
  quest.targets[0].scene_id = SceneApi::GetSceneId();
  // Too far at x = 125: the press sends the role on its way. The one added later at x = 110 is
  // near enough for the fight to begin without that.
  AddMonster(8, {125, 80}, {}, has_id);
  Hear(1, UShort(1), quest);
  auto press = [&] {
    QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7));
    return GuajiCtrl::Instance->IsOnWay();
  };
  EXPECT_TRUE(press());
  AddMonster(9, {110, 80}, {}, has_id);
  EXPECT_FALSE(press()) << "it strikes at once";
}

TEST_F(QuestTest, HandsInAtTheNpcIfTheQuestHasOne) {
  TaskInfo quest = MakeQuest(7, QuestTarget::KillMonster, 0, 5);
  auto hand_in = [&] {
    Hear(1, UShort(1), quest);
    QuestHlp::DoQuest(QuestCC::Instance->GetQuestInfo(7));
    // Reads as the errand, then the hand-ins by command 3 and by command 15; the counts add up
    // over the test. `npc 310` is thus NPC 3, still 1 and 0: the role walks and nothing more is
    // sent.
    return Did() + std::to_string(g.SentCount(ProtocolIDConst::Quest, 3)) +
           std::to_string(g.SentCount(ProtocolIDConst::Quest, 15));
  };
  EXPECT_EQ(hand_in(), "10");
  TaskInfo::Npc& npc = quest.npc.emplace();
  npc.id = 3, npc.x = 120, npc.y = 80;
  EXPECT_EQ(hand_in(), "npc 310");
  // A side quest is handed in on the spot, although its NPC is still set.
  quest.task_type = int(QuestType::Sub);
  EXPECT_EQ(hand_in(), "11");
}

// Handing in on the spot doesn't move the role. Tapping the quest ends the stay in the boss field.
TEST_F(QuestTest, IsOffInABossFieldUntilTheQuestIsTapped) {
  g.Role(CREATURE_LEVEL, 50);
  g.Stub(Mainui::IsWildScene, true);
  Hear(1, UShort(1), MakeQuest(900, QuestTarget::KillMonster, 1, 9));
  g.Advance(3);
  EXPECT_EQ(Did(), "");
  Progress(900, 0, 1);
  g.Advance(3);
  EXPECT_EQ(g.Sent(QuestCmd::kFinish), QuestCmd::kFinish.Write(900));
  Hear(3, UShort(900));
  // Untapped, the new quest 901 is left alone. The tap is made on that quest, and it is 902,
  // arriving after it, that the role then follows: the tap counts for later quests, too.
  for (bool presses : {false, true}) {
    if (presses) QuestHlp::DoQuest(QuestCC::Instance->GetFirstMainQuest(), true);
    Did();
    Hear(2, MakeQuest(901 + presses, QuestTarget::KillMonster, 1, 8));
    if (presses) Hear(3, UShort(901));
    g.Advance(5);
    EXPECT_EQ(Did(), presses ? "hunt 8" : "");
  }
}

TEST_F(QuestTest, DescribesItsTargets) {
  auto target = [&](QuestTarget kind, int id) {
    auto quest = std::make_shared<TaskInfo>(MakeQuest(7, kind, 3, id));
    // Shows as (1/3) where the kind has a counter. Items are asked for by the goal of 3 without
    // one, and for equipment the id is its level.
    quest->targets[0].cur_value = 1;
    return QuestHlp::FormatQuestTarget(quest);
  };
  EXPECT_EQ(target(QuestTarget::KillMonster, 5), "击败狼 {color;ee1212;(1/3)}");
  EXPECT_EQ(target(QuestTarget::Operation, 3), "强化装备 {color;ee1212;(1/3)}");
  EXPECT_EQ(target(QuestTarget::UserItem, 268), "使用3个" + ItemData::GetItemNameRich(268));
  EXPECT_EQ(target(QuestTarget::PutOnEquip, 1), "穿戴3件1级装备 {color;ee1212;(1/3)}");
  auto talk = std::make_shared<TaskInfo>();
  talk->npc.emplace().name = "镇长";
  EXPECT_EQ(QuestHlp::FormatQuestTarget(talk), "与{color;48eb00;镇长}对话");
  // Runs through the kinds up to qtPriReaward to see that none fails on this plain quest; the
  // texts aren't compared.
  for (int kind = 0; kind <= int(QuestTarget::qtPriReaward); ++kind) target(QuestTarget(kind), 1);
}

TEST_F(QuestTest, ListsWaysThatAreOpen) {
  // Value refers to the shared table, so Set changes the configuration that GetLvWay reads.
  Value rows = Cfg("CLIENT_GAME_GLOBAL_CFG")["quest_lv_way"];
  rows.Set(901, {{"label", "a"}, {"lvLess", 50}, {"lvMore", 90}});  // lvMore is ignored
  rows.Set(902, {{"label", "b"}, {"range", 1}});
  rows.Set(903, {{"label", "c"}, {"rangeList", 1}});
  rows.Set(904, {{"label", "d"}, {"viewLink", "Guild"}});  // not built
  Value cfg = Cfg("CLIENT_GAME_GLOBAL_CFG");
  // `range` 1 picks this entry, in which the rebirths choose the label: 0 lies in 0 to 1 and gives
  // b0, 3 lies in 2 to 9 and gives b2.
  cfg.Set("other_way_range",
          Value::List({{{"lvRange", Value::List({{{"circle", Value::List({0, 1})}, {"label", "b0"}},
                                                 {{"circle", Value::List({2, 9})}, {"label", "b2"}}})}}}));
  // `rangeList` 1 picks this one: levels 1 to 60 turn one way into two, which keep the label c and
  // differ in moveto.
  cfg.Set("other_way_range_list",
          Value::List(
              {{{"lvRange", Value::List({{{"lv", Value::List({1, 60})},
                                          {"list", Value::List({{{"moveto", 1}}, {{"moveto", 2}}})}}})}}}));
  auto ways = [&](int level, int circle) {
    g.Role(CREATURE_LEVEL, level);
    g.Role(ACTOR_CIRCLE, circle);
    std::string labels;
    for (const Value& way : QuestHlp::GetLvWay({{"lvIndex", Value::List({901, 902, 903, 904})}}))
      labels += way["label"].Str() + way["moveto"].Str() + " ";
    return labels;
  };
  // Level 40 is below lvLess of 50 and within 1 to 60; at 95 both drop out. The way to the guild
  // shows in neither case.
  EXPECT_EQ(ways(40, 0), "a b0 c1 c2 ");
  EXPECT_EQ(ways(95, 3), "b2 ");
  // b0 and b2 must go into copies; written into the table they would stay for the next call.
  EXPECT_EQ(rows[902]["label"].Str(), "b") << "the table stays as it is";
  EXPECT_FALSE(QuestHlp::GetLvWay({}));
}

// --- the dialog ---

struct NpcDialogTest : QuestTest {
  std::string sent;
  NpcDialogTest() {
    // Collects the answers as object id, function and semicolon, for example `7quest,12;`.
    g.Stub(Quest::SendNpcTalkReq,
           [&](int64_t id, const std::string& f) { sent += std::to_string(id) + f + ";"; });
    SCVisibleObjEnter npc = ScenePeople::Creature(EntityType::Npc, 7, 100, 84);
    npc.all_name = "镇长";
    npc.npc_id = 3;
    g.Recv(npc);
    g.Advance(0.5);
  }
  void Say(const std::string& text) {
    SCNpcTalkAck talk;
    talk.is_open = 1;
    talk.obj_id = 7;
    talk.talk_str = text;
    g.Recv(talk);
    g.Advance(0.5);
  }
};

TEST_F(NpcDialogTest, OnlyQuestDialogsAreAnsweredAutomatically) {
  TaskInfo quest = MakeQuest(12, QuestTarget::KillMonster, 1);
  TaskInfo::Reward reward;
  reward.id = 276;
  reward.count = 5;
  quest.reward_list = {reward};
  quest.reward_count = 1;
  Hear(1, UShort(1), quest);
  // Of two buttons the one for the quest is offered, and colours and tags are taken out of the
  // text. The tag QuestAwardDesc names the quest whose reward is shown.
  Say("好{color;48eb00;样}的<@QuestAwardDesc,12><#BN别的/@no><#BN完成任务/@quest,12>");
  EXPECT_EQ(g.Text("text_title") + g.Text("rich_content") + g.Text("btnOpt"), "镇长好样的完成任务");
  EXPECT_EQ(g.Item("ph_award"), 276);
  g.Advance(7);
  EXPECT_EQ(sent, "7quest,12;");

  sent = "";
  Say("治疗需要一百元宝。<#BN治疗/@heal>");
  g.Advance(8);
  EXPECT_EQ(sent, "") << "it may cost something";
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog"));
  Say("治疗需要一百元宝。<#BN治疗/@heal>");
  g.Click("btnOpt");
  EXPECT_EQ(sent, "7heal;");

  sent = "";
  Say("今天天气真好。");
  g.Advance(8);
  EXPECT_EQ(sent, "");
}

TEST_F(NpcDialogTest, ClosesWithoutAnAnswerWhenTheSceneChanges) {
  Say("有一件事要拜托你。<@QuestAwardDesc,12><#BN接受任务/@quest,12>");
  // The scene change closes it long before the countdown ends, so an answer could only come from
  // the closing itself.
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 2, SceneType::Common, 0);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog"));
  EXPECT_EQ(sent, "") << "the NPC isn't in the new scene";
}

TEST_F(NpcDialogTest, ADeveloperCommandAnswersAllDialogs) {
  // With it even the paid healing is answered, and within a second instead of after the countdown.
  DevWords::Run(DevWords::Buttons, "Task");
  Say("治疗需要一百元宝。<#BN治疗/@heal>");
  g.Advance(1);
  EXPECT_EQ(sent, "7heal;");
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog"));
}

TEST_F(QuestTest, TellsAPlotLineAfterLine) {
  bool ended = false;
  Quest::ShowPlot(1, QuestCtrl::Instance->Tie([&] { ended = true; }));
  g.Advance(1);
  EXPECT_EQ(g.Text("labName"), "镇长");
  // A press goes on at once, to a speaker on the right; the third line then follows by itself
  // within 8 seconds. That last one stays for more than 5 seconds, and the plot is over 3 seconds
  // later.
  g.Press("btnNext");
  EXPECT_EQ(g.Text("labNameRight"), "铁匠");
  g.Advance(8);
  EXPECT_EQ(g.Text("labName"), "镇长");
  g.Advance(5);
  EXPECT_FALSE(ended);
  g.Advance(3);
  EXPECT_TRUE(ended);
  EXPECT_FALSE(Feature::IsOpenByDef("PlotDialog"));
}

TEST_F(QuestTest, AnnouncesTheCombo) {
  // Command 26 carries the number of finished quests. The notice is missing at 5 and there at 6,
  // and the combo needs 12, as the bar shows.
  Hear(26, UShort(5));
  EXPECT_FALSE(Activity::HasLeftNotice());
  Hear(26, UShort(6));
  EXPECT_TRUE(Activity::HasLeftNotice());
  g.Advance(1);
  EXPECT_EQ(g.Text("labBar"), "6/12");
  g.Open("SkillConnectOpen");
  // With 6 of 12 the button just closes the window; with 12 it sends command 22.
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Quest, 22), 0);
  EXPECT_FALSE(Feature::IsOpenByDef("SkillConnectOpen"));
  Hear(26, UShort(12));
  g.Open("SkillConnectOpen");
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Quest, 22), 1);
  g.Stub(SkillApi::GetIsLearnConnectSkill, true);
  Activity::CheckOtherNotice();
  EXPECT_FALSE(Activity::HasLeftNotice());
}

TEST_F(QuestTest, TheListOfWaysMayCloseWhileItLoads) {
  Feature::OpenFlushByDef("QuestWay", 0, "param", Value::List({9}));
  // No time has passed, so the window has not loaded yet and QuestWayView has no list when
  // CloseCallBack runs.
  Feature::CloseViewByDef("QuestWay");
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("QuestWay"));
}

TEST_F(QuestTest, TheListOfWaysStaysOpenUntilTheQuestIsComplete) {
  Hear(1, UShort(1), MakeQuest(9, QuestTarget::ActorLevel, 85));
  Feature::OpenFlushByDef("QuestWay", 0, "param", Value::List({9}));
  g.Advance(1);
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("QuestWay"));
  Progress(9, 0, 85);
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("QuestWay"));
}

// The pace for a new role: most levels from one kill, longest time for one quest, and lowest share of HP.
struct Pace {
  static inline int before = 0, most_levels = 0;
  static inline double last = 0, longest = 0, least_life = 1;
  // The values are static and collected in all tests with the local server, so a test that reads
  // them calls this first.
  static void Begin() { most_levels = 0, longest = 0, least_life = 1, last = Status::NowTime; }
  static void Look(Player& player, double) {
    // A maximum below 1 is taken as 1, which avoids a division by 0.
    least_life =
        std::min(least_life, player.attrs[CREATURE_HP_L] / std::max(player.attrs[CREATURE_MAX_HP_L], 1.));
  }
  static int Level(Player& player) { return int(player.attrs[CREATURE_LEVEL]); }
  static void OnDid(Player& player, const std::string& deed, int, int total) {
    // `before` is set by the Killed handler below, so that must run before the experience of the
    // kill is added.
    if (deed == "kill") most_levels = std::max(most_levels, Level(player) - before);
    if (deed != "quests") return;
    // exchange stores the present time and returns that of the quest before, so this is the time
    // between two hand-ins.
    longest = std::max(longest, Status::NowTime - std::exchange(last, Status::NowTime));
  }
};
const WorldEvents pace =
    WorldEvents().Killed([](Player& player, Kill&) { Pace::before = Pace::Level(player); }).Did(&Pace::OnDid);
const Answers watch = Answers().Update(&Pace::Look);

// Plays the local server's main line from a new role on, by the quest panel, dialogs and windows.
struct QuestLine : testing::Test {
  Game g{AllModules().game};
  Player& player;

  explicit QuestLine(int level = 1) : player(g.UseRealm(level)) {
    player.server->Get<Outfit>().is_worn = true;  // as in ./run
  }

  static int Now() {
    // 0 while no main quest is known, which is also how loops over the line see its end.
    const TaskPtr quest = QuestCC::Instance->GetFirstMainQuest();
    return quest ? int(quest->task_id) : 0;
  }
  void Reach(int quest, double seconds = 10) {
    // Later quests count, too, as one may be finished at once. A failed ASSERT just leaves this
    // method, so callers that go on wrap it in ASSERT_NO_FATAL_FAILURE.
    g.Pass(seconds, [=] { return Now() >= quest; });
    ASSERT_GE(Now(), quest) << g.Notices();
    g.Advance(1);
  }
  void DoAllOf(int quest) {
    const Value target = Cfg("RealmQuests")[quest]["target"];
    const int count = int(target["count"].Int());
    // For a total one message with the goal is enough; otherwise a count of 5 takes five messages.
    for (int i = 0; i < (target["total"] ? 1 : count); ++i)
      WorldEvents::TellDid(player, target["deed"].Str(), int(target["of"].Int()),
                           target["total"] ? count : 0);
  }
  void HandIn(int quest) {
    DoAllOf(quest);
    // Goes to the server as if the client had sent it, so no walk or dialog is needed.
    player.Recv(MsgType(ProtocolIDConst::Quest, 3), Body(UShort(quest)).Bytes());
  }
  // Completes all quests before that one.
  void Begin(int quest) {
    g.Advance(1);
    // Follows the line from quest to quest, and stops at its end if it never meets this one. The
    // pause lets the next quest arrive; without it Now would still return the old one.
    for (int now = Now(); now && now != quest; now = Now()) {
      HandIn(now);
      g.Advance(0.1);
    }
  }
  // An item that was found flies to its slot, which opens another window.
  static void CloseOthers(const char* window) {
    for (ViewDef* root : GetAllRoots())
      if (root->open && root != ViewKey(window)->GetRoot() && dynamic_cast<BigWindow*>(root->view_obj.get()))
        Feature::CloseViewByDef(root);
  }
  // `window` is open, and no announcement is.
  static bool IsFree(const char* window) {
    // A view that is still loading counts as shown, since it may cover the window at any moment.
    // One that is loaded but hidden doesn't.
    for (const char* news : {"NewSkillView", "NewEquipView", "SysOpen", "MainUiBottom"})
      if (const BaseView* view = ViewManager::GetView(news);
          view && view->IsOpen() && !(view->IsLoaded() && !view->GetRootNode()->isShown()))
        return false;
    return Feature::IsOpenByDef(window);
  }
  void Talk(double seconds = 60) {
    const int quest = Now();
    // Ends also when the quest has changed, as the dialog may have been answered by its countdown
    // during the wait.
    const auto talks = [=] { return Now() != quest || IsFree("NpcDialog"); };
    g.Pass(seconds, talks);
    if (!talks()) {  // an announcement has stopped the role
      PressQuest();
      g.Pass(seconds, talks);
    }
    g.Advance(0.5);
    if (Now() != quest) return;  // the countdown has answered
    CloseOthers("NpcDialog");
    g.Press("btnOpt");
  }
  void PressQuest() {
    Node entry;
    for (int tries = 0; tries < 10 && !(entry && IsFree("MainUi")); ++tries) {
      // Set anew as long as something covers the panel, so the wait ends after two free seconds in
      // a row.
      double free_from = Status::NowTime;  // one announcement follows the other
      g.Pass(90, [&] {
        if (!IsFree("MainUi")) free_from = Status::NowTime;
        return Status::NowTime > free_from + 2;
      });
      entry = g.Row(ViewManager::Instance->GetUiNode("MainUi", "phList"), 1);
    }
    g.Press(entry);
  }
  // Until it stays free for a second, as the role may still dig or strike back.
  void WaitFor(const char* window) {
    // Gives up silently after ten rounds; it is left to the caller to notice that the window is
    // missing.
    for (int tries = 0; tries < 10; ++tries) {
      g.Pass(10, [=] { return IsFree(window); });
      g.Advance(1);
      CloseOthers(window);
      if (IsFree(window)) return;
    }
  }
  // After a defeat the role revives in town and tries again.
  void Beat() {
    // Returns with a living role either when the quest is complete or after 300 seconds, so
    // callers must check what they need.
    for (int tries = 0; tries < 3; ++tries) {
      g.Pass(300, [&] {
        return QuestCC::Instance->GetFirstMainQuestIsComplete() || player.attrs[CREATURE_HP_L] <= 0;
      });
      if (player.attrs[CREATURE_HP_L] > 0) return;
      g.Advance(1);
      g.Press("btn_fuhuodian");
      g.Advance(5);
      PressQuest();
    }
  }
};

// With the levels from quests alone, and none from kills.
TEST_F(QuestLine, EachQuestIsDoneOnAPageThatIsOpen) {
  // A page is reachable only if its parents can be opened as well, so the loop climbs to the root.
  // No page gives a null view and no check.
  const auto expect_open = [&](const Value& name, const Value& page) {
    for (ViewDef* view = page ? GetDefByStr(page.Str()) : nullptr; view; view = view->parent_def)
      EXPECT_TRUE(ViewManager::CanOpen(view))
          << name.Str() << ": " << view->GetKeys() << " at level " << Pace::Level(player);
  };
  g.Advance(1);
  for (int now = Now(); now; now = Now()) {
    for (const auto& [id, quest] : QuestCC::Instance->GetQuests()) {
      // A kind leads to one page, or to a table of pages by target id.
      const Value row = Cfg("RealmQuests")[id], page = Cfg("QuestViewCfg")[row["target"]["kind"]];
      expect_open(row["title"], page.IsTable() ? page[row["target"]["id"]] : page);
    }
    // Chapters whose finishCount is the present number of finished quests; what they link to must
    // be open at this moment, too.
    for (const char* line : {"GodWeaponQuest", "BloodQuestCfg", "PrayerSuitConfig"})
      for (const Value& chapter : Cfg(line)["AllChapter"])
        if (chapter["finishCount"] == Quest::finishCount())
          for (const Value& quest : chapter["questList"])
            expect_open(chapter["name"], Cfg(line)["Link"][quest["nId"]]["viewLink"]);
    const Value target = Cfg("RealmQuests")[now]["target"];
    const double goal = target["count"].Num();
    // Quests for a level are the exception: there the level is raised to the goal, but never
    // lowered.
    if (target["deed"].View() == "level")
      player.SetAttr(CREATURE_LEVEL, std::max(goal, player.attrs[CREATURE_LEVEL]));
    if (target["deed"].View() == "circle") player.SetAttr(ACTOR_CIRCLE, goal);
    HandIn(now);
    g.Advance(1);  // updates the conditions
  }
  EXPECT_EQ(Quest::finishCount(), 36);
}

TEST_F(QuestLine, LeadsANewRoleByItsButtonsAlone) {
  Pace::Begin();
  g.Advance(1);
  PressQuest();
  Talk();
  ASSERT_NO_FATAL_FAILURE(Reach(2));
  g.Pass(5, [] { return Now() > 2 || Feature::IsOpenByDef("NewEquipView"); });
  if (Now() == 2) g.Press("btn_do");  // puts on the weapon that is offered
  ASSERT_NO_FATAL_FAILURE(Reach(3));
  ASSERT_NO_FATAL_FAILURE(Reach(4, 120)) << "it flies there and fights";
  ASSERT_NO_FATAL_FAILURE(Reach(5, 120));
  WaitFor("Bag#Bag");
  constexpr int kPotion = 268;
  // Opens the potion's tip as from the bag; its button uses the item.
  TipApi::OpenItem(BagData::Instance->GetItem(kPotion), EquipTip::FROM_BAG);
  g.Advance(1);
  g.Press("btnDo");
  ASSERT_NO_FATAL_FAILURE(Reach(6, 60)) << "it fights on, and first picks up the loot";
  Talk();
  ASSERT_NO_FATAL_FAILURE(Reach(7));
  WaitFor("Equipment");
  g.Press("btnDo");
  g.Press("btnDo");
  ASSERT_NO_FATAL_FAILURE(Reach(8));
  g.Advance(2);
  EXPECT_TRUE(Feature::IsOpenByDef("Equipment")) << "the player is still using the window";
  CloseOthers("MainUi");
  ASSERT_NO_FATAL_FAILURE(Reach(9, 120));
  ASSERT_NO_FATAL_FAILURE(Reach(11, 300)) << "it may have reached the level already";
  Beat();
  g.Advance(3);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog")) << "first the player can dig at the corpse";
  // PressQuest would wait for two free seconds; this tap comes at once and ends the time to dig.
  g.Press(g.Row(ViewManager::Instance->GetUiNode("MainUi", "phList"), 1));
  Talk();
  ASSERT_NO_FATAL_FAILURE(Reach(12));
  g.Advance(1.5);
  EXPECT_FALSE(Feature::IsOpenByDef("Equipment")) << "first it is seen to take its new weapon";
  WaitFor("Equipment#Stone");
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  ASSERT_NO_FATAL_FAILURE(Reach(13));
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("Equipment#Stone")) << "the gem is still to be seen";
  const Node tab = ViewManager::Instance->GetUiNode("Equipment", "Equipment#Strength");
  // The mark on the tab that shows the player where the next quest goes on. It has to appear
  // within 8 seconds and vanish with the tap.
  const auto is_shown = [&] { return tab && tab.As()->Field<Node>("click_guide1").IsVisible(); };
  g.Pass(8, is_shown);
  EXPECT_TRUE(is_shown()) << "it goes on in the same window";
  g.Press(tab);
  g.Pass(1);
  EXPECT_FALSE(is_shown());
  WaitFor("Equipment#Strength");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int i = 0; i < 5; ++i) g.Press("btnDo");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Advance(1);
  CloseOthers("MainUi");
  ASSERT_NO_FATAL_FAILURE(Reach(15, 300));
  WaitFor("Bag");
  g.Press("btnDo");  // recycles replaced equipment
  ASSERT_NO_FATAL_FAILURE(Reach(16));
  EXPECT_TRUE(Feature::IsOpenByDef("Bag")) << "others may go, too";
  CloseOthers("MainUi");
  Talk();
  ASSERT_NO_FATAL_FAILURE(Reach(17));
  Beat();
  Talk();
  EXPECT_EQ(Quest::finishCount(), 17);
  // Limits for the whole way: a kill may give two levels at most, a quest must take less than 3
  // minutes, and HP must once have fallen below half.
  EXPECT_LE(Pace::most_levels, 2) << "of one kill";
  EXPECT_LT(Pace::longest, 180) << "seconds for one quest";
  EXPECT_LT(Pace::least_life, 0.5) << "the fight was no danger";
  EXPECT_LT(player.Get<Bag>().items.size(), 70u) << "too many items for the player to find one";
}

// Closing an announcement doesn't delay auto-quest.
TEST_F(QuestLine, ContinuesAfterTheWindowOfTheNewSkill) {
  g.Advance(1);
  PressQuest();
  Talk();
  g.Pass(20, [] { return Feature::IsOpenByDef("NewSkillView"); });
  g.Advance(1);
  g.Press("btnSure");
  g.Pass(5, [] { return Guaji::IsOnWay(); });
  EXPECT_TRUE(Guaji::IsOnWay());
}

TEST_F(QuestLine, TeachesTheComboBeforeItsLevel) {
  while (QuestCC::Instance->GetFinishCount() < Cfg("ExpQuestCfg")["needFinishCount"].Int()) {
    const int next = int(Cfg("RealmQuests")[std::max(Now(), 1)]["next"].Int());
    // A line shorter than needFinishCount would otherwise loop for ever.
    ASSERT_TRUE(next);
    player.SetAttr(CREATURE_LEVEL, 1);  // at a higher one it is learnt anyway
    Begin(next);
  }
  ASSERT_FALSE(SkillApi::GetIsLearnConnectSkill());
  g.Open("SkillConnectOpen");
  Feature::CloseViewByDef("NewSkillView");
  g.Press("btnDo");
  g.Advance(2);
  EXPECT_TRUE(SkillApi::GetIsLearnConnectSkill());
}

TEST_F(QuestLine, APressWhileTheSceneLoadsWaitsForIt) {
  g.Advance(1);
  Fn<void()> enter;
  // Holds the loading open: the scene counts as entered when the stored function is called.
  g.Stub(MapLoadingApi::StartLoad, [&](int, SceneType, const Fn<void()>& then) { enter = then; });
  Transfer(player, {1, {100, 90}});
  g.Advance(0.1);
  // The press comes during the load. It must neither move the role nor get lost.
  Quest::DoQuest(QuestCC::Instance->GetFirstMainQuest(), true);
  g.Pass(0.5);
  EXPECT_TRUE(player.Get<Spot>().at == (Tile{100, 90})) << "the role walked before the scene was loaded";
  enter();
  g.Pass(20, [] { return Feature::IsOpenByDef("NpcDialog"); });
  EXPECT_TRUE(Feature::IsOpenByDef("NpcDialog"));
}

// With high latency the mayor would open NpcEntrance, which keeps the role in town until it is closed.
TEST_F(QuestLine, DoesNotReopenADialogBeforeTheServerHasConfirmedTheAnswer) {
  constexpr int kTalk = 16;  // a talk with the mayor
  Begin(kTalk);
  g.Pass(120, [] { return Feature::IsOpenByDef("NpcDialog"); });
  g.Advance(0.5);
  CloseOthers("NpcDialog");
  // Delays the messages between client and server, so the answer is under way while the client
  // still has the old quest.
  g.is_slow = true;
  g.Click(Node(ViewManager::GetView("NpcDialog")->GetRealRootNode()));  // beside it
  g.Advance(2.5);
  g.is_slow = false;
  g.Advance(1);
  EXPECT_EQ(Now(), kTalk + 1);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcEntrance"));
}

// The quests from the first rebirth on, with a role that is strong enough for all.
struct LaterQuests : QuestLine {
  LaterQuests() : QuestLine(53) {  // the usual level for these
    using namespace GAME_ATTRIBUTE_TYPE;
    // A million each in HP and the three kinds of attack, so that fights end quickly and don't
    // decide a test about windows.
    Value strong = Value::NewTable();
    for (int type : {MAX_HP_ADD, PHYSICAL_ATTACK_MAX_ADD, MAGIC_ATTACK_MAX_ADD, WIZARD_ATTACK_MAX_ADD})
      strong.Push({{"type", type}, {"value", 1000000}});
    SetLineAttrs(player, "Strong", strong);
  }
  // Adds the whole need of the current level each time, so each step brings at least one level and
  // the loop ends.
  void Grow(int level) {
    while (Pace::Level(player) < level) AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));
  }
  // Taps the quest only if its window doesn't open by itself.
  void Go(const char* window) {
    // For quests in this list the window is given 2 minutes to open; for the others 3 seconds,
    // after which the quest is tapped.
    const bool comes = IsInTable(Now(), QuestCfg("quest_not_auto_list"));
    g.Pass(comes ? 120 : 3, [=] { return Feature::IsOpenByDef(window); });
    if (!Feature::IsOpenByDef(window)) {
      CloseOthers("MainUi");
      PressQuest();
    }
    WaitFor(window);
    ASSERT_TRUE(Feature::IsOpenByDef(window)) << Now() << ": " << g.Notices();
  }
  void Expect(int next, double seconds = 60) {
    // Stricter than Reach: the line must be at exactly this quest, not beyond.
    g.Pass(seconds, [=] { return Now() == next; });
    ASSERT_EQ(Now(), next) << g.Notices();
    CloseOthers("MainUi");
  }
  void Raise(const char* page, int times, int next) {
    ASSERT_NO_FATAL_FAILURE(Go(page));
    for (int i = 0; i < times; ++i) g.Press("btnDo");
    Expect(next);
  }
  // Enters the field of the boss, unless the role is there.
  void Hunt(int next) {
    // The quest's configuration lists the fields in which its boss is found. In one of them a tap
    // is enough.
    if (IsInTable(SceneApi::GetSceneId(), QuestCC::Instance->GetCurQuestExt()["seachScene"])) {
      PressQuest();
    } else {
      ASSERT_NO_FATAL_FAILURE(Go("Boss#WildBoss#Wild"));
      g.Press("btnEnter");
    }
    Expect(next, 240);
  }
};

TEST_F(QuestLine, PaysFinishedDailyTasksAtMidnight) {
  constexpr int kStone = 276;
  const int64_t before = g.Count(kStone);
  for (int i = 0; i < 3; ++i) WorldEvents::TellDid(player, "strengthen");
  // Moves the server's calendar one day on; the next update then runs BeginDay, which pays the
  // finished task.
  player.Get<ServerCalendar>().ahead += 86400;
  g.Pass(1);
  EXPECT_EQ(g.Count(kStone), before + 3);
  EXPECT_NE(g.Notices().find("每日任务"), std::string::npos);
}

TEST_F(LaterQuests, EachIsDoneWhereItsEntryLeads) {
  constexpr int kPill = 10561;
  int of_pet = 0, of_nobility = 0;  // adverts shown
  g.Stub(Ad::ShowAdPet, [&] { ++of_pet; });
  g.Stub(Ad::ShowAdNobility, [&] { ++of_nobility; });
  auto play = [&](const std::function<void()>& quest) {
    // An ASSERT in a lambda leaves just that lambda. This check skips the steps after a failure,
    // which would only wait in vain.
    if (!HasFatalFailure()) quest();
  };
  play([&] {
    Begin(18);
    g.Pass(5);
    ViewManager::Instance->CloseAllView();  // dialogs that earlier quests have opened
    ASSERT_NO_FATAL_FAILURE(Go("Role#ZhuanSheng"));
    g.Press("btnDo");
    g.Advance(1);
    EXPECT_TRUE(Feature::IsOpenByDef("Role")) << "the first rebirth is worth a look";
    Expect(19);
  });
  play([&] {
    g.Pass(10, [] { return Feature::IsOpenByDef("PetOpen"); });
    g.Press("btnSure");
    g.Pass(3);
    Raise("Pet", 2, 20);
  });
  // The line doesn't follow the ids: after 20 come 23, 24 and 22, then 25.
  play([&] { Raise("Wing#Nature", 1, 23); });
  play([&] { Expect(24, 120); });
  play([&] { Expect(22, 120); });
  play([&] {
    ASSERT_NO_FATAL_FAILURE(Go("Role#ZhuanSheng"));
    // Until the button is off, as too few pills are left; the quest then has no use for the window
    // and must not open it.
    for (int i = 0; i < 3 && g.Enabled("btnDo"); ++i) g.Press("btnDo");  // uses up the pills
    CloseOthers("MainUi");
    g.Pass(10);
    EXPECT_FALSE(Feature::IsOpenByDef("Role"));
    Give(player, {{"type", 0}, {"id", kPill}, {"count", 60}});  // as if dropped by bosses
    g.Pass(10, [] { return Feature::IsOpenByDef("Role#ZhuanSheng"); });
    EXPECT_TRUE(Feature::IsOpenByDef("Role#ZhuanSheng")) << "now it can be done";
    ASSERT_NO_FATAL_FAILURE(Go("Role#ZhuanSheng"));
    g.Press("btnDo");
    CloseOthers("MainUi");
    Talk();
    Expect(25);
  });
  play([&] { Hunt(26); });
  play([&] { Expect(27, 120); });
  play([&] {
    ASSERT_NO_FATAL_FAILURE(Go("Boss#WildBoss#Personal"));
    g.Press("btnEnter");
    g.Pass(60, [] { return QuestCC::Instance->GetFirstMainQuestIsComplete(); });
    g.Pass(10);
    g.Press("btnExit");
    Expect(28);
  });
  play([&] {
    ASSERT_NO_FATAL_FAILURE(Go("Guild"));
    g.Press(g.Row("phList", 1)["btnDo"]);
    Grow(100);
    Expect(30);
  });
  play([&] { Hunt(31); });
  play([&] {
    ASSERT_NO_FATAL_FAILURE(Go("Dungeon"));
    g.Press("btnDo");
    g.Pass(120, [] { return Feature::IsOpenByDef("DungeonVictory"); });
    g.Press("btn1");
    Expect(32);
  });
  play([&] {
    ASSERT_NO_FATAL_FAILURE(Go("CrossMatch#Match1V1"));
    g.Press("btnMatch");
    g.Pass(300, [] { return QuestCC::Instance->GetFirstMainQuestIsComplete(); });
    g.Pass(40, [] { return SceneApi::GetFubenId() == 0; });
    Expect(33);
  });
  play([&] {
    Give(player, {{"type", 0}, {"id", kPill}, {"count", 50}});
    Raise("Role#ZhuanSheng", 1, 34);
  });
  play([&] { Grow(110), Expect(35); });
  play([&] { Grow(150), Expect(36); });
  play([&] { Hunt(0); });
  EXPECT_EQ(Quest::finishCount(), 36);
  EXPECT_TRUE(of_pet && of_nobility);
}

struct HighLevel : QuestLine {  // above quest_auto_level
  HighLevel() : QuestLine(100) {}
  // Starts auto-battle by its button.
  void Fight(const Spot& there) {
    Transfer(player, there);
    g.Pass(3);
    // The button toggles, so a fight that runs already must be ended first.
    Guaji::TurnOff();
    Mainui::OnClickAutoFight();
    g.Pass(1);
  }
  void VisitDungeon(bool does_quest = false) {
    ASSERT_TRUE(EnterDungeon(player, {.id = 52, .bosses = {4}}));
    ASSERT_TRUE(g.Until([] { return SceneApi::GetFubenId() == 52; }));
    if (does_quest) DoAllOf(Now());
    g.Pass(1);
    LeaveDungeon(player);
  }
};

TEST_F(HighLevel, GoesOnWithItsQuestAfterADungeon) {
  Begin(23);
  // The fight for the quest must be under way before the dungeon interrupts it.
  g.Pass(60, [] { return GuajiCtrl::Instance->IsInAuto(); });
  const int scene_id = SceneApi::GetSceneId();
  ASSERT_TRUE(EnterDungeon(player, {.id = 52, .bosses = {4}}));
  g.Pass(5);
  EXPECT_EQ(SceneApi::GetFubenId(), 52);
  LeaveDungeon(player);
  g.Pass(10, [=] { return SceneApi::GetSceneId() == scene_id && GuajiCtrl::Instance->IsInAuto(); });
  EXPECT_TRUE(SceneApi::GetSceneId() == scene_id && GuajiCtrl::Instance->IsQuesting());
}

TEST_F(HighLevel, HandsInWhatWasDoneInADungeon) {
  Begin(23);
  g.Pass(5);
  // Leaves no fight to be resumed, so that the hand-in can't come from one.
  GuajiCtrl::Instance->ClearAllOperate();
  ASSERT_TRUE(EnterDungeon(player, {.id = 52, .bosses = {4}}));
  ASSERT_TRUE(g.Until([] { return SceneApi::GetFubenId() == 52; }));
  DoAllOf(23);
  g.Advance(1);
  // Complete, but not handed in as long as the role is in the dungeon.
  ASSERT_EQ(Now(), 23);
  LeaveDungeon(player);
  Reach(24, 60);
}

// No path leads from the town to the wilds, and the fight in the valley ends when the main quest changes.
TEST_F(HighLevel, ContinuesTheMainQuestAfterADungeonIfNoFightResumes) {
  constexpr int kWilds = 13, kValley = 2;
  Begin(23);
  for (const Spot& fight : {Spot{kWilds, {98, 16}}, Spot{kValley, {98, 60}}}) {
    Fight(fight);
    Transfer(player, kTown);
    g.Pass(0.5);
    VisitDungeon(fight.scene_id == kValley);
    g.Pass(20, [] { return GuajiCtrl::Instance->IsQuesting(); });
    EXPECT_TRUE(GuajiCtrl::Instance->IsQuesting()) << fight.scene_id;
  }
}

// In the wilds, not in the valley, where it fought before.
TEST_F(HighLevel, ResumesTheLastFightAfterADungeon) {
  constexpr int kWilds = 13, kValley = 2;
  Begin(23);
  Fight({kValley, {98, 60}});
  Transfer(player, {kWilds, {98, 16}});
  g.Pass(10, [] { return GuajiCtrl::Instance->GetPrey(); });
  VisitDungeon();
  g.Pass(10, [] { return GuajiCtrl::Instance->GetPrey(); });
  EXPECT_TRUE(SceneApi::GetSceneId() == kWilds && GuajiCtrl::Instance->GetPrey());
}

struct BloodAltar : QuestLine {
  BloodAltar() : QuestLine(95) {}
  // The role has half of its HP; `drinks`: it uses potions.
  void Fight(bool drinks) {
    SettingApi::ChangeGuaJiSetting(GUAJI_SETTING_TYPE::HP_AUTO, drinks);
    Guaji::TurnOff();  // or auto-quest would set out
    PressQuest();
    g.Pass(30, [] { return SceneApi::GetFubenId() > 0; });
    // Halved after the entrance, so both runs start the fight from the same share of HP.
    player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L] / 2);
    // Ends with victory, when the quest has moved on from 26, or with defeat.
    g.Pass(150, [&] { return Now() != 26 || player.attrs[CREATURE_HP_L] <= 0; });
    g.Advance(1);
  }
};

struct Ruins : QuestLine {
  Ruins() : QuestLine(110) {}
};

TEST_F(Ruins, AQuestForOneBossLeadsToThatOne) {
  constexpr int kRuins = 1105, kWolfKing = 11051;
  Begin(30);
  const auto hunts = [] { return GuajiCtrl::Instance->IsHunting(kWolfKing); };
  // By the button of the boss list, then by the quest itself; both have to lead to the same boss
  // although another stands nearby.
  for (bool by_panel : {true, false}) {
    Transfer(player, {kRuins, {95, 80}});  // next to another boss
    g.Pass(3);
    Guaji::TurnOff();
    ViewManager::Instance->CloseAllView();
    if (by_panel)
      g.Press(ViewManager::Instance->GetUiNode("MainuiWildTarget", "btnFind"));
    else
      Quest::DoQuest(QuestCC::Instance->GetFirstMainQuest(), true);
    g.Pass(40, hunts);
    EXPECT_TRUE(hunts()) << by_panel;
  }
}

// In boss fields the boss list takes that place.
TEST_F(BloodAltar, TheListOfWaysDoesNotCoverTheBossList) {
  constexpr int kWilds = 13, kLevel = 35;
  Begin(kLevel);
  Transfer(player, {kWilds, {100, 16}});
  g.Pass(3);
  Quest::DoQuest(QuestCC::Instance->GetFirstMainQuest(), false);
  g.Advance(1);
  ASSERT_TRUE(Feature::IsOpenByDef("QuestWay") && Feature::IsOpenByDef("MainuiWildTarget"));
  const auto place = [](const char* window) {
    return OnScreen(*ViewManager::GetView(window)->GetRootNode());
  };
  EXPECT_FALSE(place("QuestWay").Overlaps(place("MainuiWildTarget")));
}

TEST_F(BloodAltar, DefeatsARoleWithoutPotions) {
  Begin(26);
  // First without potions, which ends in defeat with 26 still open and the advice about drinking;
  // the same fight with potions is then won.
  for (bool drinks : {false, true}) {
    Fight(drinks);
    EXPECT_EQ(Now() != 26, drinks);
    if (drinks) break;
    EXPECT_EQ(g.Text("labAdvice"), L("Fuhuo.DidNotDrink"));
    g.Press("btn_fuhuodian");
    g.Pass(5);
  }
}

TEST_F(BloodAltar, IsNotEnteredAgainAfterADefeat) {
  Begin(26);
  Fight(false);
  ASSERT_LE(player.attrs[CREATURE_HP_L], 0);
  g.Press("btn_fuhuodian");
  g.Pass(20);
  EXPECT_EQ(SceneApi::GetFubenId(), 0);
}

struct Beginner : QuestLine {
  Beginner() : QuestLine(10) {}
};

struct Smith : QuestLine {
  Smith() : QuestLine(46) {}
};

// The next quest continues in this window, but the player closes it.
TEST_F(Smith, DoesNotReopenTheWindowThatThePlayerHasClosed) {
  constexpr int kGem = 12, kForge = 13;
  Begin(kGem);
  // Opens by itself for the gem quest. It is closed once so that all offers of equipment can come
  // and go before the real press.
  WaitFor("Equipment#Stone");
  CloseOthers("MainUi");
  g.Pass(60, [] { return !Feature::IsOpenByDef("NewEquipView"); });  // until all offered equipment is put on
  PressQuest();
  WaitFor("Equipment#Stone");
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  ASSERT_NO_FATAL_FAILURE(Reach(kForge));
  CloseOthers("MainUi");
  g.Pass(15, [] { return Feature::IsOpenByDef("Equipment"); });
  EXPECT_FALSE(Feature::IsOpenByDef("Equipment"));
  PressQuest();
  g.Pass(2, [] { return Feature::IsOpenByDef("Equipment"); });
  EXPECT_TRUE(Feature::IsOpenByDef("Equipment"));
}

TEST_F(Beginner, AnOpenMenuBlocksAutoQuest) {
  g.Open("MainUiBottom");
  const Tile at = player.Get<Spot>().at;
  g.Pass(15);
  EXPECT_TRUE(player.Get<Spot>().at == at);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog"));
}

// Striking back must not restart the time in which auto-quest leaves the player alone.
TEST_F(Beginner, StrikingBackDoesNotDelayAutoQuest) {
  for (bool has_news : {false, true}) {
    Transfer(player, {2, {98, 60}});
    g.Pass(2);
    GuajiCtrl::Instance->Steer();
    if (has_news) Quest::CheckAutoQuest();
    const double begun = Status::NowTime;
    g.Pass(60, [&] {
      // Keeps the role alive through up to 60 seconds of attacks.
      player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
      const Spot here = player.Get<Spot>();
      World& world = player.Get<World>();
      const auto strikes = [&](const Creature& who) {
        return who.is_fighting && Distance(who.at, here.at) < 5;
      };
      // Whenever no attacker is within 5 tiles a new one appears at the role's side, so it keeps
      // striking back.
      if (std::ranges::none_of(world.creatures, strikes))
        world.Add(player, MakeMonster(5, FindFree({here.scene_id, {here.at.x + 1, here.at.y}}))).is_fighting =
            true;
      return Guaji::IsOnWay();
    });
    EXPECT_TRUE(Guaji::IsOnWay()) << has_news;
    // Not too soon either: the full time kLeadsOn has to pass.
    EXPECT_GT(Status::NowTime, begun + GuajiCtrl::kLeadsOn) << has_news;
  }
}

TEST_F(Beginner, AMissingPathIsReportedOnlyWhenTheQuestIsTapped) {
  Transfer(player, {108, {98, 22}});
  g.Pass(2);
  const auto reads = [&] { return g.Notices().find(L("Guaji.NoWay")) != std::string::npos; };
  for (bool asks : {false, true}) {
    if (asks) Quest::DoQuest(QuestCC::Instance->GetFirstMainQuest(), true);
    g.Pass(asks ? 1 : 10, reads);
    EXPECT_EQ(reads(), asks);
  }
}

// The defeat window advises the player to get stronger first.
TEST_F(Beginner, AutoQuestWaitsAfterADefeat) {
  Transfer(player, {2, {98, 60}});
  g.Pass(2);
  player.SetAttr(CREATURE_HP_L, 0);
  g.Pass(1);
  Revive(player);
  // Still standing 15 seconds after the revival, under way before 30.
  g.Pass(15, [] { return Guaji::IsOnWay(); });
  EXPECT_FALSE(Guaji::IsOnWay());
  g.Pass(15, [] { return Guaji::IsOnWay(); });
  EXPECT_TRUE(Guaji::IsOnWay());
}

// There are no enemies.
TEST_F(Beginner, AutoBattleInTownEndsByItself) {
  Transfer(player, {1, {100, 120}});
  g.Pass(3);
  Mainui::OnClickAutoFight();
  // At first auto-battle holds the role; without enemies it gives up within 10 seconds.
  EXPECT_FALSE(Guaji::IsOnWay());
  g.Pass(10, [] { return Guaji::IsOnWay(); });
  EXPECT_TRUE(Guaji::IsOnWay()) << "the quest leads on";
}

TEST_F(QuestLine, AutoBattleInTownEndsDuringAQuestForALevel) {
  // Quest 9 asks for a level, which auto-battle serves, so the battle would have a reason to go
  // on.
  Begin(9);
  Transfer(player, kTown);
  g.Pass(3);
  Guaji::TurnOff();
  Mainui::OnClickAutoFight();
  const auto is_over = [] { return Guaji::GetGuajiType() == GuajiType::None; };
  g.Pass(10, is_over);
  EXPECT_TRUE(is_over());
}

// The dialog would cover half of the menu.
TEST_F(Beginner, AnNpcDialogWaitsForTheMenuToClose) {
  Transfer(player, {1, {100, 120}});
  g.Pass(10, [] { return Guaji::IsOnWay(); });
  ASSERT_TRUE(Guaji::IsOnWay());
  g.Open("MainUiBottom");
  // Time enough to arrive; the dialog must still be held back, and come within 5 seconds after the
  // menu closes.
  g.Pass(15);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcDialog"));
  Feature::CloseViewByDef("MainUiBottom");
  g.Pass(5, [] { return Feature::IsOpenByDef("NpcDialog"); });
  EXPECT_TRUE(Feature::IsOpenByDef("NpcDialog"));
}

// The first boss, against a role without new equipment or potions.
TEST_F(QuestLine, ABossStaysWoundedAfterItHasWon) {
  constexpr int kKing = 9, kMost = 15;  // deaths: about ten are usual
  while (Pace::Level(player) < 36)
    AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));  // the usual level there
  SettingApi::ChangeGuaJiSetting(GUAJI_SETTING_TYPE::HP_AUTO, false);
  // Searches anew each time, because a pointer into the list of creatures may not outlive a change
  // of it.
  const auto find = [&] {
    auto& all = player.Get<World>().creatures;
    const auto king =
        std::ranges::find_if(all, [](const Creature& who) { return who.is_boss && who.kind == kKing; });
    return king == all.end() ? nullptr : &*king;
  };
  Transfer(player, {2, {30, 68}});
  g.Advance(3);
  ASSERT_TRUE(find());
  find()->is_fighting = true;
  // 40 tiles from its place it gives up the fight, and no wounds are stored for it.
  find()->at.x += 40;  // lured away
  g.Advance(1);
  EXPECT_FALSE(find()->is_fighting);
  EXPECT_TRUE(player.Get<Wounds>().left.empty()) << "it is led away, and rages all the same";

  int deaths = 0;
  // `left` is what the boss kept of its HP after the last round, so each round must find it with
  // that or less. It becomes 0 when the boss is dead or gone, which ends the loop.
  for (double left = 1e9; left > 0 && deaths < kMost;) {
    Guaji::TurnOff();  // or auto-quest would move it
    Transfer(player, {2, {30, 68}});
    g.Advance(3);
    ASSERT_TRUE(find());
    EXPECT_LE(find()->hp, left);
    Guaji::SetGuajiType(GuajiType::Auto);
    g.Pass(90, [&] { return !find() || find()->hp <= 0 || player.attrs[CREATURE_HP_L] <= 0; });
    left = find() ? find()->hp : 0;
    if (left) ++deaths;
    g.Advance(1);
    Revive(player, kTown);
  }
  // One defeat at least, or the rule was never tried; fewer than 15, or the wounds don't add up.
  EXPECT_GT(deaths, 0);
  EXPECT_LT(deaths, kMost);
}

TEST_F(QuestLine, TalksToTheNpcAfterATeleport) {
  const int point = int(GlobalTable("CLIENT_GAME_GLOBAL_CFG")["expQuestPointIndex"].Int());
  for (const Spot& from : {Spot{1, {100, 97}}, Spot{2, {98, 20}}}) {
    Transfer(player, from);
    g.Pass(3);
    Guaji::FlyByIndex(point);
    g.Pass(15, [] { return Feature::IsOpenByDef("ActExpQuestNpc"); });
    EXPECT_TRUE(Feature::IsOpenByDef("ActExpQuestNpc")) << "from " << from.scene_id;
    Feature::CloseViewByDef("ActExpQuestNpc");
  }
}

TEST_F(QuestLine, FightsMonstersAfterATeleport) {
  constexpr int kValley = 2;
  while (Pace::Level(player) < 85) AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));
  for (const Spot& from : {Spot{1, {100, 97}}, Spot{2, {47, 44}}}) {
    // Auto-battle left over from the first round would pass the check of the second.
    Guaji::SetGuajiType(GuajiType::None);
    Transfer(player, from);
    g.Pass(3);
    Guaji::FlyByIndex(kValley);
    g.Pass(10, [] { return Guaji::GetGuajiType() == GuajiType::Auto; });
    EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto) << "from " << from.scene_id;
  }
}

// Auto-quest must not interrupt that.
TEST_F(QuestLine, ABountyLeadsToItsBoss) {
  while (Pace::Level(player) < 45) AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));
  GlobalFunc::HandleLink(Cfg("SportsActivityCfg")["BossWanted"]["allBoss"][1]["link"]);
  auto fights = [] {
    const auto* foe = dynamic_cast<Monster*>(GuajiCtrl::Instance->GetTargetObj());
    // The boss of the bounty, and already hurt: being near it or having it as target isn't enough.
    return foe && foe->GetMonsterId() == 9 && foe->GetHp() < foe->GetMaxHp();
  };
  g.Pass(90, fights);
  EXPECT_TRUE(fights());
}

TEST_F(QuestLine, ATeleportLeadsToTheMonstersOfEachQuest) {
  constexpr int kSight = 10;
  g.Advance(1);
  int count = 0;
  for (int quest = Now(); quest; quest = Now()) {
    const Value at = Cfg("RealmQuests")[quest]["target"];
    if (at["scene"]) {
      Transfer(player, kTown);
      // Sent while the quest is unfinished, so the server's Fly leads to the target and not to the
      // NPC.
      Misc::SendQuestTransfer(quest);
      g.Advance(0.2);
      const Spot& now = player.Get<Spot>();
      EXPECT_EQ(now.scene_id, at["scene"].Int()) << at["name"].Str();
      EXPECT_LE(Distance(now.at, {int(at["x"].Int()), int(at["y"].Int())}), kSight) << at["name"].Str();
      ++count;
    }
    DoAllOf(quest);
    player.Recv(MsgType(ProtocolIDConst::Quest, 3), Body(UShort(quest)).Bytes());
    g.Advance(0.1);
    // A refused hand-in would keep the loop at this quest for ever.
    if (Now() == quest) break;
  }
  EXPECT_GT(count, 5);
}

TEST_F(QuestLine, ALongWalkBecomesATeleportAlsoThroughADoor) {
  constexpr int kWilds = 13, kValley = 2;
  double flies = 0;
  // Notes the time and doesn't teleport, so the role stays where it would have taken off.
  g.Stub(Misc::SendQuestTransfer, [&](int) { flies = Status::NowTime; });
  g.Stub(Ad::ShowAdChargeFirst, [] {});  // its bubble lies over some buttons for a while
  Transfer(player, {kWilds, {100, 16}});
  g.Pass(1);
  Guaji::TurnOff();  // or it would go for a boss
  g.Pass(2);
  GuajiCtrl::Instance->MoveToSceneMonster(kValley, 80, 47, 5, 3);
  const double begun = Status::NowTime;
  // From the wilds the way leads through the town; the teleport has to come there, less than 7
  // seconds after the start.
  g.Pass(20, [&] { return flies > 0; });
  EXPECT_EQ(SceneApi::GetSceneId(), kTown.scene_id) << "it is on its way";
  EXPECT_LT(flies - begun, 7);

  flies = 0;
  Transfer(player, {kTown.scene_id, {100, 172}});  // four seconds from the door
  g.Pass(1);
  // From here the door comes first, so the teleport is asked for in the valley behind it.
  GuajiCtrl::Instance->MoveToSceneMonster(kValley, 30, 70, 9, 11);
  g.Pass(15, [&] { return flies > 0; });
  EXPECT_EQ(SceneApi::GetSceneId(), kValley);
  EXPECT_GT(flies, 0) << "what was promised before the last door is kept behind it";
}

TEST_F(QuestLine, SwitchingAutoBattleBlocksAutoQuest) {
  while (Pace::Level(player) < 10) AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));
  Transfer(player, {2, {120, 20}});
  g.Pass(3);
  SceneApi::StopMove();
  Guaji::SetGuajiType(GuajiType::Auto);
  // Switches auto-battle off. For 8 seconds the role must stay where it is, with no quest to move
  // it.
  Mainui::OnClickAutoFight();
  const Tile at = player.Get<Spot>().at;
  g.Pass(8);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::None);
  EXPECT_TRUE(player.Get<Spot>().at == at);
  // On again: now the battle goes on for 30 seconds and in the same scene, without the quest
  // taking over.
  Mainui::OnClickAutoFight();
  g.Pass(30);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto) << "the quest waits";
  EXPECT_EQ(SceneApi::GetSceneId(), 2);
}

// Handed in to an NPC, and on the spot.
struct FullBag : QuestLine, testing::WithParamInterface<int> {
  FullBag() : QuestLine(8) {}
};
TEST_P(FullBag, DelaysTheRewardWithoutFurtherNotices) {
  constexpr int kSpare = 102;  // a weapon for another profession
  const int quest = GetParam();
  Begin(quest);
  g.Pass(30);  // all news have been shown
  ViewManager::Instance->CloseAllView();
  Transfer(player, kTown);
  g.Pass(2);
  DoAllOf(quest);
  // Each call first fills the bag again, so there is no room at whatever moment it is asked.
  const auto is_told = [&] {
    while (HasRoom(player, {{"id", kSpare}})) Give(player, {{"id", kSpare}});
    return Feature::IsOpenByDef("NpcDialog") || g.Notices().find("背包空间不足") != std::string::npos;
  };
  g.Pass(20, is_told);
  EXPECT_TRUE(is_told());
  // `&& false` never ends the wait early; the lambda is there to keep the bag full on each step.
  g.Pass(13, [&] { return is_told() && false; });  // until the dialog has answered itself
  g.Pass(3, is_told);
  // Refused once, the hand-in isn't tried again with a notice each time, and the quest stays open.
  EXPECT_FALSE(is_told());
  EXPECT_EQ(Now(), quest);
  Pay(player, {{"id", kSpare}, {"count", 5}});
  Reach(quest + 1, 30);
}
INSTANTIATE_TEST_SUITE_P(Line, FullBag, testing::Values(11, 13));

}  // namespace
