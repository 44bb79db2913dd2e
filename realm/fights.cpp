/*
 * Works out blows between the role, the creatures in its world and other players, from the power
 * of an attack to damage, death and rewards. Strike and StrikePlayer compute what the role deals,
 * with Attack for the base value and UsePassives for its passive skills. Creatures lose HP in
 * Strike and end in Fall, which tells the client and hands out loot and experience. Blows on a
 * player end in Hurt, which runs on the victim's side and applies its shield, reductions and
 * healing. Random rolls, shields and attack limits come from each player's Fights.
 */
#include "realm/fights.h"

#include <cmath>

#include "core/attribute_type.h"
#include "core/common_const.h"
#include "core/game_math.h"
#include "net/messages/system_0.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"
#include "realm/boss_owner.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/strength.h"

using enum OBJ_ATTR::Key;

bool IsAlive(Player& player) { return player.attrs[CREATURE_HP_L] > 0; }

int DirTo(Tile from, Tile to) { return GameMath::GetDirectionNumber(to.x - from.x, to.y - from.y); }

SCNearAtk BlowOf(int64_t who, int dir) {
  SCNearAtk blow;
  blow.obj_id = who;
  blow.dir = dir;
  return blow;
}

namespace {

SCEntityDie DeathOf(int64_t who, Tile at, int64_t killer) {
  SCEntityDie death;
  death.obj_id = who;
  death.killer_obj_id = killer;
  death.pos_x = at.x;
  death.pos_y = at.y;
  return death;
}

// The last digit of the profession, held within 1 to 3, picks the pair of attributes: 12 gives 2
// and so magic attack. The result is a random value between the two.
double Attack(Player& player) {
  constexpr int kLeast[] = {CREATURE_PHYSICAL_ATTACK_MIN, CREATURE_MAGIC_ATTACK_MIN,
                            CREATURE_WIZARD_ATTACK_MIN},
                kMost[] = {CREATURE_PHYSICAL_ATTACK_MAX, CREATURE_MAGIC_ATTACK_MAX,
                           CREATURE_WIZARD_ATTACK_MAX};
  const size_t prof = size_t(std::clamp(int(player.attrs[ACTOR_PROF]) % 10, 1, 3) - 1);
  return player.Get<Fights>().Between(player.attrs[kLeast[prof]], player.attrs[kMost[prof]]);
}

// Expects HP that is already 0. Creatures of type Role end after the "beat" event, without loot or
// experience, and only monsters go on to the kill.
void Fall(Player& player, Creature& who) {
  Fights::Foe& foe = player.Get<Fights>().foes[who.id];
  if (foe.raged) Warn(player, "");  // hides the last warning
  who.is_fighting = false;
  player.Get<Wounds>().left.erase(who.kind);
  player.Send(DeathOf(who.id, who.at, player.role_id));
  if (who.type == EntityType::Role) return WorldEvents::TellDid(player, "beat");
  if (who.type != EntityType::Monster) return;
  const Spot& here = player.Get<Spot>();
  Kill kill{who.id, who.kind, who.level, who.is_boss, {here.scene_id, who.at, here.fuben_id}};
  WorldEvents::TellKilled(player, kill);  // drops the loot, before the role may rise in level
  const int64_t two_levels =
      int64_t(player.attrs[ACTOR_MAX_EXP_L] + GetMaxExp(int(player.attrs[CREATURE_LEVEL]) + 1));
  const double more = GetExpFactor(int(player.attrs[CREATURE_LEVEL]), who.level) *
                      (1 + GetAttrSum(player, GAME_ATTRIBUTE_TYPE::EXP_POWER) / 100);
  // Caps the experience of one kill at the needs of this level and the next: with 1000 and 1500, a
  // monster worth 9000 gives 2500.
  AddExp(player, std::min(int64_t(double(who.exp) * more), two_levels));
  WorldEvents::TellDid(player, "kill", who.kind);
  // Copied after TellKilled, since its handlers get the kill by reference and may change the time;
  // RemoveCorpses waits that long.
  foe.body_time = kill.body_time;
}

// The sum of the role's passive skills that apply to this blow.
Passive UsePassives(Player& player, Passive::Blow on, bool is_boss) {
  Passive sum;
  // The HP before this blow, in percent; the lower bound of 1 avoids a division by zero.
  const double life = player.attrs[CREATURE_HP_L] / std::max(player.attrs[CREATURE_MAX_HP_L], 1.) * 100;
  for (auto& [line, passives] : player.Get<Passives>().of_line)
    for (Passive& passive : passives) {
      // A passive for another kind of blow still adds its other_percent while it lasts.
      if (passive.on != on && passive.goes_on > 0) sum.percent += passive.other_percent;
      if (passive.on != on || (passive.only_bosses && !is_boss)) continue;
      // Starts an idle passive only if HP is low enough, its pause is over and the roll succeeds.
      // With a rate of 30, rolls 0 to 29 succeed. If it lasts 0 seconds it counts for this blow
      // alone and must be rolled again for the next.
      if (passive.goes_on <= 0) {
        if (life > passive.below) continue;
        if (passive.pause_left > 0 || double(player.Get<Fights>().random() % 100) >= passive.rate) continue;
        passive.goes_on = passive.lasts;
        passive.pause_left = passive.pause;
      }
      sum.percent += passive.percent;
      sum.points += passive.points;
      sum.pierces += passive.pierces;
      sum.heals += passive.heals;
      sum.criticals += passive.criticals;
      sum.critical_power += passive.critical_power;
      // Stuns are times, so the longest one counts and they don't add up.
      sum.stuns = std::max(sum.stuns, passive.stuns);
      sum.returns += passive.returns;
    }
  return sum;
}

// The factor of talents on the damage from one player to another.
double TalentRate(const Player& player, const Player& other) {
  constexpr int kSuppress[] = {ACTOR_WARRIOR_SUPPRESS, ACTOR_MAGICIAN_SUPPRESS, ACTOR_WIZARD_SUPPRESS};
  constexpr int kResist[] = {ACTOR_WARRIOR_RESIST, ACTOR_MAGICIAN_RESIST, ACTOR_WIZARD_RESIST};
  auto get = [](const Player& of, const int(&keys)[3], const Player& against) {
    const auto found = of.attrs.find(keys[std::clamp(int(against.attrs.at(ACTOR_PROF)) % 10, 1, 3) - 1]);
    return found == of.attrs.end() ? 0 : found->second;
  };
  // Suppression is chosen by the victim's profession, resistance by the attacker's, and a missing
  // attribute counts as 0. With 30 against 10 the factor is 1.2; high resistance can bring it down
  // to 0 but not below.
  return std::max(1 + (get(player, kSuppress, other) - get(other, kResist, player)) / 100, 0.0);
}

// Only the peace and camp modes spare others; in any other mode every living player who isn't
// hidden is a foe.
bool IsFoe(Player& player, Player& other) {
  const int mode = int(player.attrs[ACTOR_PK_MODE]);
  const bool is_friend =
      mode == GameEnum::ATTACK_MODE_PEACE ||
      (mode == GameEnum::ATTACK_MODE_CAMP && player.attrs[ACTOR_CAMP] == other.attrs[ACTOR_CAMP]);
  return !is_friend && IsAlive(other) && !other.Get<Spot>().is_hidden;
}

}  // namespace

