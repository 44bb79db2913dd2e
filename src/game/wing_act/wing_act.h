// Shared by the pages of the divine-wing event, each of which has a file of its own.
#pragma once
#include "feature.h"
#include "game/activity/api.h"
#include "game/wing_act/types.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_time.h"
#include "ui/runtime/other_data.h"

namespace WingAct {

inline double GetLeftTime() { return EventTime::Of(SysActivityType::WingAct); }
inline int GetDay() { return Activity::GetSysActivityCurDay(SysActivityType::WingAct); }
inline int GetServerDay() {  // since the last merge, if there was one
  const auto& server = *OtherData::Instance;
  return server.GetCombindCount() ? server.GetCombineDays() : server.GetOpenServerDays();
}

}  // namespace WingAct
