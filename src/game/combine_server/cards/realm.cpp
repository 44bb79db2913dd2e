// Cards, boards and wishes of the carnival at the local server.
#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

using namespace CombineCardsCmd;

namespace {

// Runs the server side of the events that follow a merge: star and square tasks, wishes, ball
// sets, balloons and three kinds of card or appraisal draws. Each keeps its state in structs
// derived from Claims, fetched with player.Get. A Tell function starts the new period, resets what
// the struct adds and sends the state to the client, while the request functions check their
// conditions before they change anything. The Answers and WorldEvents objects bind these functions
// to commands, to the day, to payments and to deeds.
int SinceMerge(const ServerCalendar& now) { return now.GetMergedDays(); }
constexpr int kDays = 7;

// The code below asks for an event's day by its type through TimedEvent::GetDay, not through these
// names. Locals called wishes and cards hide two of them inside the functions.
const TimedEvent seven_star{SysActivityType::SevenStar, kDays, &SinceMerge},
    chess{SysActivityType::CSChess, kDays, &SinceMerge},
    wishes{SysActivityType::MakeWish, kDays, &SinceMerge},
    cards{SysActivityType::DailyChargeCard, kDays, &SinceMerge},
    appraisal{SysActivityType::DailyChargeAppraisal, kDays, &SinceMerge};

// --- tasks that are claimed in order ---

struct Tasks : Claims {
  // The first task is open from the start; a later one opens when the one before it is claimed,
  // not merely reached.
  bool IsNext(int task) const { return task == 1 || Has(task - 1); }
};
// The count is capped at the row's value, so a task that needs 10 reports 10 after 25 deeds, and
// comparing the result with the value tells whether it is reached. A row without a deed counts
// kills.
int64_t GetProgress(Player& player, const Claims& tasks, const Value& row) {
  return std::min(tasks.Count(player, row["deed"].Str(Deed::Kill)), row["value"].Int());
}
template <class State>
bool ClaimTask(Player& player, int task, const Value& rows) {
  auto& tasks = player.Get<State>();
  const Value row = rows[task];
  // The row is tested first because a missing one would have a value of 0, which a progress of 0
  // would already satisfy. Order and progress go into Claim as one condition.
  return row && tasks.Claim(player, task,
                            tasks.IsNext(task) && GetProgress(player, tasks, row) >= row["value"].Int(),
                            row["awards"]);
}

struct Stars : Tasks {};
struct StarTotals : Claims {};

Value GetStars(Player& player) {
  const int day = TimedEvent::GetDay(player, SysActivityType::SevenStar);
  return CombineRow(player, Cfg("QiXingTaskCfg")["actLists"])["allActivity"][day]["questList"];
}
int CountStars(Player& player) {
  const auto& stars = player.Get<Stars>();
  int done = 0;
  // Counts the tasks that are reached, claimed or not, so the totals do not wait for the single
  // awards.
  for (const Value& row : GetStars(player)) done += GetProgress(player, stars, row) >= row["value"].Int();
  return done;
}
void TellStars(Player& player) {
  auto& stars = player.Get<Stars>();
  // Both states begin the day before anything is read, so the progress and flags sent below belong
  // to the current day.
  stars.BeginDay(player);
  player.Get<StarTotals>().BeginDay(player);
  List<TaskState> all;
  int task = 0;
  for (const Value& row : GetStars(player))
    ++task, all.Push({Char(task), Int(GetProgress(player, stars, row)), stars.Has(task)});
  const auto& totals = player.Get<StarTotals>();
  player.Send(kStars, CountStars(player), all, totals.Has(1), totals.Has(2));
}
void ClaimStar(Player& player, int kind, int task) {
  // Kind 1 claims a single task. Kinds 2 and 3 become totals 1 and 2, the two flags that TellStars
  // sends, and ignore the task number.
  const int total = kind - 1;
  const Value cfg = Cfg("QiXingTaskCfg");
  const bool is_claimed =
      kind == 1 ? ClaimTask<Stars>(player, task, GetStars(player))
                : total >= 1 && player.Get<StarTotals>().Claim(
                                    player, total,
                                    GetStars(player) && CountStars(player) >= cfg["limitCount"][total].Int(),
                                    CombineRow(player, cfg["actLists"])["EndAwards"][total]["award"]);
  if (is_claimed) player.Send(kStarClaimed, kind, task, CountStars(player));
}

struct Squares : Tasks {};
struct Board : Claims {
  int cleared = 0;  // days with all squares claimed
};

Value GetSquares(Player& player) {
  const int day = TimedEvent::GetDay(player, SysActivityType::CSChess);
  return CombineRow(player, Cfg("ChessTaskCfg")["actLists"])["allActivity"][day]["questList"];
}
void TellSquares(Player& player) {
  auto& squares = player.Get<Squares>();
  auto& board = player.Get<Board>();
  squares.BeginDay(player);
  // The squares restart daily but the board lasts for the whole merge period, so cleared is reset
  // only here and can add up over the days.
  if (board.BeginMerge(player)) board.cleared = 0;
  List<Square> all;
  int square = 0;
  for (const Value& row : GetSquares(player))
    ++square, all.Push({UChar(square), UInt(GetProgress(player, squares, row)), squares.Has(square)});
  player.Send(kSquares, board.cleared, all, board.Has(1));
}
void ClaimSquare(Player& player, int kind, int of) {
  // Square 0 stands for the final award of the board, both in the branches below and in the
  // answer.
  const int square = kind == 1 ? of : 0;
  auto& board = player.Get<Board>();
  const Value rows = GetSquares(player), cfg = Cfg("ChessTaskCfg"),
              last = CombineRow(player, cfg["actLists"])["EndAwards"];
  if (square) {
    if (!ClaimTask<Squares>(player, square, rows)) return;
    // Squares are claimed in order, so claiming the last one proves that the whole day is cleared.
    // With 9 rows, squares 1 to 8 add 0 and square 9 adds 1.
    board.cleared += square == int(rows.Count());
  } else {
    if (!board.Claim(player, 1, rows && board.cleared >= cfg["lastDay"].Int(), last)) return;
  }
  player.Send(kSquareClaimed, square, board.cleared);
}

// --- wishes ---

struct Wishes : Claims {
  List<int> granted;
};

Value GetWishes(Player& player) { return CombineRow(player, Cfg("XuYuanQiangActCfg")["actLists"]); }
int GetWishProgress(Player& player, int task) {  // yuan for the first task, whose row has diamonds
  const int64_t progress = GetProgress(player, player.Get<Wishes>(), GetWishes(player)["questList"][task]);
  // Progress is capped in diamonds first and then divided, so the client gets whole yuan and a
  // remainder is dropped. Claims compare the undivided diamonds instead.
  return int(task == 1 ? progress / COMMON_CONSTS::RMB_DIAMOND : progress);
}
void TellWishes(Player& player) {
  auto& wishes = player.Get<Wishes>();
  // The granted counts are this struct's own field, so they are cleared by hand when a new merge
  // period begins.
  if (wishes.BeginMerge(player)) wishes.granted.Clear();
  const Value cfg = GetWishes(player);
  List<TaskState> tasks;
  List<int> left;
  for (int task = 1; task <= int(cfg["questList"].Count()); ++task)
    tasks.Push({Char(task), Int(GetWishProgress(player, task)), wishes.Has(task)});
  for (int grade = 1; grade <= int(cfg["allGrade"].Count()); ++grade)
    left.Push(int(cfg["allGrade"][grade]["nTimes"].Int()) - wishes.granted[grade]);
  player.Send(kWishTasks, tasks);
  player.Send(kWishes, left);
}
void GrantWish(Player& player, int grade) {
  const Value row = GetWishes(player)["allGrade"][grade];
  auto& granted = player.Get<Wishes>().granted;
  const int left = int(row["nTimes"].Int()) - granted[grade];
  if (!TimedEvent::GetDay(player, SysActivityType::MakeWish) || left <= 0) return;
  // The awards are either one award, known by its id, or a list by sex. Sex is stored from 0 and
  // rows count from 1, hence the + 1; if that row is missing, the first is used.
  const Value two = row["awards"],
              own = two["id"] ? two : two[int64_t(player.attrs[OBJ_ATTR::ACTOR_SEX]) + 1],
              award = Value::List({own ? own : two[1]});
  // Room is checked before Pay, because Pay is the step that takes the price; a full bag must end
  // the request with nothing spent.
  if (!HasRoom(player, award) || !Pay(player, row["consume"][1])) return;
  granted.Set(grade, granted[grade] + 1);
  GiveReward(player, award);
  // left was taken before the grant, so one less is sent: with nTimes 5 and 2 granted, left is 3
  // and the client gets 2.
  player.Send(kWishGranted, grade, left - 1);
}
void ClaimWishTask(Player& player, int task) {
  const Value row = GetWishes(player)["questList"][task];
  auto& wishes = player.Get<Wishes>();
  // Unlike ClaimTask, this asks for the event day and does not ask whether the previous task is
  // claimed.
  const bool is_reached = row && TimedEvent::GetDay(player, SysActivityType::MakeWish) &&
                          GetProgress(player, wishes, row) >= row["value"].Int();
  if (wishes.Claim(player, task, is_reached, row["awards"])) player.Send(kWishTaskClaimed, task);
}

const Answers tasks =
    Answers()
        .Day([](Player& player) { TellStars(player), TellSquares(player), TellWishes(player); })
        .On(kClaimStar, &ClaimStar)
        .On(kClaimSquare, &ClaimSquare)
        .On(kMakeWish, &GrantWish)
        .On(kClaimWishTask, &ClaimWishTask);
const WorldEvents deeds = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  const auto tell = [&](const Value& rows, auto call) {
    // Rows count from 1 and the loop stops at the first missing one. Several tasks may wait for
    // the same deed, so it does not stop at a match.
    for (int row = 1; rows[row]; ++row)
      if (rows[row]["deed"].Str(Deed::Kill) == deed) call(row);
  };
  tell(GetStars(player), [&](int task) {
    const Value row = GetStars(player)[task];
    const int64_t progress = GetProgress(player, player.Get<Stars>(), row);
    // A reached task can raise the number of stars, which the short message for one task does not
    // carry, so the full state is sent instead.
    if (progress >= row["value"].Int()) return TellStars(player);  // the count may have changed
    player.Send(kStar, task, progress);
  });
  tell(GetSquares(player), [&](int square) {
    player.Send(kSquare, square, GetProgress(player, player.Get<Squares>(), GetSquares(player)[square]));
  });
  tell(GetWishes(player)["questList"],
       [&](int task) { player.Send(kWishTask, task, GetWishProgress(player, task)); });
});

