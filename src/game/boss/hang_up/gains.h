// What hanging up has brought, as its windows show it: labKill1 to labKill5, labBack1 and labBack2.
#pragma once
#include <array>

#include "feature.h"
#include "ui/panel.h"

struct HangUpGains {
  enum Column { Coin, Gold, Exp, Office, Other, kColumns };
  std::array<int64_t, kColumns> kills{};
  int64_t back_gold = 0, back_exp = 0;  // of equipment that was recycled

  static HangUpGains Of(const Value& kills,
                        const Value& recycled);  // lists in this order; of the latter gold and experience
  static Column ColumnOf(const Value& award);
  void Show(const Panel& panel) const;
};
