// The divine-wing event at the local server: a week from the fifth day on, and again every thirty days.
#include <bit>

#include "core/diamond_price.h"
#include "core/require.h"
#include "game/wing_act/commands.h"
#include "game/wing_act/types.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/event_boss.h"
#include "realm/hunt_wheel.h"
#include "realm/world.h"

using namespace WingActCmd;

namespace {

constexpr int kEvent = SysActivityType::WingAct;
const TimedEvent event{kEvent, 7, Monthly(5)};

int GetDay(Player& player) { return TimedEvent::GetDay(player, kEvent); }  // 0: it is over

// --- awards for the login, and for recharging on that day ---

struct LoginAwards : Claims {};

void TellLogin(Player& player) {
  const auto& awards = player.Get<LoginAwards>();
  player.Send(kLogin, awards.Has(1), awards.Has(2));
}

// An award other than 1 or 2, or a day without a row, leaves is_reached false. The client is told
// again only if Claim accepts.
void ClaimLogin(Player& player, int award) {
  const Value row = CombineRow(player, WingCfg("ShenYiActLoginCfg"))["allDay"][GetDay(player)];
  const bool is_reached = row && (award == 1 || (award == 2 && player.Get<Charge>().Today(player) > 0));
  if (player.Get<LoginAwards>().Claim(player, award, is_reached, row[award == 1 ? "awards" : "drawAwards"]))
    TellLogin(player);
}

// --- packs ---

struct WingPacks {
  // Purchases of each pack today, counted from pack 1; BeginDay empties it on a new day.
  List<int> times;
};

Value GetPacks(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  // WingAct::GetServerDay makes the same choice for the client. If the two differed, the player
  // would see one pack and be sold another.
  const int day = calendar.merges ? calendar.GetMergedDays() : calendar.GetOpenDays();
  return GetWingPacks(calendar.merges, day, GetDay(player));
}

void TellPacks(Player& player) {
  player.Send(kPacks, player.Get<WingPacks>().times.First(GetPacks(player).Count()));
}

// Each purchase has its own step: after one purchase of a pack the next reads spending[2], and
// past the last step nothing is found and nothing is sold. Pay stands last in the condition, so
// diamonds are taken only when the step exists and its reward fits.
void SellPack(Player& player, int pack) {
  auto& times = player.Get<WingPacks>().times;
  const Value step = GetPacks(player)[pack]["spending"][times[pack] + 1];
  if (!step || !HasRoom(player, step["reward"]) || !Pay(player, InDiamonds(step["consume"]))) return;
  times.Set(pack, times[pack] + 1);
  GiveReward(player, step["reward"]);
  TellPacks(player);
}

// --- points for diamonds that are spent, and goods for points ---

struct Points : Claims {  // of the day
  // Points of today that are already part of Goods::score.
  int64_t counted = 0;
};
// Lasts for the whole event: BeginDay replaces it only when a new event starts, so unspent points
// and purchases carry over from day to day. The muted mask is stored and sent back as the client
// gave it.
struct Goods {
  int64_t score = 0;
  uint32_t muted = 0;
  List<int> bought;
};

Value GetGoods(Player& player) {
  return CombineRow(player, WingCfg("ShenYiActReasureCfg")["allList"])["allGrade"];
}

void TellPoints(Player& player) {
  player.Send(kPoints, player.Get<Goods>().score, player.Get<Points>().counted);
}

void CountPoints(Player& player) {
  const Value cfg = WingCfg("ShenYiActReasureCfg");
  auto& points = player.Get<Points>();
  // The points are worked out anew from all that was spent today, and only the growth is added to
  // the score. At 10 diamonds a point and a limit of 100, 250 spent makes 25; if 20 were counted
  // before, 5 are added. A second call without spending adds 0. The lower bound of 1 prevents a
  // division by zero.
  const int64_t today = std::min(points.Count(player, Deed::Spend) / std::max<int64_t>(cfg["spend"].Int(), 1),
                                 cfg["limitPoint"].Int());
  player.Get<Goods>().score += today - std::exchange(points.counted, today);
  TellPoints(player);
}

int GetLeft(Player& player, int row) {
  return int(GetGoods(player)[row]["nTimes"].Int()) - player.Get<Goods>().bought[row];
}

void TellGoods(Player& player) {
  List<int> left;
  for (int row = 1; row <= int(GetGoods(player).Count()); ++row) left.Push(GetLeft(player, row));
  player.Send(kGoods.all, player.Get<Goods>().muted, left);
}

// Points are the price here, so no Pay is involved: a score of 20 buys goods for 20 and leaves 0.
// Everything is checked before the score or the count changes, and goods.bought limits purchases
// for the event, not for the day.
void SellGoods(Player& player, int row) {
  const Value cfg = GetGoods(player)[row];
  auto& goods = player.Get<Goods>();
  if (!cfg || !GetDay(player) || GetLeft(player, row) <= 0 || goods.score < cfg["count"].Int() ||
      !HasRoom(player, cfg["awards"]))
    return;
  goods.score -= cfg["count"].Int();
  goods.bought.Set(row, goods.bought[row] + 1);
  GiveReward(player, cfg["awards"]);
  player.Send(kGoods.one, row, GetLeft(player, row));
  TellPoints(player);
}

// --- awards for recharging during the event ---

struct Tiers : Claims {};
// A type of its own keeps these claims apart from Tiers, so the same payments can earn awards from
// both lists.
struct Tickets : Claims {};

// Claimed rows, as messages have them: row i is bit i - 1.
template <class T>
uint32_t GetBits(Player& player) {
  // Claims keeps row i at bit i, so bit 0 is dropped: rows 1 and 3 are stored as 10 and sent as 5.
  return player.Get<T>().bits >> 1;
}

void TellCharge(Player& player) {
  // One sum serves both messages, because BeginDay starts Tiers and Tickets together.
  const int64_t paid = player.Get<Tiers>().Count(player, Deed::Pay);
  player.Send(kCharge, paid, GetBits<Tiers>(player));
  player.Send(kTickets, paid, GetBits<Tickets>(player));
}

// Finds the row by its "index" field, not by its place in the table, so an unknown index does
// nothing. The sum is the one counted for T, and paying exactly nNeedZs is enough.
template <class T>
void ClaimCharge(Player& player, const Value& rows, int index) {
  for (const Value& row : rows) {
    if (row["index"].Int() != index || !GetDay(player)) continue;
    auto& claims = player.Get<T>();
    if (claims.Claim(player, index, claims.Count(player, Deed::Pay) >= row["nNeedZs"].Int(), row["awards"]))
      TellCharge(player);
  }
}

// --- the wheel ---

struct Wheel {
  uint32_t won = 0;  // cell i is bit i - 1
  // Handed to IsNewDay in BeginDay, where it also decides the reset of the packs and of the
  // counted points.
  double day = 0;
};
// Draw owes under this name and PayOwed looks it up, so both must use the same one.
constexpr const char* kOwed = "wing wheel";

void TellWheel(Player& player) {
  const uint32_t won = player.Get<Wheel>().won;
  player.Send(kWheel, std::popcount(won), won);
}

// The number of cells won sets the price: with cells 1 and 3 won, won is 5 and the third entry of
// perDrawlist applies. Drawing stops when every cell is won or no price is listed, and Pay comes
// last so that a refused turn costs nothing.
void Draw(Player& player) {
  const Value cfg = WingCfg("ShenYiActHongYunZhuanPanCfg"),
              pool = CombineRow(player, cfg["combineTimesCfg"])["allDay"][GetDay(player)]["Pool"];
  uint32_t& won = player.Get<Wheel>().won;
  const Value price = cfg["perDrawlist"][std::popcount(won) + 1]["consume"][1];
  const int count = int(pool.Count());
  if (std::popcount(won) >= count || !price || !HasRoom(player, {{"count", 1}}) || !Pay(player, price))
    return;
  const int cell = DrawPrize(won, count);
  // The prize is only owed here. The client asks for it with kClaimPrize when the wheel has
  // stopped, and BeginDay pays whatever is still open.
  Owe(player, kOwed, pool[cell]["awards"]);
  player.Send(kDrawn, cell);
  TellWheel(player);
}

// --- days of the event, and all answers ---

struct Round {
  double start = 0;  // of the event that the data above belongs to
};

void BeginDay(Player& player) {
  // Comes before the check of the event day, so a prize won on the last day is still paid after
  // the event.
  PayOwed(player, kOwed);
  const int day = GetDay(player);
  if (!day) return;
  const auto& calendar = player.Get<ServerCalendar>();
  if (calendar.IsNewEvent(player.Get<Round>().start, day)) {
    player.Get<Goods>() = {};
    player.Get<Tiers>().Begin(player);
    player.Get<Tickets>().Begin(player);
  }
  player.Get<LoginAwards>().BeginDay(player);
  // This guard keeps a further run on the same day from giving back won cells and bought packs.
  if (auto& wheel = player.Get<Wheel>(); calendar.IsNewDay(wheel.day)) {
    wheel.won = 0;
    player.Get<WingPacks>() = {};
    // Must restart together with the spending that Points counts. With 30 left here and a sum back
    // at 0, CountPoints would take 30 points from the score.
    player.Get<Points>().counted = 0;
  }
  player.Get<Points>().BeginDay(player);
  // The messages follow all resets, so the client never gets yesterday's state as today's.
  TellLogin(player);
  TellPacks(player);
  TellGoods(player);
  TellPoints(player);
  TellCharge(player);
  TellWheel(player);
}

const Answers answers =
    Answers()
        .Day(&BeginDay)
        .Paid([](Player& player, int, int) {
          if (GetDay(player)) TellCharge(player);
        })
        .On(kClaimLogin, &ClaimLogin)
        .On(kClaimCharge,
            [](Player& player, int tier) {
              ClaimCharge<Tiers>(player, CombineRow(player, WingCfg("ShenYiActRechargeCfg"))["recharge"],
                                 tier);
            })
        .On(kGoods.mute, [](Player& player, int64_t muted) { player.Get<Goods>().muted = uint32_t(muted); })
        .On(kGoods.buy, &SellGoods)
        .On(kBuyPack, &SellPack)
        .On(kClaimTickets,
            [](Player& player, int tier) {
              ClaimCharge<Tickets>(player, WingCfg("ShenYiActHongYunZhuanPanCfg")["recharge"], tier);
            })
        .On(kDraw, &Draw)
        .On(kClaimPrize, [](Player& player) { PayOwed(player, kOwed); });
// Spending is turned into points at once, but only during the event.
const WorldEvents news = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == Deed::Spend && GetDay(player)) CountPoints(player);
});

const HuntWheelLine hunters{{.commands = kHunters,
                             .event = kEvent,
                             .table = "server/config/activity/ShenYiActCfg/ShenYiActTreaHuntCfg"}};
const EventBossLine boss{
    {.commands = kBoss, .event = kEvent, .table = "server/config/activity/ShenYiActCfg/ShenYiActBossCfg"}};

}  // namespace
