/*
 * Draws a role as two animations, body and weapon, at the same point; a repeated Show passes the
 * existing ones on for updating, and Hide detaches them and forgets them.
 */
#include "game/login/role_figure.h"

void RoleFigure::Show(const Placeholder& place, const RoleInfo& role) {
  const Point feet{place.x, place.y};
  body_ = RenderUnit::UpdateAnimateForPos(
      body_, ResPath::GetRoleBigAnimPath(RoleInfo::GetModel(role.prof, role.sex)), feet, place.parent);
  weapon_ =
      RenderUnit::UpdateAnimateForPos(weapon_, ResPath::GetWuqiBigAnimPath(role.prof), feet, place.parent);
}

void RoleFigure::Hide() {
  for (Ref<AnimateSprite>* layer : {&body_, &weapon_}) {
    if (*layer) (*layer)->removeFromParent();
    *layer = nullptr;
  }
}
