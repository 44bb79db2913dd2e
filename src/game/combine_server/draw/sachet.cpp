// Four sachets, which a day's recharging opens: each holds one of five prizes, and a window of its own has the arrow that finds it.
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

class CSSachetCC : public BaseProtocol {
  SINGLETON(CSSachetCC)
  static constexpr int kSachets = 4;

  void Init() override {
    BaseProtocol::Init();
    for (int tier = 1; tier <= kSachets; ++tier)
      sachets.push_back(New<Lottery>(Lottery::Config{
          .prizes = [tier] { return GetCfgByIndex(tier)["Pool"]; },
          .won = [this, tier](int cell) { return stateList[tier] == cell; },
          .draws = [this, tier] { return int(GetCanLottery(tier)); },
          .draw = [this, tier] { SendProto(CombineDrawCmd::kOpenSachet, tier); },
          .stopped = [this, tier](int, const Value&) { SendProto(CombineDrawCmd::kClaimSachet, tier); },
          .desc =
              [this, tier] {
                const bool can = GetCanLottery(tier);
                return L("CombineServer.SachetDraws", {GlobalFunc::GetColorStr(can), int(can)});
              },
          .views = {"CombineServer#Sachet", "CSSachetTurn"},
          .remind = "CombineServerSachet"}));
  }

  static Value GetCfgByIndex(int tier) {
    return CombineRow(Cfg("SachetTreasureCfg")["TreasureLists"])["AllGrade"][tier];
  }
  int64_t GetRecharge() const { return rechargeZS; }
  bool IsGetByIndex(int tier) const { return stateList[tier] > 0; }
  bool GetCanLottery(int tier) const {
    const Value cfg = GetCfgByIndex(tier);
    return !IsGetByIndex(tier) && cfg && rechargeZS >= cfg["needZs"].Int();
  }

  int shown = 1;  // by the window
  Lottery* GetShown() const { return sachets[size_t(shown) - 1].get(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kSachets, [this](int64_t paid, const List<int>& given) {
      rechargeZS = paid;
      stateList = given;
      for (auto& sachet : sachets) sachet->OnChange();
    });
    RegisterProtocol(CombineDrawCmd::kSachetOpened, [this](int tier, int prize) {
      if (tier < 1 || tier > kSachets) return;
      stateList.Set(tier, prize);
      sachets[size_t(tier) - 1]->OnResult(prize);
    });
  }

  int64_t rechargeZS = 0;  // of today
  List<int> stateList;     // what each has given; 0: it is still closed
  std::vector<Own<Lottery>> sachets;
};
static const HandlerOf<class CombineServerCtrl, CSSachetCC> sachet_handler;

class CSSachetPage : public SubActView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const auto& cc = *CSSachetCC::Instance;
      const bool is_open = cc.IsGetByIndex(index), can = cc.GetCanLottery(index);
      N("imgIcon").SetGrey(is_open).AddRemindEffect(can).SetRemindFlag(can);
      N("imgOpen").SetVisible(is_open);
      N("labName").SetText(data["name"]);
      N("labMoney").SetText(Format("%d元", {GlobalFunc::GetRmbValue(data["needZs"].Int())}));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    SetDesc(Cfg("SachetTreasureCfg")["desc"].Str());
    bar = CreateProgressBar("barMoney");
    cells = CreateCellGroup<Cell>(CSSachetCC::kSachets, "phCell", ON(OnClickCell));
  }
  void OnClickCell(int tier) {
    CSSachetCC::Instance->shown = tier;
    OpenViewByDef("CSSachetTurn");
  }
  void FlushPanel() override {
    for (auto& cell : cells) cell->SetData(CSSachetCC::GetCfgByIndex(cell->GetIndex()));
    const int64_t most = std::max<int64_t>(Cfg("SachetTreasureCfg")["maxZs"].Int(), 1),
                  paid = std::min(CSSachetCC::Instance->GetRecharge(), most);
    bar->SetPercent(100.f * float(paid) / float(most), false);
    N("richMoney")
        .ParseRichText(Format("今日累充：{color;48eb00;%d}元", {GlobalFunc::GetRmbValue(paid)}), 20);
  }
  double GetLastTime() const override { return EventTime::Of(SysActivityType::CSSachet); }

  std::vector<Own<Cell>> cells;
  Own<ProgressBar> bar;
};
VIEW("CombineServer#Sachet", CSSachetPage);

class CSSachetTurnView : public PopupView {
  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 6}}; }
  void ShowIndexCallBack(int) override {
    box = nullptr;
    box = New<LotteryBox>(this, cc->GetShown());
    FlushPanel();
  }
  void FlushPanel() override {
    box->Show();
    N("labName").SetText(CSSachetCC::GetCfgByIndex(cc->shown)["name"]);
    N("btnDraw").SetEnabled(cc->GetCanLottery(cc->shown));
  }
  void CloseCallBack() override {
    if (box) box->Close();
  }
  CSSachetCC* cc = CSSachetCC::Instance;
  Own<LotteryBox> box;
};
VIEW("CSSachetTurn", CSSachetTurnView);
