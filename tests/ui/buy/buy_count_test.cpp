/*
 * Presses BuyCount's keypad on a hand-made page and checks that the count stays within the limits.
 */
#include "ui/buy/buy_count.h"

#include "engine/widgets/button.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

TEST(BuyCount, TheKeypadKeepsToTheLimits) {
  Game g;
  const auto page = New<Panel>();
  for (const char* name :
       {"btn_minus", "btn_plus", "btn_min", "btn_max", "btn_OK", "lbl_num", "img9_buy_num_bg"})
    page->node_t_list[name] = RenderUnit::Instance->AddUi(XButton::create());
  int64_t most = 0;
  // The limit is a callback, so raising most later takes effect without a new BuyCount.
  const auto count = New<BuyCount>(
      page, BuyCount::Config{.most = [&] { return most; }, .show = [](int64_t) {}, .buy = [](int64_t) {}});
  const auto type = [&](int digit) {
    g.Advance(1);
    page->N("img9_buy_num_bg").Click();
    g.Click({"btn_num_", digit});
    g.Click("btn_num_ok");
    return count->Get();
  };
  count->Set(0);
  EXPECT_EQ(type(0), 0) << "none is left today";
  most = 20;
  EXPECT_EQ(type(0), 1);
  // The digit is appended to the 1 kept from before, giving 15, within 20.
  EXPECT_EQ(type(5), 15);
}

}  // namespace
