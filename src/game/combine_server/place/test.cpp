/*
 * Tests the secret places and the merged boss with the client and the local server running
 * together, along with some other pages of the carnival. Most tests press buttons as a player
 * would, then compare texts, notices and bag counts; time passes only when a test advances it.
 * Fights are cut short by reporting the kill directly, which still runs the handlers for drops and
 * returned challenges. The last part plays a whole day by touch and checks what the next day
 * resets.
 */
#include "boot/modules.h"
#include "game/boss/api.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/place/layers.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "realm/boss.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "tests/boot/played_client.h"
#include "tests/event_pages.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"

namespace {

// The optional function prepares the server before the fight. The last one in the struct fights
// until the item is won.
EventPage Place(const char* page, int item, int count, std::function<void(Player&)> does = nullptr) {
  return {page, Item(item, count), std::move(does), [item](Game& g) { FightFor(g, item); }};
}
const EventPage places[] = {Place("CombineServer#SecretPlace", 3201, 2),
                            Place("CombineServer#Sword", 284, 2),
                            Place("CombineServer#Dragon", 284, 2),
                            Place("CombineServer#Tiger", 284, 2),
                            Place("CombineServer#Bird", 284, 2),
                            Place("CombineServer#Boss", 3201, 5,
                                  [](Player& player) { player.Update(61); })};  // until the boss appears

// Starts each test with the role in town, where the scene must be reached before pages can be
// opened.
struct CombineServerPlace : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  CombineServerPlace() {
    g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
    g.Advance(1);
  }
  bool IsIn(int scene) {
    return g.Until([=] { return SceneApi::GetSceneId() == scene; });
  }
  void KillBoss() {
    // Goes through a copy of the list, because Remove changes the original during the loop.
    for (const Creature& who : std::list(player.Get<World>().creatures)) {
      if (!who.is_boss) continue;
      Kill kill{.obj_id = who.id, .monster_id = who.kind, .is_boss = true, .at = player.Get<Spot>()};
      // The kill is told while the role still stands in the dungeon, as the handlers compare the
      // dungeon id in its position.
      WorldEvents::TellKilled(player, kill);
      player.Get<World>().Remove(player, who.id);
    }
    g.Advance(0.5);
  }
};

// Three fights in the first layer: 3 challenges fall to 2, then to 1, the second kill returns one,
// and the third entry leaves 1 again. One of five returns is used, so 4 remain.
TEST_F(CombineServerPlace, EverySecondKillGivesAChallengeBack) {
  g.Open("CombineServer#Tiger");
  EXPECT_EQ(g.Text("richCount"), "剩余次数：3　还可恢复：5");
  for (const char* left : {"2", "1", "2"}) {
    g.Press("btnDo");
    ASSERT_TRUE(IsIn(1224)) << g.Notices();
    g.Advance(2);
    EXPECT_EQ(g.Text("labDesc"), "白虎藤妖");
    KillBoss();
    // This is the second round, whose kill gives the challenge back, so the label must be visible
    // while it fades.
    if (left == std::string("1")) {
      EXPECT_GT(g.N("labMore").As()->getOpacity(), 0) << "one more flies up";
    }
    g.Press("btnExit");
    ASSERT_TRUE(IsIn(kTown.scene_id));
    EXPECT_FALSE(Feature::IsOpenByDef("CSTigerFB"));
    g.Open("CombineServer#Tiger");
  }
  EXPECT_EQ(g.Text("richCount"), "剩余次数：1　还可恢复：4");
  // The second layer has its own count and no limit on returns, so its text ends after the first
  // number.
  g.Press(g.Row("phList", 2));
  EXPECT_EQ(g.Text("richCount"), "剩余次数：1");
}

// The event can also end at that midnight.
TEST_F(CombineServerPlace, AFightOverMidnightGivesTheDropsOfItsBoss) {
  constexpr int kOfSecondLayer = 277;
  // After day 1 the next day has another boss in the place; after day 7 the event of seven days is
  // over. The server must use the stored drops in both cases.
  for (int day : {1, 7}) {
    player.Get<ServerCalendar>().SetMergedDays(day);
    player.BeginDay();
    g.Advance(1);
    g.Open("CombineServer#Sword");
    // The second layer is chosen because its item tells its drops apart from those of the first.
    g.Press(g.Row("phList", 2));
    g.Press("btnDo");
    ASSERT_TRUE(g.Until([] { return SceneApi::GetSceneId() != kTown.scene_id; })) << g.Notices();
    g.Advance(2);
    const std::string boss = g.Text("labDesc");
    BeginNextDay(g, player);
    // The panel must keep the name of the boss being fought, though the layers of the new day are
    // already in force.
    EXPECT_EQ(g.Text("labDesc"), boss);
    const int64_t had = g.Count(kOfSecondLayer);
    KillBoss();
    // The drops lie on the ground, so the role has to collect them by itself before the count can
    // rise.
    Guaji::SetGuajiType(GuajiType::Auto);
    g.Pass(30, [&] { return g.Count(kOfSecondLayer) > had; });
    Guaji::SetGuajiType(GuajiType::None);
    EXPECT_GE(g.Count(kOfSecondLayer), had + 20) << day;
    LeaveDungeon(player);
    ASSERT_TRUE(IsIn(kTown.scene_id));
  }
}

