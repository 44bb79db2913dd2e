// Messages of illusions: items that change how the role looks.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace IllusionCmd {
constexpr int kSys = ProtocolIDConst::Dress;
inline constexpr FromClient<Series> kUse{kSys, 8}, kCancel{kSys, 9};
inline constexpr FromServer<Series, ServerTime, Char> kState{kSys, 8};  // item, end, 1: active
}  // namespace IllusionCmd
