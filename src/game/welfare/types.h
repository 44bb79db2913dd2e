// Rules of the welfare hall, for the client and the local server.
#pragma once
#include "core/common_const.h"
#include "core/require.h"

// The tier of nobility that gets the award of this calendar day twice; 0: none
inline int GetDoublingTier(const Value& day) { return day["nId"].Int() == 1 ? int(day["nValue"].Int()) : 0; }

// What finding back missed activities costs and gives.
namespace FoundBack {
enum Kind { Gold = 1, Diamond };  // what the player pays with

inline Value GetBand(const Value& activity, int level) {  // nil: there is nothing for that level
  for (const Value& band : activity["allAwards"])
    if (level >= band["leveList"][1].Int() && level <= band["leveList"][2].Int()) return band;
  return {};
}
inline Value GetPrice(const Value& band, int kind, int times = 1) {
  return {{"type", kind == Gold ? tagAwardType::qatBindGold : tagAwardType::qatBindZS},
          {"count", band[kind == Gold ? "needYb" : "needZx"].Int() * times}};
}
// `award`: what the activity itself would have given
inline int64_t GetCount(const Value& award, int kind) {
  return award["count"].Int() * Cfg("FindResourceCfg")[kind == Gold ? "nRate" : "nZsRate"].Int() / 100;
}
}  // namespace FoundBack
