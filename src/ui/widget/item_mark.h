// A mark on an item's cell, such as "received": ShowMark(N("imgDone"), is_won). It is moved above the cells, which are above the pictures
// of the layout.
#pragma once
#include "ui/node.h"

inline void ShowMark(const Node& mark, bool shows) {
  constexpr int kOverCells = 100;
  mark.SetVisible(shows).SetLocalZOrder(kOverCells);
}