// --- dragon balls and balloons ---

struct BallSets : Claims {
  List<int> had;
};
struct Balloons : Claims {
  int spent = 0;
  List<int> shown;  // award by balloon, a row of `libs`; 0: it still flies
};

void TellSets(Player& player) {
  auto& sets = player.Get<BallSets>();
  if (sets.BeginMerge(player)) sets.had.Clear();
  List<BallSet> all;
  // The position in the list is the row number of the set, so sets never exchanged are sent as 0
  // when a later row has an entry.
  for (int row = 1; row <= int(sets.had.Count()); ++row) all.Push({UChar(row), UChar(sets.had[row])});
  player.Send(kBallSets, all);
}
void ExchangeSet(Player& player, int row) {
  const Value set = CombineRow(player, Cfg("DragonBallExchangeCfg")["exchange"])["awards"][row];
  auto& had = player.Get<BallSets>().had;
  // Pay stands last so that a missing set, a used-up limit, a closed day or a full bag costs the
  // player nothing.
  if (!set || had[row] >= set["exLimit"].Int() || !IsOpenDay(player, "CondCSDragonBall") ||
      !HasRoom(player, set["rewards"]) || !Pay(player, GetBallCost(set)))
    return;
  had.Set(row, had[row] + 1);
  GiveReward(player, set["rewards"]);
  TellSets(player);
}

