// Brings the player's own role into the game and keeps its attributes as the server has them.
#pragma once
#include "feature.h"
#include "net/messages/system_0.h"

class RoleCtrl : public BaseController {
  SINGLETON(RoleCtrl)
  void OpenRename(const std::string& item);  // the key of the item that pays for it
  void OpenRenameGuild();
  void Init() override;
  void Delete() override;

 private:
  void OnCreateMainRole(SCCreateMainRole& msg);
  void OnMainRoleAttrChange(SCMainRoleAttrChange& msg);
  void OnMainRoleSpecialAttrChange(SCMainRoleSpecialAttrChange& msg);
  void ChangeAttrs(const std::vector<ObjAttr>& attrs);

  Own<RoleData> role_data_;
  Own<Object> ancient_cc_;
};
