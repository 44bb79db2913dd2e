// Four sachets, opened by the day's recharging. A window with a wheel draws one of five prizes for each.
#include "core/set_first.h"
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

// Client state of the sachets, with a separate Lottery for each. kSachets brings the whole state
// and kSachetOpened a single result. A draw sends kOpenSachet, and kClaimSachet goes out once the
// wheel has stopped, which is when the server pays.
class CSSachetCC : public BaseProtocol {
  SINGLETON(CSSachetCC)
  static constexpr int kSachets = CombineDrawCmd::kSachetTiers;

  void Init() override {
    BaseProtocol::Init();
    // The callbacks capture tier by value because they outlive the loop.
    for (int tier = 1; tier <= kSachets; ++tier)
      sachets_.push_back(New<Lottery>(Lottery::Config{
          .prizes = [tier] { return GetCfgByIndex(tier)["Pool"]; },
          .won = [this, tier](int cell) { return stateList_[tier] == cell; },
          .draws = [this, tier] { return int(GetCanLottery(tier)); },
          .draw = [this, tier] { SendProto(CombineDrawCmd::kOpenSachet, tier); },
          .stopped = [this, tier](int, const Value&) { SendProto(CombineDrawCmd::kClaimSachet, tier); },
          .desc =
              [this, tier] {
                // A sachet can be opened once a day, so the number of draws shown is 1 or 0.
                const bool can = GetCanLottery(tier);
                return L("CombineServer.SachetDraws", {GlobalFunc::GetColorStr(can), int(can)});
              },
          .views = {"CombineServer#Sachet", "CSSachetTurn"},
          .remind = "CombineServerSachet"}));
  }

  static Value GetCfgByIndex(int tier) {
    return CombineRow(Cfg("SachetTreasureCfg")["TreasureLists"])["AllGrade"][tier];
  }
  static std::string GetName(int tier) { return Language("CombineServer")["Sachets"][tier].Str(); }
  int64_t GetRecharge() const { return rechargeZS_; }
  bool IsGetByIndex(int tier) const { return stateList_[tier] > 0; }
  // Repeats the conditions of the server's OpenSachet for the buttons and reminders; the server
  // checks them again.
  bool GetCanLottery(int tier) const {
    const Value cfg = GetCfgByIndex(tier);
    return !IsGetByIndex(tier) && cfg && rechargeZS_ >= cfg["needZs"].Int();
  }

  int shown = 1;  // the sachet in the window
  // shown counts from 1 and the vector from 0. The lottery stays owned by this class.
  Lottery* GetShown() const { return sachets_[size_t(shown) - 1].get(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kSachets, [this](int64_t paid, const List<int>& given) {
      rechargeZS_ = paid;
      SetFirst(stateList_, given);
      // The recharged sum decides about each sachet, so all of them are refreshed and not just the
      // opened ones.
      for (auto& sachet : sachets_) sachet->OnChange();
    });
    RegisterProtocol(CombineDrawCmd::kSachetOpened, [this](int tier, int prize) {
      // tier becomes a vector index below, so anything outside 1 to kSachets is dropped.
      if (tier < 1 || tier > kSachets) return;
      // Stored before OnResult, so the won callback already knows the prize when the result is
      // handled.
      stateList_.Set(tier, prize);
      sachets_[size_t(tier) - 1]->OnResult(prize);
    });
  }

  int64_t rechargeZS_ = 0;  // diamonds recharged today
  List<int> stateList_;     // prize by sachet; 0: still closed
  std::vector<Own<Lottery>> sachets_;
};
static const HandlerOf<class CombineServerCtrl, CSSachetCC> sachet_handler;

class CSSachetPage : public SubActView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const auto& cc = *CSSachetCC::Instance;
      const bool is_open = cc.IsGetByIndex(index), can = cc.GetCanLottery(index);
      // An opened sachet is grey, one that can be opened glows; GetCanLottery excludes the opened,
      // so a cell never shows both.
      N("imgIcon").SetGrey(is_open).AddRemindEffect(can).SetRemindFlag(can);
      N("imgOpen").SetVisible(is_open);
      N("labName").SetText(CSSachetCC::GetName(index));
      N("labMoney").SetText(Format("%d元", {GlobalFunc::GetRmbValue(data["needZs"].Int())}));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    SetDesc(Cfg("SachetTreasureCfg")["desc"].Str());
    bar_ = CreateProgressBar("barMoney");
    cells_ = CreateCellGroup<Cell>(CSSachetCC::kSachets, "phCell", ON(OnClickCell));
  }
  void OnClickCell(int tier) {
    // Has to be set before the window opens, because the window reads it to choose its lottery.
    CSSachetCC::Instance->shown = tier;
    OpenViewByDef("CSSachetTurn");
  }
  void FlushPanel() override {
    for (auto& cell : cells_) cell->SetData(CSSachetCC::GetCfgByIndex(cell->GetIndex()));
    // The floor of 1 prevents a division by zero. paid is capped at most, so the bar and the text
    // below both stop there: 1500 of 1000 shows as 1000 and 100 percent.
    const int64_t most = std::max<int64_t>(Cfg("SachetTreasureCfg")["maxZs"].Int(), 1),
                  paid = std::min(CSSachetCC::Instance->GetRecharge(), most);
    bar_->SetPercent(100.f * float(paid) / float(most), false);
    N("richMoney")
        .ParseRichText(Format("今日累充：{color;48eb00;%d}元", {GlobalFunc::GetRmbValue(paid)}), 20);
  }
  double GetLastTime() const override { return EventTime::Of(SysActivityType::CSSachet); }

  std::vector<Own<Cell>> cells_;
  Own<ProgressBar> bar_;
};
VIEW("CombineServer#Sachet", CSSachetPage);

class CSSachetTurnView : public PopupView {
  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 6}}; }
  void ShowIndexCallBack(int) override {
    // Drops the old box before the new one is built; with a plain assignment both would exist for
    // this view for a moment.
    box_ = nullptr;
    box_ = New<LotteryBox>(this, cc_->GetShown());
    FlushPanel();
  }
  void FlushPanel() override {
    box_->Show();
    N("labName").SetText(CSSachetCC::GetName(cc_->shown));
    // Turns the button off once the sachet is open, since GetCanLottery is false from then on.
    N("btnDraw").SetEnabled(cc_->GetCanLottery(cc_->shown));
  }
  void CloseCallBack() override {
    // The box exists only after ShowIndexCallBack, so closing earlier finds none.
    if (box_) box_->Close();
  }
  CSSachetCC* cc_ = CSSachetCC::Instance;
  Own<LotteryBox> box_;
};
VIEW("CSSachetTurn", CSSachetTurnView);
