#include <random>

#include "core/growth.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/people.h"

namespace {

constexpr int kBoard = 1, kMoney = 10;  // so much money is worth a point

struct RichMan {
  int layer = 1, grid = 0;
  int64_t points = 0;
  double day = 0;
  std::mt19937 random{1};
};

Value GetBoard() { return Cfg("JewelPavilionConfig"); }
Value GetPrizes(Player& player, int layer) {
  const Value row =
      CombineRow(GetBoard()["allActivity"], player.Get<ServerCalendar>().merges)["actList"][kBoard];
  return row[layer == GetBoard()["maxLayer"].Int() ? "tenAwards" : "oneAwards"];
}

void TellBoard(Player& player) {
  constexpr int kWeek = 7 * 86400;
  const RichMan& mine = player.Get<RichMan>();
  player.Send(201, UChar(1));
  player.Send(23, UChar(kBoard), UInt(kWeek), UChar(mine.layer), UChar(mine.grid), UInt(mine.points));
}

void BeginDay(Player& player) {
  RichMan& mine = player.Get<RichMan>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.points += GetBoard()["points"].Int();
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
