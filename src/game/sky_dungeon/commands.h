// Messages of the sky dungeon.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace SkyDungeonCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
enum Result { Won = 1, Lost };
inline constexpr FromServer<UShort> kLayer{kSys, 95};  // the highest that was cleared
inline constexpr FromClient<> kFight{kSys, 88};
inline constexpr FromServer<UChar> kResult{kSys, 106};
inline constexpr FromClient<RoleId> kHelp{kSys, 89};
inline constexpr FromServer<UShort> kHelping{kSys, 96};  // the highest layer of the player who is helped
inline const LeadsAway away{kFight, kHelp};
}  // namespace SkyDungeonCmd
