// The gains of hanging up, as shown in labKill1 to labKill5, labBack1 and labBack2.
#pragma once
#include <array>

#include "feature.h"
#include "ui/panel.h"

struct HangUpGains {
  enum Column { Coin, Gold, Exp, Office, Other, kColumns };
  std::array<int64_t, kColumns> kills{};
  int64_t back_gold = 0, back_exp = 0;  // from recycled equipment

  // Lists in the order of Column; `recycled` only has gold and experience.
  static HangUpGains Of(const Value& kills, const Value& recycled);
  static Column ColumnOf(const Value& award);
  void Show(const Panel& panel) const;
};
