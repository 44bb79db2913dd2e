/*
 * Sends roles into dungeons and other scenes that they leave again, and brings them back.
 * GoToDungeon stores the way out, the time and a visit number in Visit before the transfer;
 * CountTime then runs the time down at each update and ends in LeaveDungeon, which the client can
 * also ask for. EnterDungeon adds the bosses once the role is there, and both it and VisitScene
 * ask CanEnterDungeon first.
 */
#include "realm/dungeon.h"

#include "core/require.h"
#include "core/scene_table.h"
#include "game/dungeon/api.h"
#include "net/dungeon_commands.h"
#include "net/messages/system_0.h"
#include "realm/activity.h"
#include "realm/cross.h"
#include "realm/people.h"

namespace {

struct Visit {
  // By scene: from the cross server the role returns to the boss field where it was, and must be able to leave that, too.
  std::map<int, Spot> ways_out;
  double left = 0;  // seconds
  int number = 0;
};

bool IsAway(Player& player) { return player.Get<Visit>().ways_out.contains(player.Get<Spot>().scene_id); }

int FindScene(int fuben_id) {
  for (const auto& [id, row] : GlobalTable("Config_scenelist").Pairs())
    if (row["fuben"].Int() == fuben_id) return int(id.Int());
  throw std::runtime_error("no scene for dungeon " + std::to_string(fuben_id));
}

// Also when a client returns to the dungeon, or its role revives there.
void TellDungeon(Player& player) {
  const Spot& spot = player.Get<Spot>();
  if (!spot.fuben_id) return;
  player.Send(FubenCmd::kEntered, spot.fuben_id, 1, ReadScene(spot.scene_id)["name"].Str(),
              player.Get<Visit>().left);
}

void CountTime(Player& player, double elapsed) {
  double& left = player.Get<Visit>().left;
  const Spot& here = player.Get<Spot>();
  // Time counts only in spots with a `fuben_id`, and not in a match. VisitScene passes 0 seconds,
  // which would otherwise end the visit at once.
  if (!here.fuben_id || here.match) return;
  left -= elapsed;
  left > 0 ? TellExit(player, left, elapsed) : LeaveDungeon(player);
}

// Loot and corpses of bosses lie for kLies seconds. The training tower sets its own time.
void LeaveTimeForLoot(Player& player, Kill& kill) {
  constexpr double kLies = 45;
  const int fuben = kill.at.fuben_id;
  // Raises the time but never cuts it: 20 seconds left become 45, while 300 stay.
  if (kill.is_boss && fuben && fuben != FubenID::TrainingRoom1 && player.Get<Visit>().left < kLies)
    SetDungeonTime(player, kLies);
}

const Answers dungeons =
    Answers().On(FubenCmd::kLeave, [](Player& player, int64_t) { LeaveDungeon(player); }).Update(&CountTime);
const WorldEvents visits = WorldEvents().Entered(&TellDungeon).Killed(&LeaveTimeForLoot);

}  // namespace

void TellExit(Player& player, double left, double elapsed) {
  // `left` is already reduced by `elapsed`, so each notice comes in the one update that passes its
  // mark, such as from 10.1 to 9.9.
  for (int seconds : {10, 5})
    if (left <= seconds && left + elapsed > seconds)
      Notice(player, std::to_string(seconds) + "秒后将自动退出场景");
}

void GoToDungeon(Player& player, Spot to, double seconds) {
  Visit& visit = player.Get<Visit>();
  // From one dungeon to the next the first way out is kept; otherwise leaving the second would
  // lead back into the first.
  const Spot way_out =
      IsAway(player) ? GetWayOut(*player.role) : TimedActivity::GetWayBack(player, player.Get<Spot>());
  visit.ways_out[to.scene_id] = way_out;
  visit.left = seconds;
  ++visit.number;
  Transfer(player, to);
}

void SetDungeonTime(Player& player, double seconds) {
  player.Get<Visit>().left = seconds;
  TellDungeon(player);
}

// Grows with each visit, so equal numbers mean the same visit, even if the scene is the same.
int GetVisit(Player& player) { return player.Get<Visit>().number; }

// Only for a role that is away: for another scene the lookup adds a default way out, and IsAway
// would then be true there.
Spot GetWayOut(Memory& role) { return role.Get<Visit>().ways_out[role.Get<Spot>().scene_id]; }

// A prisoner is brought back at once (game/pk), and would have paid for nothing.
static bool IsPrisoner(Player& player) {
  const Value rules = Cfg("PkConfig");
  return player.Get<Spot>().scene_id == rules["nSceenId"].Int() &&
         player.attrs[OBJ_ATTR::ACTOR_PK_VALUE] >= rules["LeftJyPkValue"].Num();
}

bool CanEnterDungeon(Player& player, bool tells_player) {
  if (IsPrisoner(player)) {
    if (tells_player) Notice(player, "请先离开监狱");
    return false;
  }
  // Monsters that serve with some power, as a cart does, don't count as a fight.
  auto fights = [](const Creature& who) {
    return who.type == EntityType::Monster && who.hp > 0 && !who.serves.power;
  };
  const bool is_free =
      player.attrs[OBJ_ATTR::CREATURE_HP_L] > 0 &&
      (!player.Get<Spot>().fuben_id || std::ranges::none_of(player.Get<World>().creatures, fights));
  if (!is_free && tells_player) Notice(player, "请先结束当前的战斗");
  return is_free;
}

bool EnterDungeon(Player& player, const DungeonConfig& config) {
  if (!CanEnterDungeon(player)) return false;
  Spot entry = GetEntry(config.scene_id ? config.scene_id : FindScene(config.id));
  entry.fuben_id = config.id;
  GoToDungeon(player, entry, config.seconds);
  // An entry at 10, 20 asks for the first boss at 10, 26 and the next at 12, 26; FindFree has the
  // last word.
  Tile at{entry.at.x, entry.at.y + 6};
  for (int kind : config.bosses) {
    player.Get<World>().Add(player, MakeBoss(kind, FindFree({entry.scene_id, at})));
    at.x += 2;
  }
  return true;
}

bool VisitScene(Player& player, int scene_id) {
  if (!CanEnterDungeon(player) || player.Get<Spot>().scene_id == scene_id) return false;
  GoToDungeon(player, GetEntry(scene_id), 0);
  return true;
}

void LeaveDungeon(Player& player) {
  if (!IsAway(player)) return;
  TransferAlive(player, GetWayOut(*player.role));
  // A role back in a boss field from the cross server still needs the way out of that field. The
  // map is emptied only once the role stands in a scene without one, on its own side.
  if (!IsAway(player) && !IsCross(player.Get<Spot>().scene_id)) player.Get<Visit>().ways_out.clear();
}
