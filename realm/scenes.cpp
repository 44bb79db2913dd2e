// Maps of scenes, and the ways from one scene to the next.
#include <random>

#include "core/language.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "engine/base/log.h"
#include "engine/map/land.h"
#include "engine/map/zone.h"
#include "net/messages/system_0.h"
#include "net/messages/system_1.h"
#include "realm/cross.h"
#include "realm/gather.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Scenes with the same map share one Land, which stays loaded for all players. If none can be
// loaded, the empty one is returned, so callers needn't check.
const Land& GetLand(int scene_id) {
  static const Land none;
  static std::map<int, std::shared_ptr<const Land>> lands;
  static std::map<int, int> map_ids;  // by scene; kept, as each step needs it
  // Inserts 0 for a new scene, and is_new tells that the id must still be looked up.
  auto [map_id, is_new] = map_ids.try_emplace(scene_id);
  if (is_new) map_id->second = GetMapId(scene_id);
  auto& land = lands[map_id->second];
  if (!land) land = Land::Load("config/map/" + std::to_string(map_id->second) + ".map");
  return land ? *land : none;
}

// Tiles lie row by row: on a map 100 wide, (5, 2) is entry 205. Everything outside the map counts
// as blocked, so callers may ask about any tile.
int GetZone(Spot spot) {
  const Land& land = GetLand(spot.scene_id);
  const auto [x, y] = spot.at;
  const bool inside = x >= 0 && y >= 0 && x < land.width && y < land.height;
  return inside ? land.zones[size_t(y * land.width + x)] : int(ZONE_TYPE_BLOCK);
}

Tile TileOf(const Value& at) { return {int(at["x"].Int()), int(at["y"].Int())}; }

// The fixed seed makes each player's sequence the same in every run.
struct Chance {
  std::mt19937 random{1};
};

// The first creature of a row stands at its home, the others around it.
Tile FindRoom(Player& player, int scene_id, Tile home, int range, bool at_home) {
  constexpr int kTries = 50;
  std::mt19937& random = player.Get<Chance>().random;
  // An odd width centres the choice on home: range 3 gives 7, so offsets from -3 to 3. Range 0
  // still allows one tile each way.
  const int width = 2 * std::max(range, 1) + 1;
  Tile at = home;
  // With at_home a free home is taken as it is. Otherwise one tile is picked in any case, and from
  // then on at_home is true, so that only a blocked tile leads to another try. After 50 tries the
  // last pick is returned even if it is blocked.
  for (int i = 0; i < kTries && (!at_home || !IsFree({scene_id, at})); ++i, at_home = true)
    at = {home.x + int(random() % width) - width / 2, home.y + int(random() % width) - width / 2};
  return at;
}

// Townsfolk who look like players.
Creature MakePasserBy(Player& player, const Value& row, Tile at) {
  Creature who{.type = EntityType::Role, .kind = int(row["look"].Int()), .name = row["name"].Str(), .at = at};
  who.level = 100;
  who.hp = who.max_hp = 20000;
  who.attack = 600;
  who.defence = 250;
  // Someone whom People knows by this name gets that person's id and attributes, so that the
  // figure in the scene and the entry there are the same one.
  if (const Person* known = People::Find(player, who.name)) {
    who.id = known->id;
    who.attrs = known->attrs;
    who.name = GetNames(player, *known);
  }
  return who;
}

template <class Make>
void AddAll(Player& player, const Value& scene, const char* list, Make make) {
  const int scene_id = int(scene["id"].Int());
  // A row without a count stands for one creature. With `for_all` the numbers start at 1, so a
  // count of 5 adds four, and none of them takes the home tile.
  for (const Value& row : scene[list])
    for (int i = row["for_all"] ? 1 : 0; i < row["count"].Int(1); ++i) {
      const int range = int(row["range"].Int());
      Creature who = make(row, FindRoom(player, scene_id, TileOf(row), range, i == 0));
      // The row's place, not the tile that FindRoom chose, so that a whole group shares one
      // centre.
      who.home = TileOf(row);
      who.range = who.gathers ? 0 : range;  // gather objects don't move
      who.step = int(row["step"].Int(who.step));
      player.Get<World>().Add(player, std::move(who));
    }
}

