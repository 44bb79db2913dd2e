// Levels of nobility count from 1; 0: none.
#pragma once
#include "core/port.h"

namespace Nobility {
inline Port<int()> GetLevel{"NobilityCC.GetLevel"};
inline Port<int()> GetLevelCheckTemp{"NobilityCC.GetLevelCheckTemp"};  // a trial counts
inline const Event<> EventLevel{"NobilityCC.EventLevel"};              // that level may have changed
inline Port<int()> GetMaxLevel{"NobilityCC.GetMaxLevel"};
inline Port<Value(int level)> GetCfg{"NobilityCC.GetCfg"};  // the row of NobilityCfg
inline Port<std::string(int level)> GetBaronName{"NobilityCC.GetBaronName"};
// Rewarded wins a day that the role's tier adds to the usual number. `kind` 1: over VIP bosses, 2: over temple bosses.
inline Port<int(int kind)> GetCurrRight{"NobilityCC.GetCurrRight"};
inline Port<bool()> CanActivAutoRecycle{"NobilityCC.CanActivAutoRecycle"};
}  // namespace Nobility

class Player;
int GetNobility(Player& player);  // at the local server; a trial counts
void TellNobilityTrial(Player& player, double seconds);
