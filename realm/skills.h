// The skills of a role at the server, and their effects.
//
//   const Value strike = Cast(player, request.skill_id);
//   if (strike) Strike(player, monster, strike["power"].Num());
#pragma once
#include <map>
#include <vector>

#include "core/value.h"
#include "realm/answers.h"

struct Skills {
  struct Skill {
    int level = 1;
    int64_t exp = 0;
    std::vector<bool> attrs;  // which extra attributes are active
    double cooldown = 0;      // in seconds
  };
  std::map<int, Skill> all;  // by id
  double cooldown = 0;       // common
  bool knows_combo = false;  // learnt by quests, below its level
};

Value RowOf(const Skills& skills, int skill);  // row of its current level; nil: not learnt

// Casts a skill: takes the MP, starts the cooldowns and adds skill experience. Returns the row of its level, or nil if it can't be cast
// now:
//
//   power       percent of the role's attack, at the target and `area` tiles around it; for combos the sum of their strikes
//   spellConds  {cond, value}: 13 is the range in tiles, 35 the range in a straight line
//   push        tiles by which targets are pushed back
//   lasts       seconds; with `area` or a target the power is per second
//   does        other effects: "shield" absorbs so many percent of the damage, "heal" restores percent of the HP, "summon"
//               brings a beast that attacks with percent of its master's attack
Value Cast(Player& player, int skill);

// Passive skills of sets and rings: they change some of the attacks by the role, or against it.
//
//   player.Get<Passives>().of_line["Epic"] = {{.on = Passive::Struck, .rate = 10, .heals = 20, .pause = 30}};
struct Passive {
  enum Blow { Strikes, Struck, Falls };
  Blow on = Strikes;
  double rate = 100;                   // chance in percent
  double percent = 0;                  // more damage, or less if struck
  double points = 0;                   // the same in points
  double pierces = 0;                  // percent of the target's defence that is ignored
  double heals = 0;                    // percent of the role's HP that it restores
  double criticals = 0;                // adds to the critical chance, in percent
  double critical_power = 0;           // adds to the damage of critical hits, in percent
  double stuns = 0;                    // seconds that the other side can't act
  double returns = 0;                  // percent of the damage that the other side gets back
  double lasts = 0;                    // seconds that the effect lasts for all attacks
  double other_percent = 0;            // meanwhile: `percent` of the blows in the other direction
  double pause = 0;                    // cooldown, in seconds
  double below = 100;                  // only if the role has at most so many percent of its HP
  bool only_bosses = false;            // only against bosses
  double goes_on = 0, pause_left = 0;  // seconds left of `lasts` and `pause`

  // From a table: {struck = true, rate = 5, percent = 20}. `by` names the field that `value` replaces.
  static Passive Of(const Value& does, double value = 0);
};
struct Passives {
  std::map<std::string, std::vector<Passive>> of_line;
};
