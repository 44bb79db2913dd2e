// Experience, levels, and the attributes that a level gives.
#include <algorithm>
#include <cmath>

#include "core/attribute_type.h"
#include "core/require.h"
#include "net/item_type.h"
#include "realm/forge.h"
#include "realm/strength.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// The attributes of the role's own level, with the attack of its profession only.
void TellLevelGains(Player& player) {
  using namespace GAME_ATTRIBUTE_TYPE;
  // Indexed by profession minus 1; the clamp below lets a role without a profession count as 1.
  constexpr int kAttacks[] = {PHYSICAL_ATTACK_MIN_ADD, MAGIC_ATTACK_MIN_ADD, WIZARD_ATTACK_MIN_ADD};
  const Strength own = GetRoleStrength(int(player.attrs[CREATURE_LEVEL]));
  Value gains = Value::List({{{"type", MAX_HP_ADD}, {"value", own.hp}}});
  // `type` is the minimum's attribute and `type + 2` its maximum. `least` is a share: with most 55
  // and least 0.5 it pushes 27 and 55.
  auto add = [&](int type, double most, double least) {
    gains.Push({{"type", type}, {"value", std::floor(most * least)}});
    gains.Push({{"type", type + 2}, {"value", most}});
  };
  add(kAttacks[std::clamp(int(player.attrs[ACTOR_PROF]) % 10, 1, 3) - 1], own.attack, kLeastAttack);
  add(PHYSICAL_DEFENCE_MIN_ADD, own.defence, kLeastDefence);
  add(MAGIC_DEFENCE_MIN_ADD, own.defence, kLeastDefence);
  SetLineAttrs(player, "Level", gains);
}

const Answers levels = Answers().Enter(&TellLevelGains);

}  // namespace

// Row level + 1 holds what a level needs. Past the end the last row serves: of 200 rows, level 10
// reads row 11 and level 200 row 200.
double GetMaxExp(int level) {
  const Value table = Cfg("LevelUpExp");
  return table[std::min(level + 1, int(table.Count()))].Num();
}

// Scales an amount meant for level 100 by what the role's own level needs; lower levels get
// `usual` unchanged.
int GetExpShare(Player& player, int usual) {
  constexpr int kUsualLevel = 100;
  const int level = std::max(int(player.attrs[CREATURE_LEVEL]), kUsualLevel);
  return int(usual * GetMaxExp(level) / GetMaxExp(kUsualLevel));
}

void AddExp(Player& player, int64_t exp) { Give(player, {{"type", tagAwardType::qatExp}, {"count", exp}}); }

void SetLevel(Player& player, int level) {
  player.SetAttr(ACTOR_MAX_EXP_L, GetMaxExp(level));
  player.SetAttr(CREATURE_LEVEL, level);
  player.SetAttr(ACTOR_REAL_LEVEL, level);
  TellLevelGains(player);
}

// Pay takes the experience for one level and ends the loop when there is too little. SetLevel
// stores the next level's need, which the next round reads, so one large gain can raise several
// levels.
void LevelUp(Player& player) {
  const int top = int(Cfg("LevelUpExp").Count());
  while (player.attrs[CREATURE_LEVEL] < top &&
         Pay(player, {{"type", tagAwardType::qatExp}, {"count", int64_t(player.attrs[ACTOR_MAX_EXP_L])}})) {
    const int level = int(player.attrs[CREATURE_LEVEL]) + 1;
    SetLevel(player, level);
    // After SetLevel, which passes on the new level's health.
    player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
    WorldEvents::TellDid(player, "level", 0, level);
  }
}
