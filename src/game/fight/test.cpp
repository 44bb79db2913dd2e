/*
 * Checks fights at two levels. FightTest drives the client alone: its tests place creatures by
 * hand, feed in server messages with g.Recv and look at what the client sends and shows. RealFight
 * joins the client to a local realm, which works out damage, deaths, experience and the behaviour
 * of bosses, and its tests compare both sides. Time is moved by hand with g.Advance or g.Pass, so
 * the order of acting, waiting and checking decides what an expectation proves.
 */
#include <algorithm>

#include "core/attribute_type.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/require.h"
#include "core/status.h"
#include "engine/widgets/mosaic.h"
#include "game/fight/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/skill/api.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"
#include "realm/fights.h"
#include "realm/forge.h"
#include "realm/skills.h"
#include "realm/strength.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;

namespace {

// The controller in fights is created after the SceneGame base and before the constructor body,
// and is destroyed before that base. So it is there for each message a test feeds in.
struct FightTest : SceneGame {
  ::Own<Object> fights = Module::Find("FightCtrl")();

  FightTest() {
    g.Role(CREATURE_ATTACK_SPEED, 800);
    g.Role(CREATURE_HP_L, 100);
    // A reach of one tile forces the role to walk up to its target, and skills can be used at any
    // moment. What remains to stop a blow is the state of the role itself.
    g.Stub(SkillApi::GetSkillDisConds, [](int) { return SkillApi::Reach{.isNone = false, .rect_range = 1}; });
    g.Stub(SkillApi::CanUseSkill, [](int, bool) { return SkillApi::Use{.can = true}; });
    g.Advance(0.1);
  }

  // The visible ones.
  static std::vector<XMosaic*> Texts() {
    // Texts that have flown away stay in the render group as hidden children. The filter therefore
    // tells what the player sees, while the number of children tells how many texts were ever
    // made.
    std::vector<XMosaic*> texts;
    for (const auto& node : Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren())
      if (auto* text = dynamic_cast<XMosaic*>(node.get()); text && text->isVisible()) texts.push_back(text);
    return texts;
  }
  // Plays the server's message about a hurt. It carries just the text, so no health attribute is
  // set here.
  void Hurt(int64_t id, int64_t value, int kind) {
    SCFightText text;
    text.obj_id = id;
    text.text_type = kind;
    text.hurt_value = value;
    g.Recv(text);
  }
  // Counts plain blows. Skills go out as message 5, 2 instead, which is why the tests count the
  // two apart.
  int Strikes() const { return g.SentCount(5, 6); }
};

// --- the player's own role ---

TEST_F(FightTest, TheRoleStrikesWithoutWaitingForTheServer) {
  AddMonster(5, {101, 80});
  EXPECT_TRUE(Own().PerformSkill(0, 5, {101, 80}, GameMath::DirRight));
  // Read before any time passes: the request goes out within PerformSkill itself, and holds
  // nothing but the target's id.
  EXPECT_EQ(g.Sent(5, 6), Body(LL(5)));
  g.Advance(0.1);
  EXPECT_TRUE(Own().IsAtk());
  EXPECT_EQ(Own().GetDirNumber(), GameMath::DirRight);
  // Only 0.1 has passed since the first blow, so it is refused. At 1.0 the next one is accepted.
  EXPECT_FALSE(Own().PerformSkill(0, 5, {101, 80})) << "one after the other";
  g.Advance(0.9);
  EXPECT_TRUE(Own().PerformSkill(0, 5, {101, 80}));

  std::vector<int> used;
  auto handle = scene.Bind(ObjectEventType::MAIN_ROLE_USE_SKILL, [&](int skill) { used.push_back(skill); });
  // Lets the second blow end. Otherwise IsAtk() below could be true because of it, and not because
  // of the message.
  g.Advance(1);
  // The server's answer about the own role, id 1. It turns the role and fires the event with the
  // skill's id, but must not play the blow again.
  SCPerformSkill done;
  done.obj_id = 1;
  done.skill_id = 6;
  done.dir = GameMath::DirUp;
  g.Recv(done);
  g.Advance(0.1);
  EXPECT_FALSE(Own().IsAtk()) << "it has struck already";
  EXPECT_EQ(Own().GetDirNumber(), GameMath::DirUp);
  EXPECT_EQ(used, std::vector<int>{6});
  // The handler holds a reference to the local vector, so it has to go before the test returns.
  scene.UnBind(handle);
}

TEST_F(FightTest, ADeadOrParalysedRoleCannotStrike) {
  auto strikes = [&] { return Own().PerformSkill(0, 0, kField); };
  // Each refusal gets a single cause: the buff is taken away before the health drops to 0. The
  // last blow, with a health of 1, shows that neither cause leaves the role blocked.
  Own().AddBuff({.buff_type = BUFF_TYPE::PARALYSIS});
  EXPECT_FALSE(strikes());
  Own().DelAllBuff();
  g.Role(CREATURE_HP_L, 0);
  EXPECT_FALSE(strikes());
  g.Role(CREATURE_HP_L, 1);
  EXPECT_TRUE(strikes());
}

TEST_F(FightTest, ATapOnAnEnemySendsTheRoleToStrikeItUntilItFalls) {
  Monster& monster = AddMonster(5, {106, 80});
  // The event of a tap on the monster. With six tiles between x 100 and 106 and a reach of one,
  // 0.5 is too short to arrive, hence no blow yet.
  Object::Fire(ObjectEventType::BE_SELECT, &monster, "scene");
  g.Advance(0.5);
  EXPECT_EQ(Strikes(), 0) << "it is on its way";
  // The monster moves while the role is still walking, so the role has to correct its path instead
  // of ending at the old tile.
  Move(5, {106, 85});
  g.Advance(4);
  EXPECT_LE(Distance(Own().GetLogicPos(), {106, 85}), 1) << "it follows";
  EXPECT_GE(Strikes(), 2);
  SetAttr(5, CREATURE_HP_L, 0);
  // Taken before time moves on, so that a single blow after the death would make the counts
  // differ.
  const int strikes = Strikes();
  g.Advance(3);
  EXPECT_EQ(Strikes(), strikes);
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto());
}

