// Kinds and gifts count from 1.
#pragma once
#include "core/port.h"

namespace PetGift {
inline Port<bool()> CheckGiftDone{"PetGiftCC.CheckGiftDone"};  // all are bought, and the award was taken
inline Port<bool(int kind)> HasActive{"PetGiftCC.HasActive"}, HasBoughtAll{"PetGiftCC.HasBoughtAll"};
inline Port<double(int kind)> GetAddPercent{"PetGiftCC.GetAddPercent"};  // from the bought gifts
}  // namespace PetGift
