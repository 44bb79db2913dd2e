/*
 * Checks the temples at three depths: the page with a stubbed count of worn pieces, the chat
 * announcement, and real scene changes against the local server. The first two share the
 * FourTemples fixture, while the scene tests load all game modules.
 */
#include "boot/modules.h"
#include "game/chat/api.h"
#include "game/four_temple/commands.h"
#include "game/scene/api.h"
#include "game/zz_equip/api.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/base_protocol.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::CrossServer;

struct FourTemples : testing::Test {
  Game g{{"FourTempleCtrl", "BossCtrl"}};
  int worn = 0;
  FourTemples() {
    // The same count is given for each beast, and a test changes it by setting worn.
    g.Stub(ZZDragon::GetEquipCountByslot, [this](int) { return worn; });
    g.Role(CREATURE_LEVEL, 90);
    g.Role(ACTOR_CIRCLE, 8);
    g.Advance(1);
  }
};

TEST_F(FourTemples, AskForTheEquipmentOfTheirBeast) {
  g.Open("FourTemple");
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip105"));
  worn = 4;
  g.Press("phPos3");  // too high, so the first one stays
  g.Press("btnEnter");
  EXPECT_EQ(g.Sent(kSystem, 81), Body(Char(1)));
  g.Advance(5);  // no answer comes
  g.Press("phPos2");
  EXPECT_NE(g.Text("richCond").find("4/4"), std::string::npos);
  g.Press("btnEnter");
  EXPECT_EQ(g.Sent(kSystem, 81), Body(Char(2)));
}

TEST_F(FourTemples, AnnounceTheirBossIfTheyAreOpenToTheRole) {
  std::string said;
  // A Chinese character takes three bytes in UTF-8, so this skips six characters and keeps the two
  // of the beast's name.
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text.substr(18, 6) + " "; });
  for (int temple = 1; temple <= 4; ++temple) {
    // The boss is first due in 60 seconds, which must stay silent, and then present with 0 left,
    // which is announced. At this level and circle just the first two temples are open, so two
    // names are expected from four temples.
    g.Recv(kSystem, 126, UChar(temple), UChar(1), UInt(60));
    g.Recv(kSystem, 126, UChar(temple), UChar(1), UInt(0));
  }
  EXPECT_EQ(said, "青龙 白虎 ") << "whatever the role wears";
}

TEST(FourTempleScenes, AreOpenedByRebirthsAtTheServerToo) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  // Makes SendProto callable from the test, so the request reaches the server without the page's
  // own checks.
  struct Requests : BaseProtocol {
    using BaseProtocol::SendProto;
  };
  constexpr int kTurtle = 4, kScene = 3474;  // asks for no equipment
  // One circle too few must leave the role where it is; the next one lets it in.
  for (int circle : {13, 14}) {
    player.SetAttr(ACTOR_CIRCLE, circle);
    Requests::SendProto(FourTempleCmd::kEnter, kTurtle);
    g.Pass(5);
    EXPECT_EQ(SceneApi::GetSceneId() == kScene, circle == 14) << circle;
  }
}

// From one temple straight to another, and back to the city.
TEST(FourTempleScenes, HaveOnePanelAndLeadToTheCity) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  // Waits until the role is in that scene and tells whether it got there.
  auto is_at = [&](int scene_id) { return g.Until([&] { return SceneApi::GetSceneId() == scene_id; }); };
  is_at(kTown.scene_id);
  g.Advance(1);
  // The second round starts inside the first temple, so the panel must change its boss without a
  // stop in the city.
  for (int scene_id : {3471, 3474}) {
    g.Open("FourTemple");
    Transfer(player, GetEntry(scene_id));
    ASSERT_TRUE(is_at(scene_id));
    g.Pass(2);
    EXPECT_TRUE(Feature::IsOpenByDef("FourTempleOpt1"));
    EXPECT_FALSE(Feature::IsOpenByDef("FourTemple")) << "it would hide the fight";
    EXPECT_EQ(g.Text("phList"), scene_id == 3471 ? "青龙圣兽|已刷新" : "玄武圣兽|已刷新");
  }
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(is_at(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int())));
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("FourTempleOpt1"));
}

}  // namespace