TEST_F(CombineServerPlace, APlaceWithoutChallengesCannotBeEntered) {
  // Sent straight to the client, without the server: no challenge in the first two layers, one in
  // the third, and 9 won back, more than the maximum.
  g.Recv(ProtocolIDConst::Activity2, 146, UChar(0), UChar(0), UChar(1), UChar(9));
  g.Advance(2);
  // One layer with a challenge is enough for the reminder, even if the selected one has none.
  EXPECT_EQ(g.Remind("CombineServerBird"), 1);
  g.Open("CombineServer#Bird");
  EXPECT_EQ(g.Text("richCount"), "剩余次数：0　还可恢复：0");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("CombineServer.Tip38"));
  // The refusal must come from the client itself, so no request may have been sent.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Activity2, 102), 0);
  g.Recv(ProtocolIDConst::Activity2, 146, UChar(0), UChar(0), UChar(0), UChar(9));
  g.Advance(2);
  EXPECT_EQ(g.Remind("CombineServerBird"), 0);
}

// Checks the choice of row and day on a small config, without a running game.
TEST(CombineServerPlaces, BossesOfTheSwordPlaceTakeTurns) {
  const auto day = [](int boss) { return Value{{"layer", Value::List({{{"bossId", boss}}})}}; };
  // Up to 2 merges have a single day, 3 to 5 merges have three days in turn, and more have no row.
  const Value cfg{
      {"BossList", Value::List({{{"combineTimes", 2}, {"dayList", Value::List({day(1)})}},
                                {{"combineTimes", 5}, {"dayList", Value::List({day(2), day(3), day(4)})}}})}};
  // With 5 merges, day 6 gives (6 - 1) % 3 + 1 = 3, the third day with boss 4, and day 7 starts
  // over at boss 2. Six merges find no row and so no boss, which reads as 0.
  for (const auto& [merges, today, boss] : {std::array{2, 9, 1}, {3, 1, 2}, {5, 6, 4}, {5, 7, 2}, {6, 1, 0}})
    EXPECT_EQ(GetPlaceLayers(cfg, merges, today)[1]["bossId"].Int(), boss) << merges << ", " << today;
}

// Layers that need hunts or recharging lead to the page for it.
TEST_F(CombineServerPlace, LayersOfTheOldPlaceHaveConditions) {
  int recharges = 0;
  // Replaced by a counter, so that the test sees the call without opening the recharge page.
  g.Stub(Chongzhi::GoToRechargeView, [&](auto&&...) { ++recharges; });
  g.Open("CombineServer#SecretPlace");
  g.Press(g.Row("phList", 3));
  EXPECT_EQ(g.Text("btnDo"), "今日充值6元");
  g.Press("btnDo");
  EXPECT_EQ(recharges, 1);
  // Paying 6 meets the condition, and the button must change on the open page without another
  // press.
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_EQ(g.Text("btnDo"), "挑 战");
  g.Press(g.Row("phList", 2));
  EXPECT_EQ(g.Text("btnDo"), "寻宝10次");
  // Ten hunts make the server send its count again, which opens the second layer.
  CountDeeds(player, Deed::Hunt, 10);
  g.Advance(1);
  g.Press("btnDo");
  ASSERT_TRUE(IsIn(1221)) << g.Notices();
  g.Advance(2);
  EXPECT_EQ(g.Text("labDesc"), "秘境鬼帅");
  g.Press("btnExit");
  // Leaving asks for confirmation while the boss lives. The dialog is cancelled so that the fight
  // can be ended first.
  EXPECT_EQ(g.Dialog().Text(), L("Boss.Tip22"));
  g.Dialog().Cancel();
  KillBoss();
  g.Press("btnExit");
  EXPECT_TRUE(IsIn(kTown.scene_id)) << "no question once the boss is dead";
  g.Open("CombineServer#SecretPlace");
  EXPECT_EQ(g.Text("richCount"), "剩余次数：2/3");
}

