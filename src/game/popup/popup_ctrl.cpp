#include "game/popup/popup_ctrl.h"

#include "game/popup/api.h"
#include "ui/api.h"
#include "ui/notice/announce_view.h"
#include "ui/runtime/game_cond_mgr.h"

MODULE(PopupCtrl);

// Announces rows whose key names a window, at the level that opens it. Not if the window has further conditions that don't hold, nor if the
// server announces the row.
void PopupCtrl::ShowLevel(int level) {
  GameCondMgr& conds = *GameCondMgr::Instance;
  for (const auto& [key, row] : Cfg("SysOpenCfg").Pairs()) {
    const ViewDef* window = row["told"] ? nullptr : GetDefByStr(key.Str());
    const int64_t opens = window ? Cfg("GameCond")[window->v_open_cond]["RoleLevel"].Int() : 0;
    if (opens <= told_level_ || opens > level) continue;
    conds.Check(window->v_open_cond);  // the condition isn't updated to the new level yet
    if (conds.GetValue(window->v_open_cond)) AnnounceView::Add("SysOpen", {{"key", key}});
  }
  told_level_ = std::max(told_level_, level);
}

// Features may call this several times while they open.
void PopupCtrl::DelayShowSpecial(const std::string& key) {
  constexpr double kDelay = 1.5;
  if (!Cfg("SysOpenCfg")[key] || !waiting_.insert(key).second) return;
  AddDelayTimer(
      [this, key] {
        waiting_.erase(key);
        AnnounceView::Add("SysOpen", {{"key", key}});
      },
      kDelay);
}

PROVIDE(PopupApi::DelayShowSpecial, PopupCtrl::DelayShowSpecial);
PROVIDE(SysOpenApi::SetStart, PopupCtrl::SetStartLevel);
PROVIDE(SysOpenApi::Show, PopupCtrl::ShowLevel);
