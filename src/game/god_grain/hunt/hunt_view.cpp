// The page of the hunt, its result, and its store.
#include "engine/scene/on_screen.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/grain_filter.h"
#include "game/god_grain/hunt/hunt_cc.h"
#include "game/tip/api.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"
#include "ui/equip/exchange_view.h"
#include "ui/hunt/hunt_gain_view.h"
#include "ui/reward/reward_row.h"

// Shows what a hunt can bring, the kinds of hunt with their prices, the awards for the number of
// draws, and the exchange rows. Widgets are built once in LoadCallBack, and FlushPanel refills
// those that depend on progress, also after each change of the bag, because prices are paid from
// it.
class GodGrainTreasurePage : public SubView {
  struct KindCell : BaseRender {
    void CreateChildCallBack() override {
      constexpr int kUsual = 2;
      // index is the position in the list, and only the cell at position 2 gets this other image.
      // Price and request go by data["index"] instead.
      if (index == kUsual) N("btnHunt").SetImage(ResPath::GetCommonBtn("btn_main_170x50"));
      Click("btnHunt", [this] { GodGrainHuntCC::Instance->Explore(int(data["index"].Int())); });
    }
    void OnFlush() override {
      const Cost price(GodGrainHuntCC::GetPrice(int(data["index"].Int())));
      N("richKeys").ParseRichText(price.GetText(), 18);
      // The third argument stays true whether or not the price can be paid; only the last one
      // carries that.
      SetBtn("btnHunt", L("GodGrain.Hunts", {data["nTimes"]}), true, price.IsEnough());
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    preview_ = CreateGridScroll("phShow", {}, ClassOf<ItemCellWrap>(), 3, 90);
    // The preview depends on the base profession and not on progress, so it is filled here and
    // FlushPanel leaves it alone.
    preview_->SetDataList(GodGrainHuntCC::GetCfg()["showItems"][RoleData::Instance->GetRoleBaseProf()]);
    kinds_ = CreateListView("phKinds", "phKindCell", ClassOf<KindCell>());
    awards_ = CreateListView("phAwards", "phAwardCell", ClassOf<RewardRow>());
    goods_ = New<PieceRows>(this);
    Click("btnStore", [] { OpenViewByDef("GodGrainStore"); });
    Click("richWay", [this] {
      constexpr int kKeyWays = 55;  // of other_way
      const Value key{{"item_id", GodGrainHuntCC::GetCfg()["nItemId"]},
                      {"price_type", tagAwardType::qatBindZS}};
      GlobalFunc::HandleLink({{"way", kKeyWays}}, N("richWay"), key, 60, 200);
    });
    TimerTxt("richTime", [] {
      constexpr int kMonday = 2;
      constexpr double kDay = 86400;
      const double left = TimeUtil::RestTimeToWeekDay(kMonday);
      // From a full day (86400) upwards the text comes from FormatSecond2Str, below that from the
      // clock form. So 90000 takes the first and 3600 the second.
      return L("GodGrain.Monday",
               {left >= kDay ? TimeUtil::FormatSecond2Str(left, false) : TimeUtil::FormatSecond2HMS(left)});
    });
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override {
    kinds_->SetDataList(GodGrainHuntCC::GetCfg()["dmTimes"]);
    awards_->SetDataList(cc_->GetAwards().GetSorted());
    UpgradeLine* exchange = UpgradeLine::OfView("GodGrainExchange");
    // The rows come from the same upgrade line that carries out the exchange, so a click on a row
    // does the very upgrade the row was made from.
    goods_->SetRows(ExchangeBaseListView::GetRows(
        exchange->GetNext(1), [exchange](const Upgrade& up) { exchange->Do(up, false); }));
    N("richTimes").ParseRichText(L("GodGrain.Hunted", {cc_->GetExploreTimes()}), 18);
    N("btnStore").SetRemindFlag(!cc_->GetStore().GetItems().empty());
  }

  GodGrainHuntCC* cc_ = GodGrainHuntCC::Instance;
  Own<GridScroll> preview_;
  Own<ListView> kinds_, awards_;
  Own<PieceRows> goods_;
};
VIEW("GodGrain#Treasure", GodGrainTreasurePage);

// Opening the exchange turns its red dot off.
class GodGrainExchangeView : public ExchangeBaseListView {
  void OpenCallBack() override { SetHasReminded("GodGrainExchange"); }
};
VIEW("GodGrainExchange", GodGrainExchangeView);

// The grains fly to the store when the window closes, or before the next draw.
class GodGrainGainView : public HuntGainView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 6}}; }
  Value GetGains() const override { return Value::ListOf(cc_->GetResult()); }
  Value GetPrice(int kind) const override { return GodGrainHuntCC::GetPrice(kind); }
  std::string GetAgain(int kind) const override {
    return L("GodGrain.Again", {GodGrainHuntCC::GetCfg()["dmTimes"][kind]["nTimes"]});
  }
  void Draw(int kind) override {
    // Copied before the request, so the animation keeps the grains still on show even if the
    // result changes. They fly only if Explore reports success.
    const std::vector<ItemPtr> shown = cc_->GetResult();
    if (cc_->Explore(kind)) FlyToStore(shown);
  }
  void CloseCallBack() override {
    // Closing can come before loading has finished. FlyToStore reads the grid, so it is skipped
    // then.
    if (IsLoaded()) FlyToStore(cc_->GetResult());
  }

  void FlyToStore(const std::vector<ItemPtr>& items) {
    const BaseView* page = ViewManager::GetView("GodGrain#Treasure");
    // The target is a button of the hunt page, so without that page open and loaded there is
    // nothing to fly to, and the animation is dropped.
    if (!page || !page->IsOpen() || !page->IsLoaded()) return;
    std::vector<RenderUnit::FlyRecord> flying;
    // Items pair with cells by position, and the loop ends at the shorter list: 10 items over 8
    // cells give 8 flights.
    for (size_t i = 0; i < items.size() && i < grid->GetItems().size(); ++i) {
      const Point from = MiddleOnScreen(*grid->GetItems()[i]->GetView());
      flying.push_back({.x = from.x, .y = from.y, .time = 0.8f, .res = ResPath::GetItem(items[i]->icon)});
    }
    RenderUnit::flyToTarget(flying, RenderUnit::Fly_Target_Custome, nullptr,
                            MiddleOnScreen(*page->N("btnStore").As()));
  }

  GodGrainHuntCC* cc_ = GodGrainHuntCC::Instance;
};
VIEW("GodGrainGain", GodGrainGainView);

