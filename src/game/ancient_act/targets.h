// What the tables of the events with targets say, for client and local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"
#include "game/shen_wei/api.h"

namespace Targets {

inline Value GetAncient(int) { return Cfg("AncientCombinActivity"); }
inline Value GetGods(int merges) { return CombineRow(Cfg("ZhiZunShenZhuangCfg"), merges); }
inline Value GetArtifact(int) { return Cfg("ArtifactStandardCfg"); }

// The first and the last day of a phase.
inline Value GetDays(const Value& phase) { return phase["dayList"] ? phase["dayList"] : phase["openDay"]; }
// The phase to which a day belongs; nothing: none.
inline Value GetPhase(const Value& table, int day) {
  for (const auto& [name, phase] : table.Pairs()) {
    const Value days = GetDays(phase);
    if (days && days[1].Int() <= day && day <= days[2].Int()) return phase;
  }
  return {};
}
// {nId, and how far the role has to come}
inline Value GetList(const Value& phase) {
  return phase["allTarget"] ? phase["allTarget"] : phase["targetList"];
}
inline int64_t GetNeed(const Value& target) {
  return (target["nValue"] ? target["nValue"] : target["value"]).Int();
}

constexpr int kCircle =
    1;  // of the ancient equipment: rebirths. All others go by the goals of the merged server
// Of the artifact the quest of prestige that measures a target, by its kind; 0: the power of the role.
inline int GetQuest(int kind) {
  using enum ShenWeiQuest::Kind;
  constexpr int kQuests[] = {0, 0, Wing, Dragon, Tiger, Level, Bird, Turtle, Strength};
  return kind > 0 && kind < int(std::size(kQuests)) ? kQuests[kind] : 0;
}

}  // namespace Targets
