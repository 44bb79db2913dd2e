// The role's attacks and skills at the local server.
#include "core/attribute_type.h"
#include "core/game_math.h"
#include "core/status.h"
#include "game/skill/api.h"
#include "game/skill/types.h"
#include "net/messages/system_0.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"
#include "realm/fights.h"
#include "realm/forge.h"

namespace {

using enum OBJ_ATTR::Key;

// A plain attack on a creature or player. The blow is shown even if the target is gone or too far
// away, but damage needs the reach.
void OnNearAttack(Player& player, CSNearAttackReq& request) {
  constexpr double kEarly = 0.15;  // seconds: requests may arrive a little early
  Fights& fights = player.Get<Fights>();
  const Tile at = player.Get<Spot>().at;
  // The wait runs down in Update. A dead role or a request that is too early gets no answer.
  if (!IsAlive(player) || fights.next_attack > kEarly) return;
  // The attribute is in milliseconds: 1200 makes the next attack wait 1.2 seconds.
  fights.next_attack = player.attrs[CREATURE_ATTACK_SPEED] / 1000;
  Creature* who = player.Get<World>().Find(request.obj_id);
  Player* foe = who ? nullptr : FindFoe(player, request.obj_id);
  // Without a target the blow stays at the role's own tile, and 255 then stands in for a
  // direction, as a tile has none to itself.
  const Tile to = who ? who->at : foe ? foe->Get<Spot>().at : at;
  constexpr int kNowhere = 255;
  Show(player, BlowOf(player.role_id, to == at ? kNowhere : DirTo(at, to)));
  if (!who) return StrikePlayer(player, request.obj_id, 100, 1 + kLateSteps);
  fights.target = who->id;
  // One tile is the true reach, and kLateSteps allows for positions that changed on the way. The
  // creature is already the target, even if this blow falls short.
  if (Distance(who->at, at) <= 1 + kLateSteps) Strike(player, *who, 100);
}

// --- skills ---

int ReachOf(const Value& skill) {
  // The largest of the distance conditions counts. Without one the reach is 0, and only kLateSteps
  // is left.
  int64_t reach = 0;
  for (const Value& cond : skill["spellConds"])
    if (cond["cond"].Int() == SkillCond::Distance || cond["cond"].Int() == SkillCond::LineDistance)
      reach = std::max(reach, cond["value"].Int());
  return int(reach);
}

// Players nearby see what happens to the role, too.
void ShowOf(Player& player, int64_t id, const BaseProtocolStruct& msg) {
  id == player.role_id ? Show(player, msg) : player.Send(msg);
}

// Moves `at` itself, tile by tile, up to the first one that isn't free. With 3 steps and the
// second tile blocked it goes 1. Zero or negative steps move nothing, and without a move no
// message is sent.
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
  // DelBuff has to name the same group, since the client removes a buff by type and group.
  buff.buff_group = 1;
  // The moment when the buff ends, not its duration.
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
  // The buff carries the shield in hundredths: a power of 0.3 is sent as 30.
  AddBuff(player, player.role_id, skill_id, kShieldBuff, fights.shield * 100, fights.shield_lasts);
}

