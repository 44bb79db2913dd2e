// Protocol handler of an activity without a controller: its Init registers the windows of its folder, and it keeps the time left.
//
//   class ActivityWuLinCC : public ActivityHandler {
//     SINGLETON(ActivityWuLinCC)
//     void RegisterAllProtocols() override { RegisterProtocol(WulinCmd::kRanks, ON(OnRanks)); }
//   };
#pragma once
#include "core/status.h"
#include "ui/base_protocol.h"
#include "ui/base_view.h"

class ActivityHandler : public BaseProtocol {
 public:
  explicit ActivityHandler(const char* file = __builtin_FILE()) : file_(file) {}
  void Init() override {
    BaseProtocol::Init();
    ViewClass::PutOnRecords(file_);
  }
  double GetLastTime() const { return ends_at_ - Status::NowTime; }  // seconds
  void SetLastTime(double seconds) { ends_at_ = Status::NowTime + seconds; }

 private:
  const char* const file_;  // source file of the derived class
  double ends_at_ = 0;
};
