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
  void SetRight(float x);  // where it ends on the screen, so that it lies over no title

 private:
  void OnClickAdd(int award_type);
  void Place() { view->setPosition(GlobalData::screen_w / 2 + from_middle_, GlobalData::screen_h); }
  float from_middle_ = 0;
  int barCount = 0;
};
