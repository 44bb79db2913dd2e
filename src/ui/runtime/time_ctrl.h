// Synchronizes the client's clock with the game server, and fires PASS_DAY when a day has passed there. The
// time itself is GetServerTime() of core/time_util.h.
#pragma once
#include "core/time_util.h"
#include "ui/base_controller.h"

struct SCHeartBeatAck;
struct SCServerTime;

class TimeCtrl : public BaseController {
  SINGLETON(TimeCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  static constexpr double HeartBeatTime = 10;  // seconds between requests

  void Init() override;

  void SetServerTime(double time);
  static TimeUtil::Calendar GetServerTimeFormat() { return TimeUtil::GetCalendar(GetServerTime()); }
  static double GetDayIndex(double a, double b);  // days since the earlier one's midnight; b < a: below 0

 private:
  void OnServerTime(SCServerTime& msg);
  void OnHeartBeatAck(SCHeartBeatAck& msg);
  void OnEnterGameServerSucc();
  void SendTimeReq();
  void SetDelayTime();

  double today_ = 0;
  int timer_quest_ = 0;
  double send_time_ = 0;      // of the last request
  int send_count_ = 0;        // requests without an answer
  int cheak_delay_time_ = 0;  // seconds since `send_count_` was last reset
};