TEST_F(CombineServerPlace, DropsOfTheMergedBossStayForAWhile) {
  g.Open("CombineServer#Boss");
  g.Press("btnDo");
  // The boss comes a minute after the login, so pressing now only brings a notice.
  EXPECT_EQ(g.Notices(), L("CombineServer.Tip7"));
  // Just over the 60 seconds before the first appearance.
  g.Pass(65);
  EXPECT_EQ(g.Text("btnDo"), L("CombineServer.Tip8"));
  EXPECT_EQ(g.Remind("CombineServerBoss"), 1);
  g.Press("btnDo");
  ASSERT_TRUE(IsIn(1226)) << g.Notices();
  g.Advance(2);
  EXPECT_EQ(g.Text("labState"), L("CombineServer.Tip29"));
  KillBoss();
  EXPECT_EQ(g.Text("labState"), L("CombineServer.Tip30"));
  // Leaves without picking anything up, so the drops have to wait for the return.
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsIn(kTown.scene_id));
  g.Open("CombineServer#Boss");
  EXPECT_EQ(g.Text("btnDo"), L("CombineServer.Tip31"));
  const int64_t had = g.Count(3201);
  g.Press("btnDo");
  ASSERT_TRUE(IsIn(1226));
  Guaji::SetGuajiType(GuajiType::Auto);
  g.Pass(20, [&] { return g.Count(3201) > had; });
  // All five must arrive after coming back, which shows that the server puts the drops down again
  // in the scene.
  EXPECT_EQ(g.Count(3201), had + 5);
}

// Compares the last day of the faster respawn with the first day after it: about 30 seconds left
// on day 3 and 60 on day 4. The tolerance of 3 covers the time that passes between the kill and
// the reading.
TEST_F(CombineServerPlace, BossesRespawnFasterForThreeDays) {
  const auto& lines = BossLine::All();
  const BossLine& circles =
      **std::ranges::find(lines, Boss::Circle, [](const BossLine* line) { return line->GetConfig().kind; });
  for (int day : {3, 4}) {
    player.Get<ServerCalendar>().SetMergedDays(day);
    ASSERT_TRUE(circles.Enter(player, 1, 1)) << g.Notices();
    g.Advance(1);
    KillBoss();
    EXPECT_NEAR(BossField::OfView("Boss#CircleBoss")->GetLeft(1, 1), day == 3 ? 30 : 60, 3);
    LeaveDungeon(player);
    // Lets the respawn time run out, so that the second round finds a living boss.
    g.Pass(60);
  }
}

// The list of ways is caught instead of shown. A role without a circle is led to the VIP bosses in
// the last place, one with a circle to the circle bosses.
TEST_F(CombineServerPlace, TheRespawnPageLeadsToItsBosses) {
  std::string ways;
  g.Stub(UiInstanceMgrApi::ShowGetWayTip, [&](const Value& list, const Value& parameters, float, float) {
    ways = parameters["title"].Str();
    for (const Value& way : list) ways += " " + way["label"].Str();
  });
  for (int circle : {0, 1}) {
    player.SetAttr(OBJ_ATTR::ACTOR_CIRCLE, circle);
    g.Advance(1);
    g.Open("CombineServer#BossRefresh");
    g.Press("btnDo");
    EXPECT_EQ(ways, std::string("前往挑战 野外首领 黄金首领 合服首领 ") + (circle ? "转生首领" : "贵宾首领"));
  }
}

TEST_F(CombineServerPlace, OffersListTheWaysToTheirPrice) {
  std::string ways;
  g.Stub(UiInstanceMgrApi::ShowGetWayTip, [&](const Value& list, const Value&, float, float) {
    for (const Value& way : list) ways += way["label"].Str() + " ";
  });
  // The ways of both pages are collected in one string, so the expected text holds them in this
  // order.
  for (const char* page : {"CombineServer#Consume", "CombineServer#DragonBall"}) {
    g.Open(page);
    g.Press(g.Row("phList", 4)["btnDo"]);
  }
  EXPECT_EQ(ways, "商城购物 黄金首领 山谷历练 野外首领 ");
}

// --- a day of the carnival, played by touch ---

struct CarnivalDay : PlayedClient {
  // Scrolls the tab into view if necessary.
  void PressPage(const std::string& page) {
    if (HasFatalFailure()) return;
    const ViewKey key("CombineServer#" + page);
    // A tab counts as free only if a touch at its middle would reach it. One that exists but is
    // scrolled away or covered does not.
    const auto is_free = [&] {
      const Node found = GetTab(key);
      return found && Engine::Get<TouchRouter>().Find(Middle(found)) == Touched(found);
    };
    ASSERT_TRUE(IsOpen("CombineServer"));
    Wait(1);
    // Drags by 120 at a time towards the tab: upwards if it lies below the finger, downwards
    // otherwise. The limit of 30 turns ends the search for a tab that never becomes free.
    for (int turns = 0; turns < 30 && !is_free(); ++turns) {
      const Point at{270, 400};
      const float step = Middle(GetTab(key)).y < at.y ? 120 : -120;
      Finger(SDL_FINGERDOWN, at);
      Finger(SDL_FINGERMOTION, at + Point{0, step});
      Finger(SDL_FINGERUP, at + Point{0, step});
      Wait(0.6);
    }
    PressFound([&] { return GetTab(key); }, page);
    ASSERT_TRUE(IsOpen(key->GetKeys().c_str())) << page;
  }

