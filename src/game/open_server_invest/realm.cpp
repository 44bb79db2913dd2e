// Investments of a new server, at the local server. They are sold until the first merge.
#include "core/common_const.h"
#include "core/require.h"
#include "game/open_server_invest/commands.h"
#include "game/shen_wei/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/sale.h"

using namespace InvestCmd;

namespace {

// An entry with an empty set is a plan that was bought and has no claims yet.
struct Investments {
  std::map<int, std::set<int>> claimed;  // grades of each that was bought
};
struct Buyers {  // of the server, the newest first
  std::map<int, std::deque<std::string>> names;
};

Value GetPlan(int tier) { return Cfg("OpenInvestConfig")["InvestLists"][tier]; }

void Tell(Player& player) {
  List<Bought> all;
  for (const auto& [tier, grades] : player.Get<Investments>().claimed)
    all.Push({UChar(tier), Lot<Char, Char>(grades)});
  player.Send(kAll, all);
}

void TellBuyers(Player& player, int tier) {
  constexpr size_t kMost = 30;
  auto& names = player.server->Get<Buyers>().names[tier];
  // The first two names fill the record of a plan that nobody has bought.
  if (names.empty()) names = {"青衫客", "柳如烟"};
  // New names are pushed to the front, so this drops the oldest.
  if (names.size() > kMost) names.resize(kMost);
  player.Send(kBuyers, tier, names);
}

bool Sell(Player& player, int money, int type) {
  bool is_bought = false;
  const auto& calendar = player.Get<ServerCalendar>();
  auto& claimed = player.Get<Investments>().claimed;
  // Tiers are tried from 1 on until the config has no more.
  for (int tier = 1; Value plan = GetPlan(tier); ++tier) {
    const bool is_sold = !calendar.merges && plan["openDay"].Int() <= calendar.GetOpenDays();
    // The order matters: try_emplace() already records the purchase, so it may run only after
    // type, price and sale have passed. It fails for a plan bought before, which keeps its claims.
    // The product is taken in 64 bits so that a large payment cannot overflow.
    if (plan["drawType"].Int() != type ||
        plan["needZs"].Int() != int64_t(money) * COMMON_CONSTS::RMB_DIAMOND || !is_sold ||
        !claimed.try_emplace(tier).second)
      continue;
    is_bought = true;
    player.server->Get<Buyers>().names[tier].push_front(player.name);
    player.Send(kBought, tier);
    TellBuyers(player, tier);
  }
  return is_bought;
}

void Claim(Player& player, int tier, int grade) {
  const Value plan = GetPlan(tier), row = plan["allGrade"][grade];
  const auto bought = player.Get<Investments>().claimed.find(tier);
  // The plan must be found before its claims are read. If any condition fails, nothing changes and
  // no answer is sent. Room in the bag is required before the grade is marked, so a full bag does
  // not cost the player the award.
  if (!row || bought == player.Get<Investments>().claimed.end() || bought->second.contains(grade) ||
      !HasRoom(player, row["awards"]) ||
      ShenWeiMeasure::Get(player, ShenWeiQuest::WingPieces + tier - 1, row["needLev"].Int()) <
          row["needCount"].Int())
    return;
  bought->second.insert(grade);
  GiveReward(player, row["awards"]);
  player.Send(kClaimed, tier, grade);
}

const Sale investments{&Sell};
const Answers answers = Answers().Enter(&Tell).On(kClaim, &Claim).On(kAskBuyers, &TellBuyers);

}  // namespace
