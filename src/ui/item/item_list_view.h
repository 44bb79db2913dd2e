// A row of item cells: awards, costs, materials. Windows make it at a place of their layout:
//
//   awards = CreateItemRow("phAward");  // CreateItemListView begins at the left
//   awards->SetData(row["awards"]);
#pragma once
#include "ui/item/item_cell.h"

class ItemListView : public Object {
 public:
  XLayout* Create(float x, float y, float width, float height, RenderClass cell_class = ClassOf<ItemCell>());
  XLayout* GetView() const { return list_view_; }
  void Delete() override;

  // One cell for each entry, in any form that ItemApi::ToItem knows.
  void SetData(const Value& list);
  void SetDataList(const Value& list) { SetData(list); }
  const Value& GetData() const { return data_list_; }
  const std::vector<Own<ItemCell>>& GetAllItems() const { return items_; }  // the surplus ones are hidden
  void SetVisible(bool visible) { list_view_->setVisible(visible); }

  // --- how they stand ---
  void SetItemsInterval(float interval);       // from the left, with this gap
  void SetCenter(bool center, float gap = 0);  // in the middle; without a gap spread over the whole width
  void KeepInside() { keeps_inside_ = true; }  // a centred row, too, if it is too long for its place
  void SetItemsScale(float scale) { cellScale_ = scale; }  // only of new cells, so it is set before the data

 private:
  void CreateItems(size_t count);
  void Arrange();
  void ArrangeLines();

  Ref<XLayout> list_view_;
  std::vector<Own<ItemCell>> items_;
  Value data_list_;
  RenderClass cellClass_ = nullptr;
  float interval_ = 10, center_interval_ = 0, cellScale_ = 1;
  bool is_auto_center_ = false, keeps_inside_ = false;
};
