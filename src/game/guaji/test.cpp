/*
 * Gives the player's role orders through GuajiCtrl, lets game time pass with Advance or Pass, and
 * checks where the role ends up and what it did. GuajiTest places creatures by hand and stubs the
 * requests to strike and to talk, so that `done` lists them in order. AloneTest and the classes
 * derived from it play against a local server, so there the checks read the player's attributes,
 * bag and world, or the skills cast. Many cases loop over variants with the same role, so they put
 * it back and clear `done` or the creatures between rounds.
 */
#include "core/game_math.h"
#include "core/global_events.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/dig/api.h"
#include "game/fight/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "net/game_net.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "ui/api.h"
#include "ui/base_view.h"

using enum OBJ_ATTR::Key;

namespace {

// `done` grows with each request until a case clears it. Strikes end with a comma, so "strike 5,"
// can't match an id such as 51. A talk has none, so comparing with "talk 5" also fails if the role
// talks twice.
struct GuajiTest : SceneGame {
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  std::string done;

  GuajiTest() {
    g.Role(CREATURE_ATTACK_SPEED, 800);
    // The same answer for each skill id: the role has to stand next to its target, whatever skill
    // it picks.
    g.Stub(SkillApi::GetSkillDisConds, [](int) { return SkillApi::Reach{.isNone = false, .rect_range = 1}; });
    g.Stub(FightApi::SendNearAttackReq, [this](int64_t id) { done += "strike " + std::to_string(id) + ","; });
    g.Stub(Quest::SendNpcTalkReq,
           [this](int64_t id, const std::string&) { done += "talk " + std::to_string(id); });
    g.Advance(0.1);
  }
  // `id` is the object and `npc_id` the kind. Orders name the kind, while UpdateTalk sends the
  // object's id, hence "talk 5" for the NPC of kind 77.
  void AddNpc(int64_t id, int npc_id, Tile at) {
    SCVisibleObjEnter npc = ScenePeople::Creature(EntityType::Npc, id, at.x, at.y);
    npc.npc_id = npc_id;
    g.Recv(npc);
  }
  void AddBoss(int64_t id, Tile at) {  // 藤妖王
    AddMonster(id, at, {}, [](SCVisibleObjEnter& monster) {
      monster.monster_id = 9;
      monster.monster_type = MONSTER_TYPE::BOSS;
    });
  }
  static constexpr Tile kDoor{100, 184};  // to the valley
  void StandBeforeDoor(int tiles) {
    // Clears a straight lane up to and including the door, so that the length of the walk is
    // known: 14 tiles lead from y = 170 to 184.
    for (int y = kDoor.y - tiles; y <= kDoor.y; ++y)
      HandleGameMapHandler->GetGameMap()->setZoneInfo(kDoor.x, y, ZONE_TYPE_NONE);
    PutBack({kDoor.x, kDoor.y - tiles});
  }
};

TEST_F(GuajiTest, WalksToATappedNpc) {
  AddNpc(5, 77, {110, 80});
  // "select" merely marks the object, and the role stays where it is. "scene" below stands for a
  // tap, which also sends it there.
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(5), "select");
  g.Advance(1);
  EXPECT_TRUE(Own().IsStand());
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(5), "scene");
  g.Advance(1);
  PutBack(kField);  // the order survives that
  EXPECT_EQ(done, "");
  g.Advance(5);
  EXPECT_EQ(done, "talk 5");
  // The walk ends as soon as the role is within kTalk tiles: 110 - 108 = 2.
  EXPECT_EQ(Own().GetLogicPos(), (Tile{108, 80}));

  done.clear();
  // The role already stands there, so the way ends at once, but npc_id stays set until such an NPC
  // comes into view. Meanwhile IsSent finds neither a way nor the NPC, and automatic orders may
  // take over.
  guaji.MoveToSceneNPC(0, 108, 80, 78);  // not in view yet
  g.Advance(1);
  EXPECT_FALSE(guaji.IsSteered()) << "he may never come";
  Own().SetMoveReady(true);  // the player steers
  EXPECT_FALSE(guaji.IsOnWay());
  AddNpc(6, 78, {109, 80});
  EXPECT_EQ(done, "");
}

// The dialog would cover the window.
TEST_F(GuajiTest, TalksToAnNpcOnceTheWindowIsClosed) {
  AddNpc(5, 77, {110, 80});
  guaji.MoveToSceneNPC(0, 110, 80, 77);
  AlertApi::ShowCommon("读一读", {});
  // Enough time to arrive. UpdateTalk returns before it clears npc_id while the window is open, so
  // the order isn't lost and is carried out after the window closes.
  g.Advance(6);
  EXPECT_EQ(done, "");
  g.Dialog().Cancel();
  g.Advance(0.5);
  EXPECT_EQ(done, "talk 5");
}

