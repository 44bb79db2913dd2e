// Some servers require an invite code for new roles.
#include "game/login/login_ctrl.h"
#include "ui/input/code_box.h"

// Puts the typed invite code into LoginCC::invite_code without judging it and closes; with an
// empty box it shows a message instead, stays open and leaves the stored code as it was.
class RoleInvitationView : public BaseView {
  void InitSkin() override {
    config_tab = {{"login_ui_cfg", 8}};
    zorder = COMMON_CONSTS::ZORDER_AGENT_LOGIN;
    is_modal = true;
  }

  void LoadCallBack(int, int) override {
    SetUpCodeBox(N("editCode"), L("Login.EditCode"));
    Click("btnSure", ON(OnClickSure));
  }

  void OnClickSure() {
    const std::string code = N("editCode").GetText();
    if (code.empty()) return LoginCtrl::Tell(L("Login.EditCode"));
    LoginCC::Instance->invite_code = code;
    CloseHelper();
  }
};
VIEW("RoleInvitation", RoleInvitationView);
