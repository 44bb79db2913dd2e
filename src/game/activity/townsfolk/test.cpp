/*
 * Talks to the doctor, 711, and the inviter, 712, with the client and the local server working
 * together. It compares what the windows show with the attributes that the server keeps for the
 * player.
 */
#include "core/platform_adapter.h"
#include "game/scene/api.h"
#include "tests/activity_game.h"

namespace {

using enum OBJ_ATTR::Key;

struct TownsfolkTest : ActivityGame {
  TownsfolkTest() : ActivityGame({"ShopCtrl"}) {}
};

TEST_F(TownsfolkTest, TheDoctorHealsForCoinsOrGold) {
  player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
  player.SetAttr(ACTOR_BIND_COIN_L, 10000);
  Talk(711);
  g.Press("btn1");
  EXPECT_NE(g.Notices().find(L("ActDoctor.Tip2")), std::string::npos) << "nothing hurts";
  for (const auto& [button, money] : {std::pair{"btn1", ACTOR_BIND_COIN_L}, {"btn2", ACTOR_BIND_GOLD}}) {
    const double had = player.attrs[money];
    // With one point of health left, both ways have something to heal and so something to charge
    // for.
    player.SetAttr(CREATURE_HP_L, 1);
    g.Press(button);
    EXPECT_EQ(player.attrs[CREATURE_HP_L], player.attrs[CREATURE_MAX_HP_L]) << button;
    EXPECT_LT(player.attrs[money], had) << button;
  }
  // With bound gold at 0, the other gold alone has to meet the price of 20: exactly 20 is enough,
  // 19 isn't.
  for (int key : {ACTOR_GOLD, ACTOR_BIND_GOLD}) player.SetAttr(key, 0);
  player.SetAttr(ACTOR_GOLD, 20);
  g.Advance(0.5);
  EXPECT_TRUE(g.Enabled("btn2"));
  player.SetAttr(ACTOR_GOLD, 19);
  g.Advance(0.5);
  EXPECT_FALSE(g.Enabled("btn2"));
  Object::Fire(ObjectEventType::MAIN_ROLE_POS_CHANGE, 1, 1);
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen("ActDoctorNpc")) << "it closes when the role walks on";
}

TEST_F(TownsfolkTest, InvitationCodesAreLimitedToThreeADay) {
  Talk(712);
  EXPECT_FALSE(g.Visible("btnCopy"));
  const Node get = g.N("btnGet");
  // Two quick taps must yield one code. If both counted, the first code would be replaced unseen,
  // and the set would end with two codes instead of three.
  g.Tap(get), g.Advance(0.25), g.Tap(get), g.Advance(1);
  std::set<std::string> codes{g.Text("labCode")};
  for (int i = 0; i < 3; ++i) {
    g.Press("btnGet");
    codes.insert(g.Text("labCode"));
  }
  EXPECT_EQ(codes.size(), 3u);
  EXPECT_TRUE(g.Visible("btnCopy"));
}

}  // namespace
