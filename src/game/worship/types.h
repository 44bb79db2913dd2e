// Where the lord of the city is worshipped, for the client and the local server.
#pragma once
#include "core/require.h"

inline bool IsWorshipElsewhere(int open_days) {  // on a server that several share
  return open_days >= Cfg("WorshipCfg")["nDay"].Int();
}
// Points that the role can have: those for bosses there, or else stamina.
inline int64_t GetMostWorshipPoints(bool elsewhere) {
  return (elsewhere ? Cfg("SaintAreaCfg")["maxCount"] : Cfg("GodDomainCfg")["maxPower"]).Int();
}