TEST_F(FightTest, AButtonStrikesTheNearestEnemyAndFightsItToTheEnd) {
  AddMonster(5, {108, 80});
  AddMonster(6, {102, 80});
  // No target is named, so one is chosen by distance. Monster 6 is nearer than monster 5, though
  // it was added later, which rules out a choice by order.
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 7, 0, 0);
  g.Advance(2);
  EXPECT_EQ(g.SentCount(5, 2), 1);
  // The skill, the target's id, the target's tile and the direction. The skill is sent once, and
  // the blows counted below are plain ones that carry the fight on.
  EXPECT_EQ(g.Sent(5, 2), Body(UShort(7), LL(6), UShort(102), UShort(80), UChar(GameMath::DirRight)));
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), scene.GetObjectByObjId(6));
  const int strikes = Strikes();
  g.Advance(4);
  EXPECT_GT(Strikes(), strikes);
  // Monster 5 is still alive at this moment, so the fight must end although there is another enemy
  // to go to.
  SetAttr(6, CREATURE_HP_L, 0);
  g.Advance(4);
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto()) << "the next one is another matter";
}

// He meant the dead monster, not the next one, which stands far away from the corpse.
TEST_F(FightTest, APressAfterTheKillStartsNoOtherFight) {
  AddMonster(5, {102, 80});
  AddMonster(6, {113, 80});
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 7, 0, 0);
  g.Advance(1);
  // The place is what gets compared: a press that took monster 6 as its target would make the role
  // walk off towards x 113.
  const Tile stands = Own().GetLogicPos();
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(0.1);
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 7, 0, 0);
  g.Advance(3);
  EXPECT_EQ(Own().GetLogicPos(), stands);
  AddMonster(7, {101, 82}, {{CREATURE_HP_L, 0}, {ACTOR_EQUIP_WEIGHT, 1}});
  g.Advance(0.5);
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 7, 0, 0);
  g.Advance(3);
  EXPECT_NE(Own().GetLogicPos(), stands);
}

TEST_F(FightTest, ThePlayerCallsTheRoleAway) {
  AddMonster(5, {110, 80});
  Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, 7, 0, 0);
  g.Advance(0.5);
  // The order to walk comes while the role is still on its way to the monster ten tiles off. The
  // pending skill must be dropped with the fight, so no message 5, 2 may follow.
  Own().SetMoveReady(true);
  Own().DoMoveByPos({95, 80});
  g.Advance(4);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{95, 80}));
  EXPECT_EQ(g.SentCount(5, 2), 0);
}

TEST_F(FightTest, EnemiesInTheWayOfAChargeAreRedWhileItsButtonIsHeld) {
  g.Role(ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  // Facing right, the first and the third role stand in the row of the charge, and the second
  // stands one row beside it.
  Role &near = AddRole(5, {102, 80}), &beside = AddRole(6, {102, 81}), &far = AddRole(7, {104, 80});
  Own().SetDirNumber(GameMath::DirRight);
  // Gives one character for each role in the order near, beside, far. "r-r" means that the charge
  // would meet the first and the last.
  auto reds = [&] {
    std::string reds;
    for (const Role* role : {&near, &beside, &far})
      reds += role->GetModel()->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::Main)->getColor() ==
                      Color3B{255, 0, 0}
                  ? 'r'
                  : '-';
    return reds;
  };
  // Event 1 presses the button and event 2 below releases it. The marks must follow the role's
  // direction between the two.
  Own().OnUserTouchSkillCallBack(1, SkillApi::SKILL_CHONGZHUANG);
  g.Advance(0.1);
  EXPECT_EQ(reds(), "r-r");
  Own().SetDirNumber(GameMath::DirUpRight);
  g.Advance(0.1);
  EXPECT_EQ(reds(), "---");
  // Turning back brings the red marks up again first. Without this step the last check would pass
  // even if the release cleared nothing.
  Own().SetDirNumber(GameMath::DirRight);
  g.Advance(0.1);
  Own().OnUserTouchSkillCallBack(2, 0);
  g.Advance(0.1);
  EXPECT_EQ(reds(), "---");
}

