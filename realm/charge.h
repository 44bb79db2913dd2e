// What a player has paid, with money or with tokens. Player::Pay counts each payment once, before any feature hears of it
// (Answers::Paid), so what that answers may already ask here:
//
//   const Charge& charge = player.Get<Charge>();
//   if (charge.total < row["payMinYb"].Int() || charge.Today(player) < row["money"].Int()) return;
//
// All amounts are in diamonds, as prices in tables are. Whoever pays through the channel while its role is away is served
// when the role comes back.
#pragma once
#include "core/list.h"
#include "net/event_commands.h"
#include "realm/answers.h"

struct Charge {
  int64_t total = 0;
  std::map<double, int64_t> days;  // by the start of the day

  int64_t Today(Player& player) const;
  // On how many days at least so much was paid, from the start of `first` on.
  int CountDays(int64_t least, double first = 0) const;
};

// Packs that are paid for and then claimed, each once. A feature keeps its own: struct Gifts : Packs {}; player.Get<Gifts>().
struct Packs {
  enum State { Free, Paid, Claimed };
  List<int> states;
  std::map<int, Value> unclaimed;  // rows of those that were bought
  double day = 0;

  // For those of a day: all can be bought again. Who has paid for one and not claimed it is given its `awards` now.
  void BeginDay(Player& player, const char* awards = "awards");
  // The one for sale at that price; a payment doesn't say more. False: there is none.
  bool Buy(const Value& rows, const char* price, int money);
  bool Claim(int pack);                 // false: it isn't there to be claimed
  uint32_t GetBits(State state) const;  // the lowest belongs to no pack
  PackMarks GetMarks() const { return {UInt(GetBits(Paid)), UInt(GetBits(Claimed))}; }
};

// What is paid for once and gives an award on each of its days. None is missed: a day stays until its award was claimed.
struct Investment {
  int day = 0;         // 0: not bought
  double claimed = 0;  // when the day's award was

  void Renew(Player& player, int64_t days);
  bool Claim(Player& player);  // false: none is there
};

// What is there for a role of that sex and profession.
void GiveReward(Player& player, const Value& awards);
