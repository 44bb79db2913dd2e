// Badges that fly in and tell how much an attribute has grown. Those that start together stand below one
// another:
//
//   for (int i = 0; i < gains.size(); ++i) AttrFlyItemMgr::StartFly(gains[i], i + 1);
#pragma once
#include <string>

struct AttrFlyData {
  int id = 0;                  // of the attribute
  std::string res, doubleRes;  // its word, alone and with a range: the ends of the pictures' names
  double value = 0;
  double doubleValue = -1;  // the upper end of a range; below 0: it is none
  double rate = 1;          // other than 1: of what it is a share, shown in percent
};

namespace AttrFlyItemMgr {
void StartFly(const AttrFlyData& data, int index);
void ClearFlyingItem();  // takes away all that are under way
std::string GetText(const AttrFlyData& data);
}  // namespace AttrFlyItemMgr
