/*
 * Plays a timed contest on a peak scene: entering, striking other roles, ranking, the award and
 * the way back to town. The Summit tests run the client against a realm and read attributes, scene
 * and bag straight from its role. The SummitTold tests use no realm; they hand messages to the
 * client and look at what it shows and sends. The last test goes over sockets. Time is moved by
 * shifting ServerCalendar::ahead, so the start and the end of a contest are reached at once.
 */
#include "boot/modules.h"
#include "game/cross_server/api.h"
#include "game/cross_top/api.h"
#include "game/cross_top/commands.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kSys = ProtocolIDConst::CrossServer;

struct Summit : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const int peak = int(Cfg("TopHuaShanCfg")["nSceneId"].Int());

  Summit() {
    Turn(100);
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
  void Turn(double since, double hour = 12) {  // so many seconds after the start of a contest
    auto& calendar = player.Get<ServerCalendar>();
    // Adds the gap between the wanted time and Now, so the clock lands there wherever it stood
    // before, even if that means going back. Turn(1150) leads to 12:19:10, as 12 * 3600 + 1150 =
    // 44350 seconds after Today.
    calendar.ahead += calendar.Today() + hour * 3600 + since - calendar.Now();
    g.Pass(1);
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  void Climb() {
    g.Open("CrossTop#Top");
    g.Press("btnMatch");
    // A failed ASSERT ends Climb but not the test that called it, which then goes on from whatever
    // scene it is in.
    ASSERT_TRUE(IsAt(peak));
    g.Advance(1);
  }
  // A round strikes the first living role it finds, then lets 2.5 seconds pass, in which the
  // fallen may be revived. A round that finds none is still used up, so times is an upper limit
  // for the kills.
  void StrikeDown(int times) {
    for (; times > 0; --times) {
      for (Creature& who : player.Get<World>().creatures)
        if (who.type == EntityType::Role && who.hp > 0) {
          Strike(player, who, 1e7);
          break;
        }
      g.Pass(2.5);
    }
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
};

TEST_F(Summit, IsOpenAtItsHours) {
  // With since at 100 these are 0:01:40, 1:01:40 and 23:01:40.
  for (auto [hour, is_open] : {std::pair(0., false), {1., true}, {23., true}}) {
    Turn(100, hour);
    EXPECT_EQ(CrossTop::isOpen(), is_open) << hour;
  }
}

// A scroll that is used automatically at low HP must not take the role out of the contest.
TEST_F(Summit, IsNotLeftByAScrollAtLowHp) {
  constexpr int kScroll = 1172;
  Object::Fire(LoginEventType::LOADING_COMPLETED);
  SettingApi::ChangeGuaJiSetting(GUAJI_SETTING_TYPE::HP_AUTO_RUN, true);
  Climb();
  Give(player, {{"id", kScroll}, {"count", 1}});
  // The scroll is in the bag and the setting is on before HP drops to a tenth, so both are in
  // place while the five seconds pass.
  player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L] / 10);
  g.Pass(5);
  EXPECT_EQ(player.Get<Spot>().scene_id, peak);
}

TEST_F(Summit, IsWonByTheMostKills) {
  SecondClient other(player.server, "故人");
  // The rival enters first, so that StrikeDown has another role to find once the player is up.
  other.Send(CrossTopCmd::kEnter);
  Climb();
  ASSERT_TRUE(IsOpen("CrossTopOpt"));
  EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_ALL);
  EXPECT_EQ(g.Text("labMyRank"), L("Rank.Tip1"));
  StrikeDown(20);
  EXPECT_EQ(g.Text("labMyRank"), "1");
  g.Press("richLink");
  ASSERT_TRUE(IsOpen("CrossTopRank"));
  EXPECT_EQ(g.Text("labMyPoint"), "1000");
  Feature::CloseViewByDef("CrossTopRank");

  // Taken before the clock passes the end, so the difference below leaves out what the bag held
  // already.
  const int64_t had = g.Count(276);
  other.got.clear();
  Turn(1150);
  EXPECT_FALSE(CrossTop::isOpen());
  EXPECT_NE(g.Dialog().Text().find(player.name), std::string::npos);
  EXPECT_EQ(other.Count(CrossTopCmd::kWinner), 1);
  EXPECT_EQ(g.Count(276) - had, 20);
  g.Dialog().Ok();
  g.Pass(16);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  EXPECT_FALSE(IsOpen("CrossTopOpt"));
  EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
}

