/*
 * Plays the escort of a single cart through the client's windows against a local server, and
 * checks the windows, the cart's whereabouts and the stones gained. All tests but the last share a
 * fixture that gives the role bound coins and hires a cart by pressing buttons. Time then passes
 * until a condition holds or a limit is reached, often until the EscortEnd window opens. Changes
 * through `player` act on the server's side, while `g` plays the client. The last test runs over
 * sockets with a fixture of its own and cuts the connections on the way.
 */
#include "game/escort/commands.h"
#include "game/escort/escort_cc.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/activity_commands.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "tests/activity_game.h"
#include "tests/boot/played_client.h"
#include "tests/second_client.h"

namespace {

constexpr int kStart = 4701, kStone = 276;

struct EscortTest : ActivityGame {
  EscortTest() : ActivityGame(InScene({"EscortCtrl", "QuestCtrl", "ChatCtrl"}), 10) {
    player.SetAttr(OBJ_ATTR::ACTOR_BIND_COIN_L, 1e6);
  }
  // Hiring brings up a question at ordinary hours but none while awards are doubled, so the dialog
  // is confirmed only if it is there. Whether a cart really came is left to the caller to check.
  void Hire(int tier) {
    g.Open("Escort");
    g.Press(g.Row("phList", tier)["btn"]);
    if (g.HasDialog()) g.Dialog().Ok();
    g.Pass(1);
  }
  // Looks only through the monsters of the client's current scene, so null can also mean that the
  // cart stands in another scene.
  Monster* FindCart() {
    for (Monster* who : Scene::Instance->GetMonsterList())
      if (who->IsMainRoleBiaoche()) return who;
    return nullptr;
  }
  // The type is written with :: because this method hides its name inside the struct.
  static void Touch() { Object::Fire(LayerEventType::TOUCH_BEGAN, std::make_shared<::Touch>()); }
  // Needs a cart in the scene, as the result of FindCart is used unchecked; conditions therefore
  // test FindCart first.
  double GetDistance() {
    const Tile cart = FindCart()->GetLogicPos(), own = Scene::Instance->GetMainRole()->GetLogicPos();
    return std::hypot(cart.x - own.x, cart.y - own.y);
  }
};

TEST_F(EscortTest, BringsTheCartThroughTheDoorAndIsPaid) {
  Talk(kStart);
  EXPECT_NE(g.Text("rich_content").find("选一辆镖车"), std::string::npos) << "a link to the window";
  const int64_t stones = g.Count(kStone);
  Hire(1);
  ASSERT_TRUE(IsOpen("EscortOpt") && FindCart()) << g.Notices();
  // The second tier is paid in bound gold, so the role gets some: the request below should then
  // fail because of the cart that is already there. The two stones at the end are the award of the
  // first one.
  player.SetAttr(OBJ_ATTR::ACTOR_BIND_GOLD, 1e4);
  Ask(player, EscortCmd::kHire, 2);  // a better one, while the first is still there
  double farthest = 0;
  // The distance is taken at every check on the way and not just at the end, so a role that runs
  // ahead for a while is noticed, too.
  g.Pass(400, [&] {
    if (FindCart()) farthest = std::max(farthest, GetDistance());
    return IsOpen("EscortEnd");
  });
  ASSERT_TRUE(IsOpen("EscortEnd")) << Scene::Instance->GetSceneName();
  EXPECT_LT(farthest, 9) << "the role waits for it";
  g.Pass(1);
  EXPECT_EQ(g.Count(kStone) - stones, 2);
  EXPECT_NE(g.Text("richCount").find("2/3"), std::string::npos) << g.Text("richCount");
  ExpectGone({"EscortOpt"});
  EXPECT_FALSE(FindCart());
}

TEST_F(EscortTest, CartsCostMoneyAndAreLimitedPerDay) {
  SecondClient role(player.server, "故人");
  // Both kinds of coins are emptied, so that neither can pay for the cart.
  role.player.SetAttr(OBJ_ATTR::ACTOR_BIND_COIN_L, 0), role.player.SetAttr(OBJ_ATTR::ACTOR_COIN_L, 0);
  role.Send(EscortCmd::kHire, 1);
  EXPECT_EQ(role.Count(EscortCmd::kLeft), 0);
  role.player.SetAttr(OBJ_ATTR::ACTOR_BIND_COIN_L, 1e6);
  const int most = int(Cfg("DartActivityCfg")["maxEscort"].Int());
  // One round more than the limit: with a limit of 3 there are four requests and only three kLeft
  // messages. Quitting after each one removes the cart, which would otherwise stand in the way of
  // the next.
  for (int cart = 0; cart <= most; ++cart) {
    role.Send(EscortCmd::kHire, 1);
    role.Send(ActivityCmd::kQuit, 0);
  }
  EXPECT_EQ(role.Count(EscortCmd::kLeft), most);
}

TEST_F(EscortTest, ButtonsLeadToTheCartInAnotherScene) {
  Hire(1);
  for (const char* button : {"btnFind", "btnAuto"}) {
    Transfer(player, GetEntry(2));
    g.Pass(1);
    ASSERT_FALSE(FindCart());
    g.Press(button);
    g.Pass(60, [&] { return FindCart() && GetDistance() < 2; });
    ASSERT_TRUE(FindCart()) << button;
    EXPECT_LT(GetDistance(), 2);
  }
}

TEST_F(EscortTest, ARoleThatIsCalledAwayFromADoorFindsTheCartThereAgain) {
  Hire(1);
  const Tile door = player.Get<World>().doors.at(0).at;
  // Looks at the server's position, within 3 tiles of the scene's first door. The door's tile was
  // copied before, as the role changes scenes later on.
  const auto is_there = [&] { return Distance(player.Get<Spot>().at, door) <= 3; };
  g.Pass(200, is_there);
  // A moment later the role must still be near the door, since the test is about a role that is
  // called away before it goes through.
  g.Pass(0.3);
  ASSERT_TRUE(is_there());
  ASSERT_TRUE(VisitScene(player, 1039));  // as into an arena
  g.Pass(1);
  EXPECT_FALSE(FindCart());
  LeaveDungeon(player);
  g.Pass(1);
  EXPECT_TRUE(FindCart());
}

TEST_F(EscortTest, EndsTheWayToTheMainQuest) {
  constexpr int kQuest = 7;
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  guaji.MoveToSceneNPC(2, 86, 44, 4702, kQuest);
  // Without this check the test would also pass if the walk for the quest had never begun.
  ASSERT_TRUE(guaji.IsQuesting() && guaji.IsOnWay());
  Hire(1);
  EXPECT_FALSE(guaji.IsQuesting());
  EXPECT_TRUE(FindCart());
}

// A cart that is left behind doesn't move.
TEST_F(EscortTest, RoleGoesBackWhenTheCartIsTooFarBehind) {
  Hire(1);
  // A copy, so the role stays where it is until Transfer. FindFree may pick a tile other than the
  // one 18 to the side, hence the check below that more than 10 are left between role and cart.
  Spot away = player.Get<Spot>();
  away.at.x -= 18;
  Transfer(player, {away.scene_id, FindFree(away)});
  g.Pass(1);
  ASSERT_TRUE(FindCart());
  ASSERT_GT(GetDistance(), 10);
  g.Pass(400, [&] { return IsOpen("EscortEnd"); });
  EXPECT_TRUE(IsOpen("EscortEnd")) << Scene::Instance->GetSceneName();
}

TEST_F(EscortTest, GoesOnOnceThePlayerHasFought) {
  Hire(1);
  g.Pass(3);
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  // The role is stopped before it starts to fight. Once the fighting is turned off no button is
  // pressed, so the escort has to resume by itself.
  SceneApi::StopMove();
  guaji.SetGuajiType(GuajiType::Auto);
  g.Pass(4);
  EXPECT_TRUE(guaji.IsInAuto()) << "the escort interrupted the fight";
  guaji.TurnOff();
  g.Pass(400, [&] { return IsOpen("EscortEnd"); });
  EXPECT_TRUE(IsOpen("EscortEnd")) << Scene::Instance->GetSceneName();
}

TEST_F(EscortTest, TwoQuickTouchesEndAutomaticLeading) {
  Hire(1);
  MainRole& role = *Scene::Instance->GetMainRole();
  // Takes all orders from the role and sees whether it moves within 4 seconds, which then only
  // automatic leading can cause. The 4 seconds also keep touches before and after a call from
  // counting as a pair.
  auto walks = [&] {
    role.StopAll();
    GuajiCtrl::Instance->ClearAllOperate();
    const Tile from = role.GetLogicPos();
    g.Pass(4);
    return !(role.GetLogicPos() == from);
  };
  EXPECT_TRUE(walks());
  Touch();
  // Longer than the 0.2 seconds that DoubleTouch allows. The two touches further down come with no
  // time between them.
  g.Advance(0.3);
  Touch();
  EXPECT_TRUE(walks()) << "that was too slow";
  Touch();
  Touch();
  EXPECT_FALSE(walks());
  g.Press("btnAuto");
  EXPECT_TRUE(walks());
}

TEST_F(EscortTest, TellsThatTheTimeIsOver) {
  Hire(1);
  player.Update(900);
  g.Advance(0.5);
  ExpectGone({"EscortOpt"});
  EXPECT_NE(g.Notices().find("时间已到"), std::string::npos);
}

// Refused by the client, without a request.
TEST_F(EscortTest, RefusesARoleThatCantPay) {
  using enum OBJ_ATTR::Key;
  for (int key : {ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H, ACTOR_GOLD,
                  ACTOR_BIND_GOLD, ACTOR_DIAMOND})
    player.SetAttr(key, 0);
  // Bound diamonds are the only money left. They pay for the third tier up to level hsLev, and
  // above it unbound ones are due, so the same 1000 are enough at level 200 but not at 201. The
  // case that succeeds stands last because it leaves a cart behind.
  player.SetAttr(ACTOR_BIND_DIAMOND, 1000);
  const struct {
    int tier, level;
    bool can;
    const char* says;
  } cases[] = {{1, 100, false, "金币不足"},
               {2, 100, false, "元宝不足"},
               {3, 201, false, "非绑定钻石不足"},
               {3, 200, true, ""}};
  for (const auto& one : cases) {
    player.SetAttr(CREATURE_LEVEL, one.level);
    Hire(one.tier);
    EXPECT_EQ(IsOpen("EscortOpt"), one.can) << one.says;
    EXPECT_NE(g.Notices().find(one.says), std::string::npos) << g.Notices();
  }
}

TEST_F(EscortTest, AwardsAreDoubledAtSomeHours) {
  TurnTo(13);
  g.Open("Escort");
  // Pressed here and not through Hire, which would confirm a question without telling that there
  // was one.
  g.Press(g.Row("phList", 1)["btn"]);
  EXPECT_FALSE(g.HasDialog()) << "awards are doubled now, so no question";
  g.Pass(1);
  EXPECT_EQ(g.Text("phAward"), "20|4");
  const int64_t stones = g.Count(kStone);
  g.Pass(400, [&] { return IsOpen("EscortEnd"); });
  g.Pass(1);
  // Twice the 2 stones that the same tier brings in the first test.
  EXPECT_EQ(g.Count(kStone) - stones, 4);
}

// The player has led the role away after the arrival.
TEST_F(EscortTest, ButtonsSendTheRoleToTheNpcAfterTheArrival) {
  for (const char* button : {"btnAuto", "btnFind"}) {
    SCOPED_TRACE(button);
    Hire(1);
    // The orders are cleared and the arrival is set by hand, so the role stands still far from the
    // NPC. The check after 3 seconds makes sure that it is the button that sends it off.
    GuajiCtrl::Instance->ClearAllOperate();
    EscortCC::Instance->isArrive = true;
    g.Pass(3);
    ASSERT_FALSE(GuajiCtrl::Instance->IsOnWay());
    g.Press(button);
    g.Pass(400, [&] { return IsOpen("EscortEnd"); });
    ASSERT_TRUE(IsOpen("EscortEnd"));
    g.Pass(1);
    // Back to town, so that the second button is tried from the same place as the first.
    Transfer(player, kTown);
    g.Pass(1);
  }
}

// The list of activities leads there at any hour.
TEST_F(EscortTest, IsFoundAtAnyHour) {
  Feature::OpenFlushByDef("Activity#LimitTime", 0, "all",
                          {{"select_type", int(DAILY_ACTIVITY_TYPE::YA_SONG)}});
  g.Advance(1);
  EXPECT_TRUE(g.Enabled("btnDo"));
}

TEST_F(EscortTest, GivingUpRemovesTheCartAndStopsTheRole) {
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  for (bool waits_for_cart : {false, true}) {
    Hire(1);
    // Gives up in two situations: while the role walks, and while its current task is one that
    // lasts, as when it waits for the cart.
    g.Pass(20, [&] { return waits_for_cart ? bool(guaji.Now().lasts) : guaji.IsOnWay(); });
    g.Press("btnExit");
    g.Dialog().Ok();
    ExpectGone({"EscortOpt"});
    EXPECT_FALSE(FindCart());
    EXPECT_FALSE(guaji.IsOnWay()) << "the role still walks to the NPC";
  }
}

// --- over real sockets, with a lost link ---

struct EscortOnNet : PlayedClient {
  static bool HasCart() {
    return std::ranges::any_of(Scene::Instance->GetMonsterList(), &Monster::IsMainRoleBiaoche);
  }
  static bool IsOnWay() { return EscortCC::Instance->GetIsEscorting() && Feature::IsOpenByDef("EscortOpt"); }
};

TEST_F(EscortOnNet, GoesOnUntilItsTimeIsOver) {
  StartOnNet();
  ASSERT_TRUE(IsThere("落霞镇")) << logged;
  Server().SetAttr(OBJ_ATTR::ACTOR_BIND_COIN_L, 1e6);
  EscortCC::Instance->SendStart(1);
  ASSERT_TRUE(Until([] { return IsOnWay() && HasCart(); }));
  ComeBack();
  ASSERT_TRUE(Until([] { return IsOnWay() && HasCart(); })) << logged;

  // The calendar moves on while the link is down, so the time runs out in the player's absence and
  // he has to learn of it when he is back.
  realm.game.DropAll();
  Calendar().ahead += 900;
  // Counts from zero again, so that the condition below waits for a start after the cut and isn't
  // met by an earlier one.
  starts = 0;
  ASSERT_TRUE(Until([this] { return starts == 1 && IsThere("落霞镇"); }));
  EXPECT_TRUE(Reads("时间已到，没有及时送达"));
  EXPECT_FALSE(IsOnWay() || HasCart());
}

}  // namespace
