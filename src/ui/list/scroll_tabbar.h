// Tabs in a scroll view, if there are too many for the room. It is created like other tabbars, with the
// scroll view as parent. A touch that scrolls doesn't press a tab.
#pragma once
#include "engine/widgets/scroll_view.h"
#include "ui/list/tabbar.h"

class ScrollTabbar : public Tabbar {
 public:
  ScrollTabbar();
  void UpdatePosition() override;  // also scrolls back to the start
  // Called after UpdatePosition.
  void SetPositionCallBack(std::function<void()> call) { posCallback_ = Tie(std::move(call)); }

 protected:
  void Attach(Node parent, float x, float y, int z) override;
  std::string GetDefPath() const override { return ""; }

 private:
  Weak<XScrollView> scroll_view_;
  float off_y_ = 0;
  Fn<void()> posCallback_;
};
