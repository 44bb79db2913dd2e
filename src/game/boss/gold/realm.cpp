#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

static const BossLine temple{{.sys_id = ProtocolIDConst::Misc,
                              .enter = 244,
                              .enter_form = "L",
                              .list = 246,
                              .list_form = "#*pt",
                              .update = 247,
                              .update_form = "Lpt",
                              .layers = [](Player&) { return Cfg("GoldTempleCfg")["allGrade"]; },
                              .can =
                                  [](Player& player, const Value& layer) {
                                    return player.Get<AllLevels>().of_line["HolyBird"][{}] >=
                                           layer["needHolyTotalStage"].Int();
                                  },
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
