// Windows for the equipment of beauties: making it from blueprints, smelting it, and exchanging what smelting gives.
#include "game/beauty/beauty_cc.h"
#include "ui/cost/cost.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/item/base_cell.h"

// The recipes of a blueprint. Each also uses up a common piece, which the player chooses himself.
class BeautyMixView : public DetailView {
  // The data of a cell is a whole recipe, so the dot needs no lookup by index.
  struct Cell : BaseRender {
    void OnFlush() override {
      ItemData::SetItemColorName(int(data["nAwardItemId"].Int()), N("labName"));
      Node(view).SetRemindFlag(BeautyCC::CanMix(data));
    }
  };

  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(Select));
    need_ = CreateItemCell<BaseCell>("phNeed");
    need_->SetBgTa(ResPath::GetCommon1("js_add"));
    // A tap on this cell opens the choice of a piece, so the usual item tips are turned off.
    need_->SetIsShowTips(false);
    need_->AddClickEventListener(ON(ChoosePiece));
    cost_ = CreateItemCell("phCost");
    target_ = CreateItemCell("phTarget");
    Click("btnDo", ON(OnClickDo));
    // The blueprint count, the dots and the colour of the count all depend on the bag.
    OnBagChange(ON(FlushPanel));
  }
  // Three messages arrive here: "mix" forgets the chosen piece, which mixing uses up, "piece"
  // brings one from the window of choice, and "list" opens the recipes of a blueprint type.
  void OnFlush(const Value& t, int) override {
    if (t["mix"]) piece_ = nullptr;
    if (const Value chosen = t["piece"]["vo"]) {
      const ItemPtr item = chosen.As<ItemDataWrapper>();
      // Choosing the same piece again takes it back out of the recipe.
      piece_ = item == piece_ ? nullptr : item;
    }
    if (t["list"]) {
      type_ = int(t["list"][1].Int(1));
      const Value recipes = BeautyCC::GetMixCfg(type_);
      list_->SetDataList(recipes);
      // Looks for the first recipe that can be made. If that is the third, the window opens on 3;
      // if there is none, the search runs past the last row and falls back to 1.
      int first = 1;
      while (recipes[first] && !BeautyCC::CanMix(recipes[first])) ++first;
      const int chosen = recipes[first] ? first : 1;
      list_->ChangeToIndex(chosen);
      // Select refreshes the panel itself, so the call at the end is not needed here.
      return Select(chosen);
    }
    FlushPanel();
  }
  void Select(int chosen) {
    index_ = chosen;
    // Another recipe may ask for a different kind or stage, so the piece chosen for the last one
    // must not be carried over.
    piece_ = nullptr;
    FlushPanel();
  }

  Value GetRecipe() const { return BeautyCC::GetMixCfg(type_)[index_]; }
  void FlushPanel() override {
    const Value recipe = GetRecipe();
    // A type without recipes leaves nothing to draw.
    if (!recipe) return;
    list_->RefreshCurItems();
    const int kind = int(recipe["nPos"].Int()), made = int(recipe["nAwardItemId"].Int());
    // Only the first part of the cost is shown, as the blueprint. A recipe therefore needs at
    // least one entry in "consume", or at() throws.
    const Cost::Part paper = Cost(recipe["consume"]).parts.at(0);
    target_->SetData(made);
    ItemData::SetItemColorName(made, N("labTarget"));
    cost_->SetData(paper.item["id"]);
    ItemData::SetItemColorName(int(paper.item["id"].Int()), N("labCost"));
    N("labCostCount")
        .SetText(std::to_string(paper.have) + "/" + std::to_string(paper.need))
        .SetColor(GlobalFunc::GetColor3B(paper.IsEnough()));
    need_->SetData(piece_);
    // The dot invites the player to choose, so it goes out as soon as a piece is in place.
    Node(need_->GetView()).SetRemindFlag(!piece_ && BeautyCC::CanMix(recipe));
    N("labNeedCount").SetText(piece_ ? "1/1" : "");
    // With a piece chosen its name fills the label. Otherwise the label says which stage and kind
    // of piece to look for.
    if (piece_) return ItemData::SetItemColorName(int(piece_->item_id), N("labNeed"));
    N("labNeed")
        .SetText(L("Beauty.Tip6", {recipe["nLevel"], Language("Tip")["EquipTypeName"][kind]}))
        .SetColor(COLOR3B::YELLOW3);
  }

  void ChoosePiece() {
    if (const Value recipe = GetRecipe())
      OpenFlushByDef("BeautyChooseMix", 0, "param",
                     {{"kind", recipe["nPos"]}, {"stage", recipe["nLevel"]}, {"chosen", piece_}});
  }
  // The piece is checked before the blueprints, so a player who lacks both is first told to choose
  // a piece.
  void OnClickDo() {
    if (!piece_) return ErrorRemind(L("Beauty.ChoosePiece"));
    const Cost price(GetRecipe()["consume"]);
    if (!price.IsEnough()) return ErrorRemind(L("Beauty.NoPaper"));
    price.Send([this] { BeautyCC::Instance->SendMix(type_, index_, piece_->series); });
  }

  int type_ = 1, index_ = 1;
  ItemPtr piece_;  // chosen by the player
  Own<ListView> list_;
  Own<BaseCell> need_;
  Own<ItemCell> cost_, target_;
};
VIEW("BeautyMix", BeautyMixView);

