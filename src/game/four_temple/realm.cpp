#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

// The pieces of the temple's beast, all of one line.
static bool CanEnter(Player& player, const Value& temple) {
  const Value cond = Cfg("GameCond")[temple["openCond"].Str()];
  int worn = 0;
  for (const auto& [place, level] : player.Get<AllLevels>().of_line["ZZEquip"])
    worn += place.first == temple["type"].Int() && level > 0;
  return worn >= temple["needEquipCount"].Int() && player.attrs[CREATURE_LEVEL] >= cond["RoleLevel"].Num();
}

static const BossLine bosses{{.sys_id = ProtocolIDConst::CrossServer,
                              .enter = 81,
                              .enter_form = "L",
                              .list = 125,
                              .query = 82,
                              .list_form = "L*pt",
                              .update = 126,
                              .update_form = "Lpt",
                              .layers = [](Player&) { return Cfg("FourImagesTempleConfig"); },
                              .can = &CanEnter,
                              .points = ACTOR_TAO_FA_POINT}};
