// Fusing and enchanting: two pages of the window of forging.
#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/fuse/devour.h"
#include "game/fuse/fuse_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class FuseCtrl : public HandlersCtrl<FuseCtrl, FuseCC> {
  SINGLETON(FuseCtrl)
};
MODULE(FuseCtrl);

VIEW("Equipment#Fuse", SubTabsAtRedDot);

// Shows the rates of fusing under the common page for upgrades, and plays an effect when the
// server has answered.
class FuseBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"fuse_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("EquipFusionCfg")["desc"]); });
    Bind(FuseCC::EventResult, [this] {
      constexpr int kMade = 61;
      const Placeholder& at = Ph("phTarget");
      // The answer can arrive while the page is closed; then there is nothing to play the effect
      // on.
      if (IsOpen()) PlayEffectOnceNew(kMade, Point{at.x, at.y}, at.parent.As());
    });
  }
  void OnChoose(const Upgrade& up) override {
    // An upgrade carries the level it leads to. For a step to level 3 the text shows the rate of
    // level 2 and then that of 3; at the top the second part is left out.
    const int level = up.level - 1;
    const Value rates = FuseCC::GetFuseAttr(), next = up.IsTop() ? Value() : rates[up.level];
    N("richRate")
        .ParseRichText(L("Fuse.Rate", {rates[level].Int()}) + (next ? L("Fuse.NextRate", {next}) : ""), 20);
  }
};
VIEW("Equipment#Fuse#Base", FuseBasePage);

// The player ticks equipment in the bag and feeds it to a worn piece. If that can't be enchanted, its slot shows an example of one that
// can.
class FuseEnchantmentPage : public SubView {
  static constexpr size_t kMostAtOnce = 20;

  // {vo, can}
  struct Cell : BaseRender {
    Own<ItemCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
    // If `can` is false, the item is an example and not the player's own. It is greyed and gets
    // neither stars nor a red dot.
    void OnFlush() override {
      const ItemPtr item = data["vo"].As<ItemDataWrapper>();
      const bool can = bool(data["can"]);
      cell->SetData(item);
      cell->MakeGray(!can);
      N("labName").SetText(ItemData::GetItemName(int(item->item_id)));
      const int stars = can ? int(item->lucky_value) : 0;
      N("labStar").SetText(L("Fuse.Enchanted", {stars})).SetColor(stars ? COLOR3B::GREEN : COLOR3B::GRAY);
      Node(view).SetRemindFlag(can && FuseCC::CanStarUp(item));
    }
  };

