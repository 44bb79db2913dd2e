#include "ui/equip/choose_equip_view.h"

#include "ui/item/item_cell_holders.h"

namespace {

// Marks what is better than what is worn.
struct ChooseCell : ItemCellWrap {
  void OnFlush() override {
    ItemCellWrap::OnFlush();
    const ItemPtr item = data.As<ItemDataWrapper>();
    if (!item) return;
    EquipLine* line = EquipLine::Of(item);
    cell->SetIsShowTips(false);
    cell->SetUpFlagIconVisible(line && line->Better(item));
  }
};

}  // namespace

void ChooseEquipView::Init() {
  is_modal = is_any_click_close = true;
  BaseView::Init();
  line = EquipLine::OfView(view_def->GetKeys());
}

RenderClass ChooseEquipView::GetRender() const { return ClassOf<ChooseCell>(); }

void ChooseEquipView::LoadCallBack(int, int) {
  grid = CreateGridScroll("phGrid", {}, GetRender(), 6, 90,
                          [this](int, const Value& item) { OnClickCell(item); });
  grid->SetMinCount(24);
}

void ChooseEquipView::OnFlush(const Value& t, int) {
  if (!t["param"]) return;
  param = t["param"];
  if (param["page"]) line = EquipLine::OfView(param["page"].Str());
  grid->SetDataList(GetList(param));
  grid->JumpToTop();
}

std::vector<ItemPtr> ChooseEquipView::GetList(const Value& param) const {
  return line ? line->GetFitting(int(param["slot"].Int())) : std::vector<ItemPtr>();
}

void ChooseEquipView::DoSend(const ItemPtr& item) {
  if (line) line->Wear(int(param["slot"].Int()), item->series);
}

void ChooseEquipView::OnClickCell(const Value& data) {
  const ItemPtr item = data.As<ItemDataWrapper>();
  if (!item) return;
  DoSend(item);
  CloseHelper();
}

void ChooseEquipView::CloseCallBack() {
  if (grid) grid->SetDataList(Value::NewTable());
}
