// The panel with the rules of a feature. Its rule button calls RuleDescTipApi::Show(text).
#pragma once
#include "ui/base_view.h"

class RuleDescTip : public PopupView {
 public:
  void Show(const std::string& rules);

 protected:
  void InitSkin() override;
  void FlushPanel() override;

 private:
  std::string text_;
};
