// Messages of the role's additional attributes, and of potions against the PK value.
#pragma once
#include "net/command.h"

namespace RoleCmd {
constexpr int kSys = ProtocolIDConst::Default;
inline constexpr FromClient<> kAskSpecial{ProtocolIDConst::General, 80};
inline constexpr FromServer<Lot<Int>> kSpecial{ProtocolIDConst::General, 80};  // by id in MAIN_SPECIAL_ATTR
inline constexpr FromServer<> kSpecialChanged{kSys, 72};
inline constexpr FromClient<Int> kForgive{kSys, 73};  // number of potions
}  // namespace RoleCmd
