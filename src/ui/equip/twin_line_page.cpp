/*
 * Shows one half of a line's slots at a time: 1 to places_, or the same number after them. The
 * flag shows_god_ decides which, and the button's red dot tells of better pieces in the hidden
 * half.
 */
#include "ui/equip/twin_line_page.h"

void TwinLinePage::LoadCallBack(int index, int loaded_times) {
  LinePage::LoadCallBack(index, loaded_times);
  Click("btnToggle", [this] { ShowKind(!shows_god_); });
}

void TwinLinePage::OnFlush(const Value& t, int index) {
  // With 6 places, a piece for slot 7 turns to the second kind before the page is flushed.
  if (const Value piece = t["fly"]) shows_god_ = piece["slot"].Int() > places_;
  LinePage::OnFlush(t, index);
}

void TwinLinePage::FlushPanel() {
  LinePage::FlushPanel();
  N("grpVice").SetVisible(!shows_god_);
  N("grpGod").SetVisible(shows_god_);
  N("btnToggle").SetText(shows_god_ ? "副件" : "主件").SetRemindFlag(HasBetterHidden());
}

void TwinLinePage::ShowKind(bool god) {
  shows_god_ = god;
  FlushPanel();
}

bool TwinLinePage::HasBetterHidden() const {
  if (!line->GetConfig().wear) return false;
  for (int pos = 1; pos <= places_; ++pos)
    if (line->HasBetter(shows_god_ ? pos : pos + places_)) return true;
  return false;
}
