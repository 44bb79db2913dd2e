/*
 * Climbs from the edit box through its parents, stops at the first one with a fitting button
 * anywhere below it, and clicks the largest there.
 */
#include "ui/input/main_button.h"

#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/touch.h"
#include "engine/text/edit_box.h"
#include "engine/widgets/button.h"

namespace {

// The largest button with a text, but no blue one, as those are for the other choice.
void FindLargest(const XNode& node, XButton*& largest) {
  auto area = [](const XNode& button) {
    return button.getContentSize().width * button.getContentSize().height;
  };
  for (const auto& child : node.getChildren()) {
    auto* button = dynamic_cast<XButton*>(child.get());
    const bool is_choice = button && button->getTitleLabel() && !button->isToggle() &&
                           button->getPath().find("blue") == std::string::npos;
    // The router has to find this very button at its middle, so one that lies under another target
    // is passed over. Of two equally large buttons, the first one met stays.
    if (is_choice && (!largest || area(*button) > area(*largest)) &&
        Engine::Get<TouchRouter>().Find(MiddleOnScreen(*button)) == button)
      largest = button;
    FindLargest(*child, largest);
  }
}

}  // namespace

void PressMainButton(XEditBox* box) {
  XButton* button = nullptr;
  for (XNode* up = box->getParent(); up && !button; up = up->getParent()) FindLargest(*up, button);
  Node(button).Click();
}
