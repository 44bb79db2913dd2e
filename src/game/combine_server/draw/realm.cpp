// Lotteries of the carnival at the local server. Most prizes are given when the client has shown them.
#include <bit>
#include <deque>

#include "core/bit.h"
#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "game/combine_server/draw/commands.h"
#include "game/combine_server/draw/day_row.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/hunt_wheel.h"
#include "realm/people.h"
#include "realm/world.h"

using namespace CombineDrawCmd;

namespace {

// Handed by address to each event below, so they all run on one clock: kDays days counted by
// GetMergedDays().
int SinceMerge(const ServerCalendar& now) { return now.GetMergedDays(); }
constexpr int kDays = 7;
// The last day counts in full: day 7 gives 7 and day 8 gives 0.
int GetDay(Player& player) {  // 0: the carnival is over
  const int day = player.Get<ServerCalendar>().GetMergedDays();
  return day <= kDays ? day : 0;
}

const TimedEvent dice{SysActivityType::Shake, kDays, &SinceMerge},
    tower{SysActivityType::QZBT, kDays, &SinceMerge},
    turntable{SysActivityType::CSTurntable, kDays, &SinceMerge},
    roulette{SysActivityType::CSRoulette, kDays, &SinceMerge},
    sachet{SysActivityType::CSSachet, kDays, &SinceMerge},
    charge{SysActivityType::CSCharge, kDays, &SinceMerge},
    gold{SysActivityType::GoldTurn, kDays, &SinceMerge};

// The common gate for draws: the event runs today, a draw is left and the bag has room. draws is
// the number left, so a count of zero or below is refused alike. The raffle and the lucky numbers
// make their own checks instead.
bool CanDraw(Player& player, int event, int64_t draws) {
  return TimedEvent::GetDay(player, event) && draws > 0 && HasRoom(player, {{"count", 1}});
}

// Spells a mask out as prize numbers for the client. With prize i at bit i - 1, a mask of 5 gives
// 1 and 3.
List<int> GetCells(uint32_t won) {
  List<int> cells;
  for (int cell = 1; cell <= 32; ++cell)
    if (HasBit(won, cell)) cells.Push(cell);
  return cells;
}

// --- lottery numbers ---

constexpr int kHighestNumber = 99;
// State of one day. lucky stays 0 until the day's draw, and a value other than 0 is what keeps
// AwaitLuckyNumber from drawing twice.
struct Numbers : Claims {
  List<int> own;
  int lucky = 0;
  Value prize;  // for the lucky number, from the day of purchase
};

// An empty row means that there is neither a sale nor an evening draw; both callers stop on it.
Value GetNumberRow(Player& player) {
  return GetNumberDay(player.Get<ServerCalendar>().merges, GetDay(player));
}
// Hours passed since the start of the day, to compare with stopBuy and sendLucky: 72000 seconds
// give 20.
double GetHour(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return (calendar.Now() - calendar.Today()) / 3600;
}
// Each of the player's numbers has a chance of at least 1 in 20.
void DrawLuckyNumber(Player& player) {
  auto& numbers = player.Get<Numbers>();
  // A place within the count of owned numbers makes that number the lucky one; any other place
  // leaves it to a free draw from 1 to 99. With 3 numbers, places 1 to 3 win outright and places 4
  // to 20 go to the free draw. Without numbers no place can win.
  const int count = int(numbers.own.Count()), place = GameMath::Rand(1, 20);
  numbers.lucky = place <= count ? numbers.own[place] : GameMath::Rand(1, kHighestNumber);
  // The free draw can hit an owned number too, so the win is judged by the list and not by the
  // branch taken above.
  if (!std::ranges::count(numbers.own, numbers.lucky)) return;
  // Booked and paid in one go, whereas the turntable or the tower pays only on a later command
  // from the client.
  Owe(player, "lucky number", numbers.prize);
  PayOwed(player, "lucky number");
  Notice(player, "恭喜，你购买的号码就是幸运号码！");
}
// Does the change of day as well as the telling, so it has to run before the new day's numbers are
// sold or drawn.
void TellNumbers(Player& player) {
  auto& numbers = player.Get<Numbers>();
  if (numbers.BeginDay(player)) {
    // Must come before the clearing, because the draw needs the numbers and the prize of the day
    // that has ended.
    if (!numbers.lucky) DrawLuckyNumber(player);  // the role was away in the evening
    numbers.own.Clear(), numbers.lucky = 0;
  }
  player.Send(kNumbers, numbers.own);
  player.Send(kLuckyNumber, numbers.lucky);
}
// Everything that can refuse the sale is checked before Pay, so a player at the limit, too late or
// without room is not charged.
void SellNumber(Player& player) {
  const Value cfg = Cfg("YunGouDuoKuiCfg"), row = GetNumberRow(player);
  auto& numbers = player.Get<Numbers>();
  if (!row || int64_t(numbers.own.Count()) >= cfg["buyLimit"].Int() ||
      GetHour(player) >= cfg["stopBuy"].Num() || !HasRoom(player, row["buyAwards"]))
    return;
  if (!Pay(player, GetNumberPrice(row))) return Notice(player, "钻石不足");
  int number = 0;
  // Repeats until the number is new to this player. It can end only while fewer than 99 numbers
  // are owned, so buyLimit must not exceed 99.
  do number = GameMath::Rand(1, kHighestNumber);
  while (std::ranges::count(numbers.own, number));
  numbers.own.Push(number);
  // Kept beside the numbers because a missed draw is made up on a later day, when GetNumberRow
  // would return another row.
  numbers.prize = row["luckyAwards"];
  GiveReward(player, row["buyAwards"]);
  TellNumbers(player);
}
// Runs on each update but draws once a day: after the draw, lucky is no longer 0 and the first
// test returns until TellNumbers starts a new day. Players without a number get a lucky number to
// look at as well.
void AwaitLuckyNumber(Player& player, double) {
  auto& numbers = player.Get<Numbers>();
  if (numbers.lucky || !GetNumberRow(player) || GetHour(player) < Cfg("YunGouDuoKuiCfg")["sendLucky"].Num())
    return;
  DrawLuckyNumber(player);
  player.Send(kLuckyNumber, numbers.lucky);
}

// --- dice ---

struct Dice : Claims {
  // Points used up today. The balance itself is not stored; GetDicePoints works it out from the
  // deeds each time.
  int spent = 0;
};

// Points earned by one kind of deed; kind must be 1 to 3, as it indexes the array. In a row, [2]
// is the number of deeds for a point and [3] the most points. With 10 and 5 there, 37 kills give 3
// points and 80 give 5. A kind without a row gives 0.
int GetDiceTask(Player& player, int kind) {
  const char* deeds[] = {Deed::Kill, Deed::Spend, Deed::Pay};
  const int64_t done = player.Get<Dice>().Count(player, deeds[kind - 1]);
  for (const Value& row : Cfg("YaoYiYaoCfg")["conditionData"])
    if (row[1].Int() == kind) return int(std::min(done / std::max<int64_t>(row[2].Int(), 1), row[3].Int()));
  return 0;
}
// Two free points plus those of the three tasks, less the spent ones: with 3, 1 and 0 from the
// tasks and 4 spent, 2 are left.
int GetDicePoints(Player& player) {
  constexpr int kForComing = 2;
  int points = kForComing - player.Get<Dice>().spent;
  for (int kind : {1, 2, 3}) points += GetDiceTask(player, kind);
  return points;
}
void TellDice(Player& player) {
  auto& dice = player.Get<Dice>();
  // Has to precede the sending, or the first balance of a new day would still be reduced by
  // yesterday's throws.
  if (dice.BeginDay(player)) dice.spent = 0;
  player.Send(kDice, GetDicePoints(player), GetDiceTask(player, 1), GetDiceTask(player, 2),
              GetDiceTask(player, 3));
}
void ThrowDice(Player& player) {
  const int cost = std::max(int(Cfg("YaoYiYaoCfg")["costPoint"].Int()), 1);
  // Only whole throws count: 5 points at a cost of 2 make 2 throws.
  if (!CanDraw(player, SysActivityType::Shake, GetDicePoints(player) / cost)) return;
  player.Get<Dice>().spent += cost;
  const int first = GameMath::Rand(1, 6), second = GameMath::Rand(1, 6);
  // Sums from 2 to 12 map to prizes 1 to 11, so 3 and 4 give prize 6. The prize is given at once,
  // with no claim to follow.
  Give(player, CombineRow(player, Cfg("YaoYiYaoCfg")["reward"])["awards"][first + second - 1]);
  player.Send(kDiceThrown, first, second);
  TellDice(player);
}

// The Tell functions carry the daily reset, since BeginDay is checked inside them; that is why
// they are the ones to run for Day.
const Answers misc = Answers()
                         .Day([](Player& player) { TellNumbers(player), TellDice(player); })
                         .Update(&AwaitLuckyNumber)
                         .On(kBuyNumber, &SellNumber)
                         .On(kThrowDice, &ThrowDice);
// Only these three deeds can change the points, so others send nothing.
const WorldEvents dice_deeds = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  const bool counts = deed == Deed::Kill || deed == Deed::Spend || deed == Deed::Pay;
  if (counts && TimedEvent::GetDay(player, SysActivityType::Shake)) TellDice(player);
});

