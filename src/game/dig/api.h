// What other features ask of digging at corpses.
#pragma once
#include "core/port.h"

struct Rect;

namespace Dig {
// Opens its panel where there is something to dig.
inline Port<void(int scene_id)> CanOpenOpt{"DigCtrl.CanOpenOpt"};
// Auto-battle goes and digs at the next corpse, as the player's settings allow; false: there is none.
inline Port<bool()> DigNext{"DigCtrl.DigNext"};

// Asks the player for the price, a row of the dig table; the role waits for the answer.
inline Port<void(int64_t corpse, const Value& cfg)> Ask{"DigCtrl.Ask"};
inline Port<void(int64_t corpse, const Value& cfg)> GoAndDig{"DigCtrl.GoAndDig"};
inline Port<int(int64_t corpse)> CountFinds{"DigCtrl.CountFinds"};  // that the role has dug out of it
inline Port<void(int code)> DoDigResult{"DigCtrl.DoDigResult"};     // the server's answer to a dig

// The corpse beside which the role stays, as long as the player may want to dig there, or reads what that has brought; 0: none.
// Whoever leads the role away by itself or offers to, or shows something that lies over it, waits for that.
inline Port<int64_t()> GetOffered{"DigCtrl.GetOffered"};
// So many seconds it stays beside that one.
inline Port<double(int64_t corpse)> GetWait{"DigCtrl.GetWait"};
inline Port<bool()> IsAtIt{
    "DigCtrl.IsAtIt"};  // the player is asked, or the role digs because the player wants it
inline Port<bool(const Rect& area)> HasBoardIn{
    "MonsterDigBoard.HasBoardIn"};  // what can be dug up stands in that part of the screen
}  // namespace Dig
