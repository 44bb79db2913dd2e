
/*
 * Runs the characters of a scene in a simulated game and checks where they are, which pictures
 * they show and what they ask of other modules. A test puts an object into the scene, gives it
 * orders or server messages, lets time pass and then reads positions, layer names or the calls
 * that its stubs caught. The fixtures build on each other: CharacterTest names the pictures,
 * WalkTest adds a clock and a measure of lost movement, and LagTest adds a server whose messages
 * arrive late. RoleTest and FollowerTest add helpers for dressed roles and for objects that follow
 * the player.
 */
#include <algorithm>

#include "core/fps_sample_util.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/io/files.h"
#include "engine/map/zone.h"
#include "engine/render/image_file.h"
#include "engine/render/renderer.h"
#include "game/fight/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/obj/followers.h"
#include "game/setting/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "game/skill/api.h"
#include "net/role_body.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;
using namespace SceneObjState;

namespace {

// A picture's name holds the look, the action and the direction, so one string checks them
// together. Directions count clockwise from up (0) over right (2) to down (4). Those to the left
// use the pictures of the right, so DirLeft shows up as 2 and DirDownLeft as 3.
struct CharacterTest : SceneGame {
  // The picture of a layer, such as "role_1_run_2".
  static std::string Shown(const SceneObj& obj, int layer) {
    // The cast yields null for a null node and for a node of another class. Both count as nothing
    // shown, just like an invisible sprite.
    auto* sprite = dynamic_cast<AnimateSprite*>(obj.GetModel()->GetLayerNode(GRQ_SCENE_OBJ, layer));
    return sprite && sprite->isVisible() ? sprite->getAnimateName() : "";
  }
  static std::string Body(const SceneObj& obj) { return Shown(obj, InnerLayerType::Main); }
};

// --- orders ---

TEST_F(CharacterTest, WalksFromTileToTileInTheTimeThatItNeeds) {
  // The role goes diagonally first and then to the right, so that the change of direction can be
  // seen in the picture: run_1 becomes run_2.
  Role& role = AddRole(5, {90, 80});
  g.Advance(0.1);
  EXPECT_TRUE(role.IsStand());
  Move(5, {91, 81});
  Move(5, {92, 81});
  g.Advance(0.1);
  EXPECT_TRUE(role.IsMove());
  EXPECT_EQ(Body(role), "role_1_run_1");
  // A diagonal step takes 0.18 s, the same as a straight one. After 0.1 s the role has thus
  // covered 0.1 / 0.18 = 0.56 of the diagonal.
  const double way = (role.GetRealPos() - RenderUnit::LogicToWorld({90, 80})).Length();
  EXPECT_NEAR(way, Config::SCENE_TILE_DIAGONAL * 0.1 / 0.18, 1);
  // Now 0.22 s have passed since the steps came. The first ended at 0.18 s, and the second runs
  // until 0.36 s.
  g.Advance(0.12);
  EXPECT_EQ(role.GetLogicPos(), (Tile{91, 81}));
  EXPECT_EQ(Body(role), "role_1_run_2");
  g.Advance(0.4);
  EXPECT_EQ(role.GetRealPos(), RenderUnit::LogicToWorld({92, 81}));
  EXPECT_EQ(Body(role), "role_1_stand_2");
}

TEST_F(CharacterTest, GoesStraightToTheLastPlaceWhenItLagsBehind) {
  Role& role = AddRole(5, {90, 80});
  g.Advance(0.1);
  for (int x = 91; x <= 95; ++x) Move(5, {x, 80});
  // Ordered behind five steps that need 5 * 0.18 = 0.9 s. The count of actions is already 0 after
  // 0.05 s, so the orders don't stay queued until the walk is over.
  role.DoAttack(0, 0);
  g.Advance(0.05);
  EXPECT_EQ(role.GetActionCount(), 0);
  g.Advance(5 * 0.18 + 0.1);
  EXPECT_EQ(role.GetLogicPos(), (Tile{95, 80}));

  // Five attacks at once, each in another direction. Played one after the other, the first (0)
  // would still run after 0.2 s; direction 4 shows that the earlier ones were skipped.
  for (int dir : {0, 1, 2, 3, 4}) role.DoAttack(0, 0, 0, dir);
  g.Advance(0.2);
  EXPECT_TRUE(role.IsAtk());
  EXPECT_EQ(role.GetDirNumber(), 4) << "without a move the last order counts";
}

TEST_F(CharacterTest, SlowFramesDoNotEndAWalk) {
  constexpr double kSlow = 0.09;
  ASSERT_TRUE(Own().DoMoveByPos({106, 80}));
  // Calls Update() itself to choose the length of the frame. A step of 0.2 s ends inside the third
  // frame, between 0.18 s and 0.27 s, and not on the border of one. The 20 frames last 1.8 s,
  // which is time for nine tiles.
  for (int i = 0; i < 20; ++i) Runner::Instance->Update(Status::NowTime + kSlow, kSlow);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{106, 80}));
  EXPECT_TRUE(Own().IsStand());
}

// Checks that an object moves evenly: in each frame as far as the time has passed, through turns and at any
// frame rate.
struct WalkTest : CharacterTest {
  // `seconds` is the sum of all frames that Watch() has run. Both values go on from one call to
  // the next, so a test that wants a fresh measure sets `lost` to 0 itself.
  double seconds = 0, lost = 0;  // `lost`: time without movement

  // Runs frames until the clock `seconds` reaches `until`, which is a point in time and not a
  // duration. If that point has passed, no frame runs. The last frame may go beyond it by up to 50
  // ms. `step_time` is the time for one tile.
  void Watch(const SceneObj& obj, double step_time, double until) {
    while (seconds < until) {
      // Random lengths from 8 to 50 ms, that is 125 down to 20 frames a second, so that steps end
      // at changing places within a frame.
      const double elapsed = GameMath::Rand(8, 50) / 1000.0;
      const Point before = obj.GetRealPos();
      Runner::Instance->Update(Status::NowTime + elapsed, elapsed);
      seconds += elapsed;
      const Point way = obj.GetRealPos() - before;
      // The larger share of the two axes, because a diagonal step takes as long as a straight one:
      // half a tile right and half a tile up is 0.5 tiles. A frame that holds a turn from right to
      // up comes out too short, which is one reason why the tests allow a little loss.
      const double tiles =
          std::max(std::abs(way.x) / Config::SCENE_TILE_WIDTH, std::abs(way.y) / Config::SCENE_TILE_HEIGHT);
      EXPECT_LT(tiles, elapsed / step_time + 0.01) << "it jumps, after " << seconds;
      // The part of the frame that the movement doesn't account for. With 0.2 s per tile, a frame
      // of 0.05 s that moves 0.1 tiles adds 0.05 - 0.02 = 0.03 s, and a frame at rest adds its
      // whole length.
      lost += elapsed - tiles * step_time;
    }
  }
};

