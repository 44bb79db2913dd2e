// Named colours: as the engine's colour, and as the six digits that rich texts hold.
#pragma once
#include <string_view>

#include "engine/base/geometry.h"

namespace COLOR3B {
constexpr Color3B GREEN{72, 235, 0}, RED{238, 18, 18};
}  // namespace COLOR3B

namespace COLORSTR {
constexpr std::string_view GREEN = "48eb00", RED = "ee1212", GRAY = "716e69";
}  // namespace COLORSTR
