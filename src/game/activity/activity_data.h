// When activities run. StdActivityCfg has a row for each, by its DAILY_ACTIVITY_TYPE, in the data of its feature. This class
// makes a record for each of its opening hours, running ones first:
//
//   {type, index, time_str, open_time, end_time, wdays, level, cond, is_open, is_over, is_open_today, ...}
#pragma once
#include "feature.h"

class ActivityData : public BaseData {
  SINGLETON(ActivityData)
  Value AllActivitiesOpenTimeCfg();   // up to date; always the same table
  Value GetOneActivityCfg(int type);  // its first record; nil: none

  static Value GetOneTypeActivityCfg(int type);       // its row in the table
  static Value GetOneTypeActivityAwardCfg(int type);  // {is_bind, item_id, num} each

 private:
  Value VOList_;
};
