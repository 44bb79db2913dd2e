#include "ui/item/base_cell.h"

#include "ui/xui.h"

static constexpr float kMiddle = ItemCell::SIZE / 2;
static constexpr int kHintZ = 1;

// --- what an empty cell shows ---

void BaseCell::SetSkinStyle(const CellSkin& style) {
  if (!style.bg.empty()) SetCellBg(style.bg);
  if (!style.bg_ta.empty()) SetBgTa(style.bg_ta);
  SetItemDesc(style.cell_desc, style);
}

void BaseCell::SetBgTa(const std::string& path) {
  if (path.empty()) return bg_ta.Remove();
  if (!bg_ta) bg_ta = CreateImage(path, kMiddle, kMiddle, kHintZ);
  bg_ta.SetImage(path);
  FlushHints();
}

void BaseCell::SetItemDesc(const std::string& text, const CellSkin& look) {
  item_desc.Remove();
  if (text.empty()) return;
  auto desc = XUI::CreateText(kMiddle, kMiddle, look.desc_w, SIZE, HA_CENTER, text, look.desc_size,
                              look.desc_color, VA_CENTER);
  if (look.desc_outline) desc->enableOutline(COLOR4B::BROWN);
  item_desc = Node(view).Add(desc, kHintZ);
  FlushHints();
}

void BaseCell::SetSlot(const std::string& look, const std::string& name) {
  constexpr float kNameY = 13;
  SetCellBg(look.empty() ? ResPath::GetCommonLevel("cell_quality_0") : "res/xui/slot/" + look + ".png");
  SetItemDesc(name, {.desc_size = 18});
  item_desc.SetPosition(kMiddle, kNameY);
}

void BaseCell::FlushHints() {
  for (Node hint : {bg_ta, item_desc}) hint.SetVisible(ShowsHints());
}

static bool IsSame(const ItemPtr& a, const ItemPtr& b) {
  return a && b ? a->series == b->series && a->item_id == b->item_id : a == b;
}

void BaseCell::OnFlush() {
  const ItemPtr before = GetItem();
  ItemCell::OnFlush();
  if (!IsSame(before, GetItem())) CancelQuest(clickTimer);  // the click was meant for another one
  FlushHints();
}

// --- clicks ---

void BaseCell::OnClick() {
  constexpr double kWait = 0.25;
  if (!doubleClick) return DoSingleClick();
  if (!clickTimer) {
    clickTimer = AddDelayTimer(
        [this] {
          clickTimer = 0;
          DoSingleClick();
        },
        kWait);
    return;
  }
  CancelQuest(clickTimer);
  DoDoubleClick();
}
