// A grain that is worn takes an attribute of one in the bag, which is lost.
#include "game/bag/api.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"

class GodGrainExchangePage : public SubView {
  using Star = GodGrainCC::Star;

  struct GrainCell : ResolveCell {  // of rows {vo, ticked, better}
    void OnFlush() override {
      ResolveCell::OnFlush();
      if (cell) cell->SetUpFlagIconVisible(bool(data["better"].Int()));
    }
  };
  struct AttrCell : BaseRender {
    void OnFlush() override {
      const bool barred = data["barred"].Int();
      N("labAttr")
          .SetText(data["text"])
          .SetColor(barred ? COLOR3B::GRAY : GodGrainCC::GetColorC3b(int(data["star"].Int())));
    }
  };

  // A grain with its attributes, of which the player chooses one.
  struct Side {
    Own<ItemCell> cell;
    Own<ListView> rows;
    ItemPtr grain;

    const Star* GetChosen() const {
      const int row = rows->GetSelectIndex();
      return grain && row >= 1 && row <= int(grain->attr.size()) ? &grain->attr[size_t(row) - 1] : nullptr;
    }
  };

  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    tabs = New<Tabbar>();
    tabs->SetTabbtnInterH(4);
    tabs->CreateAt(
        Ph("phTabs"), [this](int) { ShowGrains(); }, Tabbar::NamesOf(Language("GodGrain")["Tabs"]),
        ResPath::GetCommonBtn("ty_nav2"), 18);
    tabs->SetClickItemValidFunc([this](int tab) {
      if (tab == kBag && !mine.grain) ErrorRemind(L("GodGrain.NeedMine"));
      return tab != kBag || mine.grain;
    });
    grid = CreateGridScroll("phGrid", {}, ClassOf<GrainCell>(), 4, 90,
                            [this](int, const Value& row) { OnClickGrain(row["vo"].As<ItemDataWrapper>()); });
    grid->SetMinCount(20);
    mine.cell = CreateItemCell("phMine");
    other.cell = CreateItemCell("phOther");
    mine.rows = CreateListView("phMineRows", "phMineCell", ClassOf<AttrCell>(), ON(OnChooseMine));
    other.rows = CreateListView("phOtherRows", "phOtherCell", ClassOf<AttrCell>());
    other.rows->SetSelectCheckCallBack([](int, const Value& row) { return !row["barred"].Int(); });
    cost = New<CostView>(this, "phCost");
    Click("btnDo", ON(OnClickDo));
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ShenWenConfig")["eDesc"].Str()); });
    OnBagChange(ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_GOD_GRAIN_VALUE}, ON(ShowCost));
  }
  void ShowIndexCallBack(int) override {
    mine.grain = other.grain = nullptr;
    slot_ = 0;
    tabs->ChangeToIndex(kWorn);
    FlushPanel();
    grid->JumpToTop();
    for (int slot = 1; slot <= GodGrainCC::kLayers * GodGrainCC::SlotCount && !mine.grain; ++slot)
      if (const ItemPtr grain = cc->GetVo(slot); grain && GodGrainCC::GetExchangeCfg(grain))
        OnClickGrain(grain);
  }

  // Either grain may have changed, or gone.
  void FlushPanel() override {
    const ItemPtr worn = slot_ ? cc->GetVo(slot_) : nullptr;
    if (worn != mine.grain) mine.rows->CancelSelect(), other.rows->CancelSelect();
    mine.grain = worn;
    const auto& bag = *BagApi::GetItemDataList();
    const auto still = std::ranges::find_if(
        bag, [this](const ItemPtr& item) { return other.grain && item->series == other.grain->series; });
    other.grain = !worn || still == bag.end() ? nullptr : *still;
    if (!worn) tabs->ChangeToIndex(kWorn);
    ShowGrains();
    ShowSide(mine, "Mine");
    ShowSide(other, "Other");
    ShowCost();
  }

  void ShowGrains() {
    struct Row {
      ItemPtr grain;
      bool better;
    };
    std::vector<Row> rows;
    if (tabs->GetCurSelectIndex() != kBag) {
      for (int slot = 1; slot <= GodGrainCC::kLayers * GodGrainCC::SlotCount; ++slot)
        if (const ItemPtr grain = cc->GetVo(slot)) rows.push_back({grain, false});
    } else {
      for (const ItemPtr& item : *BagApi::GetItemDataList())
        if (item->type == mine.grain->type) rows.push_back({item, GodGrainCC::CompareTwo(item, mine.grain)});
      std::ranges::stable_sort(rows, [](const Row& a, const Row& b) {
        return a.better != b.better ? a.better : GodGrainCC::ItemCompare(a.grain, b.grain);
      });
    }
    std::vector<Value> data;
    for (const Row& row : rows)
      data.push_back({{"vo", row.grain},
                      {"ticked", int(row.grain == mine.grain || row.grain == other.grain)},
                      {"better", int(row.better)}});
    grid->SetDataList(data);
  }

  void ShowSide(const Side& side, const std::string& name) {
    side.cell->SetData(side.grain);
    N("lab" + name)
        .SetText(side.grain
                     ? ItemData::GetItemShowName(side.grain) + " " + L("GodGrain.Level", {side.grain->fuseLv})
                     : "");
    std::vector<Value> rows;
    if (side.grain)
      for (const Star& star : side.grain->attr)
        rows.push_back(
            {{"text", GodGrainCC::GetExtraText(GodGrainCC::GetLayerByType(side.grain->type), star)},
             {"star", star.star},
             {"barred", int(&side == &other && IsBarred(star))}});
    side.rows->SetDataList(rows);
    side.rows->SetVisible(!rows.empty());
    N("lab" + name + "None").SetVisible(!side.grain);
  }
  void ShowCost() { cost->SetData(Cost(mine.grain ? GodGrainCC::GetExchangeCfg(mine.grain) : Value())); }

  // It would stand there twice, or can't stand in that place.
  bool IsBarred(const Star& star) const {
    const Star* goes = mine.GetChosen();
    if (!goes) return false;
    return GodGrainCC::HasLimit(star, GodGrainCC::GetPos(slot_)) ||
           (star.index != goes->index && Has(mine.grain, star.index));
  }
  static bool Has(const ItemPtr& grain, int index) {
    return std::ranges::any_of(grain->attr, [index](const Star& star) { return star.index == index; });
  }

  void OnClickGrain(const ItemPtr& grain) {
    if (!grain) return;
    if (tabs->GetCurSelectIndex() == kBag) {
      other.grain = grain;
      other.rows->CancelSelect();
      return FlushPanel();
    }
    if (!GodGrainCC::GetExchangeCfg(grain)) {
      constexpr int kLeast = 3;
      return ErrorRemind(L("GodGrain.NeedQuality", {Language("GodGrain")["QualityName"][kLeast]}));
    }
    slot_ = cc->GetLine().GetSlots(*ItemData::GetItemConfig(grain->item_id))[0];
    other.grain = nullptr;
    FlushPanel();
    mine.rows->SelectIndex(1);
  }
  void OnChooseMine() {
    other.rows->CancelSelect();
    ShowSide(other, "Other");
  }

  void OnClickDo() {
    const Cost price(mine.grain ? GodGrainCC::GetExchangeCfg(mine.grain) : Value());
    if (!mine.grain || !other.grain) return ErrorRemind(L("GodGrain.NeedBoth"));
    const Star *goes = mine.GetChosen(), *comes = other.GetChosen();
    if (!goes || !comes) return ErrorRemind(L("GodGrain.NeedRows"));
    if (IsBarred(*comes)) return ErrorRemind(L("GodGrain.HasAlready"));
    if (!price.IsEnough()) return price.Get();
    const char* question = other.grain->fuseLv        ? "GodGrain.AskLevel"
                           : goes->star > comes->star ? "GodGrain.AskLess"
                                                      : nullptr;
    // Either grain may be another one by the time of the answer.
    auto send = [this, worn = mine.grain, donor = other.grain, goes = *goes, comes = *comes, slot = slot_,
                 price] {
      if (cc->GetVo(slot) == worn && other.grain == donor)
        price.Send([&] { cc->SendExchange(slot, goes, donor, comes); });
    };
    question ? void(ShowCommon(alert, L(question), send)) : send();
  }

  enum { kWorn = 1, kBag };
  GodGrainCC* cc = GodGrainCC::Instance;
  Own<Tabbar> tabs;
  Own<GridScroll> grid;
  Side mine, other;
  int slot_ = 0;  // of mine
  Own<CostView> cost;
  Own<Alert> alert;
};
VIEW("GodGrain#Exchange", GodGrainExchangePage);
