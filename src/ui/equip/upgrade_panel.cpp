/*
 * Rebuilds all entries of a line at each Flush, finds the selected one again among them, and shows
 * it on whatever nodes the page has. The selection is shared state: next_ holds the entries by
 * slot, slot_ and place_ say where the chosen one stands, and chosen_ keeps it alive across a
 * rebuild. Presses on an entry come in through Pick or PickEmpty, updates through Flush and
 * Choose, and both ways lead to Show. As a rebuild makes new objects, entries are the same only if
 * their pointers are. OnClickDo hands a copy of the chosen upgrade to UpgradeLine::Do, which sends
 * the request.
 */
#include "ui/equip/upgrade_panel.h"

#include <bit>

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/status.h"
#include "engine/text/utf8.h"
#include "engine/widgets/check_box.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/common/links.h"
#include "ui/equip/equip_line.h"
#include "ui/render_unit.h"
#include "ui/view_events.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/stage_place.h"

namespace {

// An entry of the menu, the list or the places.
std::shared_ptr<Upgrade> UpgradeOf(const Value& data) { return data["up"].As<Upgrade>(); }
// In the colour of its quality, or grey if the player doesn't have it yet.
void WriteName(const Node& label, const std::string& name, const ItemPtr& item) {
  label.SetText(name).SetColor(item ? UInt2C3b(ItemApi::GetItemConfig(item->item_id)->color)
                                    : COLOR3B::GRAY2);
}
// The row of an empty slot has no `up`, and so no dot.
bool HasDot(const Value& data) {
  const auto up = UpgradeOf(data);
  return up && up->HasDot();
}

// Serves phList as well as phUp1, phUp2..., and fills only those nodes that its template has. An
// empty slot comes as a row with just `name` and `slot`.
struct UpgradeCell : BaseRender {
  Own<BaseCell> cell;
  void CreateChildCallBack() override {
    if (!HasPh("phItem")) return;
    cell = CreateItemPicture<BaseCell>("phItem");
  }
  void OnFlush() override {
    const auto up = UpgradeOf(data);
    // An empty slot counts as an item that the player lacks, so its name gets grey. A level
    // without an item keeps the colour of the label.
    const bool is_item = !up || up->from || up->to;  // else a level without an item
    if (Has("labName"))
      is_item ? WriteName(N("labName"), data["name"].Str(), up ? up->from : nullptr)
              : void(N("labName").SetText(data["name"]));
    if (up && Has("imgIcon")) N("imgIcon").SetImage(up->icon);
    if (up && Has("labMost"))
      N("labMost")
          .SetText(L("Equip.CanMake", {up->GetMost()}))
          .SetColor(GlobalFunc::GetColor3B(up->GetMost() > 0));
    // Shows the worn piece, or else in grey the one that could be made. An empty slot has neither,
    // and isn't greyed.
    if (cell) {
      cell->SetSlot(data["name"].Str());
      cell->SetData(!up ? nullptr : up->from ? up->from : up->to);
      cell->MakeGray(up && !up->from);
    }
    Node(view).SetRemindFlag(HasDot(data));
  }
};

// A heading takes the dot of its entries, so a folded group shows it too.
struct UpgradeMenuCell : AccordionTxtRender {
  int GetRemind() override {
    if (IsChild()) return HasDot(data);
    for (const Value& entry : data["child"])
      if (HasDot(entry)) return 1;
    return 0;
  }
};

}  // namespace

// --- the panel ---

Own<BaseCell> UpgradePanel::MakeCell(const char* place) {
  return page_->HasPh(place) ? page_->CreateItemCell<BaseCell>(place) : nullptr;
}

