// What a feature sells for money, by the type of the payment (Player::Pay). Its call answers whether it has sold it: what nobody sells,
// or not any more, is paid out in diamonds.
//
//   const Sale packs{[](Player& player, int money, int type) { return type == kPacks && Buy(player, money); }};
#pragma once
#include "realm/answers.h"

struct Sale {
  using Call = bool (*)(Player& player, int money, int type);
  explicit Sale(Call call);
  static bool Run(Player& player, int money, int type);
};
