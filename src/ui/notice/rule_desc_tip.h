// The panel with the rules of a feature. Its rule button calls RuleDescTipApi::Show(text).
#pragma once
#include "ui/base_view.h"
#include "ui/types.h"

class RuleDescTip : public PopupView {
 public:
  void Show(const RuleDescTipApi::Rules& rules);

 protected:
  void InitSkin() override;
  void FlushPanel() override;

 private:
  RuleDescTipApi::Rules rules_{std::string()};
};
