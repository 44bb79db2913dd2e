/*
 * Draws and buys the first offer through the page, with the local server answering. The first test
 * follows the price from the draw to a purchase refused for lack of diamonds, and then to a paid
 * one. The second presses again around the moment the answer arrives, when the same button changes
 * from drawing to buying.
 */
#include "game/value_gift/api.h"
#include "game/value_gift/commands.h"
#include "realm/bag.h"
#include "tests/earned.h"

namespace {

// The server sells only after a draw, so the role gets its money and draws offer 1 before the
// request to buy it.
const Earned gift{[](SecondClient& role) {
                    IsRich(role.player);
                    role.Send(ValueGiftCmd::kDrawOrBuy, 1, 1);
                  },
                  ValueGiftCmd::kDrawOrBuy, 1, 2};

TEST(ValueGift, ThePriceFallsByTheDrawnAmountAndIsPaidOnce) {
  Game g{{"BagCtrl", "ValueGiftCtrl"}};
  Player& player = g.UseRealm();
  // Too little for any reduction: even 49 percent off 880 leaves 449 to pay.
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 100);
  player.SetAttr(OBJ_ATTR::ACTOR_BIND_DIAMOND, 0);
  g.Open("ValueGift#Value");
  Node first = g.N("phPos1");
  EXPECT_EQ(first["labPrice"].GetText(), "原价 880 钻石");
  g.Press(first["btnDo"]);
  EXPECT_FALSE(first["btnDo"].IsEnabled()) << "not before the price is shown";
  g.Advance(6);
  EXPECT_TRUE(first["labOld"].IsVisible());
  g.Press(first["btnDo"]);
  g.Dialog().Cancel();  // it asks whether to recharge

  // Enough for the full price, so it covers whatever was drawn.
  player.SetAttr(OBJ_ATTR::ACTOR_BIND_DIAMOND, 880);
  const double had = player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND];
  const Value box{{"type", 0}, {"id", 407}};
  const int64_t boxes = Count(player, box);
  g.Press(first["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(Count(player, box), boxes + 2);
  // The reduction is random, so the test knows only that something was paid.
  EXPECT_LT(player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND], had);
  EXPECT_FALSE(first["btnDo"].IsEnabled());
  EXPECT_FALSE(ValueGift::BuyAllGift());
}

// On a slow link the player presses again, just as the answer arrives.
TEST(ValueGift, ASecondPressToDrawBuysNothing) {
  // The wait moves the second press by one frame at a time, from 1/30 to 4/30 of a second, to meet
  // the answer at different stages.
  for (int frames = 1; frames <= 4; ++frames) {
    Game g{{"BagCtrl", "ValueGiftCtrl"}};
    Player& player = g.UseRealm();
    player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 1000);
    g.Open("ValueGift#Value");
    const Node draw = g.N("phPos1")["btnDo"];
    g.is_slow = true;
    g.Press(draw);
    g.is_slow = false;
    g.Advance(frames / 30.);
    g.Tap(draw);
    g.Advance(1);
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], 1000) << frames;
  }
}

}  // namespace
