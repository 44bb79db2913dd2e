// The base of a feature's controllers, protocol handlers, data holders and windows: an Object that can also
// talk to the player, and that follows what the player's own role has.
#pragma once
#include "core/object.h"
#include "net/obj_attr.h"

class Feature : public Object {
 protected:
  // After a change of one of these attributes; the call may ask for key, value and old value.
  void OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AnyCall& call);
  void OnBagChange(AnyCall call);  // may ask for the std::shared_ptr<BagApi::BagChangeNotice>
};
