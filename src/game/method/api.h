// What other features ask of methods, the books that roles and mounts learn from.
#pragma once
#include "core/port.h"

struct ItemCfg;

namespace Method {
inline Port<bool(const std::shared_ptr<const ItemCfg>& cfg)> GetIsZZ{
    "MethodCC.GetIsZZ"};  // of the supreme tier
// How far the player has come with the method of that item type and place.
inline Port<int(int item_type, int pos)> GetMyLevelByPos{"MethodCtrl.GetMyLevelByPos"};
// By which the attributes of wings are more: 0.1 is a tenth.
inline Port<double()> GetWingAddRate{"MethodWingCC.GetWingAddRate"};
}  // namespace Method
