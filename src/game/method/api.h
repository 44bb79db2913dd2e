// Methods are books that wings and mounts learn from.
#pragma once
#include "core/port.h"

struct ItemCfg;

namespace Method {
// True for the last grade.
inline Port<bool(const std::shared_ptr<const ItemCfg>& cfg)> GetIsZZ{"MethodCC.GetIsZZ"};
// Level of the worn method of that item type and place; 0: none of the last grade.
inline Port<int(int item_type, int pos)> GetMyLevelByPos{"MethodCtrl.GetMyLevelByPos"};
// Bonus on the attributes of wings: 0.1 is 10%.
inline Port<double()> GetWingAddRate{"MethodWingCC.GetWingAddRate"};
}  // namespace Method
