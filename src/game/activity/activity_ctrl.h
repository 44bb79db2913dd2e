// Keeps the strip of running activities.
#pragma once
#include "feature.h"

class ActivityCC;
class ActivityData;

class ActivityCtrl : public BaseController {
 public:
  SINGLETON(ActivityCtrl)
  void Init() override;

  // An activity has begun (`record`), or that of `closed_type` has ended.
  void ActOpenRemindViewShowState(const Value& record, int closed_type = 0);
  void ClearActIng();  // called when the strip has closed

 private:
  void ShowStrip();

  Own<ActivityData> data_;
  Own<ActivityCC> cc_;
  std::map<int, Value> actList_;  // records of ActivityData by type
};
