// What other features ask of digging at corpses.
#pragma once
#include "core/port.h"

namespace Dig {
// Opens its panel where there is something to dig.
inline Port<void(int scene_id)> CanOpenOpt{"DigCtrl.CanOpenOpt"};
// Auto-battle goes and digs at the next corpse, as the player's settings allow; false: there is none.
inline Port<bool()> DigNext{"DigCtrl.DigNext"};

// Whether the role can pay a dig at such a corpse, a row of the dig table, and has room for what it brings; the
// player is told why not.
inline Port<bool(const Value& cfg)> CheckCanDigMonsterClick{"DigCtrl.CheckCanDigMonsterClick"};
inline Port<void(int64_t corpse, const Value& cfg)> GoAndDig{"DigCtrl.GoAndDig"};
inline Port<void(int code)> DoDigResult{"DigCtrl.DoDigResult"};  // the server's answer to a dig
}  // namespace Dig
