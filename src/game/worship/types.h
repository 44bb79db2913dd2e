// Where the lord of the city is worshipped, for the client and the local server.
#pragma once
#include "core/require.h"

// From day nDay on worship is in the city that all servers share.
inline bool IsWorshipElsewhere(int open_days) { return open_days >= Cfg("WorshipCfg")["nDay"].Int(); }
// The maximum of the points that worship gives: there those of the saint area, in town those of the god domain.
inline int64_t GetMostWorshipPoints(bool elsewhere) {
  return (elsewhere ? Cfg("SaintAreaCfg")["maxCount"] : Cfg("GodDomainCfg")["maxPower"]).Int();
}
