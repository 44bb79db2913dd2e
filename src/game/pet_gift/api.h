// What other features ask of the gifts of pets.
#pragma once
#include "core/port.h"

namespace PetGift {
inline Port<bool()> CheckGiftDone{"PetGiftCC.CheckGiftDone"};
}  // namespace PetGift
