#include <random>

#include "core/require.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"

namespace {

constexpr int kBoard = 1, kMoney = 10;  // so much money is worth a point
constexpr int kEvent = SysActivityType::RichMan, kWeek = 7;

// Each week has a board of its own.
int GetDay(const ServerCalendar& now) { return (now.GetOpenDays() - 1) % kWeek + 1; }
const TimedEvent week{kEvent, kWeek, &GetDay};

struct RichMan : Claims {
  int layer = 1, grid = 0;
  int64_t points = 0;
  double last_day = 0;  // that has brought points
  std::mt19937 random{1};
};

Value GetBoard() { return Cfg("JewelPavilionConfig"); }
Value GetPrizes(Player& player, int layer) {
  const Value row = CombineRow(player, GetBoard()["allActivity"])["actList"][kBoard];
  return row[layer == GetBoard()["maxLayer"].Int() ? "tenAwards" : "oneAwards"];
}

void TellBoard(Player& player) {
  const RichMan& mine = player.Get<RichMan>();
  const ServerCalendar& calendar = player.Get<ServerCalendar>();
  const double now = calendar.Now(),
               ends = TimeUtil::NowDayTimeEnd(now) + (kWeek - GetDay(calendar)) * 86400.;
  player.Send(201, UChar(1));
  player.Send(23, UChar(kBoard), UInt(ends - now), UChar(mine.layer), UChar(mine.grid), UInt(mine.points));
}

void BeginDay(Player& player) {
  RichMan& mine = player.Get<RichMan>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.last_day)) mine.points += GetBoard()["points"].Int();
  if (mine.BeginEvent(player, kEvent)) mine.layer = 1, mine.grid = 0;
  TellBoard(player);
}

// All cells that the role passes are its own.
void Throw(Player& player, MsgReader&) {
  RichMan& mine = player.Get<RichMan>();
  const int last = int(GetBoard()["maxGird"].Int()), top = int(GetBoard()["maxLayer"].Int());
  if (mine.points <= 0 || (mine.layer == top && mine.grid == last)) return;
  const int value = int(mine.random() % 6) + 1;
  --mine.points;
  Value won = Value::NewTable();
  for (int step = 0; step < value && !(mine.layer == top && mine.grid == last); ++step) {
    if (mine.grid == last) ++mine.layer, mine.grid = 0;
    won.Push(GetPrizes(player, mine.layer)[++mine.grid]);
  }
  Give(player, won);
  player.Send(24, UChar(value), UInt(mine.points));
}

void TellCounts(Player& player, MsgReader&) {
  Body counts;
  const Value prizes = GetPrizes(player, player.Get<RichMan>().layer);
  for (const Value& prize : prizes) counts.Add(UShort(std::min<int64_t>(prize["count"].Int(), 0xffff)));
  player.Send(77, UChar(prizes.Count()), counts);
}

const Answers answers =
    Answers(ProtocolIDConst::Misc).Day(&BeginDay).On(24, &Throw).Paid([](Player& player, int money, int) {
      RichMan& mine = player.Get<RichMan>();
      player.Send(25, UInt(mine.points += money / kMoney));
    });
const Answers counts =
    Answers(ProtocolIDConst::Misc2).On(74, &TellCounts).On(73, [](Player& player, MsgReader& in) {
      const int layer = in.UChar(), grid = in.UChar();
      Notice(player,
             player.name + "在大富翁第" + std::to_string(layer) + "层到达了第" + std::to_string(grid) + "格");
    });

}  // namespace
