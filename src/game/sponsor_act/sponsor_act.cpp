// One payment of a fixed amount, once, and what it brings.
#include "core/config_manager.h"
#include "game/chongzhi/api.h"

class SponsorActCC : public BaseProtocol, public CondObject {
  SINGLETON(SponsorActCC)
  void Init() override {
    BaseProtocol::Init();
    GameCondMgr::Instance->AddCondType("CondAward2", "HasAwardToGet", Box(this));
  }

  static Value GetCfg() {
    return ConfigManager::Instance->GetServerConfig("activityconfig/MysteriousSponsortCfg");
  }
  void SendGet() { SendBaseProto(30); }
  bool IsNotBuy() const { return statue == NotBought; }
  bool CanGet() const { return statue == Bought; }
  bool IsGot() const { return statue == Claimed; }
  bool CheckAwardToGet() override { return !IsGot(); }
  double GetLeftTime() const { return IsNotBuy() ? TimeUtil::TodayServerLeftTime() : 0; }

  bool HasRemind() const { return !isOpenView || CanGet(); }
  void SetIsOpenView() {
    isOpenView = true;
    DoRemindDelayTime("SponsorActRemind");
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Activity3;
    RegisterProtocol(38, [this](MsgReader& in) {
      statue = Statue(in.UChar());
      CheckCondType("HasAwardToGet");
      FlushOpenByDef("SponsorAct");
      DoRemindDelayTime("SponsorActRemind");
    });
  }

 private:
  enum Statue { NotBought, Bought, Claimed } statue = NotBought;
  bool isOpenView = false;  // the player has seen the offer since the start
};

class SponsorActCtrl : public BaseController {
  SINGLETON(SponsorActCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<SponsorActCC>();
    AddRequire("scripts/game/sponsor_act/sponsor_act_view", "SponsorAct");
    RegistRemind("SponsorActRemind", {"SponsorActView"}, "CondAward2", [this] { return cc->HasRemind(); });
  }

 private:
  Own<SponsorActCC> cc;
};

class SponsorActView : public BaseView {
  void InitSkin() override {
    config_tab = {{"sponsor_act_skin", 1}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    awards = CreateItemListView("ph_item");
    awards->SetCenter(true, 12);
    awards->SetData(SponsorActCC::GetCfg()["awards"]);
    model = CreateModel("phModel", ResPath::GetDefendRingAnimPath);
    model->Show(1);
    TimerTxt("labTime", [this] {
      const double left = cc->GetLeftTime();
      return left > 0 ? L("Sponsor.Left", {TimeUtil::FormatSecond2Str(left)}) : "";
    });
    Click("btnDo", [] {
      const Value cfg = SponsorActCC::GetCfg();
      Chongzhi::Recharge(GlobalFunc::GetRmbValue(cfg["needZs"].Int()), int(cfg["drawType"].Int()));
    });
    Click("btnGet", [this] { cc->SendGet(); });
    cc->SetIsOpenView();
  }
  void FlushPanel() override {
    XUI::SetRechargeBtnShow(N("btnDo"), GlobalFunc::GetRmbValue(SponsorActCC::GetCfg()["needZs"].Int()));
    N("btnDo").SetVisible(cc->IsNotBuy());
    N("btnGet").SetVisible(cc->CanGet()).SetRemindFlag(cc->CanGet());
    N("imgGot").SetVisible(cc->IsGot());
  }

  SponsorActCC* cc = SponsorActCC::Instance;
  Own<ItemListView> awards;
  Own<ModelAnimate> model;
};
VIEW("scripts/game/sponsor_act/sponsor_act_view", SponsorActView);
