// The window of god grains: the worn ones by layer, their levels, and making new ones.
#include "game/bag/api.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/hunt/hunt_cc.h"
#include "game/god_grain/palace/palace_cc.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

// The reminder conditions call huntCC_ and palaceCC_ through this object, so Init creates both
// before it registers them.
class GodGrainCtrl : public BaseController {
  SINGLETON(GodGrainCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<GodGrainCC>();
    huntCC_ = New<GodGrainHuntCC>();
    palaceCC_ = New<GodGrainPalaceCC>();
    RegistRemind("GodGrainExplore", "GodGrain#Treasure", [this] { return huntCC_->HasKeys(); });
    // This is the same item id that GodGrainHuntCC::GetPrice asks for, so a change in how many the
    // player owns can change the answer of HasKeys.
    AddRelatedId({int(GodGrainHuntCC::GetCfg()["nItemId"].Int())}, "GodGrainExplore");
    RegistRemind("GodGrainLottery", "TrainingRoom#GodGrainPalace", [this] { return palaceCC_->GetSpins(); });
    RegistRemind("GodGrainDaily", "TrainingRoom#GodGrainPalace", [this] { return palaceCC_->CanGetDaily(); });
  }

 private:
  Own<GodGrainCC> cc_;
  Own<GodGrainHuntCC> huntCC_;
  Own<GodGrainPalaceCC> palaceCC_;
};
MODULE(GodGrainCtrl);

class GodGrainView : public BigWindow {
  void InitTabbar() override {
    BigWindow::InitTabbar();
    tabbar->SetClickItemValidFunc(ON(MayPress));
  }
  // On a cross server no tab can be opened. Elsewhere only "Exchange" has a condition: with 20
  // stars needed, 19 in total are refused with a message and 20 are let in. 20 is also the
  // fallback if the config has no number.
  bool MayPress(int index) {
    if (IS_ON_CROSSSERVER) {
      FloatingTopRightText(L("Common.OnCrossServerTip"));
      return false;
    }
    const int64_t needed = Cfg("ShenWenConfig")["replaceOpenStar"].Int(20);
    // The index counts from 1, tabbar_group from 0.
    if (tabbar_group[size_t(index) - 1]->def_str != "Exchange" ||
        GodGrainCC::Instance->GetTotalStar() >= needed)
      return true;
    ErrorRemind(L("GodGrain.NeedStars", {needed}));
    return false;
  }
};
VIEW("GodGrain", GodGrainView);

// --- worn pieces ---

