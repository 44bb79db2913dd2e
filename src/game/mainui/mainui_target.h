// The panels at the top of the screen while the role fights.
#pragma once
#include "engine/widgets/hp_bar.h"
#include "game/mainui/mainui_buff_tip.h"
#include "game/mainui/mainui_part.h"

// Many bars in one: below each waits the next.
class BossBar : public XHpBar {
 public:
  void SetShare(float share);
  int GetLeft() const { return left_; }
  void Draw(Canvas& canvas) override;

 private:
  int left_ = -1;
};

// Whom the role fights: the boss, and who is selected when that is somebody else. A touch shows what can be done with them.
class MainuiTarget : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnResize() override;
  void StandBelow(const std::string& panel, bool on);  // one that others have at the upper edge

 private:
  void OnSelect(Object* who);
  void ForgetWhoIsFar(int x, int y);
  void FlushBoss();
  void FlushTarget();
  void FlushBuffs();
  Object* GetFoe() const { return target_ ? target_.get() : boss_.get(); }
  void OnTouch(Object* who);

  static constexpr const char* kPanel = "Target";
  std::set<std::string> above_;
  Weak<Object> boss_, target_;
  bool fights_ = false;  // by itself, and the next one follows
  Ref<BossBar> boss_bar_;
  Ref<XHpBar> hp_;
  Own<MainuiBuffTip> buff_tip_;
};
