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
  bool knows_combo = false;  // from quests, before its level
};

Value RowOf(const Skills& skills, int skill);  // of the level that it has; nothing: it isn't learnt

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

// What the skills of sets and rings do by themselves: some of the blows that the role strikes, or that strike it, come out
// differently.
//
//   player.Get<Passives>().of_line["Epic"] = {{.on = Passive::Struck, .rate = 10, .heals = 20, .pause = 30}};
struct Passive {
  enum Blow { Strikes, Struck, Falls };
  Blow on = Strikes;
  double rate = 100;              // percent of these blows
  double percent = 0;             // by which they do more, or less to the role
  double points = 0;              // the same in points
  double pierces = 0;             // percent of the foe's defence
  double heals = 0;               // percent of its life that the role gets back
  double criticals = 0;           // percent more of them are critical,
  double critical_power = 0;      // and so much stronger
  double stuns = 0;               // seconds for which the other one can't move
  double lasts = 0;               // seconds for which all these blows are like that
  double pause = 0;               // seconds until it may happen again
  double below = 100;             // percent of its life that the role has left at most
  bool only_bosses = false;       // are struck so
  double goes_on = 0, rests = 0;  // what is left of `lasts` and `pause`

  // As tables say it: {struck = true, rate = 5, percent = 20}. `by` names the field that `value` is for.
  static Passive Of(const Value& does, double value = 0);
};
struct Passives {
  std::map<std::string, std::vector<Passive>> of_line;
};