// Shows the layer of the selected place.
class GodGrainCommonPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    tabs_ = New<Tabbar>();
    tabs_->SetTabbtnInterH(4);
    tabs_->CreateAt(Ph("phTabs"), ON(ChooseLayer), GetLayerNames(), ResPath::GetCommonBtn("ty_nav2"), 18);
    // One text decides and explains: if GetLack returns "", the tab may change, otherwise that
    // text is shown and the tab stays.
    tabs_->SetClickItemValidFunc([this](int layer) {
      const std::string lack = cc_->GetLack(layer);
      if (!lack.empty()) ErrorRemind(lack);
      return lack.empty();
    });
    // FlushPanel finds the lock of a layer at index layer - 1. Entries left over from an earlier
    // load would shift all of them, so the list starts empty.
    locks_.clear();
    for (int layer = 1; layer <= GodGrainCC::kLayers; ++layer)
      locks_.push_back(
          tabs_->GetToggle(layer).Add(XUI::CreateImageView(16, 20, ResPath::GetCommon1("ty_djk_suo")), 9));
    Click("btnWear", [this] { cc_->GetLine().Choose(slot_); });
    // The layer is worked out at the click, not when the page loads, so it follows slot_: place 8
    // gives (8 - 1) / 6 + 1 = layer 2.
    auto open = [this](const char* view) {
      OpenFlushByDef(view, 0, "param", {{"page", "GodGrain#Common"}, {"type", GodGrainCC::GetLayer(slot_)}});
    };
    Click("btnSuit", [open] { open("GodGrainSuit"); });
    Click("btnStar", [open] { open("GodGrainStarSuit"); });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("ShenWenConfig")["desc"]); });
    OnRoleAttr({OBJ_ATTR::ACTOR_GOD_GRAIN_VALUE}, ON(FlushPanel));
  }
  static Tabbar::Names GetLayerNames() {
    Tabbar::Names names;
    for (int layer = 1; layer <= GodGrainCC::kLayers; ++layer)
      names.push_back(GodGrainCC::GetLayerName(layer));
    return names;
  }

  void OnFlush(const Value& t, int) override {
    if (t["fly"]) Fly(t["fly"]);
    FlushPanel();
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    for (int layer = 1; layer <= GodGrainCC::kLayers; ++layer) {
      bool calls = false;
      // The tab of a layer calls as soon as one of its six places can be raised or has a better
      // grain waiting. Layer 2 covers places 7 to 12. Once one is found, the rest are not asked.
      for (int pos = 1; pos <= GodGrainCC::SlotCount; ++pos) {
        const int slot = GodGrainCC::GetSlot(layer, pos);
        calls = calls || line->CanDo(slot) || cc_->GetLine().HasBetter(slot);
      }
      tabs_->SetRemindByIndex(layer, calls);
      locks_[size_t(layer) - 1].SetVisible(!cc_->GetLack(layer).empty());
    }
  }
  // Takes over the chosen place, whether a tab or a flying grain led to it. slot_ is what the wear
  // button and the suit windows read later, and the tab is moved along because the place may lie
  // in another layer.
  void OnChoose(const Upgrade& up) override {
    slot_ = up.slot;
    const int shown = GodGrainCC::GetLayer(slot_);
    tabs_->ChangeToIndex(shown);
    for (int layer = 1; layer <= GodGrainCC::kLayers; ++layer)
      N({"grpLayer", layer}).SetVisible(layer == shown);
    N("richStars").ParseRichText(L("GodGrain.LayerStars", {cc_->GetLayerStar(shown)}), 18);
    // An empty place has no grain in up.from, so GetExtraLines is not asked. It then shows the
    // same words as a grain without further attributes.
    const std::string extra = up.from ? GodGrainCC::GetExtraLines(up.from) : "";
    N("richExtra").ParseRichText(extra.empty() ? L("GodGrain.NoExtra") : extra, 18);
    if (!up.from) N("labEquip").SetText(up.name);  // the bag may have grains for it
    SetBtn("btnWear", L(up.from ? "GodGrain.Change" : "GodGrain.Wear"), true, up.always_dot);
  }
  // Pressing a tab selects the first place of its layer: layer 3 gives (3 - 1) * 6 + 1 = 13.
  void ChooseLayer(int layer) { ups->Choose(GodGrainCC::GetSlot(layer, 1)); }

  // Chooses the target place first, so that its layer is the one on show when the grain flies to
  // its cell. Wearing it is left to the callback of the flight.
  void Fly(const Value& news) {
    const ItemPtr item = news["vo"].As<ItemDataWrapper>();
    const int slot = int(news["slot"].Int());
    ups->Choose(slot);
    // The callback holds copies of item and slot and reaches the line through the instance, so it
    // needs nothing of this page. Better is asked again because the worn grains may have changed
    // since the news was sent; if another place now suits the grain best, nothing is worn.
    FlyItem(item, ups->GetCell(slot), cc_->Tie([item, slot] {
      EquipLine& grains = GodGrainCC::Instance->GetLine();
      if (grains.Better(item) == slot) grains.Wear(slot, item->series);
    }));
  }

  GodGrainCC* cc_ = GodGrainCC::Instance;
  // Counts through all layers, 1 to 18.
  int slot_ = 1;
  Own<Tabbar> tabs_;
  std::vector<Node> locks_;
};
VIEW("GodGrain#Common", GodGrainCommonPage);

// The worn grain comes first.
class GodGrainChooseView : public EquipListView {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 12}}; }
  std::vector<ItemPtr> GetList(const Value& choice) const override {
    std::vector<ItemPtr> grains = EquipListView::GetList(choice);
    // Grains that ItemCompare ranks as equal keep the order in which the base class listed them.
    std::ranges::stable_sort(grains, &GodGrainCC::ItemCompare);
    return grains;
  }
  std::vector<PieceRow> GetRows(const std::vector<ItemPtr>& items) override {
    std::vector<PieceRow> rows = EquipListView::GetRows(items);
    // Added after GetList has sorted the others, so the worn grain stays on top even if a better
    // one follows. An empty place adds no row.
    if (const ItemPtr worn = line->GetWorn(int(param["slot"].Int())))
      rows.insert(rows.begin(), {.item = worn, .desc = L("GodGrain.Worn") + GetDesc(worn)});
    return rows;
  }
  std::string GetDesc(const ItemPtr& item) const override {
    // GetExtraLines puts each attribute on its own line. Here they are joined with spaces, so that
    // together they add one line to the row, and none if the grain has no further attributes.
    const std::string extra = GodGrainCC::GetExtraLines(item);
    return L("GodGrain.Level", {item->fuseLv}) + "  " + EquipListView::GetDesc(item) +
           (extra.empty() ? "" : "\n") + ReplaceAll(extra, "\n", "  ");
  }
};
VIEW("GodGrainChoose", GodGrainChooseView);

