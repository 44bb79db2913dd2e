// The tower of heart demons: its page in the window of training dungeons, the dialog of its guards, and the panel on its floors.
#include "game/bag/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/xin_mo/api.h"
#include "game/xm_tower/xm_tower_cc.h"
#include "ui/api.h"
#include "ui/window/scene_npc_view.h"
#include "ui/window/scene_opt_view.h"

static bool HasLevelFor(const Value& floor) { return XinMo::GetTotalLv() >= floor["xinMoLv"].Int(); }
static int GetFloor() { return XMTowerCC::GetLayerByScene(SceneApi::GetSceneId()); }

// The cells at the top choose a section, whose floors fill the list; the floor selected there
// decides the awards, the condition and what the button does.
class XMTowerPage : public SubView {
  static constexpr int kSections = 6;  // the cell after them leads to the highest floor reached

  struct Cell : BaseRender {
    // The last cell has no section in the table, so its data is nil and it gets the text for going
    // on.
    void OnFlush() override { N("labName").SetText(data ? data["name"] : L("XMTower.GoOn")); }
    void OnSelectChange(bool selected) override {
      N("labName").SetColor(selected ? COLOR3B::WHITE_1 : COLOR3B::TU1);
    }
  };
  struct SubCell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      N("labLv")
          .SetText(L("XMTower.Need", {data["xinMoLv"]}))
          .SetColor(GlobalFunc::GetColor3B(HasLevelFor(data)));
    }
  };

  void InitSkin() override { config_tab = {{"xm_tower_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(kSections + 1, "phCell", AnyCall(ON(OnClickCell)));
    for (auto& cell : cells_) cell->SetData(XMTowerCC::GetCfg()["bigLayer"][cell->GetIndex()]);
    // A selection in the list calls FlushPanel, which reads the selected floor back from the list.
    floors_ = CreateListView("phList", "phSubCell", ClassOf<SubCell>(), ON(FlushPanel));
    awards_ = CreateItemRow("phAward");
    N("richWay").ParseRichText(L("XMTower.Way"), 18, COLOR3B::GREEN);
    Click("btnDo", ON(OnEnter));
    Click("btnHelp", [] {
      std::string rules;
      // A line break goes before each rule but the first, so the text neither begins nor ends with
      // an empty line.
      for (const Value& line : XMTowerCC::GetCfg()["desc"]) rules += (rules.empty() ? "" : "\n") + line.Str();
      RuleDescTipApi::Show(rules);
    });
  }
  void ShowIndexCallBack(int) override { ShowSection(cc_->GetMaxLayerIndex()); }
  // Also runs when a message of the server arrives while the page is open. The items are refreshed
  // too, since their colour depends on the level of the demons.
  void FlushPanel() override {
    const Value floor = floors_->GetSelectData();
    floors_->RefreshCurItems();
    awards_->SetData(floor["showDrops"]);
    N("richCond")
        .ParseRichText(L("XMTower.Tip1", {GlobalFunc::GetColorStr(HasLevelFor(floor)), floor["xinMoLv"]}));
    // The client's count can pass the end by a part of a second, so it is kept from going below 0.
    const double left = std::max(cc_->GetRemindTime(), 0.);
    N("richTime")
        .ParseRichText(
            L("XMTower.Tip13", {GlobalFunc::GetColorStr(left > 0), TimeUtil::FormatSecond2Str(left)}));
  }

  void OnClickCell(int index) {
    if (cells_[size_t(index - 1)]->IsSelect()) return;
    if (index <= kSections) return ShowSection(index);
    if (XinMo::GetTotalLv() < 1) return ErrorRemind(L("XMTower.Tip2"));
    // 0 asks for the highest floor reached. A role that has reached none asks for floor 1 by its
    // number.
    cc_->SendEnter(cc_->maxLayer <= 0 ? 1 : 0);
  }
  // The list needs its new floors before the first one is selected, and FlushPanel needs that
  // selection, so the order counts.
  void ShowSection(int section) {
    for (auto& cell : cells_) cell->SetSelect(cell->GetIndex() == section);
    floors_->SetDataList(XMTowerCC::GetCfg()["bigLayer"][section]["subLayer"]);
    floors_->SelectIndex(1);
    FlushPanel();
  }
  // A floor that was reached is entered directly. For a higher one the player is asked whether to
  // go on from the highest: with highest 4 and floor 6 selected, the request is 0 and the server
  // leads to 4.
  void OnEnter() {
    const Value row = floors_->GetSelectData();
    if (!HasLevelFor(row)) return ErrorRemind(L("XMTower.Tip2"));
    const int floor = std::max(int(row["towerRang"][1].Int()), 1);
    if (cc_->maxLayer >= floor) return cc_->SendEnter(floor);
    if (Alert* ask = ShowCommon(alert_, L("XMTower.Tip3"), [this] { cc_->SendEnter(0); }))
      ask->SetAdditionStr(L("XMTower.Tip4"), AlertAdditionPos::Follow, COLOR3B::GREEN);
  }

  XMTowerCC* cc_ = XMTowerCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<ListView> floors_;
  Own<ItemListView> awards_;
  Own<Alert> alert_;
};
VIEW("TrainingRoom#XMTower", XMTowerPage);

// --- on its floors ---

class XMTowerNpcView : public SceneNpcBaseView {
 public:
  XMTowerNpcView() : SceneNpcBaseView(NPC_DIALOG_TYPE::XM_TOWER) {}

 private:
  void InitSkin() override { config_tab = {{"xm_tower_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    for (int i : {0, 1}) {
      awards_[i] = CreateItemRow({"phAward", i + 1});
    }
    // The buttons exist twice, alone and as a pair; InitCfg shows the set that fits the floor.
    for (const char* up : {"btnEnter", "btnOneNext"}) Click(up, ON(OnUp));
    for (const char* down : {"btnPre", "btnOnePre"}) Click(down, [this] { Answer(2); });
  }
  // A floor is known if the highest one lies above the present one, the same rule by which the
  // server skips the payment. The two rows of awards are for this floor and the next.
  void InitCfg() override {
    const int floor = GetFloor();
    next_ = XMTowerCC::GetNextLayerCfg(floor);
    is_known_ = XMTowerCC::Instance->maxLayer > floor;
    for (int i : {0, 1}) awards_[i]->SetData(XMTowerCC::GetShowAwardsByLayer(floor + i));
    // One of the three shows at a time: only the way down on the top floor, only the way up on
    // floor 1, and both ways between them.
    N("btnOnePre").SetVisible(!next_);
    N("btnOneNext").SetVisible(next_ && floor <= 1);
    N("layoutNext").SetVisible(next_ && floor > 1);
  }
  std::string GetDesc() override { return L("XMTower.Tip5"); }
  std::string GetCond() override {
    // On the top floor there is no next row from which a level or a price could be read.
    if (!next_) return L("XMTower.Tip10");
    const Value cost = next_["consume"][1];
    const bool is_free = is_known_ || BagApi::GetMyOwnCount(cost) >= cost["count"].Int();
    // For a known floor both conditions count as met, and the price reads as none.
    return L("XMTower.Tip6",
             {GlobalFunc::GetColorStr(is_known_ || HasLevelFor(next_)), XinMo::GetTotalLv(), next_["xinMoLv"],
              GlobalFunc::GetColorStr(is_free),
              is_known_ ? L("Common.No") : BagApi::GetConsumeName(cost) + "x" + cost["count"].Str()});
  }
  // Repeats the conditions so that the player learns the reason at once. The server decides by its
  // own checks when the answer arrives.
  void OnUp() {
    const Value cost = next_["consume"][1];
    if (!is_known_ && !HasLevelFor(next_)) return ErrorRemind(L("XMTower.Tip2"));
    if (!is_known_ && BagApi::GetMyOwnCount(cost) < cost["count"].Int())
      return ErrorRemind(L("XMTower.Tip11", {BagApi::GetConsumeName(cost)}));
    Answer(1);
  }
  // `data[2]` lists the functions in the order in which the server offered them, "up;down", so 1
  // leads up and 2 leads down.
  void Answer(int function) { Quest::SendNpcTalkReq(data[1].Int(), data[2][function].Str()); }

  Own<ItemListView> awards_[2];
  Value next_;             // the floor above; nil: none
  bool is_known_ = false;  // the role has been there, so it is free
};
VIEW("XMTowerNpc", XMTowerNpcView);

class XMTowerOptView : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"xm_tower_ui_cfg", 2}}; }
  // The panel belongs to the scenes of the tower's range and is hidden in others.
  bool NeedHide(int scene_id, SceneType, int) override { return !XMTowerCC::IsOwnScene(scene_id); }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  void LoadCallBack(int, int) override {
    N("labDesc").SetText(L("XMTower.Tip9"));
    Click("btnClose2", [this] { AskExit([this] { SureExit(); }); });
    Click("btnNext", [] { GlobalFunc::GoToFirstNpc(); });
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {  // also on the next floor
    // With less than a second left nothing is counted, so no request to leave is sent from here
    // either.
    counts_ = cc_->GetRemindTime() >= 1;
    // Counting starts now; otherwise the first update would add the time since the panel was last
    // in use.
    last_ = Status::NowTime;
    FlushPanel();
  }
  void FlushPanel() override {
    const int floor = GetFloor();
    const Value next = XMTowerCC::GetNextLayerCfg(floor), cost = next["consume"][1];
    const int64_t own = BagApi::GetMyOwnCount(cost), need = cost["count"].Int();
    // The way to the next floor and the button to leave exclude each other: the latter shows only
    // on the top floor.
    N("layoutNext").SetVisible(bool(next));
    N("btnClose2").SetVisible(!next);
    N("richCond")
        .ParseRichText(
            next ? L("XMTower.Tip8", {GlobalFunc::GetColorStr(HasLevelFor(next)), next["xinMoLv"]}) : "", 18);
    // Three cases in this order: no floor above, a floor above that was reached and is free, and
    // one that has its price. For the last, the colour tells whether the role owns enough.
    N("richCost")
        .ParseRichText(!next                   ? L("XMTower.Tip10")
                       : cc_->maxLayer > floor ? L("XMTower.Free")
                                               : L("XMTower.Tip7", {GlobalFunc::GetColorStr(own >= need),
                                                                    BagApi::GetConsumeName(cost), own, need}),
                       18);
  }
  // Counts the time only for display: the server has the exact one.
  void UpdateTime() override {
    // The comma with `void()` drops the result of SetText, so that the line can return from a void
    // method.
    if (!counts_) return N("richTime").SetText(""), void();
    // Adds the time since the last update and moves the mark in one step: with a mark at 100 and
    // the clock at 103, 3 seconds are added and the mark becomes 103.
    cc_->UpdateUseTime(Status::NowTime - std::exchange(last_, Status::NowTime));
    const double left = cc_->GetRemindTime();
    N("richTime").ParseRichText(left > 0 ? L("Pig.Tip5", {TimeUtil::FormatSecond2Str(left)}) : "");
    if (left > 0) return;
    // Stops the count first, so that the request to leave goes out once and not again at each
    // update until the scene changes.
    counts_ = false;
    FubenMulti::SendExitReq(0);
  }

  XMTowerCC* cc_ = XMTowerCC::Instance;
  bool counts_ = false;
  double last_ = 0;
};
VIEW("XMTowerOpt", XMTowerOptView);
