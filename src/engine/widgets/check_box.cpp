/*
 * Builds a button with a mark on top, whose visibility is the selected state. A click flips the
 * mark, and enabling or disabling swaps its picture. Boxes from create also take presses on the
 * text that follows them among their parent's children.
 */
#include "engine/widgets/check_box.h"

#include <algorithm>

#include "engine/text/text.h"

namespace {

// The text after the box in the layout is its label, and takes presses for it.
struct LabelledBox : XCheckBox {
  bool HitTest(Point world) const override {
    if (XCheckBox::HitTest(world)) return true;
    if (!getParent()) return false;
    const auto& all = getParent()->getChildren();
    const auto next = std::ranges::find(all, this, &Ref<XNode>::get) + 1;
    // Null if the box is the last child or the next one isn't a text; then only the box itself
    // takes presses.
    auto* label = next == all.end() ? nullptr : dynamic_cast<XTextWidget*>(next->get());
    return label && label->isVisible() && label->getTextBox().Contains(label->convertToNodeSpace(world));
  }
};

}  // namespace

Ref<XCheckBox> XCheckBox::create(const std::string& box, const std::string& box_selected,
                                 const std::string& box_disabled, const std::string& mark,
                                 const std::string& mark_disabled, bool) {
  Ref<XCheckBox> made = Make<LabelledBox>();
  made->Init(box, box_selected, box_disabled);
  made->enabled_mark_ = mark;
  made->disabled_mark_ = mark_disabled.empty() ? mark : mark_disabled;
  made->mark_ = XImage::create(mark);
  // Needs the size that Init took from the box picture.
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
  // Flips before the base class handles the click, so that a listener run there reads the new
  // state.
  setSelected(!isSelected());
  XButton::Click();
}
