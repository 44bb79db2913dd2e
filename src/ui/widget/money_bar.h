// What the player owns, at the top of the screen while big windows are open. There is one for all of them,
// see UiInstanceMgr.
#pragma once
#include "ui/list/base_render.h"
#include "ui/render_unit.h"

class MoneyBar : public BaseRender {
 public:
  void Init() override;
  void SetVisible(bool visible) override;  // it hides once all who showed it have hidden it
  void Update();
  // On the screen; else it stands in the middle on top. Where there is less `room` than the purses of the rich take, they shrink.
  void SetCorner(Point upper_right, float room = 1000);

 private:
  void OnClickAdd(int award_type);
  void Place() {
    SetCorner({(GlobalData::screen_w + view->getContentSize().width) / 2, GlobalData::screen_h});
  }
  int barCount_ = 0;
  float room_ = 1000;
};
