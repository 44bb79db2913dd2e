/*
 * Keeps one page in the middle at full size and scales the others down as they move away from it.
 * Scrolling runs Arrange, and a finished or requested turn runs SelectIndex, which moves the
 * selection, the covers and the callback along. pages_ and the pages of the view must stay equal
 * in number and order, since both are reached by the same index.
 */
#include "ui/grid/page_scroll_view.h"

#include "ui/xui.h"

namespace {
constexpr int kCoverZ = 999;
}

XPageView* PageScrollView::CreateView(const Config& config) {
  config_ = config;
  size_ = float(config.ui_config[config.direction == ScrollDir::Horizontal ? "w" : "h"].Num());
  view = XUI::CreatePageView(config.x, config.y, config.w, config.h, config.direction);
  view->setBounce(false);
  // Half a full page plus half a small one: at size 800 and scale 0.8 that is 400 + 320 = 720,
  // which puts neighbours edge to edge.
  view->setPageLength(size_ * (1 + config.item_scale) / 2);  // so the middle page follows the finger
  view->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { Arrange(); }));
  view->addPageEventListener(Tie([this](XPageView*, int page) { SelectIndex(page + 1); }));
  return view;
}

void PageScrollView::Delete() {
  pages_.clear();
  view->removeFromParent();
  Object::Delete();
}

void PageScrollView::SetDataList(const Value& rows) {
  data_list = rows;
  const int count = int(rows.Count());
  while (view->getPageCount() > count) {
    pages_.pop_back();
    view->removeLastPage();
  }
  while (view->getPageCount() < count) AddPage();
  for (auto& page : pages_) page.item->SetData(rows[page.item->GetIndex()]);
  // Keeps the selection within the rows: 5 becomes 3 when three are left, 0 becomes 1 once there
  // are rows, and no rows give 0.
  const int page = std::clamp(cur_select_index, std::min(1, count), count);
  // If the page number stays the same, the callback isn't called, even though its row may be new.
  if (page != cur_select_index) SelectIndex(page);
  // SelectIndex may have been skipped, and pages just added need their covers set.
  CoverPages();
  Arrange();
}

void PageScrollView::AddPage() {
  // Pages are added and removed only at the end, so the number captured by the cover stays right.
  const int index = view->getPageCount() + 1;
  Page page{config_.itemRender(), XLayout::create()};
  page.item->SetIndex(index);
  page.item->SetIsUseStepCalc(true);
  page.item->SetUiConfig(config_.ui_config);
  const Size size = page.item->GetView()->getContentSize();
  page.cover->setContentWH(size.width, size.height);
  page.cover->setPosition(size.width / 2, size.height / 2);
  page.cover->addClickEventListener(
      Tie([this, index](XWidget*) { ScrollToPage(cur_select_index + (index < cur_select_index ? -1 : 1)); }));
  page.item->GetView()->addChild(page.cover, kCoverZ);
  auto room = XLayout::create();
  room->addChild(page.item->GetView());
  view->pushBackPage(room);
  pages_.push_back(std::move(page));
}

BaseRender* PageScrollView::GetItemAt(int page) const {
  return page >= 1 && page <= int(pages_.size()) ? pages_[size_t(page) - 1].item.get() : nullptr;
}

// Edge to edge: those that wait behind the next one stand closer together than the view places them.
void PageScrollView::Arrange() {
  const float shrinks = 1 - config_.item_scale;
  for (int i = 0; i < int(pages_.size()); ++i) {
    const float way = float(i) - view->getPlace(), near = std::clamp(way, -1.f, 1.f);
    // Zero up to the direct neighbours. Two pages away, at size 800 and scale 0.8, it is 80: the
    // view places that page at 1440, and edge to edge it belongs at 720 + 640 = 1360.
    const float closer = (way - near) * size_ * shrinks / 2;
    const Size room = view->getPage(i)->getContentSize();
    const bool across = config_.direction == ScrollDir::Horizontal;
    pages_[size_t(i)].item->SetScale(1 - std::fabs(near) * shrinks);
    pages_[size_t(i)].item->SetPosition(room.width / 2 - (across ? closer : 0),
                                        room.height / 2 + (across ? 0 : closer));
  }
}

void PageScrollView::JumpToPage(int page) {
  if (!GetItemAt(page)) return;
  view->jumpToPage(page - 1);
  // Selects without waiting for the view's page event; should that follow, SelectIndex finds the
  // same page and returns.
  SelectIndex(page);
}

void PageScrollView::SelectIndex(int page) {
  if (page == cur_select_index) return;
  // The old page may have been removed by SetDataList, and then there is nothing to deselect.
  if (BaseRender* old = GetItemAt(cur_select_index)) old->SetSelect(false);
  cur_select_index = page;
  CoverPages();
  BaseRender* item = GetItemAt(page);
  // With page 0 the selection is cleared and no callback runs.
  if (!item) return;
  item->SetSelect(true);
  select_callback({page, item->GetData()});
}

void PageScrollView::SetClickPageChange(bool on) {
  is_click_change_ = on;
  CoverPages();
}

void PageScrollView::CoverPages() {
  // The middle page's cover lets touches through to the nodes beneath it. With click turning off,
  // this holds for all pages.
  for (auto& page : pages_)
    page.cover->setTouchEnabled(is_click_change_ && page.item->GetIndex() != cur_select_index);
}
