// What a feature sells for money, by the type of the payment (Player::Pay). The call returns whether it has sold something. If no feature
// has, the player gets diamonds instead.
//
//   const Sale packs{[](Player& player, int money, int type) { return type == kPacks && Buy(player, money); }};
#pragma once
#include "realm/answers.h"

struct Sale {
  using Call = bool (*)(Player& player, int money, int type);
  explicit Sale(Call call);
  static bool Run(Player& player, int money, int type);
};
