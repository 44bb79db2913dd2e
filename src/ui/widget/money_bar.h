// The player's money, at the top of the screen while large windows are open. They share one, see
// UiInstanceMgr.
#pragma once
#include "ui/list/base_render.h"
#include "ui/render_unit.h"

class MoneyBar : public BaseRender {
 public:
  void Init() override;
  void SetVisible(bool visible) override;  // hidden after as many calls with false as with true
  void Update();
  // In screen points; by default it is in the middle at the top. It shrinks if large numbers need more than `room`.
  void SetCorner(Point upper_right, float room = 1000);

 private:
  void OnClickAdd(int award_type);
  void Place() {
    SetCorner({(GlobalData::screen_w + view->getContentSize().width) / 2, GlobalData::screen_h});
  }
  int barCount_ = 0;
  float room_ = 1000;
};
