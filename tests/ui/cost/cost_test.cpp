/*
 * Tests when Cost lets a payment through. Send runs its callback only if the payment isn't taken
 * for an accidental repeat, and each callback sends a real request, so that there is an answer to
 * wait for. With g.is_slow the answer is held back, which makes the time between payment and reply
 * visible.
 */
#include "ui/cost/cost.h"

#include "engine/widgets/button.h"
#include "net/messages/system_7.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

using enum OBJ_ATTR::Key;

// A button whose price rises with each sale, as for prayers.
struct DearerButton : testing::Test {
  Game g;
  Own<Feature> page = New<Feature>();
  Node button = RenderUnit::Instance->AddUi(XButton::create());
  int64_t price = 100;
  std::string paid;

  void SetUp() override {
    g.Role(ACTOR_DIAMOND, 100000);
    button.SetContentWH(100, 40).SetPosition(300, 300);
    button.AddClickEventListener(page->Tie([this] {
      // The price is read at the click, so a second tap would pay the raised price unless Cost
      // refused it.
      Cost::OfDiamonds(price).Send([this] {
        paid += std::to_string(price) + " ";
        CSEquipInsetInfoReq().EncodeAndSend();
      });
    }));
    g.Advance(1);
  }
  std::string Tap(int times, double apart) {
    paid = "";
    for (int i = 0; i < times; ++i) {
      const std::string before = paid;
      g.Tap(button);
      // The price rises only after a sale; a refused tap leaves it alone, so the next sale shows
      // the very next hundred.
      if (paid != before) price += 100;
      g.Advance(apart);
    }
    return paid;
  }
};

TEST_F(DearerButton, SellsNothingDearerToADoubleTap) {
  EXPECT_EQ(Tap(2, 0.3), "100 ");
  // This tap comes 0.6 s after the sale, and the refused one in between doesn't prolong the wait.
  EXPECT_EQ(Tap(1, 0.3), "200 ") << "who goes on means it";
  g.Advance(1);
  EXPECT_EQ(Tap(2, 1), "300 400 ");
}

TEST(Cost, IsPaidOnceUntilTheServerHasAnswered) {
  Game g;
  g.Role(ACTOR_DIAMOND, 1000);
  std::string paid;
  auto pay = [&](int64_t diamonds) {
    Cost::OfDiamonds(diamonds).Send([&] {
      paid += std::to_string(diamonds) + " ";
      CSEquipInsetInfoReq().EncodeAndSend();
    });
  };
  g.is_slow = true;
  // The same sum is refused while its answer is out, even after another sum was paid in between;
  // 50 differs from 100 and passes.
  pay(100), pay(100), pay(50), pay(50), pay(100);
  EXPECT_EQ(paid, "100 50 ");
  g.is_slow = false;
  g.Advance(0.1);
  pay(100);
  EXPECT_EQ(paid, "100 50 100 ");
}

TEST(Cost, IsPaidForOtherGoodsBeforeTheAnswer) {
  Game g;
  g.Role(ACTOR_DIAMOND, 1000);
  std::string bought;
  g.is_slow = true;
  for (int goods : {1, 1, 2, 1, 2, 0}) {  // 0: it may be one of them
    // Longer than a double tap, so only the missing answer can be the reason for a refusal.
    g.Advance(0.8);
    Cost::OfDiamonds(20).Send(
        [&] {
          bought += std::to_string(goods) + " ";
          CSEquipInsetInfoReq().EncodeAndSend();
        },
        goods);
  }
  EXPECT_EQ(bought, "1 2 ");
}

// Windows show the sum of both kinds of diamonds.
TEST(Cost, SaysThatBoundDiamondsDontPay) {
  Game g;
  g.Role(ACTOR_DIAMOND, 430);
  g.Role(ACTOR_BIND_DIAMOND, 2828);
  auto ask = [&](int type, int64_t count) {
    Cost({{"type", type}, {"count", count}}).OfferMissing();
    const std::string text = g.Dialog().Text();
    g.Dialog().Cancel();
    return text;
  };
  // 430 can't pay 1000, but the sum on display, 3258, seems to, so the text explains the
  // difference. For 5000 not even the sum would do, and the plain question is enough.
  EXPECT_EQ(ask(tagAwardType::qatZS, 1000),
            "这里只能用非绑定钻石支付，你的3258钻石中有2828是绑定的。钻石不足，是否前往充值？");
  EXPECT_EQ(ask(tagAwardType::qatBindZS, 5000), "钻石不足，是否前往充值？");
}

}  // namespace
