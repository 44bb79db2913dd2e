/*
 * Runs the dice board on the server, which decides each throw and gives its prizes at once; the
 * client only plays it back. RichMan holds a player's place and points. Points come from each new
 * day and from payments, a throw takes one, and a new week puts the role back at the start.
 */
#include "core/game_math.h"
#include "core/require.h"
#include "game/god_equip_coming/rich_man/commands.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"

using namespace RichManCmd;

namespace {

// kThis picks the row of actList here and is also sent as the board's number, by which the client
// picks its row, so both sides show and give the same prizes.
constexpr int kThis = 1, kMoney = 10;  // kMoney: money for one point, also in several payments
constexpr int kPointsADay = 30;
constexpr int kEvent = SysActivityType::RichMan, kWeek = 7;

// Each week has a board of its own.
int GetDay(const ServerCalendar& now) { return (now.GetOpenDays() - 1) % kWeek + 1; }
const TimedEvent week{kEvent, kWeek, &GetDay};

struct RichMan : Claims {
  int layer = 1, grid = 0;
  int64_t points = 0;
  double last_day = 0;  // the last day that has brought points
  int paid = 0;         // money that hasn't brought a point yet
};

Value GetBoard() { return Cfg("JewelPavilionConfig"); }
Value GetPrizes(Player& player, int layer) {
  const Value row = CombineRow(player, GetBoard()["allActivity"])["actList"][kThis];
  return row[layer == GetBoard()["maxLayer"].Int() ? "tenAwards" : "oneAwards"];
}

void TellBoard(Player& player) {
  const RichMan& mine = player.Get<RichMan>();
  const ServerCalendar& calendar = player.Get<ServerCalendar>();
  // The end of today plus the days that the week still has: two more on day 5, none on day 7.
  const double now = calendar.Now(),
               ends = TimeUtil::NowDayTimeEnd(now) + (kWeek - GetDay(calendar)) * 86400.;
  player.Send(kOpen, true);
  player.Send(RichManCmd::kBoard, kThis, ends - now, mine.layer, mine.grid, mine.points);
}

void BeginDay(Player& player) {
  RichMan& mine = player.Get<RichMan>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.last_day)) mine.points += kPointsADay;
  // Only the place starts anew. Points that weren't spent stay for the next board.
  if (mine.BeginEvent(player, kEvent)) mine.layer = 1, mine.grid = 0;
  TellBoard(player);
}

// The role gets the prizes of all cells that it passes.
void Throw(Player& player) {
  RichMan& mine = player.Get<RichMan>();
  const int last = int(GetBoard()["maxGird"].Int()), top = int(GetBoard()["maxLayer"].Int());
  if (mine.points <= 0 || (mine.layer == top && mine.grid == last)) return;
  const int value = GameMath::Rand(1, 6);
  --mine.points;
  Value won = Value::NewTable();
  // The role rests on a layer's last cell until its next step. With 36 cells, a 4 thrown on cell
  // 34 of layer 1 wins cells 35 and 36, then 1 and 2 of layer 2, with that layer's prizes. On the
  // top layer the steps left after the last cell are lost. The client gets only the value and
  // repeats this count in RichManCC::OnDice, so the two must agree.
  for (int step = 0; step < value && !(mine.layer == top && mine.grid == last); ++step) {
    if (mine.grid == last) ++mine.layer, mine.grid = 0;
    won.Push(GetPrizes(player, mine.layer)[++mine.grid]);
  }
  Give(player, won);
  player.Send(kThrown, value, mine.points);
}

void TellCounts(Player& player) {
  Lot<UShort> counts;
  for (const Value& prize : GetPrizes(player, player.Get<RichMan>().layer))
    counts.Push(UShort(std::min<int64_t>(prize["count"].Int(), 0xffff)));
  player.Send(kCounts, counts);
}

const Answers answers = Answers()
                            .Day(&BeginDay)
                            .On(kThrow, &Throw)
                            .On(kAskCounts, &TellCounts)
                            .On(kReached,
                                [](Player& player, int layer, int grid) {
                                  for (Player* one : People::InGame(player))
                                    Notice(*one, player.name + "在大富翁第" + std::to_string(layer) +
                                                     "层到达了第" + std::to_string(grid) + "格");
                                })
                            .Paid([](Player& player, int money, int) {
                              RichMan& mine = player.Get<RichMan>();
                              // What is too little for a point is kept: after 7 left over, a
                              // payment of 25 makes 32, which brings 3 points and leaves 2.
                              mine.paid += money;
                              player.Send(kPoints, mine.points += mine.paid / kMoney);
                              mine.paid %= kMoney;
                            });

}  // namespace
