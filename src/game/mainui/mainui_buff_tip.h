// What works on the player's role: each buff with the time that it has left.
#pragma once
#include "feature.h"

class MainuiBuffTip : public XuiBaseView {
 public:
  void InitSkin() override;
  void LoadCallBack(int, int) override;
  void ShowBuff(const Value& buff);  // with what is known of this one, a row of StdBuff

 private:
  std::string GetText() const;
  void FitGround(const std::string& text);
  Value buff_;
};
