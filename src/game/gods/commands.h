// Messages of the ranks among the gods, and of the talents that they bring.
#pragma once
#include "net/command.h"
#include "net/obj_attr.h"

namespace TalentCmd {
constexpr int kSys = ProtocolIDConst::Zodiac;
// The attribute of the role that each talent raises.
constexpr OBJ_ATTR::Key kAttrs[] = {OBJ_ATTR::ACTOR_WARRIOR_SUPPRESS, OBJ_ATTR::ACTOR_MAGICIAN_SUPPRESS,
                                    OBJ_ATTR::ACTOR_WIZARD_SUPPRESS,  OBJ_ATTR::ACTOR_WARRIOR_RESIST,
                                    OBJ_ATTR::ACTOR_MAGICIAN_RESIST,  OBJ_ATTR::ACTOR_WIZARD_RESIST};
constexpr int kTalents = int(std::size(kAttrs));
inline constexpr FromClient<> kAsk{kSys, 7};
inline constexpr FromServer<Int, Lot<Short, Char>> kAll{kSys, 4};  // points, levels
inline constexpr FromServer<Int> kPoints{kSys, 5};
inline constexpr FromClient<UChar> kRaise{kSys, 3};              // talent
inline constexpr FromServer<Int, Char, Short> kRaised{kSys, 3};  // points that are left, talent, level
inline constexpr FromClient<> kReset{kSys, 4};
}  // namespace TalentCmd

namespace FengShenCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Quest {
  UChar index, is_done;
  Int progress;
  void Io(MsgIo& io) { io(index, is_done, progress); }
};
inline constexpr FromServer<Lot<Quest>> kQuests{kSys, 63};  // of the next rank
inline constexpr FromClient<> kAscend{kSys, 56};
inline constexpr FromServer<bool, UChar> kAscended{kSys, 64};  // whether it has worked
inline constexpr FromClient<> kClaimMedal{kSys, 57};
}  // namespace FengShenCmd