// Only the first kind that the page has is made, in this order: menu, list, single cells. All
// three report presses to the same `pick`.
void UpgradePanel::MakeMenu() {
  auto pick = [this](const Value& data) {
    const Entry up = UpgradeOf(data);
    // Has to be found out before Pick, which replaces chosen_. FlyToMiddle comes last, as it reads
    // the slot and the piece that Pick has set.
    const bool is_new = up && up != chosen_;
    if (up != chosen_) count_ = 1;
    up ? Pick(up) : PickEmpty(int(data["slot"].Int()));
    if (is_new) FlyToMiddle();
  };
  if (page_->HasPh("phAccordion")) {
    menu_ = page_->CreateAccordion("phAccordion", ClassOf<UpgradeMenuCell>(),
                                   [pick](int, const Value& data) { pick(data); });
  } else if (page_->HasPh("phList")) {
    list_ = page_->CreateListView("phList", "phUpCell", ClassOf<UpgradeCell>(),
                                  [pick](int, const Value& data) { pick(data); });
  } else if (page_->HasPh("phUp1")) {
    // The cell of slot n is cells_[n - 1]; GetCell and the marking of the selected cell count on
    // that.
    for (int slot = 1; slot <= line_->GetConfig().count; ++slot) {
      cells_.push_back(page_->CreateCell<UpgradeCell>({"phUp", slot}, "phUpCell", slot));
      cells_.back()->AddClickEventListener([pick](int, const Value& data) { pick(data); });
    }
  }
}

void UpgradePanel::Init() {
  Feature::Init();
  MakeMenu();
  equip_ = MakeCell("phEquip");
  target_ = MakeCell("phTarget");
  if (target_) StagePlace(target_->GetView()).Light({-45, -45, 90, 90});
  if (page_->HasPh("phAttr")) attr_ = page_->CreateAttrView("phAttr");
  if (page_->HasPh("phCost")) cost_ = New<CostView>(page_, "phCost");
  page_->Click("btnDo", ON(OnClickDo));
  page_->N("btnDo").ClickWhileHeld(Tie(ON(GetRaised)));
  if (page_->Has("checkDiamond"))
    page_->Click("checkDiamond", [this] {
      // Flips the flag instead of reading the check box, which is why Begin sets both to false
      // together.
      buys_ = !buys_;
      Show();
    });
  if (page_->Has("richWay")) page_->Click("richWay", ON(OnClickWay));
  if (page_->Has("labCount")) {
    // A step may leave the range, such as from 1 to 0: ShowPrice puts it right before the number
    // is shown.
    for (auto [button, step] : {std::pair{"btnAdd", 1}, {"btnSub", -1}})
      page_->Click(
          button, [this, step] { count_ += step, Show(); }, {}, 0);
    page_->Click("labCount", ON(TypeCount));
  }
  Bind(ViewEventType::SHOW, [this](BaseView* view) {
    if (view == page_) Begin();
  });
  // What the role can pay, and so the dots and the button, can change without any message of the
  // line.
  OnBagChange(ON(Redraw));
  using enum OBJ_ATTR::Key;
  OnRoleAttr({ACTOR_COIN_L, ACTOR_BIND_COIN_L, ACTOR_GOLD, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, CREATURE_LEVEL,
              ACTOR_CIRCLE},
             ON(Redraw));
}

// Updates the whole page, which may show more about the upgrade.
void UpgradePanel::Redraw() {
  // The page can be a Panel that is no BaseView; then only the nodes of this panel are updated.
  if (auto* page = dynamic_cast<BaseView*>(page_))
    page->Redraw();
  else
    Flush();
}

// Leaves chosen_ as it is. With place_ at 0 the next Flush doesn't look for it again, and with
// slot_ at 0 Choose goes by FindFirst.
void UpgradePanel::Begin() {
  slot_ = place_ = empty_ = 0;
  // Makes the next ShowMenu scroll to the selected entry, once.
  begins_ = true;
  count_ = 1;
  buys_ = false;  // the player has to allow diamonds again each time
  if (page_->Has("checkDiamond")) page_->N("checkDiamond").As<XCheckBox>()->setSelected(false);
}

// Entries can come and go before the selected one, such as pieces to refine. A recipe that has raised its piece is gone, and its place
// has the next one.
static int FindAgain(const std::vector<std::shared_ptr<Upgrade>>& entries, const Upgrade& chosen, int place) {
  // The level is left out, as it changes with each upgrade of the same piece.
  const auto is_it = [&chosen](const auto& up) {
    return up->row == chosen.row && bool(up->from) == bool(chosen.from);
  };
  const auto found = std::ranges::find_if(entries, is_it);
  // The old place wins if it still matches, since several entries can have the same row. If row 1
  // of the rows 1, 2, 3 goes while row 2 is chosen, place 2 now has row 3, and the search returns
  // 1. Without a match the place is kept even if it is past the end; Choose then takes the best
  // one. `place` must be at least 1.
  const bool stays = place <= int(entries.size()) && is_it(entries[size_t(place) - 1]);
  return stays || found == entries.end() ? place : int(found - entries.begin()) + 1;
}

