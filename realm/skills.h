// What a role has learnt at the server, and what its skills do there.
//
//   const Value strike = Cast(player, request.skill_id);
//   if (strike) Hurt(player, monster, attack * strike["power"].Num() / 100);
#pragma once
#include <map>
#include <vector>

#include "core/value.h"
#include "realm/answers.h"

struct Skills {
  struct Skill {
    int level = 1;
    int64_t exp = 0;
    std::vector<bool> attrs;  // the extra attributes that are active
    double cools = 0;         // seconds left
  };
  std::map<int, Skill> all;  // by id
  double cools = 0;          // after any of them
};

// Takes the MP, starts the cool-downs, and the role learns from it. Nothing: it can't cast the skill now. The answer is the row
// of its level:
//
//   power       percent of the role's attack, at the target and `area` tiles around it; of combos with all their strikes
//   spellConds  {cond, value}: 13 is the reach in tiles, 35 that in a straight line
//   push        tiles by which whoever is hit goes back
//   lasts       seconds; with `area` or a target the power is that of each second
//   does        something else: "shield" takes so many percent off the damage, "heal" gives back percent of the HP, "summon"
//               brings a beast that fights with percent of its master's attack
Value Cast(Player& player, int skill);

// What comes to the role's help by itself, as the skill of a whole set: with a blow that the role gives, or, when it guards, with
// one that it takes.
struct Aid {
  double rate = 100;                      // percent of the blows
  double harms = 0;                       // percent by which a blow does more
  double wounds = 0;                      // further points of damage
  double absorbs = 0;                     // points that it keeps off in all
  double heals = 0;                       // percent of the role's HP
  double below = 100;                     // only with so many percent of its HP left
  double lasts = 0;                       // seconds for which it stays
  double pause = 0;                       // seconds until it can come again
  double stays = 0, rests = 0, left = 0;  // of the last time: seconds, seconds, points

  bool Guards() const { return absorbs > 0 || heals > 0; }
};
struct Aids {
  std::map<std::string, Aid> by_name;
};
void Helps(Player& player, const std::string& name,
           const Aid& aid);  // from now on; in a fight it goes on as it was
