/*
 * Plays hanging up through the client's windows against the local server, from the choice of a
 * place to the gains. The fixture counts returns to the selection of roles instead of leaving, and
 * moves the server's clock instead of waiting for hours. Begin brings the role to scene 13, with
 * or without the right to work offline, and the tests go on from there with an absence, a death,
 * taps or a transfer.
 */
#include "boot/modules.h"
#include "game/boss/hang_up/guaji_cc.h"
#include "game/guaji/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Runs on through all tests of the program, so a test must compare it with an earlier value and
// not with 0.
int bosses = 0;  // killed
const WorldEvents news = WorldEvents().Killed([](Player&, Kill& kill) { bosses += kill.is_boss; });

struct HangingUp : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  int left = 0;      // exits to the selection of roles
  int promised = 0;  // seconds for a kill
  HangingUp() {
    g.Stub(Misc2::ReturnToRole, [this] { ++left; });
    g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
    player.Get<ServerCalendar>().SetOpenDays(9);
    g.Day(9);
    g.Advance(1);
  }

  // The nobility is set twice, as an attribute for the server and by a message for the client,
  // because each side decides for itself whether the role works offline.
  void Begin(bool offline) {
    player.SetAttr(ACTOR_NOBILITY_LEVEL, offline ? 2 : 1);
    offline ? g.Recv(ProtocolIDConst::VIP, 6, UChar(2), UChar(0), UChar(0))
            : g.Recv(ProtocolIDConst::VIP, 6, UChar(1), UChar(0));
    g.Open("Boss#WildBoss#GuaJi");
    g.Press(g.Row("phList", 1));
    const std::string promise = g.Text("richDesc3");
    // Skips the words before the number, as atoi would give 0 for them.
    promised = std::atoi(promise.c_str() + promise.find_first_of("0123456789"));
    g.Press("btnDo");
    g.Advance(offline ? 0.5 : 20);  // the player reads the dialog
    // Online the dialog comes before the request, and this Ok sends it. Offline it comes with the
    // new state and just explains the exit.
    g.Dialog().Ok();
    EXPECT_TRUE(g.Until([] { return SceneApi::GetSceneId() == 13; })) << g.Notices();
    g.Advance(1);
    EXPECT_TRUE(Feature::IsOpenByDef("BossVIPGuaJi"));
    EXPECT_FALSE(Feature::IsOpenByDef("MainuiWildTarget")) << "it would lie over that";
  }
  // The taps are 0.5 seconds apart: more than the 0.1 in which a repeated tap is dropped, less
  // than the 2 that a pair may take.
  void TapTwice() {
    const Node screen = g.N("labKills").As()->getParent();
    g.Click(screen);
    g.Advance(0.5);
    g.Click(screen);
    g.Advance(1);
  }
  // Time offline, then a new login.
  void BeAway(double seconds) {
    // The id is put back after Leave, so that the same role enters again.
    const int64_t role_id = player.role_id;
    player.Leave();
    player.Get<ServerCalendar>().ahead += seconds;
    player.role_id = role_id;
    player.Enter();
    g.Advance(1);
  }
};

TEST_F(HangingUp, PaysTheReportOfAnHourOnce) {
  Begin(true);
  EXPECT_TRUE(Feature::IsOpenByDef("BossGuaJiCountDown"));
  // One second more than the countdown of 30.
  g.Pass(31);
  EXPECT_EQ(left, 1);
  // Less than a minute away, so hanging up goes on. The time still counts for the report: 20 +
  // 3600 = 3620.
  BeAway(20);
  EXPECT_FALSE(BossGuaJiCC::Instance->HasRemind()) << "only the link was lost";
  EXPECT_TRUE(Feature::IsOpenByDef("BossVIPGuaJi"));
  BeAway(3600);
  EXPECT_FALSE(Feature::IsOpenByDef("BossVIPGuaJi"));
  const BossGuaJiCC::Report report = BossGuaJiCC::Instance->GetReport();
  ASSERT_TRUE(report.hasProfit);
  EXPECT_GT(report.killCount, 30);
  EXPECT_NEAR(report.time, 3620, 2);
  EXPECT_EQ(report.usePi, report.killCount * 2);
  BeAway(5);
  EXPECT_EQ(BossGuaJiCC::Instance->GetReport().killCount, report.killCount) << "it waits";

  const int64_t boxes = g.Count(8453);
  const double coins = player.attrs[ACTOR_BIND_COIN_L];
  g.Open("BossGuaJiProfit");
  g.Press("btnDo");
  // Claims again right after the button. The exact differences below show that the gains are paid
  // once.
  BossGuaJiCC::Instance->SendGetProfit();
  g.Advance(1);
  EXPECT_FALSE(BossGuaJiCC::Instance->HasRemind());
  // Positions 1 and 5 need all five awards in the list, as awards with a count of zero are left
  // out.
  EXPECT_EQ(player.attrs[ACTOR_BIND_COIN_L] - coins, report.killProfit[1]["count"].Num());
  EXPECT_EQ(g.Count(8453) - boxes, report.killProfit[5]["count"].Int());
}

