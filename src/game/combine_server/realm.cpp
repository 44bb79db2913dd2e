// The carnival's gifts at the server.
#include "core/require.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/bargains.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

int GetDay(Player& player) { return player.Get<ServerCalendar>().GetMergedDays(); }

// Once, and only for its price.
bool Sell(Player& player, Claims& claims, int row, const Value& price, const Value& awards) {
  return price && !claims.Has(row) && HasRoom(player, awards) && Pay(player, price) &&
         claims.Claim(player, row, true, awards);
}

// --- for coming ---

struct Logins : Claims {};

void TellLogins(Player& player) {
  auto& logins = player.Get<Logins>();
  logins.BeginDay(player);
  player.Send(230, UChar(logins.Has(1)), UChar(logins.Has(2)));
}

void ClaimLogin(Player& player, MsgReader& in) {
  constexpr int kNoble = 2;
  const int award = in.UChar();
  const Value cfg = Cfg("CombineLoginGiftsCfg"),
              awards = CombineRow(player,
                                  cfg["combineTimes"])[award == kNoble ? "weeksCardReward" : "commonReward"];
  const bool is_reached = IsOpenDay(player, "CondCSLogin") &&
                          player.attrs[ACTOR_CIRCLE] >= cfg["nCircle"].Num() &&
                          (award == 1 || (award == kNoble && player.attrs[ACTOR_NOBILITY_LEVEL] > 0));
  if (player.Get<Logins>().Claim(player, award, is_reached, awards[GetDay(player)])) TellLogins(player);
}

// --- recharged since the merge ---

struct BigGift : Claims {};
struct Full : Claims {};
struct Rebate : Claims {};

void TellPaid(Player& player) {
  auto& big = player.Get<BigGift>();
  big.BeginMerge(player);
  player.Send(231, UInt(big.Count(player, Deed::Pay)), UChar(big.Has(1)));
  auto& full = player.Get<Full>();
  full.BeginMerge(player);
  player.Send(233, UInt(full.bits), UInt(full.Count(player, Deed::Pay)));
}

void ClaimBig(Player& player, MsgReader&) {
  const Value cfg = Cfg("CombineServerBigGiftCfg");
  auto& big = player.Get<BigGift>();
  const bool is_reached =
      IsOpenDay(player, "CondCSBigGift") && big.Count(player, Deed::Pay) >= cfg["needRecharge"].Int();
  if (big.Claim(player, 1, is_reached, cfg["reward"])) TellPaid(player);
}

void ClaimFull(Player& player, MsgReader& in) {
  const int tier = in.UChar();
  const Value row = CombineRow(player, Cfg("CombineServerRecharge")["rechargeReward"])["grade"][tier];
  auto& full = player.Get<Full>();
  const bool is_reached =
      IsOpenDay(player, "CondCSFull") && full.Count(player, Deed::Pay) >= row["recharge"].Int();
  if (full.Claim(player, tier, is_reached, row["reward"])) TellPaid(player);
}

int CountPaidDays(Player& player) {
  return player.Get<Charge>().CountDays(Cfg("CombineServerRechargeRebateCfg")["everdayRec"].Int(),
                                        player.Get<ServerCalendar>().merged);
}

void TellRebate(Player& player) {
  auto& rebate = player.Get<Rebate>();
  rebate.BeginMerge(player);
  player.Send(234, UInt(player.Get<Charge>().Today(player)), UInt(CountPaidDays(player)), UInt(rebate.bits));
}

void ClaimRebate(Player& player, MsgReader& in) {
  const int row = in.UChar();
  const Value rows = Cfg("CombineServerRechargeRebateCfg")["combineTimesCfg"],
              own = rows[player.Get<ServerCalendar>().merges],
              cfg = (own ? own : rows[1])[row == 1 ? "threeDayReward" : "sevenDayReward"];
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
  constexpr int kEach = 6;  // bits of a kind, from the second on
  auto& bargains = player.Get<BargainDays>();
  if (bargains.BeginMerge(player)) bargains.of.clear();
  const int days = std::clamp(GetDay(player), 0, int(GetBargains(player).Count()));
  Body all{UChar(days)};
  for (int day = 1; day <= days; ++day) {
    uint32_t bits = 0;
    for (int kind : {Bargains::Sold, Bargains::Free})
      for (int gift = 1; gift <= kEach; ++gift)
        bits |= uint32_t(bargains.of[day].had[kind][gift]) << (gift + (kind - 1) * kEach);
    all.Add(Body(UChar(day), UInt(bits)));
  }
  player.Send(235, all);
}

void SellBargain(Player& player, MsgReader& in) {
  const int kind = in.UChar(), gift = in.UChar(), day = in.UChar();
  if (day <= GetDay(player) && IsOpenDay(player, "CondCSPreferential") &&
      player.Get<BargainDays>().of[day].Get(player, GetBargains(player)[day], kind, gift))
    TellBargains(player);
}

void TellGifts(Player& player) {
  player.Get<Gifts>().BeginMerge(player);
  player.Send(236, UInt(player.Get<Gifts>().bits));
}

