// Fights at the local server. Callers give the power of an attack; damage, death and loot follow from it.
//
//   if (Creature* foe = player.Get<World>().Find(id)) Strike(player, *foe, 150);  // percent of the role's attack
#pragma once
#include <cmath>
#include <random>

#include "core/game_math.h"
#include "net/messages/system_0_combat.h"
#include "realm/skills.h"
#include "realm/world.h"

constexpr int kLateSteps = 2;  // tiles that a target may have moved while the request was on its way

struct Fights {  // player.Get<Fights>()
  struct Foe {
    double next_attack = 0;  // in seconds
    double raged = 0;        // seconds that it has raged
    double worst = 0;        // limit for its attacks meanwhile, in percent of the role's HP
    double dead_time = 0, body_time = 5;
  };
  struct Burn {  // damage over time, on a target or on the ground
    int64_t on;
    Tile at;
    int area;
    double power, lasts, next;
    int effect;
  };
  std::map<int64_t, Foe> foes;  // enemies that the role has attacked, by id
  std::vector<Burn> burns;
  double next_attack = 0;                       // seconds until the next plain attack
  double since_damage = 0, since_recovery = 0;  // seconds
  double shield = 0, shield_lasts = 0;          // percent of the damage that it absorbs
  int64_t target = 0;                           // last target of the role
  // Limits for an attack on another player, and by one, in percent of the HP: see Rival.
  double deals = HUGE_VAL, takes_least = 0, takes = HUGE_VAL;
  bool hangs_up = false;  // bosses don't rage: the player isn't there to step back
  int64_t beast = 0;      // id of the summoned beast
  double beast_stays = 0;
  std::mt19937 random{uint32_t(GameMath::Rand(0, 1 << 30))};

  double Between(double low, double high) { return low + (high - low) * double(random() % 1001) / 1000; }
};

bool IsAlive(Player& player);
int DirTo(Tile from, Tile to);
SCNearAtk BlowOf(int64_t who, int dir);

// --- what the role does ---

bool CanStrike(Player& player, const Creature& who);  // players only if the PK mode allows it
void Strike(Player& player, Creature& who, double power);
// All enemies within `area` tiles of `at`, and the target. `shows`: visual effect of the skill.
void StrikeAround(Player& player, Tile at, int area, const Creature* target, double power,
                  const Value& shows = {});
void StrikePlayer(Player& player, int64_t id, double power, int reach);  // if it is within `reach`
Player* FindFoe(Player& player, int64_t id);                             // null: the role can't attack it
void Heal(Player& player, double percent);
void KillAtOnce(Player& player, Creature& who);  // kills it, whatever its HP

// --- what happens to it ---

void Hurt(Player& player, const Creature& by, double damage, double most = HUGE_VAL);

// --- as time passes ---

void LetFoesFight(Player& player, double elapsed);  // and creatures that serve the role