// Until the whole layer is filled, it shows the rows of the lowest worn grade and of the next one.
class GodGrainSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    const int layer = int(param["type"].Int(1));
    std::vector<SuitRow> rows = GetRows(layer);
    for (SuitRow& row : rows)
      row.title = L("GodGrain.Suit", {GodGrainCC::GetLayerName(layer),
                                      WordColor(C3b2Str(ITEM_COLOR[row.stage]),
                                                Language("GodGrain")["QualityName"][row.stage].Str())});
    return rows;
  }
  // A suit that has reached a stage picks its own rows. Otherwise the lowest grade among the worn
  // grains decides, where a grade of 0 is passed over: with grains of grades 3, 5 and 4, lowest
  // becomes 3.
  static std::vector<SuitRow> GetRows(int layer) {
    const GodGrainCC& cc = *GodGrainCC::Instance;
    const Suit suit = cc.GetSuit(layer);
    if (suit.GetStage()) return suit.GetShown();
    int lowest = 0;
    for (int slot : suit.slots)
      if (const int grade = EquipLine::GetStage(cc.GetVo(slot)); grade && (!lowest || grade < lowest))
        lowest = grade;
    const std::vector<SuitRow> rows = suit.GetShown(size_t(suit.rows().Count()));
    // Relies on rows that ascend by stage. With stages 1 to 5 and lowest 3, next is the row of
    // stage 4, and the rows of 3 and 4 are returned.
    const auto next = std::ranges::find_if(rows, [=](const SuitRow& row) { return row.stage > lowest; });
    // Both ends are guarded. If no row lies before next, as when nothing is worn, only the first
    // row is shown; if no row is higher, only the last one.
    return {next == rows.begin() ? next : next - 1, next == rows.end() ? next : next + 1};
  }
};
VIEW("GodGrainSuit", GodGrainSuitView);

class GodGrainStarSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    const int layer = int(param["type"].Int(1)), stars = GodGrainCC::Instance->GetLayerStar(layer);
    std::vector<SuitRow> rows;
    // Needs rows that ascend by starNum. With goals of 6, 12 and 18 and 13 stars, the row of 12
    // replaces that of 6, the row of 18 is added and the loop ends. Below the first goal only that
    // goal is shown, past the last only the last.
    for (const Value& row : Cfg("ShenWenConfig")["starSuitAttrs"][layer]) {
      const int needed = int(row["starNum"].Int());
      if (stars >= needed) rows.clear();  // only the highest that counts, and the next one
      rows.push_back({.title = L("GodGrain.StarSuit", {GodGrainCC::GetLayerName(layer)}),
                      .members = {{L("GodGrain.StarGoal", {stars, needed}), stars >= needed}},
                      .attrs = row["props"]});
      if (stars < needed) break;
    }
    return rows;
  }
};
VIEW("GodGrainStarSuit", GodGrainStarSuitView);

// --- making grains ---

class GodGrainMixPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"god_grain_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("checkLuck", [this] {
      // Luck can always be switched off, but switched on only if its price can be paid.
      cc_->use_luck = !cc_->use_luck && Cost(GetLuck()).IsEnough();
      // A ticked box with the flag still off means that the player wanted luck and can't pay, so
      // the missing material is offered. FlushPanel then sets the box back to the flag.
      if (!cc_->use_luck && N("checkLuck").As<XCheckBox>()->isSelected()) Cost(GetLuck()).OfferMissing();
      FlushPanel();
    });
    OnRoleAttr({OBJ_ATTR::ACTOR_GOD_GRAIN_VALUE}, ON(FlushPanel));
  }
  void ShowIndexCallBack(int index) override {
    // The flag lives in GodGrainCC and outlasts this page, so a tick from an earlier visit is
    // dropped here.
    cc_->use_luck = false;
    CompoundSubPage::ShowIndexCallBack(index);
  }
  void OnFlush(const Value& t, int index) override {
    if (t["mixed"]) ups->SetCount(1);
    CompoundSubPage::OnFlush(t, index);
  }
  static Value GetLuck() { return Cfg("ShenWenConfig")["compositeCfg"]["consumeLucky"]; }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    const Cost luck(GetLuck());
    // The material may have run out since the box was ticked, so the flag is checked again at each
    // redraw and the box follows it.
    if (!luck.IsEnough()) cc_->use_luck = false;
    N("checkLuck").As<XCheckBox>()->setSelected(cc_->use_luck);
  }
  // On this page up.slot is a layer. Choosing a closed one brings back the last accepted layer and
  // its count. While layer_ is 0 there is none to return to, so the first choice is accepted even
  // if closed. The comparison with layer_ keeps the way back from being refused in turn.
  void OnChoose(const Upgrade& up) override {
    if (!up.lack.empty() && layer_ && up.slot != layer_) {  // a closed layer can't be chosen
      ErrorRemind(up.lack);
      ups->SetCount(count_);
      ups->Choose(layer_);
      return ups->Flush();
    }
    // Reached only by accepted choices, so count_ is an amount that can be restored.
    count_ = ups->GetCount();
    // Luck is only spent on the layer for which the player has ticked it.
    if (std::exchange(layer_, up.slot) != up.slot) {
      cc_->use_luck = false;
      N("checkLuck").As<XCheckBox>()->setSelected(false);
    }
    // The text sets the stock against one piece of luck per grain: 3 owned for 5 grains gets the
    // colour for too few.
    const int64_t have = BagApi::GetMyOwnCount(GetLuck());
    N("imgMade").SetImage(ResPath::GetGodGrain("god_grain_icon_" + std::to_string(up.slot)));
    N("labMade").SetText(up.name);
    N("richLuck")
        .ParseRichText(
            L("GodGrain.Lucky", {GlobalFunc::GetColorStr(have >= ups->GetCount()), have, ups->GetCount()}),
            18);
  }

  GodGrainCC* cc_ = GodGrainCC::Instance;
  int layer_ = 0, count_ = 1;
};
VIEW("GodGrain#Mix", GodGrainMixPage);
