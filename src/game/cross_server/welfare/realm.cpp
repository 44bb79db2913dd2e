/*
 * Runs the welfare dungeons at the local server. The NPC's choice goes to EnterWelfare, which
 * takes the cost, moves the role in and sets up the bosses. From then on the world events do the
 * work: a kill drops loot by the number of merges, and the client is told how many bosses are
 * left.
 */
#include "core/require.h"
#include "game/cross_server/welfare/commands.h"
#include "game/cross_server/welfare/welfare.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/drops.h"
#include "realm/dungeon.h"
#include "realm/people.h"

namespace {

// Empty outside these dungeons; the event handlers rely on that to ignore other places.
Value FindDungeon(Player& player) {
  for (const Value& row : Cfg("CrossWelfareCfg"))
    if (row["nFbId"] == player.Get<Spot>().fuben_id) return row;
  return {};
}

void TellLeft(Player& player) {
  const auto left = std::ranges::count_if(player.Get<World>().creatures, [](const Creature& who) {
    return who.type == EntityType::Monster && who.hp > 0 && !who.serves.power;
  });
  player.Send(CrossWelfareCmd::kLeft, left);
}

void EnterWelfare(Player& player, int choice) {
  const Value row = Cfg("CrossWelfareCfg")[choice];
  if (!row || !CanEnterDungeon(player)) return;
  // Paying comes after the other checks, so a refused entry costs nothing.
  if (!Pay(player, row["consume"][1])) return Notice(player, "所需道具不足");
  EnterDungeon(player, {.id = int(row["nFbId"].Int())});
  Tile at = player.Get<Spot>().at;
  for (const Value& boss : row["bossList"]) {
    // The offset adds up: from y = 40 the bosses stand at 50, 60, 70.
    at.y += 10;  // far enough for auto-battle to wait while the last corpse can be dug up
    player.Get<World>().Add(player, MakeBoss(int(boss["nBossId"].Int()), at));
  }
  TellLeft(player);
}

const CrossGuide welfare_guide{{.npc = 3402, .dialog = NPC_DIALOG_TYPE::FU_LI_BOSS, .enter = &EnterWelfare}};

const WorldEvents welfare_news =
    WorldEvents()
        .Entered([](Player& player) {
          if (FindDungeon(player)) TellLeft(player);
        })
        .Killed([](Player& player, Kill& kill) {
          const Value row = FindDungeon(player);
          if (!row) return;
          for (const Value& drop : GetWelfareAwards(row, player.Get<ServerCalendar>().merges))
            PutDown(player, kill.at, drop);
          TellLeft(player);
        });

}  // namespace
