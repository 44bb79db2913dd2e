#include "engine/widgets/check_box.h"

Ref<XCheckBox> XCheckBox::create(const std::string& box, const std::string& box_selected,
                                 const std::string& box_disabled, const std::string& mark,
                                 const std::string& mark_disabled, bool) {
  auto made = Make<XCheckBox>();
  made->Init(box, box_selected, box_disabled);
  made->enabled_mark_ = mark;
  made->disabled_mark_ = mark_disabled.empty() ? mark : mark_disabled;
  made->mark_ = XImage::create(mark);
  made->mark_->setPosition(made->getContentSize().width / 2, made->getContentSize().height / 2);
  made->addChild(made->mark_);
  made->setSelected(false);
  return made;
}

void XCheckBox::OnEnabled() {
  XButton::OnEnabled();
  mark_->loadTexture(isEnabled() ? enabled_mark_ : disabled_mark_);
}

void XCheckBox::Click() {
  setSelected(!isSelected());
  XButton::Click();
}