void AddDwellers(Player& player, const Value& scene) {
  AddAll(player, scene, "people", [&](const Value& row, Tile at) { return MakePasserBy(player, row, at); });
  AddAll(player, scene, "monsters", [](const Value& row, Tile at) {
    constexpr double kBossAway = 60;  // seconds; longer than its corpse lies there
    Creature monster = MakeMonster(int(row["id"].Int()), at);
    if (monster.is_boss) monster.respawn_time = kBossAway;
    return monster;
  });
  AddAll(player, scene, "gathers", [](const Value& row, Tile at) {
    return MakeThing(int(row["id"].Int()), at, row["seconds"].Num(3));
  });
}

// Each time the role enters, also when it returns to its dungeon.
void AddNpcs(Player& player, int scene_id) {
  for (const auto& [id, row] : Cfg("StdNpc").Pairs())
    if (row["scene"].Int() == scene_id)
      player.Get<World>().Add(player, {.type = EntityType::Npc,
                                       .kind = int(id.Int()),
                                       .name = row["name"].Str(),
                                       .home = TileOf(row),
                                       .at = TileOf(row),
                                       .attrs = {{ENTITY_MODEL_ID, double(row["modelid"].Int(id.Int()))}}});
}

void OpenDoors(Player& player, const Value& scene) {
  // Each door leads to a tile of another scene and shows that scene's name.
  for (const Value& door : scene["doors"]) {
    const int to = int(door["scene"].Int());
    player.Get<World>().Open(player, {TileOf(door),
                                      {to, {int(door["to_x"].Int()), int(door["to_y"].Int())}},
                                      ReadScene(to)["name"].Str()});
  }
}

// Whether the role is in a safe zone: sent when that changes.
struct SceneGround {
  bool is_safe = false;
};
void TellArea(Player& player) {
  constexpr int kSafe = 1;
  const Spot& spot = player.Get<Spot>();
  SCAreaAttr area;
  // Remembers what is being sent, for the comparison in `borders`.
  const bool is_safe = player.Get<SceneGround>().is_safe = IsSafeZone(GetZone(spot));
  area.area_name = is_safe ? ReadScene(spot.scene_id)["name"].Str() : L("Map.DangerArea");
  if (is_safe) area.attr_t = {kSafe};
  player.Send(area);
}
// Runs at each update but sends only when the role has crossed into or out of a safe zone.
const Answers borders = Answers().Update([](Player& player, double) {
  if (player.Get<SceneGround>().is_safe != IsSafeZone(GetZone(player.Get<Spot>()))) TellArea(player);
});

void TellScene(Player& player, const Value& scene) {
  const Spot& spot = player.Get<Spot>();
  SCChangeScene change;
  change.scene_name = change.map_name = scene["name"].Str();
  change.scene_id = spot.scene_id;
  change.scene_type = scene["scene_type"].Int();
  change.pos_x = spot.at.x;
  change.pos_y = spot.at.y;
  change.fb_id = spot.fuben_id;
  player.Send(change);
  TellArea(player);
}

// When the role returns to its dungeon, also after a lost link, the fight continues with the same monsters.
void KeepFoes(World& world) {
  // What comes with the scene is added again by Transfer and would otherwise stand there twice.
  // The dead go too, so a monster killed before stays away.
  std::erase_if(world.creatures,
                [](const Creature& who) { return who.comes_with_scene || who.serves.power || who.hp <= 0; });
}

