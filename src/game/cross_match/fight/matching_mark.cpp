/*
 * Finds the first visible button for a wait, then shows or clears the effect there by asking all
 * marks that point at it.
 */
#include "game/cross_match/fight/matching_mark.h"

#include "game/mainui/api.h"

XNode* MatchingMark::FindButton() const {
  for (const std::string& window : buttons_)
    if (XNode* button = Mainui::GetVisibleIcon(window)) return button;
  return nullptr;
}

void MatchingMark::Set(bool waits) {
  waits_ = waits;
  // Clearing keeps the old button, so the effect leaves where it was put.
  if (waits) marked_ = FindButton();
  constexpr int kWaits = 122;
  const bool any = std::ranges::any_of(
      All(), [&](const MatchingMark* mark) { return mark->waits_ && mark->marked_ == marked_; });
  marked_.AddRemindEffect(any, {.y = -55, .id = kWaits});
}
