#include "realm/world.h"

#include "core/game_math.h"
#include "core/require.h"
#include "engine/map/land.h"
#include "engine/map/zone.h"
#include "net/messages/system_0.h"
#include "realm/claims.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

// --- news ---

namespace {
template <class F>
using Hearers = std::vector<std::pair<int, std::function<F>>>;  // with their system
struct News {
  Hearers<void(Player&, Kill&)> killed;
  Hearers<void(Player&)> entered;
  Hearers<void(Player&, const std::string&)> died;
  Hearers<bool(Player&, const Creature&, const std::string&)> talked;
  Hearers<void(Player&, const std::string&, int, int)> did;
};
News& GetNews() {
  static News news;
  return news;
}
template <class F, class... A>
void Tell(Player& player, const Hearers<F>& hearers, A&... values) {
  for (auto& [sys_id, call] : hearers) player.As(sys_id, [&] { call(player, values...); });
}
}  // namespace

WorldNews& WorldNews::Killed(std::function<void(Player&, Kill&)> call) {
  GetNews().killed.emplace_back(sys_id_, std::move(call));
  return *this;
}
WorldNews& WorldNews::Entered(std::function<void(Player&)> call) {
  GetNews().entered.emplace_back(sys_id_, std::move(call));
  return *this;
}
WorldNews& WorldNews::Died(std::function<void(Player&, const std::string&)> call) {
  GetNews().died.emplace_back(sys_id_, std::move(call));
  return *this;
}
WorldNews& WorldNews::Talked(std::function<bool(Player&, const Creature&, const std::string&)> call) {
  GetNews().talked.emplace_back(sys_id_, std::move(call));
  return *this;
}
WorldNews& WorldNews::Did(Deed call) {
  GetNews().did.emplace_back(sys_id_, std::move(call));
  return *this;
}

void WorldNews::TellKilled(Player& player, Kill& kill) { Tell(player, GetNews().killed, kill); }
void WorldNews::TellEntered(Player& player) { Tell(player, GetNews().entered); }
void WorldNews::TellDied(Player& player, const std::string& killer) { Tell(player, GetNews().died, killer); }
bool WorldNews::TellTalked(Player& player, const Creature& npc, const std::string& function) {
  return std::ranges::any_of(GetNews().talked, [&](auto& hearer) {
    return player.As(hearer.first, [&] { return hearer.second(player, npc, function); });
  });
}
void WorldNews::TellDid(Player& player, const std::string& deed, int of, int total, int64_t times) {
  player.Get<Deeds>().count[deed] += times;
  Tell(player, GetNews().did, deed, of, total);
}

// --- the ground ---

static const Land& GetLand(int scene_id) {
  static std::map<int, std::shared_ptr<const Land>> lands;
  auto& land = lands[scene_id];
  if (!land)
    land = Land::Load(REALM_FOLDER "/../src/game/scene/data/config/map/" + std::to_string(scene_id) + ".map");
  if (!land) throw std::runtime_error("the realm has no map of its scenes");
  return *land;
}

bool IsFree(Spot spot) {
  const Land& land = GetLand(spot.scene_id);
  const auto [x, y] = spot.at;
  const bool inside = x >= 0 && y >= 0 && x < land.width && y < land.height;
  return inside && !IsBlockZone(land.zones[size_t(y * land.width + x)]);
}

void Revive(Player& player, Spot at) {
  if (player.attrs[CREATURE_HP_L] > 0) return;
  const double most = player.attrs[CREATURE_MAX_HP_L];
  player.attrs[CREATURE_HP_L] = most;  // others see it come alive
  Transfer(player, at);
  player.SetAttr(CREATURE_HP_L, most);
}

// --- other players ---

std::vector<Player*> Witnesses(Player& player) {
  std::vector<Player*> others = People::Others(player);
  std::erase_if(others, [here = player.Get<Spot>()](Player* other) {
    const Spot& there = other->Get<Spot>();
    return there.scene_id != here.scene_id || there.fuben_id || here.fuben_id;
  });
  return others;
}

void Show(Player& player, const BaseProtocolStruct& msg) {
  player.Send(msg);
  for (Player* other : Witnesses(player)) other->Send(msg);
}

void Show(Player& player, const Creature& who, const BaseProtocolStruct& msg) {
  who.serves.power ? Show(player, msg) : player.Send(msg);
}

static SCVisibleObjEnterRole Describe(Player& player) {
  SCVisibleObjEnterRole role;
  role.obj_id = player.role_id;
  role.all_name = People::Me(player).GetAllNames();
  role.name_color = 0xffffffff;
  for (auto [key, value] : player.attrs) role.attr.Set(key, value);
  role.attr.Set(ENTITY_X, player.Get<Spot>().at.x);
  role.attr.Set(ENTITY_Y, player.Get<Spot>().at.y);
  role.attr.Set(ENTITY_DIR, 4);
  return role;
}