TEST_F(FightTest, LastingEffectsShowAgainInTheNextScene) {
  // The same effect added twice is kept once, and the one with a duration of 0 isn't kept at all.
  // That is why the list holds a single entry after each change of scene.
  Own().AddEffect(7, EffectType::Continue, 5000);
  Own().AddEffect(7, EffectType::Continue, 5000);
  Own().AddEffect(8, EffectType::Continue, 0);
  // Goes to another scene and back, so the list must survive being used once to show the effects
  // again.
  for (int scene_id : {2, 1}) {
    g.Recv(ScenePeople::ChangeScene(scene_id, 100, 80));
    g.Advance(0.1);
    EXPECT_TRUE(Own().GetEffectNodeByIdAndType(7, EffectType::Continue));
    EXPECT_EQ(Own().GetVo().effect_list.size(), 1u);
  }
  Own().RemoveEffect(7, EffectType::Continue);
  EXPECT_TRUE(Own().GetVo().effect_list.empty());
}

// --- messages from the server ---

TEST_F(FightTest, OthersStrikeWhenTheServerSaysSo) {
  Role& role = AddRole(5, {95, 80});
  SCPerformSkill skill;
  skill.obj_id = 5;
  skill.skill_id = 3;
  skill.dir = GameMath::DirLeft;
  g.Recv(skill);
  g.Advance(0.1);
  EXPECT_TRUE(role.IsAtk());
  EXPECT_EQ(role.GetDirNumber(), GameMath::DirLeft);
  SCChangeDir turn;
  turn.obj_id = 5;
  turn.dir = 8;  // the role stops at once
  // A new blow gives the role something to do, and the turn follows without any time between. No
  // actions left means that the turn itself stopped it.
  g.Recv(skill);
  g.Recv(turn);
  EXPECT_EQ(role.GetActionCount(), 0);
}

TEST_F(FightTest, NumbersFlyAwayFromTheRoleAndAreUsedAgain) {
  AddMonster(5, {95, 80});
  AddMonster(6, {105, 80});
  // The monsters stand on both sides of the role, since the side decides which way a number flies.
  const Point left = scene.GetObjectByObjId(5)->GetRealPos(), right = scene.GetObjectByObjId(6)->GetRealPos();
  Hurt(5, 1234, 0);
  Hurt(6, 98, 0);
  ASSERT_EQ(Texts().size(), 2u);
  EXPECT_EQ(Texts()[0]->getPictureCount(), 5u) << "-1234";
  // The left number starts at +10 and must be beyond -30 after 0.3, the right one goes from +60 to
  // beyond +100. Each has then moved more than 40 away from the role.
  EXPECT_EQ(Texts()[0]->getPosition().x, left.x + 60 - 50);
  EXPECT_EQ(Texts()[1]->getPosition().x, right.x + 60);
  g.Advance(0.3);
  EXPECT_LT(Texts()[0]->getPosition().x, left.x - 30);
  EXPECT_GT(Texts()[1]->getPosition().x, right.x + 100);
  g.Advance(1);
  EXPECT_TRUE(Texts().empty());
  // Counts the hidden texts too. The same count at the end proves that the later texts took over
  // the old nodes.
  const size_t made = Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren().size();
  Hurt(5, 0, 1001);
  EXPECT_EQ(Texts().at(0)->getPictureCount(), 2u) << "a word and its ground";
  Hurt(6, 20, 186);
  EXPECT_EQ(Texts().size(), 1u) << "an unknown kind";
  // The smallest value has no positive counterpart in 64 bits, so its digits can't be had by
  // simply changing the sign. It is 9223372036854775808 with a minus: 19 digits and a sign.
  Hurt(6, std::numeric_limits<int64_t>::min(), 0);
  EXPECT_EQ(Texts().at(0)->getPictureCount(), 20u) << "a sign and 19 digits";
  EXPECT_EQ(Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren().size(), made);
}

