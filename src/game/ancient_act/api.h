// Whether the prize of each event with targets was claimed.
#pragma once
#include "core/port.h"

namespace AncientAct {
inline Port<bool()> IsDone{"AncientActCC.IsDone"};
}  // namespace AncientAct
namespace GodEquipAct {
inline Port<bool()> IsDone{"GodEquipActCC.IsDone"};
}  // namespace GodEquipAct
namespace Artifact {
inline Port<bool()> IsDone{"ArtifactCC.IsDone"};
}  // namespace Artifact
