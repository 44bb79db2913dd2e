#pragma once
#include "core/port.h"

namespace Escort {
inline Port<bool()> GetIsEscorting{"EscortCC.GetIsEscorting"};

struct Goal {
  int scene_id = 0, x = 0, y = 0;  // the cart has arrived when it is near this tile
  int npc_x = 0, npc_y = 0, npc_id = 0;
};
// Call it each second. Shows a ring that tells whether the role is near enough to its cart. If `is_auto`, the role walks towards the NPC,
// pauses when it gets ahead of the cart, and goes back if the cart is left behind. Otherwise it is sent to the NPC only once the cart has
// arrived. True: the cart has arrived, and the role is on its way to the NPC.
inline Port<bool(int64_t cart, bool is_auto, const Goal& goal)> LeadCart{"EscortCtrl.LeadCart"};
inline Port<void(int64_t cart, bool is_near)> ShowRing{"EscortCtrl.ShowRing"};  // only the ring
}  // namespace Escort