// HP must reach 0 before Fall, as CanStrike and RemoveCorpses tell the dead by it.
void KillAtOnce(Player& player, Creature& who) {
  Change(player, who, CREATURE_HP_L, who.hp = 0);
  Fall(player, who);
}

static void StrikePlayer(Player& player, Player& other, double power);

// Excludes servants that fight for the role, tombs, and the dead, so that a corpse can't be killed
// and rewarded twice.
bool CanStrike(Player& player, const Creature& who) {
  const bool is_foe =
      who.type == EntityType::Monster ||
      (who.type == EntityType::Role && int(player.attrs[ACTOR_PK_MODE]) != GameEnum::ATTACK_MODE_PEACE);
  return is_foe && who.hp > 0 && !who.serves.power && !who.tomb_of;
}

void Heal(Player& player, double percent) {
  const double most = player.attrs[CREATURE_MAX_HP_L];
  if (percent)
    player.SetAttr(CREATURE_HP_L,
                   std::min(most, player.attrs[CREATURE_HP_L] + std::floor(most * percent / 100)));
}

// Attributes in ten-thousandths and passives in percent add up within one factor, and the factors
// multiply. Power 150 with DAMAGE_POWER 1000 gives 1.5 * 1.1 = 1.65; an attack of 200 against a
// defence of 80 then deals about 250. Defence comes off after the factors, and at least 1 damage
// remains.
void Strike(Player& player, Creature& who, double power) {
  if (!CanStrike(player, who)) return;
  using namespace GAME_ATTRIBUTE_TYPE;
  constexpr double kCritical = 10;  // percent of all strikes
  Fights& fights = player.Get<Fights>();
  const Passive more = UsePassives(player, Passive::Strikes, who.is_boss);
  // CRITICAL_STRIKES is in hundredths of a percent: 500 adds 5 to the basic 10, so rolls 0 to 14
  // are critical.
  const bool is_critical =
      double(fights.random() % 100) < kCritical + more.criticals + GetAttrSum(player, CRITICAL_STRIKES) / 100;
  double rate = power / 100 * (1 + more.percent / 100 + GetAttrSum(player, DAMAGE_POWER) / 10000);
  if (who.type == EntityType::Monster) rate *= 1 + GetAttrSum(player, MONSTER_DAMAGE_POWER) / 10000;
  if (who.is_boss) rate *= 1 + GetAttrSum(player, BOSS_DAMAGE_POWER) / 10000;
  if (is_critical) rate *= 1.5 + more.critical_power / 100 + GetAttrSum(player, CRITICAL_POWER) / 10000;
  const double defence = who.defence * std::max(1 - more.pierces / 100, 0.0);
  const double damage = std::max(
      1.0, std::floor(Attack(player) * rate + more.points + GetAttrSum(player, EXTRA_DAMAGE) - defence));
  Heal(player, more.heals);
  SCAttackOutput output;
  output.target_id = who.id;
  output.value = int64_t(damage);
  output.triggerType = is_critical;
  player.Send(output);
  who.hp = std::max(who.hp - damage, 0.0);
  Change(player, who, CREATURE_HP_L, who.hp);

  // Stands before the check for death, so that a blow that kills claims the boss as well.
  if (who.is_boss) ClaimBoss(player, who.id);
  if (who.hp <= 0) return Fall(player, who);
  // Both timers are needed: StrikeBack moves by one and strikes by the other, and the creature
  // must do neither while stunned.
  if (more.stuns) who.next_step = fights.foes[who.id].next_attack = more.stuns;
  // In town no creature strikes back.
  who.is_fighting = !who.is_passive && player.Get<Spot>().scene_id != kTown.scene_id;
}