class BeautyChooseMixView : public ChooseEquipView {
  std::vector<ItemPtr> GetList(const Value& param) const override {
    return BeautyCC::GetPieces(int(param["kind"].Int()), int(param["stage"].Int()));
  }
  // Nothing goes to the server here. The piece is handed back to the mixing window, whose OnFlush
  // takes it up or, if it was already chosen, lets it go.
  void DoSend(const ItemPtr& item) override { FlushOpenByDef("BeautyMix", 0, "piece", {{"vo", item}}); }
};
VIEW("BeautyChooseMix", BeautyChooseMixView);

// The windows of smelting and of exchanges have a button that leads to the other one.
static void LinkTo(BaseView* window, const char* button, const char* view, const char* dots) {
  // The callbacks keep the names as bare pointers, so callers must pass strings that outlive the
  // window, as the literals below do.
  window->Click(button, [window, view] {
    Feature::OpenViewByDef(view);
    window->CloseHelper();
  });
  auto show = [window, button, dots] {
    window->N(button).SetRemindFlag(RemindManager::Instance->GetRemindGroup(dots) > 0);
  };
  // Bind reacts only to later changes, so the first state of the dot is set by hand.
  show();
  window->Bind(OtherEventType::REMINDGROUP_CAHANGE, show);
}

// The base grid asks this class what can be smelted, what each piece yields and how to send the
// choice.
class BeautySmeltView : public ResolveGridView {
  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    ResolveGridView::LoadCallBack(index, loaded_times);
    LinkTo(this, "btnExchange", "BeautyExchange", "BeautyExchangeBtn");
  }
  void ShowIndexCallBack(int index) override {
    SetHasReminded("BeautySmelt");
    ResolveGridView::ShowIndexCallBack(index);
  }
  // The same list lights the BeautySmelt reminder in BeautyCtrl, so dot and window agree on what
  // can be smelted.
  std::vector<ItemPtr> GetResolveList() const override { return BeautyCC::GetSmeltList(); }
  Value GetGains(const ItemPtr& item) const override { return BeautyLevels::GetSmelt(item->item_id); }
  Value GetMaterials() const override { return Cfg("HeroEquipRecly")["ReclyGainShow"]; }
  void SendResolve(const std::vector<Series>& items) override { BeautyCC::Instance->SendSmelt(items); }
};
VIEW("BeautySmelt", BeautySmeltView);

class BeautyExchangeView : public ExchangeBaseListView {
  void InitSkin() override { config_tab = {{"beauty_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    rows = New<PieceRows>(this);
    std::vector<std::string> names;
    // Tabs are made in the order of the configured groups, so the number of the chosen tab serves
    // as the group in FlushPanel.
    for (const Value& row : Cfg("HeroEquipRecly")["exchange"]) names.push_back(row["name"].Str());
    tabs_ = New<Tabbar>();
    tabs_->CreateAt(
        Ph("phTabs"), [this](int) { FlushPanel(); }, names);
    LinkTo(this, "btnSmelt", "BeautySmelt", "BeautySmeltBtn");
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    SetHasReminded("BeautyExchange");
    // Each showing starts again at the first group.
    tabs_->ChangeToIndex(1);
    FlushPanel();
  }
  void FlushPanel() override {
    // Rows are built anew from the next exchanges of the group, and the button of a row carries
    // out the Upgrade it was built from.
    std::vector<PieceRow> list = GetRows(line->GetNext(tabs_->GetCurSelectIndex()),
                                         [this](const Upgrade& up) { line->Do(up, false); });
    for (PieceRow& row : list) row.reminds = false;  // only the way to this window has one
    rows->SetRows(std::move(list));
  }
  Own<Tabbar> tabs_;
};
VIEW("BeautyExchange", BeautyExchangeView);