// The watched spans have to end before the walks do, since standing at the goal would count as
// lost time.
TEST_F(WalkTest, ThePlayersRoleGoesEvenlyAndTheViewWithIt) {
  auto view = [] { return Engine::Get<GameScene>().GetViewRect(); };
  g.Advance(0.1);
  ASSERT_TRUE(Own().DoMoveByPos({108, 84}));
  // The place of the role within the view. If it is the same after the walk, the view has moved
  // exactly as far as the role.
  const Point from_corner = Own().GetRealPos() - Point{view().x, view().y};
  Watch(Own(), 0.2, 1.5);
  EXPECT_LT(lost, 0.05) << "but for the frame in which it begins";
  EXPECT_LT((Own().GetRealPos() - Point{view().x, view().y} - from_corner).Length(), 0.01);
  ASSERT_TRUE(Own().DoMoveByPos({100, 80})) << "back in the middle of a step";
  // One more second on the same clock. `lost` still holds the first span, so the limit of 0.05 s
  // is for both walks together.
  Watch(Own(), 0.2, 2.5);
  EXPECT_LT(lost, 0.05);
}

TEST_F(WalkTest, AHeldDirectionLeadsAlongWalls) {
  // A wall right above row 80. The way up and right is closed along it, so the role can only slide
  // to the right, and its row stays 80.
  for (int x = 95; x < 125; ++x) HandleGameMapHandler->GetGameMap()->setZoneInfo(x, 81, ZONE_TYPE_BLOCK);
  g.Advance(0.1);
  while (seconds < 2) {
    // Ordered anew before each frame, as by a held key. The shortest frame is 8 ms, so `seconds +
    // 0.001` makes Watch() run exactly one.
    Own().DoMoveByDir(GameMath::DirUpRight);
    Watch(Own(), 0.2, seconds + 0.001);
  }
  EXPECT_LT(lost, 0.05);
  EXPECT_EQ(Own().GetLogicPos().y, 80);
}

// An edge with a step every three tiles, and at its end a wall as wide as a house.
TEST_F(WalkTest, AHeldJoystickLeadsAlongRaggedEdges) {
  auto block = [](int x, int from, int to) {
    for (int y = from; y < to; ++y) HandleGameMapHandler->GetGameMap()->setZoneInfo(x, y, ZONE_TYPE_BLOCK);
  };
  // The lowest blocked row is 81 up to column 101, 82 from column 102, 83 from 105, 84 from 108
  // and 85 at 111. While up is held, the role has to step aside along each ledge to get on.
  for (int x = 90; x < 112; ++x) block(x, 81 + std::max(x - 99, 0) / 3, 90);
  // Here the edge is level at row 86 for 13 columns, so row 85 is the highest free one and no gap
  // is near. The role has to stop at its first column, 112.
  for (int x = 112; x < 125; ++x) block(x, 86, 90);
  g.Advance(0.1);
  while (seconds < 5) {
    SceneApi::DoMoveByDir(GameMath::DirUp);
    Watch(Own(), 0.2, seconds + 0.001);
  }
  EXPECT_EQ(Own().GetLogicPos(), (Tile{112, 85}));
  // Another second with the same order. A role that looks for a way around at any distance would
  // leave column 112 now.
  while (seconds < 6) {
    SceneApi::DoMoveByDir(GameMath::DirUp);
    Watch(Own(), 0.2, seconds + 0.001);
  }
  EXPECT_EQ(Own().GetLogicPos(), (Tile{112, 85})) << "it walks off along the wall";
}

// The server sends a step every 180 ms, and some arrive late.
TEST_F(WalkTest, OtherRolesMoveEvenlyDespiteLateMessages) {
  Role& role = AddRole(5, {90, 80});
  Watch(role, 0.18, 0.1);
  // Drops the time in which the role stood before its first step.
  lost = 0;
  const double begin = seconds;
  for (int step = 0; step < 40; ++step) {
    // Each message is planned from `begin`, not from the one before, so a delay of up to 60 ms
    // doesn't shift those that follow.
    Watch(role, 0.18, begin + 0.18 * step + GameMath::Rand(0, 60) / 1000.0);
    // Twenty steps to the right until (110, 80), then twenty up until (110, 100), so the turn is
    // part of the measure.
    Move(5, {90 + std::min(step + 1, 20), 80 + std::max(step - 19, 0)});
  }
  EXPECT_LT(lost, 0.2);
}

TEST_F(CharacterTest, APlacedRoleDropsItsMoves) {
  Role& role = AddRole(5, {90, 80});
  for (int x = 91; x <= 93; ++x) Move(5, {x, 80});
  // After 0.25 s the role is in its second step and the third still waits, so there is something
  // to drop.
  g.Advance(0.25);
  SCMomentMove place;
  place.obj_id = 5;
  place.pos_x = 110;
  place.pos_y = 70;
  g.Recv(place);
  g.Advance(0.05);
  EXPECT_TRUE(role.IsStand());
  // Time enough for the two steps that were left, if they had survived the placing.
  g.Advance(0.5);
  EXPECT_EQ(role.GetRealPos(), RenderUnit::LogicToWorld({110, 70}));
}

TEST_F(CharacterTest, WalksToTheNearestReachableTile) {
  // Closes the columns from `from` to `to`, both included, in the rows 70 to 89. The rows beyond
  // stay as they are and leave a way around.
  auto block = [](int from, int to) {
    for (int x = from; x <= to; ++x)
      for (int y = 70; y < 90; ++y) HandleGameMapHandler->GetGameMap()->setZoneInfo(x, y, ZONE_TYPE_BLOCK);
  };
  block(104, 106);
  // Column 105 is the middle of the wall. The free columns 103 and 107 are both two tiles away,
  // and the path ends at 103, in front of the wall.
  ASSERT_TRUE(Own().DoMoveTowards({105, 80})) << "into the wall";
  EXPECT_EQ(Own().GetPathPosList().back(), (Tile{103, 80}));
  ASSERT_TRUE(Own().DoMoveTowards({108, 80})) << "around it";
  EXPECT_EQ(Own().GetPathPosList().back(), (Tile{108, 80}));
  block(108, 112);
  // Opens one tile inside the block 108 to 112. It is free itself but has no free neighbour, so
  // the path ends at 107, the free column between the two walls.
  HandleGameMapHandler->GetGameMap()->setZoneInfo(110, 80, ZONE_TYPE_NONE);
  ASSERT_TRUE(Own().DoMoveTowards({110, 80})) << "into a yard without a door";
  EXPECT_EQ(Own().GetPathPosList().back(), (Tile{107, 80}));
}

TEST_F(CharacterTest, ARoleWithoutSpeedArrivesAtOnce) {
  // With speed 0 no walking time can be derived from the speed. Three tiles at 0.18 s each would
  // take 0.54 s; the role has to be there after 0.3 s.
  Role& role = AddRole(5, {90, 80}, {{CREATURE_MOVE_SPEED, 0}});
  Move(5, {93, 80});
  g.Advance(0.3);
  EXPECT_EQ(role.GetLogicPos(), (Tile{93, 80}));
  EXPECT_TRUE(role.IsStand());
}

