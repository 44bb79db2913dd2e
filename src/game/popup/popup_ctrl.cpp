/*
 * Announces new functions through one popup, either by the role's level or, after a short delay,
 * by the key of a feature.
 */
#include "game/popup/popup_ctrl.h"

#include "game/popup/api.h"
#include "ui/api.h"
#include "ui/notice/announce_view.h"

MODULE(PopupCtrl);

static Value Functions(Name list) { return Cfg("CLIENT_GAME_GLOBAL_CFG")[list]; }

void PopupCtrl::ShowLevel(int level) {
  // With 10 told and a level of 12, the rows of levels 11 and 12 are announced.
  for (const auto& [key, row] : Functions("sys_open").Pairs())
    if (row["level"].Int() > told_level_ && row["level"].Int() <= level) AnnounceView::Add("SysOpen", row);
  // A lower level later doesn't bring old news back.
  told_level_ = std::max(told_level_, level);
}

// Features may call this several times while they open.
void PopupCtrl::DelayShowSpecial(const std::string& key) {
  constexpr double kDelay = 1.5;
  if (!Functions("special_sys_open")[key] || !waiting_.insert(key).second) return;
  AddDelayTimer(
      [this, key] {
        // From here on the same key can be announced again.
        waiting_.erase(key);
        AnnounceView::Add("SysOpen", Functions("special_sys_open")[key]);
      },
      kDelay);
}

PROVIDE(PopupApi::DelayShowSpecial, PopupCtrl::DelayShowSpecial);
PROVIDE(SysOpenApi::SetStart, PopupCtrl::SetStartLevel);
PROVIDE(SysOpenApi::Show, PopupCtrl::ShowLevel);
