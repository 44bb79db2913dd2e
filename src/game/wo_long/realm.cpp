#include "core/require.h"
#include "realm/boss.h"
#include "realm/cross.h"

static const BossLine villa{{.sys_id = ProtocolIDConst::CrossServer,
                             .list = 59,
                             .list_form = "*pt",
                             .update = 58,
                             .update_form = "pt",
                             .layers = [](Player&) { return Value::List({Cfg("WoLongShanZhuangCfg")}); }}};
static const CrossGuide villa_guide{{.npc = 3415,
                                     .dialog = NPC_DIALOG_TYPE::WO_LONG,
                                     .enter = [](Player& player, int) { villa.Enter(player, 1, 1); }}};
