// Blessings: so many a day, each with the award and the price that are next in the day's list.
#pragma once
#include "feature.h"
#include "game/pray/commands.h"

class PrayCC : public BaseProtocol {
  SINGLETON(PrayCC)
  static inline const Event<> EventInfo{"PrayCC.EventInfo"};
  enum Kind { Exp = 1, Gold };  // the first only on the first days of the server

  static bool IsEarly();
  static Value GetCfg();  // that of today
  static int GetMost(int kind);
  int GetTimes(int kind) const { return list_[kind]; }  // that are left
  Value GetNext(int kind) const;  // {awards, consume}; of the last one when none is left

  bool PrayDone() const;
  bool ExpPrayDone() const { return !IsEarly() || (list_.Count() && !list_[Exp]); }
  bool CanGoldPray() const;
  bool ShowIcon() const;
  void SendPray(int kind) { SendProto(PrayCmd::kPray, kind); }

 private:
  void RegisterAllProtocols() override;
  List<int> list_;  // nothing until the server has told
};
