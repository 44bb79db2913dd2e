/*
 * Serves the temples' bosses on the local server by describing them to a BossLine. CanEnter
 * repeats the demands on level, circle and worn pieces with the server's own numbers, so entry
 * does not depend on what the client checked.
 */
#include "core/require.h"
#include "game/four_temple/commands.h"
#include "realm/boss.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

static bool CanEnter(Player& player, const Value& temple) {
  // kConds has five entries, so types up to 4 have a condition and a higher one is refused before
  // the lookup.
  if (temple["type"].Int() >= std::ssize(FourTempleCmd::kConds)) return false;
  const Value cond = Cfg("GameCond")[FourTempleCmd::kConds[temple["type"].Int()]];
  int worn = 0;  // pieces of the temple's beast
  // The first half of a place is the beast's number; a piece at level 0 does not count.
  for (const auto& [place, level] : player.Get<AllLevels>().of_line["ZZEquip"])
    worn += place.first == temple["type"].Int() && level > 0;
  return worn >= temple["needEquipCount"].Int() && player.attrs[CREATURE_LEVEL] >= cond["RoleLevel"].Num() &&
         player.attrs[ACTOR_CIRCLE] >= cond["RoleCircle"].Num();
}

static const BossLine bosses{{.enter = FourTempleCmd::kEnter,
                              .list = FourTempleCmd::kBosses,
                              .query = FourTempleCmd::kAskBosses,
                              .update = FourTempleCmd::kBoss,
                              .layers = [](Player&) { return Cfg("FourImagesTempleConfig"); },
                              .can_enter = &CanEnter,
                              .points = ACTOR_TAO_FA_POINT}};
