// A weapon for logins on enough days.
#include "feature.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Offers a single award whose state comes from two sources: the claimed flag in its own message,
// and the login days kept by LoginAward. It therefore listens for LoginAward's event as well as
// for its own message. The condition StarsWeaponOpen follows the config flag and the claim. The
// page shows the award, a model and, while days are lacking, how many there are.
class StarsCC : public BaseProtocol {
  SINGLETON(StarsCC)

  void Init() override {
    BaseProtocol::Init();
    award_ = New<Offer>(Offer::Config{
        .rows = [] { return Value::List({Cfg("StarWelfareCfg")}); },
        .state =
            [this](int) {
              // The claim comes first, so an award once taken stays got whatever the day count
              // says.
              if (isGetStarsWeapon_) return GOT;
              return LoginAward::GetLoginDay() >= GetNeed() ? ABLE : LATER;
            },
        .claim = [](int) { SendProto(WelfareCmd::kClaimStars); },
        .awards = [](int) { return Cfg("StarWelfareCfg")["StarAwards"]; },
        .button = [this](int) { return L(isGetStarsWeapon_ ? "Common.YiLingQu" : "Common.LingQu"); },
        .refusal = [](int) { return L("Stars.Tip6"); },
        .views = {"Welfare#Stars"},
        .remind = "StarsWeapon"});
    // Compared with the wanted value, so a config can ask for the award to be open or for it to be
    // gone.
    GameCondMgr::Instance->ResgisterCheckFunc(
        "StarsWeaponOpen", Tie([this](const Value& wanted) { return IsShowStarsWeapon() == bool(wanted); }));
    Bind(LoginAward::CHANGE_VIEW_DATA, [this] { award_->OnChange(); });
  }
  static int64_t GetNeed() { return Cfg("StarWelfareCfg")["loginDay"].Int(); }
  bool IsShowStarsWeapon() const {
    return Cfg("StarWelfareCfg")["openFlag"].Int() == 1 && !isGetStarsWeapon_;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kStars, award_, [this](bool is_claimed) {
      isGetStarsWeapon_ = is_claimed;
      // While the page is open the check waits, since a claim would make the condition false under
      // the player's eyes. CloseCallBack does it later.
      if (!IsOpenByDef("Welfare#Stars")) CheckCondType("StarsWeaponOpen");
    });
  }

  bool isGetStarsWeapon_ = false;
  Own<Offer> award_;
};
static const HandlerOf<class WelfareCtrl, StarsCC> stars_handler;

class WelfareStarsPage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 15}}; }
  void LoadCallBack(int, int) override {
    constexpr int kWeapon = 1700;
    offer_ = Offer::OfView("Welfare#Stars");
    box_ = New<RewardBox>(this);
    weapon_ = CreateModel("phModel", [](int id) { return ResPath::GetWuqiBigAnimPath(id); });
    weapon_->Show(kWeapon);
    N("labNeed").SetText(L("Stars.Need", {StarsCC::GetNeed()}));
  }
  void FlushPanel() override {
    const int days = LoginAward::GetLoginDay();
    box_->Show(offer_, 1);
    // With 3 days needed, the text shows on days 1 and 2 and is hidden from day 3 on, by the same
    // limit as the state.
    N("labLogin")
        .ParseRichText(L("Stars.Tip5", {COLORSTR::RED, days}), 18)
        .SetVisible(days < StarsCC::GetNeed());
  }
  void CloseCallBack() override { CheckCondType("StarsWeaponOpen", true); }  // its tab goes after the award

  Offer* offer_ = nullptr;
  Own<RewardBox> box_;
  Own<ModelAnimate> weapon_;
};
VIEW("Welfare#Stars", WelfareStarsPage);