// An open window holds up talks and the last tiles before a door, but not a fight, nor the walk to
// the foe.
TEST_F(GuajiTest, FightsBossesAlsoBehindAWindow) {
  AddBoss(5, {104, 80});
  AlertApi::ShowCommon("读一读", {});
  guaji.SetGuajiType(GuajiType::Auto);
  g.Advance(3);
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;
}

TEST_F(GuajiTest, ALatePressDoesNotLeadAwayFromACorpse) {
  AddBoss(5, {102, 80});
  AddMonster(6, {106, 80});
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(5), "select");
  SetAttr(5, CREATURE_HP_L, 0);
  // Offers the corpse of object 5, the boss that has just died, for a dig.
  g.Stub(Dig::GetOffered, 5);
  g.Advance(3);
  const Tile at = Own().GetLogicPos();
  // Target 0 at 0, 0 means the selected foe or else the nearest, which would now be monster 6. The
  // first press must not lead there, as the player may still have meant the boss; the second one
  // does.
  guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Advance(2);
  EXPECT_EQ(Own().GetLogicPos(), at);
  guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Advance(2);
  EXPECT_TRUE(done.starts_with("strike 6,")) << "the player has seen the corpse: " << done;
}

TEST_F(GuajiTest, ThePlayerHasSomeSecondsToChooseAfterAnActivity) {
  for (SceneType type : {SceneType::Activity, SceneType::Common}) {
    // OnLeave compares the type of the old scene with that of the next one. Coming from an
    // activity it sets auto_pause to kLeadsOn, 8 seconds: after 5 the role still counts as
    // steered, after 10 no longer. Between two common scenes there is no such pause.
    g.Stub(SceneApi::GetSceneType, type);
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType::Common, 0);
    Object::Fire(SceneEventType::SCENE_CHANGE_COMPLETE, type, SceneType::Common);
    g.Advance(5);
    EXPECT_EQ(guaji.IsSteered(), type == SceneType::Activity);
    g.Advance(5);
    EXPECT_FALSE(guaji.IsSteered());
  }
}

// OnLeave replaces the orders when loading starts, so the new order has to come after that event.
// UpdateMove then leaves it untouched until loading is over.
TEST_F(GuajiTest, GoesWhereItIsSentWhileTheSceneLoads) {
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType::Common, 0);
  guaji.MoveToSceneNPC(0, 110, 80, 77);
  AddNpc(5, 77, {110, 80});
  g.Advance(10);
  EXPECT_EQ(done, "talk 5");
}

TEST_F(GuajiTest, HuntsTheSameBossAfterALostLinkUnlessItWasBeaten) {
  for (int hp : {100, 0}) {
    guaji.Hunt(9);
    Object::Fire(LoginEventType::GAME_SERVER_DISCONNECTED, GameNet::DISCONNECT_REASON_NORMAL, false);
    // Drops the current goal, so a hunt that is found afterwards can come only from what was saved
    // when the link broke. HP is set after that, so the state on return decides.
    guaji.TurnOff();
    g.Role(CREATURE_HP_L, hp);
    Object::Fire(SceneEventType::SCENE_CHANGE_COMPLETE, SceneType::Common, SceneType::Common);
    EXPECT_EQ(guaji.IsHunting(9), hp > 0);
  }
}

TEST_F(GuajiTest, FightsTheNearestMonsterOrHuntsOneKind) {
  AddMonster(5, {103, 80});
  AddMonster(6, {106, 80}, {}, [](SCVisibleObjEnter& monster) { monster.monster_id = 9; });
  guaji.SetGuajiType(GuajiType::Auto);
  g.Advance(1.5);
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;

  guaji.SetGuajiType(GuajiType::None);
  done.clear();
  // Monster 5 is nearer, but the goal is now limited to kind 9, so the role has to pass it by.
  guaji.MoveToSceneMonster(0, 106, 80, 9);
  g.Advance(3);
  EXPECT_TRUE(guaji.IsInAuto());
  EXPECT_TRUE(done.starts_with("strike 6,")) << done;
  SetAttr(6, CREATURE_HP_L, 0);
  // A hunt outlasts the last monster of its kind for a while: still on after 4 seconds, over after
  // 9. As the prey was no boss, the role then turns to any monster instead of stopping.
  g.Advance(4);
  EXPECT_TRUE(guaji.IsHunting(9));
  done.clear();
  g.Advance(5);
  EXPECT_FALSE(guaji.IsHunting(9)) << "no other has come";
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;
}

