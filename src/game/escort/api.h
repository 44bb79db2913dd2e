#pragma once
#include "core/port.h"

namespace Escort {
inline Port<bool()> GetIsEscorting{"EscortCC.GetIsEscorting"};

// Keeps the role near its cart, with a ring around the cart that shows whether it is near enough. If it `leads`, the role walks to the NPC
// at the end and waits for the cart on the way. Returns true once the cart has arrived.
struct Goal {
  int scene_id = 0, x = 0, y = 0;  // around that tile
  int npc_x = 0, npc_y = 0, npc_id = 0;
};
inline Port<bool(int64_t cart, bool leads, const Goal& goal)> LeadCart{"EscortCtrl.LeadCart"};
inline Port<void(int64_t cart, bool is_near)> ShowRing{"EscortCtrl.ShowRing"};  // only the ring
}  // namespace Escort
