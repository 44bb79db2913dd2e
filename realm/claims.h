// What a player has done since the start of an event, and which awards he has claimed for it. Derive one for each event:
//
//   struct Spending : Claims {};
//   Answers()
//       .Day([](Player& player) { player.Get<Spending>().BeginDay(player), Tell(player); })
//       .On(SpendingCmd::kClaim, [](Player& player, int tier) {
//         const Value row = Cfg("SpendingCfg")[tier];
//         auto& claims = player.Get<Spending>();
//         if (claims.Claim(player, tier, claims.Count(player, Deed::Spend) >= row["need"].Int(), row["awards"])) Tell(player);
//       });
//   WorldEvents().Did([](Player& player, const std::string& deed, int, int) { ... });
//
// Counts all deeds of WorldEvents::TellDid, by the same names. For several at once call Did.
#pragma once
#include <set>

#include "core/list.h"
#include "realm/answers.h"

struct ServerCalendar;

namespace Deed {
inline constexpr const char* Pay = "pay";  // diamonds
inline constexpr const char* Spend = "spend";
inline constexpr const char* Kill = "kill";
inline constexpr const char* Boss = "boss kill";
inline constexpr const char* Login = "login";
inline constexpr const char* Draw = "draw";
inline constexpr const char* Hunt = "hunt";
}  // namespace Deed

struct Deeds {  // since the role was created
  std::map<std::string, int64_t> count;
  std::set<double> days;  // when it was in the game
};

int64_t GetSpentToday(Player& player);  // diamonds
// Today is within the days of that game condition, counted from the opening or the last merge of the server.
bool IsOpenDay(Player& player, Name cond);
Value CombineRow(Player& player, const Value& rows);  // for the server's merges, see core/growth.h

// For a TimedEvent that starts every 30 days, first on that day of the server.
std::function<int(const ServerCalendar& now)> Monthly(int first_day);

void Did(Player& player, const std::string& deed, int64_t times);  // counts all, but calls TellDid once

struct Claims {
  uint32_t bits = 0;  // bit i is row i; bit 0 isn't used
  double day = 0;     // start of the current day, merge or event

  void Begin(Player& player);                  // resets the claims, and counts deeds from now on
  bool BeginDay(Player& player);               // Begin() if it is a new day; false: it isn't
  bool BeginMerge(Player& player);             // Begin() after a new server merge
  bool BeginEvent(Player& player, int event);  // Begin() if that SysActivityType has started again
  int64_t Count(Player& player, const std::string& deed) const;
  bool Has(int row) const { return bits >> row & 1; }
  List<int> ListFlags(size_t rows) const {  // 1: claimed
    List<int> flags;
    for (int row = 1; row <= int(rows); ++row) flags.Push(Has(row));
    return flags;
  }
  // Gives the awards of a row once. False: not reached, claimed before, or the bag is full.
  bool Claim(Player& player, int row, bool is_reached, const Value& awards);

 private:
  double begun_ = 0;
  std::map<std::string, int64_t> before_;  // counts of deeds at Begin
};

// A prize of a lottery is owed until the client has played its animation and claims it, or until the role enters again.
void Owe(Player& player, const std::string& lottery, const Value& prize);
bool Owes(Player& player, const std::string& lottery);
bool PayOwed(Player& player, const std::string& lottery);  // false: nothing is owed, or the bag is full
