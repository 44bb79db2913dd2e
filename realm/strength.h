// The strength of roles, monsters, bosses and medicine at the local server: change it here to balance fights. Targets for a role with the
// equipment of the story, against an enemy of its own level:
//
//   - a common monster lasts two or three seconds, and never kills the role;
//   - a boss lasts half a minute, and rages below half of its HP. Players who step back then always win; those who stay lose one fight in
//     four with potions, and nearly all without. After a defeat the boss keeps its wounds and doesn't rage again.
//
// Equipment adds to this by the tables of each feature. The power of an attribute is only defined by the table EquipValuation.
#pragma once
#include "realm/world.h"

struct Strength {
  double hp = 0, attack = 0, defence = 0;
  double exp = 0;  // for killing it
};

Strength GetRoleStrength(int level);                       // without equipment; maximum attack and defence
constexpr double kLeastAttack = 0.7, kLeastDefence = 0.6;  // minimum, as a share of these

Strength GetMonsterStrength(int level);
Strength GetBossStrength(int level);
// Factor on the experience of a kill: no level takes more than twelve common monsters that have at least two thirds of it.
double GetExpFactor(int role_level, int monster_level);
// A boss of a tower, as strong as one of that level. It keeps no wounds.
Creature MakeGuard(Player& player, int kind, Tile at, int level);

struct Rage {
  double lasts = 6.5, warns = 2;  // seconds of rage, and from the warning to the first attack
  double pause = 1.2;             // seconds between attacks
  double stronger = 20;           // factor for each attack: usual roles are hurt up to the limit
  // Limit for the damage of an attack, in percent of the role's HP: a random value between these for each rage.
  double least = 19, most = 30;
};
constexpr Rage kRage;

// The made-up opponent of a duel, a match for a role of any strength: duels last until the end, and some are lost.
struct Rival {
  double more = 2000;  // more damage, in percent: usual roles are hurt up to the limit
  // Limit for the damage of its attacks, in percent of the role's HP: a random value between these for each duel.
  double least = 10, most = 16;
  // Damage of an attack against it, in percent of its HP: also roles with little power have a chance.
  double takes_least = 2, takes = 3;
};
constexpr Rival kRival;

struct Wounds {                // player.Get<Wounds>()
  std::map<int, double> left;  // HP of bosses that have defeated the role, by monster id, until their death
};

struct Heals {  // percent of the maximum HP
  double potion = 15, good_potion = 18, medicine = 25;
};
constexpr Heals kHeals;