bool IsBalloonDay(Player& player) {
  const int day = player.Get<ServerCalendar>().GetMergedDays();
  // Both ends count: with an opening day of 3, balloons can be popped on days 3 to 7 after the
  // merge.
  return day >= Cfg("HongYunQiQiuCfg")["combineDayOpen"].Int() && day <= kDays;
}
int GetBalloonPoints(Player& player) {  // some for the login, and one for each yuan
  constexpr int64_t kForComing = 30, kMost = 60000;
  const auto& balloons = player.Get<Balloons>();
  const int64_t paid = balloons.Count(player, Deed::Pay) / COMMON_CONSTS::RMB_DIAMOND;
  // The cap applies to what remains, not to what was earned. With 50 yuan paid and 20 points
  // spent, 30 + 50 - 20 leaves 60.
  return int(std::min(kForComing + paid - balloons.spent, kMost));
}
void TellBalloons(Player& player) {
  auto& balloons = player.Get<Balloons>();
  // The list gets an entry of 0 for each balloon, because PopBalloon counts the zeros to learn how
  // many still fly.
  if (balloons.BeginDay(player)) balloons.spent = 0, balloons.shown = List<int>(kBalloons);
  player.Send(kBalloonDay, IsBalloonDay(player));
  player.Send(kPopped, GetBalloonPoints(player), balloons.shown);
}
void PopBalloon(Player& player, int balloon) {
  auto& balloons = player.Get<Balloons>();
  const auto& calendar = player.Get<ServerCalendar>();
  const Value libs = GetBalloonDay(calendar.merges, calendar.GetMergedDays())["libs"];
  // The price depends on how many balloons are gone, not on which one is hit. After 3 pops there
  // are kBalloons - 3 zeros, popped is 3 and the fourth price applies.
  const int64_t popped = kBalloons - std::ranges::count(balloons.shown, 0),
                cost = Cfg("HongYunQiQiuCfg")["cost"][popped + 1].Int();
  if (balloon < 1 || balloon > kBalloons || balloons.shown[balloon] || !IsBalloonDay(player) ||
      GetBalloonPoints(player) < cost || !HasRoom(player, {{"count", 1}}))
    return;
  const int found = GameMath::Rand(1, int(libs.Count()));
  balloons.spent += int(cost);
  // The row number is stored rather than the prize, and as rows count from 1 it also marks the
  // balloon as popped.
  balloons.shown.Set(balloon, found);
  Give(player, libs[found]["rewards"]);
  TellBalloons(player);
}

