// The arrow of a lottery: it turns some times and stops at the cell that was won.
//
//   wheel = New<Wheel>(N("imgArrow"), 10, [this] { cc->Claim(); });  // 10 cells, clockwise; it points at the first
//   wheel->Spin(4);                                                  // to the fourth
//   void CloseCallBack() override { wheel->Stop(); }                 // ends the turn at once
//
// The cells stand on a layout, or around the arrow by CreateCircleCellGroup.
#pragma once
#include "core/object.h"
#include "ui/node.h"

class Wheel : public Object {
 public:
  Wheel(const Node& arrow, int cells, std::function<void()> done);

  void Spin(int cell, bool at_once = false);  // from 1
  bool IsTurning() const { return is_turning_; }
  void Stop();  // jumps to its target; no effect if it isn't turning

 private:
  const Node arrow_;
  const int cells_;
  const std::function<void()> done_;
  float target_ = 0;
  bool is_turning_ = false;
};