TEST_F(FightTest, FewEffectsPlayAtLowFrameRates) {
  struct Case {
    double fps;
    int on_characters, in_scene;
  };
  for (auto [fps, on_characters, in_scene] : {Case{60, 6, 6}, {50, 3, 4}, {30, 2, 2}}) {
    // Sets the limits from the frame rate. The counter of effects on characters carries over
    // between the cases, so it is reset before the first loop fills it up to the limit.
    FightApi::UpdateMaxPlayEffect(fps);
    FightApi::ResetCharEffectCount();
    int count = 0;
    for (; FightApi::GetIsCanPlayCharEffect(); ++count) FightApi::AddCharEffectCount();
    EXPECT_EQ(count, on_characters);
    std::vector<int64_t> made;
    // This limit looks at the effects that are in the scene, so the loop ends only because objects
    // are really created.
    while (FightApi::GetIsCanPlayEffect(7)) {
      auto vo = std::make_shared<EffectObjVo>();
      vo->effect_id = 7;
      vo->remain_time = 1000;
      made.push_back(scene.CreateObj(vo, SceneObjType::EffectObj)->GetObjId());
    }
    EXPECT_EQ(int(made.size()), in_scene);
    // Effects left behind would use up the limit of the next case.
    for (int64_t id : made) scene.DeleteObj(id);
  }
}

TEST_F(FightTest, KeepsTheBuffsOfOtherRoles) {
  AddRole(5, {95, 80});
  int changes = 0;
  auto handle = scene.Bind(ObjectEventType::OBJ_BUFF_CHANGE, [&](Character*) { ++changes; });
  SCAddBuff add;
  add.obj_id = 5;
  add.buff_type = 3;
  add.buff_group = 1;
  // The message names the moment when the buff ends, not how long it lasts. The check allows a
  // difference of 1 for the clock moving on.
  add.buff_time = NOW_TIME + 30;
  g.Recv(add);
  // A reference to the role's own list, so the check after the deletion sees the change without
  // fetching it again.
  const auto& buffs = scene.GetObj<Role>(5)->GetVo().buff_list;
  ASSERT_EQ(buffs.size(), 1u);
  EXPECT_NEAR(buffs[0].buff_time, NOW_TIME + 30, 1);
  SCDelBuff del;
  del.obj_id = 5;
  del.buff_type = 3;
  del.buff_group = 1;
  g.Recv(del);
  EXPECT_TRUE(buffs.empty());
  // One event for the added buff and one for the removed.
  EXPECT_EQ(changes, 2);
  scene.UnBind(handle);
}

// --- against the local server ---

struct RealFight : testing::Test {
  // The order of these members matters: the game loads the modules, and Scene::Instance is read
  // only after that.
  Game g{{"GameMapHelper", "MapLoading", "FightCtrl", "GuajiCtrl", "Scene", "SkillCtrl"}};
  Scene& scene = *Scene::Instance;
  Player& player = g.UseRealm();

  RealFight() {
    // Puts the player among monsters on map 2. The wait gives the client time to show the new
    // scene before a test picks a target there.
    Transfer(player, {2, {98, 24}});
    g.Pass(0.5);
  }
  // Picks a target the way automatic fighting does, then fires the event of a tap. The cast relies
  // on the choice being a monster.
  Monster* Tap() {
    SceneObj* monster = GuajiCtrl::Instance->SelectAtkTarget();
    Object::Fire(ObjectEventType::BE_SELECT, monster, "scene");
    return static_cast<Monster*>(monster);
  }
};

TEST_F(RealFight, AKillBringsExperienceAndAnotherMonsterComes) {
  const int monsters = scene.GetCount(SceneObjType::Monster);
  const double exp = player.attrs[ACTOR_EXP_L], hp = player.attrs[CREATURE_HP_L];
  // A weak pointer, because the test goes on after the scene has dropped the body, and checks for
  // exactly that.
  Weak<Monster> monster = Tap();
  ASSERT_TRUE(monster);
  bool was_hurt = false;
  g.Pass(30, [&] {
    // Looked at during the whole fight, so a wound counts even if it has healed by the time the
    // monster falls.
    was_hurt |= player.attrs[CREATURE_HP_L] < hp;
    return monster->IsRealDead();
  });
  EXPECT_TRUE(monster->IsRealDead());
  EXPECT_TRUE(was_hurt) << "it struck back";
  EXPECT_GT(player.attrs[ACTOR_EXP_L], exp);
  g.Pass(6);
  EXPECT_FALSE(monster) << "the body has gone";
  g.Pass(6);
  EXPECT_EQ(scene.GetCount(SceneObjType::Monster), monsters);

  // One point short of the next level, so whatever the next kill brings is enough. The level is
  // then read on the client, which shows that the news arrived there.
  player.SetAttr(ACTOR_EXP_L, player.attrs[ACTOR_MAX_EXP_L] - 1);
  const double level = player.attrs[CREATURE_LEVEL];
  Weak<Monster> next = Tap();
  g.Pass(30, [&] { return next->IsRealDead(); });
  EXPECT_EQ(RoleData::Instance->GetRoleLevel(), level + 1);
}

