#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace GodDomainCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kCross = ProtocolIDConst::CrossServer;
// period, seconds left; 0: without an end
inline constexpr FromServer<UChar, UInt> kPeriod{ProtocolIDConst::Misc, 183};

// Bosses for roles with nobility: in layers, and personal ones in dungeons.
inline constexpr FromClient<UChar> kEnter{kSys, 71};            // layer
inline constexpr FromServer<UChar> kEntered{kSys, 78};          // layer
inline constexpr FromClient<UChar> kAskBosses{kSys, 72};        // layer
inline constexpr FromServer<Bosses<"L*mt">> kBosses{kSys, 75};  // of a layer
inline constexpr FromServer<Bosses<"Lm_t">> kBoss{kSys, 76};
inline constexpr FromClient<UChar> kFightAlone{kSys, 17};        // kind
inline constexpr FromServer<Lot<UChar>> kFoughtAlone{kSys, 17};  // today, by kind
inline constexpr int kAlone[] = {11, 19, 20, 43, 44, 45};        // their dungeons, by kind

// Bosses for roles with magic treasures.
inline constexpr FromClient<> kAskTreasures{kSys, 158};
inline constexpr FromServer<UChar, UInt> kTreasures{kSys, 190};           // period, seconds left
inline constexpr FromClient<UChar> kEnterTreasures{kSys, 156};            // layer
inline constexpr FromServer<UChar> kTreasuresEntered{kSys, 187};          // layer
inline constexpr FromClient<UChar> kAskTreasureBosses{kSys, 157};         // layer
inline constexpr FromServer<Bosses<"L*mtc">> kTreasureBosses{kSys, 188};  // of a layer
inline constexpr FromServer<Bosses<"Lmtc">> kTreasureBoss{kSys, 189};
inline constexpr FromClient<UChar, UShort> kCallBack{kSys, 198};  // layer, monster

// Bosses of the cross server: until the third merge, and afterwards.
inline constexpr FromClient<> kAskFirst{kCross, 35};
inline constexpr FromClient<UChar, UChar> kEnterFirst{kCross, 36};  // layer, boss
inline constexpr FromServer<Bosses<"#*pt">> kFirstBosses{kCross, 50};
inline constexpr FromServer<Bosses<"Lp__t">> kFirstBoss{kCross, 51};
inline constexpr FromClient<> kAskSecond{kCross, 37};
inline constexpr FromClient<UChar> kEnterSecond{kCross, 38};  // layer
inline constexpr FromServer<> kSecondEntered{kCross, 57};
inline constexpr FromServer<Bosses<"#*t">> kSecondBosses{kCross, 55};
inline constexpr FromServer<Bosses<"Lp__t">> kSecondBoss{kCross, 56};
inline const LeadsAway away{kEnter, kFightAlone, kEnterTreasures, kEnterFirst, kEnterSecond};
}  // namespace GodDomainCmd
