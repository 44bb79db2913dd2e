/*
 * Drives the scene from outside, with server messages, touches, settings and simulated time, and
 * checks what the objects do and which requests go out. Tests for a single topic feed hand-made
 * messages to a game without a server and replace neighbouring functions by stubs; later ones
 * connect the client to the local server, some with a second client. Time moves only when a test
 * advances it, so the order of messages and advances is part of each case. Handlers bound to the
 * scene capture local variables and are therefore unbound before the test ends.
 */
#include <random>

#include "boot/api.h"
#include "core/fps_sample_util.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/require.h"
#include "core/status.h"
#include "engine/io/files.h"
#include "engine/map/zone.h"
#include "engine/scene/touch.h"
#include "game/dungeon/api.h"
#include "game/fight/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/guild/api.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/explode_effect.h"
#include "game/scene/role_parts.h"
#include "game/scene/scene_area.h"
#include "game/setting/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "game/skill/api.h"
#include "generated/all_messages.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_1.h"
#include "net/messages/system_5.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "tests/second_client.h"
#include "ui/api.h"
#include "ui/render_unit.h"

using namespace GlobalFunc;
using enum OBJ_ATTR::Key;

namespace {

// --- the player's role ---

struct MainRoleTest : SceneGame {
  // Encodes the request that is expected for a step, to be compared byte by byte with what was
  // sent. The position is the tile where the step begins, not the one it leads to.
  Body Step(int x, int y, int dir) const {
    CSMoveReq request;
    request.pos_x = x;
    request.pos_y = y;
    request.dir = dir;
    return request.Encode();
  }
  int Steps() const { return g.SentCount(1, 1); }
};

TEST_F(MainRoleTest, SendsNoStepsWhileASceneLoads) {
  SceneApi::DoMoveByDir(GameMath::DirRight);
  EXPECT_EQ(Steps(), 1);
  Fn<void()> enter;
  // The stub keeps the callback instead of calling it, so the scene stays in its loading state
  // until the test calls enter.
  g.Stub(MapLoadingApi::StartLoad, [&](int, SceneType, Fn<void()> then) { enter = then; });
  g.Recv(ScenePeople::ChangeScene(2, 100, 10));
  SceneApi::DoMoveByDir(GameMath::DirUp);
  // Still the one step from before the change: input during loading is dropped, not queued, since
  // after enter only the next call adds a step.
  EXPECT_EQ(Steps(), 1);
  enter();
  SceneApi::DoMoveByDir(GameMath::DirUp);
  EXPECT_EQ(Steps(), 2);
}

TEST_F(MainRoleTest, TellsTheServerOfEachStepFirst) {
  int arrivals = 0;
  EXPECT_TRUE(Own().DoMoveByPos({103, 80}, scene.Tie([&] { ++arrivals; })));
  // The request leaves at once and names the starting tile (100, 80). The role's own position is
  // still there while its server position is already one tile ahead, at (101, 80).
  EXPECT_EQ(g.Sent(1, 1), Step(100, 80, GameMath::DirRight));
  EXPECT_EQ(Own().GetLogicPos(), kField);
  EXPECT_EQ(Own().GetServerPos(), (Tile{101, 80}));
  g.Advance(0.4);
  EXPECT_EQ(arrivals, 0);
  // After 0.9 s in all the three tiles are done, with one request for each and a single call of
  // the callback.
  g.Advance(0.5);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{103, 80}));
  EXPECT_EQ(Steps(), 3);
  EXPECT_EQ(arrivals, 1);
  EXPECT_FALSE(Own().DoMoveByPos({103, 80})) << "it is there";
}

// The new path is accepted in the middle of a step but does not cut it short. The role finishes
// the step to (101, 80) and then goes up three tiles to (101, 83), which makes 1 + 3 = 4 requests.
TEST_F(MainRoleTest, ANewPathBeginsAfterTheCurrentStep) {
  Own().DoMoveByPos({105, 80});
  g.Advance(0.1);
  EXPECT_TRUE(Own().DoMoveByPos({101, 83}));
  EXPECT_EQ(Steps(), 1);
  g.Advance(1);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{101, 83}));
  EXPECT_EQ(Steps(), 4);
}

TEST_F(MainRoleTest, WalksAlongWallsWithTheJoystick) {
  GameMap* map = HandleGameMapHandler->GetGameMap();
  // With the tile above blocked, the role slips diagonally to (101, 81). Next the tiles above and
  // to the upper right are blocked, so it goes to the upper left, (100, 82). At last all three are
  // blocked: no step is sent, and the count stays at 2.
  map->setZoneInfo(100, 81, ZONE_TYPE_BLOCK);
  EXPECT_TRUE(Own().DoMoveByDir(GameMath::DirUp));
  EXPECT_EQ(Own().GetServerPos(), (Tile{101, 81}));
  g.Advance(0.5);
  for (Tile wall : {Tile{101, 82}, {102, 82}}) map->setZoneInfo(wall.x, wall.y, ZONE_TYPE_BLOCK);
  EXPECT_TRUE(Own().DoMoveByDir(GameMath::DirUp));
  EXPECT_EQ(Own().GetServerPos(), (Tile{100, 82}));
  g.Advance(0.5);
  for (Tile wall : {Tile{99, 83}, {100, 83}, {101, 83}}) map->setZoneInfo(wall.x, wall.y, ZONE_TYPE_BLOCK);
  EXPECT_FALSE(Own().DoMoveByDir(GameMath::DirUp));
  EXPECT_EQ(Own().GetDirNumber(), GameMath::DirUpLeft) << "it only turns";
  EXPECT_EQ(Steps(), 2);
}

TEST_F(MainRoleTest, CannotMoveWhileParalysedOrDead) {
  // A successful call would start a walk, so the one that is expected to succeed comes last. Each
  // obstacle is removed before the next is set, to test them one at a time.
  auto moves = [&] { return Own().DoMoveByPos({103, 80}); };
  Own().AddBuff({.buff_type = BUFF_TYPE::PARALYSIS});
  EXPECT_FALSE(moves());
  Own().DelAllBuff();
  // The state attribute is a set of bits, one for each EntityState, hence the shift.
  g.Role(CREATURE_STATE, 1 << int(EntityState::StateMoveForbid));
  EXPECT_FALSE(moves());
  g.Role(CREATURE_STATE, 0);
  g.Role(CREATURE_HP_L, 0);
  EXPECT_FALSE(moves());
  g.Role(CREATURE_HP_L, 1);
  EXPECT_TRUE(moves());
}

TEST_F(MainRoleTest, TheServerPutsItBack) {
  Own().DoMoveByPos({105, 80});
  g.Advance(0.1);
  // The role is on its way to this very tile, so the correction agrees with it and the walk goes
  // on. The next one, to (98, 80), does not fit and ends the walk there.
  PutBack({101, 80});
  EXPECT_TRUE(Own().IsMove()) << "that is where it goes";
  PutBack({98, 80});
  g.Advance(0.5);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{98, 80}));
  EXPECT_TRUE(Own().IsStand());
  Own().DoMoveByPos({97, 80});
  // The next step begins at the corrected tile, which shows that no remainder of the old path or
  // position is left.
  EXPECT_EQ(g.Sent(1, 1), Step(98, 80, GameMath::DirLeft));
}

// The first tap shows a notice, a second one soon after it takes control.
TEST_F(MainRoleTest, ThePlayerTakesOverWithTwoTaps) {
  int notices = 0;
  g.Stub(SysMsgApi::ErrorRemind, [&](const std::string&) { ++notices; });
  GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
  // Three calls at 0, 2.5 and 3.5 s. The second comes too late to count as a confirmation and
  // shows the notice again; the third follows it by 1 s and takes control without a notice, so
  // there are two notices in all.
  EXPECT_FALSE(Own().SetMoveReady());
  g.Advance(2.5);
  EXPECT_FALSE(Own().SetMoveReady());
  g.Advance(1);
  EXPECT_TRUE(Own().SetMoveReady());
  EXPECT_EQ(notices, 2);
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto());
  EXPECT_TRUE(Own().SetMoveReady());
}

TEST_F(MainRoleTest, FliesToAQuestInAnotherScene) {
  g.Role(CREATURE_MOVE_SPEED, 1000);
  std::vector<int> flights;
  g.Stub(Misc::SendQuestTransfer, [&](int quest) { flights.push_back(quest); });
  // The last argument is the quest whose number is expected in the transfer request.
  auto set_out = [] { GuajiCtrl::Instance->MoveToSceneNPC(2, 98, 24, 1, 12); };
  set_out();
  g.Advance(3);
  // Taking control after 3 s cancels the planned flight, so the following 5 s bring none. Without
  // a break the flight comes between 4.5 and 5.5 s after setting out.
  Own().SetMoveReady(true);
  g.Advance(5);
  EXPECT_TRUE(flights.empty()) << "the player changed their mind";
  set_out();
  g.Advance(4.5);
  EXPECT_TRUE(flights.empty());
  g.Advance(1);
  EXPECT_EQ(flights, std::vector<int>{12});
}

