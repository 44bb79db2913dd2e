// The festival at the local server: a week from the fifth day on, and again every thirty days.
#include "core/common_const.h"
#include "core/diamond_price.h"
#include "core/game_math.h"
#include "core/require.h"
#include "game/anniversary/commands.h"
#include "game/anniversary/types.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/sale.h"

using namespace AnniversaryCmd;

namespace {

// Seven days from day 5 on: days 5 to 11 belong to the festival, and on day 12 it is over.
const TimedEvent festival{SysActivityType::Anniversary, 7, Monthly(5)};

bool IsOn(Player& player) { return TimedEvent::GetDay(player, SysActivityType::Anniversary) > 0; }

// --- packs of the day ---

struct FestivalPacks : Packs {};

// The day of the festival picks the packs. Once it is over the day is 0, which has none, so
// SellPack then turns payments down.
Value GetPacks(Player& player) {
  const Value rows = CombineRow(player, Cfg("CommonSpecialDirPurCfg")["buySpeRinCfg"]);
  return rows["allDay"][TimedEvent::GetDay(player, SysActivityType::Anniversary)]["sperin"];
}

void TellPacks(Player& player) {
  const auto& packs = player.Get<FestivalPacks>();
  player.Send(kPacks, packs.GetMarks());
}

// False means that the payment is not for a pack; it then counts as an ordinary recharge and
// brings diamonds.
bool SellPack(Player& player, int money, int type) {
  const Value packs = GetPacks(player);
  // The type of the first pack stands for all packs of the day. Buy is reached just for that type
  // and picks the pack by its price, needRech.
  if (packs[1]["rechargeType"].Int() != type || !player.Get<FestivalPacks>().Buy(packs, "needRech", money))
    return false;
  return TellPacks(player), true;
}

void ClaimPack(Player& player, int pack) {
  // A refused claim ends here, before any reward is given.
  if (!player.Get<FestivalPacks>().Claim(pack)) return;
  GiveReward(player, GetPacks(player)[pack]["awards"]);
  TellPacks(player);
}

// --- bargains, and things to collect ---

struct Trades {
  List<int> bargains, exchanges;  // how often each was bought
};

Value GetRows(Player& player) { return CombineRow(player, Cfg("AnniversaryCollectCfg"))["allGrade"]; }

void TellTrades(Player& player) {
  const auto& trades = player.Get<Trades>();
  List<int> left;
  // The rows end at the first number without a config. Exchanges are sent as what is left, so 5
  // allowed and 2 made give 3, whereas bargains go out as the number bought.
  for (int row = 1; const Value cfg = GetRows(player)[row]; ++row)
    left.Push(int(cfg["nTimes"].Int()) - trades.exchanges[row]);
  player.Send(kBargains, trades.bargains.First(Cfg("AnniversarySnapUpCfg").Count()));
  player.Send(kExchanges, left);
}

// The common last step of both kinds of trade. had has to be a list inside the player's Trades,
// because TellTrades reads the new count from there. Empty awards mean that the row or step does
// not exist, and Pay comes last because it takes the price.
void Trade(Player& player, List<int>& had, int row, const Value& price, const Value& awards) {
  if (!IsOn(player) || !awards || !HasRoom(player, awards) || !Pay(player, price)) return;
  had.Set(row, had[row] + 1);
  GiveReward(player, awards);
  TellTrades(player);
}

void SellBargain(Player& player, int row) {
  auto& had = player.Get<Trades>().bargains;
  // The next step is the number bought plus one. After the last step there is none, so Trade gets
  // empty awards and stops.
  const Value step = Cfg("AnniversarySnapUpCfg")[row]["spending"][had[row] + 1];
  Trade(player, had, row, InDiamonds(step["consume"]), step["reward"]);
}

void ExchangeThings(Player& player, int row) {
  auto& had = player.Get<Trades>().exchanges;
  const Value cfg = GetRows(player)[row];
  // The limit is checked here because Trade knows of none.
  if (had[row] < cfg["nTimes"].Int()) Trade(player, had, row, cfg["consume"], cfg["awards"]);
}

// --- the shop ---

struct Goods {
  Value cfg;
  bool bought = false;
};
struct Shop {
  std::vector<Goods> goods;
  // When the next free draw is due, and the day for which the refreshes were last handed out.
  double refresh_at = 0, day = 0;
  // Paid refreshes left today, and the luck, which a new day does not reset.
  int refreshes = 0, lucky = 0;
};
constexpr int kMostLuck = 100;

void TellShop(Player& player) {
  const auto& shop = player.Get<Shop>();
  // The client gets the seconds that remain, not a time of day, and 0 if the draw is already due.
  const double left = shop.refresh_at - player.Get<ServerCalendar>().Now();
  player.Send(kShop, std::max(left, 0.), shop.refreshes, shop.lucky);
  List<ShopGoods> all;
  int place = 0;
  for (const auto& [cfg, bought] : shop.goods) {
    // The discount is the percentage still to be paid: a price of 60 at 80 was 75 before. 0 stands
    // for no discount and must not reach the division.
    const int64_t price = cfg["price"].Int(), discount = cfg["discount"].Int(),
                  full = discount ? price * 100 / discount : price;
    // Places count from 1, as SellGoods expects them back.
    all.Push({Short(++place), Short(cfg["id"].Int()), Short(cfg["count"].Int()), Char(1), Char(discount),
              Char(cfg["type"].Int()), UInt(price), UInt(full), bought});
  }
  player.Send(kGoods, all);
}

void DrawGoods(Player& player) {
  constexpr size_t kPlaces = 4;
  auto& shop = player.Get<Shop>();
  const Value cfg = Cfg("AnniversaryShopCfg");
  std::vector<Value> all;
  for (const Value& goods : cfg["goods"]) all.push_back(goods);
  shop.goods.clear();
  // A drawn entry is removed from the copy, so it cannot come twice. If the table has fewer than
  // four entries, the shop gets fewer places.
  while (shop.goods.size() < kPlaces && !all.empty()) {
    const auto one = all.begin() + GameMath::Rand(0, int(all.size()) - 1);
    shop.goods.push_back({*one});
    all.erase(one);
  }
  // The wait for the free draw starts anew after each draw, also after a paid one.
  shop.refresh_at = player.Get<ServerCalendar>().Now() + cfg["freeAfter"].Num();
  TellShop(player);
}

void SellGoods(Player& player, int place) {
  auto& shop = player.Get<Shop>();
  // The place comes from a message and is checked before it serves as an index.
  if (!IsOn(player) || place < 1 || size_t(place) > shop.goods.size()) return;
  // These names refer into the shop itself, so setting bought below marks the goods there as sold.
  auto& [cfg, bought] = shop.goods[size_t(place) - 1];
  if (bought) return;
  const Value award{{"type", 0}, {"id", cfg["id"]}, {"count", cfg["count"]}, {"bind", 1}};
  if (!HasRoom(player, award) || !Pay(player, InDiamonds({{"count", cfg["price"]}}))) return;
  bought = true;
  // From zero, luck is full after 4 to 10 purchases: 4 times 30 is 120, and 10 times 10 is 100.
  shop.lucky += GameMath::Rand(10, 30);
  const int times = shop.lucky >= kMostLuck ? 3 : 1;  // full luck triples the amount
  // Luck above 100 is dropped, not carried over.
  if (times > 1) shop.lucky = 0;
  for (int i = 0; i < times; ++i) Give(player, award);
  player.Send(kBought, place, times, shop.lucky);
}

void RefreshShop(Player& player) {
  auto& shop = player.Get<Shop>();
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", Cfg("AnniversaryShopCfg")["refreshCost"]}};
  if (!IsOn(player) || shop.refreshes <= 0 || !Pay(player, price)) return;
  // Counted down before DrawGoods, which sends the remaining number to the client.
  --shop.refreshes;
  DrawGoods(player);
}

// --- awards for recharging ---

struct DailyTiers : Claims {};
// A type of its own beside DailyTiers, so that the player has separate marks for the two: the
// daily ones begin again each day, these with each festival.
struct StreakTiers : Claims {};

// After a merge of servers the days count from the merge, otherwise from the opening.
Value GetTiers(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return GetFestivalTiers(calendar.merges,
                          calendar.merges ? calendar.GetMergedDays() : calendar.GetOpenDays());
}

double GetStart(Player& player) {
  return player.Get<ServerCalendar>().StartOf(TimedEvent::GetDay(player, SysActivityType::Anniversary));
}

void TellTiers(Player& player) {
  const Value tiers = GetTiers(player);
  List<int> days;
  // For each tier, the number of days since the festival began on which the recharges reached its
  // amount.
  for (const Value& tier : tiers)
    days.Push(player.Get<Charge>().CountDays(tier["needDiamonds"].Int(), GetStart(player)));
  player.Send(kTiers, player.Get<DailyTiers>().bits, player.Get<StreakTiers>().bits, days);
}

void ClaimTier(Player& player, int kind, int row) {
  const Value tier = GetTiers(player)[row];
  const Charge& charge = player.Get<Charge>();
  const int64_t need = tier["needDiamonds"].Int();
  // The daily award compares today's recharges with the amount; the other compares the number of
  // days that reached it with needRechargeDay.
  const bool done =
      kind == Daily
          ? player.Get<DailyTiers>().Claim(player, row, charge.Today(player) >= need, tier["awards"])
          : player.Get<StreakTiers>().Claim(
                player, row, charge.CountDays(need, GetStart(player)) >= tier["needRechargeDay"].Int(),
                tier["continueAwards"]);
  if (done) TellTiers(player);
}

struct Lines {
  // By number of the line. Looking up a line that is not there yet creates empty claims for it.
  std::map<int, Claims> claims;
};

int CountDays(Player& player, int line) {
  return player.Get<Charge>().CountDays(Cfg("AnniversaryLianChongCfg")[line]["needZs"].Int(),
                                        GetStart(player));
}

void TellLines(Player& player) {
  const int count = int(Cfg("AnniversaryLianChongCfg").Count());
  List<Lot<UChar>> all;
  for (int line = 1; line <= count; ++line)
    all.Push(Lot<UChar>(player.Get<Lines>().claims[line].ListFlags(size_t(CountDays(player, line)))));
  player.Send(kLines, all);
}

void ClaimLine(Player& player, int line, int day) {
  const Value rows = CombineRow(player, Cfg("AnniversaryLianChongCfg")[line]["awardLists"]);
  // If the recharges reached the line's amount on three days, awards 1 to 3 can be claimed and the
  // fourth has to wait.
  if (player.Get<Lines>().claims[line].Claim(player, day, day <= CountDays(player, line),
                                             rows["allDay"][day]["awards"]))
    TellLines(player);
}

// --- day changes and messages ---

struct Round {
  double start = 0;  // start of the festival to which the data belongs
};

void BeginDay(Player& player) {
  player.Get<FestivalPacks>().BeginDay(player);  // also after the last day
  // The packs come before this check because one paid for on the last day is still delivered on
  // the day after.
  if (!IsOn(player)) return;
  // exchange stores the new start and returns the old one, so a difference means that another
  // festival has begun. What runs through a whole festival is cleared just then.
  if (std::exchange(player.Get<Round>().start, GetStart(player)) != GetStart(player)) {
    player.Get<Trades>() = {};
    player.Get<Lines>() = {};
    player.Get<StreakTiers>().Begin(player);
  }
  player.Get<DailyTiers>().BeginDay(player);
  auto& shop = player.Get<Shop>();
  // Without this check, a second call on the same day would restore the refreshes and draw other
  // goods.
  if (player.Get<ServerCalendar>().IsNewDay(shop.day)) {
    // Set before DrawGoods, which already sends the number.
    shop.refreshes = int(Cfg("AnniversaryShopCfg")["refreshes"].Int());
    DrawGoods(player);
  }
  TellPacks(player);
  TellTrades(player);
  TellShop(player);
  TellTiers(player);
  TellLines(player);
}

const Sale pack_sale{&SellPack};
const Answers answers =
    Answers()
        .Day(&BeginDay)
        .Update([](Player& player, double) {
          const auto& shop = player.Get<Shop>();
          // A shop without goods has had no first draw from BeginDay yet, so its refresh_at of 0
          // must not count as due.
          if (!shop.goods.empty() && shop.refresh_at <= player.Get<ServerCalendar>().Now()) DrawGoods(player);
        })
        .Paid([](Player& player, int, int) {
          // One payment can complete tiers as well as lines, so both are sent again.
          if (IsOn(player)) TellTiers(player), TellLines(player);
        })
        .On(kClaimPack, &ClaimPack)
        .On(kBuyBargain, &SellBargain)
        .On(kExchange, &ExchangeThings)
        .On(kBuyGoods, &SellGoods)
        .On(kRefreshShop, &RefreshShop)
        .On(kClaimTier, &ClaimTier)
        .On(kClaimLine, &ClaimLine);

}  // namespace
