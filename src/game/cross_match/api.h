// Whether the arenas between servers are open.
#pragma once
#include "core/port.h"

namespace CrossMatch {
inline Port<bool()> GetIsOpen1V1{"CrossMatchCC.GetIsOpen1V1"};
}  // namespace CrossMatch

namespace CrossMatch3V3 {
inline Port<bool()> isOpen{"CrossMatch3V3CC.isOpen"};
}  // namespace CrossMatch3V3

namespace Cross5V5 {
inline Port<bool()> GetIsOpen{"Cross5V5CC.GetIsOpen"};
}  // namespace Cross5V5
