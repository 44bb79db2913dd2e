// Buttons of tips beside the guild's store.
#include "game/guild/guild_cc.h"
#include "ui/equip/tip_section.h"

// It can share place 10 with take_out because their from values differ: one tip is opened from the
// bag, the other from the store.
static const TipAct store{
    {.place = 10,
     .name = "Tip.BtnStore",
     .from = EquipTip::FROM_BAG_ON_GUILD_STORAGE,
     .run = [](const TipItem& tip) { GuildCC::Instance->SendInStorage(tip.item->series); }}};
static const TipAct take_out{
    {.place = 10,
     .name = "Tip.BtnTakeOut",
     .from = EquipTip::FROM_STORAGE_ON_GUILD_STORAGE,
     .run = [](const TipItem& tip) { GuildCC::Instance->SendOutStorage(tip.item->series); }}};
// Appears on the same tips as take_out and so needs a place of its own. It is hidden from all but
// the leader, and passes the whole item where the others pass its series.
static const TipAct destroy{{.place = 50,
                             .name = "Tip.BtnDestroy",
                             .from = EquipTip::FROM_STORAGE_ON_GUILD_STORAGE,
                             .shows = [](const TipItem&) { return GuildCC::IsLeader(); },
                             .run = [](const TipItem& tip) { GuildCC::Instance->AskDestroy(tip.item); }}};
