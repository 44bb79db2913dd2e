// Messages of the events with targets.
#pragma once
#include "net/command.h"

namespace TargetCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Commands {
  FromServer<UChar> claimed;  // 1: this phase's prize was claimed
  FromClient<> claim;
};
inline constexpr Commands kAncient{{kSys, 166}, {kSys, 137}}, kGods{{kSys, 191}, {kSys, 159}},
    kArtifact{{kSys, 113}, {kSys, 103}};
}  // namespace TargetCmd
