// A small world: a town with shops and passers-by, and the valley behind it, where monsters live. Each player
// has one of their own. It follows their steps, and puts back who goes where nobody can.
#include <random>

#include "core/game_math.h"
#include "engine/map/land.h"
#include "engine/map/path_finder.h"
#include "engine/map/zone.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/messages/system_1.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

struct Dweller {
  EntityType type;
  const char* name;
  int kind;  // of NPC or monster, and how it looks
  Tile home;
  int range = 0;   // how far it strays
  int step = 600;  // ms
};

struct Place {
  const char* name;
  Tile door;  // to the other place
  Tile arrival;
  std::vector<Dweller> dwellers;
};

const Place kPlaces[] = {{"落霞镇",
                          {100, 184},
                          {100, 180},
                          {{EntityType::Npc, "药店掌柜", 1, {93, 101}},
                           {EntityType::Npc, "铁匠", 2, {108, 101}},
                           {EntityType::Npc, "镇长", 3, {98, 101}},
                           {EntityType::Role, "青衫客\\听雨阁", 1, {96, 95}, 8, 280},
                           {EntityType::Role, "白衣\\听雨阁", 2, {104, 98}, 8, 300},
                           {EntityType::Role, "紫烟", 3, {100, 92}, 10, 260},
                           {EntityType::Role, "过客", 4, {90, 97}, 12, 320},
                           {EntityType::Monster, "赤焰狼妖", 4, {108, 95}, 3},
                           {EntityType::Monster, "赤焰狼妖", 4, {106, 91}, 3},
                           {EntityType::Monster, "青藤怪", 1, {91, 92}, 2}}},
                         {"落霞山谷",
                          {100, 4},
                          {100, 8},
                          {{EntityType::Role, "独行侠", 3, {98, 20}, 10, 280},
                           {EntityType::Monster, "青藤怪", 1, {90, 26}, 5},
                           {EntityType::Monster, "青藤怪", 1, {96, 24}, 5},
                           {EntityType::Monster, "青藤怪", 1, {104, 30}, 5},
                           {EntityType::Monster, "赤焰狼妖", 4, {80, 52}, 6},
                           {EntityType::Monster, "赤焰狼妖", 4, {90, 62}, 6},
                           {EntityType::Monster, "幽影", 2, {92, 80}, 6},
                           {EntityType::Monster, "幽影", 2, {96, 84}, 6},
                           {EntityType::Monster, "石像鬼", 3, {162, 38}, 4},
                           {EntityType::Monster, "山贼头目", 8, {24, 89}, 3}}}};

const Land& GetLand(int scene_id) {
  static std::shared_ptr<const Land> lands[std::size(kPlaces) + 1];
  auto& land = lands[scene_id];
  if (!land)
    land = Land::Load(REALM_FOLDER "/../src/game/scene/data/config/map/" + std::to_string(scene_id) + ".map");
  if (!land) throw std::runtime_error("the realm has no map of its scenes");
  return *land;
}

class World {
 public:
  void Enter(Player& player, Spot to) {
    spot = player.Get<Spot>() = to;
    dwellers.clear();
    SCChangeScene change;
    change.scene_name = change.map_name = Here().name;
    change.scene_id = to.scene_id;
    change.pos_x = to.at.x;
    change.pos_y = to.at.y;
    player.Send(change);
    SCAreaAttr area;
    area.area_name = Here().name;
    player.Send(area);
    TellDoor(player);
    for (const Dweller& dweller : Here().dwellers) Tell(player, dweller);
    WorldNews::TellEntered(player);
  }

  void Step(Player& player, const RoleStep& step) {
    Tile& at = spot.at;
    const Tile next = Next(at, step.dir);
    if (Tile{step.pos_x, step.pos_y} == at && IsFree({spot.scene_id, next})) {
      at = next;
      player.Get<Spot>() = spot;
      const Tile door = Here().door;  // as large as it looks
      if (std::abs(at.x - door.x) <= 1 && std::abs(at.y - door.y) <= 1)
        Enter(player, {3 - spot.scene_id, kPlaces[2 - spot.scene_id].arrival});
    } else {
      SCRestPos back;
      back.pos_x = at.x;
      back.pos_y = at.y;
      player.Send(back);
    }
  }

  // Whoever strays takes a step now and then, and some in a row. Every other second something happens.
  void Live(Player& player, double elapsed) {
    if ((quiet -= elapsed) < 0) {
      quiet = 2;
      Happen(player, dwellers[random() % dwellers.size()]);
    }
    for (Walker& walker : dwellers) {
      const Dweller& who = *walker.who;
      if (!who.range || walker.hp <= 0 || (walker.rest -= elapsed) > 0) continue;
      walker.rest = who.step / 1000.0;
      if (random() % 12 == 0) walker.rest += double(random() % 4);
      if (random() % 4 == 0) walker.dir = int(random() % 8);
      const Tile next = Next(walker.at, walker.dir);
      const bool strays =
          std::abs(next.x - who.home.x) > who.range || std::abs(next.y - who.home.y) > who.range;
      if (strays || !IsOpen(next)) {
        walker.dir = int(random() % 8);
        continue;
      }
      walker.at = next;
      SCObjMove move;
      move.obj_id = walker.id;
      move.pos_x = next.x;
      move.pos_y = next.y;
      player.Send(move);
    }
  }