void UpgradePanel::Flush() {
  // One more than the slots, so that they can be used as indices from 1; next_[0] stays empty. The
  // old chosen upgrade survives this, as chosen_ holds it too.
  next_.assign(size_t(line_->GetConfig().count) + 1, {});
  for (int slot = 1; slot < int(next_.size()); ++slot)
    for (Upgrade& up : line_->GetNext(slot))
      next_[size_t(slot)].push_back(std::make_shared<Upgrade>(std::move(up)));
  if (chosen_ && place_ && slot_ < int(next_.size())) place_ = FindAgain(next_[size_t(slot_)], *chosen_, place_);
  // A pressed slot without an upgrade stays selected, and the page doesn't jump to another one.
  if (empty_ && next_[size_t(empty_)].empty())
    PickEmpty(empty_);
  else if (empty_)
    Choose(empty_);  // the slot has an upgrade now
  else
    Choose(slot_, place_);
  ShowMenu();
}

void UpgradePanel::SetLine(UpgradeLine* line) {
  // The same line again keeps the selection; another one starts as if the page had just opened.
  if (std::exchange(line_, line) != line) Begin();
  Flush();
}

// The first upgrade with a red dot, else the first one; 0: the slot has none.
int UpgradePanel::FindBest(int slot) const {
  const auto& entries = next_[size_t(slot)];
  for (int place = 1; place <= int(entries.size()); ++place)
    if (entries[size_t(place) - 1]->HasDot()) return place;
  return entries.empty() ? 0 : 1;
}

// Where the page opens: slot and place, or 0.
std::pair<int, int> UpgradePanel::FindFirst() const {
  // A copy, so that the last test, which takes any upgrade, doesn't get into the config. Each test
  // goes through all slots before the next one has its turn: by default a dot in slot 3 comes
  // before a worn piece without one in slot 1.
  auto tests = line_->GetConfig().opens_on;
  tests.push_back([](const Upgrade&) { return true; });
  for (const auto& test : tests)
    for (size_t slot = 1; slot < next_.size(); ++slot)
      for (size_t place = 0; place < next_[slot].size(); ++place)
        if (test(*next_[slot][place])) return {int(slot), int(place) + 1};
  return {};
}

// Needs a Flush before it: while next_ is empty, it selects nothing.
void UpgradePanel::Choose(int slot, int place) {
  empty_ = 0;
  // A slot that is out of range or empty gives way to the opening choice, and a place out of
  // range, such as the default 0, to the best one in the slot.
  if (slot <= 0 || slot >= int(next_.size()) || next_[size_t(slot)].empty())
    std::tie(slot, place) = FindFirst();
  if (!slot) return Pick(nullptr);
  const auto& entries = next_[size_t(slot)];
  if (place < 1 || place > int(entries.size())) place = FindBest(slot);
  const bool is_new = slot != slot_ || place != place_;
  slot_ = slot;
  place_ = place;
  Pick(entries[size_t(place) - 1]);
  // Pick marks the single cells, but a list or menu gets its selection from ShowMenu. If begins_
  // is already set, that is left to the ShowMenu at the end of Flush.
  if (!is_new || begins_) return;
  begins_ = true;  // scrolls to its entry
  ShowMenu();
}

void UpgradePanel::ChooseFor(int item_id) {
  auto takes = [item_id](const Entry& up) {
    return std::ranges::any_of(Cost(up->price).parts, [item_id](const Cost::Part& part) {
      return part.IsMaterial() && part.item["id"].Int() == item_id;
    });
  };
  // Several upgrades can need the same material, so a selection that fits isn't moved to the first
  // of them.
  if (chosen_ && takes(chosen_)) return;
  for (const auto& entries : next_)
    if (const auto up = std::ranges::find_if(entries, takes); up != entries.end()) {
      Pick(*up);
      return ShowMenu();
    }
}

std::string UpgradePanel::GetName(const Upgrade& up) const {
  return up.name.empty() ? line_->GetName(up.slot) : up.name;
}

