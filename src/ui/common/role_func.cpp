/*
 * Answers whether the role's level and the server's merges reach given bounds.
 */
#include "ui/common/role_func.h"

#include "core/global_func.h"
#include "core/language.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/runtime/other_data.h"

namespace GlobalFunc {

bool CheckRoleLevelCond(int level, int circle) {
  // Pairs compare their first members first: circle 2 at level 1 meets a demand for circle 1 and
  // level 80.
  return std::pair(RoleApi::GetRoleCircle(), RoleApi::GetRoleLevel()) >= std::pair(circle, level);
}

bool CheckRoleLevelRang(int low, int high) {
  return low <= RoleApi::GetRoleLevel() && RoleApi::GetRoleLevel() <= high;
}

bool CheckCombineCond(int count, int day) {
  auto& server = OtherData::Instance;
  return std::pair(server->GetCombindCount(), server->GetCombineDays()) >= std::pair(count, day);
}

}  // namespace GlobalFunc
