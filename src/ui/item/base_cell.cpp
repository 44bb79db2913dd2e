/*
 * Adds hints to an item cell, shown while ShowsHints is true, and tells single clicks from double
 * ones. With double clicks on, the first click only starts a timer. A second one within 0.25 s
 * cancels it and counts as double; otherwise the timer carries out the single click.
 */
#include "ui/item/base_cell.h"

#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "ui/xui.h"

static constexpr float kMiddle = ItemCell::SIZE / 2;
static constexpr int kHintZ = 1;

// --- what an empty cell shows ---

void BaseCell::SetBgTa(const std::string& path) {
  if (path.empty()) return bg_ta_.Remove();
  if (!bg_ta_) bg_ta_ = CreateImage(path, kMiddle, kMiddle, kHintZ);
  bg_ta_.SetImage(path);
  FlushHints();
}

void BaseCell::SetSlot(const std::string& look, const std::string& name) {
  constexpr float kNameY = 13;
  SetCellBg(look.empty() ? ResPath::GetCommonLevel("cell_quality_0") : "res/xui/slot/" + look + ".png");
  item_desc_.Remove();
  if (name.empty()) return;
  item_desc_ = Node(view).Add(
      XUI::CreateText(kMiddle, kNameY, SIZE - 10, SIZE, HA_CENTER, name, 18, COLOR3B::OLIVE, VA_CENTER),
      kHintZ);
  FlushHints();
}

void BaseCell::FlushHints() {
  for (Node hint : {bg_ta_, item_desc_}) hint.SetVisible(ShowsHints());
}

static bool IsSame(const ItemPtr& a, const ItemPtr& b) {
  // Two empty cells count as the same, an empty and a filled one don't.
  return a && b ? a->series == b->series && a->item_id == b->item_id : a == b;
}

void BaseCell::OnFlush() {
  // Read before the base class flushes, which may bring another item.
  const ItemPtr before = GetItem();
  ItemCell::OnFlush();
  if (!IsSame(before, GetItem())) CancelQuest(clickTimer_);  // the click was for the old item
  FlushHints();
}

// --- clicks ---

void BaseCell::OnClick() {
  constexpr double kWait = 0.25;
  if (!doubleClick_) return DoSingleClick();
  if (!clickTimer_) {
    clickTimer_ = AddDelayTimer(
        [this] {
          Engine::Get<Presses>().OnInput();  // windows that the late click opens can be pressed at once
          // Cleared before the click is carried out, so that a click during it starts a new wait
          // and isn't taken for the second.
          clickTimer_ = 0;
          DoSingleClick();
        },
        kWait);
    return;
  }
  CancelQuest(clickTimer_);
  DoDoubleClick();
}