// Dead or alive.
TEST_F(CharacterTest, IsPushedBackLookingWhereItCameFrom) {
  for (double hp : {100., 0.}) {
    Monster& monster = AddMonster(5, {90, 80}, {{CREATURE_HP_L, hp}});
    g.Advance(0.1);
    SCObjMoveBack push;
    push.obj_id = 5;
    push.pos_x = 92;
    push.pos_y = 80;
    push.move_speed = 100;
    g.Recv(push);
    // Pushed to the right, it looks left. The direction is set by the message itself, before a
    // frame has run.
    EXPECT_EQ(monster.GetDirNumber(), GameMath::DirLeft);
    g.Advance(0.1);
    EXPECT_EQ(monster.IsDead(), hp == 0);
    EXPECT_GT(monster.GetRealPos().x, RenderUnit::LogicToWorld({90, 80}).x + 60);
    g.Advance(0.2);
    EXPECT_EQ(monster.GetLogicPos(), (Tile{92, 80}));
    // The next round uses the id 5 again, so the object has to go first.
    scene.DeleteObj(5);
  }
}

TEST_F(CharacterTest, DiesAndLivesAgainWithItsHp) {
  Monster& monster = AddMonster(5, {90, 80});
  int deaths = 0;
  // Counts only the death of this monster. The handler refers to local variables, so it is unbound
  // before the test ends.
  auto handle = scene.Bind(ObjectEventType::OBJ_DEAD, [&](Character* dead) { deaths += dead == &monster; });
  g.Advance(0.1);
  SetAttr(5, CREATURE_HP_L, 0);
  // An order to a monster whose HP are already 0. It may neither move the body nor cancel the
  // death: the tile is still (90, 80) two seconds later.
  monster.DoMove({91, 80}, true);
  g.Advance(2);
  EXPECT_TRUE(monster.IsDead());
  EXPECT_EQ(deaths, 1);
  EXPECT_EQ(Body(monster), "monster_1_dead_0");
  EXPECT_EQ(monster.GetLogicPos(), (Tile{90, 80}));
  EXPECT_FALSE(monster.GetNameBoard()->GetRootNode()->isVisible());
  SetAttr(5, CREATURE_HP_L, 5);
  g.Advance(0.1);
  EXPECT_TRUE(monster.IsStand());
  EXPECT_TRUE(monster.GetNameBoard()->GetRootNode()->isVisible());
  scene.UnBind(handle);
}

TEST_F(CharacterTest, TheServerColoursNamesOfMonstersToo) {
  // The name starts white, so the colour found below can come only from the later message.
  Monster& monster = AddMonster(5, {90, 80}, {}, [](SCVisibleObjEnter& boar) { boar.name_color = 0xffffff; });
  g.Advance(0.1);
  SCChangeRoleNameColor change;
  change.obj_id = 5;
  change.name_color = 0xa0ff60;
  g.Recv(change);
  g.Advance(0.1);
  Renderer renderer;
  renderer.Begin(RenderUnit::Instance->GetSize(), 1);
  XNode* board = monster.GetNameBoard()->GetRootNode();
  Affine to_view;
  // Shifts the board so that it is drawn at (300, 300), whatever its place in the world is. Its
  // vertices then tell which colours the text really has.
  to_view.tx = 300 - board->getPosition().x;
  to_view.ty = 300 - board->getPosition().y;
  board->Visit(renderer, to_view, {}, DrawMode::Normal);
  EXPECT_TRUE(std::ranges::any_of(renderer.GetVertices(), [](const Vertex& corner) {
    return corner.color == Color4B(0xa0, 0xff, 0x60);
  }));
}

// HP consists of two attributes: from 2^32 - 10 to 2^32 + 5 is a gain of 15.
TEST_F(CharacterTest, ShowsAGainOfHpOnceAndNoLoss) {
  std::vector<int64_t> gains;
  g.Stub(FightApi::OnChangeHp, [&](float, float, int64_t value, int, bool) { gains.push_back(value); });
  // The high part of the maximum is 2, that is at least 2^33, so the new HP stay below it.
  AddRole(5, {90, 80}, {{CREATURE_HP_L, 4294967286.}, {CREATURE_MAX_HP_H, 2}});
  SCEntityAttrChange change;
  change.obj_id = 5;
  // Both halves come in one message. If the low one were shown alone, the fall from 4294967286 to
  // 5 would look like a huge loss. The stub gets a gain as a negative number, hence -15.
  change.attr_list = {{UChar(CREATURE_HP_L), 5}, {UChar(CREATURE_HP_H), 1}};
  g.Recv(change);
  g.Advance(0.1);
  EXPECT_EQ(gains, std::vector<int64_t>{-15});
  // The same 15 points back down. The list keeps its one entry, because a loss isn't reported this
  // way.
  change.attr_list = {{UChar(CREATURE_HP_L), 4294967286.}, {UChar(CREATURE_HP_H), 0}};
  g.Recv(change);
  g.Advance(0.1);
  EXPECT_EQ(gains.size(), 1u);
}

TEST_F(CharacterTest, AttacksForAsLongAsTheSkillTakes) {
  // Only skill 17 has a time of its own. For the plain attack below the stub returns 0, and the
  // attack lasts for the time in the role's attribute.
  g.Stub(SkillApi::GetSkillActionTime, [](int skill) { return skill == 17 ? 0.5 : 0; });
  g.Stub(SkillApi::GetSkillLvCfg, [](int, int) {
    return Value{{"actions", Value::List({{{"act", 3}, {"effect", 10000}}})}};
  });
  g.Stub(FightApi::GetIsCanPlayCharEffect, true);
  Role& role = AddRole(5, {90, 80}, {{ACTOR_WEAPON_APPEARANCE, 2}});
  g.Advance(0.1);
  // Action 3 of the stub becomes "atk3" in the picture. The effect is numbered by its base and the
  // direction of the picture: 10000 + 2, since left is right mirrored.
  role.DoAttack(17, 1, 0, GameMath::DirLeft);
  g.Advance(0.1);
  EXPECT_TRUE(role.IsAtk());
  EXPECT_EQ(Body(role), "role_90010_atk3_2") << "a pose that shows the weapon itself";
  EXPECT_EQ(Shown(role, InnerLayerType::WuqiUp), "");
  EXPECT_EQ(Shown(role, InnerLayerType::AttackEffect), "effect_10002") << "mirrored";
  // 0.6 s since the order, so the 0.5 s of the skill are over.
  g.Advance(0.5);
  EXPECT_TRUE(role.IsStand());
  role.DoAttack(0, 0);
  g.Advance(0.1);
  EXPECT_EQ(Body(role), "role_1_atk1_2");
  EXPECT_EQ(Shown(role, InnerLayerType::WuqiUp), "wuqi_2_atk1_2");
  g.Advance(0.6);
  EXPECT_TRUE(role.IsAtk()) << "800 ms, as its attribute says";
}

// --- effects, buffs, speech ---

