#include "ui/item/kind_grid.h"

#include "core/language.h"
#include "core/process.h"
#include "ui/res_path.h"

KindGrid::KindGrid(Panel* page, Config config) : config_(std::move(config)) {
  const Placeholder& at = page->Ph(config_.tabs);
  tabs_->SetTabbtnInterV(2);
  tabs_->SetTabbtnInterH(2);
  tabs_->CreateWithNameList(
      at.parent, at.x - at.w / 2, at.y + (config_.vertical ? at.h / 2 : -at.h / 2),
      [this](int) { ShowSorted(); }, Tabbar::NamesOf(Language("Bag")["BagTypeList"]), config_.vertical,
      ResPath::GetCommonBtn(config_.vertical ? "ty_nav2" : "ty_nav5"), 20);
  grid_ = page->CreateGridScroll(config_.grid, {}, config_.cell, config_.columns, 90);
}

void KindGrid::Show(int kind) {
  tabs_->ChangeToIndex(kind + 1);
  ShowSorted();
}

void KindGrid::ShowSorted() {
  cells_.clear();
  Flush();
  grid_->JumpToTop();
}

void KindGrid::Sort() {
  constexpr double kAnswered = 1;
  sorts_until_ = NOW_TIME + kAnswered;
  Flush();
}

void KindGrid::Flush() {
  if (NOW_TIME < sorts_until_) cells_.clear();
  const std::vector<ItemPtr> items = config_.items(tabs_->GetCurSelectIndex() - 1);
  const size_t count = items.size() + size_t(std::max(config_.free(), 0));
  cells_ = KeepPlaces(items);
  Value rows = Value::NewTable();
  for (size_t i = 0; i < std::max(count, cells_.size()); ++i)
    rows.Push(i < cells_.size() && cells_[i] ? Value(cells_[i]) : Value{{"empty_data", true}});
  grid_->SetDataList(rows);
}

std::vector<ItemPtr> KindGrid::KeepPlaces(const std::vector<ItemPtr>& items) {
  std::unordered_map<Series, ItemPtr> left;
  for (const ItemPtr& item : items) left[item->series] = item;
  std::vector<ItemPtr> kept;
  for (const ItemPtr& before : cells_) {
    const auto still = before ? left.find(before->series) : left.end();
    kept.push_back(still == left.end() ? nullptr : still->second);
    if (still != left.end()) left.erase(still);
  }
  size_t free = 0;
  for (const ItemPtr& item : items) {
    if (!left.contains(item->series)) continue;
    while (free < kept.size() && kept[free]) ++free;
    if (free == kept.size()) kept.push_back(nullptr);
    kept[free] = item;
  }
  return kept;
}
