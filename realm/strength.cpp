#include "realm/strength.h"

#include <algorithm>
#include <cmath>

// Linear up to the usual level, and slower from there on: a share of the usual value for each level.
static double Grow(double first, double usual, int level) {
  constexpr double kUsualLevel = 100, kLater = 0.02;
  const double share = (level - 1) / (kUsualLevel - 1);
  return std::floor(share < 1 ? std::lerp(first, usual, share)
                              : usual * (1 + kLater * (level - kUsualLevel)));
}

Strength GetRoleStrength(int level) {
  return {Grow(2500, 10000, level), Grow(400, 1300, level), Grow(64, 320, level)};
}

Strength GetMonsterStrength(int level) {
  return {Grow(700, 11800, level), Grow(30, 1000, level), Grow(3, 300, level),
          Grow(1700, 1700, level) * level};
}

double GetExpFactor(int role_level, int monster_level) {
  constexpr double kMostKills = 12;
  if (monster_level * 3 < role_level * 2) return 1;
  return std::max(1., GetMaxExp(role_level) / kMostKills / GetMonsterStrength(monster_level).exp);
}

Strength GetBossStrength(int level) {
  constexpr double kLife = 12.5, kAttack = 3, kExp = 5;  // factors on a common monster
  const Strength common = GetMonsterStrength(level);
  return {common.hp * kLife, common.attack * kAttack, common.defence, common.exp * kExp};
}
