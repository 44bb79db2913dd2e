#pragma once
#include "core/port.h"

namespace Escort {
inline Port<bool()> GetIsEscorting{"EscortCC.GetIsEscorting"};

struct Goal {
  int scene_id = 0, x = 0, y = 0;  // the cart has arrived when it is near this tile
  int npc_x = 0, npc_y = 0, npc_id = 0;
};
// Call it each second. Keeps the role near its cart, and shows a ring that tells whether it is near enough. If `is_auto`, the role walks
// ahead to the NPC and waits for the cart; otherwise it only goes to the NPC once the cart has arrived. True: the cart has arrived.
inline Port<bool(int64_t cart, bool is_auto, const Goal& goal)> LeadCart{"EscortCtrl.LeadCart"};
inline Port<void(int64_t cart, bool is_near)> ShowRing{"EscortCtrl.ShowRing"};  // only the ring
}  // namespace Escort