void StrikeAround(Player& player, Tile at, int area, const Creature* target, double power,
                  const Value& shows) {
  for (Creature& who : player.Get<World>().creatures) {
    // Compares addresses, so `target` must point into this world's creatures. It is struck at any
    // distance; with area 0 it is the only one.
    if (&who != target && !(area && Distance(who.at, at) <= area)) continue;
    // The effect goes out before Strike, because a creature that the blow kills would no longer
    // pass CanStrike.
    if (shows && CanStrike(player, who)) {
      SCAddEffect effect;
      effect.deliverer_obj_id = player.role_id;
      effect.obj_id = who.id;
      effect.effect_type = int(shows["flies"] ? EffectType::Fly : EffectType::Explode);
      effect.effect_id = int(shows["effect"].Int());
      player.Send(effect);
    }
    Strike(player, who, power);
  }
  // Other players are struck only in a match and by attacks with an area.
  if (!area || !player.Get<Spot>().match) return;
  for (Player* foe : Witnesses(player))
    if (Distance(foe->Get<Spot>().at, at) <= area && IsFoe(player, *foe)) StrikePlayer(player, *foe, power);
}

// Searches only the players that Witnesses returns, so the id of anyone else gives null.
Player* FindFoe(Player& player, int64_t id) {
  const std::vector<Player*> near = Witnesses(player);
  const auto found = std::ranges::find(near, id, [](const Player* other) { return other->role_id; });
  return found != near.end() && IsFoe(player, **found) ? *found : nullptr;
}

void StrikePlayer(Player& player, int64_t id, double power, int reach) {
  if (Player* foe = FindFoe(player, id); foe && Distance(foe->Get<Spot>().at, player.Get<Spot>().at) <= reach)
    StrikePlayer(player, *foe, power);
}

