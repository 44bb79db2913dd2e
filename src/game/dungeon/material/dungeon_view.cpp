// The window of the dungeons of materials, the panel inside, and the awards of a run.
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/dungeon/material/dungeon_cc.h"
#include "game/nobility/api.h"
#include "game/scene/api.h"
#include "game/tip/api.h"
#include "ui/cost/cost.h"
#include "ui/window/result_view.h"
#include "ui/window/scene_opt_view.h"

// Shows one tab per open dungeon and the terms of the selected one. Events lead to FlushPanel,
// which refreshes the tabs first and then the details; a tap on a tab refreshes the details alone.
class DungeonView : public BigWindow {
  struct TabCell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["fbname"]);
      // The cell's position serves as the dungeon's index, so the list must keep the order of the
      // config.
      const Dungeon::Times times = DungeonCC::Instance->GetTimes(GetIndex());
      N("labTimes").SetText(L("Dungeon.Left", {std::max(times.total - times.used, 0)}));
      Node(view).SetRemindFlag(DungeonCC::Instance->CanEnter(GetIndex()), 8, 8);
    }
  };

  void InitSkin() override {
    config_tab = {{"dungeon_ui_cfg", 1}};
    root_node_off_pos = {};
  }
  void LoadCallBack(int, int) override {
    tabs_ = CreateListView("phList", "phCell", ClassOf<TabCell>(), ON(FlushDungeon));
    model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
    award_ = CreateItemCell("phItem");
    Click("btnNobility", [] { OpenViewByDef("Nobility#Baron"); });
    Click("btnDo", ON(OnDo));
    // Level decides which dungeons are open, and diamonds whether the next visit can be paid for.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND},
               ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
    Bind({DungeonCC::MaterialInfo, Nobility::EventLevel}, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Taking the index also clears it, so a preset counts for one opening.
    const int preset = DungeonCtrl::Instance->TakeIndex();
    // Without a preset, the first dungeon that can be entered; FindToEnter gives 0 if there is
    // none, which becomes 1.
    Select(preset ? preset : std::max(cc_->FindToEnter(), 1));
  }
  void OnFlush(const Value& t, int) override {
    if (t["param"]) Select(int(t["param"][1].Int(1)));
  }
  void Select(int index) {
    tabs_->SetDataList(cc_->GetMaterialListCfg());
    // The upper bound is at least 1 because std::clamp needs low <= high, and the list may be
    // empty. With two tabs, index 5 selects 2; with none, it becomes 1.
    tabs_->SelectIndex(std::clamp(index, 1, std::max(tabs_->GetCount(), 1)));
  }
  void FlushPanel() override {
    tabs_->SetDataList(cc_->GetMaterialListCfg());
    FlushDungeon();
  }

  void FlushDungeon() {
    const int index = tabs_->GetSelectIndex();
    const Value row = DungeonCC::GetOneMaterialCfg(index);
    // Nothing sensible is selected, so the panel keeps what it shows.
    if (!row) return;
    const Dungeon::Times times = cc_->GetTimes(index);
    // The limit depends on nobility and can fall below the visits used, so the difference is kept
    // from going negative.
    const int left = std::max(times.total - times.used, 0);
    const VisitTerms terms = cc_->GetTerms(index);
    award_->SetData(terms.shown);
    N("labAward").SetText(BagApi::GetConsumeName(terms.shown));
    N("labName").SetText(row["fbname"]);
    model_->Show(int(Boss::GetMosterCfg(VisitTerms::GetMonster(row))["modelid"].Int()));
    N("richTimes")
        .ParseRichText(L("Dungeon.Times", {GlobalFunc::GetColorStr(left > 0), left, times.total}), 19);

    const int64_t own = BagApi::GetMyOwnCount(terms.cost);
    const std::string name = BagApi::GetConsumeName(terms.cost);
    const bool is_enough = own >= terms.cost["count"].Int();
    // Without a visit left the price means nothing, so this line and the next are emptied.
    N("richConsume").ParseRichText(left ? L("Dungeon.ConsumeStr", {name, terms.cost["count"]}) : "", 19);
    N("richOwn").ParseRichText(
        left ? L("Dungeon.OwnStr", {name, GlobalFunc::GetColorStr(is_enough), own}) : "", 19);
    FlushNobility(cc_->HasFirstDone(index));
    N("btnDo").SetRemindFlag(left > 0 && is_enough);
    N("btnDo").SetMeaning(terms.cost["count"].Int());
  }

  // With a tier of nobility, a dungeon that was won before can be swept.
  void FlushNobility(bool was_done) {
    const int tier = Nobility::GetLevelCheckTemp();
    // Privileges above the role's tier are gray: at tier 2 the first two have their colours and
    // the third is gray.
    auto color = [&](int of, const char* held) { return tier >= of ? held : COLORSTR::GRAY3; };
    N("richPrivilege")
        .ParseRichText(
            L("Dungeon.PrivilegeStr", {color(1, "f82cc1"), color(2, "ff6d1d"), color(3, "ffe400")}));
    N("labDesc").SetText(L(tier > 0 ? "Dungeon.PrivilegeHad" : "Dungeon.PrivilegeRight"));
    // A sweep takes both a tier and an earlier win; otherwise the button offers the fight.
    N("btnDo").SetText(tier > 0 && was_done ? "扫荡" : "挑战");
  }

  void OnDo() {
    // A double tap would pay for another sweep.
    if (IsOpenByDef("DungeonVictory")) return ErrorRemind("请先领取上次的奖励");
    const int index = tabs_->GetSelectIndex();
    // Read again at the tap, as the terms may have changed since the panel was drawn. Visits are
    // checked before the price, so nobody is sent to buy something for a visit that he can't make.
    const Dungeon::Times times = cc_->GetTimes(index);
    const Value cost = cc_->GetTerms(index).cost;
    if (times.used >= times.total) return ErrorRemind("次数不足");
    if (const Cost price(cost); price.IsEnough()) return price.Send([=, this] { cc_->SendEnter(index); });
    // A type other than 0 is a currency, so the player is led to charge. Type 0 is an item, which
    // can be bought on the spot.
    if (cost["type"].Int()) return void(ShowCharge(alert_));
    TipApi::OpenQuickBuyItem({{"item", cost["id"]}, {"currency", int(tagAwardType::qatBindGold)}});
  }

  DungeonCC* cc_ = DungeonCC::Instance;
  Own<ListView> tabs_;
  Own<ModelAnimate> model_;
  Own<ItemCell> award_;
  Own<Alert> alert_;
};
VIEW("Dungeon", DungeonView);

