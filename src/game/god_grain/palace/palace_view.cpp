// The palace: its page in the window of trainings, the wheel, the daily award, and the panel and the result of a fight.
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/palace/palace_cc.h"
#include "ui/api.h"
#include "ui/item/base_cell.h"
#include "ui/wheel/wheel.h"
#include "ui/window/result_view.h"
#include "ui/window/scene_opt_view.h"

constexpr int kOnTop = 100;  // z order of nodes that code adds to a cell

// Shows the current floor as a row of stages and leads to the fight, the wheel and the daily
// award. A flush with "progress" also scrolls to the current stage, while other flushes only
// redraw and leave the player's scrolling alone.
class GodGrainPalacePage : public SubView {
  struct Cell : BaseRender {  // a stage of the floor
    void CreateChildCallBack() override {
      model = CreateModel("phModel", ResPath::GetMonsterAnimPath);
      drops = CreateItemRow("phDrop", 4);
    }
    void OnFlush() override {
      const auto& cc = *GodGrainPalaceCC::Instance;
      // The position in the list is the stage number. With 2 beaten, stages 1 and 2 are done, 3 is
      // next, and 4 onwards must wait.
      const int stage = GetIndex();
      const Value boss = Boss::GetMosterCfg(int(data["nBossId"].Int()));
      model->Show(int(boss["modelid"].Int()));
      drops->SetData(data["showDrop"]);
      N("labStage").SetText(L("GodGrain.Stage", {cc.GetFloor(), stage}));
      N("labName").SetText(boss["name"]);
      const int beaten = cc.GetBeaten();
      N("imgDone").SetVisible(stage <= beaten).SetLocalZOrder(kOnTop);
      const bool can = GodGrainCC::Instance->GetTotalStar() >= data["nShenWenStar"].Int();
      std::string need;
      // The text stays empty for beaten stages and for later ones whose stars suffice. Lacking
      // stars are named with one text for the next stage and another for those after it; "can
      // fight" appears on the next stage alone.
      if (stage > beaten && !can)
        need = L(stage == beaten + 1 ? "GodGrain.NeedNext" : "GodGrain.NeedStage", {data["nShenWenStar"]});
      if (stage == beaten + 1 && can) need = L("GodGrain.CanFight");
      N("labNeed").SetText(need).SetColor(GlobalFunc::GetColor3B(can));
    }
    bool CanSelect() const override { return false; }
    Own<ModelAnimate> model;
    Own<ItemListView> drops;
  };

  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    stages_ = CreateListView("phList", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    stages_->SetItemsInterval(8);
    stages_->ListMove(N("btnLeft"), N("btnRight"), Ph("phList").w);
    Click("btnDo", [this] {
      // Passing true makes a lack of stars show as a message, so the click doesn't fail silently.
      if (cc_->CanChallenge(true)) cc_->SendChallenge();
    });
    Click("btnWheel", [] { OpenViewByDef("GodGrainTurn"); });
    Click("btnDaily", [this] {
      // Floor 0 means that no floor has an award yet. The cast to void gives both branches of the
      // conditional the same type.
      cc_->GetDailyFloor() ? void(OpenViewByDef("GodGrainDaily")) : ErrorRemind(L("GodGrain.NoDaily"));
    });
    Click("btnHelp", [] { RuleDescTipApi::Show(GodGrainPalaceCC::GetCfg()["desc"]); });
  }
  void ShowIndexCallBack(int) override { ShowFloor(); }
  void OnFlush(const Value& t, int) override { t["progress"] ? ShowFloor() : FlushPanel(); }
  void ShowFloor() {
    FlushPanel();
    // Puts the last beaten stage at the left with the next one beside it. With none beaten, 1 is
    // used, since stages count from 1.
    stages_->SetSelectItemToLeft(std::max(cc_->GetBeaten(), 1));
  }
  void FlushPanel() override {
    stages_->SetDataList(GodGrainPalaceCC::GetLayerCfg(cc_->GetFloor()));
    N("labFloor")
        .SetText(L("GodGrain.Floor",
                   {GlobalFunc::GetChinese(cc_->GetFloor()), GlobalFunc::GetChinese(cc_->GetBeaten())}));
    N("richStars").ParseRichText(L("GodGrain.TotalStars", {GodGrainCC::Instance->GetTotalStar()}), 20);
    // Disabled only when there is no next stage. Lacking stars leave it enabled, so that a click
    // can explain them.
    N("btnDo").SetEnabled(bool(cc_->GetNext()));
    N("btnWheel").SetRemindFlag(cc_->GetSpins() > 0);
    N("btnDaily").SetRemindFlag(cc_->CanGetDaily());
  }

