// What other features ask of ring wraiths. Lines: 1 of evil, 2 holy. An item of theirs has the line as its suitId, and its level
// as fuseLv.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace RingWraith {
inline Port<std::string(int line, int stage)> GetStageName{"RingWraithCC.GetStageName"};
// None while the line isn't active. `other`: of the player who was last asked about.
inline Port<std::shared_ptr<ItemDataWrapper>(int line, bool other)> GetVo{"RingWraithCC.GetVo"};
inline Port<void(int64_t role_id, int server_id)> BrowsePlayer{"RingWraithCC.BrowsePlayer"};
inline const Event<> EventOther{"RingWraithCC.EventOther"};  // the server has answered that
}  // namespace RingWraith