 private:
  struct Walker {
    const Dweller* who;
    int64_t id;
    Tile at;
    int dir = 4;
    double rest = 0;
    double hp = kFullHp;
    int level = 80;
    bool rides = false;
  };
  static constexpr double kFullHp = 1000;
  const Place& Here() const { return kPlaces[spot.scene_id - 1]; }

  static Tile Next(Tile from, int dir) {
    const auto [x, y] = GameMath::GetPosByDirAndStep(from.x, from.y, dir, 1);
    return {x, y};
  }
  bool IsOpen(Tile tile) const { return IsFree({spot.scene_id, tile}); }

  // Players mount, dismount and rise in level. Monsters are struck back until they fall, and come home again.
  void Happen(Player& player, Walker& walker) {
    if (walker.who->type == EntityType::Role) {
      if (random() % 4 == 0) return Change(player, walker, CREATURE_LEVEL, ++walker.level);
      walker.rides = !walker.rides;
      Change(player, walker, ACTOR_MOUNT_APPEARANCE, walker.rides ? 1 + walker.who->kind % 3 : 0);
    } else if (walker.who->type == EntityType::Monster && walker.hp > 0) {
      const Tile behind = Next(walker.at, walker.dir + 4);
      if (IsOpen(behind)) Put<SCObjMoveBack>(player, walker, behind);
      Change(player, walker, CREATURE_HP_L, walker.hp = std::max(walker.hp - 350, 0.));
    } else if (walker.who->type == EntityType::Monster) {
      Put<SCMomentMove>(player, walker, walker.who->home);
      Change(player, walker, CREATURE_HP_L, walker.hp = kFullHp);
    }
  }

  static void Change(Player& player, const Walker& walker, int key, double value) {
    SCEntityAttrChange change;
    change.obj_id = walker.id;
    change.attr_list = {{UChar(key), value}};
    player.Send(change);
  }

  template <class Msg>
  static void Put(Player& player, Walker& walker, Tile to) {
    walker.at = to;
    Msg place;
    place.obj_id = walker.id;
    place.pos_x = to.x;
    place.pos_y = to.y;
    if constexpr (requires { place.move_speed; }) place.move_speed = 100;
    player.Send(place);
  }

  void TellDoor(Player& player) {
    SCSpecialEntity door;
    door.obj_id = int64_t(EntityType::Transfer) << 32 | 1;
    door.model_id = 1;
    door.pos_x = Here().door.x;
    door.pos_y = Here().door.y;
    door.name = kPlaces[2 - spot.scene_id].name;
    player.Send(door);
  }

  void Tell(Player& player, const Dweller& who) {
    const int64_t id = int64_t(who.type) << 32 | int64_t(dwellers.size() + 1);
    dwellers.push_back({&who, id, who.home});
    const std::pair<int, double> attrs[] = {{ENTITY_X, who.home.x},
                                            {ENTITY_Y, who.home.y},
                                            {ENTITY_DIR, 4},
                                            {ENTITY_MODEL_ID, who.kind},
                                            {CREATURE_HP_L, kFullHp},
                                            {CREATURE_MAX_HP_L, kFullHp},
                                            {CREATURE_LEVEL, dwellers.back().level},
                                            {CREATURE_MOVE_SPEED, who.step},
                                            {CREATURE_ATTACK_SPEED, 800},
                                            {ACTOR_PROF, 1 + who.kind % 3},
                                            {ACTOR_SEX, who.kind % 2},
                                            {ACTOR_WEAPON_APPEARANCE, who.kind}};
    if (who.type == EntityType::Role) {
      SCVisibleObjEnterRole role;
      role.obj_id = id;
      role.all_name = who.name;
      role.name_color = 0xffffffff;
      for (auto [key, value] : attrs) role.attr.Set(key, value);
      player.Send(role);
    } else {
      SCVisibleObjEnter creature;
      creature.entity_type = int(who.type);
      creature.obj_id = id;
      creature.all_name = who.name;
      creature.name_color = 0xffff8a80;
      creature.monster_id = creature.npc_id = who.kind;
      for (auto [key, value] : attrs) creature.attr.Set(key, value);
      player.Send(creature);
    }
  }

  Spot spot;
  std::vector<Walker> dwellers;
  double quiet = 1;  // seconds until something happens
  std::mt19937 random{1};
};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Get<World>().Enter(player, player.Get<Spot>()); })
        .On([](Player& player, CSMoveReq& step) { player.Get<World>().Step(player, step); })
        .Live([](Player& player, double elapsed) { player.Get<World>().Live(player, elapsed); });

}  // namespace

bool IsFree(Spot spot) {
  const Land& land = GetLand(spot.scene_id);
  const auto [x, y] = spot.at;
  const bool inside = x >= 0 && y >= 0 && x < land.width && y < land.height;
  return inside && !IsBlockZone(land.zones[size_t(y * land.width + x)]);
}

void Transfer(Player& player, Spot to) { player.Get<World>().Enter(player, to); }

void Revive(Player& player, Spot at) {
  if (player.attrs[CREATURE_HP_L] > 0) return;
  Transfer(player, at);
  player.SetAttr(CREATURE_HP_L, player.attrs[CREATURE_MAX_HP_L]);
}
