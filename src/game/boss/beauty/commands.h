// Messages of the bosses of the beauties.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"
#include "net/sent_award.h"

namespace BeautyBossCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kEntries = ProtocolIDConst::Misc3;

// The temple.
inline constexpr FromClient<UChar> kEnter{kEntries, 1};  // layer
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, 132};
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 133};
inline constexpr BossCmd::Tries kTries{kEntries, 1};

// Personal bosses.
struct Left {  // today
  UChar boss, fights, buys;
  void Io(MsgIo& io) { io(boss, fights, buys); }
};
inline constexpr FromServer<Lot<Left>> kLeft{kSys, 156};
inline constexpr FromClient<UChar, UChar, UChar> kFight{kSys, 115};  // layer, boss, always 1
inline constexpr FromClient<UChar> kBuy{kSys, 132};                  // boss
inline constexpr FromServer<Lot<SentAward>> kWon{kSys, 159};
inline const LeadsAway away{kEnter, kFight};
}  // namespace BeautyBossCmd
