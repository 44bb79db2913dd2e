// Blessings: a few each day, with awards and prices from the day's list.
#pragma once
#include "feature.h"
#include "game/pray/commands.h"

class PrayCC : public BaseProtocol {
  SINGLETON(PrayCC)
  static inline const Event<> EventInfo{"PrayCC.EventInfo"};
  enum Kind { Exp = 1, Gold };  // the first only on the first days of the server

  static bool IsEarly();
  static int GetMost(int kind);
  int GetTimes(int kind) const { return list_[kind]; }  // left today
  Value GetNext(int kind) const;  // {awards, consume}; of the last one when none is left

  bool PrayDone() const;
  bool ExpPrayDone() const { return !IsEarly() || (list_.Count() && !list_[Exp]); }
  bool CanGoldPray() const;
  bool ShowIcon() const;
  void SendPray(int kind) { SendProto(PrayCmd::kPray, kind); }

 private:
  void RegisterAllProtocols() override;
  List<int> list_;  // empty until the server's first message
};
