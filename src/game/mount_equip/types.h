// Mount equipment, for the client and the local server. Each mount has six places; slots count on from mount
// to mount.
#pragma once
#include "core/require.h"

namespace MountEquip {
constexpr int kPlaces = 6;
inline int PlaceOf(int slot) { return (slot - 1) % kPlaces + 1; }
inline int MountOf(int slot) { return (slot - 1) / kPlaces + 1; }
inline int SlotOf(int mount, int place) { return (mount - 1) * kPlaces + place; }
inline Value GetCfg() { return Cfg("MountEquipCfg"); }
inline int CountSlots() { return int(Cfg("MountCfg").Count()) * kPlaces; }
}  // namespace MountEquip

class Player;
void TellSaddleGains(Player& player);