TEST_F(MainRoleTest, TheViewFollowsIt) {
  // Computes the centre from the view's rectangle, so the check covers the real view and not a
  // stored camera position.
  auto middle = [] {
    const Rect view = Engine::Get<GameScene>().GetViewRect();
    return Point{view.x + view.width / 2, view.y + view.height / 2};
  };
  int moves = 0;
  auto handle = scene.Bind(ObjectEventType::MAIN_ROLE_POS_CHANGE, [&](int, int) { ++moves; });
  g.Advance(0.1);
  Own().DoMoveByPos({102, 80});
  g.Advance(0.7);
  // The role stands below or above the centre by a fixed camera offset, which has to be added to
  // its world position.
  EXPECT_EQ(middle(), RenderUnit::LogicToWorld({102, 80}) + (Point{0, COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y}));
  EXPECT_EQ(moves, 3);
  scene.UnBind(handle);
}

// --- objects come and go ---

struct SceneObjects : SceneGame {};

TEST_F(SceneObjects, PlayersNearbyCanBeChosenFromAList) {
  Mainui::ShowNear();
  g.Advance(0.5);
  // The list opens with its notice for an empty scene and has to notice by itself that a player
  // has come: nothing reopens it before the second check.
  EXPECT_TRUE(g.Visible("labNone"));
  Role& other = AddRole(6, {92, 80});
  g.Advance(1.5);
  EXPECT_FALSE(g.Visible("labNone"));
  g.Press(g.Row("phList", 1));
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), &other);
  // A revival arrives as a change to the same scene, 1, and leaves the window open. A change to
  // scene 2 closes it.
  for (int scene_id : {1, 2}) {
    g.Recv(ScenePeople::ChangeScene(scene_id, 100, 8));
    EXPECT_EQ(Feature::IsOpenByDef("MainuiNear"), scene_id == 1) << "it stays open after a revival";
  }
}

// Names of members have another colour.
TEST_F(SceneObjects, JoiningAGuildRecoloursItsMembers) {
  Color3B colour;
  // The colour is taken only when the scene asks for the text of the name board. A new colour
  // therefore proves that the board was built again after the player's guild changed, though
  // nothing about the other role did.
  g.Stub(SceneLogicApi::GetRoleNameBoardText, [&](const RoleVo& vo) {
    if (vo.obj_id == 5) colour = scene.GetSceneLogic()->GetRoleNameColor(vo);
    return NameList();
  });
  AddRole(5, {90, 80}, {{ACTOR_GUILD_ID, 4}});
  g.Advance(0.1);
  EXPECT_EQ(colour, COLOR3B::PURPLE2);
  g.Role(ACTOR_GUILD_ID, 4);
  g.Advance(0.1);
  EXPECT_EQ(colour, COLOR3B::BLUE);
}

TEST_F(SceneObjects, KeepsOneObjectPerId) {
  Monster& first = AddMonster(5, {90, 80});
  // A second enter message for a monster returns the first object and leaves its position at 90,
  // while a role with a known id is replaced, so the weak pointer to the old one becomes empty.
  EXPECT_EQ(&AddMonster(5, {91, 80}), &first) << "monsters stay";
  EXPECT_EQ(first.GetLogicPos().x, 90);
  Weak<Role> old = &AddRole(6, {90, 80});
  AddRole(6, {92, 80});
  EXPECT_FALSE(old) << "players are replaced";
  EXPECT_EQ(scene.GetRoleList().size(), 1u);
  EXPECT_EQ(scene.GetRoleByName("s12.路人")->GetVo().guild_name, "风云会");
  SCVisibleObjLeave leave;
  leave.obj_id = 6;
  g.Recv(leave);
  EXPECT_TRUE(scene.GetRoleList().empty());
  // Id 1 is the player's own role. A leave message for it has no effect.
  leave.obj_id = 1;
  g.Recv(leave);
  EXPECT_TRUE(scene.GetMainRole()) << "the player's own never goes";
}

// An object may delete itself in its own update.
TEST_F(SceneObjects, AreDeletedAfterAllUpdates) {
  // Lets the effect pass the limit, so the outcome doesn't depend on how many effects are allowed.
  g.Stub(FightApi::GetIsCanPlayEffect, true);
  std::vector<int64_t> gone;
  auto handle =
      scene.Bind(ObjectEventType::OBJ_DELETE, [&](SceneObj* obj) { gone.push_back(obj->GetObjId()); });
  AddRole(5, {90, 80});
  AddRole(6, {95, 80});
  SCAddEffect bolt;
  bolt.deliverer_obj_id = 5;
  bolt.obj_id = 6;
  bolt.effect_type = int(EffectType::Fly);
  bolt.effect_id = 7;
  bolt.remain_time = 500;
  g.Recv(bolt);
  ASSERT_EQ(scene.GetCount(SceneObjType::EffectObj), 1);
  // The message has no id for the effect, so the scene gives it a negative one that can't collide
  // with the positive ids used for the roles here.
  SceneObj* flying = scene.GetObjectByObjId(-2);
  g.Advance(0.25);
  // 150 in 0.25 s is a speed of 600 a second. At that speed a 60th of a second is worth 10, so the
  // tolerance of 11 forgives about one frame.
  EXPECT_NEAR(flying->GetRealPos().x, RenderUnit::LogicToWorld({90, 80}).x + 150, 11);
  g.Advance(0.3);
  // Exactly one deletion: the effect is gone after 0.55 s, and both roles have outlived it.
  EXPECT_EQ(gone, std::vector<int64_t>{-2});
  scene.UnBind(handle);
}

TEST_F(SceneObjects, ANewSceneStartsEmpty) {
  AddRole(5, {90, 80});
  // The weak pointer shows that the role object itself is replaced by the change, although its id
  // stays 1. Code that keeps a pointer to the main role across scenes would hold a dead object.
  Weak<MainRole> old = scene.GetMainRole();
  std::string heard;
  auto handle = scene.Bind(SceneEventType::SCENE_CHANGE_COMPLETE, [&](SceneType from, SceneType to) {
    heard += std::to_string(int(from)) + ">" + std::to_string(int(to));
  });
  SCChangeScene change;
  change.scene_id = 2;
  change.scene_type = 1;
  change.pos_x = 100;
  change.pos_y = 8;
  change.fb_id = 3;
  g.Recv(change);
  // The event is heard once, with the old type 0 and the new type 1, which is WildBoss.
  EXPECT_EQ(heard, "0>1");
  EXPECT_FALSE(old);
  EXPECT_TRUE(scene.GetRoleList().empty());
  EXPECT_EQ(scene.GetMainRole()->GetLogicPos(), (Tile{100, 8}));
  EXPECT_EQ(scene.GetSceneId(), 2);
  EXPECT_EQ(scene.GetSceneType(), SceneType::WildBoss);
  EXPECT_EQ(scene.GetFubenId(), 3);
  EXPECT_EQ(scene.GetObjectByObjId(1), scene.GetMainRole());

  scene.UnBind(handle);
}

TEST_F(SceneObjects, TheOldSceneStaysIfTheNextOneIsMissingAndTheClientOffersAnUpdate) {
  int updates = 0;
  g.Stub(MainLoaderApi::LookForUpdate, [&] { ++updates; });
  AddRole(5, {90, 80});
  // A scene that the client doesn't have. The change must not begin to clear the old scene, so its
  // roles, the player among them, are still there a second later.
  g.Recv(ScenePeople::ChangeScene(4999, 100, 8));
  g.Advance(1);
  EXPECT_NE(scene.GetSceneId(), 4999);
  EXPECT_FALSE(scene.GetRoleList().empty());
  EXPECT_TRUE(scene.GetMainRole());
  // The update is looked for only after the player has agreed in the dialog.
  g.Dialog().Ok();
  EXPECT_EQ(updates, 1);
}

TEST_F(SceneObjects, IgnoresMessagesAboutUnknownObjects) {
  Move(99, {1, 1});
  SetAttr(99, CREATURE_HP_L, 3);
  // Messages with default values refer to no object of this scene, so each handler has to cope
  // with a failed lookup.
  g.Recv(SCAddEffect());
  g.Recv(SCEntityDie());
  g.Recv(SCNpcTaskState());
  SCChangeName name;
  g.Recv(name);
  SCVisibleObjEnter unknown;
  // No branch for this type exists, so the id stays unknown afterwards.
  unknown.entity_type = 77;
  unknown.obj_id = 5;
  g.Recv(unknown);
  EXPECT_FALSE(scene.GetObjectByObjId(5));
}

