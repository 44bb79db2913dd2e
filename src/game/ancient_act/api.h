// What other features ask of the events with targets: of ancient equipment, of the equipment of gods, and of the artifact.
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
