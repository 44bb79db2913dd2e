// Sums the progress of the loads that the way into the game starts.
#pragma once
#include "feature.h"

class PerloadCtrl : public BaseController {
  SINGLETON(PerloadCtrl)
  using Callback = Fn<void(double percent)>;
  void Start(Callback callback);                       // begins with the main window
  void AddLoad(const std::string& sheet, int weight);  // "res/xui/x.png"
  double GetPercent() const { return total_weight ? 100.0 * finish_weight / total_weight : 100; }
  void SetCallbackFunc(Callback callback) { callback_func = std::move(callback); }

 private:
  void Finish(int weight);
  int total_weight = 0, finish_weight = 0;
  Callback callback_func;
};
