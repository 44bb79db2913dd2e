// The bag's page for melting, and the window of its settings.
#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/widgets/check_box.h"
#include "game/nobility/api.h"
#include "game/recycle/melting.h"
#include "game/recycle/recycle_ctrl.h"
#include "game/samsara/api.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/resolve_grid_view.h"

// The page keeps no ticks of its own: RecycleSetCC holds them and makes the list, and each flush
// rebuilds both grids from it. What the page adds is the time at which each series was first
// listed, which OnClickDo needs to leave out fresh loot.
class RecyclePage : public SubView {
  void InitSkin() override { config_tab = {{"recycle_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    constexpr int kColumns = 5, kDistance = 90;
    items_ = CreateGridScroll("phMine", {}, ClassOf<ResolveCell>(), kColumns, kDistance,
                              [this](int, const Value& row) {
                                // The grid is filled up to 100 cells, so a click may hit one whose
                                // row has no item; that click does nothing.
                                if (const ItemPtr item = row["vo"].As<ItemDataWrapper>())
                                  set_->UpdateSelectList(item);
                              });
    gains_ = CreateGridScroll("phGain", {}, ClassOf<ItemCellWrap>(), kColumns, kDistance);
    items_->SetMinCount(100);
    gains_->SetMinCount(25);
    Click("btnSet", [] { OpenViewByDef("RecycleSet"); });
    Click("btnHelp", [] {
      const Value rules = Cfg("BaseEquipMeltingConfig")["tip"];
      RuleDescTipApi::Show({rules["desc"], rules["title"].Str()});
    });
    Click("btnDo", ON(OnClickDo));
    Click("checkAuto", ON(OnClickAuto));
    OnBagChange(ON(FlushPanel));
    // The list depends on the worn equipment as well as on the bag, so putting a piece on or off
    // must also redraw it.
    Bind(EquipLine::WORN_CHANGE, [this] { Flush(); });
  }
  // The flush must come first, as it enters the items now in the list. Setting their times to 0
  // then lets them be melted at once, while whatever a later flush adds gets the current time.
  void ShowIndexCallBack(int) override {
    FlushPanel();
    for (auto& [series, since] : shown_since_) since = 0;
    items_->JumpToTop();
    gains_->JumpToTop();
  }
  void CloseCallBack() override {
    if (set_) set_->ClearSelectList();
  }

  void FlushPanel() override {
    std::vector<Value> rows;
    MeltGains sum;
    // The map is built again from the listed items, so series that have left the list are
    // forgotten. An item first shown at 10.0 keeps 10.0 through later flushes; one that leaves the
    // list and returns counts as new.
    const auto before = std::exchange(shown_since_, {});
    for (const ItemPtr& item : set_->GetRecyclableList()) {
      const bool ticked = set_->GetIsSelect(item);
      rows.push_back({{"vo", item}, {"ticked", int(ticked)}});
      const auto known = before.find(item->series.Number());
      shown_since_[item->series.Number()] = known == before.end() ? NOW_TIME : known->second;
      // Unticked items keep their row and their time, but add nothing to the gains shown.
      if (!ticked) continue;
      const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
      sum.AddItem(cfg->RecyId, cfg->type, item->num, Nobility::GetLevel());
      // A fused samsara piece gives an award for its fuse level on top of the ordinary one, once
      // for each item of the stack.
      if (ItemData::GetIsSamsara(cfg->type) && item->fuseLv)
        sum.Add(SamsaraApi::GetSmeltAward(cfg->suitId, cfg->stype, item->fuseLv), double(item->num));
    }
    items_->SetDataList(rows);
    gains_->SetDataList(sum.Get());
    N("labNone").SetVisible(rows.empty());
    N("checkAuto").As<XCheckBox>()->setSelected(RecycleCtrl::IsAuto());
  }

  void OnClickDo() {
    if (Engine::Get<Presses>().IsTappingOn()) return;  // pieces are ticked without him, and he taps on
    constexpr double kNoticed = 0.5;
    // An item shown since 10.0 can be chosen only after 10.5. A ticked item that isn't in the map
    // hasn't been drawn yet, so it is left out too.
    std::vector<Series> chosen;
    // Not the loot that has just come in.
    for (const ItemPtr& item : set_->GetSelectList())
      if (const auto shown = shown_since_.find(item->series.Number());
          shown != shown_since_.end() && shown->second + kNoticed < NOW_TIME)
        chosen.push_back(item->series);
    // This is also reached when items are ticked but all of them are too new; no request goes out
    // then.
    if (chosen.empty()) return FloatingTopRightText(L("Recycle.Tip1"));
    RecycleCC::Instance->SendRecycleReq(RecycleCC::ByHand, chosen);
  }

  void OnClickAuto() {
    const std::string lack = RecycleCtrl::GetAutoLack();
    // If something is lacking, the setting stays as it was, and the flush draws the check box from
    // IsAuto() again, whatever the tap did to it.
    if (!lack.empty()) {
      ErrorRemind(lack);
      return FlushPanel();
    }
    // The new state comes from the stored setting and not from the check box, which merely mirrors
    // it.
    const bool on = !RecycleCtrl::IsAuto();
    SettingApi::ChangeSetting(SETTING_TYPE::AUTO_RECYCLE, on);
    FlushPanel();
    if (!on) return;
    RecycleCtrl::Instance->DelayCheck();
    const double free = Cfg("BaseEquipMeltingConfig")["autoRecycleRate"].Num();
    // Rounding matters here: 0.29 * 100 is slightly below 29 in floating point, and a plain cast
    // would show 28.
    ShowJustSure(alert_, L("Recycle.AutoOn", {int(std::lround(free * 100))}));
  }

  RecycleSetCC* set_ = RecycleSetCC::Instance;
  std::map<int64_t, double> shown_since_;  // by series; 0: since the page has opened
  Own<GridScroll> items_, gains_;
  Own<Alert> alert_;
};
VIEW("Bag#Recycle", RecyclePage);

// Places: phSet11 to phSet13 for the settings of class 1 by profession, phSet51 for the only one of class 5.
class RecycleSetView : public PopupView {
  // One setting for a class and a profession. LoadCallBack must fill in the three fields before
  // the first flush, as both the toggle and the texts use them.
  struct Cell : BaseRender {
    RecycleSetType type = RecycleSetType::None;
    int job = 1;
    bool names_job = false;

    void CreateChildCallBack() override {
      Click("checkOn", [this] { RecycleSetCC::Instance->HandleToggle(type, job); });
      Click("btnNum", ON(OnClick));
    }
    void OnFlush() override {
      const RecycleSetCC::JobSet set = RecycleSetCC::Instance->GetJobSet(type, job);
      N("labName").SetText(names_job ? Language("Common")["ProfName"][job]
                                     : RecycleSetCC::GetOneCfg(type)["name"]);
      N("checkOn").As<XCheckBox>()->setSelected(set.chosen);
      // A class without choices of a stage shows just its check box.
      N("btnNum")
          .SetVisible(!RecycleSetCC::GetChangeCfg(type, job).empty())
          .SetText(RecycleSetCC::GetLabelStr(type, set.num));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"recycle_ui_cfg", 2}}; }

  void LoadCallBack(int, int) override {
    constexpr int kJobs = 3;
    cells_.clear();
    for (int type = 1; type <= int(RecycleSetType::Ancient); ++type)
      for (int job = 1; job <= kJobs; ++job) {
        // Class 19 with profession 3 gives phSet193. The numbers stay distinct as long as there
        // are fewer than ten professions.
        const NodeName place("phSet", type * 10 + job);
        if (!HasPh(place)) continue;
        // The index is the cell's place in cells_ plus one, so the callback below subtracts one.
        // Cells must therefore be added in this order and never moved within the vector.
        auto cell = CreateCell<Cell>(place, "phSetCell", int(cells_.size()) + 1);
        cell->type = RecycleSetType(type);
        cell->job = job;
        // A place for the third profession shows that the class is set by profession, so its cells
        // carry the professions' names. With phSet51 alone, the cell is named after the class.
        cell->names_job = HasPh({"phSet", type * 10 + kJobs});
        cell->SetClickCallBack([this](int index) { OnClickNum(*cells_[size_t(index) - 1]); });
        cells_.push_back(std::move(cell));
      }
  }

  void FlushPanel() override {
    for (const auto& cell : cells_) {
      const bool shows = bool(RecycleSetCC::GetSingleCfg(cell->type));
      const NodeName label("labType", int(cell->type));
      cell->SetVisible(shows);
      // The heading belongs to the class, so several cells may write the same text to it. It is
      // emptied when the class isn't offered today.
      if (Has(label)) N(label).SetText(shows ? RecycleSetCC::GetOneCfg(cell->type)["name"] : Value(""));
      cell->Flush();
    }
  }
  // Toggles and choices change the client's settings at once, but they are sent together when the
  // window closes.
  void CloseCallBack() override { RecycleSetCC::Instance->SendSetting(); }

  // The type, profession and choices are copied, since the combo box calls back after this method
  // has returned.
  void OnClickNum(const Cell& cell) {
    const RecycleSetType type = cell.type;
    const int job = cell.job, now = RecycleSetCC::Instance->GetJobSet(type, job).num;
    const std::vector<int> nums = RecycleSetCC::GetChangeCfg(type, job);
    Value entries = Value::NewTable();
    for (int num : nums) entries.Push({{"label", RecycleSetCC::GetLabelStr(type, num)}});
    if (!combo_) combo_ = New<ComboBox>();
    combo_->desSetData = false;
    const XNode* button = cell.N("btnNum").As();
    // Places in the combo box start at 1. With the choices 3, 5, 7 and 5 in force, place 2 is
    // marked, and picking place 3 gives nums[2], which is 7. If the present stage isn't among the
    // choices, the marked place is one past the last.
    combo_->SetDataAndOpen(
        entries, [=](int place) { RecycleSetCC::Instance->HandleChange(type, job, nums[size_t(place) - 1]); },
        button->convertToWorldSpace({0, button->getContentSize().height}),
        int(std::ranges::find(nums, now) - nums.begin()) + 1, button->getContentSize().width);
  }

  std::vector<Own<Cell>> cells_;
  Own<ComboBox> combo_;
};
VIEW("RecycleSet", RecycleSetView);
