// When activities run. The table StdActivityCfg has a row for each, by the name of its DAILY_ACTIVITY_TYPE, which features keep
// with their data. Here is a record for each stretch of hours of it, what runs now before what comes later:
//
//   {type, index, time_str, open_time, end_time, wdays, level, cond, is_open, is_over, is_open_today, ...}
#pragma once
#include "feature.h"

class ActivityData : public BaseData {
  SINGLETON(ActivityData)
  Value AllActivitiesOpenTimeCfg();   // as it is now; always the same list
  Value GetOneActivityCfg(int type);  // its first record in that order; nothing: it has none

  static Value GetOneTypeActivityCfg(int type);       // its row in the table
  static bool SuitsRole(int type);                    // its level and its rebirths do
  static Value GetOneTypeActivityAwardCfg(int type);  // {is_bind, item_id, num} each

 private:
  Value VOList_;
};
