/*
 * Ties the buttons of a purchase panel to one number. Steps, ends and keypad all finish in Set,
 * which stores the number, writes the label and lets the owner show the price. The limit is asked
 * anew at each of these presses, since money or stock may have changed.
 */
#include "ui/buy/buy_count.h"

Value GetPriceOf(int64_t count, const Value& price) {
  Value all = price.Copy();
  all.Set("count", price["count"].Int() * count);
  return all;
}

void BuyCount::Init() {
  Object::Init();
  const auto step = [this](const char* button, int by) {
    panel_->Click(
        button, [this, by] { Step(by); }, {}, 0);
  };
  step("btn_minus", -1);
  step("btn_plus", 1);
  if (config_.to_ends) {
    panel_->Click("btn_min", [this] { Set(config_.least); });
    panel_->Click("btn_max", [this] { Set(std::max(config_.most(), config_.least)); });
  } else {
    step("btn_min", -10);
    step("btn_max", 10);
  }
  panel_->Click("img9_buy_num_bg", [this] { Type(); });
  panel_->Click("btn_OK", [this] { config_.buy(count_); });
}

void BuyCount::Set(int64_t count) {
  count_ = count;
  panel_->N("lbl_num").SetText(count);
  config_.show(count);
}

void BuyCount::Step(int64_t by) {
  const int64_t most = config_.most();
  // Tested before clamping, which hides the excess: with 8 chosen and at most 10, a step of 10
  // calls `full`, then sets 10.
  if (by > 0 && count_ + by > most && config_.full) config_.full();
  Set(std::min(std::max(count_ + by, config_.least), most));
}

void BuyCount::Type() {
  if (!keypad_) keypad_ = New<NumKeypad>();
  const int64_t begun = config_.least > 1 ? 0 : count_;  // typed digits are appended to `begun`
  keypad_->Ask(
      begun, config_.most(), [this](int64_t count) { Set(std::min(count, config_.most())); }, config_.least);
}
