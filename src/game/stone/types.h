// Where gems are set, for the client and the local server.
#pragma once

namespace GemPlaces {
constexpr int kSlots = 10, kPlaces = 5;  // kPlaces: of each slot
}
