// Creatures that the role has struck strike back, and servants fight for it.
#include <cmath>
#include <limits>

#include "core/game_math.h"
#include "net/messages/system_0.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/strength.h"

using enum OBJ_ATTR::Key;

namespace {

bool IsTaken(Player& player, const Creature& by, Tile at) {
  const auto& all = player.Get<World>().creatures;
  return at == player.Get<Spot>().at || std::ranges::any_of(all, [&](const Creature& who) {
           return &who != &by && who.hp > 0 && who.at == at;
         });
}

// Takes a step towards the tile, or past a creature in the way.
void Chase(Player& player, Creature& who, Tile to) {
  const int dir = DirTo(who.at, to);
  for (int turn : {0, 1, -1, 2, -2}) {
    const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, dir + turn, 1);
    if (!IsTaken(player, who, {x, y}) && Step(player, who, dir + turn)) return;
  }
  who.next_step = 0.3;
}

// The free tile nearest to `wish` from which it can attack. Fighters stand left or right of each other, as above or below one would hide
// the other.
Tile FindPlace(Player& player, const Creature& who, Tile foe, Tile wish) {
  Tile best = Distance(who.at, foe) <= 1 ? who.at : foe;
  int least = std::numeric_limits<int>::max();
  for (int x : {1, -1})
    for (int y : {0, 1, -1}) {
      const Tile at{foe.x + x, foe.y + y};
      const int steps = std::abs(at.x - wish.x) + std::abs(at.y - wish.y);
      if (steps >= least || IsTaken(player, who, at) || !IsFree({player.Get<Spot>().scene_id, at})) continue;
      least = steps;
      best = at;
    }
  return best;
}

// A boss that has lost half of its HP rages for a while: it warns the role, and then each blow is as strong as several. It doesn't follow
// the role then, and calms down sooner while the role is out of reach. It doesn't rage if it has beaten the role before, or if the role
// hangs up.
bool Rages(Player& player, const Creature& who, Fights::Foe& foe, double elapsed) {
  if (!who.rage || player.Get<Fights>().hangs_up || who.hp > who.max_hp / 2 || foe.raged > kRage.lasts)
    return false;
  if (!foe.raged && player.Get<Wounds>().left.contains(who.kind)) return false;
  if (!foe.raged) {
    Warn(player, who.name + "狂怒！快退开几步，或者喝药！");
    foe.next_attack = kRage.warns;
    // Bosses of a lower level hurt less.
    foe.worst = player.Get<Fights>().Between(kRage.least, kRage.most) *
                std::min(1.0, who.level / player.attrs[CREATURE_LEVEL]);
  }
  const bool reaches = Distance(who.at, player.Get<Spot>().at) <= 1;
  foe.raged += reaches ? elapsed : 2 * elapsed;
  if (foe.raged > kRage.lasts && IsAlive(player)) Warn(player, who.name + "怒气已消，反击的时候到了！");
  return true;
}

void StrikeBack(Player& player, Creature& who, Fights::Foe& foe, double elapsed) {
  constexpr int kLeash = 18;
  constexpr double kPause = 1.5;
  const Tile at = player.Get<Spot>().at;
  if (!IsAlive(player) || Distance(who.at, who.home) > kLeash + who.range) {  // gives up and returns home
    who.is_fighting = false;
    Place(player, who, who.home);
    if (who.is_boss && IsAlive(player)) return;  // keeps its HP while the role can follow it
    if (who.is_boss) return void(player.Get<Wounds>().left[who.kind] = who.hp);
    return Change(player, who, CREATURE_HP_L, who.hp = who.max_hp);
  }
  const bool rages = Rages(player, who, foe, elapsed);
  who.next_step -= elapsed;
  foe.next_attack -= elapsed;
  const bool reaches = Distance(who.at, at) <= 1;
  if (who.next_step > 0) return;
  if (!rages && (!reaches || foe.next_attack > who.step / 1000.)) {
    const Tile place = FindPlace(player, who, at, who.at);
    if (!(who.at == place)) Chase(player, who, place);
  } else if (reaches && foe.next_attack <= 0) {
    foe.next_attack = rages ? kRage.pause : kPause;
    if (!(who.at == at)) who.dir = DirTo(who.at, at);
    player.Send(BlowOf(who.id, who.dir));
    const double heavy = player.Get<Fights>().Between(0.9, 1.1), attack = heavy * who.attack,
                 defence = player.attrs[CREATURE_PHYSICAL_DEFENCE_MAX] / 2,
                 usual = std::max(attack - defence, attack / 4),
                 worst = heavy * player.attrs[CREATURE_MAX_HP_L] * foe.worst / 100;
    rages ? Hurt(player, who, attack * who.rage - defence, std::max(usual, worst)) : Hurt(player, who, usual);
  }
}

