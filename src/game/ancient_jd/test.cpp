/*
 * Checks which layers of the sword halls are shown and can be entered as the role advances, and
 * how reports about bosses reach the chat and the shared panel. Rebirths, formations, scene and
 * monster names are set or stubbed by the tests, so the expected results rest on the tables alone.
 */
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/scene/api.h"
#include "game/zhenfa/api.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::CrossServer;

struct SwordHalls : testing::Test {
  Game g{{"AncientJDCtrl"}};
  void SetUp() override {
    // Puts the monster's id into its name, so that the expected texts prove which boss was meant.
    g.Stub(Boss::GetMosterCfg, [](int id) { return Value{{"name", "剑主" + std::to_string(id)}}; });
  }
};

TEST_F(SwordHalls, ShowLayersInTheRangeOfTheRole) {
  const BossField& field = *BossField::OfView("AncientBattle#JD#ZX");
  using Layers = BossField::Layers;
  EXPECT_EQ(field.GetShown(), Layers({1}));
  g.Role(ACTOR_CIRCLE, 2);
  EXPECT_EQ(field.GetShown(), Layers({1, 2}));
  EXPECT_FALSE(field.CanEnter(2));
  g.Role(ACTOR_CIRCLE, 12);
  // At 12 rebirths layer 1 has reached its end and vanishes, while layer 3 appears although its
  // own need is not met yet.
  EXPECT_EQ(field.GetShown(), Layers({2, 3}));
  EXPECT_FALSE(field.CanEnter(1));
  EXPECT_FALSE(field.CanEnter(3));  // needs a formation
  g.Stub(ZhenFa::GetSuitStage, [](int formation) { return formation == 1 ? 1 : 0; });
  EXPECT_TRUE(field.CanEnter(3));
  // Only formation 1 is ready in the stub, and the third layer of this zone asks for another one.
  EXPECT_FALSE(BossField::OfView("AncientBattle#JD#JM")->CanEnter(3));
}

TEST_F(SwordHalls, AnnounceTheBossesOfEachZoneAndShareAPanel) {
  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  int scene_id = 2541;
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  // A time above 0 means that the boss is still to come, so nothing is said; the same message with
  // 0 announces it.
  g.Recv(kSystem, 97, Char(3), Char(1), Char(2), Int(40));
  EXPECT_EQ(said, "");
  g.Recv(kSystem, 97, Char(9), Char(1), Char(2), Int(0));  // there is no such zone
  g.Recv(kSystem, 97, Char(3), Char(1), Char(2), Int(0));
  EXPECT_EQ(said, L("AncientJD.Tip6", {"剑主25512", 1, 2}));
  g.Recv(kSystem, 97, Char(2), Char(1), Char(1), Int(70));
  g.Open("AncientZXFB");
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "剑主25411|未刷新");
  // The other scene switches the same panel to zone 3, whose bosses have their own states: the 70
  // reported for zone 2 does not show here.
  scene_id = 2551;
  g.Open("AncientZXFB");
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "剑主25511|已刷新");
}

}  // namespace
