#pragma once
#include "core/port.h"

namespace EquipGift {
inline Port<bool(int gift)> IsBuy{"EquipGiftCC.IsBuy"};  // the role has bought it
inline Port<bool()> IsBuyAny{"EquipGiftCC.IsBuyAny"};
inline const Event<> EventBought{"EquipGiftCC.EventBought"};
inline Port<void(int gift)> SetShowIndex{"EquipGiftCC.showIndex"};  // the gift with which its page opens
}  // namespace EquipGift