const Answers misc = Answers()
                         .Day([](Player& player) { TellSets(player), TellBalloons(player); })
                         .Paid([](Player& player, int, int) { TellBalloons(player); })
                         .On(kExchangeBalls, &ExchangeSet)
                         .On(kPopBalloon, &PopBalloon);

// --- cards turned by recharging ---

struct RechargeCards : Claims {
  int turned = 0;
  Value found = Value::NewTable();
};

int CountTurns(Player& player) {
  const auto& cards = player.Get<RechargeCards>();
  // The divisor is at least 1, so a missing or zero setting cannot divide by zero. Paying 250 at
  // 100 for a turn gives 2 turns, and the rest counts toward the next.
  const int64_t paid =
      cards.Count(player, Deed::Pay) / std::max<int64_t>(Cfg("KaPaiDuoBaoConfig")["recharge"].Int(), 1);
  // The limit is applied before the used turns are taken off, so no payment buys more than kCards
  // turns in all.
  return int(std::min<int64_t>(paid, kCards) - cards.turned);
}
void TellCards(Player& player) {
  auto& cards = player.Get<RechargeCards>();
  if (cards.BeginDay(player)) cards.turned = 0, cards.found = Value::NewTable();
  List<Card> all;
  for (int card = 1; card <= kCards; ++card) {
    const Value found = cards.found[card];
    all.Push({UChar(found["type"].Int()), UShort(found["id"].Int()), UShort(found["count"].Int())});
  }
  player.Send(kTurnedCards, all);
  player.Send(kTurns, CountTurns(player), cards.bits);
}
void TurnCard(Player& player, int card) {
  auto& cards = player.Get<RechargeCards>();
  // A stored prize marks a card as turned, so no separate flag is needed to refuse a second turn.
  if (card < 1 || card > kCards || cards.found[card] || CountTurns(player) <= 0 ||
      !HasRoom(player, {{"count", 1}}) || !TimedEvent::GetDay(player, SysActivityType::DailyChargeCard))
    return;
  const Value pool = Cfg("RealmCardPrizes");
  cards.found.Set(card, pool[GameMath::Rand(1, int(pool.Count()))]);
  ++cards.turned;
  Give(player, cards.found[card]);
  TellCards(player);
}
void ClaimCards(Player& player, int row) {
  const Value cfg = GetCardRows(player.Get<ServerCalendar>().merges)[row];
  auto& cards = player.Get<RechargeCards>();
  // Starts from whether the row exists, since a missing row has no positions to fail the loop and
  // would otherwise pass. After that, every listed card must have been turned.
  bool is_reached = bool(cfg);
  for (const Value& card : cfg["needPos"]) is_reached = is_reached && cards.found[card.Int()];
  if (cards.Claim(player, row, is_reached, cfg["awards"])) TellCards(player);
}

// --- appraisals ---

struct Appraisals : Claims {
  int used = 0, luck = 0;
};
struct AppraisalLog {
  std::deque<std::pair<std::string, Value>> wins{{"青衫客", {{"id", 408}, {"count", 4}}},
                                                 {"柳如烟", {{"id", 277}, {"count", 20}}}};
};