// Messages with random values about a handful of ids, the player's own among them.
TEST_F(SceneObjects, SurvivesRandomMessages) {
  // The fixed seed gives the same sequence in every run, so a failure can be repeated.
  std::mt19937 random(1);
  std::vector<std::unique_ptr<BaseProtocolStruct>> messages;
  // Picks the server's messages, whose names begin with S, from systems 0 and 65.
  for (auto [name, make] : kAllMessages)
    if (auto msg = make(); name[0] == 'S' && (msg->sys_id == 0 || msg->sys_id == 65))
      messages.push_back(std::move(msg));
  // Two thirds of the bytes are 0, eight ninths of the rest lie between 0 and 11, and the others
  // are arbitrary. Mostly small values keep counts and types plausible enough to get past the
  // first checks of a handler.
  auto number = [&] { return random() % 3 ? char(0) : random() % 9 ? char(random() % 12) : char(random()); };
  for (int i = 0; i < 20000; ++i) {
    const auto& msg = messages[random() % messages.size()];
    std::string body(2000, 0);
    for (char& byte : body) byte = number();
    // In messages with command 2 a type byte precedes the object's id, so the id starts at byte 1
    // instead of 0.
    const size_t id = msg->cmd_id == 2 ? 1 : 0;  // the type comes first
    // Clears the eight bytes of the id and sets only the lowest, which gives ids from 0 to 7. The
    // same few objects are hit again and again, and 1 is the player's role.
    std::fill_n(body.begin() + int(id), 8, 0);
    body[id] = char(random() % 8);
    if (id) body[0] = char(random() % 12);
    g.net.on_recv(msg->msg_type, g.net.net_id, body);
    // Time runs in between so that delayed deletions and animations mix with the messages: 20000 /
    // 20 * 0.1 s makes 100 s.
    if (i % 20 == 0) g.Advance(0.1);
  }
  g.Faults();
}

TEST_F(SceneObjects, ADyingRoleStops) {
  Own().DoMoveByPos({105, 80});
  g.Advance(0.3);
  SCEntityDie die;
  // The server sees the death on (101, 80), although the role was on its way to (105, 80).
  die.obj_id = 1;
  die.pos_x = 101;
  die.pos_y = 80;
  std::string told;
  std::vector<EventHandle> handles;
  for (auto [event, what] :
       {std::pair{ObjectEventType::MAIN_ROLE_DEAD, "dead "}, {ObjectEventType::MAIN_ROLE_REALIVE, "alive "}})
    handles.push_back(scene.Bind(event, [&told, what = what] { told += what; }));
  g.Role(CREATURE_HP_L, 0);
  g.Advance(0.1);
  g.Recv(die);
  // Stopping a dead role must neither revive it nor report its death again, so "dead " is expected
  // once and "alive " not at all.
  SceneApi::StopAll();
  g.Advance(1);
  EXPECT_EQ(told, "dead ");
  for (EventHandle& handle : handles) scene.UnBind(handle);
  EXPECT_TRUE(Own().IsDead());
  EXPECT_EQ(Own().GetLogicPos(), (Tile{101, 80}));
}

TEST_F(SceneObjects, SelectsTheNearestReachableMonster) {
  AddMonster(5, {103, 80});
  AddMonster(6, {110, 80});
  // Monster 5 is nearer but stands on a blocked tile, so 6 wins. Once 6 is gone, the unreachable
  // one is still better than none.
  HandleGameMapHandler->GetGameMap()->setZoneInfo(103, 80, ZONE_TYPE_BLOCK);
  EXPECT_EQ(scene.SelectMinDisMonster(7)->GetObjId(), 6);
  scene.DeleteObj(6);
  EXPECT_EQ(scene.SelectMinDisMonster(7)->GetObjId(), 5);
  // Monster 5 is 3 tiles away, and a limit of 3 no longer includes it.
  EXPECT_FALSE(scene.SelectMinDisMonster(7, 3));
  EXPECT_FALSE(scene.GetFirstBoss());
  AddMonster(8, {101, 80}, {{CREATURE_HP_L, 0}});
  // The bound is a squared distance and is itself excluded. Monster 5 is 3 tiles away, which makes
  // 9: a bound of 10 finds it and a bound of 9 does not.
  auto select = [&](double bound, Scene::SelectType type) {
    const Monster* monster = scene.SelectObjHelper(scene.GetMonsterList(), {100, 80}, bound, type);
    return monster ? monster->GetObjId() : 0;
  };
  EXPECT_EQ(select(10, Scene::SelectType::All), 8);
  // Monster 8 is nearest with a distance of 1, but it has no HP. Only the search for all monsters
  // returns it.
  EXPECT_EQ(select(10, Scene::SelectType::Enemy), 5);
  EXPECT_EQ(select(9, Scene::SelectType::Alive), 0);
}

// --- taps ---

struct TapTest : SceneGame {
  // Stubs the check whether a touch belongs to the scene, so that the taps are not swallowed by
  // the main screen, and lets the scene run once before the first touch.
  TapTest() {
    g.Stub(Mainui::IsSceneTap, true);
    g.Advance(0.1);
  }
  // Sends a touch through the router as a finger would. Both ends use the screen point computed
  // before the wait, so if the view moves meanwhile, the finger stays where it was on the screen.
  void Tap(Point world, double seconds = 0.1) {
    const Point at = RenderUnit::Instance->WorldToScreen(world);
    auto& touches = Engine::Get<TouchRouter>();
    touches.Handle(XuiTouchEventType::Began, 0, at);
    g.Advance(seconds);
    touches.Handle(XuiTouchEventType::Ended, 0, at);
  }
  void Tap(Tile tile, double seconds = 0.1) { Tap(RenderUnit::LogicToWorld(tile), seconds); }
};

TEST_F(TapTest, OnTheGroundSendsTheRoleThere) {
  // Held for 0.6 s, the touch is too long for a tap. The same touch of 0.1 s gives a path of four
  // tiles, from 100 to 104.
  Tap(Tile{104, 80}, 0.6);
  EXPECT_TRUE(Own().GetPathPosList().empty()) << "that was no tap";
  Tap(Tile{104, 80});
  EXPECT_EQ(Own().GetPathPosList().size(), 4u);
  scene.SetIsWatching(true);
  // While watching, a tap changes nothing: the path still ends at the earlier target.
  Tap(Tile{96, 80});
  EXPECT_EQ(Own().GetPathPosList().back(), (Tile{104, 80}));
  scene.SetIsWatching(false);
  g.Advance(1);
  // With an area skill waiting for its aim, a tap on the ground passes its tile to the skill
  // instead of starting a walk.
  g.Stub(Mainui::GetAreaSkillId, 8);
  std::tuple<int, int, int> aim;
  g.Stub(Guaji::DoAtkOperate, [&](ATK_SOURCE, int skill, int x, int y) { aim = {skill, x, y}; });
  Tap(Tile{102, 82});
  EXPECT_EQ(aim, std::tuple(8, 102, 82));
}

// The press goes to the scene below the widget: it selects a monster there, but never starts a walk.
TEST_F(TapTest, OnANewWidgetDoesNotStartAWalk) {
  AddMonster(5, {104, 80});
  g.Advance(1);
  // The card covers the whole screen and is added right before the taps, so each press begins on a
  // widget that has just appeared.
  auto card = Make<XWidget>();
  card->setContentWH(GlobalData::screen_w, GlobalData::screen_h);
  card->setAnchorPoint(0, 0);
  card->setTouchEnabled(true);
  RenderUnit::Instance->GetUiNode()->addChild(card);
  Tap(Tile{100, 84});
  EXPECT_TRUE(Own().GetPathPosList().empty());
  Tap(Tile{104, 80});
  EXPECT_TRUE(GuajiCtrl::Instance->GetTargetObj());
}

TEST_F(TapTest, CastsAnAimedSkillDuringAWalk) {
  g.Stub(Mainui::GetAreaSkillId, 8);
  // Makes the skill usable at any time, so that cooldown or costs don't decide the outcome. The
  // stub below counts casts instead of sending them.
  g.Stub(SkillApi::CanUseSkill, [](int, bool) { return SkillApi::Use{.can = true}; });
  int casts = 0;
  g.Stub(FightApi::SendPerformSkillReq, [&](int, int64_t, int, int, int) { ++casts; });
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  guaji.MoveToPos(0, 106, 80);
  g.Advance(0.3);
  // The tap interrupts the walk for one cast. The walk's target has to survive this, because the
  // role is expected at (106, 80) in the end.
  Tap(Tile{102, 82});
  g.Advance(6);
  EXPECT_EQ(casts, 1);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{106, 80})) << "and then it walks on";
  // The same during automatic play: the aimed cast is an exception and must not switch the
  // automatic mode off.
  guaji.SetGuajiType(GuajiType::Auto);
  Own().DoMoveByPos({100, 80});
  Tap(Tile{102, 82});
  g.Advance(2);
  EXPECT_EQ(casts, 2);
  EXPECT_TRUE(guaji.IsInAuto());
}

