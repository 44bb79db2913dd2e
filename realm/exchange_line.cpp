#include "realm/exchange_line.h"

#include "core/list.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct Goods {
  uint32_t muted = 0;
  double begun = 0;
  List<int> had;
};
struct AllGoods {
  std::map<std::pair<int, int>, Goods> all;  // by the system and the command that buys them
};
Goods& Get(Player& player, const ExchangeLine::Config& line) {
  return player.Get<AllGoods>().all[{line.sys_id, line.buy}];
}

Body GetLeft(Player& player, const ExchangeLine::Config& line, int row) {
  const int left = int(line.rows(player)[row]["nTimes"].Int()) - Get(player, line).had[row];
  return line.has_long_counts ? Body(Int(left)) : Body(Char(left));
}

void TellAll(Player& player, const ExchangeLine::Config& line) {
  Goods& goods = Get(player, line);
  const double begins = line.begins ? line.begins(player) : player.Get<ServerCalendar>().Today();
  if (std::exchange(goods.begun, begins) != begins) goods.had.Clear();
  const int count = int(line.rows(player).Count());
  Body all{Int(int(goods.muted)), Char(count)};
  for (int row = 1; row <= count; ++row) all.Add(GetLeft(player, line, row));
  player.Send(line.info, all);
}

void Sell(Player& player, const ExchangeLine::Config& line, int row) {
  const Value cfg = line.rows(player)[row], awards = cfg["awards"];
  List<int>& had = Get(player, line).had;
  if (!cfg || had[row] >= cfg["nTimes"].Int()) return;
  const Value own = awards[int(player.attrs[OBJ_ATTR::ACTOR_SEX]) + 1], award = own ? own : awards[1];
  if (!HasRoom(player, award) || !Pay(player, cfg["consume"])) return;
  had.Set(row, had[row] + 1);
  GiveReward(player, Value::List({award}));
  player.Send(line.one, Char(row), GetLeft(player, line, row));
}

}  // namespace

ExchangeLine::ExchangeLine(const Config& line) {
  Answers(line.sys_id)
      .Day([line](Player& player) { TellAll(player, line); })
      .On(line.mute, [line](Player& player, MsgReader& in) { Get(player, line).muted = uint32_t(in.Int()); })
      .On(line.buy, [line](Player& player, MsgReader& in) { Sell(player, line, in.Char()); });
}
