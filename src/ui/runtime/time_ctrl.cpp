/*
 * Keeps the client's clock in step with the server. While connected, a timer sends heartbeats;
 * each answer sets the server time and may yield the latency. Every new time is compared with the
 * last known day, and a change of day is passed to OtherData and then to listeners.
 */
#include "ui/runtime/time_ctrl.h"

#include "core/global_events.h"
#include "core/status.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "ui/runtime/other_data.h"

MODULE(TimeCtrl);

void TimeCtrl::Init() {
  BaseController::Init();
  RegisterProtocol(ON(OnServerTime));
  RegisterProtocol(ON(OnHeartBeatAck));
  Bind(LoginEventType::ENTER_GAME_SERVER_SUCC, ON(OnEnterGameServerSucc));
  Bind(LoginEventType::GAME_SERVER_DISCONNECTED, [this] { CancelQuest(timer_quest_); });
}

void TimeCtrl::OnEnterGameServerSucc() {
  // Entering again while the timer runs must not start a second one.
  if (timer_quest_) return;
  SendTimeReq();
  auto repeat = [this] {
    // If several overdue calls come at once, the first one renews send_time_ and the rest send
    // nothing.
    if (Status::NowTime >= send_time_ + HeartBeatTime / 2) SendTimeReq();  // after sleep, timers catch up
  };
  timer_quest_ = AddRunQuest(repeat, HeartBeatTime);
}

void TimeCtrl::SendTimeReq() {
  send_time_ = Status::NowTime;
  ++send_count_;
  cheak_delay_time_ += int(HeartBeatTime);
  CSHeartBeatReq().EncodeAndSend();
}

void TimeCtrl::OnHeartBeatAck(SCHeartBeatAck& msg) {
  // Answers can still arrive after the count was reset, so it is kept from going below 0.
  send_count_ = std::max(send_count_ - 1, 0);
  SetDelayTime();
  SetServerTime(double(msg.server_time));
}

// The answer to the last request tells the latency. Lost answers would spoil the count forever, so it is
// reset after a while.
void TimeCtrl::SetDelayTime() {
  // At 0 no request is open, so send_time_ belongs to this answer. Otherwise it could be the
  // answer to an older request and the latency would come out too short.
  if (send_count_ == 0)
    GameNet::Instance->SetDelayTime(Status::NowTime - send_time_);
  else if (cheak_delay_time_ >= 100)
    send_count_ = cheak_delay_time_ = 0;
}

void TimeCtrl::OnServerTime(SCServerTime& msg) { SetServerTime(double(msg.server_time)); }

void TimeCtrl::SetServerTime(double time) {
  ::SetServerTime(time);
  const double today = TimeUtil::NowDayTimeStart(time), before = std::exchange(today_, today);
  // The first time received only sets the day; there is no earlier one to compare with.
  if (!before || before == today) return;
  // The day number is updated before the event, so that its listeners read the new one.
  if (OtherData::Instance) OtherData::Instance->PassDay();
  Fire(OtherEventType::PASS_DAY);
}

double TimeCtrl::GetDayIndex(double a, double b) {
  if (b < a) return -GetDayIndex(b, a);
  // The result has a fraction: from 18:00 to 06:00 the next morning it is 30 / 24 = 1.25, counted
  // from midnight of the earlier day. Swapped arguments give -1.25.
  return (b - TimeUtil::NowDayTimeStart(a)) / 86400;
}
