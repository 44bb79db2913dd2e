// The page of the glutton in the window of the god furnace, and the windows where it is fed and learns its skills.
#include "game/role/api.h"
#include "game/tao_tie/tao_tie_cc.h"
#include "game/tao_tie/types.h"
#include "ui/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/item/base_cell.h"

class TaoTieCtrl : public HandlersCtrl<TaoTieCtrl, TaoTieCC> {
  SINGLETON(TaoTieCtrl)
  void InitRemindItem() override {
    // Ties the item types listed in devourItemType to the page's reminder, the one that also asks
    // CanEat.
    std::vector<int> food;
    for (const Value& type : Cfg("TaoTieSystemCfg")["devourItemType"]) food.push_back(int(type.Int()));
    AddRelatedType(food, "GFTaoTieUp");
  }
};
MODULE(TaoTieCtrl);

static void ShowSkillIcon(const Node& icon, int skill) {
  icon.SetImage(ResPath::GetQianShou("qs_skill_" + std::to_string(skill)))
      .SetGrey(!TaoTieCC::Instance->GetSkillIsActive(skill));
}

class TaoTiePage : public CompoundSubPage {
  struct SkillCell : BaseRender {
    void OnFlush() override {
      const int skill = int(data.Int()), level = TaoTieCC::Instance->GetLevel();
      const Value row = Cfg("TaoTieSystemCfg")["skillListCfg"][skill];
      // Locked means not active and the level too low. A skill that can be learned now isn't
      // locked: it shows its name in white and the remind effect.
      const bool locked = !TaoTieCC::Instance->GetSkillIsActive(skill) && level < row["needTaoTieLv"].Int();
      ShowSkillIcon(N("imgSkill"), skill);
      N("labSkill")
          .SetText(locked ? L("TaoTie.Locked", {row["needTaoTieLv"]}) : row["name"].Str())
          .SetColor(locked ? COLOR3B::RED : COLOR3B::WHITE);
      N("imgSkill").AddRemindEffect(TaoTieCC::Instance->CanActiveSkill(skill), {.id = 75});
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"tao_tie_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    beast_ = CreateModel("phDisplay", ResPath::GetEffectUiNew);
    beast_->Show(139);
    skills_ = CreateListView(
        "phSkills", "phSkillCell", ClassOf<SkillCell>(),
        [](int, const Value& skill) {
          // TaoTieSkillView::OnFlush reads the number back from skill and index.
          OpenFlushByDef("TaoTieSkill", 0, "skill", {{"index", skill}});
        },
        ScrollDir::Horizontal);
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnEat", [] { OpenViewByDef("TaoTieEat"); });
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("TaoTieSystemCfg")["rule"]); });
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    skills_->SetDataList(cc_->GetData());
    N("btnEat").SetRemindFlag(cc_->CanEat());
  }
  void OnChoose(const Upgrade& up) override {
    N("labTitle").SetText(up.name);
    // Below the last level this is the row of level + 1, whose needExp is the price of the next
    // rise. At the last level no such row exists, so the bar takes the level's own. The max keeps
    // the row from falling below 1.
    const int64_t need =
        TaoTieCC::GetLevelCfg(std::max(cc_->IsMax() ? cc_->GetLevel() : up.level, 1))["needExp"].Int();
    // Power can exceed the need, so the bar is capped: 30 of 120 gives 25, 150 of 120 gives 100.
    // At the last level it is full.
    N("bar").SetPercent(cc_->IsMax() ? 100 : std::min(100 * float(cc_->GetExp()) / float(need), 100.f));
    N("labBar").SetText(std::to_string(cc_->GetExp()) + "/" + std::to_string(need));
  }

  TaoTieCC* cc_ = TaoTieCC::Instance;
  Own<ModelAnimate> beast_;
  Own<ListView> skills_;
};
VIEW("GodFurnace#TaoTie", TaoTiePage);

// The window of one skill. OnFlush sets which one, FlushPanel draws it from TaoTieCC, and the
// button sends the request and closes without waiting for the answer.
class TaoTieSkillView : public DetailView {
  void InitSkin() override { config_tab = {{"tao_tie_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    Click("btnDo", [this] {
      cc_->SendSkill(skill_);
      CloseHelper();
    });
  }
  void OnFlush(const Value& t, int) override {
    // OnChange of TaoTieCC flushes with info and no index; then the chosen skill stays.
    if (const Value chosen = t["skill"]["index"]) skill_ = int(chosen.Int());
    FlushPanel();
  }
  void FlushPanel() override {
    const Value row = Cfg("TaoTieSystemCfg")["skillListCfg"][skill_];
    const bool active = cc_->GetSkillIsActive(skill_), can = cc_->CanActiveSkill(skill_);
    ShowSkillIcon(N("imgSkill"), skill_);
    N("labTitle").SetText(row["name"]);
    N("richDesc").ParseRichText(row["desc"].Str(), 20);
    N("labLock").SetText(active || can ? "" : L("TaoTie.Locked", {row["needTaoTieLv"]}));
    N("imgDone").SetVisible(active);
    N("btnDo").SetVisible(!active).SetEnabled(can).SetRemindFlag(can);
  }