TEST_F(GuajiTest, IgnoresDistantLootDuringAHunt) {
  // Without this setting the loot might be left alone for another reason, and the case would prove
  // nothing.
  g.Stub(SettingApi::CheckPickFallItemSetting, true);
  auto drop = std::make_shared<FallItemVo>();
  drop->obj_id = 77;
  drop->pos_x = 80, drop->pos_y = 80;
  scene.CreateObj(drop, SceneObjType::FallItem);
  AddMonster(6, {106, 80}, {}, [](SCVisibleObjEnter& monster) { monster.monster_id = 9; });
  guaji.MoveToSceneMonster(0, 106, 80, 9, 7);
  g.Advance(4);
  EXPECT_NE(done.find("strike 6,"), std::string::npos) << done;
  // The loot lies at x = 80, the monster at 106. A role that had turned back for it would be west
  // of 100.
  EXPECT_GT(Own().GetLogicPos().x, 100);
}

TEST_F(GuajiTest, AttacksOnlyTheBossOfAPanel) {
  AddBoss(5, {103, 80});
  EXPECT_TRUE(SceneApi::AttackFirstBoss());
  g.Advance(1.5);
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;
  // The panel orders an attack on this one object. The goal isn't limited to its kind, so no
  // search for another one follows.
  EXPECT_FALSE(guaji.IsHunting(9));
}

TEST_F(GuajiTest, AnOrderOfThePlayerPreventsTheTeleportOfAQuest) {
  int flights = 0;
  g.Stub(Misc::SendQuestTransfer, [&](int) { ++flights; });
  AddMonster(5, {112, 80}, {}, [](SCVisibleObjEnter& monster) { monster.monster_type = MONSTER_TYPE::BOSS; });
  // Each entry has a text for the failure message and an order, which runs later, in the loop. The
  // last one isn't given to GuajiCtrl: there the server moves the role.
  const std::vector<std::pair<const char*, std::function<void()>>> orders{
      {"a way", [&] { guaji.MoveToPos(0, 72, 62); }},
      {"a boss of the list", [&] { guaji.MoveToSceneMonster(0, 112, 80, 9); }},
      {"whom they tap",
       [&] { Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(5), "scene"); }},
      {"the boss", [] { SceneApi::AttackFirstBoss(); }},
      {"to strike", [&] { guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0); }},
      {"to be elsewhere", [&] { g.Recv(ScenePeople::ChangeScene(1, 72, 62)); }}};
  for (const auto& [what, order] : orders) {
    PutBack(kField);
    guaji.MoveToSceneNPC(2, 98, 24, 1, 12);
    // The quest's walk has to be under way before the order replaces it. `flights` isn't reset
    // between rounds, so a teleport in these 3 seconds would fail the case, too.
    g.Advance(3);
    ASSERT_EQ(guaji.GetMoveTask(), 12) << what;
    order();
    g.Advance(7);
    EXPECT_EQ(guaji.GetMoveTask(), 0) << what;
    EXPECT_EQ(flights, 0) << what;
    Own().StopAll();
  }
}

// The next scene would close the window.
TEST_F(GuajiTest, StaysBeforeADoorWhileAWindowIsOpen) {
  StandBeforeDoor(14);
  AlertApi::ShowCommon("读一读", {});
  guaji.MoveToSceneNPC(2, 98, 24, 1);
  g.Advance(10);
  // GoToDoor stops the role within 3 tiles of the door, which is y = 181 to 183. At 0 it would
  // stand on the door, and the scene could change.
  const int left = kDoor.y - Own().GetLogicPos().y;
  EXPECT_TRUE(left >= 1 && left <= 3) << left;
  g.Dialog().Cancel();
  g.Advance(3);
  EXPECT_TRUE(Own().GetLogicPos() == kDoor);
}

// It gives up 5 s after it has reached the door, not after it has set out.
TEST_F(GuajiTest, WaitsAtADoorHoweverLongTheWayThereWas) {
  StandBeforeDoor(40);
  guaji.MoveToSceneNPC(2, 98, 24, 1);
  double walked = 0;
  // Ends on arrival, or after 30 seconds if the role gets stuck. The walk must take more than 6
  // seconds, or the case couldn't tell a wait counted from the start from one counted at the door,
  // as the limit is 5.
  for (; !(Own().GetLogicPos() == kDoor && Own().IsStand()) && walked < 30; walked += 0.1) g.Advance(0.1);
  ASSERT_GT(walked, 6);
  g.Advance(1);
  EXPECT_TRUE(guaji.IsOnWay());
  // That makes about 7 seconds at the door, more than kMaxWait, and GiveUp drops the way.
  g.Advance(6);
  EXPECT_FALSE(guaji.IsOnWay()) << "it doesn't open";
}