// Removes corpses. Some time later the creature respawns, except in dungeons.
void RemoveCorpses(Player& player, Fights& fights, double elapsed) {
  World& world = player.Get<World>();
  std::vector<int64_t> gone;
  for (Creature& who : world.creatures)
    if (who.hp <= 0 && (fights.foes[who.id].dead_time += elapsed) >= fights.foes[who.id].body_time)
      gone.push_back(who.id);
  for (int64_t id : gone) {
    const Creature who = *world.Find(id);
    fights.foes.erase(id);
    world.Remove(player, id);
    world.ScheduleRespawn(player, who);
  }
}

// The role's own target first, then the nearest creature that fights the role.
Creature* ChooseFoe(Player& player, const Creature& servant) {
  constexpr int kSight = 8;
  World& world = player.Get<World>();
  const Tile master = player.Get<Spot>().at;
  Creature* foe = world.Find(player.Get<Fights>().target);
  if (foe && CanStrike(player, *foe) && Distance(foe->at, master) <= kSight) return foe;
  foe = nullptr;
  if (servant.serves.only_helps) return foe;
  for (Creature& who : world.creatures)
    if (who.is_fighting && Distance(who.at, master) <= kSight &&
        (!foe || Distance(who.at, servant.at) < Distance(foe->at, servant.at)))
      foe = &who;
  return foe;
}

void Serve(Player& player, Creature& servant, double elapsed) {
  constexpr int kLost = 16;
  constexpr double kStunned = 2;
  Fights& fights = player.Get<Fights>();
  const Tile master = player.Get<Spot>().at;
  Creature* foe = IsAlive(player) ? ChooseFoe(player, servant) : nullptr;
  servant.next_step -= elapsed;
  servant.serves.next -= elapsed;
  if (Distance(servant.at, master) > kLost) Place(player, servant, master);
  const Tile goal = foe ? foe->at : master;
  const bool reaches = Distance(servant.at, goal) <= 1;
  // On the far side of its foe it doesn't hide the role.
  const Tile wish = foe ? Tile{goal.x + (goal.x < master.x ? -1 : 1), goal.y} : servant.at;
  const bool rests = !foe && Distance(servant.at, master) <= 2 && servant.at.x != master.x;
  if (servant.next_step <= 0 && !rests) {
    const Tile place = FindPlace(player, servant, goal, wish);
    if (!(servant.at == place)) Chase(player, servant, place);
  }
  if (foe && reaches && servant.serves.next <= 0) {
    servant.serves.next = servant.serves.pause;
    Show(player, servant, BlowOf(servant.id, DirTo(servant.at, foe->at)));
    if (const auto hurt = fights.foes.find(foe->id);
        hurt != fights.foes.end() && fights.Between(0, 100) < servant.serves.stuns)
      foe->next_step = hurt->second.next_attack = kStunned;
    Strike(player, *foe, servant.serves.power);
  }
}

void LetServantsFight(Player& player, Fights& fights, double elapsed) {
  World& world = player.Get<World>();
  if (fights.beast && ((fights.beast_stays -= elapsed) <= 0 || !IsAlive(player))) {
    SCDogDie gone;
    player.Send(gone);
    world.Remove(player, std::exchange(fights.beast, 0));
  }
  for (Creature& who : world.creatures)
    if (who.serves.power && !who.serves.is_led) Serve(player, who, elapsed);
}

}  // namespace

void LetFoesFight(Player& player, double elapsed) {
  Fights& fights = player.Get<Fights>();
  for (Creature& who : player.Get<World>().creatures)
    if (who.is_fighting && who.hp > 0) StrikeBack(player, who, fights.foes[who.id], elapsed);
  LetServantsFight(player, fights, elapsed);
  RemoveCorpses(player, fights, elapsed);
}