// Entries that are due are copied out first, since they are erased from the list before the
// creatures are added.
void AddWhoComes(Player& player, double elapsed) {
  World& world = player.Get<World>();
  std::vector<Creature> come;
  for (auto& [seconds, next] : world.respawns)
    if ((seconds -= elapsed) <= 0) come.push_back(next);
  std::erase_if(world.respawns, [](const auto& entry) { return entry.first <= 0; });
  for (Creature& next : come) world.Add(player, std::move(next));
}

const Answers comings = Answers().Update(&AddWhoComes);

}  // namespace

// Moves the role and builds the scene around it. The order matters: Vanish runs while Spot still
// names the old place, the client hears of the new scene before what stands in it, and Appear
// comes when the scene is complete.
void Transfer(Player& player, Spot to) {
  const Value scene = ReadScene(to.scene_id);
  // Returns before anything has changed, so the role stays where it was.
  if (!scene) return LogWarning("no scene " + std::to_string(to.scene_id));
  Vanish(player);
  Spot& spot = player.Get<Spot>();
  // Must be worked out before Spot is overwritten. Only a dungeon can go on: with fuben_id 0 even
  // a transfer within the same scene starts with new monsters.
  const bool goes_on =
      to.fuben_id && to.fuben_id == spot.fuben_id && to.scene_id == spot.scene_id && to.match == spot.match;
  const Spot from = std::exchange(spot, to);
  World& world = player.Get<World>();
  goes_on ? KeepFoes(world) : world.creatures.clear();
  world.doors.clear();
  // Also when the fight goes on: monsters that were waiting to return don't come back.
  world.respawns.clear();
  // Gets the old place, as Spot already holds the new one. If it returns true, the rest of the
  // entry is left out here.
  if (ChangeServer(player, from)) return;
  TellScene(player, scene);
  world.TellAll(player);
  // Foes that were kept are still in the list, and adding the rows again would double them.
  if (!goes_on) AddDwellers(player, scene);
  // Covers the NPCs, doors and entry events, but not the dwellers added above.
  world.is_entering = true;
  AddNpcs(player, to.scene_id);
  OpenDoors(player, scene);
  Appear(player);
  WorldEvents::TellEntered(player);
  player.Get<World>().is_entering = false;
}

// Sets just scene and tile, so the spot belongs to no particular dungeon or match.
Spot GetEntry(int scene_id) { return {scene_id, TileOf(ReadScene(scene_id)["entry_point"])}; }

bool IsFree(Spot spot) { return !IsBlockZone(GetZone(spot)); }

// Searches in growing squares around the tile, itself included, so a nearer free tile wins; within
// a square the lowest y, then the lowest x. If nothing is free within 10 tiles, the given tile
// comes back although it is blocked.
Tile FindFree(Spot near) {
  constexpr int kFarthest = 10;
  for (int range = 0; range <= kFarthest; ++range)
    for (int y = -range; y <= range; ++y)
      for (int x = -range; x <= range; ++x) {
        const Tile at{near.at.x + x, near.at.y + y};
        // Only the edge of the square is new: at range 2 that is 16 of 25 tiles, the inner 9 were
        // tried before.
        if (std::max(std::abs(x), std::abs(y)) == range && IsFree({near.scene_id, at})) return at;
      }
  return near.at;
}

// For callers that don't know whether the role is dead: a dead one arrives with full health.
void TransferAlive(Player& player, Spot to) {
  player.attrs[CREATURE_HP_L] > 0 ? Transfer(player, to) : Revive(player, to);
}

void Revive(Player& player, std::optional<Spot> at) {
  // The living are neither moved nor healed, so a repeated request does nothing.
  if (player.attrs[CREATURE_HP_L] > 0) return;
  const double most = player.attrs[CREATURE_MAX_HP_L];
  player.attrs[CREATURE_HP_L] = most;  // for other players, who see the role in Transfer
  // Without a place, the features are asked where the role belongs. If the scene is unknown,
  // Transfer leaves the role there, and it still revives.
  Transfer(player, at ? *at : WorldEvents::AskHome(player));
  player.SetAttr(CREATURE_HP_L, most);
}
