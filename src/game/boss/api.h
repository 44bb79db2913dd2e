// What other features ask of bosses.
#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi

namespace BossBeauty {
inline Port<bool(int layer)> GetCanEnterLayer{"BossBeautyCC.GetCanEnterLayer"};
}
namespace BossVip {
inline Port<bool(int layer)> GetCanEnterLayer{"BossVipCC.GetCanEnterLayer"};
}

namespace Boss {
inline Port<Value(int monster_id)> GetMosterCfg{
    "BossCC.GetMosterCfg"};  // {entityid, name, modelid, level}; never nothing
inline Port<Value(int dig_id)> GetMosterDigCfg{
    "BossCC.GetMosterDigCfg"};  // what digging at a corpse costs and brings
inline Port<double(int monster_id)> GetMosterModelScale{"BossCC.GetMosterModelScale"};
inline Port<void(int grade)> WildBossSelect{"BossCtrl.WildBossSelect"};  // with which the page of the wilds opens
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