// The promised time for a kill is about right if the player stays.
TEST_F(HangingUp, PromisesARealisticTimeForAKill) {
  constexpr double kStays = 240;
  Begin(false);
  const int before = bosses;
  g.Pass(kStays);
  // Dividing by at least 1 makes a stay without a kill count as 240 seconds for one.
  const double each = kStays / std::max(bosses - before, 1);
  EXPECT_GT(each, promised / 2);
  EXPECT_LT(each, promised * 2);
}

TEST_F(HangingUp, FightsOnAfterADeathOrAStop) {
  Begin(false);
  player.SetAttr(CREATURE_HP_L, 0);
  g.Advance(1);
  Revive(player, player.Get<Spot>());
  g.Pass(3);
  EXPECT_TRUE(Feature::IsOpenByDef("BossVIPGuaJi"));
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto) << "a death";
  // Fight answers the change of type and sets Auto again, without a new scene or a revival.
  Guaji::TurnOff();
  g.Advance(0.1);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto) << "other code has stopped it";
}

TEST_F(HangingUp, FightsAlsoIfTheRoleHasWaitedAtADoor) {
  Transfer(player, {kTown.scene_id, {100, 181}});
  g.Pass(1);
  // Leaves the role on its way to another scene, so that hanging up has to replace that way with
  // the fight.
  Guaji::MoveToSceneMonster(2, 98, 24, 1);
  Begin(false);
  EXPECT_FALSE(Guaji::IsOnWay());
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto);
}

TEST_F(HangingUp, StopsAtFullFatigueUntilTheGainsAreClaimed) {
  Begin(true);
  // Three days allow more kills than the fatigue does, so the report stops at 1000, which is 500
  // kills of 2 each.
  BeAway(86400 * 3);
  EXPECT_EQ(BossGuaJiCC::Instance->GetReport().usePi, 1000);
  g.Open("Boss#WildBoss#GuaJi");
  g.Press(g.Row("phList", 1));
  g.Press("btnDo");
  // The client tests fatigue first, so this text also shows that the new day has reset it.
  EXPECT_TRUE(g.Notices().ends_with("您有离线收益未领取，请先领取上次收益！")) << g.Notices();
}

TEST_F(HangingUp, EndsWithTwoTapsAndShowsTheGains) {
  const double before = player.attrs[ACTOR_BIND_GOLD];
  Begin(false);
  const double then = player.attrs[ACTOR_BIND_GOLD];  // monsters may drop some, too
  EXPECT_FALSE(Feature::IsOpenByDef("BossGuaJiCountDown")) << "it works only while the player is there";
  EXPECT_GT(g.N("labKill1").As()->convertToWorldSpace({0, 0}).x, 0);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto);
  Give(player, {{"type", 18}, {"id", 0}, {"count", 700}});
  g.Advance(0.5);
  CSGetBagListReq().EncodeAndSend();  // a new list of the bag changes nothing
  // Marks 500 of the gold as recycled, which moves it from labKill2 to labBack1.
  Feature::FlushOpenByDef("BossVIPGuaJi", 0, "recycle", {{"exp", 0}, {"yb", 500}});
  g.Advance(1.5);
  const Node screen = g.N("labKills").As()->getParent();
  g.Click(screen);
  g.Advance(2.5);
  // The first tap has expired after 2 seconds, so this one is a first again. The wait after it
  // lets it expire too, so that TapTwice begins from zero.
  g.Click(screen);
  EXPECT_TRUE(Feature::IsOpenByDef("BossVIPGuaJi")) << "too slow";
  g.Advance(2.5);
  const double last = player.attrs[ACTOR_BIND_GOLD];
  TapTwice();
  EXPECT_FALSE(Feature::IsOpenByDef("BossVIPGuaJi"));
  // Adds the recycled 500 to compare with the gold owned. The window took its start value between
  // `before` and `then`, so the two differences enclose the result.
  const double gained = std::atof(g.Text("labKill2").c_str()) + 500;
  EXPECT_GE(gained, last - then);
  EXPECT_LE(gained, player.attrs[ACTOR_BIND_GOLD] - before);
  EXPECT_EQ(g.Text("labBack1"), "500");
  g.Press("btnDo");
  EXPECT_TRUE(Feature::IsOpenByDef("MainuiWildTarget"));
}

// Its countdown would later throw the player out of the game.
TEST_F(HangingUp, ClosesItsWindowsWhenTheRoleGoesElsewhere) {
  Begin(true);
  Transfer(player, kTown);
  g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
  // Longer than the countdown, which would raise `left` to 1 if it still ran.
  g.Pass(35);
  EXPECT_FALSE(Feature::IsOpenByDef("BossVIPGuaJi"));
  EXPECT_EQ(left, 0);
}

}  // namespace
