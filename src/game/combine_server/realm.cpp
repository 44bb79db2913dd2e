// The carnival's gifts at the local server.
#include "core/diamond_price.h"
#include "core/require.h"
#include "game/combine_server/commands.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/bargains.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/sale.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

using namespace CombineServerCmd;

namespace {

// Both the login awards and the bargains go by this number, so they open by the same count of
// days.
int GetDay(Player& player) { return player.Get<ServerCalendar>().GetMergedDays(); }

// Sells a row once.
bool Sell(Player& player, Claims& claims, int row, const Value& price, const Value& awards) {
  // The order matters, since && stops at the first failure. The price has to exist, the row has to
  // be unclaimed and the awards have to fit before Pay takes anything, and the row is claimed only
  // once it is paid. With Pay further forward, a player could be charged for a row that is then
  // refused.
  return price && !claims.Has(row) && HasRoom(player, awards) && Pay(player, price) &&
         claims.Claim(player, row, true, awards);
}

// --- awards for logins ---

struct Logins : Claims {};

// The marks for logins run by the day, as those for spending do, while the other claims here run
// by the merge. BeginDay has to come before the marks are read, or the message could carry those
// of an earlier day.
void TellLogins(Player& player) {
  auto& logins = player.Get<Logins>();
  logins.BeginDay(player);
  player.Send(kLogin, logins.Has(1), logins.Has(2));
}

void ClaimLogin(Player& player, int award) {
  constexpr int kNoble = 2;
  const Value cfg = Cfg("CombineLoginGiftsCfg"),
              awards = CombineRow(player,
                                  cfg["combineTimes"])[award == kNoble ? "weeksCardReward" : "commonReward"];
  // Award 1 needs only the open event and the circle, award 2 also a nobility level above 0.
  // Another number, such as 3, picks commonReward in the lookup above but is refused here.
  const bool is_reached = IsOpenDay(player, "CondCSLogin") &&
                          player.attrs[ACTOR_CIRCLE] >= cfg["nCircle"].Num() &&
                          (award == 1 || (award == kNoble && player.attrs[ACTOR_NOBILITY_LEVEL] > 0));
  if (player.Get<Logins>().Claim(player, award, is_reached, awards[GetDay(player)])) TellLogins(player);
}

// --- recharged since the merge ---

struct BigGift : Claims {};
// A type of its own gives player.Get a separate set of marks, although it adds nothing to Claims.
struct Full : Claims {};
struct Rebate : Claims {};

// Both sets depend on what was paid since the merge, so a payment or a claim of either one resends
// both messages. BeginMerge runs before the bits and counts are read.
void TellPaid(Player& player) {
  auto& big = player.Get<BigGift>();
  big.BeginMerge(player);
  player.Send(kBigGift, big.Count(player, Deed::Pay), big.Has(1));
  auto& full = player.Get<Full>();
  full.BeginMerge(player);
  player.Send(kFull, full.bits, full.Count(player, Deed::Pay));
}

void ClaimBig(Player& player) {
  const Value cfg = Cfg("CombineServerBigGiftCfg");
  auto& big = player.Get<BigGift>();
  const bool is_reached =
      IsOpenDay(player, "CondCSBigGift") && big.Count(player, Deed::Pay) >= cfg["needRecharge"].Int();
  // This event has a single award, kept under row 1, which is the mark that TellPaid reports.
  if (big.Claim(player, 1, is_reached, cfg["reward"])) TellPaid(player);
}

void ClaimFull(Player& player, int tier) {
  const Value row = CombineRow(player, Cfg("CombineServerRecharge")["rechargeReward"])["grade"][tier];
  auto& full = player.Get<Full>();
  const bool is_reached =
      IsOpenDay(player, "CondCSFull") && full.Count(player, Deed::Pay) >= row["recharge"].Int();
  if (full.Claim(player, tier, is_reached, row["reward"])) TellPaid(player);
}

// The message and the test in ClaimRebate both take their days from here, so the page cannot show
// a count that the claim does not accept.
int CountPaidDays(Player& player) {
  return player.Get<Charge>().CountDays(Cfg("CombineServerRechargeRebateCfg")["everdayRec"].Int(),
                                        player.Get<ServerCalendar>().merged);
}

void TellRebate(Player& player) {
  auto& rebate = player.Get<Rebate>();
  rebate.BeginMerge(player);
  player.Send(kRebate, player.Get<Charge>().Today(player), CountPaidDays(player), rebate.bits);
}

void ClaimRebate(Player& player, int row) {
  // Takes the row for exactly this number of merges, else row 1: with rows 1 to 3 and 5 merges,
  // row 1 applies. GetRechargeRebateCfg on the client chooses in the same way, and the two have to
  // stay alike.
  const Value rows = Cfg("CombineServerRechargeRebateCfg")["combineTimesCfg"],
              own = rows[player.Get<ServerCalendar>().merges],
              cfg = (own ? own : rows[1])[row == 1 ? "threeDayReward" : "sevenDayReward"];
  // The limit of 2 is needed because the choice above takes each number other than 1 for the
  // seven-day award. Without it, row 3 would be judged by those terms once more.
  const bool is_reached =
      IsOpenDay(player, "CondCSRebate") && row <= 2 && CountPaidDays(player) >= cfg["needDays"].Int();
  if (player.Get<Rebate>().Claim(player, row, is_reached, cfg["reward"])) TellRebate(player);
}

// --- sold and exchanged ---

struct BargainDays : Claims {
  std::map<int, Bargains> of;  // by the day since the merge
};
struct Gifts : Claims {};
struct Works : Claims {};
struct Rings : Claims {
  Packs packs;
};

Value GetBargains(Player& player) {  // by day
  return CombineRow(player, Cfg("CombineLimitTimeDiscountPrice")["Reward"])["dayCfg"];
}

void TellBargains(Player& player) {
  auto& bargains = player.Get<BargainDays>();
  // The purchases by day lie outside Claims, so they are emptied here when BeginMerge reports a
  // change. Otherwise gifts bought after an earlier merge would still count as bought.
  if (bargains.BeginMerge(player)) bargains.of.clear();
  // Keeps the count within the configured days: on day 12 of 7 configured days the message holds 7
  // entries, and a count below 0 gives an empty list.
  const int days = std::clamp(GetDay(player), 0, int(GetBargains(player).Count()));
  List<DayBargains> all;
  for (int day = 1; day <= days; ++day) {
    uint32_t bits = 0;
    // Each pair of kind and gift has its own bit. The client reads it back through the same
    // GetBit, so the layout can change in that one place. The value is widened to 32 bits before
    // the shift, so that high bits are not lost.
    for (int kind : {Bargains::Sold, Bargains::Free})
      for (int gift = 1; gift <= DayBargains::kEach; ++gift)
        bits |= uint32_t(bargains.of[day].bought[kind][gift]) << DayBargains::GetBit(kind, gift);
    all.Push({UChar(day), UInt(bits)});
  }
  player.Send(kBargains, all);
}

void SellBargain(Player& player, int kind, int gift, int day) {
  // Earlier days stay on sale, as the day only must not lie ahead of the present one. The tests
  // come before of[day], which would otherwise create an entry for a day that is not open.
  if (day <= GetDay(player) && IsOpenDay(player, "CondCSPreferential") &&
      player.Get<BargainDays>().of[day].Get(player, GetBargains(player)[day], kind, gift))
    TellBargains(player);
}

void TellGifts(Player& player) {
  player.Get<Gifts>().BeginMerge(player);
  player.Send(kGifts, player.Get<Gifts>().bits);
}

void SellGift(Player& player, int index) {
  // The index is compared with the field of the pack, not with its place in the list, and it also
  // serves as the mark in Gifts. Changing it in the config would detach a pack from the purchases
  // already marked.
  for (const Value& pack : CombineRow(player, Cfg("CombineRestrictedPurchaseCfg")["giftsCfg"])["gifts"])
    if (pack["index"].Int() == index && IsOpenDay(player, "CondId39") &&
        Sell(player, player.Get<Gifts>(), index, InDiamonds(pack["consume"]), pack["awards"]))
      TellGifts(player);
}

void TellWorks(Player& player) {
  player.Get<Works>().BeginMerge(player);
  player.Send(kWorks, player.Get<Works>().bits);
}

void ExchangeWork(Player& player, int row) {
  // Unlike in SellGift, the consume entry goes to Sell without InDiamonds, so the config has to
  // hold a complete price.
  const Value cfg = CombineRow(player, Cfg("CombineIndustryEnrichmentCfg")["convGifts"])["gifts"][row];
  if (IsOpenDay(player, "CondCSWork") &&
      Sell(player, player.Get<Works>(), row, cfg["consume"], cfg["awards"]))
    TellWorks(player);
}

Value GetRings(Player& player) {
  return CombineRow(player, Cfg("CombineSpecialRingDirPurCfg")["buySpeRinCfg"])["sperin"];
}

bool GiveRing(Player& player, int ring) {
  const Value awards = GetRings(player)[ring]["awards"];
  // Claim comes last because it changes the record. With a full bag the ring stays due, and a
  // later ClaimRing or TellRings can still deliver it.
  if (!awards || !HasRoom(player, awards) || !player.Get<Rings>().packs.Claim(ring)) return false;
  GiveReward(player, awards);
  return true;
}

void TellRings(Player& player) {
  auto& rings = player.Get<Rings>();
  if (rings.BeginMerge(player)) rings.packs = {};
  // The loop may try each ring on every call, because GiveRing hands out only those that
  // packs.Claim accepts and its refusals are ignored. The marks are sent afterwards, so that they
  // include what was delivered just now.
  if (!IsOpenDay(player, "CondId34"))  // the page has closed, so paid rings are delivered
    for (int ring = 1; ring <= int(GetRings(player).Count()); ++ring) GiveRing(player, ring);
  player.Send(kRings, rings.packs.GetMarks());
}

bool SellRing(Player& player, int money, int type) {
  const Value rings = GetRings(player);
  // The first ring speaks for the whole row, so its rings have to share one rechargeType. A
  // payment of another type, or one that Buy does not accept, returns false before anything is
  // sent.
  if (rings[1]["rechargeType"].Int() != type || !player.Get<Rings>().packs.Buy(rings, "needRech", money))
    return false;
  return TellRings(player), true;
}

void ClaimRing(Player& player, int ring) {
  if (GiveRing(player, ring)) TellRings(player);
}

const Sale ring_sale{&SellRing};
// The daily handler runs each Tell method of this group, which also begins the new day or merge
// and delivers paid rings after closing. A Tell method left out would keep its old marks until
// something else called it. A payment affects only the two groups that count recharges, besides
// the rings, which go through ring_sale.
const Answers gifts = Answers()
                          .Day([](Player& player) {
                            TellLogins(player);
                            TellPaid(player);
                            TellRebate(player);
                            TellBargains(player);
                            TellGifts(player);
                            TellWorks(player);
                            TellRings(player);
                          })
                          .Paid([](Player& player, int, int) {
                            TellPaid(player);
                            TellRebate(player);
                          })
                          .On(kClaimLogin, &ClaimLogin)
                          .On(kClaimBigGift, &ClaimBig)
                          .On(kClaimFull, &ClaimFull)
                          .On(kClaimRebate, &ClaimRebate)
                          .On(kBuyBargain, &SellBargain)
                          .On(kBuyGift, &SellGift)
                          .On(kExchangeWork, &ExchangeWork)
                          .On(kClaimRing, &ClaimRing);

// --- tiers of the server's timed events ---

const TimedEvent feedback{SysActivityType::Feedback, 7, [](const ServerCalendar& now) {
                            // Turns the day since the merge into the day of the event: with
                            // openDay 3, merge day 3 gives 1 and merge day 2 gives 0.
                            return now.GetMergedDays() - int(Cfg("CombinDrawBackCfg")["openDay"].Int()) + 1;
                          }};

// The marks tell only that a tier was taken, so the award picked in it is kept beside them.
struct Feedback : Claims {
  List<int> chosen;
};
struct Consume : Claims {};

void TellFeedback(Player& player) {
  auto& feedback = player.Get<Feedback>();
  const size_t tiers = Cfg("CombinDrawBackCfg")["allGrade"].Count();
  // The picks belong to the claims of one merge and are emptied along with them, or the page could
  // show a pick for a tier that is unclaimed again.
  if (feedback.BeginMerge(player)) feedback.chosen.Clear();
  player.Send(kFeedback, feedback.Count(player, Deed::Pay), feedback.chosen.First(tiers));
}

void ClaimFeedback(Player& player, int tier, int award) {
  const Value cfg = Cfg("CombinDrawBackCfg")["allGrade"][tier], chosen = cfg["awardLibs"][award];
  auto& feedback = player.Get<Feedback>();
  // The chosen award is tested first, so a tier or award number that the config lacks is refused.
  const bool is_reached = chosen && TimedEvent::GetDay(player, SysActivityType::Feedback) &&
                          feedback.Count(player, Deed::Pay) >= cfg["needZuanshi"].Int();
  // The pick is stored only after Claim has succeeded, so a refused second claim cannot overwrite
  // the first choice.
  if (!feedback.Claim(player, tier, is_reached, Value::List({chosen}))) return;
  feedback.chosen.Set(tier, award);
  TellFeedback(player);
}

int CountSpent(Player& player) {
  constexpr int64_t kMost = 32767;  // the most that fits into a message
  // The minimum is taken in 64 bits before the cast, so a large total is capped instead of
  // wrapping: 40000 becomes 32767. ClaimConsume compares this capped number, so a consumeNum above
  // 32767 could not be reached.
  return int(std::min(player.Get<Consume>().Count(player, Deed::Spend), kMost));
}

void TellConsume(Player& player) {
  player.Get<Consume>().BeginDay(player);
  player.Send(kSpent, CountSpent(player), player.Get<Consume>().bits);
}

void ClaimConsume(Player& player, int tier) {
  const Value row = Cfg("TFLXiaoHaoSongLiCfg")["consumeReward"][tier];
  // The row itself is tested too, so a tier that the config lacks is refused whatever its
  // threshold reads as.
  const bool is_reached =
      IsOpenDay(player, "CondCSConsume") && row && CountSpent(player) >= row["consumeNum"].Int();
  if (player.Get<Consume>().Claim(player, tier, is_reached, row["awards"])) TellConsume(player);
}

const Answers events = Answers()
                           .Day([](Player& player) { TellFeedback(player), TellConsume(player); })
                           .Paid([](Player& player, int, int) {
                             // Paying changes the total but not the picks, so the total alone is
                             // sent.
                             player.Send(kFeedbackPaid, player.Get<Feedback>().Count(player, Deed::Pay));
                           })
                           .On(kClaimFeedback, &ClaimFeedback)
                           .On(kClaimSpent, &ClaimConsume);
const WorldEvents spending = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == Deed::Spend) TellConsume(player);
});

}  // namespace
