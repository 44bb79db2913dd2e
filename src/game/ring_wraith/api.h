// Lines: 1 evil, 2 holy. A wraith's item has the line as suitId, and the level as fuseLv.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace RingWraith {
inline Port<std::string(int line, int stage)> GetStageName{"RingWraithCC.GetStageName"};
// null until the line has a level. `other`: of the last player in BrowsePlayer.
inline Port<std::shared_ptr<ItemDataWrapper>(int line, bool other)> GetVo{"RingWraithCC.GetVo"};
inline Port<void(int64_t role_id, int server_id)> BrowsePlayer{"RingWraithCC.BrowsePlayer"};
inline const Event<> EventOther{"RingWraithCC.EventOther"};  // the answer to BrowsePlayer
}  // namespace RingWraith
