// The welfare by merges at the local server. It is reset each day, except for the goods after many merges.
#include "game/xsfl/commands.h"
#include "game/xsfl/rows.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/exchange_line.h"
#include "realm/world.h"

using namespace XSFLCmd;

namespace {

// Two types, because the player's data is looked up by type: claims for recharging and for bosses
// are kept apart.
struct Recharges : Claims {};
struct Bosses : Claims {};

// Finds a row by its index in the whole list, not by its place among those on offer. The result is
// nil while the event is closed, for an unknown index, and for a row that is added on a later day.
Value GetRow(Player& player, const char* list, int index) {
  const auto& calendar = player.Get<ServerCalendar>();
  if (!IsOpenDay(player, "CondXSFL")) return {};
  for (const Value& row : GetXSFLRows(list, calendar.merges, calendar.GetMergedDays()))
    if (row["index"].Int() == index) return row;
  return {};
}
// Counts the rows that aren't on offer yet as well, so that lists sent by index have a place for
// each.
size_t CountRows(Player& player, const char* list) {
  return GetXSFLRowsOf(list, player.Get<ServerCalendar>().merges).Count();
}

void TellRecharges(Player& player) {
  player.Send(kRecharges, player.Get<Recharges>().ListFlags(CountRows(player, "drawList")));
}

// The count travels as a Short, whose highest value is 32767; a higher one is cut to that.
int CountBosses(Player& player) {
  constexpr int64_t kMost = 32767;
  return int(std::min(player.Get<Bosses>().Count(player, Deed::Boss), kMost));
}
void TellBosses(Player& player) {
  player.Send(kBosses, CountBosses(player), player.Get<Bosses>().ListFlags(CountRows(player, "huntingBoss")));
}

// All goods by index. Those that aren't on offer yet are empty.
Value GetGoods(Player& player) {
  Value rows = Value::NewTable();
  for (int index = 1; index <= int(CountRows(player, "treasureLists")); ++index) {
    const Value row = GetRow(player, "treasureLists", index);
    // An empty table holds the place: if row 2 comes later, row 3 is still the third and keeps its
    // index.
    rows.Push(row ? row : Value::NewTable());
  }
  return rows;
}

const Answers answers =
    Answers()
        .Day([](Player& player) {
          // Both records begin the day before the lists are sent, so the client gets the flags of
          // the new day.
          player.Get<Recharges>().BeginDay(player);
          player.Get<Bosses>().BeginDay(player);
          TellRecharges(player);
          TellBosses(player);
        })
        .On(kClaimRecharge,
            [](Player& player, int index) {
              const Value row = GetRow(player, "drawList", index);
              const bool is_reached = player.Get<Charge>().Today(player) >= row["needZuanshi"].Int();
              // The list is sent again only if the claim succeeded, since otherwise no flag has
              // changed.
              if (player.Get<Recharges>().Claim(player, index, is_reached, row["awards"]))
                TellRecharges(player);
            })
        .On(kClaimBosses, [](Player& player, int index) {
          const Value row = GetRow(player, "huntingBoss", index);
          if (player.Get<Bosses>().Claim(player, index, CountBosses(player) >= row["needValue"].Int(),
                                         row["awards"]))
            TellBosses(player);
        });
const WorldEvents news = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  // A kill changes no claim, so the count goes out without the flags.
  if (deed == Deed::Boss) player.Send(kKilled, CountBosses(player));
});
const ExchangeLine goods{kGoods,
                         {.rows = &GetGoods, .begins = [](Player& player) {
                            const auto& calendar = player.Get<ServerCalendar>();
                            const int left = GetXSFLDaysLeft(calendar.merges, calendar.GetMergedDays());
                            // The sum stays the same through a month: with six merges, day 45 has
                            // 15 days left and day 46 has 14, and both give day 60. Day 61 gives
                            // day 90, which starts new limits. With fewer merges nothing is left
                            // over, so the value changes each day.
                            return calendar.Today() + left * 86400.;  // the last day identifies the month
                          }}};

}  // namespace
