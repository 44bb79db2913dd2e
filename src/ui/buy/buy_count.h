// Lets the player choose how many to buy. All layouts use the same names: btn_minus, btn_plus, btn_min, btn_max, lbl_num, img9_buy_num_bg,
// which opens the keypad, and btn_OK.
//
//   count = New<BuyCount>(this, BuyCount::Config{.most = ON(GetMost), .show = ON(ShowCost), .buy = ON(OnClickBuy)});
//   count->Set(1);
#pragma once
#include "ui/input/num_keypad.h"

Value GetPriceOf(int64_t count, const Value& price);  // `price` is for one

class BuyCount : public Object {
 public:
  struct Config {
    std::function<int64_t()> most;
    std::function<void(int64_t count)> show;  // shows the total price
    std::function<void(int64_t count)> buy;
    int64_t least = 1;
    bool to_ends = false;  // the outer buttons set `least` and `most` instead of changing the number by ten
    std::function<void()> full = nullptr;  // a press would have gone beyond `most`
  };
  BuyCount(Panel* panel, Config config) : panel_(panel), config_(std::move(config)) {}
  void Init() override;

  int64_t Get() const { return count_; }
  void Set(int64_t count);
  void Step(int64_t by);  // stays between `least` and `most`

 private:
  void Type();

  Panel* const panel_;
  const Config config_;
  int64_t count_ = config_.least;
  Own<NumKeypad> keypad_;
};
