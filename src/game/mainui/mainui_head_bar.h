// The panel of the player's role: name, level, HP, MP, combat power, buffs and PK mode.
#pragma once
#include "game/mainui/mainui_buff_tip.h"
#include "game/mainui/mainui_part.h"

class MainuiHeadBar : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;

 private:
  void FlushName();
  void FlushLevel();
  void FlushHp();
  void FlushMp();
  void FlushPower();
  void FlushPkMode();
  void FlushBuffs();
  void OnBuffChange(Object* who);
  void TellGains();
  Own<MainuiBuffTip> buff_tip_;
  int64_t levels_ = 0, power_ = 0;  // gained, and not yet shown
};
