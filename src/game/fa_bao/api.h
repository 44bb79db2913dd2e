// What other features ask of magic treasures.
#pragma once
#include "core/port.h"

namespace FaBao {
inline Port<bool(int item_id)> CheckIsCostItem{"FaBaoCtrl.CheckIsCostItem"};
inline Port<void()> CheckAll{"FaBaoCtrl.CheckAll"};  // their reminders
}  // namespace FaBao
