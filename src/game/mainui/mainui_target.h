// The panels at the top of the screen while the role fights.
#pragma once
#include "engine/widgets/hp_bar.h"
#include "game/mainui/mainui_buff_tip.h"
#include "game/mainui/mainui_part.h"

// An HP bar in ten layers: behind each the next one shows.
class BossBar : public XHpBar {
 public:
  void SetShare(float share);
  int GetLeft() const { return left_; }
  void Draw(Canvas& canvas) override;

 private:
  int left_ = -1;
};

// The boss, and the selected target if that is another one. A tap opens the menu of a player or the details of a monster.
class MainuiTarget : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnResize() override;
  void MoveBelow(const std::string& panel, bool on);  // a panel of another feature at the upper edge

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
  int64_t shown_boss_ = 0, shown_target_ = 0;  // ids
  bool fights_ = false;  // in auto-battle, which soon finds the next target
  Ref<BossBar> boss_bar_;
  Ref<XHpBar> hp_;
  Own<MainuiBuffTip> buff_tip_;
};
