// Whether the role wears a piece that can be refined.
#pragma once
#include "core/port.h"

namespace AncientAdvance {
inline Port<bool()> IsAdvanceGodOpen{"AncientAdvanceCC.IsAdvanceGodOpen"};
inline Port<bool()> IsAdvanceTLOpen{"AncientAdvanceCC.IsAdvanceTLOpen"};
}  // namespace AncientAdvance

// The same for supreme equipment.
namespace SupremeAdvance {
inline Port<bool()> IsAdvanceOpen{"SupremeAdvanceCC.IsAdvanceOpen"};
}  // namespace SupremeAdvance