TEST_F(GuajiTest, ContinuesAutoBattleAfterAnAttackByHand) {
  for (int id : {5, 6}) AddMonster(id, {96 + id, 80});
  // Monster 0 means any kind, so after the blow by hand the fight goes on with the next monster at
  // 102. In the following case the goal is limited to kind 9, and the role leaves it alone.
  guaji.MoveToSceneMonster(0, 120, 80, 0);
  guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Advance(2);
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(2);
  EXPECT_NE(done.find("strike 6,"), std::string::npos) << done;
}

TEST_F(GuajiTest, ResumesTheWalkAfterAttacksByHand) {
  for (int id : {5, 6}) AddMonster(id, {96 + id, 80});
  guaji.MoveToSceneMonster(0, 120, 80, 9, 12);
  for (int blow : {1, 2}) {
    // A repeated press keeps to the selected foe: both go to monster 5 while it lives.
    guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
    g.Advance(1.5 * blow);
  }
  EXPECT_EQ(done.find("strike 6,"), std::string::npos) << done;
  // GetMoveTask looks at the order on top of the stack, which is the attack by hand. The quest's
  // walk waits below it as the goal.
  EXPECT_EQ(guaji.GetMoveTask(), 0) << "first the one that the player struck";
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(0.5);
  EXPECT_EQ(guaji.GetMoveTask(), 0) << "something may fall";
  guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Advance(3);
  EXPECT_EQ(guaji.GetMoveTask(), 0) << "first the next one, too";
  SetAttr(6, CREATURE_HP_L, 0);
  g.Advance(4);
  EXPECT_EQ(guaji.GetMoveTask(), 12);
  // The role walks again, but for a quest, so IsSent returns false.
  EXPECT_FALSE(guaji.IsSteered()) << "another quest may lead it";
}

// Such as the next one after a cooldown.
TEST_F(GuajiTest, WaitsForFurtherAttacksByHandOnTheWay) {
  for (int id : {5, 6}) AddMonster(id, {96 + id, 80});
  guaji.MoveToSceneMonster(0, 120, 80, 9, 12);
  // Notes an input of the player. With monster 6 still alive nearby, the role expects another blow
  // and waits longer before it walks on: more than 5 seconds after the death, but no more than 9.
  Engine::Get<Presses>().OnInput();
  guaji.DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Advance(1);
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(5);
  EXPECT_EQ(guaji.GetMoveTask(), 0);
  g.Advance(4);
  EXPECT_EQ(guaji.GetMoveTask(), 12);
}

TEST_F(GuajiTest, FightsABossThatComesOutFromBehindAWall) {
  constexpr Tile kPen{106, 80};
  // Blocks the eight tiles around the boss but not its own, so that it can come out later.
  for (int x = -1; x <= 1; ++x)
    for (int y = -1; y <= 1; ++y)
      if (x || y) HandleGameMapHandler->GetGameMap()->setZoneInfo(kPen.x + x, kPen.y + y, ZONE_TYPE_BLOCK);
  AddBoss(5, kPen);
  guaji.SetGuajiType(GuajiType::Auto);
  g.Advance(2);
  EXPECT_EQ(done, "");
  // By now the boss may be noted in `unreachable_`. That must lapse, or the role would ignore it
  // although it stands in the open.
  Move(5, {101, 80});
  g.Advance(2);
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;
}

TEST_F(GuajiTest, AFoeBehindAWallDoesNotKeepAFightFromEnding) {
  constexpr Tile kFoe{106, 80};
  for (int x = -1; x <= 1; ++x)
    for (int y = -1; y <= 1; ++y)
      HandleGameMapHandler->GetGameMap()->setZoneInfo(kFoe.x + x, kFoe.y + y, ZONE_TYPE_BLOCK);
  AddMonster(5, kFoe);
  guaji.SetGuajiType(GuajiType::Auto);
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(5), "select");
  // Ends auto-battle after the current fight. Its foe can't be reached and so won't die, and the
  // fight must end without that.
  guaji.FightToEnd();
  g.Advance(12);
  EXPECT_TRUE(guaji.IsNotInAuto());
}