TEST_F(TapTest, ReachesABossBehindAButton) {
  AddMonster(5, {104, 80}, {}, [](SCVisibleObjEnter& monster) { monster.monster_type = MONSTER_TYPE::BOSS; });
  AddMonster(6, {101, 80});
  g.Advance(0.1);
  // Acts as a button that lies over the given object: it hands its screen position on and returns
  // the resulting target. The point is 40 above the object's feet, on its body.
  auto press = [&](int64_t in_front_of) {
    const SceneObj* obj = scene.GetObjectByObjId(in_front_of);
    const Point at = RenderUnit::Instance->WorldToScreen(obj->GetRealPos() + Point{0, 40});
    SceneApi::AttackBossBehind(at.x, at.y);
    return GuajiCtrl::Instance->GetTargetObj();
  };
  // Behind the button is only a common monster, so the press is not passed on. For the boss it is,
  // and the role starts to fight in half-automatic mode.
  EXPECT_FALSE(press(6)) << "the button is meant";
  EXPECT_EQ(press(5), scene.GetObjectByObjId(5));
  EXPECT_TRUE(GuajiCtrl::Instance->IsInHalfAuto());
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObjectByObjId(6), "scene");
  // With monster 6 already chosen, the press in front of the boss keeps that target.
  EXPECT_EQ(press(5), scene.GetObjectByObjId(6)) << "it has a foe";
}

TEST_F(TapTest, SelectsATargetThatTheRoleRidesPast) {
  AddMonster(5, {103, 83}, {}, [](SCVisibleObjEnter& monster) { monster.monster_type = MONSTER_TYPE::BOSS; });
  AddRole(6, {103, 83});
  g.Recv(ScenePeople::Creature(EntityType::Npc, 7, 103, 83));
  // Each round puts one of the three, a boss, a player or an NPC, beside the way at (103, 83) and
  // the other two far off at (103, 110), so that only one can be hit. PutBack gives each round the
  // same start.
  for (int id : {5, 6, 7}) {
    PutBack({100, 80});
    SceneObj* obj = scene.GetObjectByObjId(id);
    for (int other : {5, 6, 7}) scene.GetObjectByObjId(other)->SetLogicPos({103, other == id ? 83 : 110});
    Guaji::MoveToPos(0, 120, 80);
    g.Advance(1);
    const Point seen = obj->GetRealPos() + Point{0, 40}, was = Own().GetRealPos();
    g.Advance(0.4);
    const Point passed = Own().GetRealPos() - was;
    EXPECT_GT(passed.x, 30);
    // The view follows the role. Adding the distance it has covered since gives the world point
    // that now lies where the object was on the screen 0.4 s ago, which is where a slow finger
    // lands. SceneInput finds the target in the positions it remembers.
    Tap(seen + passed);
    EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), obj) << id;
  }
}

// Small monsters are everywhere: only a tap right on them selects them.
TEST_F(TapTest, WhereASmallMonsterWasSendsTheRoleThere) {
  AddMonster(5, {103, 80});
  g.Advance(1);
  const Point stood = scene.GetObjectByObjId(5)->GetRealPos() + Point{0, 40};
  // The monster leaves the spot before the tap. A boss or a player would still be found at its
  // remembered place; here the tap counts as one on the ground.
  scene.GetObjectByObjId(5)->SetLogicPos({103, 84});
  Tap(stood);
  EXPECT_FALSE(GuajiCtrl::Instance->GetTargetObj());
  EXPECT_FALSE(Own().GetPathPosList().empty());
}

TEST_F(TapTest, ReachesAPlayerWhoRunsAway) {
  // This mode makes the other player an enemy.
  g.Role(ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  Role& foe = AddRole(5, {103, 80});
  g.Advance(1);
  // Queues six steps, from 104 to 109, so the foe keeps running during both waits.
  for (int x = 104; x < 110; ++x) foe.DoMove({x, 80}, true);
  g.Advance(0.3);
  const Point seen = foe.GetRealPos() + Point{0, 40};
  g.Advance(0.3);
  // Aims at where the foe was 0.3 s ago. The touch takes no time, so that the delay is no longer
  // than that.
  Tap(seen, 0);
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), &foe);
}

TEST_F(TapTest, OnAWallSendsTheRoleToIt) {
  GameMap& map = *HandleGameMapHandler->GetGameMap();
  // Blocks the tiles from (104, 78) to (107, 82). The tap on (105, 80) lies inside, and the path
  // ends on the last free tile before the block, (103, 80).
  for (int x = 104; x < 108; ++x)
    for (int y = 78; y < 83; ++y) map.setZoneInfo(x, y, ZONE_TYPE_BLOCK);
  Tap(Tile{105, 80});
  ASSERT_FALSE(Own().GetPathPosList().empty());
  EXPECT_EQ(Own().GetPathPosList().back(), (Tile{103, 80}));
}

TEST_F(TapTest, ALeavingTargetIsDeselected) {
  std::string heard;
  // Records "+" for a selection and "-" for the event with a null object. Leaving the scene and
  // changing the scene both have to send the second, or listeners would keep a pointer to a
  // deleted object.
  auto handle = scene.Bind(ObjectEventType::BE_SELECT, [&](SceneObj* obj) { heard += obj ? "+" : "-"; });
  Tap(AddRole(5, {103, 80}).GetRealPos() + Point{0, 60});
  SCVisibleObjLeave leave;
  leave.obj_id = 5;
  g.Recv(leave);
  EXPECT_EQ(heard, "+-");
  Tap(AddRole(5, {103, 80}).GetRealPos() + Point{0, 60});
  g.Recv(ScenePeople::ChangeScene(2, 100, 8));
  EXPECT_EQ(heard, "+-+-");
  EXPECT_FALSE(GuajiCtrl::Instance->GetTargetObj());
  scene.UnBind(handle);
}

TEST_F(TapTest, ADistantTargetIsDeselected) {
  Role& other = AddRole(5, {103, 80});
  Object::Fire(ObjectEventType::BE_SELECT, &other, "scene");
  // One tile from the target, which is near enough to keep it.
  PutBack({104, 80});
  g.Advance(0.1);
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), &other);
  // Now the target is 125 - 104 = 21 tiles away. A target chosen in the scene is dropped at this
  // distance, but the same one chosen with "select" stays. The text of the event decides.
  Move(5, {125, 80});
  g.Advance(10);
  EXPECT_FALSE(GuajiCtrl::Instance->GetTargetObj());
  Object::Fire(ObjectEventType::BE_SELECT, &other, "select");
  g.Advance(1);
  EXPECT_EQ(GuajiCtrl::Instance->GetTargetObj(), &other) << "a list has named it";
}

TEST_F(TapTest, OnACharacterSelectsIt) {
  SceneObj* selected = nullptr;
  auto handle = scene.Bind(ObjectEventType::BE_SELECT, [&](SceneObj* obj) { selected = obj; });
  Role& behind = AddRole(5, {103, 81});
  Role& in_front = AddRole(6, {103, 80});
  g.Advance(0.1);
  // The offsets are measured from the feet: 60 hits the role in front, while 130 above the feet of
  // the one behind passes over the first and reaches only the second.
  const Point head{0, 60};
  Tap(in_front.GetRealPos() + head);
  EXPECT_EQ(selected, &in_front);
  EXPECT_TRUE(in_front.is_select);
  Tap(behind.GetRealPos() + Point{0, 130});
  EXPECT_EQ(selected, &behind);
  EXPECT_FALSE(in_front.is_select);
  // No tap on a character may also start a walk.
  EXPECT_TRUE(Own().GetPathPosList().empty());
  // The NPC stands behind a role whose head is tapped, and yet it is selected, since NPCs take
  // precedence over players.
  g.Recv(ScenePeople::Creature(EntityType::Npc, 7, 103, 81));
  g.Advance(0.1);
  Tap(in_front.GetRealPos() + head);
  EXPECT_EQ(selected->GetObjId(), 7) << "NPCs are found in any crowd";
  scene.UnBind(handle);
}

// --- which objects are shown ---

struct DisplayTest : SceneGame {
  // Fires the event of the settings directly, so no window or stored setting is involved.
  void Set(SETTING_TYPE type, bool on) { Object::Fire(SettingEventType::SYSTEM_SETTING_CHANGE, type, on); }
  // Sets the measured rate by hand and announces it at once. The scene reacts to the notification,
  // not to the value alone.
  void Fps(double fps) {
    FpsSampleUtil::Instance->test_fps = fps;
    FpsSampleUtil::Instance->FpsNotify();
  }
  // Counts the roles whose model is visible. The player's own role is not in this list, so it does
  // not count.
  int Shown() const {
    int shown = 0;
    for (Role* role : scene.GetRoleList()) shown += role->GetModel()->IsVisible();
    return shown;
  }
};

