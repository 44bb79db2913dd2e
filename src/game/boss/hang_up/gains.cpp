/*
 * Turns the awards of hanging up into fixed columns of numbers and writes them to the labels of a
 * panel.
 */
#include "game/boss/hang_up/gains.h"

HangUpGains HangUpGains::Of(const Value& kills, const Value& recycled) {
  HangUpGains gains{.back_gold = recycled[1].Int(), .back_exp = recycled[2].Int()};
  // Value lists count from 1 and the array from 0, hence i + 1.
  for (int i = 0; i < kColumns; ++i) gains.kills[size_t(i)] = kills[i + 1].Int();
  return gains;
}

HangUpGains::Column HangUpGains::ColumnOf(const Value& award) {
  using namespace tagAwardType;
  // Bound and unbound money share a column. What is neither money nor experience is told apart by
  // its id.
  switch (award["type"].Int()) {
    case qatCoin:
    case qatBindCoin: return Coin;
    case qatGold:
    case qatBindGold: return Gold;
    case qatExp: return Exp;
    default: return award["id"] == Cfg("CLIENT_GAME_GLOBAL_CFG")["guan_zhi_ling"] ? Office : Other;
  }
}

void HangUpGains::Show(const Panel& panel) const {
  for (int i = 0; i < kColumns; ++i)
    panel.N({"labKill", i + 1}).SetText(GlobalFunc::ConverMoney(kills[size_t(i)]));
  panel.N("labBack1").SetText(GlobalFunc::ConverMoney(back_gold));
  panel.N("labBack2").SetText(GlobalFunc::ConverMoney(back_exp));
}