// --- the wheel for spent diamonds ---

struct Turntable : Claims {
  uint32_t won = 0;  // prize i is bit i - 1
};

// Reset by BeginMerge and not by day, so spending and prizes add up over the whole carnival.
void TellTurntable(Player& player) {
  auto& wheel = player.Get<Turntable>();
  if (wheel.BeginMerge(player)) wheel.won = 0;
  // The client gets the mask shifted, with prize i at bit i: prize 1 arrives as 2.
  player.Send(kTurntable, wheel.Count(player, Deed::Spend), wheel.won << 1);
}
void TurnTurntable(Player& player) {
  const Value row = CombineRow(player, Cfg("ConsumptionTurntableCfg"));
  auto& wheel = player.Get<Turntable>();
  // Turns left are the spending steps reached less the prizes already won. With 2 prizes won and 3
  // steps reached, the sum runs from -2 to 1.
  int turns = -std::popcount(wheel.won);
  for (const Value& need : row["consumDiamond"]) turns += wheel.Count(player, Deed::Spend) >= need.Int();
  if (!CanDraw(player, SysActivityType::CSTurntable, turns)) return;
  // Nothing else here sets a bit in won, so marking the cell is up to DrawPrize, and the count of
  // used turns depends on it. A result of 0 means that no prize was drawn, and nothing is owed
  // then.
  const int cell = DrawPrize(wheel.won, int(row["turntableAwards"].Count()));
  if (!cell) return;
  // Only noted as a debt here. The reward follows when the client sends kClaimTurned.
  Owe(player, "turntable", row["turntableAwards"][cell]["awards"]);
  player.Send(kTurned, cell);
}

