// What other features ask of flying swords.
#pragma once
#include "core/port.h"

namespace Sword {
inline Port<bool(int slot)> GetIsActive{"SwordCC.GetIsActive"};
inline Port<std::string(int slot, int suit, int level)> GetShowName{"SwordCC.GetShowName"};
enum class Remind { Active = 1, Up, Unlock, Dress, Mix };
inline Port<int(int item_id)> IsUpItem{"SwordCC.IsUpItem"};  // the slot that it upgrades, or 0
inline Port<bool(int item_id)> IsMixItem{"SwordCC.IsMixItem"};
inline Port<void(int slot, Remind kind)> CheckCheck{"SwordCtrl.CheckCheck"};  // slot 0: of all
}  // namespace Sword
