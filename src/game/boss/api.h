// What other features ask of bosses.
#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi

namespace Boss {
// Fields of bosses by what the server calls them, for the player's flags.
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
// One message has the flags of all their layers.
inline bool HasAllLayers(int kind) { return kind == Circle || kind == Beauty || kind == ShengYu; }
inline Port<void(int kind, int boss, int layer, bool on)> SendSetRemind{"BossCC.SendSetRemind"};

// Beside the middle of the screen, for a while: a boss is there, and a button leads to it.
struct Comes {
  int monster = 0;   // its kind
  std::string desc;  // a line below its name
  Fn<void()> go;
  Fn<bool()> has_fallen;  // optional: closes the notice
};
inline Port<void(const Comes& boss)> ShowRemindView{"BossCtrl.ShowRemindView"};

inline Port<Value(int monster_id)> GetMosterCfg{
    "BossCC.GetMosterCfg"};  // {entityid, name, modelid, level}; never nothing
inline Port<Value(int dig_id)> GetMosterDigCfg{
    "BossCC.GetMosterDigCfg"};  // what digging at a corpse costs and brings
inline Port<double(int monster_id)> GetMosterModelScale{"BossCC.GetMosterModelScale"};
// In the scene where the role is, 0 for the nearest one; false: it isn't there.
inline Port<bool(int monster_id)> GoToWildBoss{"MainuiWildTarget.GoTo"};
inline Port<void(int grade)> WildBossSelect{
    "BossCtrl.WildBossSelect"};  // with which the page of the wilds opens
}  // namespace Boss