// The first value identifies the row: the piece or place, as its name may tell the level, which each press raises.
Value UpgradePanel::RowOf(const Entry& up) const {
  const std::string name = GetName(*up);
  // Slot 2, row 5 and piece 1001 give "2/5/1001" at every level of the piece. A first piece, or an
  // upgrade without a name of its own, goes by its name.
  const bool is_known = !up->name.empty() && (up->from || !up->to);  // not what is yet to be made
  const int piece = up->from ? int(up->from->item_id) : 0;
  const Value id = is_known ? Format("%d/%d/%d", {up->slot, up->row, piece}) : name;
  return {{"id", id}, {"name", name}, {"up", up}};
}

void UpgradePanel::ShowTree() {
  Value groups = Value::NewTable();
  bool has_spares = false;  // further first pieces, which ask a question, stand before the next level
  for (int slot = 1; slot < int(next_.size()); ++slot) {
    Value entries = Value::NewTable();
    for (const Entry& up : next_[size_t(slot)]) {
      entries.Push(RowOf(up));
      has_spares |= !up->question.empty();
    }
    if (entries.Empty()) continue;
    groups.Push({{"name", line_->GetName(slot)}, {"child", entries}});
    // Empty slots get no heading, so this counts headings instead of slots: if slot 1 is empty,
    // slot 2 has index 1.
    if (slot == slot_) menu_->def_tree_index = int(groups.Count());
  }
  menu_->def_child_index = place_;
  if (!begins_ && !menu_->GetExpandIndex()) menu_->def_tree_index = 0;  // the player has folded it
  menu_->SetSelectType(has_spares ? AccordionSelect::Last : AccordionSelect::First);
  XScrollView& view = *menu_->GetView();
  const bool stays = menu_->GetExpandIndex() == menu_->def_tree_index;
  // The view counts from the bottom, so the distance from the top is kept: height 1000 at -400
  // gives 600, and when the height has grown to 1100, the position becomes -500. Must be read
  // before SetData changes the height.
  const float top = view.getInnerSize().height + view.getInnerPosition().y;
  menu_->SetData(groups);
  if (std::exchange(begins_, false))
    menu_->SetItemToTop(place_ > 1 ? place_ : 0);  // the first entry below its heading
  else if (stays)
    view.setInnerPosition({0, top - view.getInnerSize().height});  // keeps the scroll position
}

void UpgradePanel::ShowMenu() {
  if (menu_) return ShowTree();
  std::vector<Value> rows;
  // Each slot has one row, even an empty one, so that row n is slot n. The selected slot shows the
  // chosen entry, the others their first.
  for (int slot = 1; slot < int(next_.size()); ++slot)
    rows.push_back(next_[size_t(slot)].empty()
                       ? Value{{"name", line_->GetName(slot)}, {"slot", slot}}
                       : RowOf(next_[size_t(slot)][slot == slot_ ? size_t(place_) - 1 : 0]));
  const int shown = empty_ ? empty_ : slot_;
  if (list_) {
    // Tables may have rows for the other sex.
    while (!rows.empty() && !rows.back()["up"] && rows.back()["name"].Str().empty()) rows.pop_back();
    // Rows were dropped from the end only, so `shown` still is the right row.
    list_->SetDataList(rows);
    list_->ChangeToIndex(shown);
    if (std::exchange(begins_, false)) {
      // With cells of 80 in a list of 400, entry 5 leaves the list at its top, and entry 6 is
      // scrolled to.
      const bool fits = float(shown) * page_->Ph("phUpCell").h <= page_->Ph("phList").h;
      list_->SetSelectItemToTop(fits ? 1 : shown);
    }
  }
  // Takes one row for each cell made in Init, which is why another line must not have fewer slots.
  for (size_t i = 0; i < cells_.size(); ++i) {
    cells_[i]->SetData(rows[i]);
    cells_[i]->SetSelect(int(i) + 1 == shown);
  }
}

