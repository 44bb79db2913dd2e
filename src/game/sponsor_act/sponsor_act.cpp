// Awards for one payment of a fixed amount.
#include "core/config_manager.h"
#include "feature.h"
#include "game/sponsor_act/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/window/big_window.h"

// Client side of the offer. The server's message sets state_, and the offer's row, the reminder,
// the condition and the countdown are all worked out from it.
class SponsorActCC : public BaseProtocol, public CondObject {
  SINGLETON(SponsorActCC)
  void Init() override {
    BaseProtocol::Init();
    // The offer has a single row, so the callbacks ignore the row number they are given.
    offer_ = New<Offer>(
        Offer::Config{.rows = [] { return Value::List({GetCfg()}); },
                      .state = [this](int) { return state_; },
                      .claim = [](int) { SendProto(SponsorActCmd::kClaim); },
                      .price =
                          [](int) {
                            return Offer::Price{GetCfg()["needZs"].Int(), int(GetCfg()["drawType"].Int())};
                          },
                      .views = {"SponsorAct"}});
    GameCondMgr::Instance->AddCondType("CondAward2", "HasAwardToGet", Box(this));
    RegistRemind("SponsorActRemind", {"SponsorActView"}, "CondAward2", ON(HasRemind));
  }

  static Value GetCfg() {
    return ConfigManager::Instance->GetServerConfig("activityconfig/MysteriousSponsortCfg");
  }
  // True before the payment as well: the condition ends only when the award has been claimed.
  bool CheckAwardToGet() override { return state_ != REWARD_STATE::GOT; }
  double GetLeftTime() const { return state_ == REWARD_STATE::NOT ? TimeUtil::TodayServerLeftTime() : 0; }

  // Lit until the page has been opened once, and after that only while the offer has an award.
  bool HasRemind() const { return !isOpenView_ || offer_->HasAward(); }
  void SetIsOpenView() {
    isOpenView_ = true;
    DoRemindDelayTime("SponsorActRemind");
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(SponsorActCmd::kState, [this](int now) {
      // state_ is set before the three calls below, because the offer, the condition and the
      // reminder read it back when they are evaluated.
      state_ = now == 0 ? REWARD_STATE::NOT : now == 1 ? REWARD_STATE::ABLE : REWARD_STATE::GOT;
      offer_->OnChange();
      CheckCondType("HasAwardToGet");
      DoRemindDelayTime("SponsorActRemind");
    });
  }

  REWARD_STATE state_ = REWARD_STATE::NOT;
  bool isOpenView_ = false;  // the player has seen the offer since the start
  Own<Offer> offer_;
};

class SponsorActCtrl : public HandlersCtrl<SponsorActCtrl, SponsorActCC> {
  SINGLETON(SponsorActCtrl)
};
MODULE(SponsorActCtrl);

class SponsorActView : public BigWindow {
  void InitSkin() override {
    config_tab = {{"sponsor_act_skin", 1}};
    SetRootNodeOffPos({});
  }
  void LoadCallBack(int, int) override {
    SponsorActCC& cc = *SponsorActCC::Instance;
    box_ = New<RewardBox>(this);
    model_ = CreateModel("phModel", ResPath::GetDefendRingAnimPath);
    model_->Show(1);
    constexpr int kBehindAwards = 44;
    RenderUnit::CreateEffectNew(kBehindAwards, N("grpAwards"), -1);
    // Once the offer is paid for, GetLeftTime gives 0 and the countdown becomes an empty text. The
    // lambda refers to the singleton itself, so it stays valid after this method returns.
    TimerTxt("labTime", [&cc] {
      const double left = cc.GetLeftTime();
      return left > 0 ? L("Sponsor.Left", {TimeUtil::FormatSecond2Str(left)}) : "";
    });
    // Showing the page counts as seeing the offer, which puts out the reminder unless an award is
    // waiting.
    cc.SetIsOpenView();
  }
  void FlushPanel() override { box_->Show(Offer::OfView("SponsorAct"), 1); }

  Own<RewardBox> box_;
  Own<ModelAnimate> model_;
};
VIEW("SponsorAct", SponsorActView);
