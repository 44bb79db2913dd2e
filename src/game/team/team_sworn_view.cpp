// The page of team prayers, and the table of their levels.
#include "game/bag/api.h"
#include "game/team/team_cc.h"

// The three cells get their configuration once, at loading; whatever changes is read from TeamCC
// at each flush. Opening the page asks the server for the prayers, and EventSwornInit and
// EventSwornLv both lead to FlushPanel, so the page keeps no counts of its own.
class SwornPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { Click("btnDo", ON(OnClickDo)); }
    void OnFlush() override {
      const int left = cc->GetPrayLeft(index);
      N("labTitle").SetText(L("Team.PrayKind." + std::to_string(index)));
      N("richSworn").ParseRichText(L("Team.PrayStr5", {data["addValue"]}));
      N("richTimes").ParseRichText(L("Team.PrayStr", {std::string(GlobalFunc::GetColorStr(left > 0)), left}));
      // perSec goes before the price and is shown divided by 60 in whole numbers, so 90 gives 1. A
      // kind with neither leaves richCost untouched.
      const Value price = data["consume"][1];
      if (data["perSec"])
        N("richCost").ParseRichText(L("Team.PrayStr1", {data["perSec"].Int() / 60}));
      else if (price)
        N("richCost").ParseRichText(L("Team.PrayStr2", {BagApi::GetConsumeName(price), price["count"]}));
      // The last flag holds for Online alone, under the same condition as the TeamPray reminder.
      SetBtn("btnDo", L("Team.Pray"), left > 0, left > 0 && index == TeamCC::Online);
    }
    void OnClickDo() {
      const Value price = data["consume"][1];
      // A kind with perSec is earned by waiting, so nothing is checked against the bag.
      if (!data["perSec"] && BagApi::GetMyOwnCount(price) < price["count"].Int())
        return ErrorRemind(L("Team.PrayStr3", {BagApi::GetConsumeName(price)}));
      cc->SendPray(index);
    }
    TeamCC* cc = TeamCC::Instance;
  };

  void InitSkin() override { config_tab = {{"team_ui_cfg", 5}}; }
  void OpenCallBack() override { cc_->SendGetSworn(); }
  void LoadCallBack(int, int) override {
    N("richDesc").ParseRichText(TeamCC::GetSwornCfg()["desc"], 18);
    kinds_ = CreateCellGroup<Cell>(3, "phCell");
    // Kinds count from 1 and the vector from 0: kind 3 fills kinds_[2].
    for (int kind = 1; kind <= 3; ++kind) kinds_[size_t(kind) - 1]->SetData(TeamCC::GetSwornPrayCfg(kind));
    currAttr_ = CreateAttrView1("grpCurrAttr");
    nextAttr_ = CreateAttrView1("grpNextAttr");
    for (AttrView* attrs : {currAttr_.get(), nextAttr_.get()}) attrs->SetDefTitleText(L("Common.No"));
    Click("btnLink", [] { OpenViewByDef("TeamSworn"); });
    Click("btnDo", [this] { IsEnough() ? cc_->SendUpgrade() : ErrorRemind(L("Team.PrayStr4")); });
    Bind(TeamCC::EventSwornInit, ON(FlushPanel));
    Bind(TeamCC::EventSwornLv, ON(FlushPanel));
  }

  // Reaching the value exactly is enough: 50 collected of 50 needed gives true. Above the top
  // level there is no need to look up, so the answer is false however much has been collected.
  bool IsEnough() const {
    const Value need = TeamCC::GetUpgradeCfg(cc_->swornLv + 1);
    return need && need.Int() <= cc_->totalSworn;
  }

  void FlushPanel() override {
    const std::string name = TeamCC::GetSwornName(cc_->swornLv),
                      level = std::to_string(cc_->swornLv) + L("Common.Ji");
    N("labDesc").SetText(L("Team.SwornStr1") + (name.empty() ? level : name + "(" + level + ")"));
    N("labSworn").SetText(L("Team.SwornStr", {cc_->swornValue}));
    currAttr_->SetData(TeamCC::GetAttr(cc_->swornLv));
    nextAttr_->SetData(TeamCC::GetAttr(cc_->swornLv + 1));
    const Value need = TeamCC::GetUpgradeCfg(cc_->swornLv + 1);
    N("labPro").SetText(need ? std::to_string(cc_->totalSworn) + "/" + need.Str() : L("Common.MaxLv"));
    // 75 of 150 fills half of the bar. The cap matters because the total may pass the need: 200 of
    // 150 would otherwise give 133.
    N("prog9_bar")
        .SetPercent(need ? std::min(100.f, float(cc_->totalSworn) * 100 / float(need.Int(1))) : 100);
    SetBtn("btnDo", L("Team.Upgrade"), bool(need), IsEnough());
    // The cells' data stays the same, so they are flushed by hand to pick up the new counts.
    for (const auto& kind : kinds_) kind->Flush();
  }

  TeamCC* cc_ = TeamCC::Instance;
  std::vector<Own<Cell>> kinds_;
  Own<AttrView> currAttr_, nextAttr_;
};
VIEW("Team#Sworn", SwornPage);

// A row's index doubles as its level, which is how labValue finds the needed value; the names in
// swornName must therefore stand in the order of the levels.
class TeamSwornView : public PopupView {
  struct Cell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]).SetColor(Str2C3b(data["color"].Str()));
      N("labLv").SetText(std::to_string(index) + L("Common.Ji"));
      N("labValue").SetText(TeamCC::GetUpgradeCfg(index));
    }
    Node CreateSelectEffect() override { return {}; }
  };
  void InitSkin() override { config_tab = {{"team_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetDataList(TeamCC::GetSwornCfg()["swornName"]);
  }
  Own<ListView> list_;
};
VIEW("TeamSworn", TeamSwornView);