class GodGrainStoreView : public PopupView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 7}}; }
  void LoadCallBack(int, int) override {
    // The grid gets the address of the controller's store, not a copy, so the store must outlive
    // the grid.
    grid_ = New<HuntStoreView>(this, &cc_->GetStore(), 10, 5);
    // The callback is empty because the choice is read only when the melt button is clicked.
    filter_ = New<GrainFilter>(this, GrainFilter::Choices{1, 3, 3}, [](int, int) {});
    Click("btnMelt", ON(OnClickMelt));
  }
  void ShowIndexCallBack(int) override {
    // Requests the store at each showing; FlushPanel draws what the client holds in the meantime.
    cc_->SendGetStore();
    FlushPanel();
  }
  void FlushPanel() override { grid_->Flush(); }

  void OnClickMelt() {
    // Series are collected instead of item pointers, since the request names grains by series.
    std::vector<Series> chosen;
    for (const ItemPtr& grain : cc_->GetStore().GetItems())
      if (filter_->Matches(grain)) chosen.push_back(grain->series);
    if (chosen.empty()) return ErrorRemind(L("GodGrain.MeltNone"));
    // chosen is captured by value. The grains melted are those counted in the question, even if
    // the filter or the store changes while the alert is open.
    ShowCommon(alert_, L("GodGrain.AskMelt", {chosen.size()}),
               [this, chosen] { cc_->SendAutoSmelt(chosen); });
  }

  GodGrainHuntCC* cc_ = GodGrainHuntCC::Instance;
  Own<HuntStoreView> grid_;
  Own<GrainFilter> filter_;
  Own<Alert> alert_;
};
VIEW("GodGrainStore", GodGrainStoreView);
