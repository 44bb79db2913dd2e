/*
 * Shows the slots of equipment lines as cells and keeps them in step with the bag and the role.
 * LinePage finds its line and creates an EquipView, which spreads the slots over the cells; each
 * cell reads lock, worn piece and red dot from its EquipLine on every flush and passes presses
 * back to it. A flying piece is worn only when its flight has ended.
 */
#include "ui/equip/equip_view.h"

#include "core/process.h"
#include "game/equip/api.h"
#include "ui/render_unit.h"
#include "ui/view_events.h"
#include "ui/widget/cell_group.h"

void EquipSlotCell::CreateChildCallBack() {
  cell_ = CreateItemCell<BaseCell>("phItem");
  cell_->SetIsShowTips(false);
  cell_->SetEventEnabled(false);  // the slot itself is pressed
}

void EquipSlotCell::OnFlush() {
  const ItemPtr worn = line->GetWorn(slot), first = worn ? nullptr : line->GetFirst(slot);
  // In slots methods show their level, more kinds are animated, and no piece has the sign of its profession.
  cell_->SetItemTipFrom(line->GetConfig().wear ? EquipTip::FROM_METHOD_PAGE : line->GetConfig().whose);
  cell_->SetData(worn ? worn : first);
  // Also called with false, so that the cell loses its grey once a real piece replaces the
  // example.
  if (line->GetConfig().first) cell_->MakeGray(bool(first));
  const auto lock = line->GetLock(slot);
  const auto& config = line->GetConfig();
  const bool has_dots = config.wear && !(config.no_dots_abroad && IS_ON_CROSSSERVER);
  const bool fits = !lock && has_dots && line->HasDot(slot);
  const std::string name = lock ? lock->text : worn ? "" : line->GetName(slot);
  if (Has("labName")) N("labName").SetText(name);
  // The name appears once: in the label if the layout has one, otherwise in the cell.
  cell_->SetSlot(line->GetLook(slot), Has("labName") ? "" : name);
  cell_->SetBgTa(!lock && !worn && config.wear && line->HasPlus() ? ResPath::GetCommon1("js_add") : "");
  Node(view).SetRemindFlag(lock ? lock->can_open : fits);
  const bool is_pair = worn && config.glows && config.glows(worn);
  Node(cell_->GetView()).AddRemindEffect(worn && (is_pair || config.shines), {.id = config.shines ? 80 : 69});
  // One number stands for the state of the slot: -1 locked, 0 empty, otherwise the item id of the
  // worn piece.
  FlashIfNew(lock ? -1 : worn ? int64_t(worn->item_id) : 0);
}

// Plays an effect if the slot has a new piece, or has been unlocked.
void EquipSlotCell::FlashIfNew(int64_t holds) {
  // Nothing plays while seen_ is empty, so the first flush only records the state. After that, 0
  // to 501 (worn), 501 to 502 (replaced) and -1 to 0 (unlocked) play the effect, but 501 to 0
  // (taken off) doesn't.
  const auto before = std::exchange(seen_, holds);
  const Size size = view->getContentSize();
  if (before && *before != holds && (holds > 0 || *before < 0) && line->GetConfig().wear)
    PlayEffectOnceNew(42, Point{size.width / 2, size.height / 2}, view);
}

void EquipSlotCell::OnClick() {
  BaseRender::OnClick();
  line->Press(slot);
}

std::vector<EquipView::Slot> EquipView::SlotsOf(EquipLine* line, const std::vector<int>& slots) {
  std::vector<Slot> list;
  for (int slot : slots) list.push_back({line, slot});
  return list;
}

void EquipView::Init() {
  Feature::Init();
  cells_ = page_->CreateCellGroup<EquipSlotCell>(int(slots_.size()), "phCell");
  for (auto& cell : cells_) cell->AddClickEventListener([] {});
  SetSlots(slots_);
  // What changed while the page was hidden isn't news, so the cells forget what they had seen and
  // the next flush plays no effect.
  Bind(ViewEventType::SHOW, [this](BaseView* shown) {
    if (shown != page_) return;
    for (auto& cell : cells_) cell->Forget();
  });
  OnBagChange(ON(Flush));
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(Flush));  // more can be worn
}

