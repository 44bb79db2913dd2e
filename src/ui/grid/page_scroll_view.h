// Pages side by side: one stands in the middle at its full size, the others wait beside it, smaller. A swipe
// turns to the next one.
//
//   pages = New<PageScrollView>();
//   N("layTop").Add(pages->CreateView({.x = 500, .y = 300, .w = 800, .h = 400, .itemRender = ClassOf<Cell>(),
//                                      .ui_config = Ph("phCell").part, .item_scale = 0.8f}));
//   pages->SetSelectCallBack(ON(OnTurn));  // void OnTurn(int page, const Value& row)
//   pages->SetDataList(rows);
#pragma once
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
  XLayout* CreateView(const Config& config);
  XLayout* GetView() const { return view; }
  void Delete() override;

  void SetDataList(const Value& rows);  // one page for each
  const Value& GetDataList() const { return data_list; }
  void SetSelectCallBack(AnyCall call) { select_callback = Tie(std::move(call.call)); }
  BaseRender* GetItemAt(int page) const;
  int GetSelectIndex() const { return cur_select_index; }  // 0: there is none

  void ScrollToPage(int page);
  void JumpToPage(int page);
  // Touches beside the middle page then turn to the one there, and only the middle one can be dragged.
  void SetClickPageChange(bool on) { is_click_change_ = on; }
  void SetTouchEnabled(bool enabled) { view->setTouchEnabled(enabled); }

 private:
  float Along(Point way) const { return config_.direction == ScrollDir::Horizontal ? way.x : -way.y; }
  float GetPageSize() const;
  float GetRest(float page) const;
  void OnTouch(XuiTouchEventType kind, const Touch& touch);
  void Arrange();
  void Glide(float elapsed);
  void SelectIndex(int page);

  Ref<XLayout> view;
  Config config_;
  std::vector<Own<BaseRender>> items;
  Value data_list;
  Fn<void(const Args&)> select_callback;
  int cur_select_index = 0, scroll_to_index = 0;
  float place_ = 1;   // 2.5: half way from the second page to the third
  float middle_ = 0;  // the point of the row of pages that stands in the middle of the view
  float left_ = 0;    // seconds until the page is turned
  bool is_click_change_ = false;
};
