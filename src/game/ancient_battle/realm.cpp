#include "core/require.h"
#include "realm/boss.h"

using enum OBJ_ATTR::Key;

namespace {

// What the lines of equipment ask for is left to the client, which knows them all.
bool HasCircle(Player& player, const Value& table, const Value& boss) {
  constexpr int kCircle = 1;
  for (const Value& group : table["typeCfg"])
    for (const Value& row : group)
      if (row["clientType"] == boss["clientType"].Int(1) && row["cond"][1] == kCircle &&
          player.attrs[ACTOR_CIRCLE] < row["cond"][2].Num())
        return false;
  return true;
}

BossLine::Config MakeLine(Name table, bool family, int requests, int answers) {
  return {
      .sys_id = ProtocolIDConst::Misc2,
      .enter = requests,
      .enter_form = "p",
      .list = answers,
      .query = requests + 1,
      .list_form = "*t",
      .update = answers + 1,
      .update_form = family ? "mt" : "pt",
      .layers =
          [table](Player&) {
            return Value::List({{{"bossList", Cfg(table)["allBoss"]}}});
          },
      .can = [family](Player& player, const Value&) { return !family || player.attrs[ACTOR_GUILD_ID] > 0; },
      .can_fight = [table](Player& player, const Value& boss) { return HasCircle(player, Cfg(table), boss); },
      .price = [table](const Value&, const Value& boss) -> Value {
        return {{"type", 0}, {"id", Cfg(table)["nItemId"]}, {"count", boss["needCount"]}};
      }};
}

const BossLine lines[]{
    BossLine{MakeLine("RemoteCommonBossCfg", false, 170, 213)},
    BossLine{MakeLine("RemoteGuildBossCfg", true, 172, 215)},
    BossLine{MakeLine("ReinBattlefieldConfig", false, 174, 217)},
    BossLine{MakeLine("ReinBattlefieldGuildConfig", true, 176, 219)},
};

}  // namespace
