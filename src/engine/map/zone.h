// What a tile of the map is to those who walk on it.
#pragma once

enum : int { ZONE_TYPE_NONE, ZONE_TYPE_BLOCK, ZONE_TYPE_SAFE };

// A tile behind something tall lies in its shadow: it has its zone plus ShadowDelta.
namespace ZoneType {
constexpr int ShadowDelta = 100, ShadowBegin = 100;
}

constexpr bool IsBlockZone(int zone) { return zone % ZoneType::ShadowDelta == ZONE_TYPE_BLOCK; }
constexpr bool IsSafeZone(int zone) { return zone % ZoneType::ShadowDelta == ZONE_TYPE_SAFE; }
