// A part of the main interface. Each is built from a layout of "mainui_ui_cfg", in its turn among other work,
// and then follows what it shows by events: nothing runs while nothing changes.
#pragma once
#include "feature.h"

class MainuiPart : public BaseRender {
 public:
  void Create(const Node& parent, int layout);
  virtual void OnResize() {}  // the screen has another size

 protected:
  void KeepTaps() { N("imgBg").SetTouchEnabled(true); }  // from the scene below
};
