// Five treasures: free draws, or chosen ones for diamonds. All five are claimed together.
#include "feature.h"
#include "game/bag/api.h"
#include "game/welfare/commands.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

// Keeps what the server last told and changes none of the counts itself; a draw or a claim shows
// only when the next message arrives.
class WelfareTreasureCC : public BaseProtocol {
  SINGLETON(WelfareTreasureCC)
  static constexpr size_t kRow = WelfareCmd::kTreasures;

  void Init() override {
    BaseProtocol::Init();
    // Only free draws call for the player. Paid ones and waiting treasures raise no reminder.
    RegistRemind("TreasureReward", "Welfare#Treasure", [this] { return freeTimes_; });
    GameCondMgr::Instance->ResgisterCheckFunc(
        "TreasureOpen", Tie([this](const Value& wanted) {
          // Open while something is left to draw or to claim. Comparing with `wanted` lets a
          // condition ask for either state.
          return (freeTimes_ > 0 || costTimes_ > 0 || awards_.Count() > 0) == bool(wanted);
        }));
  }

  static Value GetCfg() { return Cfg("FiveDayJuBaoCfg"); }
  static Value GetAward(int64_t index) { return GetCfg()["JuBaoLibs"][index]; }
  // These entries are places in JuBaoLibs, not awards, so they have to go through GetAward to be
  // shown.
  static Value GetChoices() { return GetCfg()["zsLibs"]; }  // for diamonds

  int GetFreeTimes() const { return freeTimes_; }
  bool IsComplete() const { return awards_.Count() >= kRow; }  // all can be claimed
  // Five waiting treasures block further draws, even free ones, until they are claimed.
  bool CanDraw() const { return !IsComplete() && (freeTimes_ > 0 || costTimes_ > 0); }
  Value GetAwards() const {
    Value drawn = Value::NewTable();
    for (int index : awards_) drawn.Push(GetAward(index));
    return drawn;
  }

  enum Kind { Free = 1, Chosen };
  // The flag is set before the message goes out, so that the answer is known to belong to a draw.
  // A free draw leaves the index at 0; a chosen one names a place in JuBaoLibs.
  void SendTreasure(Kind kind, int index = 0) {
    operate_ = true;
    SendProto(WelfareCmd::kDrawTreasure, kind, index);
  }
  void SendAward() {
    if (IsComplete()) SendProto(WelfareCmd::kClaimTreasure);
  }

 private:
  void RegisterAllProtocols() override { RegisterProtocol(WelfareCmd::kTreasure, ON(OnInfo)); }

  // The fields are set first, because the condition, the page and the reminder all read them.
  void OnInfo(int free, int paid, const List<int>& drawn) {
    freeTimes_ = free;
    costTimes_ = paid;
    awards_ = drawn;
    CheckCondType("TreasureOpen");
    FlushOpenByDef("Welfare#Treasure");
    DoRemind("TreasureReward");
    // The message also comes without a draw, and then no popup may open. Clearing the flag in the
    // same step limits it to one popup for a draw; an empty list leaves the flag set. Places count
    // from 1, so with five treasures awards_[5] is the newest.
    if (awards_.Count() && std::exchange(operate_, false))
      OpenFlushByDef("WelfareGain", 0, "param",
                     {{"award", GetAward(awards_[int64_t(awards_.Count())])},
                      {"note", L("Welfare.TreasureStr2")}});  // it isn't in the bag yet
  }

  int freeTimes_ = 0, costTimes_ = 0;  // draws that are left
  List<int> awards_;                   // drawn treasures, as places in JuBaoLibs
  bool operate_ = false;               // a draw is on its way
};
static const HandlerOf<class WelfareCtrl, WelfareTreasureCC> welfare_treasure_handler;

class WelfareTreasurePage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 4}}; }
  void LoadCallBack(int, int) override {
    pool_ = CreateGridScroll("phPool", {}, ClassOf<ItemCell>(), 4, 92);
    row_ = CreateItemListView("phRow");
    row_->SetItemsInterval(15);
    N("richDesc").ParseRichText(L("Welfare.TreasureStr1"), 18);
    N("richGet").ParseRichText(L("Welfare.TreasureStr2"), 18);
    Click("btnDo", ON(OnClickDo));
    Click("btnGet", [this] { cc_->SendAward(); });
    // The choices come from the config alone, so they are filled in once here and not on each
    // flush.
    Value choices = Value::NewTable();
    for (const Value& index : WelfareTreasureCC::GetChoices())
      choices.Push(WelfareTreasureCC::GetAward(index.Int()));
    pool_->SetDataList(choices);
  }
  void FlushPanel() override {
    const bool is_free = cc_->GetFreeTimes() > 0;
    row_->SetData(cc_->GetAwards());
    SetBtn("btnDo", L(is_free ? "Welfare.TreasureFree" : "Welfare.TreasureCost"), cc_->CanDraw(),
           is_free && cc_->CanDraw());
    SetBtn("btnGet", L("Common.LingQu"), cc_->IsComplete(), cc_->IsComplete());
  }
  void OnClickDo() {
    // Free draws are used up first; the chooser for diamonds opens only when none is left.
    if (cc_->GetFreeTimes() > 0) return cc_->SendTreasure(WelfareTreasureCC::Free);
    OpenViewByDef("WelfareTreasure");
  }

  WelfareTreasureCC* cc_ = WelfareTreasureCC::Instance;
  Own<GridScroll> pool_;
  Own<ItemListView> row_;
};
VIEW("Welfare#Treasure", WelfareTreasurePage);

class WelfareTreasureView : public PopupView {
  struct Cell : ItemCell {
    Cell() { SetIsShowTips(false); }
    // A cell without data skips the normal flush but can still be selected.
    void OnFlush() override {
      if (data) ItemCell::OnFlush();
    }
    bool CanSelect() const override { return true; }
  };

  void InitSkin() override { config_tab = {{"welfare_skin", 9}}; }
  void LoadCallBack(int, int) override {
    pool_ = CreateGridScroll("phPool", {}, ClassOf<Cell>(), 4, 100);
    Value choices = Value::NewTable();
    for (const Value& index : WelfareTreasureCC::GetChoices())
      choices.Push(WelfareTreasureCC::GetAward(index.Int()));
    pool_->SetDataList(choices);
    const Value price = GetPrice();
    N("richCost").ParseRichText(L("Common.ConsumeStr2", {BagApi::GetConsumeName(price), price["count"]}), 18);
    Click("btnDo", ON(OnClickDo));
  }
  void CloseCallBack() override {
    // Drops the selection so that the next opening doesn't start with the old pick. The pool is
    // empty if the window closes before it was loaded.
    if (pool_) pool_->CancelSelect();
  }
  static Value GetPrice() { return WelfareTreasureCC::GetCfg()["consume"][1]; }

  void OnClickDo() {
    // The place in the grid, from 1; 0 means that nothing is selected. It equals the place in
    // zsLibs because the grid was filled in that order, and the entry there is the place in
    // JuBaoLibs that the server expects.
    const int place = pool_->GetSelectIndex();
    if (!place) return ErrorRemind("请指定一件道具");
    Cost(GetPrice()).Send([=, this] {
      const int64_t index = WelfareTreasureCC::GetChoices()[place].Int();
      WelfareTreasureCC::Instance->SendTreasure(WelfareTreasureCC::Chosen, int(index));
      CloseHelper();
    });
  }

  Own<GridScroll> pool_;
};
VIEW("WelfareTreasure", WelfareTreasureView);
