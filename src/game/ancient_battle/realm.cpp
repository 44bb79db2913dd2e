/*
 * Answers requests to enter battlefields on the realm's side. MakeLine turns a table, a guild flag
 * and a set of messages into the config of a BossLine, and entries passes each enter request to
 * one of the four lines with the number of the boss. A line then asks the config's callbacks
 * whether the role may enter and fight, and for the price.
 */
#include "core/require.h"
#include "game/ancient_battle/commands.h"
#include "realm/boss.h"

using enum OBJ_ATTR::Key;
using namespace BattlefieldCmd;

namespace {

// Conditions of equipment are only checked by the client.
bool HasCircle(Player& player, const Value& table, const Value& boss) {
  // A row of the boss's category with this kind of condition refuses roles below its value: {1, 3}
  // stops a role with 2. Without such a row the boss is open.
  constexpr int kCircle = 1;
  for (const Value& group : table["typeCfg"])
    for (const Value& row : group)
      if (row["clientType"] == boss["clientType"].Int(1) && row["cond"][1] == kCircle &&
          player.attrs[ACTOR_CIRCLE] < row["cond"][2].Num())
        return false;
  return true;
}

// The callbacks keep the name of the table and look it up when called. A family line uses the
// guild messages and also requires a guild.
BossLine::Config MakeLine(Name table, bool family, const Battlefield& cmds) {
  return {
      .list = family ? cmds.guild_bosses : cmds.bosses,
      .query = family ? cmds.ask_guild : cmds.ask,
      .update = family ? BossLine::TimesCommand(cmds.guild_boss) : cmds.boss,
      .layers =
          [table](Player&) {
            // All bosses form a single layer, which is why the entries below pass 1.
            return Value::List({{{"bossList", Cfg(table)["allBoss"]}}});
          },
      .can_enter = [family](Player& player,
                            const Value&) { return !family || player.attrs[ACTOR_GUILD_ID] > 0; },
      .can_fight = [table](Player& player, const Value& boss) { return HasCircle(player, Cfg(table), boss); },
      .price = [table](const Value&, const Value& boss) -> Value {
        return {{"type", 0}, {"id", Cfg(table)["nItemId"]}, {"count", boss["needCount"]}};
      }};
}

const BossLine ancient{MakeLine("RemoteCommonBossCfg", false, kAncient)},
    ancient_guilds{MakeLine("RemoteGuildBossCfg", true, kAncient)},
    rein{MakeLine("ReinBattlefieldConfig", false, kRein)},
    rein_guilds{MakeLine("ReinBattlefieldGuildConfig", true, kRein)};

const Answers entries =
    Answers()
        .On(kAncient.enter, [](Player& player, int boss) { ancient.Enter(player, 1, boss); })
        .On(kAncient.enter_guild, [](Player& player, int boss) { ancient_guilds.Enter(player, 1, boss); })
        .On(kRein.enter, [](Player& player, int boss) { rein.Enter(player, 1, boss); })
        .On(kRein.enter_guild, [](Player& player, int boss) { rein_guilds.Enter(player, 1, boss); });

}  // namespace
