#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi

namespace Boss {
// Boss fields, by their number in messages about the player's flags.
enum Kind : int {
  Vip = 2,
  Circle = 3,
  ShengYu = 4,
  Beauty = 5,
  Combine = 6,
  Samsara = 7,
  ZZQL = 8,
  ZZBH = 9,
  ZZZQ = 10,
  Totem = 11
};
// For these, one message has the flags of all layers.
inline bool HasAllLayers(int kind) { return kind == Circle || kind == Beauty || kind == ShengYu; }
inline Port<void(int kind, int boss, int layer, bool on)> SendSetRemind{"BossCC.SendSetRemind"};

// A notice beside the middle of the screen: a boss has appeared, and a button leads to it.
struct Notice {
  int monster = 0;   // monster id
  std::string desc;  // a line below its name
  Fn<void()> go;
  Fn<bool()> is_over;  // optional: the boss is dead; closes the notice
};
inline Port<void(const Notice& boss)> ShowRemindView{"BossCtrl.ShowRemindView"};

// {entityid, name, modelid, level}; for an unknown monster the first row.
inline Port<Value(int monster_id)> GetMosterCfg{"BossCC.GetMosterCfg"};
// Price and awards of digging at a corpse.
inline Port<Value(int dig_id)> GetMosterDigCfg{"BossCC.GetMosterDigCfg"};
inline Port<double(int monster_id)> GetMosterModelScale{"BossCC.GetMosterModelScale"};
// Walks to a boss in the current scene; 0: the nearest one. False: it isn't there.
inline Port<bool(int monster_id)> GoToWildBoss{"MainuiWildTarget.GoTo"};
// Chooses the scene with which the page of the wilds opens next, by its number among all.
inline Port<void(int grade)> WildBossSelect{"BossCtrl.WildBossSelect"};
}  // namespace Boss
