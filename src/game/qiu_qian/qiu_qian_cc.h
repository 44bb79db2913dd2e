// Lots: the server gives draws, each of which brings one of three sticks, numbered from 1, and bound diamonds for it.
#pragma once
#include <deque>

#include "feature.h"
#include "game/qiu_qian/commands.h"

class QiuQianCC : public BaseProtocol {
  SINGLETON(QiuQianCC)
  static constexpr int MaxCount = QiuQianCmd::kDraws;

  struct Draw {
    std::string name;  // of the player
    int index;
  };

  void SendQiuQian();  // does nothing while a result is being shown
  void SendGet() { SendProto(QiuQianCmd::kClaim); }

  int GetCount() const { return qiuQianCount_; }
  bool IsDone() const { return qiuQianFinishCount_ >= MaxCount; }
  const std::deque<Draw>& GetLog() const { return logList_; }  // the newest first
  int GetResult() const { return resultIndex_; }
  static int64_t GetDiamonds(int stick) { return Cfg("QiuQianConfig")["reBindDiam"][stick].Int(); }

 private:
  void RegisterAllProtocols() override;
  void OnLog(int mode, const List<QiuQianCmd::Drawn>& draws);
  void OnInfo(int left, int made);
  void OnResult(int stick);
  void ShowResult();

  int qiuQianCount_ = 0, qiuQianFinishCount_ = 0;
  std::deque<Draw> logList_;
  int resultIndex_ = 0;  // 0: nothing was drawn yet
  bool isDoing_ = false;
};
