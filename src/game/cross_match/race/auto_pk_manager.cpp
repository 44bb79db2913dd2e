/*
 * Stages a fight between two teams on the scene, working out moves, blows and damage itself. Init
 * removes the previous staging and creates a role for each fighter in the challenge result of
 * CrossMatch3V3CC; Start then sets a timer on which living fighters look for a target, approach it
 * and strike. When no living fighter has a target or the time is up, the timer stops and
 * CrossMatch3V3CC is told to end the race. The roles stay on the scene until StopAndClean or the
 * next Init removes them.
 */
#include "game/cross_match/race/auto_pk_manager.h"

#include "core/game_math.h"
#include "game/fight/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"

MODULE(AutoPKManager);

using enum OBJ_ATTR::Key;

// Gives 0 to 0.9999, so a pause multiplied by it stays below its full length.
static double Random() { return GameMath::Rand(0, 9999) / 10000.; }

bool AutoPKManager::StagedRole::IsAlive() const { return role && !role->IsRealDead(); }

// --- fighters ---

// The table has no bodies and weapons, so they are chosen here.
static std::vector<PointRaceFighter> ReadRoster(const char* name, int count) {
  // Bodies and weapons go by the place of the row in the table, so the first row gets the first of
  // each. Rows beyond the end of a list get kOther.
  constexpr int kBodies[] = {1,   2,   3,   4,    5,    6,    7,    8,    9,    10,   11,   12,
                             13,  14,  15,  20,   30,   40,   50,   60,   70,   80,   90,   110,
                             120, 130, 140, 1100, 1101, 1200, 1201, 5000, 5001, 5002, 5003, 5004};
  constexpr int kWeapons[] = {1,    2,    3,    4,    5,    10,   20,   30,   40,   50,   60,
                              70,   80,   90,   100,  1000, 1010, 1020, 1030, 1040, 1050, 1060,
                              1070, 1080, 1090, 1100, 1200, 5000, 5001, 5002, 5003, 5004};
  // Starting places are scattered by up to 5 tiles in x and 4 in y, since copies of one row would
  // otherwise stand on the same tile.
  constexpr int kOther = 40, kAside = 5, kAhead = 4;
  auto look = [](const auto& looks, size_t place) {
    return place < std::size(looks) ? looks[place] : kOther;
  };
  std::vector<PointRaceFighter> team;
  // Each round adds all rows again, so 5 rows with a count of 3 give 15 fighters. The place starts
  // from 0 each time, so copies of a row look alike.
  for (; count > 0; --count) {
    size_t place = 0;
    for (const Value& row : Cfg("CLIENT_CROSS_SERVER_CFG")[name]) {
      // Its default values stand in for fields that a row doesn't have.
      const PointRaceFighter usual;
      auto get = [&row](const char* field, auto otherwise) { return row[field].Int(int64_t(otherwise)); };
      team.push_back({.name = row["name"].Str(),
                      .hp = get("hp", usual.hp),
                      .maxHp = get("maxHp", usual.maxHp),
                      .atkMin = get("atkMin", usual.atkMin),
                      .atkMax = get("atkMax", usual.atkMax),
                      .baoRate = get("baoRate", usual.baoRate),
                      .baoValue = get("baoValue", usual.baoValue),
                      .body = look(kBodies, place),
                      .weapon = look(kWeapons, place),
                      .sex = int(get("sex", usual.sex)),
                      .job = int(get("job", usual.job)),
                      .dir = int(get("dir", usual.dir)),
                      .camp = int(get("camp", usual.camp)),
                      .x = int(row["x"].Int()) + GameMath::Rand(-kAside, kAside),
                      .y = int(row["y"].Int()) + GameMath::Rand(-kAhead, kAhead),
                      .super = bool(row["super"])});
      ++place;
    }
  }
  return team;
}

void AutoPKManager::Init(int fake_count) {
  StopAndClean();
  // A reference, so the teams read from the table also replace those in CrossMatch3V3CC. With a
  // count of 0 or less, the result already there is staged.
  auto& result = CrossMatch3V3CC::Instance->challengeResult;
  if (fake_count > 0)
    result = {.myTeam = ReadRoster("auto_pk_roles1", fake_count),
              .otherTeam = ReadRoster("auto_pk_roles2", fake_count)};
  for (const auto* team : {&result.myTeam, &result.otherTeam})
    for (const PointRaceFighter& row : *team) CreateRole(row);
}