// --- the raffle ---

struct Raffle : Claims {
  uint32_t won = 0;
  // luck does two jobs: it opens the great prize and, once it reaches needPoint, ends the draws of
  // the day.
  int used = 0, luck = 0;
  Value drawn;  // to be announced
};

Value GetRaffleRow(Player& player) {
  return GetDayRow(Cfg("LuckDrawConfig")["libLists"], player.Get<ServerCalendar>().merges, "allDay",
                   GetDay(player));
}
// One free draw and one for each full recharge step, with the free one inside the limit of 10. At
// a step of 100, paying 350 gives 1 + 3 = 4 draws and paying 1000 gives 10, before the used ones
// are taken off.
int CountRaffles(Player& player) {
  constexpr int kForComing = 1, kMost = 10;
  const auto& raffle = player.Get<Raffle>();
  const int64_t paid =
      raffle.Count(player, Deed::Pay) / std::max<int64_t>(Cfg("LuckDrawConfig")["recharge"].Int(), 1);
  return int(std::min<int64_t>(kForComing + paid, kMost)) - raffle.used;
}
void TellRaffle(Player& player) {
  auto& raffle = player.Get<Raffle>();
  // The day must be begun before CountRaffles is called below, which subtracts used.
  if (raffle.BeginDay(player)) raffle.won = 0, raffle.used = raffle.luck = 0;
  player.Send(kRaffle, GetDay(player), raffle.Has(1), CountRaffles(player), raffle.luck,
              GetCells(raffle.won));
}
void DrawRaffle(Player& player) {
  constexpr int kLuckOfDraw = 10;
  const Value prizes = GetRaffleRow(player)["awardLists"], cfg = Cfg("LuckDrawConfig");
  auto& raffle = player.Get<Raffle>();
  // Full luck closes the raffle until the next day: with a needPoint of 80, eight draws fill it
  // and a ninth is refused even if draws are left.
  if (!IsOpenDay(player, "CondCSRaffle") || CountRaffles(player) <= 0 ||
      raffle.luck >= cfg["needPoint"].Int() || !HasRoom(player, {{"count", 1}}))
    return;
  const int cell = DrawPrize(raffle.won, int(prizes.Count()));
  if (!cell) return;
  // Counted only after a cell was found, so a draw from an exhausted pool costs nothing.
  ++raffle.used;
  raffle.luck += kLuckOfDraw;
  raffle.drawn = prizes[cell];
  Owe(player, "raffle", prizes[cell]);
  player.Send(kRaffleDrawn, cell, raffle.luck);
}
// The news follows the payment: if PayOwed reports nothing paid, the others are not told, so a
// repeated command does not announce the prize again.
void AnnounceRaffle(Player& player, int) {
  const Value drawn = player.Get<Raffle>().drawn;
  if (!PayOwed(player, "raffle")) return;
  for (Player* other : People::Others(player))
    Notice(*other, player.name + " 抽得 " + ItemRow(int(drawn["id"].Int()))["name"].Str());
}
// Uses claim number 1, the same that TellRaffle reports through Has(1); the two must agree.
void ClaimGreatRaffle(Player& player) {
  auto& raffle = player.Get<Raffle>();
  if (raffle.Claim(player, 1, raffle.luck >= Cfg("LuckDrawConfig")["needPoint"].Int(),
                   GetRaffleRow(player)["awards"]))
    player.Send(kGreat, true);
}

