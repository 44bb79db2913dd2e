// Whether the answer to a request that costs something is still due: until it has come, and 3 s at most, nobody pays twice.
#pragma once
#include "core/status.h"

class AnswerDue {
 public:
  static constexpr double kMost = 3;
  explicit operator bool() const { return sent_at_ >= 0 && Status::NowTime < sent_at_ + kMost; }
  void Start() { sent_at_ = Status::NowTime; }
  void End() { sent_at_ = -1; }

 private:
  double sent_at_ = -1;
};
