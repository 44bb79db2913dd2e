/*
 * Counts the deeds of a role and pays its awards for them. Deeds holds running totals;
 * Claims::Begin copies them and Count returns the difference, so that many events can share one
 * set of totals. BeginDay, BeginMerge and BeginEvent restart a Claims object when its period
 * changes. Lottery prizes wait in Owed until PayOwed finds room in the bag.
 */
#include "realm/claims.h"

#include "core/growth.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/world.h"

namespace {

struct Owed {
  std::map<std::string, Value> prizes;  // by lottery
};

void BeginDay(Player& player) {
  player.Get<Deeds>().days.insert(player.Get<ServerCalendar>().Today());
  // Goes through a copy, as PayOwed erases from the map. Prizes that don't fit in the bag stay
  // owed.
  for (const auto& [lottery, prize] : std::map(player.Get<Owed>().prizes)) PayOwed(player, lottery);
}

const Answers days = Answers().Day(&BeginDay);
const WorldEvents bosses = WorldEvents().Killed([](Player& player, Kill& kill) {
  if (kill.is_boss) WorldEvents::TellDid(player, Deed::Boss);
});

}  // namespace

bool IsOpenDay(Player& player, Name cond) {
  const Value cfg = GlobalTable("GameCond")[cond], merged = cfg["CombineDayRange"];
  const auto& calendar = player.Get<ServerCalendar>();
  const Value days = merged ? merged : cfg["OpenServerRange"];
  // A server that never merged has 0 merged days, which is outside a range that starts at 1.
  const int today = merged ? calendar.GetMergedDays() : calendar.GetOpenDays();
  return days[1].Int() <= today && today <= days[2].Int();
}

Value CombineRow(Server& server, const Value& rows) {
  return CombineRow(rows, server.Get<ServerCalendar>().merges);
}

std::function<int(const ServerCalendar& now)> Monthly(int first_day) {
  constexpr int kMonth = 30;
  return [first_day](const ServerCalendar& now) {
    const int days = now.GetOpenDays() - first_day;  // since the first start
    // With `first_day` 8, server day 7 gives 30, day 8 gives 1, day 37 gives 30 and day 38 gives 1
    // again.
    return days < 0 ? kMonth : days % kMonth + 1;
  };
}

void CountDeeds(Player& player, const std::string& deed, int64_t times) {
  // TellDid counts one itself: for 500 diamonds, 499 are added here.
  player.Get<Deeds>().count[deed] += times - 1;
  WorldEvents::TellDid(player, deed);
}

void Claims::Begin(Player& player) {
  bits = 0;
  begun_ = player.Get<ServerCalendar>().Today();
  before_ = player.Get<Deeds>().count;
}

bool Claims::BeginDay(Player& player) {
  const bool is_new = player.Get<ServerCalendar>().IsNewDay(day);
  if (is_new) Begin(player);
  return is_new;
}

bool Claims::BeginMerge(Player& player) {
  const double merged = player.Get<ServerCalendar>().merged;
  // `day` holds the time of the merge here, so one object must keep to one of the three functions
  // that restart it.
  const bool is_new = std::exchange(day, merged) != merged;
  if (is_new) Begin(player);
  return is_new;
}

bool Claims::BeginEvent(Player& player, int event) {
  const int today = TimedEvent::GetDay(player, event);
  // While the event isn't running nothing is reset, and the old claims stay until its next run.
  const bool is_new = today && player.Get<ServerCalendar>().IsNewEvent(day, today);
  if (is_new) Begin(player);
  return is_new;
}

int64_t Claims::Count(Player& player, const std::string& deed) const {
  auto& days = player.Get<Deeds>().days;
  if (deed == Deed::Login) {
    days.insert(player.Get<ServerCalendar>().Today());  // the day may just have begun
    return std::distance(days.lower_bound(begun_), days.end());
  }
  const auto before = before_.find(deed);
  return player.Get<Deeds>().count[deed] - (before == before_.end() ? 0 : before->second);
}

bool Claims::Claim(Player& player, int row, bool is_reached, const Value& awards) {
  // Row 31 is the highest bit of `bits`. Room is checked before the bit is set, so a full bag
  // leaves the award claimable.
  if (!is_reached || row < 1 || row > 31 || Has(row) || !awards || !HasRoom(player, awards)) return false;
  bits |= 1u << row;
  GiveReward(player, awards);
  return true;
}

void Owe(Player& player, const std::string& lottery, const Value& prize) {
  Value& all = player.Get<Owed>().prizes[lottery];
  if (!all) all = Value::NewTable();
  all.Push(prize);
}

bool Owes(Player& player, const std::string& lottery) { return player.Get<Owed>().prizes.contains(lottery); }

bool PayOwed(Player& player, const std::string& lottery) {
  auto& prizes = player.Get<Owed>().prizes;
  const auto found = prizes.find(lottery);
  if (found == prizes.end() || !HasRoom(player, found->second)) return false;
  const Value prize = found->second;
  prizes.erase(found);
  GiveReward(player, prize);
  return true;
}