// The panel during a run: the award of the dungeon and the monsters still to kill.
class MaterialAwardView : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"dungeon_ui_cfg", 2}}; }
  void OpenCallBack() override { fbId = Fuben::GetFbId(); }
  void LoadCallBack(int, int) override {
    award_ = CreateItemCell("phItem");
    Bind(DungeonCC::EventMonsterCount, ON(FlushPanel));
  }
  void FlushPanel() override {
    // Kept in the member because CloseCallBack needs the id of this run, even if the role is in
    // another dungeon by then.
    fbId = Fuben::GetFbId();
    constexpr int kUsual = 10;
    const Value row = DungeonCC::GetMaterialCfgByFbId(fbId);
    award_->SetData(cc_->GetTerms(int(row["static_id"].Int())).shown);
    // Rows without maxNum count as 10 monsters, so after 4 kills 6 are left. Outside these
    // dungeons there is no row and the total is 0.
    const int64_t all = row ? row["maxNum"].Int(kUsual) : 0;
    N("richLeft").ParseRichText(L("Dungeon.MapMonsterCount", {all - cc_->GetDoneCount(fbId)}), 19);
  }
  // The counts are kept by dungeon, so without this the next run would begin with the kills of
  // this one.
  void CloseCallBack() override { cc_->ClearDoneCount(fbId); }
  bool GetExitNeedAlert() override { return false; }
  std::string GetTimeStr() override { return TimeUtil::FormatSecond2HMS(std::max(Fuben::GetLeftTime(), 0.)); }

  DungeonCC* cc_ = DungeonCC::Instance;
  Own<ItemCell> award_;
};
VIEW("MaterialAward", MaterialAwardView);
// A row in the config is enough to get this panel, so new dungeons need no change here.
static const FubenPanel material{[](int id) { return bool(DungeonCC::GetMaterialCfgByFbId(id)); },
                                 "MaterialAward"};

