/*
 * Holds the server's calendar and the player's money totals as reported by messages. Setters store
 * a value first, then fire events and ask for checks of the condition types that depend on it. The
 * functions registered at Init answer those checks from the same fields. PassDay moves the opening
 * day forward without waiting for a message.
 */
#include "ui/runtime/other_data.h"

#include "core/common_const.h"
#include "core/debug.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/time_util.h"
#include "net/messages/system_26.h"
#include "ui/runtime/cond_types.h"
#include "ui/runtime/game_cond_mgr.h"

using COMMON_CONSTS::SERVER_TIME_OFFSET;

void OtherData::Init() {
  BaseData::Init();
  RegisterCondTypes();
}

void OtherData::RegisterCondTypes() {
  auto answer = [this](const char* type, auto holds) {
    // Tied to this object, as the functions read its fields.
    GameCondMgr::Instance->ResgisterCheckFunc(type, Tie(holds));
  };
  // With 8 it holds from the eighth day on.
  answer("OpenServerDay", [this](const Value& day) { return day.Int() <= open_server_day_; });
  answer("OpenServerRange", [this](const Value& range) { return IsWithin(open_server_day_, range); });
  answer("CombineDayRange", [this](const Value& range) { return IsWithin(combined_server_day_, range); });
  answer("CombineCountRange", [this](const Value& range) { return IsWithin(combined_server_count_, range); });
  // Before any merge this holds on every day; afterwards the range decides.
  answer("CombineOpenDayRange", [this](const Value& range) {
    return combined_server_count_ <= 0 || IsWithin(combined_server_day_, range);
  });
  // The third value here, and the second one below, is the number of the merge.
  answer("CombineOnceDayRange", [this](const Value& range) {
    const int64_t count = range[3].Int(1);
    // With {1, 7, 2}: after the second merge it holds on days 1 to 7, after a third one regardless
    // of the day, and with only one merge not yet.
    return combined_server_count_ == count ? IsWithin(combined_server_day_, range)
                                           : combined_server_count_ > count;
  });
  answer("CombineDayBefore", [this](const Value& before) {
    const int64_t count = before[2].Int(1);
    // With {5, 2}: it holds before the second merge and on its days 1 to 4, but not from day 5 or
    // after a third merge. This is the opposite of CheckCombineDay(5, 2).
    return combined_server_count_ == count ? combined_server_day_ < before[1].Int()
                                           : combined_server_count_ < count;
  });
}

// --- calendar ---

bool OtherData::IsCombindServer() const { return combined_server_time_ > SERVER_TIME_OFFSET; }

void OtherData::SetOpenServerDays(const SCOpenServerDays& msg) {
  // Both times are stored before SetDays, whose listeners may read them.
  combined_server_time_ = msg.combined_server_time;
  open_server_time_ = msg.open_server_time;
  SetDays(msg.open_server_day, msg.combined_server_day);
  Log("OtherData.开服天数 : " + std::to_string(open_server_day_) +
      ", 合服天数 : " + std::to_string(combined_server_day_));
}

// The server sends the new day, too, before or after this. SetDays fires only one event for it.
void OtherData::PassDay() {
  // Without a known opening time there is nothing to count from.
  if (open_server_time_ <= SERVER_TIME_OFFSET) return;
  // Days count from midnight of the opening day. Opened at 18:00 and asked at 02:00 the next
  // night, 26 hours have passed since that midnight, which gives 1 + 1 = day 2.
  const double first_day = TimeUtil::NowDayTimeStart(double(open_server_time_));
  SetDays(int((GetServerTime() - first_day) / 86400) + 1, combined_server_day_);
}

void OtherData::SetDays(int open_day, int combined_day) {
  // Both days are replaced before the first event, so that no listener sees a new day beside an
  // old one.
  const int old_open_day = std::exchange(open_server_day_, open_day);
  const int old_combined_day = std::exchange(combined_server_day_, combined_day);
  if (old_open_day != open_day) Fire(OtherEventType::OPEN_DAY_CHANGE, open_day);
  if (old_combined_day != combined_day) Fire(OtherEventType::COMBINED_DAY_CHANGE, combined_day);
  // The checks run even if no day changed, since the stored times may have. Only this type is
  // checked at once, the others after a random delay.
  CheckCondType("OpenServerDay", true);
  for (Name type : {"OpenServerRange", "CombineDayRange", "CombineOpenDayRange", "CombineOnceDayRange",
                    "CombineDayBefore", "SysActivityOpen"})
    CheckCondType(type);
}

void OtherData::SetCombindCount(int count) {
  // Stored first, because the checks and listeners below read the count.
  combined_server_count_ = count;
  Log("OtherData.合服次数：" + std::to_string(count));
  for (Name type : {"CombineCountRange", "CombineOpenDayRange", "CombineOnceDayRange", "CombineDayBefore",
                    "SysActivityOpen"})
    CheckCondType(type);
  Fire(OtherEventType::COMBINED_COUNT_CHANGE, count);
}

void OtherData::SetCrossDay(int day) {
  cross_day_ = day;
  Log("OtherData.跨服天数：" + std::to_string(day));
  Fire(OtherEventType::CROSS_DAY_CHANGE, day);
}

void OtherData::SetCrossCount(int count) {
  // On a cross server the count known before is kept.
  if (IS_ON_CROSSSERVER) return;
  cross_count_ = count;
  Fire(OtherEventType::CROSS_DAY_CHANGE, count);
}

void OtherData::SetCrossTime(int64_t time) { cross_time_ = time + SERVER_TIME_OFFSET; }

bool OtherData::CheckCombineDay(int day, int count) const {
  // For day 3 and merge 1: false on day 2 after that merge, true on day 3, and true on any day
  // once there was a second merge.
  return combined_server_count_ == count ? day <= combined_server_day_ : combined_server_count_ > count;
}

// --- the player's money ---

void OtherData::SetDayChargeGoldNum(int64_t gold) {
  if (std::exchange(day_charge_gold_num_, gold) != gold) Fire(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, gold);
}

void OtherData::SetDayConsumeGoldNum(int64_t gold) {
  if (std::exchange(day_consume_gold_num_, gold) != gold)
    Fire(OtherEventType::TODAY_CONSUME_GOLD_CHANGE, gold);
}

void OtherData::SetTotalChargedDiamond(int64_t diamonds) {
  // An unchanged total causes neither an event nor a check.
  if (std::exchange(total_charged_diamond_, diamonds) == diamonds) return;
  Fire(OtherEventType::TOTAL_CHARGE_DIAMOND_CHANGE, diamonds);
  CheckCondType("ShowSuperVip");
}
