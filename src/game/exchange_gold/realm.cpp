// The exchange of equipment for money at the local server: rounds of some days, and quotas that all players share.
#include "game/exchange_gold/commands.h"
#include "game/exchange_gold/rounds.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"

namespace {

constexpr const char* kCond = "CondExchangeGold";
constexpr int kDays = 3, kKinds[] = {2, 3};  // of a round; those that have a page

struct Quota {
  int64_t used = 0;
  std::string last;
};
struct Quotas {
  // The start of the round is part of the key, so a new round finds no entries and begins with
  // unused quotas.
  std::map<std::tuple<double, int, int64_t>, Quota> all;  // by the start of the round, kind and item
};

struct Round {
  int period = 0;  // 0: there is none
  double start = 0, ends = 0;
};
// Counts from the first day of the range in the config. Day 4 is in period 4 / 3 + 1 = 2; its
// round started 4 % 3 = 1 day ago and ends three days after that start.
Round GetRound(Player& player) {
  if (!IsOpenDay(player, kCond)) return {};
  const auto& calendar = player.Get<ServerCalendar>();
  const int day = calendar.GetOpenDays() - int(Cfg("GameCond")[kCond]["OpenServerRange"][1].Int());
  const double start = calendar.Today() - day % kDays * 86400.;
  return {day / kDays + 1, start, start + kDays * 86400.};
}

// Adds an unused quota for a piece that nobody has exchanged yet. References stay valid when
// others are added, as a std::map doesn't move its entries.
Quota& GetQuota(Player& player, int kind, const Value& row) {
  return player.server->Get<Quotas>().all[{GetRound(player).start, kind, row["nItemId"].Int()}];
}

void Tell(Player& player, int kind, int grade) {
  // Kinds without a page get no answer at all.
  if (std::ranges::find(kKinds, kind) == std::end(kKinds)) return;
  const Round round = GetRound(player);
  const Value rows =
      round.period ? GetExchangeRound(kind, round.period)["allEquip"][grade]["equipList"] : Value();
  List<ExchangeGoldCmd::Quota> quotas;
  // Keeps the order of the rows, since the client matches quotas by position.
  for (const Value& row : rows) {
    const Quota& quota = GetQuota(player, kind, row);
    quotas.Push({Char(row["nTimes"].Int() - quota.used), quota.last});
  }
  const double left = round.period ? round.ends - player.Get<ServerCalendar>().Now() : 0;
  player.Send(ExchangeGoldCmd::kQuotas, kind, round.period, int64_t(left), grade, quotas);
}

bool Exchange(Player& player, int kind, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  const Round round = GetRound(player);
  if (!item || !round.period || std::ranges::find(kKinds, kind) == std::end(kKinds)) return false;
  // The number of the grade, from 1 as in the config; Tell needs it to report the right list.
  int number = 0;
  for (const Value& grade : GetExchangeRound(kind, round.period)["allEquip"]) {
    ++number;
    for (const Value& row : grade["equipList"]) {
      Quota& quota = GetQuota(player, kind, row);
      // A row whose quota is used up is passed over; if no other row takes the piece, the player
      // keeps it and the answer is a failure.
      if (row["nItemId"].Int() != item->item_id || quota.used >= row["nTimes"].Int()) continue;
      // Nothing is taken before the checks above have passed. The quota is updated before Tell, so
      // that the messages carry the new numbers.
      ChangeCount(player, item, item->num - 1);
      Give(player, row["awards"]);
      ++quota.used;
      quota.last = player.name;
      Tell(player, kind, number);
      // The others share the quota, so their pages have to change as well.
      for (Player* other : People::Others(player)) Tell(*other, kind, number);
      return true;
    }
  }
  return false;
}

const Answers answers = Answers()
                            .Day([](Player& player) {
                              // Sends the first grade of both kinds, the one a page shows when it
                              // opens.
                              for (int kind : kKinds) Tell(player, kind, 1);
                            })
                            .On(ExchangeGoldCmd::kAsk, &Tell)
                            .On(ExchangeGoldCmd::kExchange,
                                [](Player& player, int kind, int, const Series& item) {
                                  player.Send(ExchangeGoldCmd::kExchanged, Exchange(player, kind, item), 0);
                                })
                            .Sample("ExchangeGoldBox", "item", {{"item", 111}, {"kind", 3}});

}  // namespace
