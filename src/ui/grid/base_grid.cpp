#include "ui/grid/base_grid.h"

#include "game/bag/api.h"
#include "ui/list/radio_button.h"
#include "ui/xui.h"

void GridCell::OnFlush() {
  BaseCell::OnFlush();
  if (!is_open) SetIsLock(true, {}, LockImage);
}

void GridCell::SetOpen(bool open) {
  if (std::exchange(is_open, open) == open) return;
  SetIsLock(!open, {}, LockImage);
  FlushHints();
}

void GridCell::SetNewFlagIconVisible(bool visible) {
  if (visible && !new_flag) new_flag = CreateImage(ResPath::GetCommon1("ty_new"), 66, 68, 98);
  new_flag.SetVisible(visible);
}

XPageView* BaseGrid::CreateCells(const GridConfig& config) {
  const int count = config.positions.empty() ? config.cell_count : int(config.positions.size());
  const int on_page = config.positions.empty() ? config.col * config.row : count;
  if (grid || count <= 0 || on_page <= 0 || config.w <= 0 || config.h <= 0) return nullptr;
  config_ = config;
  pos_list = config.positions;
  for (int i = int(pos_list.size()); i < on_page; ++i)
    pos_list.push_back({(float(i % config.col) + 0.5f) * config.w / float(config.col),
                        config.h - (float(i / config.col) + 0.5f) * config.h / float(config.row)});
  grid = XUI::CreatePageView(0, 0, config.w, config.h, config.direction);
  grid->addPageEventListener(Tie([this](XPageView*, int page) { OnPage(page + 1); }));
  grid->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { ShowNear(); }));
  ExtendGrid(count);
  return grid;
}

void BaseGrid::Delete() {
  cells.clear();
  if (grid) grid->removeFromParent();
  Object::Delete();
}

void BaseGrid::SetVisible(bool visible) {
  if (grid) grid->setVisible(visible);
}

template <class F>
void BaseGrid::ForEach(F call) const {
  for (auto& cell : cells)
    if (cell) call(*cell);
}

// --- its cells ---

BaseRender* BaseGrid::GetCell(int index) {
  if (index < 0 || index >= GetMaxCellCount()) return nullptr;
  auto& cell = cells[size_t(index)];
  if (!cell) cell = MakeCell(index);
  return cell.get();
}

std::vector<BaseRender*> BaseGrid::GetAllCell() {
  std::vector<BaseRender*> all;
  for (int i = 0; i < GetMaxCellCount(); ++i) all.push_back(GetCell(i));
  return all;
}

Own<BaseRender> BaseGrid::MakeCell(int index) {
  auto cell = config_.itemRender();
  cell->SetIndex(index);
  cell->SetName(config_.grid_name);
  cell->SetIsUseStepCalc(true);
  cell->SetIsFar(!IsNear(index));
  cell->SetIgnoreDataToSelect(ignore_data_);
  if (config_.ui_config) cell->SetUiConfig(config_.ui_config);
  cell->AddClickEventListener(Tie([this](int clicked) { SelectCellByIndex(clicked); }));
  const Point at = pos_list[size_t(index % GetPageCellCount())];
  cell->SetPosition(at.x, at.y);
  constexpr float kAir = 85;  // where cells would touch, all are a little smaller
  if (config_.positions.empty()) cell->SetScale(std::min(1.f, config_.w / float(config_.col) / kAir));
  grid->getPage(PageOf(index))->addChild(cell->GetView());
  cell->SetData(data_list[index]);
  Dress(*cell);
  return cell;
}

// What only some classes of cells know.
void BaseGrid::Dress(BaseRender& cell) const {
  const size_t index = size_t(cell.GetIndex());
  if (auto* item_cell = dynamic_cast<ItemCell*>(&cell); item_cell && config_.is_show_tips)
    item_cell->SetIsShowTips(*config_.is_show_tips);
  if (auto* skinned = dynamic_cast<BaseCell*>(&cell); skinned && !skin_style.empty())
    skinned->SetSkinStyle(skin_style[index < skin_style.size() ? index : 0]);
  if (auto* grid_cell = dynamic_cast<GridCell*>(&cell); grid_cell && max_open_index)
    grid_cell->SetOpen(int(index) <= *max_open_index);
}

void BaseGrid::SetCellSkinStyle(std::vector<CellSkin> styles) {
  skin_style = std::move(styles);
  ForEach([this](BaseRender& cell) { Dress(cell); });
}

void BaseGrid::OpenCellToIndex(int index) {
  max_open_index = index;
  ForEach([this](BaseRender& cell) { Dress(cell); });
}

void BaseGrid::ExtendGrid(int cell_count) {
  if (!grid || cell_count <= GetMaxCellCount()) return;
  cells.resize(size_t(cell_count));
  while (GetPageCount() <= PageOf(cell_count - 1)) grid->pushBackPage(XLayout::create(config_.w, config_.h));
  near_page_ = -1;
  ShowNear();
}

void BaseGrid::RemoveLastPage() {
  const int pages = GetPageCount();
  if (!pages) return;
  if (page_index == pages) SetPage(1);
  const int left = (pages - 1) * GetPageCellCount();
  for (int i = left; i < GetMaxCellCount(); ++i) data_list.Set(i, {});
  cells.resize(size_t(left));
  grid->removeLastPage();
}

