// What a player has paid, with money or with tokens. Player::Pay counts each payment once, before any feature hears of it
// (Answers::Paid), so what that answers may already ask here:
//
//   const Charge& charge = player.Get<Charge>();
//   if (charge.total < row["payMinYb"].Int() || charge.Today(player) < row["money"].Int()) return;
//
// All amounts are in diamonds, as prices in tables are. Whoever pays through the channel while its role is away is served
// when the role comes back.
#pragma once
#include "realm/answers.h"

struct Charge {
  int64_t total = 0;
  std::map<double, int64_t> days;  // by the start of the day

  int64_t Today(Player& player) const;
  // On how many days at least so much was paid, from the start of `first` on.
  int CountDays(int64_t least, double first = 0) const;
};

// What is there for a role of that sex and profession.
void GiveReward(Player& player, const Value& awards);
