// The notice that a boss has appeared, see Boss::Notice.
#pragma once
#include "game/boss/api.h"
#include "ui/base_view.h"

class BossRemindView : public BaseView {
 public:
  void Show(const Boss::Notice& boss);

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  void CloseCallBack() override { CancelQuest(timer_); }

 private:
  void OnSecond();
  Boss::Notice param_;
  int left_ = 0, timer_ = 0;
};
