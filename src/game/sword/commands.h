// Messages of flying swords.
#pragma once
#include "net/piece_commands.h"

namespace SwordCmd {
constexpr int kPlaces = 6;  // of a sword
constexpr int kSys = ProtocolIDConst::Mount;
struct Place {
  bool is_open = false;
  UChar level;
  void Io(MsgIo& io) { io(is_open, level); }
};
struct Sword {
  UChar sword;
  bool active = false;
  UChar level;
  Lot<Place> places;
  void Io(MsgIo& io) { io(sword, active, level, places); }
};
inline constexpr PieceCommands kPieces{kSys, 14, 15, 17, 19};
inline constexpr FromServer<UChar, Lot<Sword>> kAll{kSys, 18};  // the displayed one, and all
inline constexpr FromClient<Char> kShow{kSys, 16};              // sword; 0: none
inline constexpr FromServer<UChar> kShown{kSys, 21};
inline constexpr FromServer<> kOpened{kSys, 20};
inline constexpr FromClient<Char> kActivate{kSys, 18};
inline constexpr FromServer<UChar> kActivated{kSys, 22};
inline constexpr FromClient<Char, Char> kUnlock{kSys, 19};      // sword, place
inline constexpr FromServer<UChar, UChar> kUnlocked{kSys, 23};  // sword, place
// sword, 1: diamonds pay for missing material
inline constexpr FromClient<Char, Char> kRaise{kSys, 17};
inline constexpr FromServer<UChar, UChar> kRaised{kSys, 24};  // sword, level
}  // namespace SwordCmd

namespace SwordQuenchCmd {
constexpr int kSys = ProtocolIDConst::Mount;
struct Sword {
  Int level;
  Lot<bool, Char> skills;
  void Io(MsgIo& io) { io(level, skills); }
};
inline constexpr FromServer<Lot<Sword, Char>> kAll{kSys, 27};
inline constexpr FromClient<Char> kQuench{kSys, 20};                // sword
inline constexpr FromServer<Char, Int> kQuenched{kSys, 25};         // sword, level
inline constexpr FromClient<Char, Char> kActivateSkill{kSys, 21};   // sword, skill
inline constexpr FromServer<Char, Char> kSkillActivated{kSys, 26};  // sword, skill
inline constexpr FromServer<> kOpened{kSys, 28};
}  // namespace SwordQuenchCmd

// The formation of all swords.
namespace SwordFormationCmd {
constexpr int kSys = ProtocolIDConst::Mount;
inline constexpr FromServer<UShort> kLevel{kSys, 29};
inline constexpr FromClient<> kRaise{kSys, 22};
inline constexpr FromServer<UShort> kRaised{kSys, 30};
inline constexpr FromServer<> kOpened{kSys, 31};
}  // namespace SwordFormationCmd
