// Makes what the activities need, and keeps the strip of those that have begun.
#pragma once
#include "feature.h"

class ActivityCC;
class ActivityData;

class ActivityCtrl : public BaseController {
 public:
  SINGLETON(ActivityCtrl)
  void Init() override;

  // One has begun, or the one of that type has ended.
  void ActOpenRemindViewShowState(const Value& record, int closed_type = 0);
  void ClearActIng();  // the strip has closed: it forgets them

 private:
  void ShowStrip();

  Own<ActivityData> data_;
  Own<ActivityCC> cc_;
  std::map<int, Value> actList_;  // records of ActivityData by type
};
