// The choice of a role. There are as many places as the account may have roles; a free one leads to a new
// role.
#include "game/login/login_ctrl.h"
#include "ui/media/avatar_manager.h"
#include "ui/widget/role_display.h"

// Lists the account's roles beside the figure of the chosen one, and leads into the game, to a new
// role or to a deletion. When the window is shown, the rows are rebuilt from LoginCC::role_list; a
// row holds a copy of its role, or an empty table for a free place. A tap on a row, or the
// selection of the first one, goes through OnClickRole to Choose, which keeps the role in chosen_.
// Enter and delete act on chosen_, so Choose has to run before them.
class RoleSelectView : public BaseView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const auto role = data["role"].As<RoleInfo>();
      for (const char* node : {"imgHead", "labRole", "labLevel"}) N(node).SetVisible(bool(role));
      N("labEmpty").SetVisible(!role);
      if (!role) return;
      N("imgHead").SetImage(AvatarManager::GetDefAvatar(role->prof, false, role->sex));
      N("labRole").SetText(role->name);
      N("labLevel").SetText(Describe(*role));
    }
  };

  Own<ListView> roles_;
  Own<Alert> alert_;
  Own<RoleDisplay> figure_;
  RoleInfo chosen_;

  static std::string Describe(const RoleInfo& role) {
    return RoleData::GetProfNameByType(role.prof) + "  " +
           GlobalFunc::GetCircleLvStr(role.circle, role.level);
  }

  void InitSkin() override {
    texture_path_list = {"res/xui/login.png"};
    config_tab = {{"login_ui_cfg", 4}};
    zorder = COMMON_CONSTS::ZORDER_LOGIN;
  }

  void LoadCallBack(int, int) override {
    figure_ = New<RoleDisplay>(this, "phModel");
    roles_ = CreateListView("phRole", "phRoleCell", ClassOf<Cell>(), ON(OnClickRole));
    roles_->SetItemsInterval(8);
    for (const char* node : {"labName", "labInfo"}) N(node).As<XText>()->enableOutline({0, 0, 0});
    Click("btnBack", [] { LoginCtrl::Instance->ShowLogin("ServerList"); });
    Click("btnDelete", ON(OnClickDelete));
    Click("btnEnter", ON(OnClickEnter));
  }

  void ShowIndexCallBack(int) override { FlushRoles(); }

  void FlushRoles() {
    Value rows = Value::NewTable();
    // Roles come first and free places fill up to GetMostRoles: one role of at most four gives one
    // filled row and three empty ones. If there are more roles than that, none is cut.
    for (const RoleInfo& role : LoginCC::Instance->role_list)
      rows.Push({{"role", std::make_shared<RoleInfo>(role)}});
    while (int(rows.Count()) < LoginCC::Instance->GetMostRoles()) rows.Push(Value::NewTable());
    roles_->SetDataList(rows);
    // With no roles the first row is a free place, and selecting it would lead straight to the
    // creation of a role.
    if (LoginCC::Instance->role_list.empty()) return Choose({});
    roles_->SelectIndex(1);
  }

  void OnClickRole(int, const Value& row) {
    if (auto role = row["role"].As<RoleInfo>()) return Choose(*role);
    if (const std::string why = LoginCC::Instance->WhyNoNewRole(); !why.empty()) return LoginCtrl::Tell(why);
    LoginCtrl::Instance->ShowLogin("RoleCreate");
  }

  // Without a role there is nothing to show, delete or play.
  void Choose(const RoleInfo& role) {
    chosen_ = role;
    // A role_id of 0 stands for no role, as in the default RoleInfo that FlushRoles passes.
    const bool has_role = role.role_id != 0;
    for (const char* node : {"labName", "labInfo", "btnDelete"}) N(node).SetVisible(has_role);
    SetBtn("btnEnter", L("Login.Enter"), has_role);
    if (!has_role) return figure_->Show({});
    figure_->Show(RoleLook::OfClass(chosen_.prof, chosen_.sex));
    N("labName").SetText(chosen_.name);
    N("labInfo").SetText(Describe(chosen_));
  }

  void OnClickEnter() { LoginCtrl::Instance->EnterGame(chosen_.role_id); }

  void OnClickDelete() {
    // The id is copied when the question opens, so a later choice can't turn the deletion to
    // another role.
    ShowCommon(alert_, L("Login.DeleteRole", {chosen_.name}),
               [id = int64_t(chosen_.role_id)] { LoginCC::Instance->SendDeleteRole(id); });
  }
};
VIEW("RoleSelect", RoleSelectView);
