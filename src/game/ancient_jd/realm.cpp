#include "core/require.h"
#include "realm/boss.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kZones = 4;

// Formations are asked by the client, which knows their suits.
bool HasCircle(Player& player, const Value& layer) {
  const Value cond = layer["needLevel"];
  return cond[1] != 0 || player.attrs[ACTOR_CIRCLE] >= cond[2].Num();
}

const std::vector<std::unique_ptr<BossLine>> zones = [] {
  std::vector<std::unique_ptr<BossLine>> lines;
  for (int zone = 1; zone <= kZones; ++zone)
    lines.push_back(std::make_unique<BossLine>(BossLine::Config{
        .sys_id = ProtocolIDConst::CrossServer,
        .zone = zone,
        .list = 96,
        .list_form = "#*pt",
        .update = 97,
        .update_form = "Lpt",
        .layers = [zone](Player&) { return Cfg("ForbiddenAreaBossConfig")["alllist"][zone]["allGrade"]; },
        .can = &HasCircle,
        .price = [zone](const Value&, const Value& boss) -> Value {
          return {{"type", 0},
                  {"id", Cfg("ForbiddenAreaBossConfig")["alllist"][zone]["needItem"]},
                  {"count", boss["needCount"]}};
        }}));
  return lines;
}();

const BossLine* GetZone(MsgReader& in) {
  const int zone = in.UChar();
  return zone >= 1 && zone <= kZones ? zones[size_t(zone) - 1].get() : nullptr;
}

const Answers answers = Answers(ProtocolIDConst::CrossServer)
                            .On(61,
                                [](Player& player, MsgReader& in) {
                                  if (const BossLine* zone = GetZone(in)) zone->Tell(player);
                                })
                            .On(62, [](Player& player, MsgReader& in) {
                              const BossLine* zone = GetZone(in);
                              const int layer = in.UChar(), boss = in.UChar();
                              if (zone) zone->Enter(player, layer, boss);
                            });

}  // namespace