// The selected piece flies from its entry to phEquip.
void UpgradePanel::FlyToMiddle() const {
  constexpr float kSeconds = 0.3f;
  // With a menu there are no cells either, so this is null and nothing flies.
  const BaseRender* pressed = list_                         ? list_->GetSelectItem()
                              : slot_ <= int(cells_.size()) ? cells_[size_t(slot_) - 1].get()
                                                            : nullptr;
  const auto* entry = dynamic_cast<const UpgradeCell*>(pressed);
  if (!equip_ || !chosen_->from || !entry || !entry->cell) return;
  const Point middle{ItemCell::SIZE / 2, ItemCell::SIZE / 2};
  const Point start = entry->cell->GetView()->convertToWorldSpace(middle);
  auto flying = std::make_shared<Own<ItemCell>>(::New<ItemCell>());  // lives as long as its flight
  (*flying)->SetData(chosen_->from);
  // Show has already put the piece here. It stays invisible until the flying one lands, or it
  // would be seen twice.
  const Node shown = Node(equip_->GetView()).SetOpacity(0);
  RenderUnit::flyToTarget(
      {{.x = start.x,
        .y = start.y,
        .time = kSeconds,
        .item = (*flying)->GetView(),
        .callBack = RenderUnit::Instance->Tie([flying, shown] { shown.SetOpacity(255); })}},
      RenderUnit::Fly_Target_Custome, nullptr, equip_->GetView()->convertToWorldSpace(middle));
}

void UpgradePanel::PickEmpty(int slot) {
  // Set before Pick, which clears it only for a real entry.
  empty_ = slot;
  slot_ = place_ = 0;
  for (size_t i = 0; i < cells_.size(); ++i) cells_[i]->SetSelect(int(i) + 1 == slot);
  Pick(nullptr);
}

void UpgradePanel::Pick(const Entry& entry) {
  // Null goes on even if nothing was chosen before: a line without upgrades still has to hide its
  // panels and clear its labels.
  if (entry == chosen_ && entry) return;
  chosen_ = entry;
  if (entry) {
    empty_ = 0;
    // The line must give each upgrade the slot that it was asked for, as the entry is looked up
    // there by its pointer.
    slot_ = entry->slot;
    const auto& entries = next_[size_t(slot_)];
    place_ = int(std::find(entries.begin(), entries.end(), entry) - entries.begin()) + 1;
    for (size_t i = 0; i < cells_.size(); ++i) cells_[i]->SetSelect(int(i) + 1 == slot_);
  }
  Show();
}

void UpgradePanel::Show() {
  const bool top = chosen_ && chosen_->IsTop();
  for (auto [panel, shows] : {std::pair{"panelUp", bool(chosen_)},
                              {"panelOpt", chosen_ && !top},
                              {"panelMax", top},
                              {"labNone", !chosen_}})
    if (page_->Has(panel)) page_->N(panel).SetVisible(shows);
  const std::string lack = chosen_ ? chosen_->lack : "";
  // If the page has labTop, that one tells the reason at the top level, and it isn't shown twice.
  if (page_->Has("labLack")) page_->N("labLack").SetText(top && page_->Has("labTop") ? "" : lack);
  if (page_->Has("richLack")) page_->N("richLack").ParseRichText(lack, 20, COLOR3B::RED);
  if (page_->Has("labTop")) page_->N("labTop").SetText(lack.empty() ? L("Common.AlreadyTopLv") : lack);
  const bool can = chosen_ && chosen_->CanDo();
  // Stays enabled if the price can't be paid, as UpgradeLine::Do then tells what is missing.
  page_->N("btnDo").SetEnabled(chosen_ && !top).SetRemindFlag(can);
  if (!chosen_) {  // pages without a panelUp stay visible
    if (equip_) equip_->SetSlot("");
    for (const auto* cell : {&equip_, &target_})
      if (*cell) (*cell)->SetData(Value());
    for (const char* label : {"labEquip", "labTarget"})
      if (page_->Has(label)) page_->N(label).SetText("");
    if (attr_) attr_->SetData(Value());
    return;
  }
  ShowPieces();
  ShowPrice();
  // Runs at each Show with a selection, so also after a change of the count or of the check box.
  // As it comes last, the page can overwrite what was set above.
  if (on_choose_) on_choose_(*chosen_);
}

void UpgradePanel::ShowPieces() {
  auto show = [this](const Own<BaseCell>& cell, const char* label, const ItemPtr& item) {
    if (cell) cell->SetData(item);
    if (page_->Has(label))
      WriteName(page_->N(label), item ? ItemApi::GetItemShowName(item, nullptr) : "", item);
  };
  show(equip_, "labEquip", chosen_->from ? chosen_->from : chosen_->to);
  if (equip_) {
    equip_->MakeGray(!chosen_->from);
    equip_->SetSlot(chosen_->from || chosen_->to ? "" : GetName(*chosen_));
  }
  // Replaces the name that `show` has just written, so it must come after it.
  if (!chosen_->from && page_->Has("labEquip")) {
    const bool has_one = chosen_->to && BagApi::GetItemNumInBagById(int(chosen_->to->item_id)) > 0;
    WriteName(page_->N("labEquip"), L(has_one ? "Equip.InBag" : "Equip.NotYet"), nullptr);
  }
  show(target_, "labTarget", chosen_->to);
  // A worn piece at the top level without further attributes has nothing to be compared with.
  if (equip_ && target_) ShowPair(!chosen_->IsTop() || !chosen_->from || chosen_->next_attrs);
  if (attr_) attr_->SetData(chosen_->attrs, chosen_->next_attrs);
}

