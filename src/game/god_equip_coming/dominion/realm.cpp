/*
 * Serves both domains on the realm's side: it announces the period, answers requests for bosses
 * and checks who may enter. On entering the game a player is sent the nobles' period unasked,
 * which makes the client request its layers; the treasures' period is sent on request. Both are
 * sent as period 1 with a full week left.
 */
#include "core/require.h"
#include "game/god_equip_coming/commands.h"
#include "game/nobility/api.h"
#include "game/vip/api.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;
using namespace GodDomainCmd;

namespace {

constexpr int kNow = 1;                // the period that runs here, always
constexpr uint32_t kWeek = 7 * 86400;  // seconds that the client counts down

// The row is taken by position, while the client searches for nId equal to the period it was sent.
// The first row therefore has to carry nId 1.
Value GetLayers() { return Cfg("GodDomainCfg")["allActivity"][kNow]["allGrade"]; }
Value GetLevel(const Value& layer) { return layer["needLev"]["lebvel"]; }

const BossLine nobles{
    {.enter = kEnter,
     .list = kBosses,
     .query = kAskBosses,
     .update = kBoss,
     .layers = [](Player&) { return GetLayers(); },
     .boss_row = [](Player& player, const Value& layer) { return CombineRow(player, layer["combineslist"]); },
     .can_enter =
         [](Player& player, const Value& layer) {
           // The quest exception holds for the first layer only, like the client's own check.
           return GetNobility(player) >= GetLevel(layer).Int() ||
                  (layer == GetLayers()[1] && HasOpenVipQuest(player, VipQuest::DominionBoss));
         },
     .points = ACTOR_DOMINION_POWER,
     .entered = [](Player& player, int layer, int) { player.Send(kEntered, layer); }}};

// Only the client checks the levels of the treasures.
const BossLine treasures{
    {.enter = kEnterTreasures,
     .list = kTreasureBosses,
     .query = kAskTreasureBosses,
     .update = kTreasureBoss,
     .layers =
         [](Player&) {
           // The path ends in the number of the period. The client builds the same name from the
           // kNow it receives, so a change of kNow has to be made here too.
           return Require("scripts/config/server/config/JewelPavilion/CrossGod1")[1]["allGrade"];
         },
     .points = ACTOR_DOMINION_POWER,
     .tombs = true,
     .entered = [](Player& player, int layer, int) { player.Send(kTreasuresEntered, layer); }}};

// The monster id also tells the layer.
void CallBack(Player& player, int, int monster) {
  // Revive is given the whole price list, whereas the client displays its first entry.
  treasures.Revive(player, monster, Cfg("CrossGodDomainCfg")["reliveConsumes"]);
}

const Answers answers = Answers()
                            .Enter([](Player& player) { player.Send(GodDomainCmd::kPeriod, kNow, kWeek); })
                            .On(kAskTreasures, [](Player& player) { player.Send(kTreasures, kNow, kWeek); })
                            .On(kCallBack, &CallBack);

}  // namespace
