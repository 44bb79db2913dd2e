// Pages side by side: one stands in the middle at its full size, the others wait beside it, smaller. A swipe
// turns to the next one.
//
//   pages = New<PageScrollView>();
//   N("layTop").Add(pages->CreateView({.x = 500, .y = 300, .w = 800, .h = 400, .itemRender = ClassOf<Cell>(),
//                                      .ui_config = Ph("phCell").part, .item_scale = 0.8f}));
//   pages->SetSelectCallBack(ON(OnTurn));  // void OnTurn(int page, const Value& row)
//   pages->SetDataList(rows);
#pragma once
#include "engine/widgets/page_view.h"
#include "ui/list/base_render.h"

class PageScrollView : public Object {
 public:
  struct Config {
    float x = 0, y = 0, w = 0, h = 0;
    ScrollDir direction = ScrollDir::Horizontal;  // Vertical: the first page is the highest
    RenderClass itemRender = nullptr;
    Value ui_config;       // the part of a layout that a page is built from, as large as the page
    float item_scale = 1;  // of those that wait
  };
  XPageView* CreateView(const Config& config);
  XPageView* GetView() const { return view; }
  void Delete() override;

  void SetDataList(const Value& rows);  // one page for each
  const Value& GetDataList() const { return data_list; }
  void SetSelectCallBack(AnyCall call) { select_callback = Tie(std::move(call.call)); }
  BaseRender* GetItemAt(int page) const;
  int GetSelectIndex() const { return cur_select_index; }  // 0: there is none

  void ScrollToPage(int page) { view->scrollToPage(page - 1); }
  void JumpToPage(int page);
  void SetClickPageChange(bool on);  // a touch beside the middle page then turns to the one there
  void SetTouchEnabled(bool enabled) { view->setTouchEnabled(enabled); }

 private:
  struct Page {
    Own<BaseRender> item;
    Ref<XLayout> cover;  // takes the touches while it waits
  };
  void AddPage();
  void Arrange();
  void SelectIndex(int page);
  void CoverPages();

  Ref<XPageView> view = XPageView::create();  // until there is the real one
  Config config_;
  float size_ = 0;  // of the page in the middle, along the row
  std::vector<Page> pages_;
  Value data_list;
  Fn<void(const Args&)> select_callback;
  int cur_select_index = 0;
  bool is_click_change_ = false;
};
