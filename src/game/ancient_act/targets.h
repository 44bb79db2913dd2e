// Reads the tables of the events with targets, for client and local server.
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
// The phase to which a day belongs; nil: none.
inline Value GetPhase(const Value& table, int day) {
  for (const auto& [name, phase] : table.Pairs()) {
    const Value days = GetDays(phase);
    if (days && days[1].Int() <= day && day <= days[2].Int()) return phase;
  }
  return {};
}
// The phase's targets: {nId, nValue or value}.
inline Value GetList(const Value& phase) {
  return phase["allTarget"] ? phase["allTarget"] : phase["targetList"];
}
inline int64_t GetNeed(const Value& target) {
  return (target["nValue"] ? target["nValue"] : target["value"]).Int();
}

// The target of the ancient equipment that counts rebirths. All others are goals of the merged server.
constexpr int kCircle = 1;
// The target of the artifact that counts the role's power. Prestige quests measure the others, by their kind; 0: none does.
constexpr int kPower = 1;
inline int GetQuest(int kind) {
  using enum ShenWeiQuest::Kind;
  constexpr int kQuests[] = {0, 0, Wing, Dragon, Tiger, Level, Bird, Turtle, Strength};
  return kind > 0 && kind < int(std::size(kQuests)) ? kQuests[kind] : 0;
}

}  // namespace Targets
