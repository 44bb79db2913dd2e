// Chooses the notice at the left edge of the screen.
#include "game/activity/api.h"
#include "game/mainui/api.h"
#include "game/quest/quest_ctrl.h"

// A review build has no notices. In dungeons and activities a scene panel takes that place.
void QuestCtrl::CheckOtherNotice() {
  bool is_taken = IS_AUDIT_VERSION || !GlobalFunc::CheckInNormalPlay();
  for (const auto& [order, notice] : LeftNotice::All()) {
    const bool shows = !is_taken && notice->is_wanted();
    shows ? OpenFlushByDef(notice->window) : CloseViewByDef(notice->window);
    is_taken |= shows;
  }
  Mainui::UpdateForNotice();
}

bool QuestCtrl::HasLeftNotice() const {
  return std::ranges::any_of(LeftNotice::All(),
                             [](const auto& notice) { return IsOpenByDef(notice.second->window); });
}

PROVIDE(Activity::CheckOtherNotice, QuestCtrl::CheckOtherNotice);
PROVIDE(Activity::HasLeftNotice, QuestCtrl::HasLeftNotice);
