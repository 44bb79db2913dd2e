/*
 * Checks two realms whose fifth cell can stand for either a middle or a high boss. The tests feed
 * raw server messages in through Recv and compare what the client then shows, asks and sends. The
 * first test runs the whole game, from the window to the fight and back; the others load three
 * controllers and record chat lines and boss notices in a fixture. Within a test the order of
 * messages matters, as each expectation builds on the state that the earlier ones left.
 */
#include "boot/modules.h"
#include "game/ancient_secret/secret_cc.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/scene/api.h"
#include "realm/fights.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::CrossServer;

TEST(SecretRealms, TheFifthPlaceShowsTheHighBossOrElseTheMiddleOne) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  auto is_at = [&](int scene_id) { return g.Until([&] { return SceneApi::GetSceneId() == scene_id; }); };
  // Returns at the first match, so the loop doesn't go on over a list that the blow may have
  // changed. FAIL() leaves just this lambda, not the test.
  auto kill = [&](const std::string& name) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.name == name) return Strike(player, who, who.hp * 10), g.Pass(1);
    FAIL() << name;
  };
  is_at(kTown.scene_id);
  g.Advance(1);
  g.Open("AncientBattle#SecretMain#Sword");
  EXPECT_EQ(g.Text("phPos5"), "剑阵剑尊|已刷新");
  const double points = player.attrs[ACTOR_TAO_FA_POINT];
  // Ends with 0, which reports the high boss as present, so the entry below costs 12 points.
  for (int dead : {1, 0}) {
    g.Recv(kSystem, 130, UChar(3), UChar(0), Int(dead));
    g.Advance(dead ? 1 : 0.1);
  }
  g.Tap(g.N("btnEnter"));
  g.Advance(1);
  EXPECT_EQ(player.attrs[ACTOR_TAO_FA_POINT], points) << "nobody has read the new price yet";
  g.Press("btnEnter");
  ASSERT_TRUE(is_at(1186));
  EXPECT_EQ(player.attrs[ACTOR_TAO_FA_POINT], points - 12);
  g.Advance(1.5);
  EXPECT_EQ(g.Text("labName"), "剑阵剑尊");
  kill("剑阵剑尊");
  EXPECT_EQ(AncientSwordCC::Instance->GetBossByIndex(5)["bossId"].Int(), 11851)
      << "the middle one is still there";
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(is_at(kTown.scene_id));
}

struct SecretNews : testing::Test {
  Game g{{"AncientSecretCtrl", "AncientSwordCtrl", "BossCtrl"}};
  std::vector<std::string> said;
  int called = 0;
  SecretNews() {
    g.Stub(Chat::AddSystemMsg, [this](const std::string& text) { said.push_back(text); });
    g.Stub(Boss::ShowRemindView, [this](const Boss::Notice& boss) { called = boss.monster; });
    g.Role(CREATURE_LEVEL, 100);
  }
};

TEST_F(SecretNews, OfTheRealmOfSwordsGiveRespawnTimes) {
  AncientSwordCC& cc = *AncientSwordCC::Instance;
  // Four respawn times for cells 1 to 4, then 300 seconds for the fifth. After 61 seconds cell 2
  // (60) is due before cell 1 (90), and the fifth has about 239 left.
  g.Recv(kSystem, 129, UChar(4), Int(90), Int(60), Int(90), Int(90), UInt(300), Char(1));
  EXPECT_EQ(cc.GetFristClickCell(), 1);
  g.Advance(61);
  EXPECT_EQ(cc.GetFristClickCell(), 2);
  EXPECT_LE(cc.GetBossTime(2), 0);
  EXPECT_NEAR(cc.GetBossTime(5), 239, 1);
  cc.Enter(5);
  EXPECT_EQ(g.Notices(), L("AncientSecret.Tip7"));
  g.Advance(1e4);
  EXPECT_GT(cc.GetBossTime(6), 0) << "only the server knows when the high one is back";
  g.Role(ACTOR_TAO_FA_POINT, 7);
  cc.Enter(5);
  EXPECT_EQ(g.SentCount(AncientSwordCmd::kEnter), 0) << "it costs 8 points";
  g.Recv(kSystem, 130, UChar(3), UChar(0), Int(0));
  EXPECT_EQ(said, std::vector{L("AncientSword.Tip5")});
  EXPECT_EQ(called, 11861);
  g.Recv(kSystem, 130, UChar(2), UChar(0), Int(0));
  EXPECT_EQ(called, 11851) << "the middle one, though their cell shows the high one";
  // Exactly the price that the first test pays for the high boss, so this entry is sent.
  g.Role(ACTOR_TAO_FA_POINT, 12);
  cc.Enter(5);
  EXPECT_EQ(g.Sent(kSystem, 85), Body(Char(3), Char(5)));
}

TEST_F(SecretNews, OfTheAncientRealmOnlySayWhichBossesAreAlive) {
  AncientSecretCC& cc = *AncientSecretCC::Instance;
  cc.GetCfg().Set("refreshTime", Value::List({10, 20}));
  const double midnight = TimeUtil::NowDayTimeStart(1.6e9);
  // Hour of the day and hours left until the next of 10 and 20 o'clock. At 21 the next one is
  // tomorrow: 3 + 10 = 13. At 10 sharp nothing is left.
  for (auto [hour, left] : {std::pair{15., 5.}, {21, 13}, {10, 0}, {20.5, 13.5}}) {
    g.Time(midnight + hour * 3600);
    EXPECT_NEAR(cc.GetBossTime(1), left * 3600, 2) << hour;
  }
  g.Recv(kSystem, 65, UChar(1), UChar(2), UChar(0), UChar(1));
  // Of a big boss one flag follows, whatever the count.
  g.Recv(kSystem, 65, UChar(2), UChar(4), UChar(1));
  EXPECT_EQ(cc.GetBossTime(2), 0);
  EXPECT_EQ(cc.GetBossByIndex(5)["bossId"].Int(), 11751);
  g.Recv(kSystem, 66, UChar(3), UChar(0), UChar(1));
  EXPECT_EQ(cc.GetBossByIndex(5)["bossId"].Int(), 11761);
  g.Role(ACTOR_BIND_DIAMOND, 150);
  cc.Enter(5);
  EXPECT_TRUE(g.HasDialog()) << "there are too few diamonds";
  // The 150 bound diamonds alone led to a dialog; with 50 unbound ones added the entry is sent.
  g.Role(ACTOR_DIAMOND, 50);
  cc.Enter(5);
  EXPECT_EQ(g.Sent(kSystem, 43), Body(Char(3), Char(5)));
}

// Only the server knows when the big bosses of the ancient realm are back.
TEST_F(SecretNews, ThePanelShowsNoTimeForAnUnknownRespawn) {
  BossField& field = *BossField::OfView("AncientSecretFB");
  // Puts the player in a scene of the fifth layer's boss. No message about it has come, so its
  // respawn is unknown.
  g.Stub(SceneApi::GetSceneId, BossLayers::GetScenes(field.GetLayer(5), field.GetBoss(5, 1)).at(0));
  g.Open("AncientSecretFB");
  EXPECT_EQ(g.Text("labNobody"), L("SceneOpt.NoBoss"));
}

}  // namespace
