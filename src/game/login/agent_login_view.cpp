// The account of the test channel. Its password isn't checked.
#include "engine/engine.h"
#include "engine/io/user_defaults.h"
#include "game/login/login_ctrl.h"

namespace {

// Counted in bytes, not characters: a Chinese character usually takes three in UTF-8, so six of
// them (18 bytes) fit and seven don't.
constexpr size_t kMostBytes = 20;
const char* const kLastAccount = "last_account";

}  // namespace

class AgentLoginView : public BaseView {
  XEditBox *edit_id_ = nullptr, *edit_psd_ = nullptr;

  void InitSkin() override {
    texture_path_list = {"res/xui/login.png"};
    config_tab = {{"login_ui_cfg", 3}};
    zorder = COMMON_CONSTS::ZORDER_AGENT_LOGIN;
  }

  void LoadCallBack(int, int) override {
    edit_id_ = N("edit_idinput_1").As<XEditBox>();
    edit_psd_ = N("edit_passwordinput_1").As<XEditBox>();
    for (XEditBox* edit : {edit_id_, edit_psd_}) {
      edit->setFont("", 35);
      edit->setFontColor(COLOR3B::G_W);
    }
    edit_id_->setPlaceHolder(L("Login.EditAccount"));
    edit_id_->setText(Engine::Get<UserDefaults>().getText(kLastAccount));
    edit_psd_->setPassword(true);
    // Only fills the box, as OnClickBtnLogin reads nothing but the account.
    edit_psd_->setText("123456");
    Click("btnLogin", ON(OnClickBtnLogin));
  }

  void OnClickBtnLogin() {
    const std::string account = edit_id_->getText();
    // Refused before anything is stored, so a bad name doesn't replace the remembered one.
    if (account.empty() || account.size() > kMostBytes) return LoginCtrl::Tell(L("Login.IdErro"));
    Engine::Get<UserDefaults>().setText(kLastAccount, account);
    // Must be set before the role logs in, because LoginCC::SendLogin takes the account from here.
    LoginCC::Instance->account_name = account;
    SetCache("ACCOUNT_NAME", account);
    LoginCtrl::Instance->ShowLogin("ServerList");
  }
};
VIEW("AgentLogin", AgentLoginView);