void AutoPKManager::CreateRole(const PointRaceFighter& row) {
  auto vo = std::make_shared<RoleVo>();
  // Ids count down and aren't given back, so each role has its own, even across several stagings.
  vo->obj_id = nowObjId_--;
  vo->name = row.name;
  vo->pos_x = row.x;
  vo->pos_y = row.y;
  vo->dir = row.dir;
  // Health has 64 bits and is stored as two halves of 32: 5000000000 becomes 1 in the high half
  // and 705032704 in the low one. Hurt splits it in the same way.
  const std::pair<int, int64_t> attrs[] = {{ENTITY_X, row.x},
                                           {ENTITY_Y, row.y},
                                           {ENTITY_DIR, row.dir},
                                           {ENTITY_MODEL_ID, row.body},
                                           {CREATURE_HP_L, row.hp & 0xFFFFFFFF},
                                           {CREATURE_HP_H, row.hp >> 32},
                                           {CREATURE_MAX_HP_L, row.maxHp & 0xFFFFFFFF},
                                           {CREATURE_MAX_HP_H, row.maxHp >> 32},
                                           {CREATURE_MP, 100},
                                           {CREATURE_MAX_MP, 100},
                                           {CREATURE_MOVE_SPEED, 225},
                                           {CREATURE_ATTACK_SPEED, 500},
                                           {CREATURE_LEVEL, 100},
                                           {ACTOR_SEX, row.sex},
                                           {ACTOR_PROF, row.job},
                                           {ACTOR_WEAPON_APPEARANCE, row.weapon}};
  for (const auto& [key, value] : attrs) vo->SetAttr(key, double(value));
  // Without a scene no fighter is added. A fight started with an empty list ends on its first
  // tick.
  if (!Scene::Instance) return;
  auto* role = static_cast<Role*>(Scene::Instance->CreateObj(vo, SceneObjType::Role));
  if (!role) return;
  // Fighters are kept behind pointers because target points to another of them, and the address
  // must hold while the list grows. The role itself belongs to the scene and is deleted through
  // it.
  roleList_.push_back(std::make_unique<StagedRole>(StagedRole{.row = row, .role = role}));
}

// --- the fight ---

void AutoPKManager::Start() {
  constexpr double kStep = 0.5, kLongest = 60;
  // A second call during a fight changes nothing, so it doesn't put off the end either.
  if (timer_) return;
  ends_ = Status::NowTime + kLongest;
  timer_ = AddRunQuest(ON(OnTimer), kStep);
}

// Ends only the ticking; the roles remain where they are.
void AutoPKManager::Stop() { CancelQuest(timer_); }

void AutoPKManager::StopAndClean() {
  Stop();
  // The list is emptied before the first role is deleted, so code that runs during the deletion
  // finds no fighter with a dead pointer.
  for (const auto& fighter : std::exchange(roleList_, {}))
    if (fighter->role) Scene::Instance->DeleteObj(fighter->role->GetObjId());
}

void AutoPKManager::OnTimer() {
  const double now = Status::NowTime;
  for (const auto& fighter : roleList_) {
    // Fighters act in list order, so one that was struck down earlier in the same tick no longer
    // strikes back.
    if (!fighter->IsAlive() || fighter->nextActionTime >= now) continue;
    // A target is kept until it dies, even if another rival is nearer.
    if (!fighter->target || !fighter->target->IsAlive()) fighter->target = FindTarget(*fighter);
    if (fighter->target && Approach(*fighter)) Attack(*fighter);
  }
  // A target that has just died still counts until its hunter's next turn, when FindTarget gives
  // null. The end is therefore often noticed a tick or more after the last death.
  const bool goes_on = std::ranges::any_of(
      roleList_, [](const auto& fighter) { return fighter->IsAlive() && fighter->target; });
  if (goes_on && now < ends_) return;
  // The timer is off before the race is ended, so a Start that follows from it isn't ignored.
  Stop();
  CrossMatch3V3CC::Instance->EndPointRace();
}

// Takes the first living rival in list order, not the nearest. Camp 1 is one side and all other
// numbers form the other, so camps 2 and 3 don't fight each other.
AutoPKManager::StagedRole* AutoPKManager::FindTarget(const StagedRole& fighter) const {
  for (const auto& other : roleList_)
    if (other->IsAlive() && (other->row.camp == 1) != (fighter.row.camp == 1)) return other.get();
  return nullptr;
}