TEST_F(CharacterTest, EffectsEndByThemselvesUnlessTheyLast) {
  int playing = 0;
  // The two stubs keep a balance of starts and ends. It has to come back to 0, also when the
  // object is deleted while effects play.
  g.Stub(FightApi::AddCharEffectCount, [&] { ++playing; });
  g.Stub(FightApi::DelCharEffectCount, [&] { --playing; });
  Role& role = AddRole(5, {90, 80});
  using enum EffectType;
  // The second call with the same id and type replaces the first. The same id as FootContinue is
  // an effect of its own, and with the burst there are three.
  role.AddEffect(7, Continue, 5000);
  role.AddEffect(7, Continue, 5000);
  role.AddEffect(7, FootContinue, 0);
  role.AddEffect(8, Explode);
  EXPECT_EQ(playing, 3) << "one took the place of another";
  // A weak reference, because the sprite is destroyed during the test. It turns false when that
  // happens.
  Weak<AnimateSprite> burst = role.GetEffectNodeByIdAndType(8, Explode);
  // Takes the burst out of the count at once, while its sprite stays in the scene until its
  // animation is over.
  role.RemoveEffect(8, Explode);
  EXPECT_EQ(playing, 2);
  EXPECT_TRUE(burst->getParent()) << "a burst plays to its end";
  // Long enough for the burst and the foot effect to end, but shorter than the 5000 ms of the
  // first effect, which is the one left.
  g.Advance(3);
  EXPECT_FALSE(burst);
  EXPECT_EQ(playing, 1);
  EXPECT_TRUE(role.GetEffectNodeByIdAndType(7, Continue));
  scene.DeleteObj(5);
  EXPECT_EQ(playing, 0);
}

TEST_F(CharacterTest, HoldsOneBuffOfATypeAndGroup) {
  Role& role = AddRole(5, {90, 80});
  role.AddBuff({.buff_type = 1, .buff_group = 1, .buff_value = 3});
  // Type and group together are the key. The same pair replaces the entry, so its value is 4, and
  // another group of the same type is a second entry.
  role.AddBuff({.buff_type = 1, .buff_group = 1, .buff_value = 4});
  role.AddBuff({.buff_type = 1, .buff_group = BUFF_GROUP::HIDE});
  EXPECT_EQ(role.GetVo().buff_list.size(), 2u);
  EXPECT_EQ(role.GetVo().buff_list[0].buff_value, 4);
  EXPECT_EQ(role.GetModel()->GetOpacity(), 127) << "hidden by magic";
  // An update takes over the time but not the value: 9 arrives, while the 5 is ignored and the 4
  // stays.
  role.UpdateBuff({.buff_type = 1, .buff_group = 1, .buff_time = 9, .buff_value = 5});
  EXPECT_EQ(role.GetVo().buff_list[0].buff_time, 9);
  EXPECT_EQ(role.GetVo().buff_list[0].buff_value, 4);
  // Removes one pair of type and group, and with it the half transparency. DelBuffByType() below
  // takes the rest of the type, whatever the group.
  role.DelBuff(1, BUFF_GROUP::HIDE);
  EXPECT_EQ(role.GetModel()->GetOpacity(), 255);
  role.DelBuffByType(1);
  EXPECT_FALSE(role.HasBuffByType(1));
}

TEST_F(CharacterTest, ThePlayersHeroSaysOneThingAtATime) {
  Monster& hero = AddMonster(5, {90, 80}, {}, [](SCVisibleObjEnter& msg) {
    msg.entity_type = int(EntityType::Hero);
    // The player's own role has the id 1, which makes this the player's hero.
    msg.owner_obj_id = 1;
  });
  // True if any bubble is shown, without a look at its text. The nodes hang two levels below the
  // group of fight texts.
  auto bubble = [&] {
    for (auto& node : Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren())
      for (auto& child : node->getChildren())
        if (child->isShown()) return true;
    return false;
  };
  hero.CreateTalkData({.content = "杀！", .time = 1});
  hero.CreateTalkData({.content = "走！"});
  g.Advance(0.9);
  EXPECT_TRUE(bubble());
  // 1.1 s in all, beyond the one second of the first text. The second text is in the list by now
  // but isn't shown.
  g.Advance(0.2);
  EXPECT_FALSE(bubble()) << "the next one waits until there is more to say";
  hero.CreateTalkData({.content = "..."});
  g.Advance(0.1);
  EXPECT_TRUE(bubble());
}

TEST_F(CharacterTest, IsHalfTransparentBehindTallObjects) {
  // One value carries both facts about the tile: the kind of zone and, by the added delta, that
  // something tall covers it. The role therefore has to be half transparent and in a safe area at
  // once.
  HandleGameMapHandler->GetGameMap()->setZoneInfo(91, 80, ZONE_TYPE_SAFE + ZoneType::ShadowDelta);
  Role& role = AddRole(5, {90, 80});
  Move(5, {91, 80});
  g.Advance(0.4);
  EXPECT_EQ(role.GetModel()->GetOpacity(), 127);
  EXPECT_TRUE(role.IsInSafeArea());
  Move(5, {92, 80});
  g.Advance(0.4);
  EXPECT_EQ(role.GetModel()->GetOpacity(), 255);
}

TEST_F(CharacterTest, AGreyTintDrainsAllColour) {
  // The three colour channels are equal here, which selects the grey drawing mode. The later
  // 0xffff0000 has different ones and gives a normal red tint.
  Monster& monster = AddMonster(5, {90, 80}, {{CREATURE_COLOR, 0xff808080}});
  g.Advance(0.1);
  XNode* body = monster.GetModel()->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::Main);
  EXPECT_EQ(body->getDrawMode(), DrawMode::Grey);
  EXPECT_EQ(body->getColor(), (Color3B{128, 128, 128}));
  // A layer that is added after the tint has to take over the grey too, or the parts of one body
  // would differ.
  monster.GetModel()->ChangeLayerResFrameAnim(
      {.layer = InnerLayerType::WuqiUp, .anim = ResPath::GetWuqiAnimPath(5, "stand", 2)});
  EXPECT_EQ(monster.GetModel()->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::WuqiUp)->getDrawMode(),
            DrawMode::Grey);
  SetAttr(5, CREATURE_COLOR, 0xffff0000);
  EXPECT_EQ(body->getDrawMode(), DrawMode::Normal);
  EXPECT_EQ(body->getColor(), (Color3B{255, 0, 0}));
}

// --- players ---

struct RoleTest : CharacterTest {
  // Joins the names of the shown layers, each with a space after it, so an expected string ends
  // with a space as well. The order is that of the list here, in which the Down layers come before
  // the body and the Up layers after it. A name's place thus tells on which side of the body a
  // part lies.
  static std::string Looks(const SceneObj& obj) {
    std::string looks;
    for (int layer : {InnerLayerType::BuffEffectDown, InnerLayerType::Mount, InnerLayerType::ChibangDown,
                      InnerLayerType::WuqiDown, InnerLayerType::Main, InnerLayerType::WuqiUp,
                      InnerLayerType::ChibangUp, InnerLayerType::DouLi})
      if (const std::string shown = Shown(obj, layer); !shown.empty()) looks += shown + " ";
    return looks;
  }
};

