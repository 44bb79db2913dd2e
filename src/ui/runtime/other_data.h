// The days since the game server opened and since it was merged with others, and the money that the player
// charged and spent. Changes fire events. The condition types for the calendar are here, too.
#pragma once
#include "ui/base_data.h"

struct SCOpenServerDays;

class OtherData : public BaseData {
  SINGLETON(OtherData)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  void Init() override;

  // --- calendar; the first day is 1, and times are seconds since 1970 ---
  int GetOpenServerDays() const { return open_server_day_; }
  int64_t GetOpenServerTime() const { return open_server_time_; }
  bool IsCombindServer() const;
  int GetCombineDays() const { return combined_server_day_; }
  int64_t GetCombindTime() const { return combined_server_time_; }
  int GetCombindCount() const { return combined_server_count_; }
  int GetCrossDay() const { return cross_day_; }
  int64_t GetCrossTime() const { return cross_time_; }
  int GetCrossCount() const { return cross_count_; }

  void SetOpenServerDays(const SCOpenServerDays& msg);
  void PassDay();  // called when a day has passed on the server
  void SetCombindCount(int count);
  void SetCrossDay(int day);
  void SetCrossCount(int count);
  void SetCrossTime(int64_t time);  // as in messages, without SERVER_TIME_OFFSET

  // True from that day after the merge number `count` on.
  bool CheckCombineDay(int day, int count = 1) const;

  // --- the player's money ---
  int64_t GetDayChargeGoldNum() const { return day_charge_gold_num_; }
  int64_t GetDayConsumeGoldNum() const { return day_consume_gold_num_; }
  int64_t GetTotalChargedDiamond() const { return total_charged_diamond_; }
  void SetDayChargeGoldNum(int64_t gold);
  void SetDayConsumeGoldNum(int64_t gold);
  void SetTotalChargedDiamond(int64_t diamonds);

 private:
  void RegisterCondTypes();
  void SetDays(int open_day, int combined_day);

  int open_server_day_ = 0, combined_server_day_ = 0, combined_server_count_ = 0;
  int64_t combined_server_time_ = 0, open_server_time_ = 0, cross_time_ = 0;
  int cross_day_ = 0, cross_count_ = 0;
  int64_t day_charge_gold_num_ = 0, day_consume_gold_num_ = 0, total_charged_diamond_ = 0;
};
