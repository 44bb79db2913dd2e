/*
 * Plays the server's side of the sword halls for the local realm. At start it builds one BossLine
 * for each zone, with the zone's layers, entry check and price. The two client messages are then
 * passed to the line of the zone they name: one tells the player its bosses, the other enters a
 * fight.
 */
#include "core/require.h"
#include "game/ancient_jd/commands.h"
#include "realm/boss.h"

using enum OBJ_ATTR::Key;

namespace {

using AncientJDCmd::kZones;

// Conditions on formations are only checked by the client.
bool HasCircle(Player& player, const Value& layer) {
  const Value cond = layer["needLevel"];
  // With {0, 2}, a role with 1 rebirth is refused and one with 2 may enter.
  return cond[1] != 0 || player.attrs[ACTOR_CIRCLE] >= cond[2].Num();
}

// Zone 1 sits at index 0. The callbacks look up the config when called, so building the lines at
// start does not read it.
const std::vector<std::unique_ptr<BossLine>> zones = [] {
  std::vector<std::unique_ptr<BossLine>> lines;
  for (int zone = 1; zone <= kZones; ++zone)
    lines.push_back(std::make_unique<BossLine>(BossLine::Config{
        .zone = zone,
        .list = AncientJDCmd::kBosses,
        .update = AncientJDCmd::kBoss,
        .layers = [zone](Player&) { return Cfg("ForbiddenAreaBossConfig")["alllist"][zone]["allGrade"]; },
        .can_enter = &HasCircle,
        .price = [zone](const Value&, const Value& boss) -> Value {
          return {{"type", 0},
                  {"id", Cfg("ForbiddenAreaBossConfig")["alllist"][zone]["needItem"]},
                  {"count", boss["needCount"]}};
        }}));
  return lines;
}();

const BossLine* GetZone(int zone) {
  // The number comes from the client and is checked before it becomes an index: 0 and 5 give null,
  // and both handlers then ignore the message.
  return zone >= 1 && zone <= kZones ? zones[size_t(zone) - 1].get() : nullptr;
}

const Answers answers = Answers()
                            .On(AncientJDCmd::kAskBosses,
                                [](Player& player, int zone) {
                                  if (const BossLine* line = GetZone(zone)) line->Tell(player);
                                })
                            .On(AncientJDCmd::kEnter, [](Player& player, int zone, int layer, int boss) {
                              if (const BossLine* line = GetZone(zone)) line->Enter(player, layer, boss);
                            });

}  // namespace
