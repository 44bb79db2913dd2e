// A new role: profession, sex and name.
#include "core/game_math.h"
#include "engine/engine.h"
#include "engine/text/text_input.h"
#include "game/login/login_ctrl.h"
#include "ui/common/role_name.h"
#include "ui/list/radio_button.h"
#include "ui/media/avatar_manager.h"
#include "ui/widget/role_display.h"

// role_ collects the choice: the callbacks of the two lists write profession and sex into it, and
// OnClickCreate sends them with the name from the edit field.
class RoleCreateView : public BaseView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const int prof = int(data["prof"].Int());
      N("imgHead").SetImage(AvatarManager::GetDefAvatar(prof, false, int(data["sex"].Int())));
      N("labProf").SetText(Language("Common")["ProfName"][prof]);
      N("labKind").SetText(Language("Login")["ProfKind"][prof]);
    }
  };

  Own<ListView> profs_;
  Own<RadioButton> sexes_;
  Own<RoleDisplay> figure_;
  RoleInfo role_;
  std::string random_name_;  // the last suggestion

  void InitSkin() override {
    texture_path_list = {"res/xui/login.png"};
    config_tab = {{"login_ui_cfg", 5}};
    zorder = COMMON_CONSTS::ZORDER_LOGIN;
  }

  void LoadCallBack(int, int) override {
    figure_ = New<RoleDisplay>(this, "phModel");
    profs_ = CreateListView("phProf", "phProfCell", ClassOf<Cell>(), ON(OnClickProf));
    profs_->SetItemsInterval(8);
    sexes_ = New<RadioButton>();
    sexes_->SetSelectCallback([this](int index) {
      role_.sex = index == 1 ? GameEnum::MALE : GameEnum::FEMALE;
      FlushProfs();
      FlushRole();
      // A name that the player typed himself survives a change of sex; an untouched suggestion is
      // replaced by one that fits.
      if (N("editName").GetText() == random_name_) TakeRandomName();
    });
    sexes_->SetToggleList({N("toggleSex1"), N("toggleSex2")});
    auto* edit = N("editName").As<XEditBox>();
    edit->setPlaceHolder(L("Login.EditName"));
    edit->addEventListener([this](const std::string& event, XEditBox* box) {
      // OnClickCreate cleans the name again, since the button can be clicked without a return in
      // the field.
      if (event == "return") box->setText(RoleName::Clean(box->getText()));
      if (event == "began" && box->getText() == random_name_)  // typing replaces it
        Engine::Get<TextInput>().Key(EditKey::SelectAll);
    });
    Click("btnRandom", ON(TakeRandomName));
    Click("btnCreate", ON(OnClickCreate));
    Click("btnBack", ON(OnClickBack));
  }

  // Also when the server has refused the name: then the player's choice stays.
  void ShowIndexCallBack(int) override {
    // Makes the button usable again after OnClickCreate has disabled it for a request that failed.
    SetBtn("btnCreate", L("Login.Create"));
    if (LoginCC::Instance->NeedsCode()) OpenViewByDef("RoleInvitation");
    if (profs_->GetSelectIndex()) return;
    // The rows must be there before one is selected, and the sex must be chosen before
    // TakeRandomName, which reads it.
    FlushProfs();
    profs_->SelectIndex(GameMath::Rand(1, 3));
    sexes_->SelectIndex(GameMath::Rand(1, 2));
    TakeRandomName();
  }

  // The heads differ by sex, so the rows are built anew whenever it changes.
  void FlushProfs() {
    Value rows = Value::NewTable();
    for (int prof = GameEnum::ROLE_PROF_1; prof <= GameEnum::ROLE_PROF_3; ++prof)
      rows.Push({{"prof", prof}, {"sex", role_.sex}});
    profs_->SetDataList(rows);
  }

  void OnClickProf(int, const Value& row) {
    role_.prof = row["prof"].Int();
    FlushRole();
  }

  void FlushRole() {
    figure_->Show(RoleLook::OfClass(role_.prof, role_.sex));
    N("labTitle").SetText(Language("Common")["ProfName"][int(role_.prof)]);
    N("richDesc").ParseRichText(Language("Login")["ProfDesc"][int(role_.prof)], 20);
  }

  void TakeRandomName() {
    random_name_ = LoginCC::RandomName(role_.sex);
    N("editName").SetText(random_name_);
  }

  // The checks run from the number of roles over the code to the name, and the first that fails
  // ends the attempt before anything is sent.
  void OnClickCreate() {
    if (const std::string why = LoginCC::Instance->WhyNoNewRole(); !why.empty()) return LoginCtrl::Tell(why);
    if (LoginCC::Instance->NeedsCode()) return void(OpenViewByDef("RoleInvitation"));
    const std::string name = RoleName::Clean(N("editName").GetText());
    if (const std::string fault = RoleName::FindFault(name); !fault.empty()) return LoginCtrl::Tell(fault);
    // Disabled until the window is shown again, so that a second click can't send the request
    // twice.
    SetBtn("btnCreate", L("Login.Creating"), false);
    LoginCC::Instance->SendCreateRole(name, role_.sex, role_.prof);
  }

  void OnClickBack() {
    // Going back to the server list also ends the link, as ShowLogin does for that window;
    // RoleSelect keeps it.
    LoginCtrl::Instance->ShowLogin(LoginCC::Instance->role_list.empty() ? "ServerList" : "RoleSelect");
  }
};
VIEW("RoleCreate", RoleCreateView);