// Who has allowed diamonds wants to go on while the price rises step by step, but not pay twice what he has read.
static int GetScale(int64_t diamonds) { return std::bit_width(uint64_t(diamonds)); }

void UpgradePanel::ShowPrice() {
  const bool top = chosen_->IsTop();
  if (page_->Has("labCount")) {
    // The upper limit is at least 1, as clamp needs a valid range even if the role can't pay once.
    // The result is stored, so OnClickDo sends the number that is shown.
    count_ = std::clamp(count_, 1, std::max(1, chosen_->GetMost()));
    page_->N("labCount").SetText(count_);
  }
  const Cost price(count_ > 1 && !top ? chosen_->Times(count_).price : chosen_->price);
  if (cost_) cost_->SetData(price);
  // Diamonds replace materials, but not a missing condition.
  const bool sells = chosen_->diamonds > 0 && chosen_->lack.empty();
  if (page_->Has("checkDiamond")) page_->N("checkDiamond").SetVisible(sells && !top);
  if (page_->Has("richDiamond")) {
    const int64_t diamonds = price.GetDiamonds(chosen_->diamonds).value_or(0);
    // Changes with the number of binary digits: 64 to 127 diamonds all give 7, and 128 gives 8.
    // Without leave to buy it is 0.
    page_->N("btnDo").SetMeaning(buys_ ? GetScale(diamonds) : 0);
    const auto color = GlobalFunc::GetColorStr(diamonds <= RoleApi::GetAllDiamond());
    page_->N("richDiamond")
        .SetVisible(sells && !top)
        .ParseRichText(diamonds ? L("Equip.BuyMissing", {color, diamonds}) : L("Equip.BuysMissing"), 18);
  }
}

// At the top level only one piece is visible: with an arrow the worn one, in the middle, else the target.
void UpgradePanel::ShowPair(bool leads) {
  const bool has_arrow = page_->Has("imgArrow"),
             has_names = page_->Has("labEquip") && page_->Has("labTarget");
  // With an arrow but no target there is nothing to point at.
  leads &= !has_arrow || chosen_->to;
  (has_arrow ? target_ : equip_)->SetVisible(leads);
  if (has_names) page_->N(has_arrow ? "labTarget" : "labEquip").SetVisible(leads);
  if (!has_arrow) return;
  page_->N("imgArrow").SetVisible(leads);
  const Placeholder &from = page_->Ph("phEquip"), &to = page_->Ph("phTarget");
  // With phEquip at 100 and phTarget at 300, a single piece moves by 100 to 200, the middle. It
  // starts from the placeholders, so repeated calls don't add up.
  const float apart = to.x - from.x, aside = leads ? 0 : apart / 2;
  equip_->SetPosition(from.x + aside, from.y);
  if (!has_names) return;
  // labTarget never moves, so labEquip is placed from it: at 300 it gives 300 - 200 + 100 = 200
  // for a single piece, and 100 for a pair.
  const Point at = page_->N("labTarget").GetPosition();
  page_->N("labEquip").SetPosition(at.x - apart + aside, at.y);
}

void UpgradePanel::TypeCount() {
  if (!chosen_) return;
  if (!keypad_) keypad_ = New<NumKeypad>();
  // The keypad can stay open while materials are spent; ShowPrice then limits the number again.
  keypad_->Ask(count_, std::max(1, chosen_->GetMost()), [this](int64_t count) {
    count_ = int(count);
    Show();
  });
}

static bool IsFirst(const Upgrade& up) { return up.to && !up.from; }

