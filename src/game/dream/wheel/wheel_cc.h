// The wheels of the treasure hunt. Only one of them is open at a time: the first while the server is young, the second in cycles
// once it was merged. Each has eight prizes. A prize can be won again only after all eight were won.
#pragma once
#include "feature.h"
#include "game/dream/commands.h"
#include "ui/reward/draw_log.h"

class DreamWheelCC : public BaseProtocol {
  SINGLETON(DreamWheelCC)

  void SendWheel() { SendProto(DreamCmd::kSpin); }
  void SendWheelGet();  // asks for the prize if one is due; call it when the arrow has stopped
  void SendQueryWheelLog() { SendProto(DreamCmd::kAskSpins); }

  Value GetWhellListCfg() const;   // the first wheel, by the day of the server
  Value GetWhell2ListCfg() const;  // the second, by its cycle
  int GetWheelTrueIndex(int position) const { return wheelIndexList_[position]; }  // its slot
  bool GetWheelIsGet(int position) const;
  double GetWhell2RemindTime() const { return wheel2_end_ - Status::NowTime; }
  int GetSpins() const { return remainWheelCount_; }
  bool CanSpin() const {  // without prizes the wheel is closed
    return remainWheelCount_ > 0 && (wheel2ShowID ? GetWhell2ListCfg() : GetWhellListCfg());
  }
  int64_t GetDreamCount() const { return dreamCount_; }
  const DrawLog& GetLog() const { return wheelLogList_; }

  int wheel2ShowID = 0;  // cycle of the second wheel; 0: it is closed

 private:
  void RegisterAllProtocols() override;
  void OnResult(int slot, int spins);
  void OnInfo(int hunts, int spins, const List<DreamCmd::Slot>& slots);
  void OnChange();
  void ShowDots();

  int64_t dreamCount_ = 0;
  int remainWheelCount_ = 0;
  double wheel2_end_ = 0;
  List<int> wheelIndexList_;  // slots by position
  List<bool> wheelState_;     // by slot: it was won
  bool is_due_ = false;       // a prize was won, and must still be asked for
  DrawLog wheelLogList_{30};
};
