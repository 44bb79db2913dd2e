/*
 * Plays the server's part for the wilds: counts living bosses for the client, and adds rare
 * monsters with their drops and the guides who take a role there. Scenes are numbered through all
 * lands in the order of the config, and wilds, TellLand and TellHere must agree on that number.
 * Entering a scene sends its living bosses and then places the rare monsters; killing one of those
 * stores its return time, which the next entry checks.
 */
#include "core/game_math.h"
#include "core/require.h"
#include "game/boss/wild/commands.h"
#include "game/boss/wild/types.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/talk.h"

namespace {

Value GetLands() { return Cfg("WildBossCfg")["AllLand"]; }

// The scenes of all lands, one after the other.
Value GetScenes(Player&) {
  Value scenes = Value::NewTable();
  for (const Value& land : GetLands())
    for (Value scene : land["allScence"]) {
      if (!scene["bossList"]) scene.Set("bossList", WildBosses::Of(scene));
      scenes.Push(scene);
    }
  return scenes;
}

// Declared ahead because wilds needs its address, while its body reaches wilds through TellHere
// and TellLand.
void TellAround(Player& player, int scene);
const BossLine wilds{{.layers = &GetScenes, .changed = &TellAround}};

void TellLand(Player& player, int wanted) {
  int scene = 0, land = 0;
  for (const Value& row : GetLands()) {
    Lot<UShort> alive;
    // scene also advances through lands that weren't asked for: with three scenes in the first
    // land, the second land starts at number 4. A wanted land that doesn't exist gets no answer.
    for (size_t i = 0; i < row["allScence"].Count(); ++i)
      alive.Push(UShort(wilds.CountAlive(player, ++scene)));
    if (++land == wanted) player.Send(WildBossCmd::kLand, land, alive);
  }
}

// Tells a role in one of these scenes which of its bosses are alive.
void TellHere(Player& player) {
  int number = 0;
  for (const Value& scene : GetScenes(player)) {
    ++number;
    if (scene["nSceneId"].Int() != player.Get<Spot>().scene_id) continue;
    uint32_t alive = 0;
    const int count = int(scene["bossList"].Count());
    // Bosses 1 and 3 alive give bits 1 and 4, so 5 is sent.
    for (int boss = 1; boss <= count; ++boss)
      alive |= uint32_t(!wilds.IsDead(player, number, boss)) << (boss - 1);
    player.Send(WildBossCmd::kHere, scene["nSceneId"].Int(), alive);
  }
}

void TellAround(Player& player, int scene) {
  TellHere(player);
  int land = 1;
  for (const Value& row : GetLands()) {
    // With three scenes in each land, scene 5 leaves 2 and then -1, so land 2 is told.
    scene -= int(row["allScence"].Count());
    if (scene <= 0) return TellLand(player, land);
    ++land;
  }
}

// --- rare monsters ---

// Two elites, a wanted monster and a lord: the last digit of their monster ids, their places, and the seconds until they respawn, which
// also pass while the role is elsewhere.
enum { Elite = 4, OtherElite, Wanted, Lord };
// Digits start at 4 because the default bosses take 1 to 3; the lord of scene 13 is thus 137.
constexpr struct RareOne {
  int digit;
  Tile at;
  double back = 300;
} kRareOnes[] = {{Elite, {88, 40}}, {OtherElite, {92, 66}}, {Wanted, {80, 62}}, {Lord, {96, 50}, 1800}};
struct RareOnes {
  std::map<int, double> back;  // respawn times by monster id
};

Value FindHere(Player& player) {
  for (const Value& scene : GetScenes(player))
    if (scene["nSceneId"].Int() == player.Get<Spot>().scene_id) return scene;
  return {};
}

void AddRareOnes(Player& player) {
  constexpr double kTougher = 3;  // factor of their HP, compared with guards
  const int scene_id = player.Get<Spot>().scene_id;
  if (!FindHere(player)) return;
  for (const auto& [digit, at, back] : kRareOnes) {
    const bool is_lord = digit == Lord;
    Creature who = (is_lord ? MakeBoss : MakeMonster)(10 * scene_id + digit, FindFree({scene_id, at}));
    // One that hasn't been killed has no entry yet; [] then creates a 0, which lies in the past.
    if (player.Get<RareOnes>().back[who.kind] > player.Get<ServerCalendar>().Now()) continue;
    if (!is_lord) who.hp = who.max_hp *= kTougher;
    who.respawn_time = back;
    player.Get<World>().Add(player, std::move(who));
  }
}

void LeaveOfRareOne(Player& player, const Kill& kill) {
  constexpr int kReward = 646, kMoney = 5;  // kMoney: its place in the drops of a scene
  const Value here = FindHere(player);
  // In scene 13 monster 137 gives 7, the lord, while boss 131 gives 1, which isn't in the table
  // and leaves nothing here.
  const int digit = kill.monster_id - 10 * player.Get<Spot>().scene_id;
  const auto rare = std::ranges::find(kRareOnes, digit, &RareOne::digit);
  if (!here || rare == std::end(kRareOnes)) return;
  player.Get<RareOnes>().back[kill.monster_id] = player.Get<ServerCalendar>().Now() + rare->back;
  const auto leave = [&](const Value& id) {
    PutDown(player, kill.at, {{"type", 0}, {"id", id}, {"count", 1}});
  };
  for (const Value& guide : Cfg("EnterWildBossNpcCfg"))  // also leaves one of the finds that he lists
    if (const Value finds = guide["drops"]; guide["sceneList"][1]["nSceneId"] == here["nSceneId"]) {
      const Value find = finds[GameMath::Rand(1, int(finds.Count()))];
      // A find of type 0 is put down as it is; for another type the scene's fifth drop takes its
      // place.
      PutDown(player, kill.at, find["type"].Int() ? here["drops"][kMoney] : find);  // he names no sum
    }
  if (digit == Wanted) return leave(kReward);
  for (int material : {1, 2}) PutDown(player, kill.at, here["drops"][material]);
  if (digit == Lord && here["totem"]) leave(here["totem"]);
}

bool OnTalk(Player& player, const Creature& npc, const std::string& function) {
  for (const auto& [place, row] : Cfg("EnterWildBossNpcCfg").Pairs()) {
    if (row["npcId"].Int() != npc.kind) continue;
    // The first talk has no function and opens the dialog; a later one names a function and moves
    // the role to the guide's first scene.
    if (function.empty())
      Say(player, npc, NPC_DIALOG_TYPE::WILD_BOSS, "enter", {place.Int()});
    else
      TakeThere(player, row["sceneList"][1]);
    return true;
  }
  return false;
}

const Answers answers =
    Answers().On(WildBossCmd::kAskLand, &TellLand).Sample("MainuiWildTarget", "scene", {{"id", 1105}});
const WorldEvents news = WorldEvents()
                             .Entered([](Player& player) {
                               TellHere(player);
                               AddRareOnes(player);
                             })
                             .Killed([](Player& player, const Kill& kill) { LeaveOfRareOne(player, kill); })
                             .Talked(&OnTalk);

}  // namespace