// Shows the fire on the ground, or the poison on its target.
void ShowBurn(Player& player, const Creature* target, Tile at, int effect_id, double lasts) {
  if (target) {
    SCAddEffect effect;
    effect.deliverer_obj_id = player.role_id;
    effect.obj_id = target->id;
    effect.effect_type = int(EffectType::Continue);
    effect.effect_id = effect_id;
    // Milliseconds, so 2.5 seconds become 2500.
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
  constexpr int kBeast = 607;  // its model, which no foe has
  Fights& fights = player.Get<Fights>();
  World& world = player.Get<World>();
  // The former beast goes first, so a role has one at a time.
  world.Remove(player, fights.beast);
  const Tile at = player.Get<Spot>().at;
  fights.beast = world
                     .Add(player, {.type = EntityType::Pet,
                                   .kind = kBeast,
                                   .name = "灵兽\\" + player.name,
                                   .home = at,
                                   .at = at,
                                   .step = 250,
                                   .hp = 10000,
                                   .max_hp = 10000,
                                   .serves = {.power = skill["power"].Num()}})
                     .id;
  fights.beast_stays = skill["lasts"].Num();
}

// What a skill is aimed at. At most one of the pointers is set, while the tile is filled in each
// case. They serve a single request and aren't kept.
struct Aim {
  Creature* target;  // null: a player or only a tile
  Player* foe;       // null: a creature or only a tile
  Tile at;
};

Aim TakeAim(Player& player, const CSUseSkillReq& request) {
  if (Creature* target = player.Get<World>().Find(request.obj_id)) {
    // Only creatures become the lasting target; aiming at a player leaves it as it was.
    player.Get<Fights>().target = target->id;
    return {target, nullptr, target->at};
  }
  Player* foe = FindFoe(player, request.obj_id);
  return {nullptr, foe, foe ? foe->Get<Spot>().at : Tile{request.pos_x, request.pos_y}};
}

// The role runs up to its target and pushes it away.
void PushAway(Player& player, const Aim& aim, int steps) {
  // A reference, so Push below moves the role itself.
  Tile& from = player.Get<Spot>().at;
  const int dir = DirTo(from, aim.at);
  // Stops on the tile before the target: from 4 tiles away it runs 3, and from the next tile it
  // stays.
  Push<SCObjMoveForward>(player, player.role_id, from, dir, Distance(from, aim.at) - 1);
  // Needs a player or a creature in the aim, as the other branch reads the target unchecked.
  // OnUseSkill calls only with one of them.
  if (aim.foe)
    Push<SCObjMoveBack>(*aim.foe, aim.foe->role_id, aim.foe->Get<Spot>().at, dir, steps);
  else if (!aim.target->is_passive && !aim.target->is_boss)  // or the fight would drift away from their home
    Push<SCObjMoveBack>(player, aim.target->id, aim.target->at, dir, steps);
}

// Damage at once, or for a while (`lasts`) to the target or on the ground.
void Hit(Player& player, int skill_id, const Value& skill, const Aim& aim, double power) {
  const int area = int(skill["area"].Int());
  const double lasts = skill["lasts"].Num();
  const Value shows = skill["actions"][2];
  const bool hits_players_around = area && player.Get<Spot>().match;  // then StrikeAround hits players, too
  // A player is struck here unless StrikeAround reaches them anyway, or the skill burns its target
  // alone, which BurnOn then does.
  if (aim.foe && !hits_players_around && !(lasts && !area))
    StrikePlayer(player, aim.foe->role_id, power, ReachOf(skill) + kLateSteps);
  if (!lasts) return StrikeAround(player, aim.at, area, aim.target, power, shows);

  // With an area the fire stays on the ground and follows nobody, so `burns` is 0.
  const Creature* follows = area ? nullptr : aim.target;
  const Player* foe = area ? nullptr : aim.foe;
  const int effect = int(shows["effect"].Int());
  const int64_t burns = foe ? foe->role_id : follows ? follows->id : 0;
  // The 0 before the effect is the time to the next strike, so the first comes with the next
  // update.
  player.Get<Fights>().burns.push_back({burns, aim.at, area, power, lasts, 0, effect});
  if (burns) AddBuff(foe ? *aim.foe : player, burns, skill_id, kPoisonBuff, 0, lasts);
  if (effect && !foe) ShowBurn(player, follows, aim.at, effect, lasts);
}

void OnUseSkill(Player& player, CSUseSkillReq& request) {
  if (!IsAlive(player)) return;
  const Value skill = Cast(player, request.skill_id);
  if (!skill) return;
  const Aim aim = TakeAim(player, request);
  SCPerformSkill perform;
  perform.obj_id = player.role_id;
  perform.skill_id = request.skill_id;
  perform.skill_level = player.Get<Skills>().all[request.skill_id].level;
  perform.dir = request.dir;
  // Shown before the reach is checked, so a skill that falls short is still seen.
  Show(player, perform);

  // The attribute counts in ten-thousandths: 2500 raises a power of 100 to 125.
  const double more = SkillApi::isConnectSkillSub(request.skill_id)
                          ? GetAttrSum(player, GAME_ATTRIBUTE_TYPE::CONNECT_DAMAGE_POWER) / 10000
                          : 0;
  const double power = skill["power"].Num() * (1 + more);
  const std::string does = skill["does"].Str();  // to the role itself
  if (does == "shield") RaiseShield(player, request.skill_id, skill);
  if (does == "heal") Heal(player, power);
  if (does == "summon") Summon(player, skill);
  // Skills for the role itself end here, and the others only go on within reach.
  if (!does.empty() || Distance(player.Get<Spot>().at, aim.at) > ReachOf(skill) + kLateSteps) return;
  const int push = int(skill["push"].Int());
  if (push && (aim.target || aim.foe)) PushAway(player, aim, push);
  Hit(player, request.skill_id, skill, aim, power);
}

void BurnOn(Player& player, Fights& fights, double elapsed) {
  // Strikes from a copy, so that a change of the list during a strike can't break the loop.
  for (Fights::Burn& burn : std::vector(fights.burns)) {
    if (burn.next > elapsed) continue;
    constexpr int kAnywhere = 1000;
    const Creature* on = player.Get<World>().Find(burn.on);
    // An id that isn't a creature's is taken for a player's. The wide reach means that a burning
    // player can't escape by walking off.
    if (burn.on && !on) StrikePlayer(player, burn.on, burn.power, kAnywhere);
    StrikeAround(player, burn.at, burn.area, on, burn.power);
  }
  for (Fights::Burn& burn : fights.burns) {
    // After a strike the next is due in 1 second.
    burn.next = burn.next > elapsed ? burn.next - elapsed : 1;
    burn.lasts -= elapsed;
    // The poison buff is shared by all burns on one target, so it goes only when none of them has
    // time left. If two end in the same update, the second sees both spent and removes it.
    const bool goes_on = std::ranges::any_of(
        fights.burns, [&](const Fights::Burn& other) { return other.on == burn.on && other.lasts > 0; });
    if (!burn.on || goes_on) continue;
    Player* foe = FindFoe(player, burn.on);
    DelBuff(foe ? *foe : player, burn.on, kPoisonBuff);
    SCRemoveEffect gone;
    gone.obj_id = burn.on;
    gone.effect_type = int(EffectType::Continue);
    gone.effect_id = burn.effect;
    player.Send(gone);
  }
  // Erases last, because the check above needs the whole list.
  std::erase_if(fights.burns, [](const Fights::Burn& burn) { return burn.lasts <= 0; });
}

// --- as time passes ---

// HP and MP recover, faster if the role hasn't been hurt for a while.
void Recover(Player& player, Fights& fights, double elapsed) {
  constexpr double kBreath = 5;
  fights.since_damage += elapsed;
  // The time keeps adding up while the role is dead, and it is reset only when a recovery takes
  // place.
  if ((fights.since_recovery += elapsed) < kBreath || !IsAlive(player)) return;
  fights.since_recovery = 0;
  // After more than 5 seconds without damage a role gets back 10% of its maximum, otherwise 2%.
  // With 1050 HP that is 105 or 21, and never beyond the maximum.
  const double share = fights.since_damage > kBreath ? 0.1 : 0.02;
  for (auto [key, most] :
       {std::pair(CREATURE_HP_L, CREATURE_MAX_HP_L), std::pair(CREATURE_MP, CREATURE_MAX_MP)}) {
    const double full = player.attrs[most], now = player.attrs[key];
    if (now < full) player.SetAttr(key, std::min(full, now + std::floor(full * share)));
  }
}

void Update(Player& player, double elapsed) {
  Fights& fights = player.Get<Fights>();
  // May fall far below 0 while the role rests. That saves up no attacks, as OnNearAttack sets it
  // anew.
  fights.next_attack -= elapsed;
  for (auto& [line, passives] : player.Get<Passives>().of_line)
    for (Passive& passive : passives) passive.goes_on -= elapsed, passive.pause_left -= elapsed;
  // The first test lets the end be told just once, in the update where the time runs out.
  if (fights.shield_lasts > 0 && (fights.shield_lasts -= elapsed) <= 0)
    DelBuff(player, player.role_id, kShieldBuff);
  BurnOn(player, fights, elapsed);
  LetFoesFight(player, elapsed);
  Recover(player, fights, elapsed);
}

// Foes, fires and the beast stay in the last scene.
void Enter(Player& player) {
  Fights& fights = player.Get<Fights>();
  fights.foes.clear();
  fights.burns.clear();
  fights.target = fights.beast = 0;
}

const Answers answers = Answers().On(&OnNearAttack).On(&OnUseSkill).Update(&Update);
const WorldEvents news = WorldEvents().Entered(&Enter);

}  // namespace