// 0 for a first piece, as that isn't an upgrade, and for one that needs diamonds which the player hasn't allowed. If he has, their number:
// he hasn't read yet what the next level costs.
int UpgradePanel::GetRaised() const {
  constexpr int kMostPlaces = 1000;
  if (!chosen_ || !line_->GetConfig().raises || IsFirst(*chosen_)) return 0;
  // Slot 3 and place 2 give 3002. It is unique as long as a slot has fewer than 1000 upgrades.
  const int raised = slot_ * kMostPlaces + place_;
  if (chosen_->CanDo()) return raised;
  if (!buys_ || !chosen_->diamonds || !chosen_->lack.empty()) return 0;
  const auto lacks = Cost(chosen_->price).GetDiamonds(chosen_->diamonds);
  // Negative, so that it can't be taken for one of the ids above: 120 missing diamonds give -120.
  // Too few diamonds give 0.
  return lacks && *lacks <= RoleApi::GetAllDiamond() ? -int(*lacks) : 0;
}

void UpgradePanel::OnClickDo() {
  if (!chosen_) return;
  // The role may have the first piece by now, though the page doesn't show it yet: the same request would raise it.
  const std::vector<Upgrade> now = line_->GetNext(slot_);
  if (IsFirst(*chosen_) && size_t(place_) <= now.size() && !IsFirst(now[size_t(place_) - 1])) return;
  // The box may still be ticked from another upgrade, while this one isn't for sale.
  const bool buys = buys_ && chosen_->diamonds > 0;
  // Copies the upgrade, as a Flush can replace chosen_ while the question is open.
  auto go = [this, up = count_ > 1 ? chosen_->Times(count_) : *chosen_, buys] { line_->Do(up, buys); };
  if (chosen_->question.empty() || !chosen_->CanDo()) return go();
  ShowCommon(alert_, chosen_->question, go);
}

void UpgradePanel::OnClickWay() {
  if (!chosen_) return;
  if (chosen_->way) return chosen_->ShowWays(page_->N("richWay"));
  std::vector<Cost::Part> parts = Cost(chosen_->price).parts;
  // Stable, so the order of the price is kept within both groups: of A, b, C, d with b and d
  // missing, it makes b, d, A, C. The first part with an item id is opened, even if nothing is
  // missing.
  std::ranges::stable_partition(parts, std::not_fn(&Cost::Part::IsEnough));  // missing ones first
  for (const Cost::Part& part : parts)
    if (const int id = part.IsMaterial() ? int(part.item["id"].Int())
                                         : ItemApi::GetVirtualItemId(int(part.item["type"].Int())))
      return TipApi::OpenWayTipById(id);
}

// --- pages and windows ---

void CompoundSubPage::Init() {
  SubView::Init();
  line = UpgradeLine::Find(view_def->GetKeys());
}
void CompoundSubPage::LoadCallBack(int, int) {
  line = UpgradeLine::OfView(view_def->GetKeys());
  ups = New<UpgradePanel>(this, line, [this](const Upgrade& up) { OnChoose(up); });
}

void CompoundSubPage::OnFlush(const Value& t, int) {
  // A piece that its line sent flying (EquipLine::Fly) lands in its place, and is worn if it still is the better one.
  if (const ItemPtr item = t["fly"]["vo"].As<ItemDataWrapper>()) {
    // GetCell doesn't check its index, so `fly` is only for pages with phUp1, phUp2..., and its
    // slot must be one of them.
    EquipLine* pieces = EquipLine::Of(item);
    const int slot = int(t["fly"]["slot"].Int());
    FlyItem(item, ups->GetCell(slot), pieces->Tie([pieces, item, slot] {
      if (pieces->Better(item) == slot) pieces->Wear(slot, item->series);
    }));
  }
  FlushPanel();
  // After FlushPanel, because it searches the entries that Flush has just built.
  if (const Value material = t["select"]["id"]) ups->ChooseFor(int(material.Int()));
}

void CommonUpView::LoadCallBack(int, int) {
  line = UpgradeLine::OfView(view_def->GetKeys());
  ups = New<UpgradePanel>(this, line, [this](const Upgrade& up) { OnChoose(up); });
}

void CommonUpView::OnFlush(const Value& t, int) {
  // Keeps `line` and the pointer in the panel the same. Without a `page` the present line stays.
  if (const std::string page = t["param"]["page"].Str(); !page.empty())
    ups->SetLine(line = UpgradeLine::OfView(page));
  FlushPanel();
}