  GodGrainPalaceCC* cc_ = GodGrainPalaceCC::Instance;
  Own<ListView> stages_;
};
VIEW("TrainingRoom#GodGrainPalace", GodGrainPalacePage);

// A spin goes in a circle: the button asks the server, the landed cell comes back as a "lottery"
// flush, the wheel turns to it, and its end calls Claim. The server's answer to the claim then
// brings the new spins and won cells, which redraw the window.
class GodGrainTurnView : public BaseView {
  static constexpr int CellCount = GodGrainPalaceCmd::kCells;
  struct Cell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemCell<BaseCell>("phItem"); }
    void OnFlush() override {
      const auto& cc = *GodGrainPalaceCC::Instance;
      // Only the first item of the reward is shown in the cell.
      cell->SetData(cc.GetWheel()[GetIndex()]["reward"][1]);
      cell->MakeGray(cc.HasGetTurn(GetIndex()));
      N("imgDone").SetVisible(cc.HasGetTurn(GetIndex())).SetLocalZOrder(kOnTop);
    }
    bool CanSelect() const override { return false; }
    Own<BaseCell> cell;
  };

  void InitSkin() override {
    config_tab = {{"god_grain_ui_cfg", 9}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    constexpr float kRadius = 192;
    cells_ = CreateCircleCellGroup<Cell>("grpArrow", kRadius, CellCount, "phCell");
    // Claiming waits for the end of the turn, so the cell isn't marked as won while the wheel is
    // still moving.
    wheel_ = New<Wheel>(N("grpArrow"), CellCount, [this] { cc_->Claim(); });
    Click("btnDo", [this] {
      // A second request during a turn is held back here, as the prize of the first hasn't been
      // claimed yet.
      if (!wheel_->IsTurning() && cc_->GetSpins() > 0) cc_->SendLottery();
    });
    N("richRule").ParseRichText(L("GodGrain.WheelRule"), 18);
  }
  void OnFlush(const Value& t, int) override {
    // Only a flush with "lottery" starts the wheel; flushes for spins or won cells must not turn
    // it again.
    if (t["lottery"]) wheel_->Spin(int(t["lottery"]["index"].Int()));
    FlushPanel();
  }
  void FlushPanel() override {
    for (auto& cell : cells_) cell->Flush();
    const int spins = cc_->GetSpins();
    N("richSpins").ParseRichText(L("GodGrain.Spins", {GlobalFunc::GetColorStr(spins > 0), spins}), 20);
    N("btnDo").SetEnabled(spins > 0);
  }
  void CloseCallBack() override {
    // wheel_ is null if the window closes before loading. Otherwise the turn is cut short and the
    // arrow set back to 0, so the next opening doesn't start askew.
    if (wheel_) wheel_->Stop(), N("grpArrow").SetRotation(0);
    cc_->Claim();  // the wheel may have landed just now
  }

  GodGrainPalaceCC* cc_ = GodGrainPalaceCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<Wheel> wheel_;
};
VIEW("GodGrainTurn", GodGrainTurnView);

// Shows the daily award for the floors already finished. Taking it sends the request and closes
// the window without waiting for the answer.
class GodGrainAwardView : public PopupView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 10}}; }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemRow("phAward", 20);
    Click("btnDo", [this] {
      cc_->SendGetDaily();
      CloseHelper();
    });
  }
  void FlushPanel() override {
    // The award goes by the daily floor the server sent, while the title below shows the current
    // floor and its beaten stages.
    awards_->SetData(GodGrainPalaceCC::GetCfg()["everyDayAwards"][cc_->GetDailyFloor()]);
    N("labTitle").SetText(L("GodGrain.Daily", {cc_->GetFloor(), cc_->GetBeaten()}));
    SetBtn("btnDo", L(cc_->IsDailyTaken() ? "Common.YiLingQu" : "Common.LingQu"), cc_->CanGetDaily(),
           cc_->CanGetDaily());
  }

  GodGrainPalaceCC* cc_ = GodGrainPalaceCC::Instance;
  Own<ItemListView> awards_;
};
VIEW("GodGrainDaily", GodGrainAwardView);

