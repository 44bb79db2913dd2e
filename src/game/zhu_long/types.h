// Dragon casting, for the client and the local server.
#pragma once

namespace DragonCasting {
constexpr int kParts = 7, kPlaces = 6, kGroups = 2;  // kPlaces: of each group in a part
}
