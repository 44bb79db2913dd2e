// A preview of what opens next: a window with up to four features, and notices at the right edge of the screen that lead there.
#pragma once
#include "feature.h"

class FuncPreviewCtrl : public BaseController {
  SINGLETON(FuncPreviewCtrl)
  void Init() override;

  Value GetShowList() const;  // rows of FuncPreviewCfg
  void SetIsOpen();           // the player has seen it
  void SetCrossOpen();
  // Whether a notice shows; `is_taken`: another one has its place.
  bool CheckNoticeView(bool is_taken = false);

 private:
  bool isOpened_ = false, isCrossOpened_ = false;
};
