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
  std::string GetAdvice() const;  // against the next defeat
  // Seconds; 0 once they are over, or if there was no notice, as after a login with a dead role.
  int GetFreeTime() const { return GetLeft(free_end_); }
  int GetLockTime() const { return GetLeft(lock_end_); }

 private:
  void OnDeathNotice(SCDeathNotice& msg);
  void OnMainRoleHpChange();
  static int GetLeft(double end);

  std::string killer_name_;
  double free_end_ = 0, lock_end_ = 0;  // by the game's clock
  double last_blow_ = 0, died_ = 0;
};
