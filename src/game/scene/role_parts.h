// Parts of roles that the current scene hides, such as titles and wings, by lists of scene ids in
// CLIENT_GAME_GLOBAL_CFG.
#pragma once
#include "game/sharedata/vo.h"

namespace GlobalFunc {

double CheckRoleAttrNeedForce(int key, double value);  // the value, or 0 for what isn't shown here
void CheckRolePartVisible(BaseVo& vo);      // the same for all parts of a role that comes into view
std::string CheckEntourageNameNeedForce();  // common name of companions here; "": their own

// The main role hides its parts by the attribute ACTOR_HIDE_PART, which depends on the scene.
void CheckMainRolePartVisible();
inline bool CheckMainRolePartHide(const BaseVo& vo) { return vo.GetAttr(OBJ_ATTR::ACTOR_HIDE_PART) > 0; }

}  // namespace GlobalFunc
