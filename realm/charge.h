// What a player has paid, with money or with tokens; buying tokens doesn't count. Player::Pay updates it before it calls Answers::Paid, so
// that features can use it there:
//
//   const Charge& charge = player.Get<Charge>();
//   if (charge.total < row["payMinYb"].Int() || charge.Today(player) < row["money"].Int()) return;
//
// All amounts are in diamonds, like the prices in tables. A payment for a role that is offline is credited when the role comes back.
#pragma once
#include "core/list.h"
#include "net/event_commands.h"
#include "realm/answers.h"

struct Charge {
  int64_t total = 0;
  std::map<double, int64_t> days;  // by start of the day

  int64_t Today(Player& player) const;
  // The number of days since `first` with payments of at least `least`.
  int CountDays(int64_t least, double first = 0) const;
};

// Packs that are bought and then claimed, once each. Derive one for each feature: struct Gifts : Packs {}; player.Get<Gifts>().
struct Packs {
  enum State { Free, Paid, Claimed };
  List<int> states;
  std::map<int, Value> unclaimed;  // rows of those that were bought
  double day = 0;

  // For daily packs: makes all available again. Bought packs that weren't claimed are paid out now.
  void BeginDay(Player& player, const char* awards = "awards");
  // Buys the first pack with that price, as payments don't name a pack. False: there is none.
  bool Buy(const Value& rows, const char* price, int money);
  bool Claim(int pack);                 // false: not bought, or claimed before
  uint32_t GetBits(State state) const;  // bit 0 isn't used
  PackMarks GetMarks() const { return {UInt(GetBits(Paid)), UInt(GetBits(Claimed))}; }
};

// An investment that pays an award on each of its days. A day lasts until its award is claimed, so that none is missed.
struct Investment {
  int day = 0;         // 0: not bought
  double claimed = 0;  // start of the day when the award was claimed; 0: not yet

  void Renew(Player& player, int64_t days);
  bool Claim(Player& player);  // false: nothing to claim
};

// Gives those awards that are for the role's sex and profession.
void GiveReward(Player& player, const Value& awards);
