// Which rows of its tables the treasure hunt has now, for the client and the local server.
#pragma once
#include "core/require.h"

struct DreamTables {
  int open_days, merges, merged_days;  // of the server

  Value GetShown(int set) const {  // {items, midItems}: what can be drawn
    const Value days = Cfg("DreamConfig")["showItem"][set];
    for (const Value& row : days)
      if (row["combineDay"].Int() >= merged_days) return row;
    return days[1];
  }
  Value GetRebates() const {
    for (const Value& group : Cfg("DmkjRebateCfg")["combineBefore"]) {
      if (group["combinTimes"].Int() < merges) continue;
      for (const Value& day : group["dayLists"])  // only merged servers include day nDay itself
        if (merges ? merged_days <= day["nDay"].Int() : open_days < day["nDay"].Int())
          return day["awardLists"];
    }
    return {};
  }
  Value GetTreasures(int library) const {  // {awardLibs}
    constexpr int64_t kAlways = 99999;
    const Value libs = Cfg("DmTreasureCfg")["treasureLibs"], list = libs[library] ? libs[library] : libs[1];
    for (const Value& row : list) {
      const int64_t times = row["combinTimes"].Int();
      if (merges < times || (merges == times && merged_days <= row["combinDay"].Int(kAlways))) return row;
    }
    return list[1];
  }
  // A wheel is a row with its prizes in RotaryAwards.
  Value GetFirstWheel() const {
    const Value cfg = Cfg("DmkjRotaryCfg");
    return cfg["rotaryList"][open_days - cfg["openDay"].Int() + 1];
  }
  Value GetSecondWheel(int cycle) const {
    const Value wheels = Cfg("DmkjRotaryCfg")["cycleRotary"][cycle]["allRotary"];
    for (int64_t i = int64_t(wheels.Count()); i > 0; --i)
      if (wheels[i]["nCombinTimes"].Int() <= merges) return wheels[i];
    return {};
  }
};
