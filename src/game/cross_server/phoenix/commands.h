#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace PhoenixCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAskBosses{kSys, 90}, kEnter{kSys, 91};
inline constexpr FromServer<Bosses<"*t_">> kBosses{kSys, 134};
inline constexpr FromServer<Bosses<"pt_">> kBoss{kSys, 135};
inline constexpr FromClient<UShort> kCallBack{kSys, 92};  // monster
// used today: revivals of bosses, awards for taking part
inline constexpr FromServer<Char, Char> kUsed{kSys, 136};
inline const LeadsAway away{kEnter};
}  // namespace PhoenixCmd