TEST_F(RealFight, TheRoleDiesWhereItStandsAndIsRevived) {
  const double whole = player.attrs[CREATURE_HP_L];
  player.Get<World>().Find(Tap()->GetObjId())->hp = 1e9;  // the monster outlives the role
  // Waits for the first wound before the health is cut to 1. By then the monster is surely
  // fighting, and its next hit is deadly.
  g.Pass(20, [&] { return player.attrs[CREATURE_HP_L] < whole; });
  player.SetAttr(CREATURE_HP_L, 1);
  g.Pass(10, [&] { return scene.GetMainRole()->IsDead(); });
  MainRole& role = *scene.GetMainRole();
  ASSERT_TRUE(role.IsDead());
  // The client's tile must match the realm's, or the role would lie somewhere other than where it
  // died.
  EXPECT_EQ(role.GetLogicPos(), player.Get<Spot>().at);
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto());
  Revive(player, player.Get<Spot>());
  g.Pass(0.5);
  EXPECT_TRUE(scene.GetMainRole()->IsStand());
}

// Attributes in percent, and passive skills of sets.
TEST_F(RealFight, SetsWorkInFights) {
  Creature& foe = *std::ranges::find(player.Get<World>().creatures, EntityType::Monster, &Creature::type);
  Place(player, foe, player.Get<Spot>().at);
  // Neither side may fall while blows are measured: the monster has health to spare, and the
  // player is filled up after every request.
  foe.hp = foe.max_hp = 1e9;
  foe.attack = 2000;
  // A reference into the player's data, so each assignment below counts from the next blow on.
  auto& passives = player.Get<Passives>().of_line["Test"];
  auto hurt = [&] {  // by a blow that isn't critical: the least of many
    double least = 1e9;
    // Twenty blows at 1.2 apart, with the least one kept, as critical ones are larger. A blow that
    // takes nothing is left out, for it would make the least 0.
    for (int i = 0; i < 20; ++i) {
      const double before = foe.hp;
      CSNearAttackReq request;
      request.obj_id = foe.id;
      player.Recv(request.msg_type, request.Encode().Bytes());
      player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
      g.Pass(1.2);
      if (before > foe.hp) least = std::min(least, before - foe.hp);
    }
    return least;
  };
  const double usual = hurt();
  passives = {{.percent = 200}};
  EXPECT_GT(hurt(), 1.5 * usual);
  // The same 200 percent, but this monster isn't a boss, so the damage must fall back below 1.5
  // times the usual.
  passives = {{.percent = 200, .only_bosses = true}};
  EXPECT_LT(hurt(), 1.5 * usual);
  passives.clear();
  for (int type : {GAME_ATTRIBUTE_TYPE::DAMAGE_POWER, GAME_ATTRIBUTE_TYPE::MONSTER_DAMAGE_POWER}) {
    // Each call replaces what the line "Test" gave before, so the two attributes are measured
    // apart and don't add up.
    SetLineAttrs(player, "Test", Value::List({{{"type", type}, {"value", 20000}}}));
    EXPECT_GT(hurt(), 1.5 * usual) << type;
  }

  // Heals half of the maximum at a fall, then not again for 60. The second fall comes within that
  // pause and must be final. The 1 taken off below leaves room for rounding.
  passives = {{.on = Passive::Falls, .heals = 50, .pause = 60}};
  player.SetAttr(CREATURE_HP_L, 1);
  const double most = player.attrs[CREATURE_MAX_HP_L];
  g.Pass(10, [&] { return player.attrs[CREATURE_HP_L] > 1; });
  EXPECT_GE(player.attrs[CREATURE_HP_L], most / 2 - 1) << "it stands up again";
  player.SetAttr(CREATURE_HP_L, 1);
  g.Pass(10, [&] { return player.attrs[CREATURE_HP_L] <= 0; });
  EXPECT_EQ(player.attrs[CREATURE_HP_L], 0) << "but not at once a second time";
}

