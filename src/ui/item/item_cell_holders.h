// Item cells with something around them: a name below, or a frame that holds a cell. A press on that cell counts for the frame, too.
#pragma once
#include "ui/item/base_cell.h"

class ItemCellName : public ItemCell {
 public:
  void Init() override;
  void OnFlush() override;
  void SetNameY(float y);
  void SetFontSize(float size) { labName.SetFontSize(size); }

 protected:
  virtual float GetLabWidth() const { return SIZE + 30; }
  Node labName;
};

// An entry of a list or grid whose layout has phItem, with room for the name below it.
struct ItemNameRender : BaseRender {
  void CreateChildCallBack() override { cell = CreateItemCell<ItemCellName>("phItem"); }
  void OnFlush() override { cell->SetData(data); }
  bool CanSelect() const override { return false; }

  Own<ItemCellName> cell;
};

// An entry of a list or grid. Its cell is created with the first item; rows with `empty_data` are empty.
class ItemCellWrap : public BaseRender {
 public:
  void Delete() override;
  void CreateChildCallBack() override;
  void OnFlush() override;
  Node CreateSelectEffect() override { return {}; }

  Own<ItemCell> cell;

 protected:
  virtual void CreateCell();
  virtual RenderClass GetCellRender() const { return ClassOf<ItemCell>(); }
  virtual Point GetXY() const { return {-ItemCell::SIZE / 2, -ItemCell::SIZE / 2}; }  // its lower left corner
};
