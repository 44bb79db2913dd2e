// Fights at the local server: whoever strikes somebody says here how hard, and the rest follows from both.
//
//   if (Creature* foe = player.Get<World>().Find(id)) Strike(player, *foe, 150);  // percent of the role's attack
#pragma once
#include <cmath>
#include <random>

#include "net/messages/system_0_combat.h"
#include "realm/skills.h"
#include "realm/world.h"

constexpr int kLateSteps = 2;  // somebody may have gone on while a request travelled

struct Fights {  // player.Get<Fights>()
  struct Foe {
    double strikes = 0;  // seconds until it strikes
    double raged = 0;    // seconds
    double worst = 0;    // then, of a blow: percent of the role's life
    double dead = 0, lies = 5;
  };
  struct Burn {  // on a ground, or on whom it follows
    int64_t on;
    Tile at;
    int area;
    double power, lasts, next;
    int effect;
  };
  std::map<int64_t, Foe> foes;  // whoever was struck
  std::vector<Burn> burns;
  double ready = 0;                     // seconds until the next plain attack
  double unhurt = 0, rests = 0;         // seconds
  double shield = 0, shield_lasts = 0;  // percent that it takes off
  int64_t target = 0;                   // whom the role struck last
  int64_t beast = 0;                    // that was summoned
  double beast_stays = 0;
  std::mt19937 random{1};

  double Between(double low, double high) { return low + (high - low) * double(random() % 1001) / 1000; }
};

bool IsAlive(Player& player);
int DirTo(Tile from, Tile to);
SCNearAtk BlowOf(int64_t who, int dir);

// --- what the role does ---

bool CanStrike(Player& player, const Creature& who);  // players only by who wants to fight players
void Strike(Player& player, Creature& who, double power);
// All so many tiles around it, and the target; `shows` is what a skill does to whom it strikes.
void StrikeAround(Player& player, Tile at, int area, const Creature* target, double power,
                  const Value& shows = {});
void StrikePlayer(Player& player, int64_t id, double power, int reach);  // one that sees the role
Player* FindFoe(Player& player, int64_t id);                             // none: the role may not strike it
void Heal(Player& player, double percent);
void Fell(Player& player, Creature& who);  // it falls by whatever others have done, too

// --- what happens to it ---

void Hurt(Player& player, const Creature& by, double damage, double most = HUGE_VAL);

// --- as time passes ---

void LetFoesFight(Player& player, double elapsed);  // and those who serve the role
