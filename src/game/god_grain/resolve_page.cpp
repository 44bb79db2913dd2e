// Melts spare grains into the material for others.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/exchange/api.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/grain_filter.h"
#include "game/recycle/api.h"
#include "ui/api.h"
#include "ui/equip/resolve_grid_view.h"

// FlushPanel rebuilds both grids from the bag, the filter and `unticked_`. The handlers here
// change one of these and then call it, so the list and the gains keep in step.
class GodGrainResolvePage : public SubView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    GrainFilter::Choices kept{};
    // The saved choices count from 1, the array from 0: kept[0] takes set 1.
    for (size_t i = 0; i < kept.size(); ++i) kept[i] = RecycleApi::GetGodGrainSet(int(i) + 1);
    filter_ = New<GrainFilter>(this, kept, [this](int box, int choice) {
      RecycleApi::SetGodGrainSet(box, choice);
      FlushPanel();
      grid_->JumpToTop();
    });
    grid_ = CreateGridScroll("phGrid", {}, ClassOf<ResolveCell>(), 5, 90, [this](int, const Value& row) {
      const ItemPtr grain = row["vo"].As<ItemDataWrapper>();
      if (!grain) return;
      // A toggle: erase returns 0 for a series that isn't in the set, so a first click adds it and
      // the grain is kept; a second click erases it and the grain is ticked again.
      if (!unticked_.erase(grain->series.Number())) unticked_.insert(grain->series.Number());
      FlushPanel();
    });
    gains_ = CreateGridScroll("phGains", {}, ClassOf<ItemCellWrap>(), 4, 90);
    grid_->SetMinCount(25);
    gains_->SetMinCount(8);
    Click("btnDo", ON(OnClickDo));
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ShenWenConfig")["rDesc"]); });
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    unticked_.clear();
    FlushPanel();
    grid_->JumpToTop();
  }
  void CloseCallBack() override { RecycleApi::SendSetting(); }

  void FlushPanel() override {
    std::vector<Value> rows;
    for (const ItemPtr& grain : GetGrains())
      rows.push_back({{"vo", grain}, {"ticked", int(IsTicked(grain))}});
    grid_->SetDataList(rows);
    N("labNone").SetVisible(rows.empty());
    gains_->SetDataList(GetGains(GetTicked()));
  }

  std::vector<ItemPtr> GetGrains() const {
    std::vector<ItemPtr> grains;
    // Grains that are put up for exchange stay out of the list and so aren't sent for melting.
    for (const ItemPtr& item : *BagApi::GetItemDataList())
      if (filter_->Matches(item) && !ExchangeApi::IsOffered(item->series)) grains.push_back(item);
    std::ranges::stable_sort(grains, &GodGrainCC::ItemCompare);
    return grains;
  }
  // All are ticked at first.
  bool IsTicked(const ItemPtr& grain) const { return !unticked_.contains(grain->series.Number()); }
  std::vector<ItemPtr> GetTicked() const {
    std::vector<ItemPtr> ticked = GetGrains();
    std::erase_if(ticked, [this](const ItemPtr& grain) { return !IsTicked(grain); });
    return ticked;
  }
  static std::vector<Value> GetGains(const std::vector<ItemPtr>& grains) {
    // Awards of the same type and id fall into one row. Counts are summed as doubles and cut to
    // whole numbers only at the end: two grains with 0.5 each give 1, whereas cutting each one
    // first would give 0.
    std::map<std::pair<int, int>, double> sums;  // by type and id
    for (const ItemPtr& grain : grains)
      for (const Value& awards : {RecycleApi::GetAwards(grain->item_id), GodGrainCC::GetRecycleAward(grain)})
        for (const Value& award : awards)
          sums[{int(award["type"].Int()), int(award["id"].Int())}] +=
              award["count"].Num() * double(grain->num);
    std::vector<Value> list;
    for (const auto& [what, count] : sums)
      list.push_back({{"type", what.first}, {"id", what.second}, {"count", int64_t(count)}});
    return list;
  }

  void OnClickDo() {
    if (Engine::Get<Presses>().IsTappingOn()) return;  // pieces are ticked without him, and he taps on
    std::vector<Series> chosen;
    // Built from GetGrains again, so a grain that the filter hides isn't sent, even if it was
    // ticked before.
    for (const ItemPtr& grain : GetTicked()) chosen.push_back(grain->series);
    if (chosen.empty()) return ErrorRemind(L("Recycle.Tip1"));
    RecycleApi::SendRecycleReq(chosen);
  }

  Own<GrainFilter> filter_;
  Own<GridScroll> grid_, gains_;
  // Series rather than rows, so that choices outlast sorting and a change of the filter. A grain
  // that is new to the bag isn't in here and thus counts as ticked.
  std::set<uint64_t> unticked_;  // series of the grains that the player keeps
};
VIEW("GodGrain#Resolve", GodGrainResolvePage);