  TaoTieCC* cc_ = TaoTieCC::Instance;
  int skill_ = 1;
};
VIEW("TaoTieSkill", TaoTieSkillView);

// The feeding window. kind_ holds the kind on show; ShowKind rebuilds its food rows and thereby
// clears the choice, while FlushPanel keeps the rows and refreshes the counts, so it doesn't undo
// a choice by itself. Clicks set chosen in the rows, ShowPower sums them, and OnClickEat sends
// their places.
class TaoTieEatView : public BigWindow {
  struct KindCell : BaseRender {
    void OnFlush() override {
      // index is the kind, counted from 1 as in devourItemCfg.
      const bool open = TaoTieCC::Instance->IsOpen(index);
      N("labName").SetText(data["name"]).SetColor(open ? COLOR3B::TU1 : COLOR3B::GRAY);
      N("labLock").SetText(open ? "" : "(" + L("TaoTie.Locked", {data["needTaoTieLv"]}) + ")");
      Node(view).SetRemindFlag(open && TaoTieCC::Instance->CanEatByIndex(index));
    }
  };
  // {entry, place, chosen}
  struct FoodCell : BaseRender {
    Own<BaseCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
    void OnFlush() override {
      const Value entry = data["entry"];
      const int64_t have = TaoTieCC::CountFood(entry), need = entry["count"].Int();
      cell->SetData(entry);
      cell->SetRightBottomText(std::to_string(have) + "/" + std::to_string(need),
                               GlobalFunc::GetColor3B(have >= need));
      cell->MakeGray(have < need);
      N("labName").SetText(ItemData::GetItemName(int(entry["id"].Int())));
      // The high order keeps the mark above the item's picture.
      N("imgChosen").SetVisible(bool(data["chosen"])).SetLocalZOrder(100);
    }
    bool CanSelect() const override { return false; }
  };

 public:
  TaoTieEatView() : BigWindow({0, 0}) {}

