/*
 * Lays cells out on pages and creates them late: scrolling leads to ShowNear, which makes the
 * cells around the visible page through GetCell and MakeCell. Data is kept for the whole grid, so
 * a cell made later finds its row there. Init must come first, since the other methods use the
 * page view it creates.
 */
#include "ui/grid/base_grid.h"

#include "ui/xui.h"

BaseGrid::BaseGrid(GridConfig config, Size size)
    : config_(std::move(config)), size_(size), cells_(size_t(std::max(config_.cell_count, 0))) {}

void BaseGrid::Init() {
  Object::Init();
  grid_ = XUI::CreatePageView(0, 0, size_.width, size_.height, ScrollDir::Horizontal);
  grid_->addPageEventListener(Tie([this](XPageView*, int page) { OnPage(page + 1); }));
  grid_->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { ShowNear(); }));
  // Both factors must be at least 1: the loop below counts down by this number, and PageOf divides
  // by it.
  const int on_page = config_.col * config_.row;
  // The last page may be partly filled: 80 cells at 25 a page leave 80, 55, 30 and 5, which makes
  // 4 pages.
  for (int left = config_.cell_count; left > 0; left -= on_page)
    grid_->pushBackPage(XLayout::create(size_.width, size_.height));
  // near_page_ starts at -1, so this first call is not taken for a repeat and creates the first
  // cells.
  ShowNear();
}

void BaseGrid::Delete() {
  cells_.clear();
  grid_->removeFromParent();
  Object::Delete();
}

BaseRender* BaseGrid::GetCell(int index) {
  if (index < 0 || index >= int(cells_.size())) return nullptr;
  auto& cell = cells_[size_t(index)];
  if (!cell) cell = MakeCell(index);
  return cell.get();
}

Own<BaseRender> BaseGrid::MakeCell(int index) {
  constexpr float kAir = 85;  // in less room than this cells are scaled down
  const float width = size_.width / float(config_.col), height = size_.height / float(config_.row);
  const int place = index % (config_.col * config_.row);
  auto cell = config_.itemRender();
  cell->SetIndex(index);
  cell->SetIsUseStepCalc(true);
  // GetCell can ask for a cell on a distant page, which then starts as far.
  cell->SetIsFar(!IsNear(index));
  cell->AddClickEventListener(Tie([this](int clicked) { OnClickCell(clicked); }));
  // Positions are cell centres, with rows counted down from the top. In a 5 by 5 grid index 31 has
  // place 6, so it lies 1.5 widths from the left and 1.5 heights below the top of page 1, counted
  // from 0.
  cell->SetPosition((float(place % config_.col) + 0.5f) * width,
                    size_.height - (float(place / config_.col) + 0.5f) * height);
  // A width of 68 gives 0.8; wider places leave the cell at 1, as it is never enlarged.
  cell->SetScale(std::min(1.f, width / kAir));
  if (auto* item_cell = dynamic_cast<ItemCell*>(cell.get()); item_cell && config_.is_show_tips)
    item_cell->SetIsShowTips(*config_.is_show_tips);
  grid_->getPage(PageOf(index))->addChild(cell->GetView());
  cell->SetData(data_list_[index]);
  return cell;
}

void BaseGrid::SetDataList(const Value& items) {
  data_list_ = items;
  // Cells not made yet are skipped; MakeCell gives them their row from data_list_.
  for (auto& cell : cells_)
    if (cell) cell->SetData(data_list_[cell->GetIndex()]);
}

void BaseGrid::SetSelectCallBack(AnyCall call) { select_callback_ = Tie(std::move(call.call)); }

void BaseGrid::OnClickCell(int index) {
  if (cur_cell_) cur_cell_->SetSelect(false);
  cur_cell_ = GetCell(index);
  cur_cell_->SetSelect(true);
  // A second click on the chosen cell comes through here too and calls back again.
  select_callback_({index, cur_cell_->GetData()});
}

// --- pages ---

// Cells are only created and drawn on the visible page and the pages beside it.
void BaseGrid::ShowNear() {
  // Rounding changes the page halfway through a turn: 1.4 is still page 1, 1.6 is page 2.
  const int page = int(std::lround(grid_->getPlace()));
  // Scroll events within the same page end here. The new page is stored first because IsNear reads
  // it below.
  if (std::exchange(near_page_, page) == page) return;
  for (int i = 0; i < int(cells_.size()); ++i) {
    const bool near = IsNear(i);
    // Only near cells go through GetCell, which would create them; a far cell is merely told so if
    // it exists, and is kept.
    if (BaseRender* cell = near ? GetCell(i) : cells_[size_t(i)].get()) cell->SetIsFar(!near);
  }
}

int BaseGrid::GetPageCount() const { return grid_->getPageCount(); }

void BaseGrid::OnPage(int page) {
  if (page == page_index_) return;
  // Stored before the callback, so that a listener reading GetCurPageIndex gets the new page.
  const int old = std::exchange(page_index_, page);
  page_change_callback_({page, old});
}

// page_index_ stays as it is until the view reports the turn to OnPage.
void BaseGrid::ChangeToPage(int page) { grid_->scrollToPage(page - 1); }

void BaseGrid::SetPageChangeCallBack(AnyCall call) { page_change_callback_ = Tie(std::move(call.call)); }

// --- at a place of a layout ---

Own<BaseGrid> Panel::CreateBaseGrid(const NodeName& place, GridConfig config) {
  auto grid = New<BaseGrid>(std::move(config), Size{Ph(place).w, Ph(place).h});
  PutAt(place, grid->GetView());
  return grid;
}
