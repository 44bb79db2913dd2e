/*
 * Turns the rows of StdActivityCfg into one flat list of records, one for each opening time, and
 * tells which of them are running, coming or finished. The list is built at the first request and
 * then kept. Every later request sets the flags anew from the server's clock, sorts the records
 * and writes them back into the kept table. Looking up a single type goes through the same steps,
 * while the row and its awards are read straight from the config.
 */
#include "game/activity/activity_data.h"

#include "core/open_time.h"
#include "game/activity/api.h"
#include "game/city/api.h"
#include "game/cross_match/api.h"

using enum DAILY_ACTIVITY_TYPE;

namespace {

// Both ends become seconds since midnight, the unit in which SetFlags compares them with the
// clock.
Value MakeRecord(const Value& row, int index, const Value& hours) {
  return {{"type", row["id"]},
          {"index", index},
          {"time_str", OpenTime::GetText(hours)},
          {"open_time", OpenTime::GetDayTime(hours[1], hours[2])},
          {"end_time", OpenTime::GetDayTime(hours[3], hours[4])},
          {"wdays", row["tOpenTime"]["weeks"]},
          {"level", row["level"]},
          {"cond", row["cond"]},
          {"openDay", row["openDay"].Int()},
          {"combineDay", row["combineDay"].Int()},
          {"combineCount", row["combineCount"].Int()}};
}

Value Build() {
  Value list = Value::NewTable();
  for (const auto& [name, row] : Cfg("StdActivityCfg").Pairs()) {
    // Counts the times of one row from 1. It tells records of the same type apart and is the last
    // key of Order.
    int index = 0;
    if (!row["id"]) continue;
    for (const Value& hours : row["tOpenTime"]["times"]) list.Push(MakeRecord(row, ++index, hours));
  }
  return list;
}

// The flag for being open looks at the clock alone, so a reader must combine it with
// is_open_today.
void SetFlags(Value& record, double now) {
  const double second = now - TimeUtil::NowDayTimeStart(now);
  const auto type = DAILY_ACTIVITY_TYPE(record["type"].Int());
  bool is_open = record["open_time"].Num() <= second && second < record["end_time"].Num(),
       is_over = record["end_time"].Num() < second, is_today = OpenTime::IsOn(record["wdays"], now);
  // The city decides about the siege; the hours of the table don't count for it.
  if (type == SBK) {
    is_open = CityHegemony::GetIsNowGCOpen();
    is_over = false;  // after its end the next siege counts, on another day
    is_today = CityHegemony::GetIsTodayGC();
  } else if (type == CROSS_1V1) {
    // Both must hold here: the hours of the table and the opening of the match itself.
    is_open = is_open && CrossMatch::GetIsOpen1V1();
  }
  record.Set("is_open", int(is_open));
  record.Set("is_over", int(is_over));
  record.Set("is_open_today", int(is_today));
}

// Today's activities come first: running ones by latest start, then coming ones and then finished ones, both
// by earliest start.
auto Order(const Value& record) {
  const int64_t open = record["is_open"].Int();
  const double begins = record["open_time"].Num();
  // Smaller tuples come first, so negated flags put 1 before 0. Two running activities that began
  // at 36000 and 72000 get -36000 and -72000, which puts the later one first. Type and index
  // settle ties.
  return std::tuple(-record["is_open_today"].Int(), -open, open ? 0 : record["is_over"].Int(),
                    open ? -begins : begins, record["type"].Int(), record["index"].Int());
}

}  // namespace

Value ActivityData::AllActivitiesOpenTimeCfg() {
  if (!VOList_) VOList_ = Build();
  std::vector<Value> records;
  for (Value record : VOList_) {
    SetFlags(record, GetServerTime());
    records.push_back(record);
  }
  std::ranges::stable_sort(records, {}, &Order);
  // Lists count from 1. A caller that still holds the table sees its order change with the next
  // call.
  for (size_t i = 0; i < records.size(); ++i) VOList_.Set(i + 1, records[i]);
  return VOList_;
}

Value ActivityData::GetOneActivityCfg(int type) {
  // Thanks to the order, the first match is the running time of this type, else its next one
  // today.
  for (const Value& record : AllActivitiesOpenTimeCfg())
    if (record["type"].Int() == type) return record;
  return {};
}

Value ActivityData::GetOneTypeActivityCfg(int type) { return Cfg("StdActivityCfg")[type]; }

// `rewardicon` is a list of marks like {reward;0;276;5}: the third field is the item, the fourth its count.
Value ActivityData::GetOneTypeActivityAwardCfg(int type) {
  Value awards = Value::NewTable();
  // "{reward;0;276;5}" is cut at the brace into "{reward;0;276;5", whose fields 2 and 3, counted
  // from 0, give item 276 and count 5. The empty rest behind the last brace has too few fields and
  // is dropped.
  for (const std::string& mark : Split(GetOneTypeActivityCfg(type)["rewardicon"].Str(), "}")) {
    const auto fields = Split(mark, ";");
    if (fields.size() >= 4)
      awards.Push({{"is_bind", 0}, {"item_id", Value(fields[2]).Int()}, {"num", Value(fields[3]).Int()}});
  }
  return awards;
}

PROVIDE(Activity::AllActivitiesOpenTimeCfg, ActivityData::AllActivitiesOpenTimeCfg);