TEST_F(RoleTest, ShowsThePartsThatFitItsAction) {
  struct Case {
    std::map<int, double> attrs;
    int dir;
    Name action;
    std::string looks;
  };
  const std::map<int, double> armed{{ACTOR_WEAPON_APPEARANCE, 5}, {ACTOR_WING_APPEARANCE, 6}};
  // insert() keeps a key that is already there, so the values of a case win over those of `armed`.
  auto with = [&](std::map<int, double> more) {
    more.insert(armed.begin(), armed.end());
    return more;
  };
  using namespace GameMath;
  int64_t id = 10;
  // The wings and the weapon change sides with direction and action: looking up, the weapon is
  // behind the body and the wings are in front. A mount may replace the whole picture, as 3 does,
  // or be a layer of its own, as 40 is. Digging shows the attack pose with weapon 20 instead of 5,
  // although the action is Stand.
  for (const Case& c : std::vector<Case>{
           {armed, DirRight, Stand, "role_1_stand_2 wuqi_5_stand_2 chibang_6_stand_2 "},
           {armed, DirLeft, Atk, "chibang_6_atk1_2 role_1_atk1_2 wuqi_5_atk1_2 "},
           {armed, DirUp, Stand, "wuqi_5_stand_0 role_1_stand_0 chibang_6_stand_0 "},
           {with({{ACTOR_ZHENFA_APPEARANCE, 2}, {ACTOR_HOOP_APPEARANCE, 3}}), DirDown, Stand,
            "fazhen_2 chibang_6_stand_4 role_1_stand_4 wuqi_5_stand_4 hoop_3 "},
           // Drawn together with its mount, and on foot in a fight.
           {with({{ACTOR_MOUNT_APPEARANCE, 3}}), DirDown, Stand, "role_90060_stand_4 "},
           {with({{ACTOR_MOUNT_APPEARANCE, 3}, {ENTITY_MODEL_ID, 3 * kClassLooks + 9}}), DirDown, Stand,
            "role_390060_stand_4 "},  // in the role's clothes
           {with({{ACTOR_MOUNT_APPEARANCE, 3}}), DirDown, Atk,
            "chibang_6_atk1_4 role_1_atk1_4 wuqi_5_atk1_4 "},
           {with({{ACTOR_MOUNT_APPEARANCE, 40}}), DirLeft, Stand, "horse_40_stand_2 role_1_stand_2 "},
           // Standing on the mount.
           {with({{ACTOR_MOUNT_APPEARANCE, 1500}}), DirDown, SceneObjState::Run,
            "horse_1500 chibang_6_stand_4 role_1_stand_4 wuqi_5_stand_4 "},
           {with({{ACTOR_MOUNT_APPEARANCE, 2500}}), DirDown, SceneObjState::Run,
            "horse_2500_stand_4 chibang_6_stand_4 role_1_stand_4 wuqi_5_stand_4 "},
           {with({{ACTOR_MONSTER_ID, 8}}), DirDown, SceneObjState::Run, "monster_8_move_4 "},
           {with({{CREATURE_STATE, 1 << int(EntityState::StateDig)}}), DirDown, Stand,
            "chibang_6_atk1_4 role_1_atk1_4 wuqi_20_atk1_4 "}}) {
    auto attrs = c.attrs;
    attrs[ENTITY_DIR] = c.dir;
    // A new role with a new id for each case. The first is 11, which tells the case when a check
    // fails.
    Role& role = AddRole(++id, {90, 80}, attrs);
    g.Advance(0.05);
    // One tile down, in line with the direction of the cases that run, so the step doesn't turn
    // the role.
    const Tile next{90, 79};
    if (c.action == SceneObjState::Run) role.DoMove(next);
    if (c.action == Atk) role.DoAttack(0, 0);
    // Less than the 0.18 s of a step, so the role is still on its way when its looks are read.
    g.Advance(0.07);
    EXPECT_EQ(Looks(role), c.looks) << id;
    scene.DeleteObj(id);
  }
}

// A sheet has riders in its own clothes, for all professions.
TEST_F(RoleTest, ASheetReplacesThePaintedRider) {
  const std::string sheet = UtilEx::getDataPath() + "res/role/90060/stand_4";
  // The files are written and their folder is added to the search paths before the role appears.
  // Without the sheet the same model shows "role_390060_stand_4", as in the test above.
  WritePng(sheet + ".png", {1, 1, {9, 9, 9, 255}});
  UtilEx::writeText(sheet + ".sheet", "role_90060_stand_4_0 0 0 1 1");
  Engine::Get<FileUtils>().setSearchPaths({MERGED_DATA "/", UtilEx::getDataPath()});
  const Role& role = AddRole(5, {90, 80},
                             {{ACTOR_MOUNT_APPEARANCE, 3},
                              {ACTOR_PROF, 2},
                              {ENTITY_MODEL_ID, 3 * kClassLooks + 9},
                              {ENTITY_DIR, GameMath::DirDown}});
  g.Advance(0.1);
  EXPECT_EQ(Body(role), "role_90060_stand_4");
}

// A role that appears at an extremely low frame rate is plain at first.
TEST_F(RoleTest, IsPlainOnlyWhileFramesTakeSeconds) {
  auto fps = [](double fps) {
    // The value has to be set before the notification, which makes the listeners read it.
    FpsSampleUtil::Instance->test_fps = fps;
    FpsSampleUtil::Instance->FpsNotify();
  };
  fps(0.5);
  Role& role = AddRole(5, {90, 80});
  g.Advance(0.1);
  EXPECT_EQ(Body(role), "role_10007_stand_4");
  // The role changes with the notification itself; no frame runs between this and the check.
  fps(20);
  EXPECT_EQ(Body(role), "role_1_stand_4");
}

TEST_F(RoleTest, AnAttackEndsItsDigging) {
  Role& role = AddRole(5, {90, 80}, {{CREATURE_STATE, 1 << int(EntityState::StateDig)}});
  g.Advance(0.1);
  EXPECT_EQ(Looks(role), "role_1_atk1_4 wuqi_20_atk1_4 ");
  role.DoAttack(0, 0);
  g.Advance(0.1);
  // The digging ends on the server while the attack still runs. The role must not fall back into
  // the digging pose afterwards, nor keep the tool in its hand.
  SetAttr(5, CREATURE_STATE, 0);
  g.Advance(3);
  EXPECT_EQ(Looks(role), "role_1_stand_4 ");
}

TEST_F(RoleTest, ChangesWithItsAttributes) {
  Role& role = AddRole(5, {90, 80}, {{CREATURE_LEVEL, 10}, {ACTOR_WING_APPEARANCE, 6}});
  g.Advance(0.1);
  const float name_height = role.GetNameBoard()->GetRootNode()->getPosition().y;
  SetAttr(5, ACTOR_MOUNT_APPEARANCE, 1500);
  // This mount lifts the name by 50, and the change is there without another frame.
  EXPECT_EQ(role.GetNameBoard()->GetRootNode()->getPosition().y, name_height + 50);
  role.DoAttack(0, 0);
  g.Advance(0.1);
  EXPECT_EQ(role.GetNameBoard()->GetRootNode()->getPosition().y, name_height) << "it fights on foot";
  // Lets the attack end before the mount is taken away.
  g.Advance(3);
  SetAttr(5, ACTOR_MOUNT_APPEARANCE, 0);
  SetAttr(5, ACTOR_MONSTER_ID, 8);
  EXPECT_EQ(Looks(role), "monster_8_stand_4 ");
  SetAttr(5, ACTOR_MONSTER_ID, 0);
  EXPECT_EQ(Looks(role), "chibang_6_stand_4 role_1_stand_4 ");
  EXPECT_EQ(role.GetNameBoard()->GetRootNode()->getPosition().y, name_height);
  // The first call takes the wings away, the second puts plain pictures in place of the body and
  // the weapon.
  role.SetIsPingbiChibang(true);
  role.SetIsDefaultDisplay(true);
  EXPECT_EQ(Looks(role), "role_10007_stand_4 wuqi_10001_stand_4 ");

  // The same level as before. Only a rise, from 10 to 11, plays the effect.
  SetAttr(5, CREATURE_LEVEL, 10);
  EXPECT_EQ(Shown(role, InnerLayerType::UpLevel), "");
  SetAttr(5, CREATURE_LEVEL, 11);
  EXPECT_EQ(Shown(role, InnerLayerType::UpLevel), "othereff_5");
}

