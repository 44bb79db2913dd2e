// What other features ask of promotion bubbles.
#pragma once
#include "core/port.h"

class Node;

namespace Ad {
enum Type { Type5 = 5, Type38 = 38, Type39 };

inline Port<void()> ShowAdChargeFirst{"AdCtrl.ShowAdChargeFirst"};
inline Port<void()> ShowAdPet{"AdCtrl.ShowAdPet"};
inline Port<void()> ShowAdNobility{"AdCtrl.ShowAdNobility"};
inline Port<void()> ShowAdBagFull{"AdCtrl.ShowAdBagFull"};
inline Port<void(Type type)> CloseAdByType{"AdCtrl.CloseAdByType"};
// A bubble that points at the node, with the text of its type; it goes with the node.
inline Port<void(Type type, const Node& target, bool show)> PointAt{"AdDescCom.Show"};
}  // namespace Ad
