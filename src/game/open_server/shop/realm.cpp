// The carnival's shops at the local server.
#include "core/diamond_price.h"
#include "core/list.h"
#include "core/require.h"
#include "game/open_server/shop/commands.h"
#include "game/open_server/shop/types.h"
#include "realm/bag.h"
#include "realm/bargains.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;

using namespace OpenServerShopCmd;

namespace {

// Sells a row once more, if it exists, the bag has room and the player can pay.
bool Sell(Player& player, List<int>& bought, int row, const Value& price, const Value& awards) {
  // The payment is tested last because it takes the money: a missing row or a full bag must fail
  // before it. An empty price skips the payment, which makes the row free.
  if (!awards || !HasRoom(player, awards) || (price && !Pay(player, price))) return false;
  bought.Set(row, bought[row] + 1);
  GiveReward(player, awards);
  return true;
}

// Rows 1 and 3 give 2 | 8 = 10, and bit 0 stays clear because rows start at 1. The mask has space
// for rows up to 31, and tells whether a row was bought, not how often.
uint32_t GetMarks(const List<int>& bought) {  // row i is bit i
  uint32_t marks = 0;
  for (int row = 1; row <= int(bought.Count()); ++row) marks |= uint32_t(bought[row] > 0) << row;
  return marks;
}

bool IsNoble(Player& player, int64_t rank) { return player.attrs[ACTOR_NOBILITY_LEVEL] >= double(rank); }

struct Bought {
  List<int> gifts, packs, looks, rings, benefits;  // purchases by row
  double merged = 0;                               // time of the last merge; a new one resets `benefits`
};

// --- gifts in steps ---

void TellGifts(Player& player) {
  player.Send(kGifts, player.Get<Bought>().gifts.First(Cfg("SportsActivityCfg")["openGift"].Count()));
}

// The request names the pack by its `index` field, not by its place in the table. The step isn't
// sent; it follows from the stored count, so one bought step leads to step 2. After the last step
// there are no awards, and Sell refuses.
void SellGift(Player& player, int index) {
  auto& bought = player.Get<Bought>().gifts;
  for (const Value& pack : Cfg("SportsActivityCfg")["openGift"]) {
    const int day = player.Get<ServerCalendar>().GetOpenDays();
    if (pack["index"].Int() != index || pack["openDay"].Int() > day || !IsOpenDay(player, "CondId88"))
      continue;
    const Value step = pack["awardLists"][bought[index] + 1];
    if (Sell(player, bought, index, step["consume"][1], step["awards"])) TellGifts(player);
  }
}

// --- packs whose price changes ---

enum Result { Success, Refused, News };  // the client celebrates Success

// Each pack is sent with its number of purchases, together with the result of the request that
// caused the message. The daily message passes News, so it isn't taken for a purchase.
void TellPacks(Player& player, Result result) {
  const auto& bought = player.Get<Bought>().packs;
  List<Pack> all;
  for (int pack = 1; pack <= int(bought.Count()); ++pack) all.Push({UChar(pack), UShort(bought[pack])});
  player.Send(kPacks, all, result);
}

void SellPack(Player& player, int row) {
  auto& bought = player.Get<Bought>().packs;
  // The count selects the price: after one purchase it is entry 2 of `spending`. The reward is the
  // same for each step.
  const Value pack = Cfg("DiscountGiftBagCfg")["commodityList"][row],
              step = pack["spending"][bought[row] + 1];
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", step["diamond"]}};
  // Sell comes last because it charges the player; a pack without a further step or a closed event
  // must be turned down before that.
  const bool is_sold =
      step && IsOpenDay(player, "CondId112") && Sell(player, bought, row, price, pack["reward"]);
  // Unlike the other shops here, this one also answers a refused request.
  TellPacks(player, is_sold ? Success : Refused);
}

// --- looks ---

void TellLooks(Player& player) {
  player.Send(kLooks, player.Get<Bought>().looks.First(Cfg("YoyoHappyCfg")["fashionShop"].Count()));
}

void SellLook(Player& player, int row) {
  auto& bought = player.Get<Bought>().looks;
  const Value look = Cfg("YoyoHappyCfg")["fashionShop"][row];
  // The limit is compared before the sale: with nTimes 1, a count of 0 passes and a count of 1
  // doesn't.
  if (bought[row] < look["nTimes"].Int() && IsOpenDay(player, "CondId99") &&
      Sell(player, bought, row, InDiamonds(look["consume"]), look["awards"]))
    TellLooks(player);
}

// --- packs for rings ---

void TellRings(Player& player) { player.Send(kRings, GetMarks(player.Get<Bought>().rings)); }

void SellRing(Player& player, int row) {
  auto& bought = player.Get<Bought>().rings;
  const Value pack = Cfg("SportsActivityCfg")["RingGiftBagCfg"][row];
  // A ring pack is sold once, hence the test of the count, and its rank is checked here again
  // whatever the client showed.
  if (pack && !bought[row] && IsNoble(player, pack["needVipLv"].Int()) && IsOpenDay(player, "CondId105") &&
      Sell(player, bought, row, InDiamonds(pack["consume"]), GetRingAwards(pack)))
    TellRings(player);
}

// --- packs for everybody ---

void TellBenefits(Player& player) {
  auto& bought = player.Get<Bought>();
  const double merged = player.Get<ServerCalendar>().merged;
  // The exchange stores the new merge time and returns the old one, so the purchases are cleared
  // once per merge and not at each call. SellBenefit doesn't clear them itself; it relies on the
  // daily call of this function.
  if (std::exchange(bought.merged, merged) != merged) bought.benefits.Clear();
  player.Send(kBenefits, GetMarks(bought.benefits));
}

void SellBenefit(Player& player, int row) {
  auto& bought = player.Get<Bought>().benefits;
  const Value cfg = Cfg("BenefitPeopleGiftBagCfg");
  const bool is_merged = player.Get<ServerCalendar>().merges;
  // After a merge the packs come from the matching `grade` list; if there is none, the usual
  // `giftBags` are sold.
  const Value merged = is_merged ? CombineRow(player, cfg["combineGifts"])["grade"] : Value(),
              pack = (merged ? merged : cfg["giftBags"])[row];
  if (pack && !bought[row] && IsNoble(player, GetBenefitRank(pack)) &&
      Sell(player, bought, row, InDiamonds(pack["consume"]), pack["awards"]))
    TellBenefits(player);
}

// At the start of a day the client gets the state of all five shops; each request then goes to the
// function that sells its kind.
const Answers shops = Answers()
                          .Day([](Player& player) {
                            TellGifts(player);
                            TellPacks(player, News);
                            TellLooks(player);
                            TellRings(player);
                            TellBenefits(player);
                          })
                          .On(kBuyGift, &SellGift)
                          .On(kBuyPack, &SellPack)
                          .On(kBuyLook, &SellLook)
                          .On(kBuyRing, &SellRing)
                          .On(kBuyBenefit, &SellBenefit);

// --- bargains of each day ---

struct BargainDays {
  std::map<int, Bargains> days;  // by the day of the server
  int first = 1;                 // day 1 of the client, as it was told last
};

void TellBargains(Player& player) {
  // These are references, so assigning `first` below changes the player's record, which
  // SellBargain reads later.
  auto& [days, first] = player.Get<BargainDays>();
  const int today = player.Get<ServerCalendar>().GetOpenDays();
  first = BargainSets::GetFirst(today);
  // Tomorrow isn't sent, as nothing can be bought for it yet, and days after endDay are left out.
  // If `first` is beyond the end, the list is empty.
  const int last = std::min(today, int(Cfg("PreferentialGiftCfg")["endDay"].Int()));
  List<DayBargains> all;
  for (int day = first; day <= last; ++day)
    all.Push({Counts(days[day].bought[Bargains::Sold].First(BargainSets::GetSet(day)["giftList"].Count())),
              Counts(days[day].bought[Bargains::Free].First(BargainSets::GetSet(day)["freeGift"].Count()))});
  player.Send(kBargains, all);
}

void SellBargain(Player& player, int data_day, int kind, int gift) {
  auto& [days, first] = player.Get<BargainDays>();
  // Uses the start that the client was told, not one computed from today: with `first` 6, its day
  // 2 is 7. A request sent just after the sets changed still means the old numbering until
  // TellBargains runs.
  const int day = data_day + first - 1;
  // Day 0 doesn't exist in the client's count, and a day after today isn't on sale yet.
  if (!data_day || day > player.Get<ServerCalendar>().GetOpenDays() ||
      !IsOpenDay(player, "CondOSPreferential"))
    return;
  // The answer repeats the client's own day number, because the client looks it up in its list
  // without converting it.
  if (days[day].Get(player, BargainSets::GetSet(day), kind, gift))
    player.Send(kBargainBought, data_day, kind, gift);
}

const Answers bargains =
    Answers().Day(&TellBargains).On(kAskBargains, &TellBargains).On(kBuyBargain, &SellBargain);

}  // namespace
