// What the player owns, at the top of the screen while big windows are open. There is one for all of them,
// see UiInstanceMgr.
#pragma once
#include "ui/list/base_render.h"

class MoneyBar : public BaseRender {
 public:
  void Init() override;
  void SetVisible(bool visible) override;  // it hides once all who showed it have hidden it
  void Update();

 private:
  void OnClickAdd(int award_type);
  int barCount = 0;
};