// --- the golden wheel and its store ---

struct GoldWheel : Claims {  // of one day
  uint32_t won = 0;
  int used = 0;
};
// Holds state of different lifetimes: points and had last until the next merge, had_today for one
// day, and muted survives both resets.
struct GoldStore : Claims {
  int64_t points = 0;
  uint32_t muted = 0;
  List<int> had, had_today;
};

// Works like CountRaffles, with the limit equal to the cells of the wheel. At a step of 100, with
// 250 paid and 2 keys used, 1 + 2 - 2 = 1 key is left.
int CountKeys(Player& player) {
  constexpr int kForComing = 1, kCells = 10;
  const auto& wheel = player.Get<GoldWheel>();
  const int64_t paid =
      wheel.Count(player, Deed::Pay) / std::max<int64_t>(Cfg("GoldTurnCfg")["recharge"].Int(), 1);
  return int(std::min<int64_t>(kForComing + paid, kCells)) - wheel.used;
}
Value GetGoods(Player& player) { return CombineRow(player, Cfg("GoldTurnCfg")["turnLibs"])["StoreLists"]; }
// Picks the purchase counts by the kind of limit: buyType 1 is limited by day, others for the
// whole carnival. It returns a reference because SellGold adds to the list.
List<int>& GetHad(Player& player, const Value& goods) {
  auto& store = player.Get<GoldStore>();
  return goods["buyType"].Int() == 1 ? store.had_today : store.had;
}
// The lists of purchases start out empty, so this relies on reading 0 for goods not bought yet.
int CountGoods(Player& player, int index) {
  const Value goods = GetGoods(player)[index];
  return int(goods["buyTimes"].Int()) - GetHad(player, goods)[index];
}
void TellGoldStore(Player& player) {
  const auto& store = player.Get<GoldStore>();
  List<int> left;
  for (int goods = 1; goods <= int(GetGoods(player).Count()); ++goods) left.Push(CountGoods(player, goods));
  player.Send(kGoldStore, store.muted, store.points, left);
}
void TellGold(Player& player) {
  auto& wheel = player.Get<GoldWheel>();
  auto& store = player.Get<GoldStore>();
  // The store's had_today is cleared on the wheel's change of day, because the store itself only
  // follows the merge. Both resets have to come before the counts are sent.
  if (wheel.BeginDay(player)) wheel.won = 0, wheel.used = 0, store.had_today.Clear();
  if (store.BeginMerge(player)) store.points = 0, store.had.Clear();
  player.Send(kGold, GetDay(player), CountKeys(player), GetCells(wheel.won));
  TellGoldStore(player);
}
void TurnGold(Player& player) {
  const Value prizes = GetDayRow(Cfg("GoldTurnCfg")["turnLibs"], player.Get<ServerCalendar>().merges,
                                 "allDays", GetDay(player))["awardLibs"];
  auto& wheel = player.Get<GoldWheel>();
  if (!CanDraw(player, SysActivityType::GoldTurn, CountKeys(player))) return;
  const int cell = DrawPrize(wheel.won, int(prizes.Count()));
  if (!cell) return;
  ++wheel.used;
  const Value prize = prizes[cell];
  // A prize without an item id is points for the store, and its count is how many.
  if (prize["id"].Int())
    Give(player, prize);
  else
    player.Get<GoldStore>().points += prize["count"].Int();
  // Sent after the prize has been given: this wheel has no claim command, so nothing is left
  // owing.
  player.Send(kGoldTurned, cell, CountKeys(player));
}
void SellGold(Player& player, int index) {
  const Value goods = GetGoods(player)[index];
  auto& store = player.Get<GoldStore>();
  // index comes from the client, so goods that do not exist are ruled out first. The stock, the
  // points, the event and the room are all checked before anything is taken.
  if (!goods || CountGoods(player, index) <= 0 || store.points < goods["needPoint"].Int() ||
      !TimedEvent::GetDay(player, SysActivityType::GoldTurn) || !HasRoom(player, goods))
    return;
  store.points -= goods["needPoint"].Int();
  auto& had = GetHad(player, goods);
  // Must happen before the answer is sent, as CountGoods reads this list for the number left.
  had.Set(index, had[index] + 1);
  Give(player, goods);
  player.Send(kGoldBought, store.points, index, CountGoods(player, index));
}

