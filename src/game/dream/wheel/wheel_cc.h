// The wheels of the treasure hunt. Only one of them turns at a time: the first while the server is young, the second in cycles
// once it was merged. Both have eight prizes, each of which is won once.
#pragma once
#include "feature.h"
#include "ui/reward/draw_log.h"

class DreamWheelCC : public BaseProtocol {
  SINGLETON(DreamWheelCC)

  void SendWheel() { SendProto(14); }
  void SendWheelGet();  // the arrow has stopped: the prize is paid
  void SendQueryWheelLog() { SendProto(19); }

  Value GetWhellListCfg() const;   // the first wheel, by the day of the server
  Value GetWhell2ListCfg() const;  // the second, by its cycle
  int GetWheelTrueIndex(int position) const {
    return wheelIndexList[position];
  }  // the slot that stands there
  bool GetWheelIsGet(int position) const;
  double GetWhell2RemindTime() const { return wheel2_end_ - Status::NowTime; }
  int GetSpins() const { return remainWheelCount; }
  bool CanSpin() const {  // the first wheel is over one day
    return remainWheelCount > 0 && (wheel2ShowID ? GetWhell2ListCfg() : GetWhellListCfg());
  }
  int64_t GetDreamCount() const { return dreamCount; }
  const DrawLog& GetLog() const { return wheelLogList; }

  int wheel2ShowID = 0;  // its cycle; 0: it doesn't turn

 private:
  void RegisterAllProtocols() override;
  void OnResult(MsgReader& in);
  void OnInfo(MsgReader& in);
  void OnChange();
  void ShowDots();

  int64_t dreamCount = 0;
  int remainWheelCount = 0;
  double wheel2_end_ = 0;
  List<int> wheelIndexList;  // slots, in the order in which they stand
  List<bool> wheelState;     // by slot: it was won
  bool is_due_ = false;      // a prize that nobody has asked for yet
  DrawLog wheelLogList{30};
};
