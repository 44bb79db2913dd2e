/*
 * Serves the three temples on the realm's side. Describe turns a temple's config into a BossLine,
 * which decides who may enter a layer and what a boss costs, and a guide for each temple passes
 * players on to it. Clients that ask for a temple's bosses are answered from the same table.
 */
#include "core/require.h"
#include "game/boss/api.h"
#include "game/cross_server/temples/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

namespace {

using namespace TempleCmd;

Value GetRootCfg(int temple) { return Cfg("SupremeTempleConfig")[temple]; }

// An unknown kind gives -1, so no requirement of 0 or more is met by it.
double GetReached(Player& player, int kind) {
  const PieceLine suits{.name = "ZZEquip", .slots = 8};
  switch (kind) {
    case Demons: return player.Get<AllLevels>().of_line["XinMo"][{}];
    case Tiger: return suits.GetStage(player, BH);
    case Circle: return player.attrs[ACTOR_CIRCLE];
    case Bird: return suits.GetStage(player, ZQ);
    default: return -1;
  }
}

BossLine::Config Describe(int temple) {
  return {.zone = temple,
          .list = TempleCmd::kBosses,
          .update = TempleCmd::kBoss,
          .kind = Boss::ZZQL + temple - QL,
          .layers = [temple](Player&) { return GetRootCfg(temple)["allGrade"]; },
          .can_enter =
              [](Player& player, const Value& layer) {
                const Value need = layer["needLevel"];
                return GetReached(player, int(need[1].Int())) >= need[2].Num();
              },
          .item_cost = [temple](const Value&, const Value& boss) -> Value {
            // The item is the same for the whole temple, while the count is the boss's own.
            return {{"type", 0}, {"id", GetRootCfg(temple)["needItem"]}, {"count", boss["needCount"]}};
          }};
}
// In the order of Temple, since a line is looked up by temple - 1.
const BossLine temples[] = {BossLine(Describe(QL)), BossLine(Describe(BH)), BossLine(Describe(ZQ))};

// The NPC ids follow the temples: 3430, 3431 and 3432.
CrossGuide::Config Guide(int temple, NPC_DIALOG_TYPE dialog) {
  return {.npc = 3429 + temple, .dialog = dialog, .enter = [temple](Player& player, int layer) {
            temples[temple - 1].Enter(player, layer, 1);
          }};
}
const CrossGuide temple_guides[] = {CrossGuide(Guide(QL, NPC_DIALOG_TYPE::ZZ_QL)),
                                    CrossGuide(Guide(BH, NPC_DIALOG_TYPE::ZZ_BH)),
                                    CrossGuide(Guide(ZQ, NPC_DIALOG_TYPE::ZZ_ZQ))};

// They need no `enter`: their dialog sends kGoToHall or kGoToCity itself.
const CrossGuide porters[] = {CrossGuide({.npc = 3417, .dialog = NPC_DIALOG_TYPE::ZZ_ENTER}),
                              CrossGuide({.npc = 3434, .dialog = NPC_DIALOG_TYPE::ZZ_TU})};

const Answers temple_query = Answers().On(TempleCmd::kAskBosses, [](Player& player, int temple) {
  // The number comes from the client as a byte: 0 or 4 would index outside the table.
  if (temple >= QL && temple <= ZQ) temples[temple - 1].Tell(player);
});

}  // namespace
