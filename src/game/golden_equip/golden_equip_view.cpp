// Golden equipment: pages of the role's window, of that of reincarnation and of forging, and the small windows they open.
#include "game/bag/api.h"
#include "game/golden_equip/golden_equip_cc.h"
#include "game/golden_equip/strength_cc.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/strength_page.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/item/studded_cell.h"
#include "ui/widget/stage_place.h"

// Makes the one GoldenEquipCC and registers the reminder for stones that could go into the worn
// pieces.
class GoldenEquipCtrl : public BaseController {
  SINGLETON(GoldenEquipCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<GoldenEquipCC>();
    // The best stage in the bag is found once, in the capture, and then held against each piece.
    // The walk stops at the first piece with a hole that holds something worse. With no stone in
    // the bag the stage is 0.
    RegisterCheckRemind(
        [this] {
          return std::ranges::any_of(cc_->GetShowList(), [this, best = cc_->GetBestInBag()](auto& piece) {
            return cc_->HasWorse(piece, best);
          });
        },
        "GoldenEquipInlay");
    AddRelatedType({ItemKinds::itHolySoul}, "GoldenEquipInlay");
  }

 private:
  Own<GoldenEquipCC> cc_;
};
MODULE(GoldenEquipCtrl);

class GoldenEquipStrengthCtrl : public HandlersCtrl<GoldenEquipStrengthCtrl, GoldenEquipStrengthCC> {
  SINGLETON(GoldenEquipStrengthCtrl)
};
MODULE(GoldenEquipStrengthCtrl);

VIEW("Role#RoleInfoList#GoldenEquip", RolePage);
VIEW("GoldenEquipChoose", ChooseEquipView);
// Only the table of materials differs from the common grid: it comes from resolveItem of the
// golden equipment table.
class GoldenEquipResolveView : public ResolveGridView {
  Value GetMaterials() const override { return GoldenEquipCC::GetCfg()["resolveItem"]; }
};
VIEW("GoldenEquipResolve", GoldenEquipResolveView);

// Each row has the number of stones that the bag allows.
class GoldenEquipMixView : public ExchangeBaseListView {
  // GetRows is given the same list that the loop walks, so shown[i] must stay the row of list[i].
  // Sorting or filtering one without the other would put the counts on the wrong recipes.
  void FlushPanel() override {
    const std::vector<Upgrade> list = GetList();
    std::vector<PieceRow> shown = GetRows(list, [this](const Upgrade& up) { DoExchange(up); });
    for (size_t i = 0; i < list.size(); ++i) {
      const int most = list[i].GetMost();
      // The count is appended to the description that GetRows has made, and its colour depends on
      // whether at least one can be made.
      shown[i].desc += "\n" + WordColor(GlobalFunc::GetColorStr(most > 0), L("Equip.CanMake", {most}));
      shown[i].can_act = list[i].CanDo();
    }
    ShowRows(std::move(shown));
  }
};
VIEW("GoldenEquipMix", GoldenEquipMixView);

VIEW("GoldenEquipSkill", CommonSuitView);

// The sets for attack and for defence.
class GoldenEquipSuitView : public CommonSuitView {
  // The argument is not used: both suits are built anew from the singleton, and their rows are
  // joined into one list, attack first.
  std::vector<SuitRow> GetList(const Value&) const override {
    std::vector<SuitRow> rows;
    for (auto type : {GoldenEquipCC::Attack, GoldenEquipCC::Defence})
      for (SuitRow& row : GoldenEquipCC::Instance->GetSuit(type).GetShown()) rows.push_back(std::move(row));
    return rows;
  }
};
VIEW("GoldenEquipSuit", GoldenEquipSuitView);

VIEW("Browse#Equip#GoldenEquip", BrowsePageOf<GoldenEquipCC>);

// --- in the window of reincarnation ---

