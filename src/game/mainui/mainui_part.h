// A part of the main interface. It is built step by step from a layout of "mainui_ui_cfg", and then updated
// by events instead of in each frame.
#pragma once
#include "feature.h"

class MainuiPart : public BaseRender {
 public:
  void Create(const Node& parent, int layout);
  virtual void OnResize() {}

 protected:
  void KeepTaps() { N("imgBg").SetTouchEnabled(true); }  // so that they don't reach the scene
};
