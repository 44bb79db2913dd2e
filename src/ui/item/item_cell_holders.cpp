/*
 * Puts something around a cell: a name below it that is redone with each drawing, or a frame that
 * creates its cell late and passes each row on to it.
 */
#include "ui/item/item_cell_holders.h"

#include "ui/xui.h"

static std::string GetFrame() { return ResPath::GetCommonLevel("cell_quality_0"); }

// --- with its name ---

void ItemCellName::Init() {
  ItemCell::Init();
  labName = Node(view).Add(XUI::CreateText(SIZE / 2, 0, 0, 0, HA_CENTER, "", 18), 10);
  labName.SetAnchorPoint(0.5f, 0);
  SetNameY(-30);
}

void ItemCellName::SetNameY(float y) { labName.SetPosition(SIZE / 2, y); }

void ItemCellName::OnFlush() {
  ItemCell::OnFlush();
  labName.SetText(GetItem() ? GetItemCfg()->name : "");
  if (!GetItem()) return;
  labName.SetColor(UInt2C3b(GetItemCfg()->color));
  // The text must be set before its width is measured. With the default 110, a name 220 wide gets
  // the scale 0.5, and one that fits keeps 1.
  labName.SetScale(std::min(1.f, GetLabWidth() / labName.GetContentSize().width));  // in one line
}

// --- in a frame ---

void ItemCellWrap::Delete() {
  cell = nullptr;
  BaseRender::Delete();
}

void ItemCellWrap::CreateChildCallBack() { Node(view).Add(XUI::CreateImageView(0, 0, GetFrame())); }

void ItemCellWrap::OnFlush() {
  const bool has_item = data && !data["empty_data"];
  if (has_item && !cell) CreateCell();
  // For an empty row an existing cell is cleared and kept for later.
  if (cell) cell->SetData(has_item ? data : Value());
}

void ItemCellWrap::CreateCell() {
  cell = ItemCell::OfClass(GetCellRender());
  cell->SetAnchorPoint(0, 0);
  cell->SetPosition(GetXY().x, GetXY().y);
  cell->SetClickCallBack([this] { OnClick(); });
  Node(view).Add(cell->GetView());
}