// Pauses are for announcements, questions and digs.
TEST_F(GuajiTest, ResumesAfterAPauseUnlessThePlayerSteers) {
  bool waits = false;
  const auto stands = [&] {
    // Compares only the first and last position of the 2 seconds.
    const Tile at = Own().GetLogicPos();
    g.Advance(2);
    return Own().GetLogicPos() == at;
  };
  for (bool has_idea : {false, true}) {
    PutBack(kField);
    guaji.MoveToSceneNPC(0, 125, 80, 7, 12);
    g.Advance(1);
    guaji.Pause([&] { return waits; });
    // Set before time passes, as Orders::Update removes an errand as soon as its `lasts` returns
    // false.
    waits = true;
    g.Advance(1);
    EXPECT_TRUE(stands());
    guaji.SetGuajiType(GuajiType::Auto);  // as dungeon rules do every second
    EXPECT_TRUE(stands() && guaji.IsSteered());
    // A step by the player drops the goal under the pause, so nothing is left to resume.
    if (has_idea) Own().SetMoveReady(true);
    waits = false;
    EXPECT_EQ(stands(), has_idea);
    EXPECT_EQ(guaji.GetMoveTask(), has_idea ? 0 : 12);
  }
}

// Or auto-quest would turn the role round at once.
TEST_F(GuajiTest, AStepOfThePlayerDelaysAutoQuest) {
  PutBack(kField);
  ASSERT_TRUE(Own().DoMoveByDir(2));
  // The 8 seconds of kLeadsOn count from when the role is idle, and the step itself takes time. So
  // the pause is still on here, and over 4 seconds later.
  g.Advance(8);
  EXPECT_TRUE(guaji.IsSteered());
  g.Advance(4);
  EXPECT_FALSE(guaji.IsSteered());
}

TEST_F(GuajiTest, TheJoystickEndsAutoBattle) {
  PutBack(kField);
  AddBoss(5, {104, 80});
  guaji.MoveToSceneMonster(0, 104, 80, 9);
  g.Advance(3);
  ASSERT_TRUE(guaji.IsHunting(9));
  guaji.SetPlayerOptState(true);
  for (int step = 0; step < 4; ++step) SceneApi::DoMoveByDir(GameMath::DirLeft), g.Advance(0.3);
  guaji.SetPlayerOptState(false);
  SceneApi::StandStill();
  // Longer than the pause after steering, so auto-battle is gone for good and not just delayed.
  g.Advance(12);
  EXPECT_TRUE(guaji.IsNotInAuto());
}

TEST_F(GuajiTest, ATapOnAFoeDoesNotEndAutoBattle) {
  // Once the foe that it may already be fighting, and once another.
  for (int64_t tapped : {5, 6}) {
    PutBack(kField);
    AddBoss(5, {104, 80});
    AddMonster(6, {112, 80});
    guaji.SetGuajiType(GuajiType::Auto);
    g.Advance(2);
    Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(tapped), "scene");
    EXPECT_TRUE(guaji.IsInHalfAuto());
    // The foes vanish instead of dying, and this has to end the half-automatic fight as well.
    for (int id : {5, 6}) scene.DeleteObj(id);
    g.Advance(1);
    EXPECT_TRUE(guaji.IsInAuto());
  }
}

// A hunt for a quest continues with other monsters.
TEST_F(GuajiTest, StopsAfterTheBossThatThePlayerChose) {
  for (int quest : {0, 7}) {
    PutBack(kField);
    AddBoss(5, {104, 80});
    AddMonster(6, {115, 80});
    guaji.MoveToSceneMonster(0, 104, 80, 9, quest);
    g.Advance(3);
    ASSERT_NE(done.find("strike 5,"), std::string::npos) << done;
    SetAttr(5, CREATURE_HP_L, 0);
    done.clear();
    // Longer than the search for another boss. Then the role stops if the player chose the boss,
    // but for a quest goes on to the monster 11 tiles away.
    g.Advance(12);
    EXPECT_EQ(guaji.IsInAuto(), quest != 0);
    EXPECT_EQ(done.find("strike 6,") != std::string::npos, quest != 0);
    // The next round uses the same ids again.
    for (int id : {5, 6}) scene.DeleteObj(id);
  }
}

TEST_F(GuajiTest, FinishesTheFightWithAdjacentMonsters) {
  PutBack(kField);
  AddBoss(5, {104, 80});
  // Next to the boss: from 103, 80 both are one tile away, so it belongs to this fight, unlike the
  // distant monster in the case above.
  AddMonster(6, {104, 81});
  guaji.MoveToSceneMonster(0, 104, 80, 9);
  g.Advance(3);
  SetAttr(5, CREATURE_HP_L, 0);
  done.clear();
  g.Advance(3);
  EXPECT_NE(done.find("strike 6,"), std::string::npos) << done;
}

