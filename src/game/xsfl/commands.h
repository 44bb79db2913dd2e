// Messages of the welfare by merges. Rows are named by their `index`.
#pragma once
#include "net/event_commands.h"

namespace XSFLCmd {
constexpr int kSys = ProtocolIDConst::Activity;

inline constexpr FromServer<Lot<UChar>> kRecharges{kSys, 86};  // 1: claimed
inline constexpr FromClient<Char> kClaimRecharge{kSys, 49};
inline constexpr FromServer<Short> kKilled{kSys, 88};              // bosses
inline constexpr FromServer<Short, Lot<UChar>> kBosses{kSys, 89};  // killed; 1: claimed
inline constexpr FromClient<Char> kClaimBosses{kSys, 50};
inline constexpr ExchangeCommands<Int> kGoods{{kSys, 90}, {kSys, 91}, {kSys, 51}, {kSys, 52}};
}  // namespace XSFLCmd