TEST_F(RealFight, SkillsHaveTheirEffects) {
  auto& creatures = player.Get<World>().creatures;
  Creature& foe = *std::ranges::find(creatures, EntityType::Monster, &Creature::type);
  const int64_t foe_id = foe.id;  // the role's helpers may kill the monster meanwhile
  foe.range = 0;
  // The charge and the push run along one column, so all ten tiles from y 18 to 27 must be free,
  // or an obstacle would cut them short.
  auto is_open = [](int x) {
    for (int y = 18; y < 28; ++y)
      if (!IsFree({2, {x, y}})) return false;
    return true;
  };
  int x = 90;
  while (!is_open(x)) ++x;
  Place(player, foe, {x, 22});
  auto cast = [&](int skill) {
    player.SetAttr(CREATURE_MP, 5000);
    // Both the skill's own pause and the shared one are cleared and mana is refilled, so that
    // casts in quick succession aren't refused.
    player.Get<Skills>().all[skill].cooldown = player.Get<Skills>().cooldown = 0;
    CSUseSkillReq request;
    request.skill_id = skill;
    request.obj_id = foe_id;
    request.dir = GameMath::DirUp;
    player.Recv(request.msg_type, request.Encode().Bytes());
    g.Pass(0.1);
  };
  MainRole& role = *scene.GetMainRole();
  // The monster stands at y 22 and the role at 18, the first tile checked. The role runs to 21,
  // next to where the monster was, and the monster ends at 25.
  player.Get<Spot>().at = {foe.at.x, foe.at.y - 4};
  // A copy, since foe.at itself changes with the push.
  const Tile before = foe.at;
  cast(SkillApi::SKILL_CHONGZHUANG);
  EXPECT_EQ(player.Get<Spot>().at, (Tile{before.x, before.y - 1})) << "it ran there";
  EXPECT_EQ(foe.at, (Tile{before.x, before.y + 3})) << "and pushed it away";

  cast(SkillApi::SKILL_DU);
  // Read after the cast has already had 0.1 to land, so the loss below comes from the poison and
  // not from the first hit.
  const double hp = foe.hp;
  g.Pass(3);
  EXPECT_LT(foe.hp, hp) << "poison goes on";
  EXPECT_EQ(scene.GetObj<Monster>(foe_id)->GetVo().buff_list.size(), 1u) << "and the player sees it";

  cast(SkillApi::SKILL_MOFADUN);
  ASSERT_TRUE(role.HasBuffByType(GAME_ATTRIBUTE_TYPE::REDUCE_DAMAGE_POWER));
  EXPECT_EQ(role.GetVo().buff_list[0].buff_value, 3000) << "of ten thousand";
  // Longer than the shield lasts, so the client must have taken the buff away by then.
  g.Pass(61);
  EXPECT_FALSE(role.HasBuffByType(GAME_ATTRIBUTE_TYPE::REDUCE_DAMAGE_POWER));

  // Starts from a known health: 5900 afterwards means that at least 900 were healed.
  player.SetAttr(CREATURE_HP_L, 5000);
  cast(SkillApi::SKILL_ZHILIAO);
  EXPECT_GE(player.attrs[CREATURE_HP_L], 5900);

  cast(SkillApi::SKILL_ZHAOHUAN);
  const auto monsters = scene.GetMonsterList();
  const auto beast = std::ranges::find_if(monsters, &Monster::IsMainRolePet);
  ASSERT_NE(beast, monsters.end());
  // The summoned beast must not be mistaken for an enemy, so its model is compared with every row.
  // The foe of this loop is such a row and hides the creature of the same name.
  for (const Value& foe : Cfg("StdMonster"))
    EXPECT_NE((*beast)->GetAttr<int>(ENTITY_MODEL_ID), foe["modelid"].Int())
        << foe["name"].Str() << " looks like it";
}

// Many features add monsters without saying how strong they are.
TEST_F(RealFight, MonstersAreAsStrongAsTheirLevel) {
  Creature last;
  for (int level : {1, 50, 100, 200}) {
    // The row gives a name and a level and nothing about strength, so health, attack and
    // experience have to follow from the level. Both creatures below come from this one row.
    Cfg("StdMonster").Set(77, {{"name", "石卫"}, {"level", level}});
    const Creature now = MakeMonster(77, {}), boss = MakeBoss(77, {});
    EXPECT_GT(now.hp, last.hp) << level;
    EXPECT_GT(now.attack, last.attack) << level;
    EXPECT_GT(now.exp, last.exp) << level;
    EXPECT_GT(boss.hp, now.hp);
    EXPECT_TRUE(boss.is_boss);
    last = now;
  }
}

TEST_F(RealFight, HighLevelsTakeTwelveKills) {
  for (int level : {110, 149}) {
    // What a monster of level 100 brings to a role of the given level, after the factor for the
    // difference. Twelve such kills must fill the level, within a tenth of a kill.
    const double exp = GetMonsterStrength(100).exp * GetExpFactor(level, 100);
    EXPECT_NEAR(GetMaxExp(level) / exp, 12, 0.1) << level;
  }
}

