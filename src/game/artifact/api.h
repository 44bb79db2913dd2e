// What other features ask of the artifact.
#pragma once
#include "core/port.h"

namespace Artifact {
inline Port<bool()> IsDone{"ArtifactCC.IsDone"};
}  // namespace Artifact
