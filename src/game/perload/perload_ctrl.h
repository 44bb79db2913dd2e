// Sums up the progress of the loads between login and game.
#pragma once
#include "feature.h"

class PerloadCtrl : public BaseController {
  SINGLETON(PerloadCtrl)
  using Callback = Fn<void(double percent)>;
  void Start(Callback callback);                       // loads the main interface
  void AddLoad(const std::string& sheet, int weight);  // "res/xui/x.png"
  double GetPercent() const { return total_weight_ ? 100.0 * finish_weight_ / total_weight_ : 100; }
  void SetCallbackFunc(Callback callback) { callback_func_ = std::move(callback); }

 private:
  void Finish(int weight);
  int total_weight_ = 0, finish_weight_ = 0;
  Callback callback_func_;
};
