// Fights in the player's world: what the role's strikes do, how those that it struck strike back, and what a kill teaches.
#include <random>

#include "core/attribute_type.h"
#include "core/game_math.h"
#include "core/require.h"
#include "core/status.h"
#include "game/skill/api.h"
#include "net/item_type.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/skills.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kLateSteps = 2;  // somebody may have gone on while the request travelled

struct Fights {
  struct Foe {
    double strikes = 0;  // seconds until it strikes
    double dead = 0, lies = 5;
  };
  struct Burn {  // on a ground, or on whom it follows
    int64_t on;
    Tile at;
    int area;
    double power, lasts, next;
    int effect;
  };
  std::map<int64_t, Foe> foes;                       // whoever was struck
  std::vector<std::pair<double, Creature>> to_come;  // the next of those that fell, and in how many seconds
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

bool IsAlive(Player& player) { return player.attrs[CREATURE_HP_L] > 0; }

int DirTo(Tile from, Tile to) { return GameMath::GetDirectionNumber(to.x - from.x, to.y - from.y); }

SCNearAtk BlowOf(int64_t who, int dir) {
  SCNearAtk blow;
  blow.obj_id = who;
  blow.dir = dir;
  return blow;
}

SCEntityDie DeathOf(int64_t who, Tile at, int64_t killer) {
  SCEntityDie death;
  death.obj_id = who;
  death.killer_obj_id = killer;
  death.pos_x = at.x;
  death.pos_y = at.y;
  return death;
}

// --- what the role does ---

double Attack(Player& player) {
  constexpr int kLeast[] = {CREATURE_PHYSICAL_ATTACK_MIN, CREATURE_MAGIC_ATTACK_MIN,
                            CREATURE_WIZARD_ATTACK_MIN},
                kMost[] = {CREATURE_PHYSICAL_ATTACK_MAX, CREATURE_MAGIC_ATTACK_MAX,
                           CREATURE_WIZARD_ATTACK_MAX};
  const size_t prof = size_t(std::clamp(int(player.attrs[ACTOR_PROF]) % 10, 1, 3) - 1);
  return player.Get<Fights>().Between(player.attrs[kLeast[prof]], player.attrs[kMost[prof]]);
}

// Players can be struck by who wants to fight players.
bool CanStrike(Player& player, const Creature& who) {
  const bool is_foe =
      who.type == EntityType::Monster ||
      (who.type == EntityType::Role && int(player.attrs[ACTOR_PK_MODE]) != GameEnum::ATTACK_MODE_PEACE);
  return is_foe && who.hp > 0;
}

constexpr int kUsualLevel = 100;

// Below the level at which all attributes are as they are made, each one counts less.
void TellLevelGains(Player& player) {
  using namespace GAME_ATTRIBUTE_TYPE;
  const double levels = player.attrs[CREATURE_LEVEL] - kUsualLevel;
  const bool is_low = levels < 0;
  Value gains = Value::List({{{"type", MAX_HP_ADD}, {"value", (is_low ? 85 : 250) * levels}}});
  for (int type : {PHYSICAL_ATTACK_MIN_ADD, PHYSICAL_ATTACK_MAX_ADD, MAGIC_ATTACK_MIN_ADD,
                   MAGIC_ATTACK_MAX_ADD, WIZARD_ATTACK_MIN_ADD, WIZARD_ATTACK_MAX_ADD})
    gains.Push({{"type", type}, {"value", (is_low ? 7.5 : 20) * levels}});
  Gives(player, "Level", gains);
}

void Fall(Player& player, Creature& who) {
  Fights::Foe& foe = player.Get<Fights>().foes[who.id];
  who.fights = false;
  player.Send(DeathOf(who.id, who.at, player.role_id));
  if (who.type != EntityType::Monster) return;
  Kill kill{who.id, who.kind, who.level, who.is_boss, {player.Get<Spot>().scene_id, who.at}};
  WorldNews::TellKilled(player, kill);  // what it leaves lies there before the role may rise in level
  Learn(player, Cfg("RealmMonsters")[who.kind]["exp"].Int());
  WorldNews::TellDid(player, "kill", who.kind);
  foe.lies = kill.lies;
}

// What the skills of the role's sets make of a blow.
Passive UsePassives(Player& player, Passive::Blow on, bool is_boss) {
  Passive sum;
  const double life = player.attrs[CREATURE_HP_L] / std::max(player.attrs[CREATURE_MAX_HP_L], 1.) * 100;
  for (auto& [line, passives] : player.Get<Passives>().of_line)
    for (Passive& passive : passives) {
      if (passive.on != on || (passive.only_bosses && !is_boss)) continue;
      if (passive.goes_on <= 0) {
        if (life > passive.below) continue;
        if (passive.rests > 0 || double(player.Get<Fights>().random() % 100) >= passive.rate) continue;
        passive.goes_on = passive.lasts;
        passive.rests = passive.pause;
      }
      sum.percent += passive.percent;
      sum.points += passive.points;
      sum.pierces += passive.pierces;
      sum.heals += passive.heals;
      sum.criticals += passive.criticals;
      sum.critical_power += passive.critical_power;
      sum.stuns = std::max(sum.stuns, passive.stuns);
    }
  return sum;
}

void Heal(Player& player, double percent) {
  const double most = player.attrs[CREATURE_MAX_HP_L];
  if (percent)
    player.SetAttr(CREATURE_HP_L,
                   std::min(most, player.attrs[CREATURE_HP_L] + std::floor(most * percent / 100)));
}

// `power`: percent of the role's attack.
void Strike(Player& player, Creature& who, double power) {
  if (!CanStrike(player, who)) return;
  using namespace GAME_ATTRIBUTE_TYPE;
  constexpr double kCritical = 10;  // percent of all strikes
  Fights& fights = player.Get<Fights>();
  const Passive more = UsePassives(player, Passive::Strikes, who.is_boss);
  const bool is_critical =
      double(fights.random() % 100) < kCritical + more.criticals + GetGiven(player, CRITICAL_STRIKES) / 100;
  double rate = power / 100 * (1 + more.percent / 100 + GetGiven(player, DAMAGE_POWER) / 10000);
  if (who.is_boss) rate *= 1 + GetGiven(player, BOSS_DAMAGE_POWER) / 10000;
  if (is_critical) rate *= 1.5 + more.critical_power / 100 + GetGiven(player, CRITICAL_POWER) / 10000;
  const double defence = who.defence * std::max(1 - more.pierces / 100, 0.0);
  const double damage = std::max(
      1.0, std::floor(Attack(player) * rate + more.points + GetGiven(player, EXTRA_DAMAGE) - defence));
  Heal(player, more.heals);
  SCAttackOutput output;
  output.target_id = who.id;
  output.value = int64_t(damage);
  output.triggerType = is_critical;
  player.Send(output);
  who.hp = std::max(who.hp - damage, 0.0);
  Change(player, who, CREATURE_HP_L, who.hp);

  const bool is_first = fights.foes.try_emplace(who.id).second;
  if (who.is_boss && is_first) {
    SCBossAscriptionChange owner;
    owner.obj_id = who.id;
    owner.ascription = player.name;
    owner.ascriptionID = player.role_id;
    player.Send(owner);
  }
  if (who.hp <= 0) return Fall(player, who);
  if (more.stuns) who.rest = fights.foes[who.id].strikes = more.stuns;
  who.fights = player.Get<Spot>().scene_id != kTown.scene_id;  // nobody strikes back in town
}

// `shows`: what a skill does to whom it strikes.
void StrikeAround(Player& player, Tile at, int area, const Creature* target, double power,
                  const Value& shows = {}) {
  for (Creature& who : player.Get<World>().creatures) {
    if (&who != target && !(area && Distance(who.at, at) <= area)) continue;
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
}

void Hurt(Player& player, const Creature& who, double damage);

// What talents make of a blow of one player at another.
double TalentRate(const Player& player, const Player& other) {
  constexpr int kSuppress[] = {ACTOR_WARRIOR_SUPPRESS, ACTOR_MAGICIAN_SUPPRESS, ACTOR_WIZARD_SUPPRESS};
  constexpr int kResist[] = {ACTOR_WARRIOR_RESIST, ACTOR_MAGICIAN_RESIST, ACTOR_WIZARD_RESIST};
  auto get = [](const Player& of, const int(&keys)[3], const Player& against) {
    const auto found = of.attrs.find(keys[std::clamp(int(against.attrs.at(ACTOR_PROF)) % 10, 1, 3) - 1]);
    return found == of.attrs.end() ? 0 : found->second;
  };
  return std::max(1 + (get(player, kSuppress, other) - get(other, kResist, player)) / 100, 0.0);
}

// Another player in the same scene, within reach.
void StrikePlayer(Player& player, int64_t id, double power, int reach) {
  const Person* who = People::Find(player, id);
  const Spot from = player.Get<Spot>();
  if (!who || !who->player || who->player == &player || !IsAlive(*who->player)) return;
  if (int(player.attrs[ACTOR_PK_MODE]) == GameEnum::ATTACK_MODE_PEACE) return;
  Player& other = *who->player;
  const Spot at = other.Get<Spot>();
  if (at.scene_id != from.scene_id || Distance(at.at, from.at) > reach) return;
  const Passive more = UsePassives(player, Passive::Strikes, false);
  const double rate =
      power / 100 * (1 + more.percent / 100 + GetGiven(player, GAME_ATTRIBUTE_TYPE::DAMAGE_POWER) / 10000);
  const double damage = std::max(
      1.0, std::floor((Attack(player) * rate + more.points - other.attrs[CREATURE_PHYSICAL_DEFENCE_MAX]) *
                      TalentRate(player, other)));
  SCAttackOutput output;
  output.target_id = id;
  output.value = int64_t(damage);
  player.Send(output);
  Hurt(other, {.id = player.role_id, .name = player.name}, damage);
}

void OnNearAttack(Player& player, CSNearAttackReq& request) {
  constexpr double kEarly = 0.15;  // requests don't all travel equally fast
  Fights& fights = player.Get<Fights>();
  const Tile at = player.Get<Spot>().at;
  if (!IsAlive(player) || fights.ready > kEarly) return;
  fights.ready = player.attrs[CREATURE_ATTACK_SPEED] / 1000;
  Creature* who = player.Get<World>().Find(request.obj_id);
  constexpr int kNowhere = 255;
  Show(player, BlowOf(player.role_id, who && !(who->at == at) ? DirTo(at, who->at) : kNowhere));
  if (!who) return StrikePlayer(player, request.obj_id, 100, 1 + kLateSteps);
  fights.target = who->id;
  if (Distance(who->at, at) <= 1 + kLateSteps) Strike(player, *who, 100);
}

// --- skills ---

int ReachOf(const Value& skill) {
  constexpr int kDistance = 13, kLine = 35;
  int64_t reach = 0;
  for (const Value& cond : skill["spellConds"])
    if (cond["cond"].Int() == kDistance || cond["cond"].Int() == kLine)
      reach = std::max(reach, cond["value"].Int());
  return int(reach);
}

// What happens to the role is seen by others too.
void ShowOf(Player& player, int64_t id, const BaseProtocolStruct& msg) {
  id == player.role_id ? Show(player, msg) : player.Send(msg);
}

template <class Msg>
void Push(Player& player, int64_t id, Tile& at, int dir, int steps) {
  const int scene_id = player.Get<Spot>().scene_id;
  const Tile before = at;
  for (; steps > 0; --steps) {
    const auto [x, y] = GameMath::GetPosByDirAndStep(at.x, at.y, dir, 1);
    if (!IsFree({scene_id, {x, y}})) break;
    at = {x, y};
  }
  if (at == before) return;
  Msg push;
  push.obj_id = id;
  push.pos_x = at.x;
  push.pos_y = at.y;
  push.move_speed = 100;
  ShowOf(player, id, push);
}

constexpr int kShieldBuff = GAME_ATTRIBUTE_TYPE::REDUCE_DAMAGE_POWER, kPoisonBuff = 0;

void AddBuff(Player& player, int64_t who, int skill_id, int type, double value, double lasts) {
  SCAddBuff buff;
  buff.obj_id = who;
  buff.buff_id = buff.buff_icon = skill_id;
  buff.buff_type = type;
  buff.buff_group = 1;
  buff.buff_time = Status::NowTime + lasts;
  buff.buff_name = SkillApi::GetSkillCfg(skill_id)["name"].Str();
  buff.buff_value = value;
  ShowOf(player, who, buff);
}

void DelBuff(Player& player, int64_t who, int type) {
  SCDelBuff gone;
  gone.obj_id = who;
  gone.buff_type = type;
  gone.buff_group = 1;
  ShowOf(player, who, gone);
}

void RaiseShield(Player& player, int skill_id, const Value& skill) {
  Fights& fights = player.Get<Fights>();
  fights.shield = skill["power"].Num();
  fights.shield_lasts = skill["lasts"].Num();
  AddBuff(player, player.role_id, skill_id, kShieldBuff, fights.shield * 100, fights.shield_lasts);
}

// The fire on the ground, or the poison on whom it follows.
void ShowBurn(Player& player, const Creature* target, Tile at, int effect_id, double lasts) {
  if (target) {
    SCAddEffect effect;
    effect.deliverer_obj_id = player.role_id;
    effect.obj_id = target->id;
    effect.effect_type = int(EffectType::Continue);
    effect.effect_id = effect_id;
    effect.remain_time = uint32_t(lasts * 1000);
    return player.Send(effect);
  }
  SCAddSceneEffect effect;
  effect.obj_id = player.role_id;
  effect.effect_type = int(EffectType::Continue);
  effect.effect_id = effect_id;
  effect.pos_x = at.x;
  effect.pos_y = at.y;
  effect.remain_time = uint32_t(lasts * 1000);
  player.Send(effect);
}

void Summon(Player& player, const Value& skill) {
  constexpr double kShare = 0.5;  // of the skill's power that a blow has
  Fights& fights = player.Get<Fights>();
  World& world = player.Get<World>();
  world.Remove(player, fights.beast);
  const Tile at = player.Get<Spot>().at;
  fights.beast = world
                     .Add(player, {.type = EntityType::Pet,
                                   .kind = 4,
                                   .name = "灵兽\\" + player.name,
                                   .home = at,
                                   .at = at,
                                   .step = 250,
                                   .hp = 10000,
                                   .max_hp = 10000,
                                   .serves = {.power = skill["power"].Num() * kShare}})
                     .id;
  fights.beast_stays = skill["lasts"].Num();
}

void OnUseSkill(Player& player, CSUseSkillReq& request) {
  if (!IsAlive(player)) return;
  const Value skill = Cast(player, request.skill_id);
  if (!skill) return;
  Fights& fights = player.Get<Fights>();
  Tile& from = player.Get<Spot>().at;
  Creature* target = player.Get<World>().Find(request.obj_id);
  if (target) fights.target = target->id;
  const Tile at = target ? target->at : Tile{request.pos_x, request.pos_y};
  SCPerformSkill perform;
  perform.obj_id = player.role_id;
  perform.skill_id = request.skill_id;
  perform.skill_level = player.Get<Skills>().all[request.skill_id].level;
  perform.dir = request.dir;
  Show(player, perform);

  const double more = SkillApi::isConnectSkillSub(request.skill_id)
                          ? GetGiven(player, GAME_ATTRIBUTE_TYPE::CONNECT_DAMAGE_POWER) / 10000
                          : 0;
  const double power = skill["power"].Num() * (1 + more), lasts = skill["lasts"].Num();
  const std::string does = skill["does"].Str();
  if (does == "shield") {
    RaiseShield(player, request.skill_id, skill);
  } else if (does == "heal") {
    Heal(player, power);
  } else if (does == "summon") {
    Summon(player, skill);
  }
  if (!does.empty()) return;
  if (!target && request.obj_id) StrikePlayer(player, request.obj_id, power, ReachOf(skill) + kLateSteps);
  if (Distance(from, at) > ReachOf(skill) + kLateSteps) return;

  const int area = int(skill["area"].Int()), push = int(skill["push"].Int());
  if (push && target) {  // the role runs up to it first
    const int dir = DirTo(from, at);
    Push<SCObjMoveForward>(player, player.role_id, from, dir, Distance(from, at) - 1);
    Push<SCObjMoveBack>(player, target->id, target->at, dir, push);
  }
  const Value shows = skill["actions"][2];
  if (!lasts) return StrikeAround(player, at, area, target, power, shows);
  const Creature* follows = area ? nullptr : target;
  const int effect = int(shows["effect"].Int());
  fights.burns.push_back({follows ? follows->id : 0, at, area, power, lasts, 0, effect});
  if (follows) AddBuff(player, follows->id, request.skill_id, kPoisonBuff, 0, lasts);
  if (effect) ShowBurn(player, follows, at, effect, lasts);
}

// --- what the others do ---

void Hurt(Player& player, const Creature& who, double damage) {
  using namespace GAME_ATTRIBUTE_TYPE;
  constexpr double kAll = 100, kMost = 0.8;  // that attributes take off
  Fights& fights = player.Get<Fights>();
  const Passive less = UsePassives(player, Passive::Struck, who.is_boss);
  if (Creature* foe = less.stuns ? player.Get<World>().Find(who.id) : nullptr)
    foe->rest = fights.foes[foe->id].strikes = less.stuns;
  if (less.percent >= kAll) return;  // it wasn't hit
  if (fights.shield_lasts > 0) damage *= 1 - fights.shield / 100;
  damage *= (1 - less.percent / 100) * (1 - std::min(GetGiven(player, REDUCE_DAMAGE_POWER) / 10000, kMost));
  damage = std::max(1.0, std::floor(damage - less.points - GetGiven(player, REDUCE_DAMAGE)));
  fights.unhurt = 0;
  SCBeAttacked hit;
  hit.target_id = who.id;
  hit.value = int64_t(damage);
  hit.needFly = true;
  player.Send(hit);
  const double left = std::max(player.attrs[CREATURE_HP_L] - damage, 0.0),
               most = player.attrs[CREATURE_MAX_HP_L],
               heals = left ? less.heals : UsePassives(player, Passive::Falls, who.is_boss).heals;
  player.SetAttr(CREATURE_HP_L, std::min(most, left + std::floor(most * heals / 100)));
  if (IsAlive(player)) return;
  Show(player, DeathOf(player.role_id, player.Get<Spot>().at, who.id));
  WorldNews::TellDied(player, who.name.substr(0, who.name.find('\\')));
}

bool IsTaken(Player& player, const Creature& by, Tile at) {
  const auto& all = player.Get<World>().creatures;
  return at == player.Get<Spot>().at || std::ranges::any_of(all, [&](const Creature& who) {
           return &who != &by && who.hp > 0 && who.at == at;
         });
}

// Straight ahead, or past whoever stands in the way.
void Chase(Player& player, Creature& who, Tile to) {
  const int dir = DirTo(who.at, to);
  for (int turn : {0, 1, -1, 2, -2}) {
    const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, dir + turn, 1);
    if (!IsTaken(player, who, {x, y}) && Step(player, who, dir + turn)) return;
  }
  who.rest = 0.3;
}

// Who stands before or behind somebody hides one of the two.
void StepAside(Player& player, Creature& who, Tile from, int first_side = 1) {
  for (int side : {first_side, -first_side}) {
    const Tile to{from.x + side, from.y};
    if (!IsTaken(player, who, to) && Step(player, who, DirTo(who.at, to))) return;
  }
}

void StrikeBack(Player& player, Creature& who, Fights::Foe& foe, double elapsed) {
  constexpr int kLeash = 18;
  constexpr double kPause = 1.5;
  const Tile at = player.Get<Spot>().at;
  if (!IsAlive(player) || Distance(who.at, who.home) > kLeash + who.range) {  // it goes home and forgets
    who.fights = false;
    Place(player, who, who.home);
    return Change(player, who, CREATURE_HP_L, who.hp = who.max_hp);
  }
  who.rest -= elapsed;
  foe.strikes -= elapsed;
  if (Distance(who.at, at) > 1) {
    if (who.rest <= 0) Chase(player, who, at);
  } else if (who.at.x == at.x && who.rest <= 0 && foe.strikes > kPause / 2) {
    StepAside(player, who, at);
  } else if (foe.strikes <= 0 && who.rest <= 0) {
    foe.strikes = kPause;
    if (!(who.at == at)) who.dir = DirTo(who.at, at);
    player.Send(BlowOf(who.id, who.dir));
    const double defence = player.attrs[CREATURE_PHYSICAL_DEFENCE_MAX] / 4;
    Hurt(player, who, player.Get<Fights>().Between(0.8, 1.2) * who.attack - defence);
  }
}

// Bodies go, and some time later the next one is there, but not in a dungeon.
void Rot(Player& player, Fights& fights, double elapsed) {
  constexpr double kAway = 5;
  World& world = player.Get<World>();
  std::vector<int64_t> gone;
  for (Creature& who : world.creatures)
    if (who.hp <= 0 && (fights.foes[who.id].dead += elapsed) >= fights.foes[who.id].lies)
      gone.push_back(who.id);
  for (int64_t id : gone) {
    Creature next = *world.Find(id);
    if (IsFree({player.Get<Spot>().scene_id, next.home})) next.at = next.home;  // else where it fell
    next.hp = next.max_hp;
    if (!player.Get<Spot>().fuben_id) fights.to_come.emplace_back(kAway, std::move(next));
    fights.foes.erase(id);
    world.Remove(player, id);
  }
  for (auto& [wait, next] : fights.to_come)
    if ((wait -= elapsed) <= 0) world.Add(player, next);
  std::erase_if(fights.to_come, [](const auto& entry) { return entry.first <= 0; });
}

void BurnOn(Player& player, Fights& fights, double elapsed) {
  for (Fights::Burn& burn : std::vector(fights.burns)) {
    if (burn.next > elapsed) continue;
    const Creature* on = player.Get<World>().Find(burn.on);
    StrikeAround(player, burn.at, burn.area, on, burn.power);
  }
  for (Fights::Burn& burn : fights.burns) {
    burn.next = burn.next > elapsed ? burn.next - elapsed : 1;
    burn.lasts -= elapsed;
    const bool goes_on = std::ranges::any_of(
        fights.burns, [&](const Fights::Burn& other) { return other.on == burn.on && other.lasts > 0; });
    if (!burn.on || goes_on) continue;
    DelBuff(player, burn.on, kPoisonBuff);
    SCRemoveEffect gone;
    gone.obj_id = burn.on;
    gone.effect_type = int(EffectType::Continue);
    gone.effect_id = burn.effect;
    player.Send(gone);
  }
  std::erase_if(fights.burns, [](const Fights::Burn& burn) { return burn.lasts <= 0; });
}

// The one that the role strikes comes first, then the nearest that fights it.
Creature* ChooseFoe(Player& player, const Creature& servant) {
  constexpr int kSight = 8;
  World& world = player.Get<World>();
  const Tile master = player.Get<Spot>().at;
  Creature* foe = world.Find(player.Get<Fights>().target);
  if (foe && CanStrike(player, *foe) && Distance(foe->at, master) <= kSight) return foe;
  foe = nullptr;
  if (servant.serves.only_helps) return foe;
  for (Creature& who : world.creatures)
    if (who.fights && Distance(who.at, master) <= kSight &&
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
  servant.rest -= elapsed;
  servant.serves.next -= elapsed;
  if (Distance(servant.at, master) > kLost) Place(player, servant, master);
  const Tile goal = foe ? foe->at : master;
  if (servant.at.x == goal.x && Distance(servant.at, goal) <= 1 && servant.rest <= 0)
    StepAside(player, servant, goal, goal.x < master.x ? -1 : 1);
  if (Distance(servant.at, goal) > (foe ? 1 : 2)) {
    if (servant.rest <= 0) Chase(player, servant, goal);
  } else if (foe && servant.serves.next <= 0) {
    servant.serves.next = servant.serves.pause;
    Show(player, servant, BlowOf(servant.id, DirTo(servant.at, foe->at)));
    if (const auto hurt = fights.foes.find(foe->id);
        hurt != fights.foes.end() && fights.Between(0, 100) < servant.serves.stuns)
      foe->rest = hurt->second.strikes = kStunned;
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
  std::vector<int64_t> servants;  // a kill may change the scene
  for (const Creature& who : world.creatures)
    if (who.serves.power) servants.push_back(who.id);
  for (int64_t id : servants)
    if (Creature* who = world.Find(id)) Serve(player, *who, elapsed);
}

// HP and MP come back, faster once nobody hurts the role.
void Recover(Player& player, Fights& fights, double elapsed) {
  constexpr double kBreath = 5;
  fights.unhurt += elapsed;
  if ((fights.rests += elapsed) < kBreath || !IsAlive(player)) return;
  fights.rests = 0;
  const double share = fights.unhurt > kBreath ? 0.1 : 0.02;
  for (auto [key, most] :
       {std::pair(CREATURE_HP_L, CREATURE_MAX_HP_L), std::pair(CREATURE_MP, CREATURE_MAX_MP)}) {
    const double full = player.attrs[most], now = player.attrs[key];
    if (now < full) player.SetAttr(key, std::min(full, now + std::floor(full * share)));
  }
}

void Live(Player& player, double elapsed) {
  Fights& fights = player.Get<Fights>();
  fights.ready -= elapsed;
  for (auto& [line, passives] : player.Get<Passives>().of_line)
    for (Passive& passive : passives) passive.goes_on -= elapsed, passive.rests -= elapsed;
  if (fights.shield_lasts > 0 && (fights.shield_lasts -= elapsed) <= 0)
    DelBuff(player, player.role_id, kShieldBuff);
  for (Creature& who : player.Get<World>().creatures)
    if (who.fights && who.hp > 0) StrikeBack(player, who, fights.foes[who.id], elapsed);
  BurnOn(player, fights, elapsed);
  LetServantsFight(player, fights, elapsed);
  Rot(player, fights, elapsed);
  Recover(player, fights, elapsed);
}

// What it left behind in the last scene has forgotten it.
void Enter(Player& player) {
  Fights& fights = player.Get<Fights>();
  fights.foes.clear();
  fights.to_come.clear();
  fights.burns.clear();
  fights.target = fights.beast = 0;
}

void Begin(Player& player) {
  const double levels = player.attrs[CREATURE_LEVEL] - kUsualLevel;
  if (!levels || (levels > 0 && HasOf(player, "Level"))) return;
  TellLevelGains(player);
  const double hp = player.attrs[CREATURE_HP_L], most = player.attrs[CREATURE_MAX_HP_L];
  player.SetAttr(CREATURE_HP_L, levels > 0 ? most : std::min(hp, most));
}

const Answers answers = Answers().Enter(&Begin).On(&OnNearAttack).On(&OnUseSkill).Live(&Live);
const WorldNews news = WorldNews(ProtocolIDConst::Default).Entered(&Enter);

}  // namespace

Passive Passive::Of(const Value& does, double value) {
  const std::string by = does["by"].Str();
  auto read = [&](const char* field, double usual = 0) {
    return by == field ? value : does[field].Num(usual);
  };
  return {.on = does["struck"] ? Struck : Strikes,
          .rate = read("rate", 100),
          .percent = read("percent"),
          .points = read("points"),
          .heals = read("heals"),
          .stuns = read("stuns"),
          .lasts = read("lasts"),
          .pause = read("pause"),
          .only_bosses = bool(does["only_bosses"])};
}

double GetMaxExp(int level) {
  constexpr double kHarder = 1.1, kUsual = 1e6;
  return std::floor(std::clamp(kUsual * std::pow(kHarder, level - 100), 100., 4e9));
}

void Learn(Player& player, int64_t exp) {
  Give(player, {{"type", tagAwardType::qatExp}, {"count", exp}});
  while (Pay(player, {{"type", tagAwardType::qatExp}, {"count", int64_t(player.attrs[ACTOR_MAX_EXP_L])}})) {
    const int level = int(player.attrs[CREATURE_LEVEL]) + 1;
    player.SetAttr(ACTOR_MAX_EXP_L, GetMaxExp(level));
    player.SetAttr(CREATURE_LEVEL, level);
    TellLevelGains(player);
    player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
    WorldNews::TellDid(player, "level", 0, level);
  }
}
