// What a player has done since an event began, and the awards that it has claimed for that. Each event keeps its own:
//
//   struct Spending : Claims {};
//   Answers()
//       .Day([](Player& player) { player.Get<Spending>().BeginDay(player), Tell(player); })
//       .On(SpendingCmd::kClaim, [](Player& player, int tier) {
//         const Value row = Cfg("SpendingCfg")[tier];
//         auto& claims = player.Get<Spending>();
//         if (claims.Claim(player, tier, claims.Count(player, Deed::Spend) >= row["need"].Int(), row["awards"])) Tell(player);
//       });
//   WorldNews().Did([](Player& player, const std::string& deed, int, int) { ... });
//
// Whatever WorldNews::TellDid tells of counts, by the same name; what is done many times at once is told by Did.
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

struct Deeds {  // since the role was made
  std::map<std::string, int64_t> count;
  std::set<double> days;  // on which it was in the game
};

int64_t GetSpentToday(Player& player);  // diamonds
// Today is one of the days that a game condition names, since the opening or the merge: events keep to the same days on both sides.
bool IsOpenDay(Player& player, Name cond);
Value CombineRow(Player& player, const Value& rows);  // for the merges of the server, see core/growth.h

// For a TimedEvent that runs each month, from that day of the server on.
std::function<int(const ServerCalendar& now)> Monthly(int first_day);

void Did(Player& player, const std::string& deed, int64_t times);  // and tells whoever hears of deeds

struct Claims {
  uint32_t bits = 0;  // row i is bit i; the lowest is nobody's
  double day = 0;     // to which they belong

  void Begin(Player& player);                  // anew: all can be claimed again, and deeds count from now on
  bool BeginDay(Player& player);               // the same, when a new day has begun; false: it hasn't
  bool BeginMerge(Player& player);             // when the server has been merged again
  bool BeginEvent(Player& player, int event);  // when that SysActivityType has begun again
  int64_t Count(Player& player, const std::string& deed) const;
  bool Has(int row) const { return bits >> row & 1; }
  List<int> ListFlags(size_t rows) const {  // 1 was claimed
    List<int> flags;
    for (int row = 1; row <= int(rows); ++row) flags.Push(Has(row));
    return flags;
  }
  // Gives the awards of a row once. False: it isn't reached, was claimed before, or the bag is full.
  bool Claim(Player& player, int row, bool is_reached, const Value& awards);

 private:
  double begun_ = 0;
  std::map<std::string, int64_t> before_;  // that
};

// What a lottery has drawn is owed until the client has shown it and claims it, and paid when the role enters at the latest.
void Owe(Player& player, const std::string& lottery, const Value& prize);
bool Owes(Player& player, const std::string& lottery);
bool PayOwed(Player& player, const std::string& lottery);  // false: it was paid already, or the bag is full