  void InitSkin() override { config_tab = {{"fuse_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    // The list counts its places from 1, slots count from 0.
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int place) { Choose(place - 1); });
    grid_ = CreateGridScroll("phGrid", {}, ClassOf<ResolveCell>(), 3, 90,
                             [this](int, const Value& row) { OnClickFood(row["vo"].As<ItemDataWrapper>()); });
    grid_->SetMinCount(12);
    now_ = CreateItemCell<BaseCell>("phEquip");
    target_ = CreateItemCell<BaseCell>("phTarget");
    attr_ = CreateAttrView("phAttr");
    Click("btnDo", ON(OnClickDo));
    Click("btnUp", [this] { FuseCC::Instance->SendUp(slot_); });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("EquipSoulDevourCfg")["desc"]); });
    // Both events matter: eaten food leaves the bag, and the worn piece changes when the answer
    // comes.
    OnBagChange(ON(FlushPanel));
    Bind(EquipApi::CHANGE_ONE_EQUIP, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    ticked_.clear();
    // The red index counts from 1, so 3 opens slot 2. With none it is -1, which max turns into the
    // first slot.
    slot_ = std::max(FuseCC::Instance->GetEnchantmentRedIndex() - 1, 0);
    SetHasReminded("EquipEnchantment");
    FlushPanel();
  }

  // Reads all slots anew and then draws the selected one. The selected item has to be set before
  // ShowFood and ShowChosen, as ShowChosen and the clicks on food rely on it.
  void FlushPanel() override {
    if (!FuseCC::GetLowest(slot_)) return;  // the tables don't know the role's class or sex
    std::vector<Value> rows;
    for (int slot = 0; slot < FuseCC::kSlots; ++slot) {
      const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
      const bool can = FuseCC::CanBeEnchanted(slot, worn);
      rows.push_back({{"vo", can ? worn : FuseCC::GetLowest(slot)}, {"can", can}});
    }
    item_ = rows[size_t(slot_)]["vo"].As<ItemDataWrapper>();
    can_ = bool(rows[size_t(slot_)]["can"]);
    list_->SetDataList(rows);
    list_->ChangeToIndex(slot_ + 1);
    ShowFood();
    ShowChosen();
  }
  void Choose(int slot) {
    // Choosing the current slot again keeps the ticks. Another slot drops them, since the highest
    // grade allowed as food depends on the selected piece.
    if (slot == slot_) return;
    slot_ = slot;
    ticked_.clear();
    FlushPanel();
  }

  // --- material for enchanting, the lowest grade first ---
  static bool IsFood(const ItemPtr& item) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    const int job = ItemData::GetItemJob(cfg->id);
    return ItemKinds::IsBaseEquipType(cfg->type) && Devour::CfgOf(cfg->id) &&
           cfg->stype >= Cfg("EquipSoulDevourCfg")["materialStar"][cfg->type].Int() &&
           (!job || job == RoleData::Instance->GetRoleBaseProf());
  }
  // Rebuilds the grid from the bag and the ticks along with it: a ticked item stays ticked while
  // it is still there, and the others are forgotten.
  void ShowFood() {
    std::vector<ItemPtr> food;
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (IsFood(item)) food.push_back(item);
    std::ranges::stable_sort(
        food, {}, [](const ItemPtr& item) { return ItemData::GetItemConfig(item->item_id)->stype; });
    std::map<uint64_t, ItemPtr> still;
    std::vector<Value> rows;
    for (const ItemPtr& item : food) {
      const bool ticked = ticked_.contains(item->series.Number());
      if (ticked) still[item->series.Number()] = item;
      rows.push_back({{"vo", item}, {"ticked", int(ticked)}});
    }
    // Has to run before the ticks are replaced, as it compares the old ones with those that are
    // left.
    FlashGone(*grid_, ticked_, still);
    ticked_ = std::move(still);
    N("labNone").SetVisible(rows.empty());
    grid_->SetDataList(rows);
  }
  void OnClickFood(const ItemPtr& item) {
    // The grid is filled up to 12 cells, and the empty ones carry no item.
    if (!item) return;
    // Comes before the limits, so a tick can be taken back even when 20 are set.
    if (ticked_.contains(item->series.Number())) return Tick(item, false);
    // Food of a higher grade than the selected piece is refused; the same grade is accepted.
    if (ItemData::GetItemConfig(item->item_id)->stype > ItemData::GetItemConfig(item_->item_id)->stype)
      return ErrorRemind(L("Fuse.Tip14"));
    if (ticked_.size() >= kMostAtOnce) return ErrorRemind(L("Fuse.Tip15", {kMostAtOnce}));
    Tick(item, true);
  }
  void Tick(const ItemPtr& item, bool ticked) {
    if (ticked)
      ticked_[item->series.Number()] = item;
    else
      ticked_.erase(item->series.Number());
    // ShowFood settles which ticks remain, and ShowChosen then adds up their values.
    ShowFood();
    ShowChosen();
  }

  void ShowChosen() {
    const int stars = can_ ? int(item_->lucky_value) : 0, most = FuseCC::GetEnchantmentMaxLv();
    // A copy with one star more, up to the most there are, for the picture and the attributes
    // after the next step. The worn piece stays as it is.
    const auto next = std::make_shared<ItemDataWrapper>(*item_);
    next->lucky_value = std::min(stars + 1, most);
    now_->SetData(item_);
    now_->MakeGray(!can_);
    target_->SetData(next);
    const int64_t need = Devour::GetNeed(*item_), has = item_->durability;
    int64_t more = 0;
    for (const auto& [series, food] : ticked_) more += Devour::GetValue(*food);
    // With a need of 200, 50 collected and 100 ticked, the bars stand at 25 and 75 percent. More
    // than needed still gives 100, while the number beside it shows the full sum. Without a next
    // star the need is 0, and the check avoids dividing by it.
    auto percent = [need](int64_t value) {
      return need ? 100 * float(std::min(value, need)) / float(need) : 0;
    };
    N("barNow").SetPercent(percent(has));
    N("barNext").SetPercent(percent(has + more));
    N("barNum").SetText(need ? std::to_string(has + more) + "/" + std::to_string(need) : L("Fuse.Tip12"));
    N("lblTips").SetText(more ? L("Fuse.Tip9", {more}) : "");

    const Value gives = FuseCC::GetEnchantmentAttribute(item_), will = FuseCC::GetEnchantmentAttribute(next);
    // A piece without attributes from stars shows those of the next star times 0, so that the rows
    // are there with zeros. At the top there is no second column.
    attr_->SetData(gives ? gives["props"] : CommonDataManagerApi::MulAtt(will["props"], 0),
                   stars < most ? will["props"] : Value());
    const int64_t drop = gives["defenseDrop"].Int();
    N("labDrop").SetText(stars < most ? L("Fuse.NextDrop", {drop, will["defenseDrop"].Int()})
                                      : L("Fuse.Drop", {drop}));
    N("lblMax").SetVisible(stars >= most);
    // An example for an empty or too low slot can't rise, whatever its values are.
    const bool can_rise = can_ && FuseCC::CanStarUp(item_);
    N("btnUp").SetEnabled(can_rise).SetRemindFlag(can_rise);
  }
  // Sends the ticked food for the selected slot, after refusing a piece that can't be enchanted,
  // one that has all its stars, and an empty choice. The ticks stay until the bag changes, when
  // ShowFood drops those that were eaten.
  void OnClickDo() {
    if (!item_) return;
    const std::string name = Language("Role")["EquipNameRole2"][slot_ + 1].Str();
    // The item is the example of the lowest piece here, so its grade is the one the player has to
    // reach.
    if (!can_) return ErrorRemind(L("Fuse.Tip11", {name, ItemData::GetItemConfig(item_->item_id)->stype}));
    if (!Devour::GetNeed(*item_)) return ErrorRemind(L("Fuse.Tip12"));
    std::vector<ItemPtr> food;
    for (const auto& [series, item] : ticked_) food.push_back(item);
    if (food.empty()) return ErrorRemind(L("Fuse.Tip10"));
    FuseCC::Instance->SendEat(slot_, food);
  }

  // Counts from 0, as in messages.
  int slot_ = 0;
  ItemPtr item_;  // in the selected slot
  // Whether the selected item is the worn piece; if false, it is an example.
  bool can_ = false;
  std::map<uint64_t, ItemPtr> ticked_;  // by series
  Own<ListView> list_;
  Own<GridScroll> grid_;
  Own<ItemCell> now_, target_;
  Own<AttrAlignView> attr_;
};
VIEW("Equipment#Fuse#Enchantment", FuseEnchantmentPage);