const Answers activity = Answers()
                             .Day([](Player& player) {
                               TellTurntable(player);
                               TellRaffle(player);
                               TellGold(player);
                             })
                             .Paid([](Player& player, int, int) {
                               // A payment changes just the number of draws and keys here, so
                               // these two counts are sent instead of the full state.
                               player.Send(kRaffleDraws, CountRaffles(player));
                               player.Send(kGoldKeys, CountKeys(player));
                             })
                             .On(kTurn, &TurnTurntable)
                             .On(kClaimTurned,
                                 [](Player& player) {
                                   // Pays first and then sends the state, so the client's mask is
                                   // renewed once the prize has been handed over.
                                   PayOwed(player, "turntable");
                                   TellTurntable(player);
                                 })
                             .On(kDrawRaffle, &DrawRaffle)
                             .On(kClaimGreat, &ClaimGreatRaffle)
                             .On(kClaimRaffle, &AnnounceRaffle)
                             .On(kTurnGold, &TurnGold)
                             .On(kBuyGold, &SellGold)
                             .On(kMuteGold, [](Player& player, int64_t muted) {
                               // Stored as sent. The server does nothing with it except hand it
                               // back in TellGoldStore.
                               player.Get<GoldStore>().muted = uint32_t(muted);
                             });
const WorldEvents spent = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == Deed::Spend && TimedEvent::GetDay(player, SysActivityType::CSTurntable)) TellTurntable(player);
});

// --- the tower ---

struct Tower : Claims {
  // used and luck run through the whole carnival, since only BeginMerge sets them back.
  int used = 0, luck = 0;
  std::vector<int> drawn;  // items not in the logs yet
  std::deque<int> log;     // the newest first
};
struct TowerLog {
  // Shared by all players of the server, with the newest first. It starts with two entries, so the
  // list is not blank before the first win.
  std::deque<std::pair<std::string, int>> wins{{"青衫客", 408}, {"柳如烟", 353}};
};
// kNew goes with just the latest entries, kAll with a log from its newest entry on.
enum LogMode { kNew = 1, kAll };
constexpr size_t kLogged = 50;