static void StrikePlayer(Player& player, Player& other, double power) {
  const int64_t id = other.role_id;
  const Passive more = UsePassives(player, Passive::Strikes, false);
  const double rate =
      power / 100 * (1 + more.percent / 100 + GetAttrSum(player, GAME_ATTRIBUTE_TYPE::DAMAGE_POWER) / 10000);
  // Profession 1 meets physical defence, 2 and 3 meet magic defence.
  const int kind =
      int(player.attrs[ACTOR_PROF]) % 10 > 1 ? CREATURE_MAGIC_DEFENCE_MAX : CREATURE_PHYSICAL_DEFENCE_MAX;
  const double defence = other.attrs[kind] * std::max(1 - more.pierces / 100, 0.0);
  const double least = std::floor(other.attrs[CREATURE_MAX_HP_L] * other.Get<Fights>().takes_least / 100);
  const double damage = std::max(
      {1.0, least, std::floor((Attack(player) * rate + more.points - defence) * TalentRate(player, other))});
  // The stricter of the attacker's and the victim's limits holds: 20 and 35 percent of 5000 HP
  // allow 1000. Without limits this is infinite, so the output takes the smaller value before the
  // conversion to an integer.
  const double limit = std::min(player.Get<Fights>().deals, other.Get<Fights>().takes),
               most = std::floor(other.attrs[CREATURE_MAX_HP_L] * limit / 100);
  SCAttackOutput output;
  output.target_id = id;
  output.value = int64_t(std::min(damage, most));
  player.Send(output);
  Hurt(other, {.id = player.role_id, .name = player.name}, damage, most);
  if (!IsAlive(other)) WorldEvents::TellDid(player, "beat");
}

void Hurt(Player& player, const Creature& who, double damage, double most) {
  using namespace GAME_ATTRIBUTE_TYPE;
  constexpr double kAll = 100, kMost = 0.8;  // percent off: the blow misses; most that attributes take off
  Fights& fights = player.Get<Fights>();
  const Passive less = UsePassives(player, Passive::Struck, who.is_boss);
  if (Creature* foe = less.stuns ? player.Get<World>().Find(who.id) : nullptr)
    foe->next_step = fights.foes[foe->id].next_attack = less.stuns;
  // A miss leaves since_damage alone and sends no hit, but a stun from the same passives has
  // already taken effect.
  if (less.percent >= kAll) return;  // missed
  if (fights.shield_lasts > 0) damage *= 1 - fights.shield / 100;
  // Attributes take off at most 80 percent: 1000 damage behind a shield of 40 with
  // REDUCE_DAMAGE_POWER 9000 becomes 1000 * 0.6 * 0.2 = 120. Fixed reductions and the limit `most`
  // follow, and the floor of 1 comes last.
  damage *= (1 - less.percent / 100) * (1 - std::min(GetAttrSum(player, REDUCE_DAMAGE_POWER) / 10000, kMost));
  damage = std::min(damage - less.points - GetAttrSum(player, REDUCE_DAMAGE), most);
  damage = std::max(1.0, std::floor(damage));
  fights.since_damage = 0;
  SCBeAttacked hit;
  hit.target_id = who.id;
  hit.value = int64_t(damage);
  hit.needFly = true;
  player.Send(hit);
  // The attacker is either a creature of this world or a player nearby, so both are searched. It
  // keeps at least 1 HP, and a share that rounds down to 0 is dropped.
  const double returned = std::floor(damage * less.returns / 100);  // doesn't kill
  if (Creature* foe = returned ? player.Get<World>().Find(who.id) : nullptr)
    Change(player, *foe, CREATURE_HP_L, foe->hp = std::max(foe->hp - returned, 1.0));
  for (Player* foe : returned ? Witnesses(player) : std::vector<Player*>())
    if (foe->role_id == who.id && IsAlive(*foe))
      foe->SetAttr(CREATURE_HP_L, std::max(foe->attrs[CREATURE_HP_L] - returned, 1.0));
  // Passives for falling are tried only when the blow would kill, so their pause isn't spent
  // earlier. If one heals 30 percent of 2000 HP, the role goes on with 600 and the death below is
  // skipped.
  const double left = std::max(player.attrs[CREATURE_HP_L] - damage, 0.0),
               whole = player.attrs[CREATURE_MAX_HP_L],
               heals = left ? less.heals : UsePassives(player, Passive::Falls, who.is_boss).heals;
  player.SetAttr(CREATURE_HP_L, std::min(whole, left + std::floor(whole * heals / 100)));
  if (IsAlive(player)) return;
  Show(player, DeathOf(player.role_id, player.Get<Spot>().at, who.id));
  // Cuts a suffix after a backslash, such as the holder that FlagCopy::Show appends to a flag's
  // name; a name without one stays whole.
  WorldEvents::TellDied(player, who.name.substr(0, who.name.find('\\')));
}