 private:
  void InitSkin() override { config_tab = {{"tao_tie_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    kinds_ = CreateListView(
        "phKinds", "phKindCell", ClassOf<KindCell>(),
        [this](int kind) {
          ShowKind(kind);
          food_->JumpToTop();
        },
        ScrollDir::Horizontal);
    // Returning false keeps a locked kind from being selected; the message names the level it
    // needs.
    kinds_->SetSelectCheckCallBack([this](int kind, const Value& row) {
      if (!cc_->IsOpen(kind))
        FloatingTopRightText(L("TaoTie.KindLocked", {row["needTaoTieLv"], row["name"]}));
      return cc_->IsOpen(kind);
    });
    food_ = CreateGridScroll("phFood", "phFoodCell", ClassOf<FoodCell>(), 7, 134, ON(OnClickFood));
    Click("btnDo", ON(OnClickEat), {}, 1);
    Click("btnReset", ON(OnClickReset));
    N("richPrice").ParseRichText(Cost(GetResetPrice()).GetPrice(false), 20);
    // A change without data can't be matched to an item, so it counts as food. The rows are
    // rebuilt, since the amounts changed, and the choice starts afresh: it may no longer be
    // covered.
    OnBagChange([this](const std::shared_ptr<BagApi::BagChangeNotice>& notice) {
      if (std::ranges::any_of(notice->list, [this](const BagApi::BagChangeEntry& change) {
            return !change.data || IsFood(int(change.data->item_id));
          }))
        ShowKind(kind_);
    });
  }
  // Opens at the last unlocked kind.
  void ShowIndexCallBack(int) override {
    // Goes through all kinds without stopping at a locked one, and falls back on 1 if none is
    // open.
    int last = 1;
    for (int kind = 1; TaoTieCC::GetKind(kind); ++kind)
      if (cc_->IsOpen(kind)) last = kind;
    kinds_->SetDataList(Cfg("TaoTieSystemCfg")["devourItemCfg"]);
    kinds_->ChangeToIndex(last);
    kinds_->SetSelectItemToLeft(last);
    ShowKind(last);
  }
  void FlushPanel() override {
    kinds_->RefreshCurItems();
    const Value limit = Cfg("TaoTieSystemCfg")["devourCountLimit"];
    const int eats = cc_->GetEatTime(kind_);
    N("richReset")
        .ParseRichText(L("TaoTie.Resets", {cc_->GetResetTime(kind_), limit["everyDayResetCount"]}), 20);
    N("richTimes")
        .ParseRichText(
            L("TaoTie.Times", {GlobalFunc::GetColorStr(eats > 0), eats, limit["everyDayDevourCount"]}), 20);
    N("btnReset").SetEnabled(cc_->CanReset(kind_));
    ShowPower();
  }

  void ShowKind(int kind) {
    kind_ = kind;
    std::vector<Value> rows;
    // Counts hidden entries too, because the realm looks a place up in the full itemList. If the
    // second of three isn't offered, the rows carry places 1 and 3.
    int place = 0;
    for (const Value& entry : TaoTieCC::GetKind(kind)["itemList"])
      if (++place; TaoTieCC::IsOffered(entry))
        rows.push_back({{"entry", entry}, {"place", place}, {"chosen", false}});
    food_->SetDataList(rows);
    FlushPanel();
  }
  bool IsFood(int item_id) const {
    for (const Value& row : food_->GetDataList())
      if (row["entry"]["id"] == item_id) return true;
    return false;
  }
  std::vector<Value> GetChosen() const {
    std::vector<Value> rows;
    for (const Value& row : food_->GetDataList())
      if (row["chosen"]) rows.push_back(row);
    return rows;
  }
  // Two entries may want the same item.
  int64_t CountLeft(const Value& entry) const {
    // With 5 pieces and a chosen entry that takes 3, 2 are left, so another entry that wants 3 of
    // the same item is refused.
    int64_t left = TaoTieCC::CountFood(entry);
    for (const Value& row : GetChosen())
      if (row["entry"]["id"] == entry["id"]) left -= row["entry"]["count"].Int();
    return left;
  }

  void OnClickFood(int, Value row) {
    const Value entry = row["entry"];
    // The limits apply to choosing; a chosen row can be dropped freely.
    if (!row["chosen"]) {
      // A chosen row costs one meal: with 2 left and 2 chosen, a third is refused.
      if (cc_->GetEatTime(kind_) <= int(GetChosen().size()))
        return FloatingTopRightText(L("TaoTie.NoTimesToChoose"));
      if (CountLeft(entry) < entry["count"].Int()) return FloatingTopRightText(L("TaoTie.NoFood"));
    }
    row.Set("chosen", !row["chosen"]);
    food_->RefreshCurItems();
    ShowPower();
  }
  void ShowPower() {
    int64_t points = 0;
    for (const Value& row : GetChosen()) points += row["entry"]["addExp"].Int();
    // The realm adds its bonus with the same function and skill 1, so the preview matches if it
    // accepts the whole choice.
    const int64_t bonus = GetBonusPower(points, cc_->GetSkillIsActive(1));
    N("richPower")
        .ParseRichText(L("TaoTie.HasPower", {cc_->GetExp(), points ? "+" + std::to_string(points) : "",
                                             bonus ? "(+" + std::to_string(bonus) + ")" : ""}),
                       20);
    N("btnDo").SetEnabled(points > 0);
  }

  void OnClickEat() {
    if (cc_->GetEatTime(kind_) <= 0) return FloatingTopRightText(L("TaoTie.NoTimes"));
    std::vector<int> places;
    for (const Value& row : GetChosen()) places.push_back(int(row["place"].Int()));
    // kEat wants the type of the kind, unlike kReset, which wants its number.
    if (!places.empty()) cc_->SendEat(int(TaoTieCC::GetKind(kind_)["type"].Int()), places);
  }
  // The window shows the first row of resetConsume and compares its count with the player's
  // diamonds.
  static Value GetResetPrice() { return Cfg("TaoTieSystemCfg")["devourCountLimit"]["resetConsume"][1]; }
  void OnClickReset() {
    const int64_t price = GetResetPrice()["count"].Int();
    // price and kind are copied at the click, so a later change of kind_ doesn't alter what the
    // question is about.
    ShowCommon(alert_, L("TaoTie.AskReset", {price}), [this, price, kind = kind_] {
      if (!cc_->CanReset(kind)) return;  // a new day may have begun during the question
      if (RoleApi::GetAllDiamond() < price)
        ShowCharge(charge_);
      else
        cc_->SendReset(kind);
    });
  }

  TaoTieCC* cc_ = TaoTieCC::Instance;
  int kind_ = 1;
  Own<ListView> kinds_;
  Own<GridScroll> food_;
  Own<Alert> alert_, charge_;
};
VIEW("TaoTieEat", TaoTieEatView);