TEST_F(DisplayTest, ShowsAttackersOfThePlayer) {
  AddRole(5, {90, 80});
  AddRole(6, {91, 80});
  Set(SETTING_TYPE::SHIELD_OTHERS, true);
  int64_t attacker = 6;
  g.Stub(SkillApi::GetIsAttackMeNow, [&](int64_t obj_id) { return obj_id == attacker; });
  // The scene looks for attackers when this event comes, so role 6 appears in spite of the
  // setting.
  Object::Fire(ObjectEventType::MAIN_ROLE_BE_ATTACK);
  EXPECT_TRUE(scene.GetObj<Role>(6)->GetModel()->IsVisible());
  EXPECT_EQ(Shown(), 1);
  // No event tells that the attack has ended. The role has to disappear by itself within 3 s.
  attacker = 0;
  g.Advance(3);
  EXPECT_EQ(Shown(), 0);
}

TEST_F(DisplayTest, FollowsTheSettings) {
  g.Role(ACTOR_GUILD_ID, 4);
  Role& friendly = AddRole(5, {90, 80}, {{ACTOR_GUILD_ID, 4}});
  Role& stranger = AddRole(6, {91, 80}, {{ACTOR_GUILD_ID, 5}});
  Monster& boar = AddMonster(7, {92, 80});
  Set(SETTING_TYPE::SHIELD_SAME_CAMP, true);
  EXPECT_FALSE(friendly.GetModel()->IsVisible());
  // Hiding affects the body only, not the shadow below it.
  EXPECT_TRUE(friendly.GetModel()->GetShadowSprite()->isVisible()) << "the shadow shows where the role is";
  EXPECT_TRUE(stranger.GetModel()->IsVisible());
  Set(SETTING_TYPE::SHIELD_OTHERS, true);
  Set(SETTING_TYPE::SHIELD_MONSTER, true);
  // Role 8 enters after the setting was made, which shows that the settings apply to newcomers too
  // and not only at the moment of a change.
  EXPECT_FALSE(AddRole(8, {93, 80}).GetModel()->IsVisible());
  EXPECT_FALSE(boar.GetModel()->IsVisible());
  EXPECT_TRUE(Own().GetModel()->IsVisible());
  for (auto type :
       {SETTING_TYPE::SHIELD_SAME_CAMP, SETTING_TYPE::SHIELD_OTHERS, SETTING_TYPE::SHIELD_MONSTER})
    Set(type, false);
  EXPECT_EQ(Shown(), 3);
  EXPECT_TRUE(boar.GetModel()->IsVisible());
}

TEST_F(DisplayTest, HidesAllCharactersAndShowsThemBySettings) {
  Role& role = AddRole(5, {90, 80});
  Monster& boar = AddMonster(6, {92, 80});
  g.Recv(ScenePeople::Creature(EntityType::Npc, 7, 103, 81));
  // One character each for the role, the boar and the NPC, in this order, so "+-+" means that only
  // the boar is hidden.
  auto shown = [&] {
    std::string all;
    for (Character* one : {(Character*)&role, (Character*)&boar, (Character*)scene.GetObj<Npc>(7)})
      all += one->GetModel()->IsVisible() ? "+" : "-";
    return all;
  };
  SceneApi::SetAllCharVisible(false);
  EXPECT_EQ(shown(), "---");
  // A newcomer makes the scene decide anew who is shown. That must not undo the hiding of all
  // characters.
  AddMonster(8, {93, 80}, {}, [](SCVisibleObjEnter& pet) { pet.entity_type = EntityType::Pet; });
  EXPECT_EQ(shown(), "---") << "a pet has come";
  SceneApi::SetAllCharVisible(true);
  EXPECT_EQ(shown(), "+++");
  // Showing all characters again means going back to the settings, which hide monsters, and not
  // simply showing everyone.
  Set(SETTING_TYPE::SHIELD_MONSTER, true);
  SceneApi::SetAllCharVisible(false);
  SceneApi::SetAllCharVisible(true);
  EXPECT_EQ(shown(), "+-+");
  SceneApi::SetRoleVisibleForce(&role, false);
  EXPECT_EQ(shown(), "--+");
  g.Recv(ScenePeople::Creature(EntityType::GatherMonster, 9, 94, 80));
  EXPECT_TRUE(scene.GetObj<Gather>(9)->GetModel()->IsVisible()) << "ore is no monster";
}

TEST_F(DisplayTest, EffectsHideWithTheirRole) {
  using enum EffectType;
  Role& role = AddRole(5, {90, 80});
  Set(SETTING_TYPE::SHIELD_OTHERS, true);
  role.AddEffect(7, Continue, 5000);
  auto is_seen = [&] { return role.GetEffectNodeByIdAndType(7, Continue)->isShown(); };
  // A change of looks rebuilds parts of the role. This must not bring the effect into view while
  // the role is hidden.
  SetAttr(5, ACTOR_WING_APPEARANCE, 6);
  EXPECT_FALSE(is_seen()) << "nobody sees the role";
  Set(SETTING_TYPE::SHIELD_OTHERS, false);
  EXPECT_TRUE(is_seen());
  // Once the role rides, the effect stays hidden even after the role is shown again, so both
  // conditions are needed.
  SetAttr(5, ACTOR_MOUNT_APPEARANCE, 1500);
  Set(SETTING_TYPE::SHIELD_OTHERS, true);
  Set(SETTING_TYPE::SHIELD_OTHERS, false);
  EXPECT_FALSE(is_seen()) << "it rides";
}

TEST_F(DisplayTest, DecorationsAppearOnArrival) {
  GlobalTable("Config").Set("decoration", {{1, {{"id", 1}}}});
  // Writes a table for scene 1 into a directory of its own and adds that to the search paths,
  // because the decorations of a scene are read from a file.
  const std::string data = UtilEx::getDataPath() + "ornaments/";
  UtilEx::writeText(data + "scripts/config/server/envir/scene/scene1.tbl",
                    "return {{decorations = {{id = 1, posx = 101, posy = 81}}}}");
  auto& files = Engine::Get<FileUtils>();
  auto paths = files.getSearchPaths();
  paths.push_back(data);
  files.setSearchPaths(paths);
  // Scene 2 comes first, so that scene 1 is entered anew and its table is read. The load is held
  // open for half a second, and the decoration has to appear after the arrival and not get lost
  // before it.
  Fn<void()> enter;
  g.Stub(MapLoadingApi::StartLoad, [&](int, SceneType, const Fn<void()>& then) { enter = then; });
  g.Recv(ScenePeople::ChangeScene(2, 100, 8));
  g.Recv(ScenePeople::ChangeScene(1, 100, 80));
  g.Advance(0.5);  // the scene loads
  enter();
  g.Advance(0.3);
  EXPECT_EQ(scene.GetCount(SceneObjType::Decoration), 1);
}

TEST_F(DisplayTest, ShowsFewerPlayersAtLowFrameRates) {
  g.Role(ACTOR_GUILD_ID, 4);
  g.Role(ACTOR_TEAM_ID, 7);
  // The ids run from 100 to 204, spread over ten tiles. Role 101 shares the player's guild and 102
  // the team; the others are strangers.
  for (int i = 0; i < 105; ++i)
    AddRole(100 + i, {90 + i % 10, 80}, {{ACTOR_GUILD_ID, i == 1 ? 4 : 5}, {ACTOR_TEAM_ID, i == 2 ? 7 : 0}});
  auto is_shown = [&](int64_t id) { return scene.GetObj<Role>(id)->GetModel()->IsVisible(); };
  EXPECT_EQ(Shown(), 100);
  FpsSampleUtil::Instance->SetFpsSampleInvalid(true);
  // At 20 frames the limit falls from 100 to 10, and the two allies are among the ten.
  Fps(20);
  EXPECT_EQ(Shown(), 10);
  EXPECT_TRUE(is_shown(101) && is_shown(102)) << "the guild and the team stay";
  int64_t attacker = 110;
  g.Stub(SkillApi::GetIsAttackMeNow, [&](int64_t obj_id) { return obj_id == attacker; });
  Object::Fire(ObjectEventType::MAIN_ROLE_BE_ATTACK);
  EXPECT_TRUE(is_shown(110));
  // Now all but 120 are attackers, far more than there are places. The selected target still has
  // to get one, and the total stays at 10.
  g.Stub(SkillApi::GetIsAttackMeNow, [](int64_t obj_id) { return obj_id != 120; });
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetObj<Role>(120), "scene");
  g.Advance(0.1);
  EXPECT_TRUE(is_shown(120)) << "the target, among many attackers";
  EXPECT_EQ(Shown(), 10);
  // A slight rise to 22 doesn't lift the limit, so a rate that wavers around a threshold won't
  // make players flicker.
  Fps(22);
  EXPECT_EQ(Shown(), 10) << "they don't come and go";
  // After nine samples of 30 the limit is 80, and after nine of 60 it is 100 again. Without the
  // shield there is no limit, and all 105 appear.
  for (int i = 0; i < 9; ++i) Fps(30);
  EXPECT_EQ(Shown(), 80) << "screens that show 30 frames a second";
  for (int i = 0; i < 9; ++i) Fps(60);
  EXPECT_EQ(Shown(), 100);
  Object::Fire(SceneEventType::SCENE_FPS_SHIELD, false);
  EXPECT_EQ(Shown(), 105);
}