// A short auto-battle shows no mark.
TEST_F(RoleTest, AMarkTurnsOverARoleInAutoBattle) {
  Role& role = AddRole(5, {90, 80});
  auto mark = [&] { return role.GetEffectNodeByIdAndType(2, EffectType::Continue); };
  SetAttr(5, ACTOR_GUAJI_STATE, 1);
  g.Advance(0.5);
  // Switched off after 0.5 s, before the mark was due. The next second goes beyond the time at
  // which it would have come, so a mark that was only delayed would be seen.
  SetAttr(5, ACTOR_GUAJI_STATE, 0);
  g.Advance(1);
  EXPECT_FALSE(mark());
  SetAttr(5, ACTOR_GUAJI_STATE, 1);
  g.Advance(1.1);
  EXPECT_TRUE(mark());
  SetAttr(5, ACTOR_GUAJI_STATE, 0);
  EXPECT_FALSE(mark());
}

TEST_F(RoleTest, LeavesFootprintsNowAndThen) {
  // The group holds other nodes too, so the test compares with the number before the walk.
  auto count = [] { return Engine::Get<GameScene>().getRenderGroup(GRQ_SHADOW)->getChildren().size(); };
  Role& role = AddRole(5, {90, 80}, {{ACTOR_FOOT_APPEARANCE, 3}, {CREATURE_MOVE_SPEED, 90}});
  g.Advance(0.1);
  const size_t before = count();
  for (int x = 91; x <= 93; ++x) Move(5, {x, 80});
  // Three tiles in 0.35 s leave a single print, so the prints are limited by time and not by
  // tiles. The step after a pause of 0.3 s leaves the second one, while the first is still there.
  g.Advance(0.35);
  EXPECT_EQ(role.GetLogicPos().x, 93);
  EXPECT_EQ(count(), before + 1);
  g.Advance(0.3);
  Move(5, {94, 80});
  g.Advance(0.2);
  EXPECT_EQ(count(), before + 2);
  g.Advance(3);
  EXPECT_EQ(count(), before) << "they fade";
}

// --- monsters, NPCs ---

TEST_F(CharacterTest, MonstersAreOfManyKinds) {
  // The lambda counts the ids itself, hence `mutable`. Without further values a monster has no
  // owner, and its guild is -1.
  auto add = [&, id = 10](EntityType type, int monster_id, int64_t owner = 0, int64_t guild = -1) mutable {
    return &AddMonster(++id, {90, 80}, {}, [=](SCVisibleObjEnter& msg) {
      msg.entity_type = int(type);
      msg.monster_id = monster_id;
      msg.owner_obj_id = owner;
      msg.belongGuildID = guild;
    });
  };
  // The player's guild, which tells the two banners apart: 9 is the player's own, 8 is not.
  g.Role(ACTOR_GUILD_ID, 9);
  const auto *boar = add(EntityType::Monster, 7), *pet = add(EntityType::Pet, 0, 1),
             *others_hero = add(EntityType::Hero, 0, 3), *cart = add(EntityType::Monster, 450, 1),
             *banner = add(EntityType::Monster, 471, 0, 9),
             *enemy_banner = add(EntityType::Monster, 443, 0, 8);
  EXPECT_TRUE(boar->CanClick() && cart->CanClick() && enemy_banner->CanClick());
  EXPECT_FALSE(pet->CanClick() || others_hero->CanClick() || banner->CanClick());
  EXPECT_TRUE(pet->IsMainRoleRetinue() && cart->IsMainRoleBiaoche() && banner->IsOurFlag());
  EXPECT_FALSE(others_hero->IsMainRoleHero() || boar->IsFlag() || enemy_banner->IsOurFlag());
  EXPECT_EQ(GameVoManager::Instance->GetMainRoleVo()->pet_obj_id, pet->GetObjId());
}

TEST_F(RoleTest, SomeMonstersLookLikePlayers) {
  Monster& bandit = AddMonster(
      5, {90, 80},
      {{ACTOR_WEAPON_APPEARANCE, 5}, {ACTOR_WING_APPEARANCE, 6}, {ENTITY_DIR, GameMath::DirDownLeft}},
      [](SCVisibleObjEnter& msg) { msg.monster_race = int(EntityType::Humanoid); });
  // With this race the monster is drawn as a role, with weapon and wings from the same attributes.
  // A dead one shows the body alone.
  g.Advance(0.1);
  EXPECT_EQ(Looks(bandit), "chibang_6_stand_3 role_1_stand_3 wuqi_5_stand_3 ");
  bandit.DoAttack(0, 0);
  // Beyond the 0.8 s of an attack. The monster then waits, which is a state other than standing.
  g.Advance(0.9);
  EXPECT_TRUE(bandit.IsWait());
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(0.5);
  EXPECT_EQ(Looks(bandit), "role_1_dead_0 ");
}

TEST_F(CharacterTest, AnNpcShowsTheStateOfItsQuest) {
  SCVisibleObjEnter msg;
  msg.entity_type = int(EntityType::Npc);
  msg.obj_id = 5;
  msg.all_name = "药店老板";
  msg.npc_id = 77;
  msg.npc_type = 2;
  msg.task_state = GameEnum::TASK_STATUS_CAN_ACCEPT;
  msg.attr.Set(ENTITY_MODEL_ID, 3);
  std::pair<int64_t, std::string> talk;
  g.Stub(Quest::SendNpcTalkReq, [&](int64_t id, const std::string& function) { talk = {id, function}; });
  const Tile here = scene.GetMainRole()->GetServerPos();
  // The walk is ordered before the NPC is in the scene, and to the tile where the player already
  // stands. The talk has to start when the NPC appears, and it is asked for with the object id 5,
  // not with the NPC id 77.
  GuajiCtrl::Instance->MoveToSceneNPC(0, here.x, here.y, 77);
  g.Recv(msg);
  g.Advance(0.1);
  EXPECT_EQ(talk.first, 5) << "the player came for it";
  Npc& npc = *scene.GetNpcByNpcId(77);
  EXPECT_EQ(Body(npc), "npc_3_stand_2");
  EXPECT_EQ(Shown(npc, InnerLayerType::TaskMark), "othereff_7");
  SCNpcTaskState state;
  state.obj_id = 5;
  state.task_state = GameEnum::TASK_STATUS_COMMIT;
  g.Recv(state);
  EXPECT_EQ(Shown(npc, InnerLayerType::TaskMark), "othereff_6");
  XNode* mark = npc.GetModel()->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::TaskMark);
  EXPECT_EQ(mark->getPosition().y, npc.GetFixedHeight() + 140);
  // State 0 means that there is nothing to show, so the mark has to go.
  state.task_state = 0;
  g.Recv(state);
  EXPECT_EQ(Shown(npc, InnerLayerType::TaskMark), "");
}

