// What other features ask of the welfare for all.
#pragma once
#include "core/port.h"

namespace AllWelfare {
// What a surprise box may hold, by the lucky value that it takes: {awards} each; nothing: there is none.
inline Port<Value()> GetAllAwards{"AllWelfareSurpriseCC.GetAllAwards"};
}  // namespace AllWelfare
