// What other features ask of bosses.
#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi

namespace Boss {
// Fields of bosses by what the server calls them, for the player's flags.
enum Kind : int { Vip = 2, Circle, ShengYu, Beauty, Combine, Samsara, ZZQL, ZZBH, ZZZQ, Totem };
inline Port<void(int kind, int boss, int layer, bool on)> SendSetRemind{"BossCC.SendSetRemind"};

// Beside the middle of the screen, for a while: a boss is there, and a button leads to it.
struct Comes {
  int monster = 0;   // its kind
  std::string desc;  // a line below its name
  Fn<void()> go;
};
inline Port<void(const Comes& boss)> ShowRemindView{"BossCtrl.ShowRemindView"};

inline Port<Value(int monster_id)> GetMosterCfg{
    "BossCC.GetMosterCfg"};  // {entityid, name, modelid, level}; never nothing
inline Port<Value(int dig_id)> GetMosterDigCfg{
    "BossCC.GetMosterDigCfg"};  // what digging at a corpse costs and brings
inline Port<double(int monster_id)> GetMosterModelScale{"BossCC.GetMosterModelScale"};
inline Port<void(int grade)> WildBossSelect{
    "BossCtrl.WildBossSelect"};  // with which the page of the wilds opens
}  // namespace Boss

// The god domain; its bosses are called back as those of the eternal field, as often as one pays.
namespace GodEquipDominion2 {
inline Port<Value()> GetReviveConsume{"GodEquipDominion2CC.GetReviveConsume"};
inline Port<double(int boss_id)> GetBossTimeByBossId{"GodEquipDominion2CC.GetBossTimeByBossId"};
inline Port<void(int boss_id)> SendReviveBoss{"GodEquipDominion2CC.SendReviveBoss"};
}  // namespace GodEquipDominion2

namespace GoldTemple {
inline Port<bool(int scene_id)> IsToGoldTempleScene{
    "GoldTempleCC.IsToGoldTempleScene"};  // the layer entered last
}
namespace AncientJD {
inline Port<bool(int scene_id)> CheckInScene{"AncientJDCC.CheckInScene"};  // the forbidden area
}