// --- latency and refused steps ---

// Each message takes 300 ms to the server or back.
struct LagTest : WalkTest {
  struct Message {
    double arrives;
    std::function<void()> deliver;
  };
  // Messages of both directions. It stands before `player`, whose callback fills it, because
  // members are built in this order and destroyed in the reverse one.
  std::vector<Message> on_the_way;
  Player player{[this](int type, const ::Body& body) {
    // The lambda copies the type and the body, since it runs 0.3 s later, when the arguments are
    // gone.
    on_the_way.push_back(
        {Status::NowTime + 0.3, [=, this] { g.net.on_recv(type, g.net.net_id, body.Bytes()); }});
  }};

  LagTest() {
    player.Enter();
    // Longer than the 0.3 s of a message, so what the server sends on entering has arrived before
    // the speed is set.
    Play(0.4);
    g.Role(CREATURE_MOVE_SPEED, 200);
  }
  // Plays `time` seconds. A round calls `each_frame`, runs one frame through Watch(), which also
  // checks that the role doesn't jump, and then moves the messages on. An answer needs at least
  // 0.6 s: 0.3 s there and 0.3 s back.
  void Play(double time, const std::function<void()>& each_frame = nullptr) {
    for (const double end = seconds + time; seconds < end;) {
      if (each_frame) each_frame();
      Watch(Own(), 0.2, seconds + 0.001);
      // Takes the list and leaves an empty one, so that a message is sent on once.
      for (auto& [type, body] : std::exchange(g.net.sent, {}))
        on_the_way.push_back({Status::NowTime + 0.3, [=, this] { player.Recv(type, body); }});
      // Goes by index and asks for the size each time, because a delivery can append an answer.
      // Such an answer is due 0.3 s later and is passed over here. Erasing keeps the order of the
      // rest.
      for (size_t i = 0; i < on_the_way.size();) {
        if (on_the_way[i].arrives > Status::NowTime) {
          ++i;
        } else {
          on_the_way[i].deliver();
          on_the_way.erase(on_the_way.begin() + int(i));
        }
      }
    }
  }
};

TEST_F(LagTest, AHeldDirectionLeadsOnWithoutAStop) {
  const Tile from = Own().GetLogicPos();
  lost = 0;
  Play(2, [&] { Own().DoMoveByDir(GameMath::DirDown); });
  EXPECT_LT(lost, 0.1);
  // `lost` isn't set back, so 0.1 s is the limit for all three seconds. At 0.2 s per tile the role
  // goes three tiles before an answer can arrive, so it must not wait for one.
  Play(1, [&] { Own().DoMoveByDir(GameMath::DirRight); });
  EXPECT_LT(lost, 0.1);
  Own().StopMove();
  Play(1);
  EXPECT_TRUE(Own().IsStand());
  EXPECT_EQ(g.Logged().find("Be Reset"), std::string::npos);
  // One second to the right at 0.2 s per tile is five tiles, with one more or less for the step in
  // progress.
  EXPECT_NEAR(Own().GetLogicPos().x - from.x, 5, 1);
}

TEST_F(LagTest, ARefusedStepIsTriedOnce) {
  Tile wall = Own().GetLogicPos();
  while (!GameMapHelper::IsBlock(wall.x, wall.y)) ++wall.y;
  const Tile before{wall.x, wall.y - 1};
  Own().DoMoveByPos(before);
  Play(3);
  // Opens the wall in the client's map. The role now takes the step up, and the server refuses it.
  HandleGameMapHandler->GetGameMap()->setZoneInfo(wall.x, wall.y, ZONE_TYPE_NONE);
  // The result isn't used: the call is there so that the log read below holds only what comes
  // after it.
  g.Logged();
  Play(3, [&] { Own().DoMoveByDir(GameMath::DirUp); });
  EXPECT_EQ(Own().GetRealPos(), RenderUnit::LogicToWorld(before));
  const std::string log = g.Logged();
  EXPECT_NE(log.find("Be Reset"), log.npos);
  // The first and the last place of the text are the same, so it was logged once, although up was
  // held for three seconds.
  EXPECT_EQ(log.find("Be Reset"), log.rfind("Be Reset")) << "it twitches";
  // After the refusal the role still has to obey other orders. Five tiles take 1 s, and 1.5 s
  // leave room for the delay.
  Own().DoMoveByPos({before.x, before.y - 5});
  Play(1.5);
  EXPECT_EQ(Own().GetLogicPos().y, before.y - 5);
}

// The server gets steps that were meant for the last scene.
TEST_F(LagTest, WalkingThroughASceneChangeDoesNotPutTheRoleBackForEver) {
  for (int scene_id : {2, 1, 2}) {
    Play(1, [&] { Own().DoMoveByDir(GameMath::DirUp); });
    // Comes in the middle of the walk, so steps for the old scene are still on their way to the
    // server.
    Transfer(player, GetEntry(scene_id));
    Play(1, [&] { Own().DoMoveByDir(GameMath::DirUp); });
    g.Role(CREATURE_MOVE_SPEED, 200);
    Play(3, [&] { Own().DoMoveByDir(GameMath::DirUp); });
    Own().StopMove();
    Play(2);
    // The client and the server have to agree on the tile once the last messages have arrived.
    EXPECT_EQ(Own().GetLogicPos(), player.Get<Spot>().at);
    // In the new scene up was held for four seconds, which is 20 tiles at 0.2 s each. Eight are
    // enough to show that the role got on.
    EXPECT_GE(Own().GetLogicPos().y - GetEntry(scene_id).at.y, 8);
  }
}

TEST_F(CharacterTest, IsPutBackEvenBeforeItLeavesItsTile) {
  g.Advance(1.5);  // until then, answers to steps in the last scene are ignored
  Own().DoMoveByPos({101, 80});
  // A quarter of the step, so the tile of the role is still the one that it is put back to. The
  // position between the tiles has to be reset all the same.
  g.Advance(0.05);
  PutBack({100, 80});
  g.Advance(0.5);
  EXPECT_EQ(Own().GetRealPos(), RenderUnit::LogicToWorld({100, 80}));
  EXPECT_EQ(Own().GetServerPos(), (Tile{100, 80}));
}

