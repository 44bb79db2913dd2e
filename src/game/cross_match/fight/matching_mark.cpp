#include "game/cross_match/fight/matching_mark.h"

#include "game/mainui/api.h"

XNode* MatchingMark::FindButton() const {
  for (const std::string& window : buttons_)
    if (XNode* button = Mainui::GetVisibleIcon(window)) return button;
  return nullptr;
}

void MatchingMark::Set(bool waits) {
  waits_ = waits;
  XNode* button = FindButton();
  if (!button) return;
  constexpr int kWaits = 122;
  const bool any = std::ranges::any_of(
      All(), [=](const MatchingMark* mark) { return mark->waits_ && mark->FindButton() == button; });
  Node(button).AddRemindEffect(any, {.y = 55, .id = kWaits});
}
