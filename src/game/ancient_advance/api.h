// What other features ask of refining of ancient equipment.
#pragma once
#include "core/port.h"

namespace AncientAdvance {
inline Port<bool()> IsAdvanceGodOpen{"AncientAdvanceCC.IsAdvanceGodOpen"};
inline Port<bool()> IsAdvanceTLOpen{"AncientAdvanceCC.IsAdvanceTLOpen"};
}  // namespace AncientAdvance

// The same of supreme equipment.
namespace SupremeAdvance {
inline Port<bool()> IsAdvanceOpen{"SupremeAdvanceCC.IsAdvanceOpen"};
}  // namespace SupremeAdvance