// One free draw and one for each full recharge step. The limit of 9999 applies to the total,
// before the used draws are taken off.
int CountTowerDraws(Player& player) {
  constexpr int kForComing = 1;
  const auto& tower = player.Get<Tower>();
  return int(std::min<int64_t>(kForComing + tower.Count(player, Deed::Pay) /
                                                std::max<int64_t>(Cfg("QiZhenBaoTaCfg")["recharge"].Int(), 1),
                               9999)) -
         tower.used;
}
void TellTower(Player& player) {
  auto& tower = player.Get<Tower>();
  if (tower.BeginMerge(player)) tower.used = tower.luck = 0, tower.log.clear();
  player.Send(kTower, tower.luck, CountTowerDraws(player));
}
// Sends the count newest entries, or fewer if the log is shorter.
void TellTowerLogs(Player& player, LogMode mode, size_t count) {
  const auto& wins = player.server->Get<TowerLog>().wins;
  List<TowerWin> all;
  for (size_t i = 0; i < std::min(count, wins.size()); ++i) all.Push({wins[i].first, UShort(wins[i].second)});
  player.Send(kTowerLog, mode, all);
}
void TellOwnTowerLog(Player& player) { player.Send(kOwnTowerLog, kAll, player.Get<Tower>().log); }
// With full luck, the prize is from the highest floor.
void DrawTower(Player& player) {
  // Prizes from number 16 on form the highest floor, so the pool needs at least 16 entries for a
  // lucky draw.
  constexpr int kTop = 16, kLuck = 10;
  const Value cfg = Cfg("QiZhenBaoTaCfg"), pool = CombineRow(player, cfg["combineTimesCfg"])["Pool"];
  auto& tower = player.Get<Tower>();
  if (!CanDraw(player, SysActivityType::QZBT, CountTowerDraws(player))) return;
  const bool is_lucky = tower.luck >= cfg["maxLuckyValue"].Int();
  const int prize = GameMath::Rand(is_lucky ? kTop : 1, int(pool.Count()));
  ++tower.used;
  // With a maxLuckyValue of 100, ten draws fill the luck, and the eleventh is the lucky one and
  // empties it. A top prize drawn by plain chance leaves the luck growing.
  tower.luck = is_lucky ? 0 : tower.luck + kLuck;
  // Kept apart from the logs until the client has shown the prize, so the logs do not give it away
  // early. Several draws can wait here.
  tower.drawn.push_back(int(pool[prize]["id"].Int()));
  Owe(player, "tower", pool[prize]);
  player.Send(kTowerDrawn, prize);
  TellTower(player);
}
void ShowTowerPrize(Player& player) {
  if (!PayOwed(player, "tower")) return;
  auto& tower = player.Get<Tower>();
  auto& wins = player.server->Get<TowerLog>().wins;
  // Taken before the loop empties drawn, because the other players are sent exactly this many new
  // entries.
  const size_t count = tower.drawn.size();
  // The exchange leaves drawn empty, so each item enters the logs once. Pushing to the front keeps
  // the newest first.
  for (int item : std::exchange(tower.drawn, {})) {
    tower.log.push_front(item);
    wins.emplace_front(player.name, item);
  }
  // New entries stand in front, so cutting the end drops the oldest.
  if (tower.log.size() > kLogged) tower.log.resize(kLogged);
  if (wins.size() > kLogged) wins.resize(kLogged);
  TellOwnTowerLog(player);
  TellTowerLogs(player, kAll, kLogged);
  for (Player* other : People::Others(player)) TellTowerLogs(*other, kNew, count);
}

// --- sachets ---

struct Sachets : Claims {
  // The prize number drawn from each sachet, 0 while it is closed.
  List<int> found = List<int>(kSachetTiers);
};

