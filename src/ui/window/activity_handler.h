// The protocol handler of an activity that has no other controller: the windows of its folder exist from its Init on, and it
// knows how long the activity still goes on.
//
//   class ActivityWuLinCC : public ActivityHandler {
//     SINGLETON(ActivityWuLinCC)
//     void ReadInfo(MsgReader& in) { ReadTime(in); }
//     void RegisterAllProtocols() override { RegisterProtocol(39, ON(ReadUpdateInfo)); }
//   };
#pragma once
#include "core/status.h"
#include "net/msg_reader.h"
#include "ui/base_protocol.h"
#include "ui/base_view.h"

class ActivityHandler : public BaseProtocol {
 public:
  explicit ActivityHandler(const char* file = __builtin_FILE()) : file_(file) {
    sys_id = ProtocolIDConst::Activity;
  }
  void Init() override {
    BaseProtocol::Init();
    ViewClass::PutOnRecords(file_);
  }
  double GetLastTime() const { return ends_at_ - Status::NowTime; }  // seconds
  void ReadTime(MsgReader& in) { ends_at_ = Status::NowTime + in.UInt(); }

 private:
  const char* const file_;  // that declares the class
  double ends_at_ = 0;
};
