// Death of the player's role: opens the window with the ways back to life, and closes it once the role lives.
#pragma once
#include "feature.h"
#include "game/fuhuo/death_notice.h"
#include "game/misc/api.h"

class FuhuoCtrl : public BaseController {
  SINGLETON(FuhuoCtrl)
  void Init() override;
  void Open();
  static void SendFuhuoReq(REALIVE_TYPE kind) { Misc::SendFuhuo(kind); }

  std::string GetKillerText() const;
  const std::string& GetAdvice() const { return advice_; }  // against the next defeat; "": none
  bool HasNotice() const { return has_notice_; }            // until then the role can't revive on the spot
  // Seconds; 0 once they are over.
  int GetFreeTime() const { return GetLeft(free_end_); }
  int GetLockTime() const { return GetLeft(lock_end_); }

 private:
  void OnDeathNotice(SCDeathNotice& msg);
  void OnMainRoleHpChange();
  std::string ChooseAdvice() const;
  static int GetLeft(double end);

  std::string killer_name_, advice_;
  bool has_notice_ = false;             // of this death
  double free_end_ = 0, lock_end_ = 0;  // by the game's clock
  double last_blow_ = 0;
};