// Warriors walk to their target, others move around their starting point. Returns whether the fighter can
// strike now.
bool AutoPKManager::Approach(StagedRole& fighter) const {
  constexpr double kReach = 2, kWalks = 2, kWanders = 5;
  const Tile at = fighter.role->GetLogicPos(), to = fighter.target->role->GetLogicPos();
  const double now = Status::NowTime;
  const bool may_move = fighter.nextMoveTime < now;
  // The last digit of the job decides: 1 and 11 walk up to the target, 2 and 12 keep their
  // distance.
  if (fighter.row.job % 10 <= 1) {
    const double distance = GameMath::GetDistance(at.x, at.y, to.x, to.y, true);
    // Two roles on one tile would cover each other, so this one steps aside. It may strike in the
    // same turn, as 0 is within reach.
    if (distance == 0) fighter.role->DoMove({to.x + 1, to.y});
    if (distance < kReach) return true;
    if (!may_move) return false;
    // A pause of up to 2 seconds, so that the walk isn't ordered anew on each tick.
    fighter.nextMoveTime = now + kWalks * Random();
    fighter.role->DoMove(to);
    return false;
  }
  // Between moves these fighters strike from any distance. A turn spent on moving brings no blow.
  if (!may_move) return true;
  fighter.nextMoveTime = now + kWanders * Random();
  // Measured from the starting point and not from the present place, so the fighter never strays
  // more than 2 steps from it.
  const auto [x, y] =
      GameMath::GetPosByDirAndStep(fighter.row.x, fighter.row.y, GameMath::Rand(0, 7), GameMath::Rand(1, 2));
  fighter.role->DoMove({x, y});
  return false;
}

// Shows an effect that flies from one fighter to another.
static void Throw(int effect, int64_t from, Tile at, Tile to) {
  constexpr int kFlies = 300;  // ms
  auto vo = std::make_shared<EffectObjVo>();
  vo->deliverer_obj_id = from;
  vo->entity_type = EntityType::Effect;
  vo->effect_type = EffectType::Fly;
  vo->effect_id = effect;
  vo->pos_x = at.x;
  vo->pos_y = at.y;
  vo->target_pos_x = to.x;
  vo->target_pos_y = to.y;
  vo->remain_time = kFlies;
  Scene::Instance->CreateEffectObj(vo);
}

void AutoPKManager::Attack(StagedRole& fighter) {
  constexpr double kLeast = 0.4, kMore = 0.6;
  Role &role = *fighter.role, &target = *fighter.target->role;
  // The pause is 0.4 to just under 1 second, but turns come only every half second. A pause of
  // 0.45 thus ends at the next tick and one of 0.7 at the one after.
  fighter.nextActionTime = Status::NowTime + kLeast + kMore * Random();

  const Tile at = role.GetLogicPos(), to = target.GetLogicPos();
  // Jobs ending in 0 use the actions of 1, which matches Approach, where they also count as
  // warriors.
  const Value actions = Cfg("CLIENT_CROSS_SERVER_CFG")["auto_pk_action"][std::max(fighter.row.job % 10, 1)];
  // Actions are numbered from 1. The inner max keeps the range valid when the list is empty.
  const Value action = actions[GameMath::Rand(1, std::max(int(actions.Count()), 1))];
  role.DoAttack(int(action["skill"].Int()), 1, 0, GameMath::GetDirectionNumber(to.x - at.x, to.y - at.y));
  if (const Value effect = action["selfEffect"])
    role.AddEffect(int(effect.Int()), EffectType::Explode, action["selfEffectTime"].Num());
  if (const Value effect = action["targetEffect"])
    target.AddEffect(int(effect.Int()), EffectType::Explode, action["targetEffectTime"].Num());
  if (const Value effect = action["flyEffect"]) Throw(int(effect.Int()), role.GetObjId(), at, to);
  // The damage falls at once and doesn't wait for the flying effect to arrive.
  Hurt(*fighter.target, fighter.row);
}

void AutoPKManager::Hurt(StagedRole& fighter, const PointRaceFighter& by) {
  Role& role = *fighter.role;
  // The rate is in ten-thousandths: 2500 covers the rolls 1 to 2500, a chance of 25%.
  const bool is_critical = GameMath::Rand(1, 10000) <= by.baoRate;
  // A critical hit adds a fixed amount and doesn't multiply: a roll of 150 with a baoValue of 80
  // gives 230.
  const int64_t damage = GameMath::Rand(int(by.atkMin), int(by.atkMax)) + (is_critical ? by.baoValue : 0);
  // Health stops at 0, or at 1 for a super fighter, which therefore can't be killed. With 5 left,
  // a blow of 8 leaves 0 or 1.
  const int64_t least = fighter.row.super ? 1 : 0, left = std::max(role.GetHp() - damage, least);
  role.SetAttr(CREATURE_HP_H, double(left >> 32));
  role.SetAttr(CREATURE_HP_L, double(left & 0xFFFFFFFF));

  constexpr int kCritical = 16;
  constexpr float kAbove = 80;
  const Point point = role.GetRealPos();
  // Shows the full damage of the blow, even if less health was left.
  FightApi::OnChangeHp(point.x, point.y + role.GetFixedHeight(), damage, 0, fighter.row.camp == 1);
  // A critical hit shows a second sign of its own, which carries no damage.
  if (is_critical) FightApi::OnChangeHp(point.x, point.y + kAbove, 0, kCritical, false);
}
