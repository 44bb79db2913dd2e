/*
 * Sells rows of goods to a player up to a number of purchases per row and period. TellAll sends
 * what is left of all rows and starts a new count when the period has changed; Sell checks,
 * charges and rewards one purchase. Both share the player's Goods, found by the ids of the
 * purchase command, so lines with different commands count separately.
 */
#include "realm/exchange_line.h"

#include "core/list.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct Goods {
  uint32_t muted = 0;
  double begun = 0;
  List<int> bought;
};
struct AllGoods {
  std::map<std::pair<int, int>, Goods> all;  // by system and command of the purchase
};
// An ExchangeLine with its commands.
template <class Left>
struct Line : ExchangeLine::Config {
  ExchangeCommands<Left> commands;

  Goods& Get(Player& player) const {
    return player.Get<AllGoods>().all[{commands.buy.sys_id, commands.buy.cmd_id}];
  }
  int CountLeft(Player& player, int row) const {
    return int(rows(player)[row]["nTimes"].Int()) - Get(player).bought[row];
  }

  void TellAll(Player& player) const {
    Goods& goods = Get(player);
    const double now = begins ? begins(player) : player.Get<ServerCalendar>().Today();
    // Stores the current start and compares the old one: another day or event start empties the
    // purchases, while the muted rows stay.
    if (std::exchange(goods.begun, now) != now) goods.bought.Clear();
    List<int> left;
    for (int row = 1; row <= int(rows(player).Count()); ++row) left.Push(CountLeft(player, row));
    player.Send(commands.all, goods.muted, left);
  }

  void Sell(Player& player, int row) const {
    const Value cfg = rows(player)[row], awards = cfg["awards"];
    List<int>& bought = Get(player).bought;
    if (!cfg || bought[row] >= cfg["nTimes"].Int()) return;
    // Sex 1 takes the second award; with a single award that entry is missing and the first one
    // serves.
    const Value own = awards[int(player.attrs[OBJ_ATTR::ACTOR_SEX]) + 1], award = own ? own : awards[1];
    // Room is checked before Pay, so a full bag costs the player nothing.
    if (!HasRoom(player, award) || !Pay(player, cfg["consume"][1])) return;
    bought.Set(row, bought[row] + 1);
    GiveReward(player, Value::List({award}));
    player.Send(commands.one, row, CountLeft(player, row));
  }

  // The handlers copy the whole line, because the object that Answer is called on is a temporary.
  void Answer() const {
    Answers()
        .Day([line = *this](Player& player) { line.TellAll(player); })
        .On(commands.mute,
            [line = *this](Player& player, int64_t muted) { line.Get(player).muted = uint32_t(muted); })
        .On(commands.buy, [line = *this](Player& player, int row) { line.Sell(player, row); });
  }
};

}  // namespace

template <class Left>
ExchangeLine::ExchangeLine(const ExchangeCommands<Left>& commands, const Config& config) {
  Line<Left>{config, commands}.Answer();
}
// The constructor template is defined only here, so each type of Left in use needs its own
// instantiation.
template ExchangeLine::ExchangeLine(const ExchangeCommands<Char>& commands, const Config& config);
template ExchangeLine::ExchangeLine(const ExchangeCommands<Int>& commands, const Config& config);
