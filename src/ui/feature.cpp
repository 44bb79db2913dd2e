#include "ui/feature.h"

#include "game/bag/api.h"
#include "game/role/api.h"

void Feature::OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AnyCall& call) {
  for (OBJ_ATTR::Key key : keys) Listen(RoleApi::AttrEvent(key), call);
}

void Feature::OnBagChange(AnyCall call) { Listen(BagApi::BAG_ITEM_CHANGE, std::move(call)); }