void TellSachets(Player& player) {
  auto& sachets = player.Get<Sachets>();
  // Takes the list of a fresh object rather than clearing it, so it keeps one zero for each
  // sachet.
  if (sachets.BeginDay(player)) sachets.found = Sachets().found;
  player.Send(kSachets, sachets.Count(player, Deed::Pay), sachets.found);
}
void OpenSachet(Player& player, int tier) {
  const Value cfg = CombineRow(player, Cfg("SachetTreasureCfg")["TreasureLists"])["AllGrade"][tier];
  auto& sachets = player.Get<Sachets>();
  // cfg is tested first, so a tier without a row is refused before found is read. CanDraw takes
  // the result as a count of 1 or 0.
  const bool can = cfg && !sachets.found[tier] && sachets.Count(player, Deed::Pay) >= cfg["needZs"].Int();
  if (!CanDraw(player, SysActivityType::CSSachet, can)) return;
  const int prize = GameMath::Rand(1, int(cfg["Pool"].Count()));
  sachets.found.Set(tier, prize);
  // Each tier has a debt name of its own, so sachets can be claimed separately. The answer to
  // kClaimSachet builds the same name.
  Owe(player, "sachet " + std::to_string(tier), cfg["Pool"][prize]);
  player.Send(kSachetOpened, tier, prize);
}

// --- the wheel for days with recharging ---

struct ChargeWheel : Claims {
  uint32_t won = 0;
};

// A turn for each day that CountDays finds since the merge, up to maxCount.
int CountChargeDays(Player& player) {
  const Value cfg = Cfg("CombineContiLuckDraw");
  return std::min(player.Get<Charge>().CountDays(cfg["drawZs"].Int(), player.Get<ServerCalendar>().merged),
                  int(cfg["maxCount"].Int()));
}
void TellChargeWheel(Player& player) {
  auto& wheel = player.Get<ChargeWheel>();
  if (wheel.BeginMerge(player)) wheel.won = 0;
  // This mask goes out unshifted, with prize i at bit i - 1, unlike the one of the turntable.
  player.Send(kChargeWheel, CountChargeDays(player), std::popcount(wheel.won), wheel.Has(1), wheel.won);
}
void TurnChargeWheel(Player& player) {
  const Value pool = CombineRow(player, Cfg("CombineContiLuckDraw")["awardLists"])["Pool"];
  auto& wheel = player.Get<ChargeWheel>();
  // The won bits serve as the count of used turns: 4 days and 3 prizes leave 1 turn.
  if (!CanDraw(player, SysActivityType::CSCharge, CountChargeDays(player) - std::popcount(wheel.won))) return;
  const int cell = DrawPrize(wheel.won, int(pool.Count()));
  if (!cell) return;
  Owe(player, "charge wheel", pool[cell]);
  player.Send(kChargeTurned, cell);
}
void ClaimChargeWheel(Player& player) {
  const Value row = CombineRow(player, Cfg("CombineContiLuckDraw")["awardLists"]);
  auto& wheel = player.Get<ChargeWheel>();
  // Each bit is a different cell, so the count matches the pool only when the whole wheel has been
  // won.
  const bool is_reached = std::popcount(wheel.won) >= int(row["Pool"].Count());
  if (wheel.Claim(player, 1, is_reached, row["bigAwards"])) player.Send(kLast, true);
}

const Answers misc2 =
    Answers()
        .Day([](Player& player) {
          TellTower(player);
          TellTowerLogs(player, kAll, kLogged);
          TellOwnTowerLog(player);
          TellSachets(player);
          TellChargeWheel(player);
        })
        .Paid([](Player& player, int, int) {
          // Recharging counts towards the tower, the sachets and this wheel, so all three are sent
          // again.
          TellTower(player);
          TellSachets(player);
          TellChargeWheel(player);
        })
        .On(kDrawTower, &DrawTower)
        .On(kClaimTower, &ShowTowerPrize)
        .On(kOpenSachet, &OpenSachet)
        .On(kClaimSachet, [](Player& player, int tier) { PayOwed(player, "sachet " + std::to_string(tier)); })
        .On(kTurnCharge, &TurnChargeWheel)
        .On(kClaimCharge,
            [](Player& player) {
              PayOwed(player, "charge wheel");
              TellChargeWheel(player);
            })
        .On(kClaimLast, &ClaimChargeWheel);

// The roulette needs no functions of its own here. CSRouletteCC on the client names the same
// command, event and table, so the two have to be changed together.
const HuntWheelLine keys{{.commands = kRoulette,
                          .event = SysActivityType::CSRoulette,
                          .table = "JuBaoLunPanCfg",
                          .deed = Deed::Pay}};

}  // namespace
