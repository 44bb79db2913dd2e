// Which parts of roles the current scene leaves out: titles, offices, wings and the like. Lists of scene ids
// in CLIENT_GAME_GLOBAL_CFG say so.
#pragma once
#include "game/sharedata/vo.h"

namespace GlobalFunc {

double CheckRoleAttrNeedForce(int key, double value);  // the value, or 0 for what isn't shown here
void CheckRolePartVisible(BaseVo& vo);      // the same for all parts of a role that comes into view
std::string CheckEntourageNameNeedForce();  // what companions are called here; "": by their own names

// The main role hides its parts by an attribute of its own, which follows the scene.
void CheckMainRolePartVisible();
inline bool CheckMainRolePartHide(const BaseVo& vo) { return vo.GetAttr(OBJ_ATTR::ACTOR_HIDE_PART) > 0; }

}  // namespace GlobalFunc
