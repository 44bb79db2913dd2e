// Replaces an attribute of a worn grain by one of a grain in the bag.
#include "game/bag/api.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/types.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"

// The player picks a worn grain, then one from the bag, and a row of each. The place slot_ and the
// series of the other grain are what lasts: FlushPanel looks both grains up again after each
// change and redraws both sides. The row chosen on the worn side decides which rows of the other
// are barred. Nothing changes locally on a press of the button; the page waits for the server's
// news.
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

    // Rows count from 1, so row 1 is attr[0], and no selection gives null. The pointer leads into
    // the grain and must not outlive it, which is why OnClickDo copies the stars it sends.
    const Star* GetChosen() const {
      const int row = rows->GetSelectIndex();
      return grain && row >= 1 && row <= int(grain->attr.size()) ? &grain->attr[size_t(row) - 1] : nullptr;
    }
  };

  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    tabs_ = New<Tabbar>();
    tabs_->SetTabbtnInterH(4);
    tabs_->CreateAt(
        Ph("phTabs"), [this](int) { ShowGrains(); }, Tabbar::NamesOf(Language("GodGrain")["Tabs"]),
        ResPath::GetCommonBtn("ty_nav2"), 18);
    // The bag tab lists only grains of the worn one's type, so ShowGrains would read a null grain
    // without this check.
    tabs_->SetClickItemValidFunc([this](int tab) {
      if (tab == kBag && !mine_.grain) ErrorRemind(L("GodGrain.NeedMine"));
      return tab != kBag || mine_.grain;
    });
    grid_ = CreateGridScroll("phGrid", {}, ClassOf<GrainCell>(), 4, 90, [this](int, const Value& row) {
      OnClickGrain(row["vo"].As<ItemDataWrapper>());
    });
    grid_->SetMinCount(20);
    mine_.cell = CreateItemCell("phMine");
    other_.cell = CreateItemCell("phOther");
    mine_.rows = CreateListView("phMineRows", "phMineCell", ClassOf<AttrCell>(), ON(OnChooseMine));
    other_.rows = CreateListView("phOtherRows", "phOtherCell", ClassOf<AttrCell>());
    other_.rows->SetSelectCheckCallBack([](int, const Value& row) { return !row["barred"].Int(); });
    cost_ = New<CostView>(this, "phCost");
    Click("btnDo", ON(OnClickDo));
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ShenWenConfig")["eDesc"]); });
    OnBagChange(ON(FlushPanel));
    using enum OBJ_ATTR::Key;
    OnRoleAttr({ACTOR_GOD_GRAIN_VALUE, ACTOR_COIN_L, ACTOR_BIND_COIN_L}, ON(ShowCost));
  }
  void ShowIndexCallBack(int) override {
    mine_.grain = other_.grain = nullptr;
    // Place 0 stands for none: FlushPanel then finds no worn grain and empties both sides.
    slot_ = 0;
    tabs_->ChangeToIndex(kWorn);
    FlushPanel();
    grid_->JumpToTop();
  }

  // Either grain may have changed, or gone.
  void FlushPanel() override {
    const ItemPtr worn = slot_ ? cc_->GetVo(slot_) : nullptr;
    // Compares objects, not items. A message about a worn grain builds a new object, so chosen
    // rows are dropped even when the same item comes back with other stars.
    if (worn != mine_.grain) mine_.rows->CancelSelect(), other_.rows->CancelSelect();
    mine_.grain = worn;
    const auto& bag = *BagApi::GetItemDataList();
    // Searched by series, since the bag may hold another object for the same item after a change.
    // When it is gone, or no grain is worn, the side becomes empty.
    const auto still = std::ranges::find_if(
        bag, [this](const ItemPtr& item) { return other_.grain && item->series == other_.grain->series; });
    other_.grain = !worn || still == bag.end() ? nullptr : *still;
    // Has to come before ShowGrains, which on the bag tab reads the type of the worn grain.
    if (!worn) tabs_->ChangeToIndex(kWorn);
    ShowGrains();
    ShowSide(mine_, "Mine");
    ShowSide(other_, "Other");
    ShowCost();
  }

  void ShowGrains() {
    struct Row {
      ItemPtr grain;
      bool better;
    };
    std::vector<Row> rows;
    if (tabs_->GetCurSelectIndex() != kBag) {
      for (int slot = 1; slot <= GodGrainCC::kLayers * GodGrainCC::SlotCount; ++slot)
        if (const ItemPtr grain = cc_->GetVo(slot)) rows.push_back({grain, false});
    } else {
      for (const ItemPtr& item : *BagApi::GetItemDataList())
        if (item->type == mine_.grain->type)
          rows.push_back({item, GodGrainCC::CompareTwo(item, mine_.grain)});
      // Grains that would improve the worn one come first, and within both groups the usual order
      // holds. Being stable, the sort leaves equal grains in the order of the bag.
      std::ranges::stable_sort(rows, [](const Row& a, const Row& b) {
        return a.better != b.better ? a.better : GodGrainCC::ItemCompare(a.grain, b.grain);
      });
    }
    std::vector<Value> data;
    for (const Row& row : rows)
      data.push_back({{"vo", row.grain},
                      {"ticked", int(row.grain == mine_.grain || row.grain == other_.grain)},
                      {"better", int(row.better)}});
    grid_->SetDataList(data);
  }

  // Draws either side. Only rows of the other grain can be barred, and only against the row chosen
  // on the worn side, so a new choice there requires drawing the other side again.
  void ShowSide(const Side& side, const std::string& name) {
    side.cell->SetData(side.grain);
    N("lab" + name)
        .SetText(side.grain
                     ? ItemData::GetItemShowName(side.grain) + " " + L("GodGrain.Level", {side.grain->fuseLv})
                     : "");
    if (side.grain) N("lab" + name).SetColor(ItemData::GetItemColor(int(side.grain->item_id)));
    std::vector<Value> rows;
    if (side.grain)
      for (const Star& star : side.grain->attr)
        rows.push_back(
            {{"text", GodGrainCC::GetExtraText(GodGrainCC::GetLayerByType(side.grain->type), star)},
             {"star", star.star},
             {"barred", int(&side == &other_ && IsBarred(star))}});
    side.rows->SetDataList(rows);
    side.rows->SetVisible(!rows.empty());
    N("lab" + name + "None")
        .SetVisible(rows.empty())
        .SetText(L(side.grain ? "GodGrain.NoExtra" : "GodGrain.ChooseGrain"));
  }
  void ShowCost() { cost_->SetData(Cost(mine_.grain ? GodGrainCC::GetExchangeCfg(mine_.grain) : Value())); }

  // The worn grain has this attribute already, or its place doesn't allow it.
  bool IsBarred(const Star& star) const {
    // While no row is chosen on the worn side, nothing is barred. If the worn grain has attributes
    // 3 and 5 and 3 is to go, a donor's 5 is barred as a duplicate, but its 3 is allowed, as it
    // only changes the stars.
    const Star* goes = mine_.GetChosen();
    if (!goes) return false;
    return HasGrainLimit(star.index, GodGrainCC::GetPos(slot_)) ||
           (star.index != goes->index && Has(mine_.grain, star.index));
  }
  static bool Has(const ItemPtr& grain, int index) {
    return std::ranges::any_of(grain->attr, [index](const Star& star) { return star.index == index; });
  }

  void OnClickGrain(const ItemPtr& grain) {
    if (!grain) return;
    // On the bag tab a click picks the donor and leaves the worn grain alone. On the other tab it
    // picks the worn grain and forgets the donor.
    if (tabs_->GetCurSelectIndex() == kBag) {
      other_.grain = grain;
      other_.rows->CancelSelect();
      return FlushPanel();
    }
    constexpr int kLeast = 3;
    if (EquipLine::GetStage(grain) < kLeast)
      return ErrorRemind(L("GodGrain.NeedQuality", {Language("GodGrain")["QualityName"][kLeast]}));
    // A grain fits exactly one place, given by its layer and its suitId, so the first slot is the
    // only one.
    slot_ = cc_->GetLine().GetSlots(*ItemData::GetItemConfig(grain->item_id))[0];
    other_.grain = nullptr;
    FlushPanel();
    // Comes after FlushPanel, which fills the rows from slot_. Before that there would be no row
    // to select.
    mine_.rows->SelectIndex(1);
  }
  void OnChooseMine() {
    // A row chosen earlier may be barred under the new choice, so it is dropped before the other
    // side is drawn again.
    other_.rows->CancelSelect();
    ShowSide(other_, "Other");
  }

  void OnClickDo() {
    const Cost price(mine_.grain ? GodGrainCC::GetExchangeCfg(mine_.grain) : Value());
    // The price is empty both without a worn grain and when its quality has no row in the exchange
    // config, so one test covers both.
    if (price.parts.empty() || !other_.grain) return ErrorRemind(L("GodGrain.NeedBoth"));
    const Star *goes = mine_.GetChosen(), *comes = other_.GetChosen();
    if (!goes || !comes) return ErrorRemind(L("GodGrain.NeedRows"));
    if (IsBarred(*comes)) return ErrorRemind(L("GodGrain.HasAlready"));
    if (!price.IsEnough()) return price.OfferMissing();
    // The grains may change while the question is open.
    auto send = [this, worn = mine_.grain, donor = other_.grain, goes = *goes, comes = *comes, slot = slot_,
                 price] {
      // Both grains must still be the same objects as when the button was pressed. If either was
      // replaced or deselected meanwhile, a late confirmation does nothing.
      if (cc_->GetVo(slot) == worn && other_.grain == donor)
        price.Send([&] { cc_->SendExchange(slot, goes, donor, comes); });
    };
    // Asks only when stars would be lost: giving 5 for 3 opens the question, while 3 for 5 or 4
    // for 4 is sent at once.
    goes->star > comes->star ? void(ShowCommon(alert_, L("GodGrain.AskLess"), send)) : send();
  }

  // Tabs count from 1, and the values are compared with the index of the tab bar, so they must
  // keep the order of its names.
  enum { kWorn = 1, kBag };
  GodGrainCC* cc_ = GodGrainCC::Instance;
  Own<Tabbar> tabs_;
  Own<GridScroll> grid_;
  Side mine_, other_;
  int slot_ = 0;  // place of the worn grain
  Own<CostView> cost_;
  Own<Alert> alert_;
};
VIEW("GodGrain#Exchange", GodGrainExchangePage);