TEST_F(GuajiTest, FightsPlayersOnlyWithoutMonsters) {
  g.Role(ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  // The player stands nearer than the monster, at 101 against 103, so distance alone would choose
  // him.
  AddRole(9, {101, 80}, {{CREATURE_LEVEL, 100}, {CREATURE_HP_L, 100}});
  AddMonster(5, {103, 80});
  g.Role(CREATURE_LEVEL, 100);
  guaji.SetGuajiType(GuajiType::Auto);
  g.Advance(1.5);
  EXPECT_TRUE(done.starts_with("strike 5,")) << done;
  SCVisibleObjLeave leave;
  leave.obj_id = 5;
  g.Recv(leave);
  done.clear();
  g.Advance(1.5);
  EXPECT_TRUE(done.starts_with("strike 9,")) << done;
}

TEST_F(GuajiTest, AsksTheServerForMonstersWhileNoneIsThere) {
  int asked = 0;
  g.Stub(Misc::SendFindMonster, [&](bool) { ++asked; });
  guaji.SetGuajiType(GuajiType::Auto);
  g.Advance(12);
  // The exact count shows that the requests are spaced out and not sent at every update.
  EXPECT_EQ(asked, 3);
}

// --- against the local server ---

struct AloneTest : testing::Test {
  // Has to stay the first member: `scene` and `player` are initialised after it and refer to what
  // it creates.
  Game g{{"GameMapHelper", "MapLoading", "SettingCtrl", "SettingProtectCtrl", "FightCtrl", "GuajiCtrl",
          "Scene", "SkillCtrl", "BagCtrl", "DropCC", "MiscCC", "Misc2CC"}};
  Scene& scene = *Scene::Instance;
  Player& player;

  explicit AloneTest(int prof = GameEnum::ROLE_PROF_1) : player(g.UseRealm(100, prof)) {}
  // Checks `until` before each step, so it can return early. With 0 seconds nothing happens.
  void Pass(double seconds, const std::function<bool()>& until = nullptr) {
    constexpr double kStep = 0.05;
    for (; seconds > 0 && !(until && until()); seconds -= kStep) g.Advance(kStep);
  }
};

// Walks out of town to a monster of the valley, then kills one after the other and collects the loot.
TEST_F(AloneTest, GoesToTheValleyAndFightsThere) {
  Transfer(player, {1, {100, 170}});
  Pass(0.5);
  GuajiCtrl::Instance->MoveToSceneMonster(2, 98, 24, 1);
  // IsInAuto is false while the role has a way, so this waits for the arrival and not just for the
  // order.
  Pass(30, [&] { return GuajiCtrl::Instance->IsInAuto(); });
  EXPECT_EQ(scene.GetSceneId(), 2);
  ASSERT_TRUE(GuajiCtrl::Instance->IsInAuto());
  // Pairs compare by level first, so a level-up counts as growth even if the experience starts
  // again from a lower value.
  auto grown = [&] { return std::pair(player.attrs[CREATURE_LEVEL], player.attrs[ACTOR_EXP_L]); };
  const auto before = grown();
  const size_t items = player.Get<Bag>().items.size();
  Tile last;
  double stands = 0, longest = 0;
  for (int second = 0; second < 180; ++second) {
    player.SetAttr(CREATURE_HP_L, 10000);  // a death would end auto-battle
    Pass(1);
    // A fight on one spot looks idle, too, so the limit below is a generous 60 seconds in a row.
    const bool is_idle = scene.GetMainRole()->IsStand() && scene.GetMainRole()->GetLogicPos() == last;
    longest = std::max(longest, stands = is_idle ? stands + 1 : 0);
    last = scene.GetMainRole()->GetLogicPos();
  }
  EXPECT_GT(grown(), before);
  EXPECT_GT(player.Get<Bag>().items.size(), items);
  EXPECT_LT(longest, 60);
}

// The server gets several steps at once, rejects them as too fast and puts the role back just before the scene changes.
TEST_F(AloneTest, GoesOnBehindADoorWhenTheLinkIsSlow) {
  Transfer(player, {1, {100, 160}});
  Pass(1);
  GuajiCtrl::Instance->MoveToSceneMonster(2, 98, 24, 1);
  for (int second = 0; second < 40 && !GuajiCtrl::Instance->IsInAuto(); ++second) {
    // Holds the link up for 0.95 of each second, and the rest arrives in a burst. The role may
    // then be put back from the door, for which GoesOnBehind allows 4 tiles.
    g.is_slow = true;
    Pass(0.95);
    g.is_slow = false;
    Pass(0.05);
  }
  EXPECT_TRUE(GuajiCtrl::Instance->IsInAuto()) << scene.GetSceneId();
}

TEST_F(AloneTest, FightsWhereItHasFlownToFight) {
  // Gives the order to fight before it asks for the teleport. OnLeave keeps that order because its
  // way `flies`, then clears the flag, so the role walks the rest.
  Guaji::FlyByIndex(2);
  Pass(20, [&] { return scene.GetSceneId() == 2 && GuajiCtrl::Instance->IsInAuto(); });
  EXPECT_EQ(scene.GetSceneId(), 2);
  EXPECT_TRUE(GuajiCtrl::Instance->IsInAuto());
}

TEST_F(AloneTest, ResumesTheHuntAfterADungeonUnlessTheRoleWasDefeated) {
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  for (bool is_beaten : {false, true}) {
    Transfer(player, {2, {98, 25}});
    Pass(2);
    guaji.SetGuajiType(GuajiType::Auto);
    // Marks the goal as the player's own, and as not yet over. OnLeave resumes only a goal with
    // `until`.
    guaji.ResumeQuestWhen([] { return false; });
    if (is_beaten) {
      // When the beaten role leaves the scene, LeaveOutside saves an empty goal, so the dungeon
      // has nothing to return to.
      player.SetAttr(CREATURE_HP_L, 0);
      Pass(1);
      Revive(player, kTown);
      Pass(2);
    }
    ASSERT_TRUE(EnterDungeon(player, {.id = 52}));
    Pass(2);
    LeaveDungeon(player);
    Pass(2);
    // Either is right: the saved goal has a way back to where the role fought, and IsInAuto is
    // false until it arrives.
    EXPECT_EQ(guaji.IsOnWay() || guaji.IsInAuto(), !is_beaten) << is_beaten;
  }
}

// No monster is in view at the start.
TEST_F(AloneTest, GoesOnToWhereMonstersAre) {
  Transfer(player, {2, {98, 24}});
  Pass(1);
  // A reference, so that the check below sees the new monster. That monster is 36 tiles away, and
  // being hurt or killed both count as found.
  auto& creatures = player.Get<World>().creatures;
  while (!creatures.empty()) player.Get<World>().Remove(player, creatures.front().id);
  player.Get<World>().Add(player, MakeMonster(1, {98, 60}));
  GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
  Pass(40, [&] { return creatures.empty() || creatures.front().hp < creatures.front().max_hp; });
  EXPECT_TRUE(creatures.empty() || creatures.front().hp < creatures.front().max_hp);
}

// The server names the next monster, even if no path leads there.
TEST_F(AloneTest, FightsOnWhereNoWayLeadsToTheNextFoe) {
  constexpr Tile kHere{98, 24};
  Transfer(player, {2, kHere});
  Pass(1);
  for (const GameMath::Offset beside : GameMath::DirOffset)
    HandleGameMapHandler->GetGameMap()->setZoneInfo(kHere.x + beside.x, kHere.y + beside.y, ZONE_TYPE_BLOCK);
  GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
  g.Recv(MiscCmd::kMonster, 1, 98, 60);
  Pass(0.5);
  // GiveUp clears `fights` along with the way, so a failed walk to the named monster must not end
  // like that.
  EXPECT_TRUE(GuajiCtrl::Instance->IsInAuto());
}

TEST_F(AloneTest, TellsWhereItGetsDangerous) {
  Transfer(player, {1, {100, 97}});
  Pass(1);
  // Only a change is announced: the first notice says that the role has left the safe area, the
  // last that it has entered it.
  EXPECT_EQ(g.Notices(), "");
  Transfer(player, {2, {98, 24}});
  Pass(1);
  EXPECT_EQ(g.Notices(), "您已经离开安全区域");
  Transfer(player, {1, {100, 97}});
  Pass(1);
  EXPECT_TRUE(g.Notices().ends_with("您已经进入安全区域")) << g.Notices();
}

struct Mage : AloneTest {
  Mage() : AloneTest(GameEnum::ROLE_PROF_2) {}
};

// Also when the answers of the server come late, so that the global cooldown outlasts the attack.
TEST_F(Mage, FightsFromADistance) {
  World& world = player.Get<World>();
  for (const double latency : {0., 0.4}) {
    Transfer(player, {2, {98, 24}});
    Pass(1);
    while (!world.creatures.empty()) world.Remove(player, world.creatures.front().id);
    Creature stone = MakeMonster(1, {98, 36});
    stone.is_passive = true;
    // Enough to outlive the 60 rounds of half a second, so that the distance is measured against
    // one foe throughout.
    stone.hp = stone.max_hp = 1e9;
    const int64_t id = world.Add(player, stone).id;
    GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
    int nearest = 100;
    for (int i = 0; i < 60; ++i) {
      player.SetAttr(CREATURE_MP, player.attrs[CREATURE_MAX_MP]);
      g.is_slow = latency > 0;
      Pass(latency);
      g.is_slow = false;
      Pass(0.5 - latency);
      // Takes the server's position of the role, which counts for its range, and not the client's.
      nearest = std::min(nearest, Distance(player.Get<Spot>().at, stone.at));
    }
    EXPECT_LT(world.Find(id)->hp, 1e9) << latency;
    // The role starts 12 tiles away. Exactly 7 means that it came that close and no closer.
    EXPECT_EQ(nearest, 7) << latency;
  }
}

TEST_F(Mage, CastsNoShieldWhileItHasThatOfAnotherServer) {
  Transfer(player, {2, {98, 24}});
  Pass(1);
  int shields = 0;
  auto handle = scene.Bind(ObjectEventType::MAIN_ROLE_USE_SKILL,
                           [&](int skill) { shields += skill == SkillApi::SKILL_MOFADUN; });
  scene.GetMainRole()->AddBuff({.buff_type = 54, .buff_group = 112});
  GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
  Pass(10);
  EXPECT_EQ(shields, 0);
  // The handler refers to a local variable, so it has to go before the case returns.
  scene.UnBind(handle);
}

struct Taoist : AloneTest {
  Taoist() : AloneTest(GameEnum::ROLE_PROF_3) {}
};

TEST_F(Taoist, ShieldsAndHealsItselfWhenThatHelps) {
  using namespace SkillApi;
  Transfer(player, {2, {98, 24}});
  Pass(1);
  std::map<int, int> casts;
  auto handle = scene.Bind(ObjectEventType::MAIN_ROLE_USE_SKILL, [&](int skill) { ++casts[skill]; });
  const auto fight = [&](double life) {
    casts.clear();
    for (int second = 0; second < 30; ++second) {
      player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L] * life);
      player.SetAttr(CREATURE_MP, player.attrs[CREATURE_MAX_MP]);
      Pass(1);
    }
  };
  GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
  fight(1);
  EXPECT_EQ(casts[SKILL_SHENGJIA], 1) << "it lasts a minute";
  EXPECT_EQ(casts[SKILL_ZHILIAO], 0);
  EXPECT_EQ(casts[SKILL_ZHAOHUAN], 1);
  fight(0.4);
  EXPECT_GE(casts[SKILL_ZHILIAO], 3);
  // Two rounds of 30 seconds: the shield from the first still holds in the second. Longer rounds
  // would need another cast.
  EXPECT_EQ(casts[SKILL_SHENGJIA], 0);
  EXPECT_GT(casts[SKILL_HUOFU], 0) << "it fights on";
  scene.UnBind(handle);
}

