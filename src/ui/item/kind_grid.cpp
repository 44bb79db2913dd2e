/*
 * Joins a tab bar and a scrolling grid: a tab change fetches that kind's items anew and scrolls to
 * the top.
 */
#include "ui/item/kind_grid.h"

#include "core/language.h"
#include "ui/res_path.h"

KindGrid::KindGrid(Panel* page, Config config) : config_(std::move(config)) {
  const Placeholder& at = page->Ph(config_.tabs);
  tabs_->SetTabbtnInterV(2);
  tabs_->SetTabbtnInterH(2);
  // The bar starts at the place's left edge, at its upper end if vertical, otherwise at its lower
  // one.
  tabs_->CreateWithNameList(
      at.parent, at.x - at.w / 2, at.y + (config_.vertical ? at.h / 2 : -at.h / 2),
      [this](int) { Flush(true); }, Tabbar::NamesOf(Language("Bag")["BagTypeList"]), config_.vertical,
      ResPath::GetCommonBtn(config_.vertical ? "ty_nav2" : "ty_nav5"), 20);
  grid_ = page->CreateGridScroll(config_.grid, {}, config_.cell, config_.columns, 90);
}

void KindGrid::Show(int kind) {
  tabs_->ChangeToIndex(kind + 1);
  Flush(true);
}

void KindGrid::Flush(bool to_top) {
  // Tabs count from 1, kinds from 0, so the first tab asks for all.
  Value rows = Value::ListOf(config_.items(tabs_->GetCurSelectIndex() - 1));
  for (int free = config_.free(); free > 0; --free) rows.Push({{"empty_data", true}});
  grid_->SetDataList(rows);
  if (to_top) grid_->JumpToTop();
}
