// What other features ask of nobility. Levels count from 1; at 0 the role has none.
#pragma once
#include "core/port.h"

namespace Nobility {
inline Port<int()> GetLevel{"NobilityCC.GetLevel"};
inline Port<int()> GetLevelCheckTemp{"NobilityCC.GetLevelCheckTemp"};  // a trial counts
inline Port<int()> GetMaxLevel{"NobilityCC.GetMaxLevel"};
inline Port<bool()> IsRecommended{"NobilityCC.CanShowQuest"};  // to a role that has none of the higher ones
inline Port<Value(int level)> GetCfg{"NobilityCC.GetCfg"};     // the row of NobilityCfg
inline Port<std::string(int level)> GetBaronName{"NobilityCC.GetBaronName"};
inline Port<int(int kind)> GetCurrRight{
    "NobilityCC.GetCurrRight"};  // more awards: 1 of VIP, 2 of temple bosses
inline Port<bool()> CanActivAutoRecycle{"NobilityCC.CanActivAutoRecycle"};
}  // namespace Nobility

class Player;
int GetNobility(Player& player);  // at the local server; a trial counts
void TellNobilityTrial(Player& player, double seconds);
