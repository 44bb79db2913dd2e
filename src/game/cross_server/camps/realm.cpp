/*
 * Runs the bosses of the three territories, the guides who let roles in, and the answer to the
 * client's query. Lines and guides stand in arrays indexed by camp - 1, so both must list the
 * camps in the order 1 to 3.
 */
#include "core/require.h"
#include "game/cross_server/camps/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"
#include "realm/drops.h"

using enum OBJ_ATTR::Key;

namespace {

BossLine::Config Territory(int camp) {
  return {.zone = camp,
          .list = CampCmd::kBosses,
          .update = CampCmd::kBoss,
          .layers = [camp](Player&) { return Cfg("TerritoryBossCfg")["territoryList"][camp]["allBoss"]; },
          .can_enter =
              [](Player& player, const Value& layer) {
                // Only the first number of needCircle counts here, as the lowest circle that may
                // enter.
                return player.attrs[ACTOR_CIRCLE] >= layer["needCircle"][1].Num();
              },
          .points = ACTOR_TAO_FA_POINT,
          .killed =  // bosses of other camps have more loot
          [camp](Player& player, int, int) {
            if (camp != GetCamp(player))
              PutDown(player, player.Get<Spot>(), {{"type", 19}, {"id", 0}, {"count", 50000}});
          }};
}
const BossLine territories[] = {BossLine(Territory(1)), BossLine(Territory(2)), BossLine(Territory(3))};

CrossGuide::Config Guide(int camp) {
  // Camps 1 to 3 have the guides 3409 to 3411.
  return {.npc = 3408 + camp,
          .dialog = NPC_DIALOG_TYPE::TERRITORY_BOSS,
          .enter = [camp](Player& player, int layer) { territories[camp - 1].Enter(player, layer, 1); },
          .extras = [camp](Player&) { return std::vector<int64_t>{camp}; }};
}
const CrossGuide camp_guides[] = {CrossGuide(Guide(1)), CrossGuide(Guide(2)), CrossGuide(Guide(3))};

const Answers camp_query = Answers().On(CampCmd::kAskBosses, [](Player& player, int camp) {
  // Other numbers get no answer, as they would index outside of the array.
  if (camp >= 1 && camp <= 3) territories[camp - 1].Tell(player);
});

}  // namespace
