#include "ui/equip/piece_rows.h"

#include "game/bag/api.h"
#include "ui/item/base_cell.h"

namespace {

struct PieceRowCell : BaseRender {
  Own<BaseCell> cell;
  void CreateChildCallBack() override {
    cell = CreateItemCell<BaseCell>("phItem");
    Click("btnDo", [this] {
      if (const auto row = data.As<PieceRow>()) row->act();
    });
  }
  void OnFlush() override {
    const auto row = data.As<PieceRow>();
    if (!row) return;
    cell->SetData(row->item);
    cell->SetUpFlagIconVisible(row->is_better);
    const ItemCfgPtr cfg = ItemApi::GetItemConfig(row->item->item_id);
    N("labName").SetText(ItemApi::GetItemShowName(row->item, cfg)).SetColor(UInt2C3b(cfg->color));
    N("richDesc").ParseRichText(row->desc);
    N("btnDo").SetVisible(bool(row->act)).SetRemindFlag(row->reminds);
    if (Has("imgRecommend")) N("imgRecommend").SetVisible(row->is_recommended);
  }
  bool CanSelect() const override { return false; }
};

}  // namespace

void PieceRows::Init() {
  Feature::Init();
  list_ = page_->CreateListView("phList", "phCell", ClassOf<PieceRowCell>());
}

void PieceRows::SetRows(std::vector<PieceRow> rows) {
  page_->N("labNone").SetVisible(rows.empty());
  std::vector<Value> data;
  for (PieceRow& row : rows) data.push_back(std::make_shared<PieceRow>(std::move(row)));
  list_->SetDataList(data);
}

void PieceRows::ShowWayTo(BaseView* window, const std::string& view) {
  window->N("btnDo").SetVisible(!view.empty() && ViewClass::Has(ViewKey(view)->mod_path));
  window->Click("btnDo", [window, view] {
    OpenViewByDef(view);
    window->CloseHelper();
  });
}