int CountAppraisals(Player& player) {
  constexpr int kMost = 10;
  const auto& appraisals = player.Get<Appraisals>();
  const int64_t paid = appraisals.Count(player, Deed::Pay) /
                       std::max<int64_t>(Cfg("XinYunJianBaoConfig")["recharge"].Int(), 1);
  // The limit covers used appraisals too. If the payments are worth 15 and 4 are used, 15 is cut
  // to 10 and 6 remain.
  return int(std::min<int64_t>(paid, kMost)) - appraisals.used;
}
void TellAppraisals(Player& player) {
  auto& appraisals = player.Get<Appraisals>();
  if (appraisals.BeginDay(player)) appraisals.used = appraisals.luck = 0;
  // The client is sent day 1 when the event has no current day; Appraise tests the real day for
  // itself.
  player.Send(kAppraisalDay, std::max(TimedEvent::GetDay(player, SysActivityType::DailyChargeAppraisal), 1));
  player.Send(kAppraisals, appraisals.luck, CountAppraisals(player));
}
void TellAppraisalLog(Player& player, int mode, size_t count) {
  const auto& wins = player.server->Get<AppraisalLog>().wins;
  count = std::min(count, wins.size());
  List<Appraised> all;
  // The newest win is at index 0, so counting down sends the oldest of the chosen ones first: a
  // count of 3 sends 2, 1, 0. The test sees the value before the decrement, so 0 ends the loop.
  while (count--)  // the newest last
    all.Push({wins[count].first, UShort(wins[count].second["id"].Int()),
              UShort(wins[count].second["count"].Int())});
  player.Send(kAppraisalLog, mode, all);
}
void Appraise(Player& player) {
  constexpr int kLuck = 10;  // for each appraisal
  constexpr size_t kLog = 20;
  enum { kNew = 1 };
  auto& appraisals = player.Get<Appraisals>();
  const int day = TimedEvent::GetDay(player, SysActivityType::DailyChargeAppraisal);
  if (!day || CountAppraisals(player) <= 0 ||
      appraisals.luck >= Cfg("XinYunJianBaoConfig")["everyOpenLimit"].Int() ||
      !HasRoom(player, {{"count", 2}}))
    return;
  const AppraisalDay today = GetAppraisalDay(player.Get<ServerCalendar>().merges, day);
  const Value pool = today.merges["showAwards"];
  ++appraisals.used;
  appraisals.luck += kLuck;
  Value won = pool[GameMath::Rand(1, int(pool.Count()))];
  for (const Value& gift : today.day["bigGifts"]) {
    const int64_t at = gift["needTimes"].Int();
    // The window is open below and closed above, so each threshold falls into one step of luck.
    // Going from 20 to 30 gives the gifts that need 21 to 30, and one that needs 20 belonged to
    // the step before. A matching gift replaces the random prize.
    if (at > appraisals.luck - kLuck && at <= appraisals.luck) won = gift["award"];
  }
  Give(player, won);
  auto& wins = player.server->Get<AppraisalLog>().wins;
  wins.emplace_front(player.name, won);
  // One win is added at a time, so removing one is enough to hold the log at kLog entries.
  if (wins.size() > kLog) wins.pop_back();
  TellAppraisals(player);
  TellAppraisalLog(player, kNew, 1);
  for (Player* other : People::Others(player)) TellAppraisalLog(*other, kNew, 1);
}

// --- cards filled by the player ---

struct LuckCards : Claims {
  std::vector<int> pool, left;  // chosen prizes, row by row; those not found yet
  List<int> found;
  int spent = 0;
};