TEST_F(DisplayTest, LowFrameRatesHidePetsAndHeroes) {
  auto add = [&](int64_t id, EntityType type, int64_t owner) {
    AddMonster(id, {90, 80}, {}, [=](SCVisibleObjEnter& msg) {
      msg.entity_type = int(type);
      msg.owner_obj_id = owner;
    });
  };
  // Pet 5 and hero 6 belong to the player, pet 7 to somebody else. A low rate hides all three,
  // whoever owns them.
  add(5, EntityType::Pet, 1), add(6, EntityType::Hero, 1), add(7, EntityType::Pet, 3);
  auto shown = [&] {
    std::string all;
    for (int64_t id : {5, 6, 7}) all += scene.GetObj<Monster>(id)->GetModel()->IsVisible() ? "+" : "-";
    return all;
  };
  FpsSampleUtil::Instance->SetFpsSampleInvalid(true);
  Fps(20);
  EXPECT_EQ(shown(), "---");
  // Like the limit for players this has a gap: 47 frames are not enough to bring them back, 60
  // are.
  Fps(47);
  EXPECT_EQ(shown(), "---") << "they don't come and go";
  Fps(60);
  EXPECT_EQ(shown(), "+++");
  // The setting for pets applies to 5 and 7 but not to the hero.
  Set(SETTING_TYPE::SHIELD_PET, true);
  EXPECT_EQ(shown(), "-+-");
}

// --- with the local server ---

struct RealmTest : TapTest {
  // Delivers what the server sends straight to the client. The type packs two numbers into one:
  // 258, for example, is split into 2 and 1.
  Player player{[this](int msg_type, const Body& body) { g.net.Recv(msg_type % 256, msg_type / 256, body); }};
  RealmTest() {
    // Drops what the client sent before it was connected, so that the server doesn't receive
    // requests from before the entry.
    g.net.sent.clear();
    player.Enter();
    g.Role(CREATURE_MOVE_SPEED, 60);
  }
  // Each round runs the client, hands its requests to the server and then runs the server, for 0.1
  // s each. Rounding can add a round: 1 less ten times 0.1 leaves a tiny rest above 0, so Play(1)
  // takes eleven.
  void Play(double seconds) {
    for (; seconds > 0; seconds -= 0.1) {
      g.Advance(0.1);
      // Takes the list away before walking through it, because an answer may make the client send
      // again, which would change the list during the loop.
      for (auto& [msg_type, body] : std::exchange(g.net.sent, {})) player.Recv(msg_type, body);
      player.Update(0.1);
    }
  }
};

TEST_F(RealmTest, WalksFromTheTownToTheValleyAndBack) {
  EXPECT_EQ(scene.GetSceneName(), "落霞镇");
  EXPECT_GE(scene.GetNpcList().size(), 3u);
  EXPECT_TRUE(scene.GetMonsterList().empty());
  const Role& passer_by = *scene.GetRoleList()[0];
  const Tile was = passer_by.GetLogicPos();
  // The target is the passage to the valley, so arriving there changes the scene and puts the role
  // at (100, 8).
  EXPECT_TRUE(Own().DoMoveByPos({100, 184}));
  Play(4);
  EXPECT_FALSE(passer_by.GetLogicPos() == was) << "people walk about";
  Play(4);
  EXPECT_EQ(scene.GetSceneName(), "落霞山谷");
  EXPECT_FALSE(scene.GetMonsterList().empty());
  EXPECT_EQ(Own().GetLogicPos(), (Tile{100, 8}));
  Play(0.1);
  Tap(Tile{100, 13});
  Play(1);
  // Entering again stands for a new login. The role has to be where it walked to, (100, 13), and
  // not at the entry of the valley.
  player.Enter();
  Play(0.1);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{100, 13})) << "the role returns to its place";
  Own().DoMoveByPos({100, 4});
  Play(1);
  EXPECT_EQ(scene.GetSceneName(), "落霞镇");
  EXPECT_EQ(g.SentCount(1, 1), 0) << "all steps were answered";
}

TEST_F(RealmTest, PassersByDoNotCoverTheRole) {
  auto& creatures = player.Get<World>().creatures;
  // Looks for a passer-by who strolls more than 3 tiles from home. Otherwise the place 4 tiles
  // beside the home would be out of reach anyway and the check would prove nothing.
  const auto walker = std::ranges::find_if(
      creatures, [](const Creature& who) { return who.type == EntityType::Role && who.range > 3; });
  ASSERT_NE(walker, creatures.end());
  walker->at = walker->home;
  const Tile role = player.Get<Spot>().at = {walker->home.x + 4, walker->home.y};
  int nearest = 4;
  // 2000 updates of 0.5 s are 1000 s of strolling. The minimum starts at 4, so ending at 4 means
  // that the walker has not come nearer once.
  for (int i = 0; i < 2000; ++i) {
    player.Update(0.5);
    nearest = std::min(nearest, Distance(walker->at, role));
  }
  EXPECT_EQ(nearest, 4);
}

TEST_F(RealmTest, TownsfolkHaveTheSameLevelAsInLists) {
  Play(1);
  // 600 updates of 5 s let 3000 s pass on the server alone, time for levels to change. The second
  // Play brings the news to the client.
  for (int i = 0; i < 600; ++i) player.Update(5);
  Play(1);
  size_t known = 0;
  for (const Role* role : scene.GetRoleList())
    if (const Person* who = People::Find(player, role->GetObjId())) {
      ++known;
      EXPECT_EQ(role->GetVo().GetAttr(CREATURE_LEVEL), who->Attr(CREATURE_LEVEL)) << who->name;
    }
  // Makes sure that the loop has compared something, since roles unknown to People are skipped.
  EXPECT_GE(known, 4u);
}

TEST_F(RealmTest, PutsTheRoleBackFromBlockedTiles) {
  GameMap& map = *HandleGameMapHandler->GetGameMap();
  // Goes right from the role to the first blocked tile and stops just before it. This relies on a
  // wall in that row.
  Tile wall = Own().GetLogicPos();
  while (!GameMapHelper::IsBlock(wall.x, wall.y)) ++wall.x;
  const Tile before{wall.x - 1, wall.y};
  Own().DoMoveByPos(before);
  Play(4);
  // Opens the tile in the client's map, so the client sets out while the server still refuses. The
  // role has to end on the tile before the wall.
  map.setZoneInfo(wall.x, wall.y, ZONE_TYPE_NONE);
  EXPECT_TRUE(Own().DoMoveByPos(wall));
  Play(1);
  EXPECT_EQ(Own().GetLogicPos(), before);
}

// --- friend or enemy ---

TEST_F(SceneObjects, EnemiesDependOnTheAttackMode) {
  using namespace GameEnum;
  AddRole(5, {90, 80}, {{ACTOR_TEAM_ID, 3}, {ACTOR_GUILD_ID, 4}, {ACTOR_CAMP, 1}});
  Role& target = *scene.GetObj<Role>(5);
  g.Role(ACTOR_CAMP, 2);
  // Team, guild and allied describe the player, and red the target's name. The target keeps team
  // 3, guild 4 and camp 1 throughout, against the player's camp 2.
  struct Case {
    int mode;
    int64_t team, guild;
    bool allied, red, enemy;
  };
  // In guild mode an alliance protects only a player who has a guild: guild 0 with an ally is
  // still an enemy, guild 5 with an ally is not. In mode ALL not even a common team and guild
  // protect, and in name colour mode only a red name makes an enemy.
  for (const Case& c : {Case{ATTACK_MODE_PEACE, 0, 0, false, true, false},
                        {ATTACK_MODE_TEAM, 0, 0, false, false, true},
                        {ATTACK_MODE_TEAM, 3, 0, false, false, false},
                        {ATTACK_MODE_GUILD, 0, 0, true, false, true},
                        {ATTACK_MODE_GUILD, 0, 4, false, false, false},
                        {ATTACK_MODE_GUILD, 0, 5, true, false, false},
                        {ATTACK_MODE_GUILD, 0, 5, false, false, true},
                        {ATTACK_MODE_ALL, 3, 4, true, false, true},
                        {ATTACK_MODE_NAMECOLOR, 0, 0, false, false, false},
                        {ATTACK_MODE_NAMECOLOR, 0, 0, false, true, true},
                        {ATTACK_MODE_CAMP, 0, 0, false, false, true}}) {
    g.Role(ACTOR_PK_MODE, c.mode);
    g.Role(ACTOR_TEAM_ID, double(c.team));
    g.Role(ACTOR_GUILD_ID, double(c.guild));
    g.Stub(Guild::GetGuildRelationship, c.allied ? GUILD_RELATIONSHIP::UNION : GUILD_RELATIONSHIP::NONE);
    target.GetVo().name_color_state = c.red ? 2 : 0;
    EXPECT_EQ(scene.IsEnemy(&target), c.enemy) << c.mode << " " << c.team << " " << c.guild;
    // Friend and enemy exclude each other and leave no third case for this target.
    EXPECT_EQ(scene.IsFriend(&target), !c.enemy);
  }

  std::string why;
  g.Role(ACTOR_PK_MODE, ATTACK_MODE_ALL);
  // Makes the target's own tile safe. This outranks even mode ALL, and the text says why. A
  // monster on the same tile can still be attacked, until the player only watches.
  HandleGameMapHandler->GetGameMap()->setZoneInfo(90, 80, ZONE_TYPE_SAFE);
  EXPECT_FALSE(scene.IsEnemy(&target, &why));
  EXPECT_EQ(why, "目标处于安全区");
  EXPECT_FALSE(scene.IsEnemy(&Own(), &why));
  EXPECT_TRUE(scene.IsEnemy(&AddMonster(6, {90, 80})));
  scene.SetIsWatching(true);
  EXPECT_FALSE(scene.IsEnemy(&AddMonster(6, {90, 80})));
  EXPECT_FALSE(scene.IsEnemy(nullptr));
}

