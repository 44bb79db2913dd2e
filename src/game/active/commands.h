// Messages of daily tasks and god weapons.
#pragma once
#include "net/command.h"

namespace ActiveCmd {
struct Task {
  UChar index, done, got;
  void Io(MsgIo& io) { io(index, done, got); }
};
inline constexpr FromServer<Lot<Task>> kAll{ProtocolIDConst::Default, 74};
inline constexpr FromServer<UChar, UChar> kDone{ProtocolIDConst::Default, 75};  // task, times done
inline constexpr FromClient<UChar> kClaim{ProtocolIDConst::Misc2, 20};
inline constexpr FromServer<UChar, UChar> kClaimed{ProtocolIDConst::Misc2, 19};  // task, times claimed
}  // namespace ActiveCmd

namespace GodWeaponCmd {
constexpr int kSys = ProtocolIDConst::GodWeapon;
struct Weapon {
  UChar level, skill;
  void Io(MsgIo& io) { io(level, skill); }
};
inline constexpr FromServer<Lot<Weapon>> kAll{kSys, 1};
inline constexpr FromClient<UChar> kRaise{kSys, 1};
inline constexpr FromServer<UChar, UChar> kRaised{kSys, 2};  // weapon, level
inline constexpr FromClient<UChar> kTeach{kSys, 2};
inline constexpr FromServer<UChar, UChar> kTaught{kSys, 3};  // weapon, level of its skill
}  // namespace GodWeaponCmd