class GoldenEquipMixPage : public FoundMixPage {
  void InitSkin() override { config_tab = {{"golden_equip_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    FoundMixPage::LoadCallBack(index, loaded_times);
    Click("imgSkill", [] { OpenViewByDef("GoldenEquipSkill"); });
    Click("btnResolve", [] { OpenViewByDef("GoldenEquipResolve"); });
    // Reminders can change while the page is open, so this redraws the dot alone, without a full
    // FlushPanel.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(ShowDot));
  }
  std::string GetSuitView() const override { return "GoldenEquipSuit"; }
  Value GetRules() const override { return Join(GoldenEquipCC::GetCfg()["desc"], "\n\n"); }
  void FlushPanel() override {
    FoundMixPage::FlushPanel();
    ShowDot();
    // GetSuit gives a temporary, so the row is copied before it is gone. The skill suit must have
    // at least one shown row, as at(0) throws on an empty vector.
    const SuitRow row = GoldenEquipCC::Instance->GetSuit(GoldenEquipCC::Skill).GetShown().at(0);
    // The icon, the name and the description all follow IsDone: grey until the suit is complete,
    // coloured afterwards.
    N("imgSkill").SetImage(row.skill.icon).SetGrey(!row.IsDone());
    N("labSkillName")
        .SetText(
            L("GoldenEquip.Skill", {row.skill.name, row.skill.level, row.CountReached(), row.GetNeeded()}))
        .SetColor(row.IsDone() ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    N("richSkill").ParseRichText(row.skill.desc, 18, row.IsDone() ? COLOR3B::TU1 : COLOR3B::GRAY);
  }
  void ShowDot() {
    N("btnResolve").SetRemindFlag(RemindManager::Instance->GetRemindGroup("GoldenResolveBtn") > 0);
  }
};
VIEW("Samsara#GoldenMix", GoldenEquipMixPage);

// A piece with its soul stones.
struct SoulPieceCell : StuddedCell {
  // The row's data is the shared Piece that GoldenEquipInlayPage::FlushPanel puts into the list.
  // Data of another type leaves the cell as it was.
  void OnFlush() override {
    const auto piece = data.As<GoldenEquipCC::Piece>();
    if (!piece) return;
    const GoldenEquipCC& cc = *GoldenEquipCC::Instance;
    cell->SetData(piece->item);
    ItemData::SetItemColorName(int(piece->item->item_id), N("labName"));
    const auto holes = cc.GetSouls(*piece);
    // The loop is bounded by both lists, as the number of cells comes from the layout and the
    // number of holes from GetSouls.
    for (size_t i = 0; i < stones.size() && i < holes.size(); ++i) {
      stones[i]->SetData(holes[i].item_id ? Value(holes[i].item_id) : Value());
      // The lock stands only on a hole that is both closed and empty. Stones belong to the slot,
      // so one can remain in a hole that a lower piece no longer opens, and then the stone is
      // shown without a lock.
      stones[i]->SetLockIconVisible(!holes[i].is_open && !holes[i].item_id);
    }
    Node(view).SetRemindFlag(cc.HasWorse(*piece, cc.GetBestInBag()));
  }
};

// A hole of the chosen piece.
struct SoulCell : BaseRender {
  Own<ItemCell> cell;

  void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
  bool CanSelect() const override { return false; }
  void OnFlush() override {
    const auto soul = data.As<GoldenEquipCC::Soul>();
    if (!soul) return;
    // An empty hole passes an empty Value rather than the number 0, so that the cell is not asked
    // to show an item 0.
    cell->SetData(soul->item_id ? Value(soul->item_id) : Value());
    cell->SetLockIconVisible(!soul->is_open && !soul->item_id);
    // The stone is tested first, so a filled hole shows its name even when the piece no longer
    // opens it. Next comes the text for an open hole, and last, in red, the stage that a closed
    // one needs.
    N("richName")
        .ParseRichText(soul->item_id   ? ItemData::GetItemNameRich(soul->item_id)
                       : soul->is_open ? L("GoldenEquip.Hole")
                                       : WordColor(COLORSTR::RED, L("GoldenEquip.Closed", {soul->need})),
                       18);
    Node(view).SetRemindFlag(GoldenEquipCC::IsWorse(*soul, GoldenEquipCC::GetBestInBag()));
  }
};

// Lists the worn pieces and shows the holes of the chosen one. FlushPanel takes a fresh copy of
// the pieces; choosing a row only moves chosen_ and redraws that piece. A pressed hole opens the
// tip of its stone or the choice of one, and the bag's change after the server's answer brings the
// page back to FlushPanel.
class GoldenEquipInlayPage : public SubView {
  void InitSkin() override { config_tab = {{"golden_equip_skin", 2}}; }
  void LoadCallBack(int, int) override {
    // The index counts from 1, as chosen_ does.
    list_ = CreateListView("phList", "phCell", ClassOf<SoulPieceCell>(), [this](int index) {
      chosen_ = index;
      ShowPiece();
    });
    holes_ = CreateCellGroup<SoulCell>(GoldenEquipCC::SlotCount, "phHole", ON(OnClickHole));
    mine_ = CreateItemCell<ItemCell>("phMine");
    StagePlace(mine_->GetView()).Light({-45, -45, 90, 90});
    attr_ = CreateAttrView("phAttr");
    attr_->SetDefTitleText(L("GoldenEquip.NoSoul"));
    Click("btnMix", [] { OpenViewByDef("GoldenEquipMix"); });
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(ShowDot));
    OnBagChange(ON(FlushPanel));
  }
  // Starts at the first piece that can take a better stone, or at the first of all. If the second
  // of three pieces is the first such one, open - begin is 1 and chosen_ becomes 2.
  void ShowIndexCallBack(int) override {
    chosen_ = 1;
    const auto now = cc_->GetShowList();
    const int best = cc_->GetBestInBag();
    const auto open = std::ranges::find_if(now, [&](auto& piece) { return cc_->HasWorse(piece, best); });
    if (open != now.end()) chosen_ = int(open - now.begin()) + 1;
    // FlushPanel fills the list, so it must run before the list is scrolled to the chosen row.
    FlushPanel();
    if (!now.empty()) list_->SetSelectItemToTop(chosen_);
  }
  void FlushPanel() override {
    pieces_ = cc_->GetShowList();
    std::vector<Value> rows;
    // The sum starts from the attributes of the table, so that the panel has lines to show before
    // any stone is in. Without that entry it starts from an empty table.
    Value sum = GoldenEquipCC::GetCfg()["defaultProp"];
    if (!sum) sum = Value::NewTable();
    for (const GoldenEquipCC::Piece& piece : pieces_) {
      // Each row gets its own copy of the piece, so the cells do not depend on pieces_, which the
      // next flush replaces.
      rows.push_back(std::make_shared<GoldenEquipCC::Piece>(piece));
      for (const GoldenEquipCC::Soul& soul : cc_->GetSouls(piece))
        if (soul.item_id)
          sum = CommonDataManagerApi::AddAttr(sum, ItemData::GetItemConfig(soul.item_id)->staitcAttrs, 0);
    }
    list_->SetDataList(rows);
    if (!rows.empty()) list_->ChangeToIndex(chosen_);
    attr_->SetData(sum);
    N("labNone").SetVisible(rows.empty());
    // With no rows nothing is selected in the list, and it is this call that clears the piece and
    // hides its holes.
    ShowPiece();
    ShowDot();
  }
  void ShowPiece() {
    // chosen_ can point past the end once a piece has been taken off. Then the cell gets null, and
    // the empty list of souls hides every hole.
    const bool has = chosen_ >= 1 && size_t(chosen_) <= pieces_.size();
    mine_->SetData(has ? pieces_[size_t(chosen_) - 1].item : nullptr);
    const auto souls = has ? cc_->GetSouls(pieces_[size_t(chosen_) - 1]) : std::vector<GoldenEquipCC::Soul>();
    for (size_t i = 0; i < holes_.size(); ++i) {
      holes_[i]->SetVisible(i < souls.size());
      if (i < souls.size()) holes_[i]->SetData(std::make_shared<GoldenEquipCC::Soul>(souls[i]));
    }
  }
  void ShowDot() {
    N("btnMix").SetRemindFlag(RemindManager::Instance->GetRemindGroup("GoldenSoulMixBtn") > 0);
  }

  // Holes count from 1 while GetSouls counts from 0, hence the step down. With nothing worn
  // chosen_ is still 1, which is more than the size 0, so the press does nothing.
  void OnClickHole(int hole) {
    if (size_t(chosen_) > pieces_.size()) return;
    const GoldenEquipCC::Piece& piece = pieces_[size_t(chosen_) - 1];
    const GoldenEquipCC::Soul soul = cc_->GetSouls(piece)[size_t(hole) - 1];
    // Says where a stone is to go. GoldenEquipSoulChooseView::DoSend reads type, slot and hole
    // back by these names, so they must be changed in both places.
    const Value place{
        {"type", int(piece.type)}, {"slot", piece.slot}, {"hole", hole}, {"open", soul.is_open}};
    // The stone goes before the state of the hole: one left in a closed hole can still be opened.
    // Only an empty, closed hole gives the notice with the stage it needs.
    if (soul.item_id)
      TipApi::OpenWith(ItemData::CreateItemBaseVo(ItemData::GetItemConfig(soul.item_id)),
                       EquipTip::FROM_NORMAL, place);
    else if (soul.is_open)
      OpenFlushByDef("GoldenEquipChooseSoul", 0, "param", place);
    else
      ErrorRemind(L("GoldenEquip.Closed", {soul.need}));
  }

  GoldenEquipCC* cc_ = GoldenEquipCC::Instance;
  // The pieces as of the last FlushPanel, in the order of the list's rows.
  std::vector<GoldenEquipCC::Piece> pieces_;
  // Counts from 1; the piece is pieces_[chosen_ - 1].
  int chosen_ = 1;
  Own<ListView> list_;
  std::vector<Own<SoulCell>> holes_;
  Own<ItemCell> mine_;
  Own<AttrAlignView> attr_;
};
VIEW("Samsara#GoldenInlay", GoldenEquipInlayPage);

class GoldenEquipSoulChooseView : public ChooseEquipView {
  std::vector<ItemPtr> GetList(const Value&) const override {
    std::vector<ItemPtr> stones;
    for (const ItemPtr& item : *BagApi::GetItemDataList())
      if (ItemKinds::GetIsHolySoul(item->type)) stones.push_back(item);
    // The highest stage stands first, and stones of one stage keep the order they have in the bag.
    std::ranges::stable_sort(stones, std::greater(), &EquipLine::GetStage);
    return stones;
  }
  // The place comes from the window's param, as OnClickHole filled it; the stone is named by its
  // series.
  void DoSend(const ItemPtr& stone) override {
    GoldenEquipCC::Instance->SendInlay(GoldenEquipCC::SoulType(param["type"].Int()), int(param["slot"].Int()),
                                       int(param["hole"].Int()), stone->series);
  }
};
VIEW("GoldenEquipChooseSoul", GoldenEquipSoulChooseView);

// --- in the window of forging ---

struct GoldenEquipStrengthPage : StrengthPage {
  GoldenEquipStrengthPage()
      : StrengthPage({"GoldenStrengthSuit", 12, &GoldenEquipStrengthCC::GetStrengthenConsume}) {}
};
VIEW("Equipment#Strength#Golden", GoldenEquipStrengthPage);

class GoldenEquipStrengthSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return GoldenEquipStrengthCC::Instance->GetSuit().GetShown(2);
  }
};
VIEW("GoldenStrengthSuit", GoldenEquipStrengthSuitView);
