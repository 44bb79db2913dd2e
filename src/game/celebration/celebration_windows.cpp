// The popups of the celebrations.
#include "core/global_events.h"
#include "game/celebration/celebration_cc.h"
#include "game/guild/api.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/people/rank_place.h"
#include "ui/reward/reward_row.h"

// One award, which can be claimed here: that of a tier, the player's own of the day, or the guild's.
class CelebrationGiftView : public DetailView {
  // One class serves the four views registered below, and only the keys of the view definition
  // tell it which celebration it belongs to.
  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateItemRow("phAward", 20);
    Click("btnGet", ON(OnClickGet));
  }
  void OnFlush(const Value& t, int) override {
    // A flush without a row keeps the award chosen before and merely redraws it. If several kinds
    // carry a row, the last in this order wins: with "all" and "guild" both set, the guild's row
    // in cc_->today is shown.
    for (const char* kind : {"all", "my", "guild"})
      if (const Value news = t[kind]["row"]) {
        offer_ = std::string(kind) == "all" ? cc_->tiers.get() : cc_->today.get();
        row_ = int(news.Int());
      }
    FlushPanel();
  }
  void FlushPanel() override {
    // No award is known until a flush has named one, so there is nothing to draw yet.
    if (!offer_) return;
    N("labTitle").SetText(offer_->GetTitle(row_));
    list_->SetData(offer_->GetAwards(row_));
    N("btnGet").SetRemindFlag(CanGet());
  }
  bool CanGet() const { return offer_->State(row_) == REWARD_STATE::ABLE; }
  void OnClickGet() {
    // Read before the claim goes out, so that closing depends on the state the player saw and not
    // on what the claim changes. When the award can't be claimed, the request is still sent and
    // the window stays open.
    const bool can = CanGet();
    offer_->GetConfig().claim(row_);  // the server says why not
    if (can) CloseHelper();
  }

  CelebrationBaseCC* cc_ = CelebrationBaseCC::OfView(view_def->GetKeys());
  // Points to an offer held by cc_; the view doesn't own it.
  Offer* offer_ = nullptr;
  int row_ = 0;
  Own<ItemListView> list_;
};
VIEW("CelebrationGiftView CelebrationWingGiftView CelebrationWing2GiftView CelebrationMount2GiftView",
     CelebrationGiftView);

// Awards for today's recharge.
class CelebrationWingRechargeView : public PopupView {
  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<RewardRow>());
    list_->SetItemsInterval(4);
  }
  // The offer is found by the keys of the view, which lets three celebrations share this class.
  void FlushPanel() override { list_->SetDataList(Offer::OfView(view_def->GetKeys())->GetInOrder()); }
  Own<ListView> list_;
};
VIEW("CelebrationWingRechargeView CelebrationWing2RechargeView CelebrationMount2RechargeView",
     CelebrationWingRechargeView);

class CelebrationRankView : public PopupView {
  struct Cell : BaseRender {
    void OnFlush() override {
      // The ranking carries no player id, so the own row is found by comparing names.
      ShowRankPlace(*this, index, data["name"].Str() == RoleData::Instance->GetRoleName());
      N("labName").SetText(data["name"]);
      N("labCount").SetText(data["position"]);
      N("labPoint").SetText(data["points"]);
    }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetJumpDirection(ListView::Top);
  }
  void FlushPanel() override {
    Value rows = Value::NewTable();
    // Keeps the order of rankList, because a cell shows its place by its index.
    for (const auto& [name, position, points] : CelebrationCC::Instance->rankList)
      rows.Push({{"name", name}, {"position", Guild::GetGuildPosition(position)}, {"points", points}});
    // The window also opens for an empty ranking, and then this label explains the blank list.
    N("labNone").SetVisible(CelebrationCC::Instance->rankList.empty());
    list_->SetDataList(rows);
  }
  Own<ListView> list_;
};
VIEW("CelebrationRankView", CelebrationRankView);

// Chooses equipment to offer: the player ticks pieces, up to the number of offers left.
class CelebrationChooseView : public DetailView {
  static constexpr int kColumns = 6, kCells = 18;

  struct Cell : ResolveCell {
    void CreateCell() override {
      ResolveCell::CreateCell();
      cell->SetName(GRID_TYPE_BAG);  // marks pieces that are better than the worn ones
    }
  };

  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phGrid", {}, ClassOf<Cell>(), kColumns, 90,
                             [this](int, const Value& row) { OnClickCell(row["vo"].As<ItemDataWrapper>()); });
    // 18 cells in 6 columns make three rows, however few pieces fit the quest.
    grid_->SetMinCount(kCells);
    Click("btnDo", ON(OnClickDo));
    OnBagChange(ON(FlushPanel));
  }
  void OnFlush(const Value& t, int) override {
    // Only a flush that names a quest starts a new choice. Other flushes keep the ticks.
    if (const Value row = t["type"]["row"]) {
      cfg_ = CelebrationCC::GetQuest(int(row.Int()));
      chosen_.clear();
      grid_->JumpToTop();
    }
    FlushPanel();
  }
  // Builds the grid and the choice anew from what the bag holds now. Ticks are matched by series,
  // so a piece that has left the bag drops out: with A and B ticked and B gone, only A stays
  // chosen.
  void FlushPanel() override {
    Value rows = Value::NewTable();
    const std::vector<ItemPtr> had = std::exchange(chosen_, {});
    for (const ItemPtr& item : CelebrationCC::GetOfferings(cfg_)) {
      const bool ticked = std::ranges::find(had, item->series, &ItemDataWrapper::series) != had.end();
      if (ticked) chosen_.push_back(item);
      rows.Push({{"vo", item}, {"ticked", int(ticked)}});
    }
    N("labTitle").SetText(cfg_["title"]);
    grid_->SetDataList(rows);
  }

  void OnClickCell(const ItemPtr& item) {
    if (!item) return;
    // Something was erased, so the click was on a ticked piece and unticks it.
    if (std::erase_if(chosen_, [&](const ItemPtr& one) { return one->series == item->series; }))
      return FlushPanel();
    // The new stack counts as one, the chosen ones in full. With 3 offers left and a stack of 2
    // chosen, another stack of 5 may be ticked, of which the server then takes one.
    int64_t count = 1;
    for (const ItemPtr& one : chosen_) count += one->num;
    if (cfg_["maxTimes"].Int() > 0 && count > CelebrationCC::Instance->GetSacrificeCount(cfg_))
      return FloatingTopRightText(L("Celebration.NoneLeft"));
    chosen_.push_back(item);
    FlushPanel();
  }
  void OnClickDo() {
    if (chosen_.empty()) return FloatingTopRightText("请先选择祭品");
    // Sends the type of the quest, not its row in the table.
    CelebrationCC::Instance->SendSacrifice(int(cfg_["type"].Int()), chosen_);
    CloseHelper();
  }

  Value cfg_;  // the quest
  // After a flush these follow the order of the grid, not of the clicks. The server uses them up
  // in this order when offers run short.
  std::vector<ItemPtr> chosen_;
  Own<GridScroll> grid_;
};
VIEW("CelebrationChooseView", CelebrationChooseView);