// --- areas ---

struct AreaTest : SceneGame {
  // Plays the server's message that the role has entered an area with these attributes.
  void Enter(const std::string& name, std::set<int> attrs) {
    SCAreaAttr area;
    area.area_name = name;
    area.attr_t = std::move(attrs);
    g.Recv(area);
  }
};

TEST_F(AreaTest, RolesBlockTheWayInSomeAreas) {
  AddRole(5, {102, 80});
  // In an area with this attribute the tile of a role counts as blocked. The block has to move
  // along with the role and vanish with the next area, or free tiles would stay closed.
  Enter("落霞镇", {int(MapAreaAttribute::aaNotCrossMan)});
  EXPECT_TRUE(GameMapHelper::IsBlock(102, 80));
  Move(5, {103, 80});
  g.Advance(1.5);
  EXPECT_FALSE(GameMapHelper::IsBlock(102, 80));
  EXPECT_TRUE(GameMapHelper::IsBlock(103, 80));
  Enter("落霞镇", {});
  EXPECT_FALSE(GameMapHelper::IsBlock(103, 80));
}

TEST_F(AreaTest, AnnouncesSafeAndDangerousAreas) {
  std::string notices;
  g.Stub(SysMsgApi::FloatingTopRightText, [&](const std::string& text) { notices += text; });
  Enter("落霞镇", {});
  EXPECT_EQ(notices, "");
  // Sent twice but announced once: only a change between safe and dangerous is worth a notice. For
  // the same reason the town at the start brings none.
  Enter("危险区域", {});
  Enter("危险区域", {});
  EXPECT_EQ(std::exchange(notices, ""), "{wordcolor;ff2828;您已经离开安全区域}");
  Enter("落霞镇", {});
  EXPECT_EQ(notices, "{wordcolor;1eff00;您已经进入安全区域}");
}

TEST_F(AreaTest, AsksForTheAreasOfASceneOnce) {
  SceneArea& areas = *SceneArea::Instance;
  // The first call finds nothing and sends a request; the second, still without an answer, must
  // not send another.
  EXPECT_FALSE(areas.GetSceneAreaInfo(2));
  EXPECT_FALSE(areas.GetSceneAreaInfo(2));
  EXPECT_EQ(g.SentCount(65, 4), 1);
  auto area = [](const std::string& name, std::vector<std::pair<int, int>> outline) {
    SCSceneAreaInfo::Area made;
    made.area_name = name;
    for (auto [x, y] : outline) {
      made.point_list.emplace_back();
      made.point_list.back().x = x;
      made.point_list.back().y = y;
    }
    return made;
  };
  SCSceneAreaInfo msg;
  msg.scene_id = 2;
  // The dangerous area goes into the list, and the other one becomes the default, although it
  // comes second in the message.
  msg.area_list = {area("危险区域", {{1, 1}, {5, 1}, {5, 5}}), area("青石谷", {{0, 0}, {0, 1}, {1, 1}})};
  g.Recv(msg);
  const auto* known = areas.GetSceneAreaInfo(2);
  ASSERT_TRUE(known);
  EXPECT_EQ(known->default_area.area_name, "青石谷");
  ASSERT_EQ(known->area_list.size(), 1u);
  EXPECT_TRUE(known->area_list[0].is_danger);
}

// --- hidden parts and composed effects ---

TEST(SceneRoleParts, HidesPartsByScene) {
  Game g;
  int scene_id = 401;
  bool slow = false;
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  g.Stub(SceneApi::IsPingbiOffice, [&] { return slow; });
  RoleVo vo;
  // Sets the four attributes to 5 again each time, because the check overwrites hidden ones with
  // 0. The result has a digit for each: title, warpath, wings and level.
  auto enter = [&](int id) {
    scene_id = id;
    for (int key : {ACTOR_CURRENT_HEAD_TITLE, ACTOR_WARPATH_ID, ACTOR_WING_APPEARANCE, CREATURE_LEVEL})
      vo.SetAttr(key, 5);
    CheckRolePartVisible(vo);
    std::string left;
    for (int key : {ACTOR_CURRENT_HEAD_TITLE, ACTOR_WARPATH_ID, ACTOR_WING_APPEARANCE, CREATURE_LEVEL})
      left += std::to_string(vo.GetAttr(key));
    return left;
  };
  EXPECT_EQ(enter(1), "5555");
  // Scene 401 hides only the title, scene 402 also warpath and wings. A low frame rate adds
  // warpath to what 401 hides. The level is no visible part and stays.
  EXPECT_EQ(enter(401), "0555");
  EXPECT_EQ(enter(402), "0005");
  slow = true;
  EXPECT_EQ(enter(401), "0055");
  EXPECT_EQ(enter(1), "5555");  // where nothing is hidden, low frame rates hide nothing either

  const MainRoleVo& main_role = *GameVoManager::Instance->GetMainRoleVo();
  // Repeats the choice for the player's own role, where the result is asked for separately. Going
  // from 402 to 401 shows that it is cleared again.
  scene_id = 402;
  CheckMainRolePartVisible();
  EXPECT_TRUE(CheckMainRolePartHide(main_role));
  scene_id = 401;
  CheckMainRolePartVisible();
  EXPECT_FALSE(CheckMainRolePartHide(main_role));
}

TEST(SceneExplodeEffect, ScattersEffectsOverTilesAndTime) {
  Game g;
  std::vector<std::shared_ptr<EffectObjVo>> made;
  // Collects the effects instead of creating them, so their places and types can be counted.
  g.Stub(SceneApi::CreateEffectObj, [&](const std::shared_ptr<EffectObjVo>& vo) { made.push_back(vo); });
  auto count = [&](auto is_it) {
    return std::count_if(made.begin(), made.end(), [&](auto& vo) { return is_it(*vo); });
  };
  auto is_grid = [](const EffectObjVo& vo) { return vo.effect_id == 20001; };
  PlaySceneExplodeEffect(1, 10, 20);
  // Half of the six grid effects come at once and the others within 1.1 s. One of the first lies a
  // tile to the left of the centre (10, 20).
  EXPECT_EQ(count(is_grid), 3);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20001 && vo.pos_x == 9 && vo.pos_y == 20; }), 1);
  EXPECT_EQ(count([](auto& vo) {
              return vo.effect_id == 20005 && vo.effect_type == EffectType::Continue &&
                     vo.remain_time == 3000;
            }),
            1);
  g.Advance(1.1);
  EXPECT_EQ(count(is_grid), 6);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20002 || vo.effect_id == 20003; }), 6);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20004 && vo.effect_type == EffectType::Explode; }),
            6);
  // The scatter is random but must stay within 3 tiles of the centre in both directions.
  for (auto& vo : made) EXPECT_TRUE(std::abs(vo->pos_x - 10) <= 3 && std::abs(vo->pos_y - 20) <= 3);

  RoleVo role;
  EXPECT_EQ(CheckReplaceSkillEffect(301, role), 301);
  // The attribute turns effect 301 into 302. Effect 303 has no replacement and comes back
  // unchanged.
  role.SetAttr(ACTOR_SKILL_EXT_ONE, 1);
  EXPECT_EQ(CheckReplaceSkillEffect(301, role), 302);
  EXPECT_EQ(CheckReplaceSkillEffect(303, role), 303);
}

// --- names in a crowd ---

