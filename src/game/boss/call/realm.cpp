// Tickets that summon a boss, or the money tree, for the role alone.
#include "core/require.h"
#include "game/boss/call/commands.h"
#include "game/dungeon/api.h"
#include "net/activity_commands.h"
#include "realm/bag.h"
#include "realm/drops.h"
#include "realm/dungeon.h"

namespace {

using CallBossCmd::kShakes;

struct Called {
  int boss = 0;
  int shaken = 0;  // shakes of the money tree
};

bool Call(Player& player, const ItemPtr& item, int, int) {
  for (const Value& row : Cfg("CallBossItemCfg")) {
    if (row["nItemId"].Int() != item->item_id) continue;
    if (!CanEnterDungeon(player)) return false;  // keeps the boss of the current dungeon
    Called& called = player.Get<Called>();
    called = {.boss = int(row["nBossId"].Int())};
    if (!EnterDungeon(player, {.id = int(row["nFbId"].Int())})) return false;
    const Tile at = player.Get<Spot>().at;
    Creature boss = MakeBoss(called.boss, {at.x, at.y + 6});
    boss.is_passive = player.Get<Spot>().fuben_id == FubenID::CALL_MONEY_TREE;
    player.Get<World>().Add(player, std::move(boss));
    return true;
  }
  return false;
}
const ItemUse tickets{ItemKinds::GetIsFunction, &Call};

// Also after a reconnect.
void TellBoss(Player& player) {
  if (player.Get<Spot>().fuben_id == FubenID::CALL_BOSS)
    player.Send(CallBossCmd::kCalled, player.Get<Called>().boss);
}

void OnKill(Player& player, Kill& kill) {
  if (kill.at.fuben_id != FubenID::CALL_BOSS) return;
  const int grade = kill.monster_id % 10;  // the dearer ticket calls the better boss
  for (const Value& drop : Value::List({{{"type", 0}, {"id", 277}, {"count", 5 * grade}},
                                        {{"type", 0}, {"id", 8911}, {"count", 2 * grade}},
                                        {{"type", 19}, {"id", 0}, {"count", 50000 * grade}}}))
    PutDown(player, kill.at, drop);
}

// Each twentieth of its HP that the tree loses is a shake.
void Shake(Player& player, double) {
  if (player.Get<Spot>().fuben_id != FubenID::CALL_MONEY_TREE) return;
  Called& called = player.Get<Called>();
  double left = 0;
  for (const Creature& who : player.Get<World>().creatures)
    if (who.kind == called.boss) left = who.hp / who.max_hp;
  const int shaken = int(kShakes * (1 - left));
  if (shaken <= called.shaken) return;
  for (; called.shaken < shaken; ++called.shaken)
    PutDown(player, player.Get<Spot>(), {{"type", 19}, {"id", 0}, {"count", 5000}});
  player.Send(ActivityCmd::kTreeShaken, shaken);
}

const Answers shakes = Answers().Update(&Shake);
const WorldEvents news = WorldEvents().Entered(&TellBoss).Killed(&OnKill);

}  // namespace
