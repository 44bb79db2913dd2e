// Cards to rename the role or the guild.
#include "game/role/role_ctrl.h"
#include "ui/equip/tip_section.h"
#include "ui/runtime/other_ctrl.h"

static const TipUse of_role{{ItemKinds::itRename},
                            [](const ItemPtr& card) { OtherCtrl::Instance->OpenChangeRoleName(*card); }};
static const TipUse of_guild{{ItemKinds::itGuildRename},
                             [](const ItemPtr&) { RoleCtrl::Instance->OpenRenameGuild(); }};
