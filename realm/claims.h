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
//
// Every deed passed to WorldEvents::TellDid is counted by its name; Deed has the usual ones.
#pragma once
#include <set>

#include "core/list.h"
#include "realm/answers.h"

struct ServerCalendar;

namespace Deed {
inline constexpr const char* Pay = "pay";      // payments, in diamonds
inline constexpr const char* Spend = "spend";  // diamonds spent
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
Value CombineRow(Server& server, const Value& rows);  // the row for the server's number of merges

// For a TimedEvent that repeats every 30 days, first on that day of the server: today's day of the cycle, 1 to 30. Before the first cycle it
// is 30, when shorter events aren't running.
std::function<int(const ServerCalendar& now)> Monthly(int first_day);

// Several deeds at once; listeners of WorldEvents::Did are called only once.
void CountDeeds(Player& player, const std::string& deed, int64_t times);

struct Claims {
  uint32_t bits = 0;  // bit i is row i; bit 0 isn't used
  double day = 0;     // start of the day, merge or event for which they hold

  void Begin(Player& player);  // resets the claims, and counts deeds from now on
  // These call Begin() when a new day, merge or event has started, and return true then.
  bool BeginDay(Player& player);
  bool BeginMerge(Player& player);             // the last merge of the server
  bool BeginEvent(Player& player, int event);  // SysActivityType
  int64_t Count(Player& player, const std::string& deed) const;
  bool Has(int row) const { return bits >> row & 1; }
  List<int> ListFlags(size_t rows) const {  // 1: claimed
    List<int> flags;
    for (int row = 1; row <= int(rows); ++row) flags.Push(Has(row));
    return flags;
  }
  // Gives the awards of a row once. False: not reached, claimed before, without awards, or the bag is full.
  bool Claim(Player& player, int row, bool is_reached, const Value& awards);

 private:
  double begun_ = 0;
  std::map<std::string, int64_t> before_;  // counts of deeds at Begin
};

// A prize of a lottery is owed until the client has played its animation and claims it; at the latest it is paid when the role enters
// again, or a new day begins.
void Owe(Player& player, const std::string& lottery, const Value& prize);
bool Owes(Player& player, const std::string& lottery);
bool PayOwed(Player& player, const std::string& lottery);  // false: nothing is owed, or the bag is full
