// A box that a click marks and unmarks.
#pragma once
#include "engine/widgets/button.h"

// A button that keeps no flag for being selected: the visibility of its mark is the state, so the
// two can't disagree.
class XCheckBox : public XButton {
 public:
  static Ref<XCheckBox> create(const std::string& box, const std::string& box_selected = "",
                               const std::string& box_disabled = "", const std::string& mark = "",
                               const std::string& mark_disabled = "", bool is_sheet = true);
  const char* getKind() const override { return "XCheckBox"; }
  void setSelected(bool selected) { mark_->setVisible(selected); }
  bool isSelected() const { return mark_->isVisible(); }

 protected:
  void OnEnabled() override;
  void Click() override;

 private:
  // Made by create; selecting, clicking and enabling use it without a check for null.
  Ref<XImage> mark_;
  std::string enabled_mark_, disabled_mark_;
};