// The awards of a run. After a free visit the player can pay to get them twice.
class DungeonVictoryView : public VictoryView {
  void InitSkin() override {
    config_tab = {{"dungeon_ui_cfg", 3}};
    needs_data = true;
  }
  void ShowIndexCallBack(int) override {}  // which run it is comes with OnFlush
  void OnFlush(const Value& t, int) override {
    // A flush without data keeps the run that the window was opened for.
    if (t["param"]) staticId_ = int(t["param"]["staticId"].Int());
    FlushPanel();
  }
  void FlushPanel() override {
    constexpr size_t kInRow = 3;
    constexpr int kSeconds = 5;
    const Value awards = cc_->GetTerms(staticId_).awards;
    // Up to three awards fit in the centred row; from the fourth on the grid takes over.
    const bool is_grid = awards.Count() > kInRow;
    awardList->SetVisible(!is_grid);
    awardGrid->SetVisible(is_grid);
    is_grid ? awardGrid->SetDataList(awards) : awardList->SetData(awards);
    CreateBtnList();
    // Closes by itself if there is nothing to decide. While doubling is on offer, the window waits
    // for the player.
    if (!CanDouble()) SetAutoClose(kSeconds);
  }
  // The visit counts once its award is claimed, so used doesn't include this run yet. With one
  // free visit, the first run of the day (0 used) can be doubled and the second (1 used) can't.
  bool CanDouble() const {
    const Dungeon::Times times = cc_->GetTimes(staticId_);
    return times.free > times.used;
  }
  Value GetPrice() const {
    return {{"type", int(tagAwardType::qatBindZS)}, {"count", cc_->GetTerms(staticId_).double_price}};
  }
  std::vector<ResultBtn> GetBtnListData() override {
    // Claiming once is always possible and costs nothing; the second button depends on CanDouble.
    std::vector<ResultBtn> buttons{{"领取奖励", Tie([this] { Claim(false); }), "免费领取"}};
    if (CanDouble())
      buttons.push_back(
          {"双倍领取", Tie([this] { Claim(true); }), L("Dungeon.Price", {Cost(GetPrice()).GetPrice()})});
    return buttons;
  }
  void OnClickBtn(const ResultBtn& button) override {
    // Recognizes the button by its text, which must stay the same as in GetBtnListData. Returning
    // here skips the base class, so the claim isn't sent and the run can still be claimed.
    if (button.text == "双倍领取" && !Cost(GetPrice()).IsEnough()) return void(ShowCharge(alert_));
    VictoryView::OnClickBtn(button);
  }
  // Counts the visit, so the next one may be dearer.
  void Claim(bool doubled) {
    // Resetting the id first makes a second claim do nothing, so one run can't send two requests.
    // The callback uses the copy, as the member is 0 by then.
    if (const int run = std::exchange(staticId_, 0))
      Cost::SendRefresh([=, this] { cc_->SendGetAward(run, doubled); });
  }

  DungeonCC* cc_ = DungeonCC::Instance;
  // The dungeon whose award waits here; 0 if there is none or it has been claimed.
  int staticId_ = 0;
  Own<Alert> alert_;
};
VIEW("DungeonVictory", DungeonVictoryView);
