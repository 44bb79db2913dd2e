// Zones of tiles: free, impassable, or safe from attacks.
#pragma once

enum : int { ZONE_TYPE_NONE, ZONE_TYPE_BLOCK, ZONE_TYPE_SAFE };

// Tiles behind tall things have ShadowDelta added to their zone.
namespace ZoneType {
constexpr int ShadowDelta = 100, ShadowBegin = 100;
}

constexpr bool IsBlockZone(int zone) { return zone % ZoneType::ShadowDelta == ZONE_TYPE_BLOCK; }
constexpr bool IsSafeZone(int zone) { return zone % ZoneType::ShadowDelta == ZONE_TYPE_SAFE; }