TEST_F(RealFight, LevelsCostTheExperienceOfTheTable) {
  EXPECT_EQ(GetMaxExp(100), 1'990'000);
  EXPECT_EQ(GetMaxExp(199), 100'000'000);
  // Neighbouring levels may cost the same, but a higher one must never be cheaper.
  for (int level = 1; level < 224; ++level) EXPECT_LE(GetMaxExp(level), GetMaxExp(level + 1)) << level;
  const double top = double(Cfg("LevelUpExp").Count());
  player.SetAttr(CREATURE_LEVEL, top - 1);
  player.SetAttr(ACTOR_EXP_L, 0);
  // A maximum set by hand keeps the sum independent of the table: 250 gained, 100 spent on the
  // level, 150 left over.
  player.SetAttr(ACTOR_MAX_EXP_L, 100);
  Give(player, {{"type", tagAwardType::qatExp}, {"count", 250}});
  EXPECT_EQ(player.attrs[CREATURE_LEVEL], top);
  EXPECT_EQ(player.attrs[ACTOR_EXP_L], 150);
  // Reaching the new level may have changed the maximum. With 100 again there is more than enough
  // for another level, so only the end of the table can hold it back.
  player.SetAttr(ACTOR_MAX_EXP_L, 100);
  AddExp(player, 100);
  EXPECT_EQ(player.attrs[CREATURE_LEVEL], top) << "the highest level";
}

TEST(Levels, MakeRaisedRolesAsStrongAsNewOnes) {
  // Every measurement has a game and a realm of its own, so the role raised from level 1 leaves
  // nothing behind for the one that begins at 100.
  auto measure = [](int first) {
    Game g;
    Player& player = g.UseRealm(first);
    while (player.attrs[CREATURE_LEVEL] < 100) AddExp(player, int64_t(player.attrs[ACTOR_MAX_EXP_L]));
    // Written straight into the attributes, so Enter() comes after it and before the values are
    // read.
    player.attrs[ACTOR_CIRCLE] = 4;  // as quests lead it there
    player.Enter();
    return std::array{player.attrs[ACTOR_BATTLE_POWER], player.attrs[CREATURE_MAX_HP_L],
                      player.attrs[CREATURE_PHYSICAL_ATTACK_MAX]};
  };
  const auto risen = measure(1), begun = measure(100);
  for (size_t i = 0; i < risen.size(); ++i)
    EXPECT_NEAR(risen[i] / begun[i], 1, 0.01) << risen[i] << " " << begun[i];
}

TEST_F(RealFight, OneKillBringsTwoLevelsAtMost) {
  player.SetAttr(CREATURE_LEVEL, 1);
  player.SetAttr(ACTOR_EXP_L, 0);
  player.SetAttr(ACTOR_MAX_EXP_L, GetMaxExp(1));
  // One point of health makes the blow of 1000 deadly, and the boss's experience would otherwise
  // lift a beginner far. From level 1 the role may reach 3.
  Creature giant = MakeBoss(3, player.Get<Spot>().at);
  giant.hp = 1;
  Strike(player, player.Get<World>().Add(player, giant), 1000);
  EXPECT_EQ(player.attrs[CREATURE_LEVEL], 3);
}

TEST_F(RealFight, AnAttributeRaisesTheExperienceFromKills) {
  player.SetAttr(CREATURE_LEVEL, 50);  // higher levels get more than the monster has
  // Each call starts from 0 and kills a monster worth exactly 1000, so the result is the gain
  // itself. With the attribute at 50 it must be half as much again, 1500.
  auto learn = [&] {
    player.SetAttr(ACTOR_EXP_L, 0);
    Creature foe = MakeMonster(3, player.Get<Spot>().at);
    foe.hp = 1;
    foe.exp = 1000;
    Strike(player, player.Get<World>().Add(player, foe), 1000);
    return player.attrs[ACTOR_EXP_L];
  };
  EXPECT_EQ(learn(), 1000);
  SetLineAttrs(player, "Friendship",
               Value::List({{{"type", GAME_ATTRIBUTE_TYPE::EXP_POWER}, {"value", 50}}}));
  EXPECT_EQ(learn(), 1500);
}

TEST_F(RealFight, LifeFallsWithItsMaximum) {
  const double most = player.attrs[CREATURE_MAX_HP_L];
  SetLineAttrs(player, "Test", Value::List({{{"type", GAME_ATTRIBUTE_TYPE::MAX_HP_ADD}, {"value", 500}}}));
  // Fills the health up to the raised maximum. Once the attribute is gone, the 500 above the old
  // maximum must go too.
  player.SetAttr(CREATURE_HP_L, most + 500);
  SetLineAttrs(player, "Test", {});
  EXPECT_EQ(player.attrs[CREATURE_HP_L], most);
}

