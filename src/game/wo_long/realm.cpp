/*
 * Treats the villa's config as the single layer of a boss line, joins it to the messages for that
 * boss, and lets the guide's dialog send a player in.
 */
#include "core/require.h"
#include "game/wo_long/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"

static const BossLine villa{{.list = WoLongCmd::kBosses, .update = WoLongCmd::kBoss, .layers = [](Player&) {
                               return Value::List({Cfg("WoLongShanZhuangCfg")});
                             }}};
static const CrossGuide villa_guide{{.npc = 3415,
                                     .dialog = NPC_DIALOG_TYPE::WO_LONG,
                                     .enter = [](Player& player, int) { villa.Enter(player, 1, 1); }}};
