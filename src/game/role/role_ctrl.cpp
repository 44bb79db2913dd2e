/*
 * Takes the server's messages about the player's own role and writes them into the value object
 * behind RoleData. The first message fills the whole object, opens the main window and then fires
 * the login events; later ones go through ChangeAttrs, which stores a whole batch and then reports
 * each value that differs. RoleData has to exist before the handlers are registered, since they
 * all use it. The two rename methods open the same window, and the item passed along decides what
 * it renames.
 */
#include "game/role/role_ctrl.h"

#include "boot/api.h"
#include "core/util.h"
#include "game/role/api.h"
#include "game/scene/api.h"

MODULE(RoleCtrl);

void RoleCtrl::Init() {
  BaseController::Init();
  role_data_ = New<RoleData>();
  // This module is optional: without it the pointer stays empty and the rest works as usual.
  if (auto make = Module::Find("AncientCC")) ancient_cc_ = make();
  RegisterProtocol(ON(OnCreateMainRole));
  RegisterProtocol(ON(OnMainRoleAttrChange));
  RegisterProtocol(ON(OnMainRoleSpecialAttrChange));
}

void RoleCtrl::Delete() {
  role_data_ = nullptr;
  ancient_cc_ = nullptr;
  BaseController::Delete();
}

// Fires no events for single attributes: those at the end tell that all can be read.
void RoleCtrl::OnCreateMainRole(SCCreateMainRole& msg) {
  MainLoaderApi::CloseReconnectView();
  MainRoleVo& vo = role_data_->GetVo();
  // List counts from 1. The text s12.Wind\\2 splits into the name, an empty guild and the camp 2.
  List<std::string> names(Split(msg.all_name, "\\"));
  vo.entity_type = EntityType::Role;
  vo.name = names[1];
  vo.guild_name = names[2];
  vo.camp_index = names[3].empty() ? "0" : names[3];
  // Must come before the position, direction and id below, which are read back from these
  // attributes.
  for (const ObjAttr& attr : msg.attr.List()) vo.SetAttr(attr.index, attr.value);
  vo.pos_x = vo.GetAttr<int>(OBJ_ATTR::ENTITY_X);
  vo.pos_y = vo.GetAttr<int>(OBJ_ATTR::ENTITY_Y);
  vo.dir = vo.GetAttr<int>(OBJ_ATTR::ENTITY_DIR);
  vo.role_id = vo.GetAttr(OBJ_ATTR::ENTITY_ID);
  vo.create_time = msg.create_time;
  vo.primary_server_id = msg.primary_server_id;
  vo.isMain = true;
  SceneApi::ChangeMainRoleObjId(msg.obj_id);
  vo.obj_id = msg.obj_id;

  OpenViewByDef("MainUi");
  Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  Fire(LoginEventType::ENTER_GAME_SERVER_SUCC);
  Log("RoleCtrl:OnCreateMainRole Succ");
  SceneApi::SetIsWatching(false);
}

void RoleCtrl::OnMainRoleAttrChange(SCMainRoleAttrChange& msg) { ChangeAttrs(msg.attr_list); }
void RoleCtrl::OnMainRoleSpecialAttrChange(SCMainRoleSpecialAttrChange& msg) {
  ChangeAttrs(msg.attr_other_list.List());
}

// Stores all values before the first event: HP and money are split into two attributes, and one alone would
// be wrong.
void RoleCtrl::ChangeAttrs(const std::vector<ObjAttr>& attrs) {
  std::vector<std::pair<ObjAttr, double>> changes;  // with the old value
  for (const ObjAttr& attr : attrs) {
    // Skips just this entry, so the rest of the message still takes effect.
    if (attr.index >= OBJ_ATTR::MAX) {
      ErrorLog("RoleCtrl: unknown attribute " + std::to_string(attr.index));
      continue;
    }
    // The old value has to be read before the next statement overwrites it.
    changes.emplace_back(attr, role_data_->GetAttr<double>(attr.index));
    // The scene gets the value first; if it reports that it did not take it, the value is stored
    // here directly.
    if (!SceneApi::SetMainRoleAttr(attr.index, attr.value))
      role_data_->GetVo().SetAttr(attr.index, attr.value);
  }
  for (const auto& [attr, old_value] : changes) {
    role_data_->OnChangeAttr(attr.index, attr.value, old_value);
    // OnChangeAttr drops equal values by itself, but this event needs its own comparison.
    if (attr.index == OBJ_ATTR::CREATURE_LEVEL && attr.value != old_value)
      Fire(OtherEventType::MAIN_ROLE_LEVEL_CHANGE);
  }
}

void RoleCtrl::OpenRename(const std::string& item) {
  OpenFlushByDef("ChangeName", 0, "Open", {{1, item}, {"flushTime", 0.01}});
}

// Opens the window without an item, which makes it rename the guild.
void RoleCtrl::OpenRenameGuild() {
  if (!role_data_->IsSocialMask(SOCIAL_MASK_DEF::GUILD_LEADER)) return ErrorRemind(L("Role.OnlyLeader"));
  OpenViewByDef("ChangeName");
}

PROVIDE(RoleRenameApi::Open, RoleCtrl::OpenRename);
