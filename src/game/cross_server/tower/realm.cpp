/*
 * Ties the tower and the hall above it to the local server. The layers of the tower are entered
 * through an NPC's dialog, if CanClimb agrees; the bosses of the hall are told to the client by
 * two messages of their own.
 */
#include "core/require.h"
#include "game/cross_server/tower/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"
#include "realm/forge.h"

static Value GetTower() { return Cfg("ReinTowerConfig"); }

// A limit {1, 5} asks for 5 or more on the Samsara line; another kind is measured on the
// GoldenEquip line.
static bool CanClimb(Player& player, const Value& layer) {
  const Value limit = layer["enterLimit"];
  return player.Get<AllLevels>().of_line[limit[1] == TowerCmd::Samsara ? "Samsara" : "GoldenEquip"][{}] >=
         limit[2].Int();
}

static const BossLine tower_bosses{{.layers = [](Player&) { return GetTower()["allLayer"]; },
                                    .can_enter = &CanClimb,
                                    .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
static const CrossGuide tower_guide{
    {.npc = 3414, .dialog = NPC_DIALOG_TYPE::LUN_HUI_TOWER, .enter = [](Player& player, int layer) {
       tower_bosses.Enter(player, layer, 1);
     }}};

// Here these bosses come at any hour, to save players and tests the wait.
static const BossLine hall_bosses{
    {.list = TowerCmd::kBosses, .update = TowerCmd::kBoss, .layers = [](Player&) {
       // The added key goes into a copy, so the row of the config stays as it is.
       Value hall = GetTower()["ReinTempleGodCfg"].Copy();
       hall.Set("bossList", hall["allBoss"]);
       return Value::List({hall});
     }}};
