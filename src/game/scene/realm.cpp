// A small world: a town with shops and passers-by, and the valley behind it, where monsters live. It follows the role's steps,
// and puts back who goes where nobody can.
#include <random>

#include "core/game_math.h"
#include "core/require.h"
#include "net/messages/system_0.h"
#include "net/messages/system_1.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

struct Dweller {
  EntityType type;
  int kind;  // of NPC or monster, and how it looks
  Tile home;
  int range = 0;               // how far it strays
  const char* name = nullptr;  // monsters have theirs in StdMonster
  int step = 600;              // ms
  int count = 1;               // of its kind around there
};

struct Scenery {
  const char* name;
  Tile door;  // to the other one
  Tile arrival;
  std::vector<Dweller> dwellers;
};

using enum EntityType;
const Scenery kScenes[] = {{"落霞镇",
                            {100, 184},
                            {100, 180},
                            {{Npc, 1, {93, 101}, 0, "药店掌柜"},
                             {Npc, 2, {105, 101}, 0, "铁匠"},
                             {Npc, 3, {98, 101}, 0, "镇长"},
                             {Role, 1, {96, 95}, 8, "青衫客", 280},
                             {Role, 2, {104, 98}, 8, "白衣", 300},
                             {Role, 3, {100, 92}, 10, "紫烟", 260},
                             {Role, 4, {90, 97}, 12, "过客", 320}}},
                           {"落霞山谷",
                            {100, 4},
                            {100, 8},
                            {{Role, 3, {98, 20}, 10, "独行侠", 280},
                             {Monster, 1, {98, 26}, 8, nullptr, 600, 8},
                             {Monster, 4, {86, 57}, 8, nullptr, 500, 6},
                             {Monster, 2, {94, 82}, 7, nullptr, 500, 5},
                             {Monster, 3, {162, 38}, 5, nullptr, 700, 3},
                             {Monster, 8, {24, 89}, 3},
                             {Monster, 5, {80, 47}, 4, nullptr, 700, 6},
                             {Monster, 6, {62, 44}, 4, nullptr, 600, 6},
                             {Monster, 7, {44, 52}, 4, nullptr, 600, 5},
                             {Monster, 9, {30, 70}, 2}}}};

class Walks {
 public:
  void Enter(Player& player, Spot to) {
    Vanish(player);
    player.Get<Spot>() = to;
    World& world = player.Get<World>();
    world.creatures.clear();
    const Scenery& here = Here(to.scene_id);
    SCChangeScene change;
    change.scene_name = change.map_name = here.name;
    change.scene_id = to.scene_id;
    change.pos_x = to.at.x;
    change.pos_y = to.at.y;
    change.fb_id = to.fuben_id;
    player.Send(change);
    SCAreaAttr area;
    area.area_name = here.name;
    player.Send(area);
    if (!to.fuben_id) {
      TellDoor(player, to.scene_id);
      for (const Dweller& dweller : here.dwellers)
        for (int i = 0; i < dweller.count; ++i) world.Add(player, Make(player, dweller, to.scene_id, i > 0));
    }
    Appear(player);
    WorldNews::TellEntered(player);
  }

  void Go(Player& player, const RoleStep& step) {
    Spot& spot = player.Get<Spot>();
    const auto [x, y] = GameMath::GetPosByDirAndStep(spot.at.x, spot.at.y, step.dir, 1);
    const bool can = player.attrs[CREATURE_HP_L] > 0 && Tile{step.pos_x, step.pos_y} == spot.at;
    if (can && IsFree({spot.scene_id, {x, y}})) {
      spot.at = {x, y};
      SCObjMove move;
      move.obj_id = player.role_id;
      move.pos_x = x;
      move.pos_y = y;
      for (Player* other : Witnesses(player)) other->Send(move);
      if (!spot.fuben_id && Distance(spot.at, Here(spot.scene_id).door) <= 1)  // as large as it looks
        Enter(player, {3 - spot.scene_id, Here(3 - spot.scene_id).arrival});
    } else {
      SCRestPos back;
      back.pos_x = spot.at.x;
      back.pos_y = spot.at.y;
      player.Send(back);
    }
  }

  // Whoever strays takes a step now and then, and some in a row. Now and then a passer-by mounts or rises in level.
  void Live(Player& player, double elapsed) {
    std::vector<Creature*> players;
    for (Creature& who : player.Get<World>().creatures) {
      if (who.type == Role && who.hp > 0) players.push_back(&who);
      if (!who.range || who.fights || who.hp <= 0 || (who.rest -= elapsed) > 0) continue;
      if (random() % 4 == 0) who.dir = int(random() % 8);
      const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, who.dir, 1);
      if (Distance({x, y}, who.home) > who.range || !Step(player, who, who.dir))
        who.dir = int(random() % 8);
      else if (random() % 12 == 0)
        who.rest += double(random() % 4);
    }
    if ((quiet -= elapsed) > 0 || players.empty()) return;
    quiet = 4;
    Creature& who = *players[random() % players.size()];
    if (random() % 4 == 0) return Change(player, who, CREATURE_LEVEL, ++who.level);
    double& mount = who.attrs[ACTOR_MOUNT_APPEARANCE];
    Change(player, who, ACTOR_MOUNT_APPEARANCE, mount = mount ? 0 : 1 + who.kind % 3);
  }

 private:
  static const Scenery& Here(int scene_id) { return kScenes[scene_id - 1]; }

  static void TellDoor(Player& player, int scene_id) {
    SCSpecialEntity door;
    door.obj_id = int64_t(Transfer) << 32 | 1;
    door.model_id = 1;
    door.pos_x = Here(scene_id).door.x;
    door.pos_y = Here(scene_id).door.y;
    door.name = Here(3 - scene_id).name;
    player.Send(door);
  }

  Creature Make(Player& player, const Dweller& dweller, int scene_id, bool somewhere) {
    Creature who{.type = dweller.type,
                 .kind = dweller.kind,
                 .home = dweller.home,
                 .range = dweller.range,
                 .step = dweller.step};
    who.at = who.home;
    const int width = 2 * std::max(who.range, 1) + 1;
    for (; somewhere || !IsFree({scene_id, who.at}); somewhere = false)
      who.at = {who.home.x + int(random() % width) - width / 2,
                who.home.y + int(random() % width) - width / 2};
    if (who.type == Monster) {
      Creature monster = MakeMonster(who.kind, who.at);
      monster.home = who.home;
      monster.range = who.range;
      monster.step = who.step;
      return monster;
    } else {
      who.name = dweller.name;
      who.level = 100;
      who.hp = who.max_hp = 20000;
      who.attack = 600;
      who.defence = 250;
      if (const Person* known = People::Find(player, who.name)) {
        who.id = known->id;
        who.attrs = known->attrs;
        if (!known->guild.empty()) who.name += "\\" + known->guild;
      }
    }
    return who;
  }

  double quiet = 1;  // seconds until something happens
  std::mt19937 random{1};
};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Get<Walks>().Enter(player, player.Get<Spot>()); })
        .Leave(&Vanish)
        .On([](Player& player, CSMoveReq& step) { player.Get<Walks>().Go(player, step); })
        .Live([](Player& player, double elapsed) { player.Get<Walks>().Live(player, elapsed); });

}  // namespace

void Transfer(Player& player, Spot to) { player.Get<Walks>().Enter(player, to); }