BaseRender* BaseGrid::GetFirstEmptyCell() {
  const int open = max_open_index ? std::min(*max_open_index + 1, GetMaxCellCount()) : GetMaxCellCount();
  for (int i = 0; i < open; ++i)
    if (!data_list[i]) return GetCell(i);
  return nullptr;
}

BaseRender* BaseGrid::GetFirstCellByItemId(int item_id) {
  for (int i = 0; i < GetMaxCellCount(); ++i) {
    const ItemPtr item = data_list[i] ? ItemApi::ToItem(data_list[i]) : nullptr;
    if (item && item->item_id == item_id) return GetCell(i);
  }
  return nullptr;
}

// --- what they show ---

void BaseGrid::SetDataList(const Value& items) {
  data_list = items ? items : Value::NewTable();
  ForEach([this](BaseRender& cell) { cell.SetData(data_list[cell.GetIndex()]); });
}

void BaseGrid::UpdateOneCell(int index, const Value& item) {
  data_list.Set(index, item);
  if (index >= 0 && index < GetMaxCellCount() && cells[size_t(index)]) cells[size_t(index)]->SetData(item);
}

static int64_t GetNum(const Value& item) {
  auto vo = item.As<ItemDataWrapper>();
  return vo ? vo->num : item["num"].Int();
}

static Value WithNum(const Value& item, int64_t num) {
  if (auto vo = item.As<ItemDataWrapper>()) {
    vo = std::make_shared<ItemDataWrapper>(*vo);
    vo->num = num;
    return vo;
  }
  Value copy = item.Copy();
  copy.Set("num", num);
  return copy;
}

void BaseGrid::MoveCellDataToGrid(int from, BaseGrid& to_grid, int to, MoveType type,
                                  std::optional<int64_t> num) {
  BaseRender *source = GetCell(from), *target = to_grid.GetCell(to);
  if (!source || !target || !source->GetData()) return;
  const Value item = source->GetData(), there = target->GetData();
  const int64_t all = GetNum(item), some = std::min(num.value_or(all), all);
  if (type == Merge) {
    if (!there) return;
    to_grid.UpdateOneCell(to, WithNum(there, GetNum(there) + all));
  } else {
    if (auto* cell = dynamic_cast<GridCell*>(target)) cell->data_from_index = from;
    to_grid.UpdateOneCell(to, type == Move ? item : WithNum(item, some));
  }
  if (type == Split) UpdateOneCell(from, WithNum(item, all - some));
  if (type == Move || type == Merge) ClearCellData(from);
}

// --- the chosen ones ---

void BaseGrid::SetSelectCallBack(AnyCall call) { select_callback = Tie(std::move(call.call)); }

void BaseGrid::SelectCellByIndex(int index) {
  BaseRender* cell = GetCell(index);
  if (!cell) return;
  if (is_multi_select && cell->IsSelect()) {
    cell->SetSelect(false);
  } else {
    if (!is_multi_select && cur_cell) cur_cell->SetSelect(false);
    cur_cell = cell;
    cell->SetSelect(true);
  }
  select_callback({index, cell->GetData()});
}

void BaseGrid::CancelSelectCurCell() {
  if (cur_cell) cur_cell->SetSelect(false);
  cur_cell = nullptr;
}

std::vector<BaseRender*> BaseGrid::GetMultiSelectCell() const {
  std::vector<BaseRender*> selected;
  ForEach([&](BaseRender& cell) {
    if (cell.IsSelect()) selected.push_back(&cell);
  });
  return selected;
}

void BaseGrid::CancelAllSelect() {
  ForEach([](BaseRender& cell) { cell.SetSelect(false); });
}

void BaseGrid::CanSelectNilData(bool can) {
  ignore_data_ = can;
  ForEach([can](BaseRender& cell) { cell.SetIgnoreDataToSelect(can); });
}

// --- pages ---

// Cells of other pages are neither made nor drawn before their page comes next to the one that shows.
void BaseGrid::ShowNear() {
  const int page = int(std::lround(grid->getPlace()));
  if (std::exchange(near_page_, page) == page) return;
  for (int i = 0; i < GetMaxCellCount(); ++i) {
    const bool near = IsNear(i);
    if (BaseRender* cell = near ? GetCell(i) : cells[size_t(i)].get()) cell->SetIsFar(!near);
  }
}

int BaseGrid::GetPageCount() const { return grid ? grid->getPageCount() : 0; }

void BaseGrid::OnPage(int page) {
  if (page == page_index) return;
  const int old = std::exchange(page_index, page);
  page_change_callback({page, old});
  if (radio_btn) radio_btn->ChangeToIndex(page);
}

void BaseGrid::ChangeToPage(int page) {
  if (grid) grid->scrollToPage(page - 1);
}

void BaseGrid::JumpToPage(int page) {
  if (grid) grid->jumpToPage(page - 1);
}

void BaseGrid::SetPage(int page) {
  page_index = page;
  ChangeToPage(page);
}

void BaseGrid::SetPageChangeCallBack(AnyCall call) { page_change_callback = Tie(std::move(call.call)); }
void BaseGrid::SetRadioBtn(RadioButton* dots) { radio_btn = dots; }

// --- at a place of a layout ---

Own<BaseGrid> Panel::CreateBaseGrid(const NodeName& place, GridConfig config) {
  config.w = Ph(place).w;
  config.h = Ph(place).h;
  auto grid = New<BaseGrid>();
  if (XPageView* view = grid->CreateCells(config)) PutAt(place, view);
  return grid;
}
