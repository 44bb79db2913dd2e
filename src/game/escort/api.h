// What other features ask of escorts.
#pragma once
#include "core/port.h"

namespace Escort {
inline Port<bool()> GetIsEscorting{"EscortCC.GetIsEscorting"};

// The role and a cart keep together: a ring around the cart shows whether the role is near enough, and one that `leads` waits for it,
// or goes on to whoever takes it. True: the cart has arrived there.
struct Goal {
  int scene_id = 0, x = 0, y = 0;  // around that tile
  int npc_x = 0, npc_y = 0, npc_id = 0;
};
inline Port<bool(int64_t cart, bool leads, const Goal& goal)> LeadCart{"EscortCtrl.LeadCart"};
inline Port<void(int64_t cart, bool is_near)> ShowRing{"EscortCtrl.ShowRing"};  // that ring alone
}  // namespace Escort