  // Claims one offer of each page in turn. The page named Full needs a recharge first, so its
  // button is pressed twice: once to be led to the payment and once to claim.
  void Celebrate() {
    PressIcon("CombineServer");
    PressPage("Login");
    Expect(284, 3, [&] { PressEntry("CombineServer#Login", "phList", 1, "btnDo"); });
    PressPage("Gift");
    Expect(277, 10, [&] { Press("CombineServer#Gift", "btnDo"); });
    PressPage("Work");
    Expect(284, 1, [&] { PressEntry("CombineServer#Work", "phList", 1, "btnDo"); });
    PressPage("Full");
    PressEntry("CombineServer#Full", "phList", 1, "btnDo");
    Recharge();
    Expect(408, 1, [&] { PressEntry("CombineServer#Full", "phList", 1, "btnDo"); });
    PressPage("Raffle");
    // The prize of the raffle is not known beforehand, so any growth of the whole bag counts.
    const int64_t had = CountAll();
    Press("CombineServer#Raffle", "btnDraw");
    EXPECT_TRUE(Until([&] { return CountAll() > had; })) << "the light has stopped";
  }
  void Recharge() {
    Press("FirstChargeGift", "btnDo");
    PressEntry("Vip#Charge", "phList", 1, "btnDo");
    EXPECT_TRUE(Until([] { return OtherData::Instance->GetDayChargeGoldNum() > 0; }));
    for (const char* window : {"Vip", "FirstChargeGift"}) Feature::CloseViewByDef(window);
  }
  void FightInTheSecretPlace() {
    const std::string place = Place();
    PressPage("SecretPlace");
    Press("CombineServer#SecretPlace", "btnDo");
    ASSERT_TRUE(IsOpen("SecretPlaceFB"));
    Expect(3201, 2, [&] {
      // Drops the connections during the fight and waits for the client to start once more inside
      // the dungeon. The name of the boss must then come from the cache, as the client has not
      // entered anew.
      starts = 0;
      realm.game.DropAll();
      ASSERT_TRUE(Until([&] { return starts == 1 && SceneApi::GetFubenId() == FubenID::SECRET_PLACE; }));
      EXPECT_TRUE(Reads("秘境藤妖")) << "the panel knows whom the role fights";
      for (Creature& who : Server().Get<World>().creatures)
        if (who.is_boss) who.hp = 1;  // the role might lose a longer fight
      Press("SecretPlaceFB", "grpBoss");
    });
    Press("SecretPlaceFB", "btnExit");
    EXPECT_TRUE(Until([&] { return Place() == place; })) << Place();
  }
  // Moves the calendar by 86400 seconds, from merged day 3 to 4. The login award and the visits
  // must be new, while the exchange and the claimed row must stay used.
  void BeginTheNextDay() {
    Calendar().ahead += 86400;
    ASSERT_TRUE(Until([] { return OtherData::Instance->GetCombineDays() == 4; }));
    PressIcon("CombineServer");
    PressPage("Login");
    Expect(284, 4, [&] { PressEntry("CombineServer#Login", "phList", 1, "btnDo"); });
    PressPage("SecretPlace");
    EXPECT_EQ(Find("CombineServer#SecretPlace", "richCount").GetText(), "剩余次数：3/3");
    PressPage("Work");
    EXPECT_FALSE(Entry("CombineServer#Work", "phList", 1, "btnDo").IsEnabled()) << "exchanged already";
    PressPage("Full");
    EXPECT_FALSE(Entry("CombineServer#Full", "phList", 6, "btnDo").IsVisible()) << "claimed rows are last";
  }
};

// Each part relies on the state left by the one before, so a fatal failure skips the rest.
TEST_F(CarnivalDay, GivesItsAwardsAndResetsOnlyDailyOffers) {
  Calendar().SetMergedDays(3);
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  Wait(3);  // until all buttons are in place
  Celebrate();
  if (!HasFatalFailure()) FightInTheSecretPlace();
  if (!HasFatalFailure()) BeginTheNextDay();
}

}  // namespace
