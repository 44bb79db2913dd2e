#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

static Value GetCfg() { return Cfg("SupremeMainlandConfig"); }

static bool CanEnter(Player& player, const Value& layer) {
  const int need = int(layer["needLevel"].Int());
  return need ? player.Get<AllLevels>().of_line["SupremeVein"][{}] >= need
              : player.attrs[OBJ_ATTR::ACTOR_CIRCLE] >= GetCfg()["nCircleLv"].Num();
}

static const BossLine bosses{{.sys_id = ProtocolIDConst::CrossServer,
                              .enter = 83,
                              .enter_form = "L",
                              .list = 127,
                              .query = 84,
                              .list_form = "#*pt",
                              .update = 128,
                              .update_form = "Lpt",
                              .layers = [](Player&) { return GetCfg()["allGrade"]; },
                              .can = &CanEnter,
                              .takes = [](const Value&, const Value&) -> Value {
                                return {{"type", 0}, {"id", GetCfg()["needItem"]}, {"count", 1}};
                              }}};