// Above or below each other one would hide the other.
TEST_F(RealFight, BossesAndPetsStandBesideTheRole) {
  World& world = player.Get<World>();
  const Tile at = player.Get<Spot>().at;
  // The boss starts on the role's own tile, beside it, straight above or below it, and at an
  // angle. Wherever it comes from, it must end one column to the side.
  for (const Tile from : {at, Tile{at.x + 1, at.y}, {at.x, at.y - 2}, {at.x - 1, at.y + 2}}) {
    Creature boss = MakeBoss(3, from);
    boss.hp = boss.max_hp = 1e9;
    boss.attack = 0;
    // Ids are kept and looked up again after time has passed, instead of holding on to the
    // creatures.
    const int64_t id = world.Add(player, boss).id,
                  pet = world.Add(player, {.type = EntityType::Pet, .at = at, .serves = {.power = 1}}).id;
    player.Get<Fights>().target = id;
    Strike(player, *world.Find(id), 100);
    g.Pass(8);
    const Tile now = world.Find(id)->at;
    EXPECT_EQ(std::abs(now.x - at.x), 1);
    EXPECT_LE(std::abs(now.y - at.y), 1);
    // The pet mirrors the role across the boss: with the role at x 98 and the boss at 99 it stands
    // at 100, with the boss at 97 it stands at 96.
    EXPECT_EQ(world.Find(pet)->at, (Tile{2 * now.x - at.x, now.y})) << "behind the boss";
    // Both leave before the next round, or they would stand in the way of the next pair.
    world.Remove(player, pet);
    world.Remove(player, id);
  }
}

TEST_F(RealFight, TheRoleStepsUpToABoss) {
  // Two columns away, so the role can't hit it from where it stands. The realm keeps its own copy,
  // so boss.hp still holds the health from before the fight.
  Creature boss = MakeBoss(3, {player.Get<Spot>().at.x + 2, player.Get<Spot>().at.y + 1});
  boss.is_passive = true;
  const int64_t id = player.Get<World>().Add(player, boss).id;
  g.Pass(0.1);
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(id), "scene");
  GuajiCtrl::Instance->DoAtkOperate(ATK_SOURCE::PLAYER, 0, 0, 0);
  g.Pass(2);
  EXPECT_LT(player.Get<World>().Find(id)->hp, boss.hp);
  EXPECT_EQ(Distance(player.Get<Spot>().at, player.Get<World>().Find(id)->at), 1);
}

TEST_F(RealFight, ARagingBossOfALowerLevelHurtsLess) {
  const double most = player.attrs[CREATURE_MAX_HP_L];
  Creature boss = MakeBoss(3, {player.Get<Spot>().at.x + 2, player.Get<Spot>().at.y});
  boss.level = int(player.attrs[CREATURE_LEVEL] / 5);
  // Without any reduction, a raging blow would take the whole life of the role. The lower level is
  // what has to soften it.
  boss.attack = most / boss.rage;
  // Already at half its health, so the strike of 1 is enough to set off the rage.
  boss.hp = boss.max_hp / 2;
  Strike(player, player.Get<World>().Add(player, boss), 1);
  player.SetAttr(CREATURE_HP_L, most);
  g.Pass(5, [&] { return player.attrs[CREATURE_HP_L] < most; });
  // In percent of the maximum, to be comparable with kRage.least. It must stay at least a tenth
  // below that.
  const double hurt = (most - player.attrs[CREATURE_HP_L]) / most * 100;
  EXPECT_GT(hurt, 0);
  EXPECT_LT(hurt, kRage.least * 0.9);
}

// The rage warns the player to step back, and a few steps are enough. It ends sooner then.
TEST_F(RealFight, ARagingBossDoesNotFollowARoleThatStepsBack) {
  World& world = player.Get<World>();
  const Tile at = player.Get<Spot>().at, stands{at.x + 1, at.y + 1};
  Creature boss = MakeBoss(3, stands);
  boss.hp = boss.max_hp / 2;
  const int64_t id = world.Add(player, boss).id;
  Strike(player, *world.Find(id), 1);
  g.Pass(1);
  // Moves the role in the realm directly, three tiles off, after 1 of the rage has passed.
  player.Get<Spot>().at.x -= 3;
  // Stepping back halves what is left of the rage. If it lasted 5, then 4 would remain and it
  // would end after 2 more.
  const double life = player.attrs[CREATURE_HP_L], rages = (kRage.lasts - 1) / 2;
  // Stops 0.3 before the expected end, when the boss must still be in its place. The 2 that follow
  // reach well past the end, so by then it must have moved.
  g.Pass(rages - 0.3);
  EXPECT_EQ(world.Find(id)->at, stands);
  EXPECT_GE(player.attrs[CREATURE_HP_L], life);
  g.Pass(2);
  EXPECT_NE(world.Find(id)->at, stands) << "it has calmed down, and fights on";
}

}  // namespace