// The list needs at least as many entries as there are cells. Only a cell that gets another slot
// forgets its state; otherwise the other slot's piece would flash as new. The cells aren't redrawn
// here, so call Flush afterwards.
void EquipView::SetSlots(const std::vector<Slot>& slots) {
  for (size_t i = 0; i < cells_.size(); ++i) {
    const auto [line, slot] = slots[i];
    if (cells_[i]->line == line && cells_[i]->slot == slot) continue;
    cells_[i]->line = line;
    cells_[i]->slot = slot;
    cells_[i]->Forget();
  }
}

void EquipView::Flush() {
  for (auto& cell : cells_) cell->Flush();
}

EquipSlotCell* EquipView::GetCell(const EquipLine* line, int slot) const {
  for (auto& cell : cells_)
    if (cell->line == line && cell->slot == slot) return cell;
  return nullptr;
}

void EquipView::Fly(const Value& flying) {
  const ItemPtr item = flying["vo"].As<ItemDataWrapper>();
  EquipLine* line = EquipLine::Of(item);
  const int slot = int(flying["slot"].Int());
  if (!line) return;
  EquipSlotCell* cell = GetCell(line, slot);
  // Falls back to the first cell of the same line, just as the place where the flight ends; the
  // request still names the original slot.
  for (const auto& other : cells_)  // the page may show only one slot of the line
    if (!cell && other->line == line) cell = other;
  if (!cell) return;
  // Without a flash, as the cell has its own once the piece is worn.
  RenderUnit::flyAndExplore(cell, item, line->Tie([page = Weak<EquipView>(this), line, item, slot] {
    if (page) page->FlashPartner(item);
    // Checked again on landing, because the worn piece may have changed during the flight. It
    // doesn't depend on the page, so the piece is worn even if that has been closed meanwhile.
    if (line->Better(item) == slot) line->Wear(slot, item->series);
  }));
}

// Plays an effect on the worn piece that forms a pair with the item.
void EquipView::FlashPartner(const ItemPtr& item) {
  // A partner of 0 means that the item has none, and then no cell flashes. The search covers the
  // cells of all lines on the page.
  const int partner = EquipApi::GetSuitPartner(item);
  for (const auto& cell : cells_) {
    const ItemPtr worn = partner ? cell->line->GetWorn(cell->slot) : nullptr;
    const Size size = cell->GetView()->getContentSize();
    if (worn && worn->item_id == partner)
      PlayEffectOnceNew(42, Point{size.width / 2, size.height / 2}, cell->GetView());
  }
}

// --- the page ---

void LinePage::Init() {
  SubView::Init();
  line = EquipLine::Find(view_def->GetKeys());
}

// Counts the placeholders from 1 up to the first gap: with phPos 1, 2 and 4 in the layout the
// slots are {1, 2}.
std::vector<int> LinePage::GetSlots() const {
  std::vector<int> slots;
  while (HasPh({"phPos", int(slots.size()) + 1})) slots.push_back(int(slots.size()) + 1);
  return slots;
}

void LinePage::LoadCallBack(int, int) {
  // Init leaves `line` null if no line names this page, and the code below relies on it.
  if (!line) throw ScriptError(view_def->GetKeys() + " is the page of no line");
  equip = New<EquipView>(this, GetPlaces());
  OnBagChange(ON(FlushPanel));  // other parts of the page may depend on the bag, too
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));
  if (Has("btnSuit"))
    Click("btnSuit", [this] {
      OpenFlushByDef(line->GetConfig().suit, 0, "param", {{"page", line->GetConfig().page}});
    });
}

void LinePage::OnFlush(const Value& t, int) {
  // The flight starts before the panel is refreshed, and a flush without "fly" just refreshes.
  if (t["fly"]) equip->Fly(t["fly"]);
  FlushPanel();
}