// --- in the palace ---

class GodGrainFBCom : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 11}}; }
  void OpenCallBack() override { fbId = FubenID::GOD_GRAIN_PALACE; }
  void LoadCallBack(int, int) override { Click("btnDo", ON(OnClickNext)); }
  void ShowIndexCallBack(int) override {  // also when the next fight begins
    // Remembers the progress at the start of the fight. HasWon compares it with the live progress,
    // so it must be taken anew for each fight, or the next one would count as won at once.
    fought_ = {cc_->GetFloor(), cc_->GetBeaten()};
    FlushPanel();
  }
  void FlushPanel() override {
    // Uses the remembered progress, not the live one, so the panel still names the boss of this
    // fight after the win.
    const auto [floor, beaten] = fought_;
    const Value boss = GodGrainPalaceCC::GetLayerCfg(floor)[beaten + 1]["nBossId"];
    N("labStage").SetText(L("GodGrain.Stage", {floor, beaten + 1}));
    N("labBoss").SetText(L("GodGrain.Boss", {Boss::GetMosterCfg(int(boss.Int()))["name"]}));
    N("btnDo").SetGrey(!HasWon());
  }
  // Comparing the pair also covers the end of a floor: a fight begun at floor 2 with 4 beaten may
  // end at floor 3 with 0.
  bool HasWon() const { return fought_ != std::pair(cc_->GetFloor(), cc_->GetBeaten()); }
  // Leaving asks for confirmation only while the fight is undecided.
  bool GetExitNeedAlert() override { return !HasWon(); }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  void OnClickNext() {
    if (!HasWon()) return;
    ShowCommon(alert_, L("GodGrain.AskNext"), [this] {
      // Checked again on confirmation, since stars or progress may have changed while the question
      // was open.
      if (cc_->CanChallenge(true)) cc_->SendChallenge();
    });
  }

  GodGrainPalaceCC* cc_ = GodGrainPalaceCC::Instance;
  std::pair<int, int> fought_;  // floor and beaten stages at the start of the fight
  Own<Alert> alert_;
};
VIEW("GodGrainFB", GodGrainFBCom);
// Ties the panel to the palace's dungeon id.
static const FubenPanel palace{[](int id) { return id == FubenID::GOD_GRAIN_PALACE; }, "GodGrainFB"};

class GodGrainVictoryView : public ClosesWithScene<VictoryView> {
  std::vector<ResultBtn> GetBtnListData() override {
    if (!cc_->CanChallenge()) return {LeaveDungeon()};
    // The callback captures the controller and not this, so it doesn't refer to the window, which
    // may be gone by then.
    return {LeaveDungeon(), {L("GodGrain.Next"), cc_->Tie([cc = cc_] { cc->SendChallenge(); })}};
  }
  void OnFlush(const Value& t, int) override {
    // Only an "update" flush brings awards. A progress flush comes without them and must keep the
    // ones already shown while the buttons and text are renewed.
    if (t["update"]) awards_ = t["update"]["awards"];
    FlushPanel();
  }
  void FlushPanel() override {
    constexpr int kSeconds = 5;
    CreateBtnList();
    awardList->SetData(awards_);
    // Empty if the next stage can be fought; otherwise it tells a lack of stars from having beaten
    // everything.
    N("richDesc")
        .ParseRichText(cc_->CanChallenge() ? ""
                                           : L(cc_->GetNext() ? "GodGrain.NoNext" : "GodGrain.AllBeaten"));
    // The second argument is the number of buttons: 2 when the next fight is offered, 1 when only
    // leaving is.
    SetAutoClose(kSeconds, int(GetBtnListData().size()));
  }
  // A role that has died with the boss must revive first.
  void OnClickBtn(const ResultBtn& button) override {
    if (RoleData::Instance->GetAttr(OBJ_ATTR::CREATURE_HP_L) > 0) return VictoryView::OnClickBtn(button);
    CloseHelper();
  }

  GodGrainPalaceCC* cc_ = GodGrainPalaceCC::Instance;
  Value awards_ = Value::NewTable();
};
VIEW("GodGrainVictory", GodGrainVictoryView);