void SellGift(Player& player, MsgReader& in) {
  const int index = in.UChar();
  for (const Value& pack : CombineRow(player, Cfg("CombineRestrictedPurchaseCfg")["giftsCfg"])["gifts"])
    if (pack["index"].Int() == index && IsOpenDay(player, "CondId39") &&
        Sell(player, player.Get<Gifts>(), index, pack["consume"], pack["awards"]))
      TellGifts(player);
}

void TellWorks(Player& player) {
  player.Get<Works>().BeginMerge(player);
  player.Send(237, UInt(player.Get<Works>().bits));
}

void ExchangeWork(Player& player, MsgReader& in) {
  const int row = in.UChar();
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
  if (!awards || !HasRoom(player, awards) || !player.Get<Rings>().packs.Claim(ring)) return false;
  GiveReward(player, awards);
  return true;
}

void TellRings(Player& player) {
  auto& rings = player.Get<Rings>();
  if (rings.BeginMerge(player)) rings.packs = {};
  if (!IsOpenDay(player, "CondId34"))  // the page has gone, and what was paid for comes by itself
    for (int ring = 1; ring <= int(GetRings(player).Count()); ++ring) GiveRing(player, ring);
  player.Send(240, UInt(rings.packs.GetBits(Packs::Paid)), UInt(rings.packs.GetBits(Packs::Claimed)));
}

void ClaimRing(Player& player, MsgReader& in) {
  if (GiveRing(player, in.UChar())) TellRings(player);
}

const Answers gifts = Answers(ProtocolIDConst::Misc)
                          .Day([](Player& player) {
                            TellLogins(player);
                            TellPaid(player);
                            TellRebate(player);
                            TellBargains(player);
                            TellGifts(player);
                            TellWorks(player);
                            TellRings(player);
                          })
                          .Paid([](Player& player, int money, int type) {
                            const Value rings = GetRings(player);
                            if (rings[1]["rechargeType"].Int() == type &&
                                player.Get<Rings>().packs.Buy(rings, "needRech", money))
                              TellRings(player);
                            TellPaid(player);
                            TellRebate(player);
                          })
                          .On(230, &ClaimLogin)
                          .On(231, &ClaimBig)
                          .On(233, &ClaimFull)
                          .On(234, &ClaimRebate)
                          .On(235, &SellBargain)
                          .On(236, &SellGift)
                          .On(237, &ExchangeWork)
                          .On(240, &ClaimRing);

// --- tiers of the server's timed events ---

const TimedEvent feedback{SysActivityType::Feedback, 7, [](const ServerCalendar& now) {
                            return now.GetMergedDays() - int(Cfg("CombinDrawBackCfg")["openDay"].Int()) + 1;
                          }};

struct Feedback : Claims {
  List<int> chosen;
};
struct Consume : Claims {};

void TellFeedback(Player& player) {
  auto& feedback = player.Get<Feedback>();
  const size_t tiers = Cfg("CombinDrawBackCfg")["allGrade"].Count();
  if (feedback.BeginMerge(player)) feedback.chosen.Clear();
  Body chosen{UChar(int(tiers))};
  for (int tier = 1; tier <= int(tiers); ++tier) chosen.Add(UChar(feedback.chosen[tier]));
  player.Send(72, UInt(feedback.Count(player, Deed::Pay)), chosen);
}

void ClaimFeedback(Player& player, MsgReader& in) {
  const int tier = in.UChar(), award = in.UChar();
  const Value cfg = Cfg("CombinDrawBackCfg")["allGrade"][tier], chosen = cfg["awardLibs"][award];
  auto& feedback = player.Get<Feedback>();
  const bool is_reached = chosen && TimedEvent::GetDay(player, SysActivityType::Feedback) &&
                          feedback.Count(player, Deed::Pay) >= cfg["needZuanshi"].Int();
  if (!feedback.Claim(player, tier, is_reached, Value::List({chosen}))) return;
  feedback.chosen.Set(tier, award);
  TellFeedback(player);
}

int CountSpent(Player& player) {
  constexpr int64_t kMost = 32767;  // a message holds no more
  return int(std::min(player.Get<Consume>().Count(player, Deed::Spend), kMost));
}

void TellConsume(Player& player) {
  player.Get<Consume>().BeginDay(player);
  player.Send(151, Short(CountSpent(player)), UInt(player.Get<Consume>().bits));
}

void ClaimConsume(Player& player, MsgReader& in) {
  const int tier = in.Char();
  const Value row = Cfg("TFLXiaoHaoSongLiCfg")["consumeReward"][tier];
  const bool is_reached =
      IsOpenDay(player, "CondCSConsume") && row && CountSpent(player) >= row["consumeNum"].Int();
  if (player.Get<Consume>().Claim(player, tier, is_reached, row["awards"])) TellConsume(player);
}

const Answers events = Answers(ProtocolIDConst::Activity)
                           .Day([](Player& player) { TellFeedback(player), TellConsume(player); })
                           .Paid([](Player& player, int, int) {
                             player.Send(73, UInt(player.Get<Feedback>().Count(player, Deed::Pay)));
                           })
                           .On(41, &ClaimFeedback)
                           .On(89, &ClaimConsume);
const WorldNews spending =
    WorldNews(ProtocolIDConst::Activity).Did([](Player& player, const std::string& deed, int, int) {
      if (deed == Deed::Spend) TellConsume(player);
    });

}  // namespace
