// Whom the role fights: the boss, and who is selected when that is somebody else. A touch shows what can be done with them.
#pragma once
#include "engine/widgets/hp_bar.h"
#include "game/mainui/mainui_part.h"

class MainuiTarget : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnResize() override;

 private:
  class BossBar;
  void OnSelect(Object* who);
  void FlushBoss();
  void FlushTarget();
  void OnTouch(Object* who);

  Weak<Object> boss_, target_;
  Ref<BossBar> boss_bar_;
  Ref<XHpBar> hp_;
};
