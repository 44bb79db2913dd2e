// How strong roles, monsters and bosses are at the local server, and how much medicine helps: whoever changes how long a fight
// lasts, or who wins it, does it here. Meant for a role that wears and raises what the story gives, against one of its own level:
//
//   - a common monster lives for two or three seconds, and nobody dies of it;
//   - a boss lives for half a minute. Once half of its life is gone it rages: who steps back then always wins, who only looks on and
//     drinks by himself loses one fight in four, and who doesn't drink nearly all. Whoever was beaten finds it as wounded as he left
//     it, and it rages no more: nobody is stuck.
//
// What one wears and raises comes on top of a role's own strength, by the tables of each feature. What an attribute is worth in
// power is the column `unit` of GameAttribute, and nothing else counts there.
#pragma once
#include "realm/world.h"

struct Strength {
  double hp = 0, attack = 0, defence = 0;
  double exp = 0;  // that its fall teaches
};

Strength GetRoleStrength(int level);  // of its own; its attack and defence are the highest ones
constexpr double kLeastAttack = 0.7, kLeastDefence = 0.6;  // of those

Strength GetMonsterStrength(int level);
Strength GetBossStrength(int level);
// Of a tower: a boss who is worth that level, and whole again whenever it is fought.
Creature MakeGuard(Player& player, int kind, Tile at, int level);

struct Rage {
  double lasts = 8, warns = 2;  // seconds, and before its first blow in them
  double stronger = 6.5;        // times, each blow
  // Of the whole life of a role a blow takes about so much at most, in percent: each time it rages another share between these.
  double least = 16, most = 30;
};
constexpr Rage kRage;

struct Wounds {                // player.Get<Wounds>()
  std::map<int, double> left;  // of the life of bosses who have gone home, by kind, until they fall
};

struct Heals {  // percent of the whole life
  double potion = 15, good_potion = 30, medicine = 25;
};
constexpr Heals kHeals;