TEST_F(MainRoleTest, HidesNamesThatLieOverOthers) {
  const Tile beside{kField.x + 4, kField.y};
  // Two monsters share a tile, and the third stands on the tile of the player's role, whose name
  // comes before all others.
  Monster &first = AddMonster(7, beside), &second = AddMonster(8, beside), &own = AddMonster(9, kField);
  auto covered = [&] {
    return std::array{first.IsNameCovered(), second.IsNameCovered(), own.IsNameCovered()};
  };
  g.Advance(0.5);
  // With equal rank the earlier monster keeps its name and the later one loses it. The covered
  // name is faded out completely.
  EXPECT_EQ(covered(), (std::array{false, true, true}));
  EXPECT_EQ(second.GetNameBoard()->GetRootNode()->getOpacity(), 0);
  // Selecting the second one raises its rank, so the two swap. The player's own name is not
  // affected.
  second.OnClick();
  g.Advance(0.5);
  EXPECT_EQ(covered(), (std::array{true, false, true}));
  EXPECT_FALSE(Own().IsNameCovered());
  // Two tiles aside the third name no longer overlaps the player's and has to return.
  Move(9, {kField.x - 2, kField.y});
  g.Advance(3);
  EXPECT_FALSE(own.IsNameCovered());
}

}  // namespace

namespace {

TEST(SharedScene, PlayersSeeEachOther) {
  Game g({"GameMapHelper", "MapLoading", "FightCtrl", "GuajiCtrl", "Scene"});
  Player& player = g.UseRealm();
  // A second player on the same server, whose messages are recorded instead of shown in a scene.
  SecondClient other(player.server, "风清扬");
  g.Advance(1);
  const int64_t id = other.player.role_id;
  const Scene& scene = *Scene::Instance;
  ASSERT_TRUE(scene.GetObj<Role>(id));
  // A change of looks has to reach the others nearby and not only the player who made it.
  player.SetAttr(OBJ_ATTR::ACTOR_WEAPON_APPEARANCE, 41);
  EXPECT_GE(other.Count(0, SCEntityAttrChange().cmd_id), 1);

  // The request names the tile where the step starts, so it has to be the server's current one.
  const Tile from = other.player.Get<Spot>().at;
  CSMoveReq step;
  step.pos_x = from.x;
  step.pos_y = from.y;
  step.dir = 4;
  other.Send(step);
  other.player.SetAttr(OBJ_ATTR::ACTOR_WEAPON_APPEARANCE, 42);
  g.Advance(1);
  // Compares the scene of the first client with the server's record. The next line makes sure that
  // the step was really taken, since equal positions alone would also fit a refused one.
  EXPECT_EQ(scene.GetObj<Role>(id)->GetLogicPos(), other.player.Get<Spot>().at);
  EXPECT_FALSE(from == other.player.Get<Spot>().at);
  EXPECT_EQ(scene.GetObj<Role>(id)->GetAttr(OBJ_ATTR::ACTOR_WEAPON_APPEARANCE), 42);

  const double hp = player.attrs[OBJ_ATTR::CREATURE_HP_L];
  CSNearAttackReq strike;
  strike.obj_id = player.role_id;
  other.Send(strike);
  // In peace mode the strike is ignored. After the change of mode and another second the same
  // request does harm.
  EXPECT_EQ(player.attrs[OBJ_ATTR::CREATURE_HP_L], hp) << "in peace";
  other.player.attrs[OBJ_ATTR::ACTOR_PK_MODE] = GameEnum::ATTACK_MODE_ALL;
  other.player.Update(1);
  other.Send(strike);
  EXPECT_LT(player.attrs[OBJ_ATTR::CREATURE_HP_L], hp);

  Transfer(other.player, {2, {98, 24}});
  g.Advance(0.2);
  // A player who goes to another scene has to vanish from this one.
  EXPECT_FALSE(scene.GetObj<Role>(id));
}

TEST(SafeGround, IsReportedWhileTheRoleWalks) {
  Game g({"GameMapHelper", "MapLoading", "FightCtrl", "GuajiCtrl", "Scene", "SceneArea"});
  Player& player = g.UseRealm();
  // Places the player on the server directly and waits for the report to arrive, so the answer
  // comes from the server's message and not from a walk.
  auto is_safe = [&](Spot spot) {
    player.Get<Spot>() = spot;
    g.Advance(0.5);
    return SceneApi::IsSafe();
  };
  const Spot town = GetEntry(1);
  Transfer(player, town);
  // The first report may already be here; if not, the second half waits for it.
  EXPECT_TRUE(SceneApi::IsSafe() || is_safe(town));
  EXPECT_FALSE(is_safe({town.scene_id, {20, 20}})) << "beyond its walls";
  EXPECT_TRUE(is_safe(town));
}

struct NewScene : testing::Test {
  static constexpr int kCave = 4000;
  Game g{{"GameMapHelper", "MapLoading", "FightCtrl", "SkillCtrl", "GuajiCtrl", "Scene"}};

  // Adds a scene as a row of the table. It uses the resources of scene 2, is reached by a gate in
  // scene 1 at (100, 93) and has a door at (98, 24) that leads back to (100, 97). The tests start
  // the server afterwards, so it finds the row.
  NewScene() {
    const Value gate{{"scene", 1}, {"x", 100}, {"y", 93}}, entry{{"x", 98}, {"y", 20}};
    const Value back{{"x", 98}, {"y", 24}, {"scene", 1}, {"to_x", 100}, {"to_y", 97}},
        ore{{"id", 9}, {"x", 99}, {"y", 20}, {"seconds", 2}, {"for_all", true}};
    GlobalTable("Config_scenelist")
        .Set(kCave, {{"res_id", 2},
                     {"name", "龙渊"},
                     {"type", 1},
                     {"entry_point", entry},
                     {"ways", Value::List({gate})},
                     {"doors", Value::List({back})},
                     {"gathers", Value::List({ore})}});
  }
};

TEST_F(NewScene, NeedsOnlyARowOfTheTable) {
  Player& player = g.UseRealm();
  g.Advance(1);
  // The target lies in another scene, so the role has to find the gate by itself, pass through it
  // and walk on to the tile.
  GuajiCtrl::Instance->MoveToPos(kCave, 98, 21);
  g.Advance(6);
  const Scene& scene = *Scene::Instance;
  EXPECT_EQ(scene.GetSceneName(), "龙渊");
  EXPECT_EQ(scene.GetSceneType(), SceneType::WildBoss);
  EXPECT_EQ(scene.GetMainRole()->GetLogicPos(), (Tile{98, 21}));
  EXPECT_EQ(player.Get<Spot>().scene_id, kCave);
  // Monsters belong to a scene and not to its map, so sharing the resources of the valley brings
  // none of them here.
  EXPECT_EQ(scene.GetCount(SceneObjType::Monster), 0) << "those of the valley live in the valley";
  GuajiCtrl::Instance->MoveToPos(1, 100, 97);
  g.Advance(6);
  EXPECT_EQ(scene.GetSceneId(), 1);
}

std::string gathered;
// The handler is registered when the program starts and so can't capture a test's variable. It
// writes to the one above, which each user has to clear first.
const WorldEvents hears = WorldEvents().Gathered(
    [](Player& player, const Creature& thing) { gathered += player.name + std::to_string(thing.kind); });

TEST_F(NewScene, SharedOreGoesToTheFirstGatherer) {
  gathered.clear();
  Player& player = g.UseRealm();
  SecondClient other(player.server, "风清扬");
  for (Player* who : {&player, &other.player}) Transfer(*who, GetEntry(kCave));
  g.Advance(1);
  const Scene& scene = *Scene::Instance;
  ASSERT_EQ(scene.GetGatherList().size(), 1u);
  const int64_t id = scene.GetGatherList().front()->GetObjId();
  CSCollectingReq request;
  request.target_id = id;
  other.Send(request);
  // After 1 of the 2 seconds the gatherer steps aside. The 2 s that follow would have been enough
  // to finish, so the empty text shows that leaving has cancelled the work.
  other.player.Update(1);
  other.player.Get<Spot>().at.y += 1;  // leaves, which ends the gathering
  other.player.Update(2);
  EXPECT_EQ(gathered, "");

  // Selecting the ore makes the player's role gather. The other one begins again a second later
  // and is therefore too late.
  Object::Fire(ObjectEventType::BE_SELECT, scene.GetGatherList().front(), "scene");
  g.Advance(1);
  EXPECT_TRUE(scene.GetMainRole()->IsCollectting());
  other.Send(request);
  g.Advance(2);
  // The first gatherer's name and the kind 9, once. The ore disappears for both players, not only
  // for the one who took it.
  EXPECT_EQ(std::exchange(gathered, ""), "剑客9");
  EXPECT_FALSE(scene.GetMainRole()->IsCollectting());
  EXPECT_TRUE(scene.GetGatherList().empty());
  EXPECT_FALSE(other.player.Get<World>().Find(id));
  // Time enough for the second gatherer to finish, but the ore was gone, so nothing is credited.
  // Meanwhile a new one has grown, under the same id.
  other.player.Update(3);
  g.Advance(6);
  EXPECT_EQ(gathered, "");
  EXPECT_EQ(scene.GetGatherList().size(), 1u) << "the next one";
  EXPECT_TRUE(other.player.Get<World>().Find(id));
}

}  // namespace
