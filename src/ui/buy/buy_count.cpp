#include "ui/buy/buy_count.h"

Value GetPriceOf(int64_t count, const Value& price) {
  Value all = price.Copy();
  all.Set("count", price["count"].Int() * count);
  return all;
}

void BuyCount::Init() {
  Object::Init();
  const std::pair<const char*, int> steps[] = {
      {"btn_minus", -1}, {"btn_plus", 1}, {"btn_min", -10}, {"btn_max", 10}};
  for (auto [name, by] : steps)
    panel_->Click(
        name, [this, by] { Step(by); }, {}, 0);
  panel_->Click("img9_buy_num_bg", [this] { Type(); });
  panel_->Click("btn_OK", [this] { config_.buy(count_); });
}

void BuyCount::Set(int64_t count) {
  count_ = count;
  panel_->N("lbl_num").SetText(count);
  config_.show(count);
}

void BuyCount::Step(int64_t by) { Set(std::min(std::max(count_ + by, config_.least), config_.most())); }

void BuyCount::Type() {
  if (!keypad_) keypad_ = New<NumKeypad>();
  const int64_t begun = config_.least > 1 ? 0 : count_;  // typed digits are appended to `begun`
  keypad_->Ask(
      begun, config_.most(), [this](int64_t count) { Set(std::min(count, config_.most())); }, config_.least);
}