// Places off the map, negative values, unknown kinds.
TEST_F(CharacterTest, SurvivesAnyValueInMessages) {
  // Small numbers, the borders of 8 and 16 bits and the ends of int. The two lambdas below cut
  // them to the width of a field, so -1 becomes 65535 or 255.
  auto wild = [] {
    constexpr int kNumbers[] = {0, 1, -1, 3, 8, 100, 255, 4096, 10005, 65535, INT_MAX, INT_MIN};
    return kNumbers[GameMath::Rand(0, int(std::size(kNumbers)) - 1)];
  };
  auto wild_short = [&] { return wild() & 0xffff; };
  auto wild_byte = [&] { return wild() & 0xff; };
  // An attribute is signed or unsigned by its key, and -1 becomes -1 or 4294967295 accordingly.
  auto wild_attr = [&](int key) {
    return GetAttrReadType(key) == READ_TYPE::INT ? double(wild()) : double(uint32_t(wild()));
  };
  auto pick = [] { return int64_t(GameMath::Rand(1, 9)); };  // 1 is the player's own role
  auto place = [&](auto&& msg) {
    msg.obj_id = pick();
    msg.pos_x = wild_short();
    msg.pos_y = wild_short();
    // The messages don't all have these two fields; the check at compile time sets them where they
    // exist.
    if constexpr (requires { msg.dir; }) msg.dir = wild_byte();
    if constexpr (requires { msg.move_speed; }) msg.move_speed = wild_short();
    g.Recv(msg);
  };
  const std::function<void()> messages[] = {
      [&] {
        // HP of 0 or 1, so that both dead and living creatures enter.
        const ScenePeople::Attrs attrs{{CREATURE_HP_L, GameMath::Rand(0, 1)}, {ENTITY_DIR, wild_byte()}};
        SCVisibleObjEnter creature = ScenePeople::Creature(EntityType(GameMath::Rand(0, 20)), pick(),
                                                           wild_short(), wild_short(), attrs);
        creature.monster_race = wild_byte();
        creature.monster_type = wild_byte();
        creature.monster_id = wild();
        creature.npc_type = GameMath::Rand(-1, 99);
        g.Recv(creature);
        // Ids from 2 to 10, so another role never gets the id 1 of the player's own.
        g.Recv(ScenePeople::Role(1 + pick(), wild_short(), wild_short(), attrs));
      },
      [&] {
        const int key = GameMath::Rand(0, 255);
        SetAttr(pick(), key, wild_attr(key));
      },
      [&] { SetAttr(pick(), CREATURE_HP_L, GameMath::Rand(0, 1)); },
      [&] {
        const int key = GameMath::Rand(0, OBJ_ATTR::MAX - 1);
        g.Role(key, wild_attr(key));
      },
      [&] { place(SCObjMove()); },
      [&] { place(SCObjMoveBack()); },
      [&] { place(SCObjMoveForward()); },
      [&] { place(SCMomentMove()); },
      [&] { place(SCEntityDie()); },
      [&] {
        PutBack({wild_short(), wild_short()});
      },
      [&] {
        SCAddEffect effect;
        effect.deliverer_obj_id = pick();
        effect.obj_id = pick();
        effect.effect_type = wild_byte();
        effect.effect_id = wild_short();
        effect.remain_time = uint32_t(wild());
        g.Recv(effect);
      },
      [&] {
        // The id may belong to nobody, or to something that isn't a Character.
        if (auto* somebody = scene.GetObj<Character>(pick())) somebody->DoAttack(wild(), wild(), 0, wild());
      },
      [&] {
        Own().DoMoveByPos({wild(), wild()});
      },
      [&] { Own().DoMoveByDir(wild()); }};
  g.Stub(FightApi::GetIsCanPlayEffect, true);
  g.Stub(FightApi::GetIsCanPlayCharEffect, true);
  // Up to five messages come between two steps of time, so several changes meet in one frame. The
  // 200 steps add up to 20 s.
  for (int i = 0; i < 1000; ++i) {
    messages[GameMath::Rand(0, int(std::size(messages)) - 1)]();
    if (i % 5 == 0) g.Advance(0.1);
  }
  g.Faults();
}

// Followers of the player's role.
struct FollowerTest : CharacterTest {
  // T has to be the class that the scene creates for `type`, as the result of the cast is used
  // without a check. The owner is set before CreateObj(), so the object belongs to the player from
  // the start.
  template <class T, class Vo>
  T& Add(SceneObjType type, Tile at) {
    auto vo = std::make_shared<Vo>();
    vo->owner_obj_id = Own().GetObjId();
    vo->pos_x = at.x;
    vo->pos_y = at.y;
    return *dynamic_cast<T*>(scene.CreateObj(vo, type));
  }
  // The number of steps between the two, with diagonal ones allowed: 3 columns and 1 row apart is
  // a distance of 3.
  int Distance(const SceneObj& obj) {
    const Tile a = obj.GetLogicPos(), b = Own().GetLogicPos();
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
  }
};

TEST_F(FollowerTest, KeepsNearItsOwner) {
  const Tile at = Own().GetLogicPos();
  // Twenty tiles are too far to walk: the flame is next to its owner after 0.2 s. From eight
  // tiles, below, it goes on foot and needs more than a second.
  auto& flame = Add<FireObj, FireObjVo>(SceneObjType::FireObj, {at.x + 20, at.y});
  g.Advance(0.2);
  EXPECT_EQ(Distance(flame), 1) << "it was lost";
  flame.SetLogicPos({at.x + 8, at.y});
  g.Advance(1);
  EXPECT_GT(Distance(flame), 1) << "it walks";
  g.Advance(3);
  EXPECT_LE(Distance(flame), 3);
  // Ten more seconds in which the owner stands still; the flame may move but has to stay within
  // three tiles.
  for (int i = 0; i < 20; ++i) {
    g.Advance(0.5);
    EXPECT_LE(Distance(flame), 3);
  }
}

TEST_F(FollowerTest, PicksUpLoot) {
  g.Stub(SettingApi::CheckPickFallItemSetting, true);
  std::vector<int64_t> picked;
  // The stub only notes the id, so the item stays on the ground. A second request for it would
  // show up in the list.
  g.Stub(SceneApi::ScenePickItem, [&](int64_t id) { picked.push_back(id); });
  const Tile at = Own().GetLogicPos();
  Add<PickupSprite, PickupSpriteVo>(SceneObjType::PickupSprite, {at.x + 1, at.y});
  auto drop = std::make_shared<FallItemVo>();
  drop->obj_id = 77;
  drop->item_id = 276;
  drop->pos_x = at.x + 6;
  drop->pos_y = at.y;
  scene.CreateObj(drop, SceneObjType::FallItem);
  g.Advance(3);
  EXPECT_EQ(picked, std::vector<int64_t>{77}) << "it is asked for once";
}

TEST_F(FollowerTest, ARingOfFlamesDashesAndComesBack) {
  const Tile at = Own().GetLogicPos();
  auto& ring = Add<FollowSprite, FollowSpriteVo>(SceneObjType::FollowSprite, at);
  auto& boar = AddMonster(9, {at.x, at.y - 3});
  ring.DoAtk(&boar);
  g.Advance(1);
  // The dash ends four tiles to the right of the owner and four above, and not at the boar, which
  // is three tiles below.
  EXPECT_EQ(ring.GetLogicPos(), (Tile{at.x + 4, at.y + 4}));
  g.Advance(3);
  EXPECT_LE(Distance(ring), 1);

  // The new id comes between two attacks. The next one has to bring the ring back at a visible
  // size, hence the check of its scale.
  ring.SetID(2);  // while it is hidden
  ring.DoAtk(&boar);
  g.Advance(0.6);
  EXPECT_GT(ring.GetModel()->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::AttackEffect)->getScaleX(), 0.3f);
}

}  // namespace