// Some skills push foes away, and a boss steps aside so as not to hide the role.
TEST_F(AloneTest, AFightWithABossStaysWhereItBegan) {
  constexpr Tile kHome{98, 60};
  // Starts on three sides of the boss, as the direction of the blows decides where it would be
  // pushed.
  for (const Tile from : {Tile{98, 57}, {98, 63}, {94, 60}}) {
    Transfer(player, {2, from});
    Pass(1);
    World& world = player.Get<World>();
    while (!world.creatures.empty()) world.Remove(player, world.creatures.front().id);
    Creature boss = MakeBoss(9, kHome);
    boss.hp = boss.max_hp = 1e9;
    const int64_t id = world.Add(player, boss).id;
    GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
    double hp = boss.hp;
    int farthest = 0;
    for (int second = 0; second < 90; ++second) {
      player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
      Pass(1);
      const Creature& now = *world.Find(id);
      // `exchange` stores the new value and returns the one of a second ago, so the boss's life
      // may fall or stay but not rise.
      EXPECT_LE(now.hp, std::exchange(hp, now.hp));
      farthest = std::max(farthest, Distance(now.at, kHome));
    }
    EXPECT_LT(farthest, 6) << from.x << "," << from.y;
    // Otherwise the role would enter the next round still fighting.
    GuajiCtrl::Instance->SetGuajiType(GuajiType::None);
  }
}

}  // namespace
