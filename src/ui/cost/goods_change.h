// Shops that replace their goods at a known time. The server knows goods only by their places, so a purchase that is on its way then would
// pay for what has come instead.
#pragma once
#include <cmath>

#include "core/language.h"
#include "ui/notice/sys_msg_ctrl.h"

// Whether the goods are replaced about now, in `seconds`. Then it tells the player to wait.
inline bool AreGoodsChanging(double seconds) {
  constexpr double kOnTheWay = 2.5;  // with both times rounded to seconds
  const bool are_changing = std::fabs(seconds) < kOnTheWay;
  if (are_changing) SysMsgCtrl::Instance->ErrorRemind(L("Common.RefreshSoon"));
  return are_changing;
}
