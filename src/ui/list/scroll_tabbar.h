// A strip of tabs in a scroll view, for more of them than there is room. It is made like any other, with the
// scroll view as its parent; a touch that scrolls presses no tab.
#pragma once
#include "engine/widgets/scroll_view.h"
#include "ui/list/tabbar.h"

class ScrollTabbar : public Tabbar {
 public:
  ScrollTabbar();
  void UpdatePosition() override;  // also scrolls back to the start
  void SetPositionCallBack(std::function<void()> call) { posCallback_ = Tie(std::move(call)); }  // after that

 protected:
  void Attach(Node parent, float x, float y, int z) override;
  std::string GetDefPath() const override { return ""; }

 private:
  Weak<XScrollView> scroll_view_;
  float off_y_ = 0;
  Fn<void()> posCallback_;
};
