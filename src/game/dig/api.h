#pragma once
#include "core/port.h"

struct Rect;

namespace Dig {
// Opens a note in scenes where auto-battle may dig: it does so only while the note is open.
inline Port<void(int scene_id)> CanOpenOpt{"DigCtrl.CanOpenOpt"};
// Auto-battle goes and digs at the next corpse, as the player's settings allow; false: auto-battle has nothing to dig now.
inline Port<bool()> DigNext{"DigCtrl.DigNext"};

// Asks the player whether to pay for digging; the role waits for the answer. `cfg`: the corpse's row of digLists.
inline Port<void(int64_t corpse, const Value& cfg)> Ask{"DigCtrl.Ask"};
inline Port<void(int64_t corpse, const Value& cfg)> GoAndDig{"DigCtrl.GoAndDig"};
inline Port<void(int code)> DoDigResult{"DigCtrl.DoDigResult"};  // the server's answer to a dig

// The corpse near which the role stays, while the player may want to dig there or reads the result; 0: none. Automatic orders, offers and
// announcements wait while it isn't 0.
inline Port<int64_t()> GetOffered{"DigCtrl.GetOffered"};
inline Port<bool()> IsInProgress{"DigCtrl.IsInProgress"};  // the player is asked, or has ordered a dig
inline Port<bool(const Rect& area)> HasBoardIn{
    "MonsterDigBoard.HasBoardIn"};  // the board over a corpse is in that part of the screen
}  // namespace Dig