Value GetLuckRow(Player& player) { return CombineRow(player, Cfg("LuckCardCfg")["combineTimesCfg"]); }
int GetLuckPoints(Player& player) {
  constexpr int64_t kForComing = 60, kForMoney = 10, kMost = 32767;
  const auto& cards = player.Get<LuckCards>();
  const int64_t paid = cards.Count(player, Deed::Pay) / COMMON_CONSTS::RMB_DIAMOND;
  // Each yuan brings 10 points on top of the 60 given freely. Paying 5 yuan and spending 40 leaves
  // 60 + 50 - 40 = 70.
  return int(std::min(kForComing + kForMoney * paid - cards.spent, kMost));
}
// Also serves as the price step of the next card and as the progress of the boxes, so pool and
// left must be changed together.
int CountFound(const LuckCards& cards) { return int(cards.pool.size() - cards.left.size()); }
void TellLuckPoints(Player& player) { player.Send(kLuckPoints, GetLuckPoints(player)); }
void TellLuckBoxes(Player& player) {
  List<int> claimed;
  for (int box = 1; box <= int(GetLuckRow(player)["TotalAwards"].Count()); ++box)
    if (player.Get<LuckCards>().Has(box)) claimed.Push(box);
  player.Send(kLuckBoxes, claimed);
}
void TellLuckCards(Player& player) {
  auto& cards = player.Get<LuckCards>();
  // Both prize lists go with the day; the empty pool is what lets FillLuckCards accept a new
  // choice.
  if (cards.BeginDay(player)) cards.pool.clear(), cards.left.clear(), cards.found.Clear(), cards.spent = 0;
  List<LuckCard> all;
  for (int card = 1; card <= int(cards.pool.size()); ++card)
    all.Push({UChar(cards.found[card]), UChar(cards.found[card] > 0)});
  player.Send(kLuckCards, all);
  TellLuckPoints(player);
  TellLuckBoxes(player);
}
void FillLuckCards(Player& player, const List<int>& prizes) {
  auto& cards = player.Get<LuckCards>();
  if (!cards.pool.empty()) return;
  auto next = prizes.begin();
  for (const Value& row : GetLuckRow(player)["cardLibs"]) {
    std::set<int64_t> offered;
    for (const Value& prize : row["Libs"]) offered.insert(prize.Int());
    // Each row takes its limitCount from the choice, in order. Erasing a chosen prize rejects both
    // unknown and repeated ones: from 1, 2, 3 with a count of 2, the choice 1, 3 passes and 1, 1
    // fails. The end is tested before next is read.
    for (int64_t count = row["limitCount"].Int(); count > 0; --count)
      if (next == prizes.end() || !offered.erase(*next++)) return;
  }
  // Extra prizes behind the last row refuse the whole choice. Nothing has been stored up to here,
  // so a refusal leaves the state as it was.
  if (next != prizes.end()) return;
  cards.pool.assign(prizes.begin(), prizes.end());
  cards.left = cards.pool;
  TellLuckCards(player);
}
void TellLuckPool(Player& player) { player.Send(kPrizes, player.Get<LuckCards>().pool); }
void TurnLuckCard(Player& player, int card) {
  auto& cards = player.Get<LuckCards>();
  const int64_t cost = Cfg("LuckCardCfg")["needValue"][CountFound(cards) + 1].Int();
  if (card < 1 || card > int(cards.pool.size()) || cards.found[card] || GetLuckPoints(player) < cost ||
      !HasRoom(player, {{"count", 1}}))
    return;
  // The card number does not decide the prize, which is drawn from those left. An unturned card
  // within the pool means left is not empty, so the range is valid.
  const auto at = cards.left.begin() + GameMath::Rand(0, int(cards.left.size()) - 1);
  // Copied before the erase, which invalidates the iterator.
  const int prize = *at;
  cards.left.erase(at);
  cards.found.Set(card, prize);
  cards.spent += int(cost);
  Give(player, GetLuckPrizes(GetLuckRow(player), player.Get<ServerCalendar>().GetMergedDays())[prize]);
  player.Send(kLuckCardTurned, card, prize);
  TellLuckPoints(player);
}
void ClaimLuckBox(Player& player, int box) {
  const Value row = GetLuckRow(player)["TotalAwards"][box];
  auto& cards = player.Get<LuckCards>();
  // A box needs a number of cards found, whichever they are. The row is tested too, as a missing
  // one would need 0.
  if (cards.Claim(player, box, row && CountFound(cards) >= row["needTimes"].Int(), row["awards"]))
    TellLuckBoxes(player);
}

const Answers games = Answers()
                          .Day([](Player& player) {
                            TellCards(player);
                            TellAppraisals(player);
                            // Mode 2 goes with the whole log, up to 20 wins, while Appraise sends
                            // single new wins with mode 1.
                            TellAppraisalLog(player, 2, 20);
                            TellLuckCards(player);
                          })
                          .Paid([](Player& player, int, int) {
                            // Payments add turns, appraisals and points, so those counts are sent
                            // again.
                            TellCards(player);
                            TellAppraisals(player);
                            TellLuckPoints(player);
                          })
                          .On(kTurnCard, &TurnCard)
                          .On(kClaimRow, &ClaimCards)
                          .On(kAppraise, &Appraise)
                          .On(kChoosePrizes, &FillLuckCards)
                          .On(kTurnLuckCard, &TurnLuckCard)
                          .On(kClaimLuckBox, &ClaimLuckBox)
                          .On(kAskPrizes, &TellLuckPool);

}  // namespace