static std::map<int, double> Attrs(const Creature& who) {
  std::map<int, double> attrs = {{ENTITY_X, who.at.x},        {ENTITY_Y, who.at.y},
                                 {ENTITY_DIR, who.dir},       {ENTITY_MODEL_ID, who.kind},
                                 {CREATURE_HP_L, who.hp},     {CREATURE_MAX_HP_L, who.max_hp},
                                 {CREATURE_LEVEL, who.level}, {CREATURE_MOVE_SPEED, who.step},
                                 {CREATURE_ATTACK_SPEED, 800}};
  for (auto [key, value] : who.attrs) attrs[key] = value;
  return attrs;
}

static SCVisibleObjEnter Describe(const Player& player, const Creature& who) {
  SCVisibleObjEnter creature;
  creature.entity_type = int(who.type);
  creature.obj_id = who.id;
  creature.all_name = who.name;
  creature.name_color = who.is_boss ? 0xffffb74d : 0xffff8a80;
  creature.monster_id = creature.npc_id = who.kind;
  creature.monster_type = int(who.is_boss ? MONSTER_TYPE::BOSS : MONSTER_TYPE::COMMON);
  if (who.serves.power) creature.owner_obj_id = player.role_id;
  if (who.type == EntityType::Hero) creature.monster_race = int(EntityType::Humanoid);
  for (auto [key, value] : Attrs(who)) creature.attr.Set(key, value);
  return creature;
}

static void Meet(Player& player, Player& other) {
  player.Send(Describe(other));
  for (const Creature& who : other.Get<World>().creatures)
    if (who.serves.power) player.Send(Describe(other, who));
}

void Appear(Player& player) {
  for (Player* other : Witnesses(player)) Meet(*other, player), Meet(player, *other);
}

void Vanish(Player& player) {
  for (Player* other : Witnesses(player)) {
    TellGone(*other, player.role_id);
    for (const Creature& who : player.Get<World>().creatures)
      if (who.serves.power) TellGone(*other, who.id);
  }
}

// --- who else is there ---

static void Tell(Player& player, const Creature& who) {
  if (who.type == EntityType::Role) {
    SCVisibleObjEnterRole role;
    role.obj_id = who.id;
    role.all_name = who.name;
    role.name_color = 0xffffffff;
    for (auto [key, value] : Attrs(who)) role.attr.Set(key, value);
    return player.Send(role);
  }
  Show(player, who, Describe(player, who));
}

Creature MakeMonster(int kind, Tile at) {
  const Value known = Cfg("StdMonster")[kind], fights = Cfg("RealmMonsters")[kind];
  return {.type = EntityType::Monster,
          .kind = kind,
          .name = known["name"].Str(),
          .home = at,
          .at = at,
          .level = int(known["level"].Int()),
          .hp = fights["hp"].Num(),
          .max_hp = fights["hp"].Num(),
          .attack = fights["attack"].Num(),
          .defence = fights["defence"].Num(),
          .is_boss = bool(fights["isBoss"]),
          .attrs = {{ENTITY_MODEL_ID, double(known["modelid"].Int(kind))}}};
}

Creature* World::Find(int64_t id) {
  for (Creature& creature : creatures)
    if (creature.id == id) return &creature;
  return nullptr;
}

namespace {
struct Ids {  // those of all players' worlds differ, for servants are seen by others
  int64_t last = 0;
};
}  // namespace

Creature& World::Add(Player& player, Creature creature) {
  // Townsfolk are known by theirs, whenever the player comes back to them.
  if (creature.type == EntityType::Npc)
    creature.id = int64_t(creature.type) << 32 | creature.kind;
  else if (creature.type != EntityType::Role || !creature.id)
    creature.id = int64_t(creature.type) << 32 | ++player.server->Get<Ids>().last;
  Tell(player, creatures.emplace_back(std::move(creature)));
  return creatures.back();
}

void World::Remove(Player& player, int64_t id) {
  const auto who = std::ranges::find(creatures, id, &Creature::id);
  if (who == creatures.end()) return;
  SCVisibleObjLeave leave;
  leave.obj_id = id;
  Show(player, *who, leave);
  creatures.erase(who);
}

void TellGone(Player& player, int64_t obj_id) {
  SCVisibleObjLeave leave;
  leave.obj_id = obj_id;
  player.Send(leave);
}

void Change(Player& player, const Creature& who, int key, double value) {
  SCEntityAttrChange change;
  change.obj_id = who.id;
  change.attr_list = {{UChar(key), value}};
  Show(player, who, change);
}

bool Step(Player& player, Creature& who, int dir) {
  const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, dir, 1);
  if (!IsFree(Spot{player.Get<Spot>().scene_id, {x, y}})) return false;
  who.at = {x, y};
  who.dir = GameMath::GetRightDirection(dir);
  who.rest = who.step / 1000.0;
  SCObjMove move;
  move.obj_id = who.id;
  move.pos_x = x;
  move.pos_y = y;
  Show(player, who, move);
  return true;
}

void Place(Player& player, Creature& who, Tile at) {
  who.at = at;
  SCMomentMove place;
  place.obj_id = who.id;
  place.pos_x = at.x;
  place.pos_y = at.y;
  place.dir = who.dir;
  Show(player, who, place);
}
