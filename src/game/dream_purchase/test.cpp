/*
 * Plays the sale of packs through the real view against the local server, before and after a
 * merge, and checks the points that reach the player. A second test sends the messages by hand to
 * see when the condition for the packs ends.
 */
#include "game/chongzhi/api.h"
#include "game/dream_purchase/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

TEST(DreamPurchase, APackGivesTheShownAwards) {
  for (int merges : {0, 1}) {
    // Must be set before the realm is made, and is removed afterwards so that other tests don't
    // see it.
    setenv("REALM_MERGES", std::to_string(merges).c_str(), 1);
    Game g{{"BagCtrl", "DreamPurchaseCtrl"}};
    Player& player = g.UseRealm();
    unsetenv("REALM_MERGES");
    // Pays at once in place of the platform's payment, with the money and type the client asked
    // for.
    g.Stub(Chongzhi::Recharge, [&](int money, int type, auto) { player.Pay(money, type); });
    g.Open("DreamPurchase");
    Node second = g.Row("phList", 2);
    const int points = merges ? 1600 : 800, of_first = merges ? 500 : 250;
    EXPECT_EQ(g.Text(second["labTitle"]), Format("返利 %d 积分", {points}));
    EXPECT_EQ(g.Text(second["btnDo"]), "¥ 30");
    g.Press(second["btnDo"]);
    g.Advance(1);
    EXPECT_TRUE(g.RedDot(second["btnDo"]));
    // Read after the purchase and before the claim, so the difference is the claim's alone.
    const double had = player.attrs[OBJ_ATTR::ACTOR_XUNBAO_POINT];
    g.Press(second["btnDo"]);
    g.Advance(1);
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_XUNBAO_POINT], had + points);
    EXPECT_TRUE(second["imgDone"].IsVisible());

    g.Press(g.Row("phList", 1)["btnDo"]);  // not claimed today
    player.Get<ServerCalendar>().ahead += 86400;
    // The shifted clock has no effect by itself; a message from the client makes the realm notice
    // the new day.
    player.Recv(CSHeartBeatReq().msg_type, "");
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_XUNBAO_POINT], had + points + of_first) << "it arrives by itself";
    g.Advance(1);
    EXPECT_FALSE(g.Row("phList", 2)["imgDone"].IsVisible()) << "each day has its packs";
  }
}

// The number of merges arrives after the day of the merge.
TEST(DreamPurchase, IsOverAWeekAfterAMerge) {
  Game g{{"DreamPurchaseCtrl"}};
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 50);
  // Advances the game before reading, so the condition is worked out again after the message.
  auto is_on = [&] {
    g.Advance(1);
    return GameCondMgr::Instance->GetValue("CondId194");
  };
  g.Recv(26, 28, Int(30), Int(20), UInt(1), UInt(1));
  EXPECT_TRUE(is_on());
  g.Recv(ProtocolIDConst::Dream, 23, UShort(1), UShort(0), UChar(0), UInt(0));
  EXPECT_FALSE(is_on());
}

}  // namespace