// A role whose link is lost at the end gets its award, and is in town when it returns.
TEST_F(Summit, PaysAnOfflineRoleAndBringsItHome) {
  SecondClient other(player.server, "故人");
  other.Send(CrossTopCmd::kEnter);
  // The id is kept here because the login below needs it after the role has left.
  const int64_t id = other.player.role_id, had = Count(other.player, {{"id", 276}});
  for (int i = 0; i < 40; ++i) WorldEvents::TellDid(other.player, "beat");
  // The order matters: the role leaves during the contest, and the clock passes the end while it
  // is away.
  other.player.Leave();
  Turn(1150);
  g.Pass(20);
  CSLoginRoleReq enter;
  enter.role_id = id;
  other.Send(ProtocolIDConst::Login, 1, Str("故人"), Int(1));
  other.Send(enter);
  for (int i = 0; i < 3; ++i) other.player.Update(0.1);
  EXPECT_GT(Count(other.player, {{"id", 276}}), had);
  EXPECT_EQ(other.player.Get<Spot>().scene_id, kTown.scene_id);
}

TEST_F(Summit, RevivesTheDeadThereAndCanBeLeft) {
  Climb();
  player.SetAttr(CREATURE_HP_L, 0);
  g.Pass(4);
  EXPECT_TRUE(IsAlive(player));
  ASSERT_TRUE(IsAt(peak));
  g.Press("btnExit");
  g.Dialog().Ok();
  g.Pass(1);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Advance(1);
  EXPECT_FALSE(IsOpen("CrossTopOpt"));
  EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
}

// --- messages sent by the test ---

struct SummitTold : testing::Test {
  Game g{{"CrossTopCtrl", "ActivityCtrl"}};
  const Value cfg = Cfg("TopHuaShanCfg");
};

TEST_F(SummitTold, RefusesWeakRoles) {
  const double power = cfg["needBattle"].Num(), circle = cfg["needCricle"].Num();
  const struct {
    double power, circle;
    // The role that meets both limits comes last, so the two refused presses are checked while
    // nothing has been sent yet.
    int sent;
  } cases[] = {{power - 1, circle, 0}, {power, circle - 1, 0}, {power, circle, 1}};
  g.Open("CrossTop#Top");
  for (const auto& role : cases) {
    g.Role(ACTOR_BATTLE_POWER, role.power);
    g.Role(ACTOR_CIRCLE, role.circle);
    g.Press("btnMatch");
    EXPECT_EQ(g.SentCount(CrossTopCmd::kEnter), role.sent) << role.power << " " << role.circle;
  }
}

TEST_F(SummitTold, ShowsItsPanelOnlyOnThePeak) {
  int scene_id = 1;
  // Captures scene_id by reference, so what enter sets is what the client reads from then on.
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  auto enter = [&](int id) {
    // Set before the events fire, since their handlers may ask for the scene.
    scene_id = id;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, id, SceneType{}, 0);
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(0.5);
    return Feature::IsOpenByDef("CrossTopOpt");
  };
  const int peak = int(cfg["nSceneId"].Int());
  g.Recv(kSys, 122, UInt(60));
  EXPECT_FALSE(enter(1));
  EXPECT_TRUE(enter(peak));
  g.Recv(kSys, 120, UShort(10), UInt(12345));
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labMyRank"), "10");
  // After the 11 the label goes from "10" to the text for a role without a rank. The row shows
  // 54321 in units of 10000 with one decimal, hence 5.4.
  g.Recv(kSys, 121, UChar(11), UInt(12345), UChar(1), Str("青衫客"), UInt(54321));
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labMyRank"), L("Rank.Tip1"));
  EXPECT_EQ(g.Text(g.Row("phRank", 1)["labPoint"]), "5.4万");
  EXPECT_FALSE(enter(1));
  // The same message as the one before the climb, but now off the peak, so it must not bring the
  // panel back.
  g.Recv(kSys, 122, UInt(60));
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("CrossTopOpt")) << "it comes too late";
}

// --- over real sockets, with a change of the server on both ways ---

struct SummitOnNet : PlayedClient {};

TEST_F(SummitOnNet, IsClimbedAndLeftAlsoAfterALostLink) {
  StartOnNet();
  ASSERT_TRUE(IsThere("落霞镇")) << Place() << logged;
  auto& calendar = Server().Get<ServerCalendar>();
  // The same shift as in Summit::Turn, to 12:00:10, on the realm behind the sockets. The client
  // has to learn of it, hence the wait for isOpen.
  calendar.ahead += calendar.Today() + 12 * 3600 + 10 - calendar.Now();
  ASSERT_TRUE(Until([] { return CrossTop::isOpen(); }));
  Feature::OpenViewByDef("CrossTop#Top");
  Press("CrossTop#Top", "btnMatch");
  ASSERT_TRUE(IsThere("巅峰之巅")) << Place() << logged;
  ASSERT_TRUE(Until([] { return Feature::IsOpenByDef("CrossTopOpt"); }));
  ComeBack();
  ASSERT_TRUE(IsThere("巅峰之巅")) << Place() << logged;
  Press("CrossTopOpt", "btnExit");
  PressShown("btn_OK");
  ASSERT_TRUE(IsThere("落霞镇")) << Place() << logged;
  EXPECT_FALSE(Feature::IsOpenByDef("CrossTopOpt"));
  EXPECT_EQ(int(Server().attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
}

}  // namespace
