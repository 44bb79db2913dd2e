/*
 * Decides what the preview window lists and which of two notices stand on the screen. Changed
 * conditions, finished loading and the two setters all end in CheckNoticeView, which compares what
 * is due with what is open. The setters' flags live in memory here and keep a followed notice
 * closed.
 */
#include "game/func_preview/func_preview_ctrl.h"

#include "game/activity/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"

MODULE(FuncPreviewCtrl);

constexpr const char *kPreviewCond = "CondId170", *kCrossCond = "CondId528", *kAway = "CondOnCrossServer";

void FuncPreviewCtrl::Init() {
  BaseController::Init();
  RegistRemind("AvoidCheat", "AvoidCheat", [] { return Misc::CanRecAvoidCheatReward(); });
  Bind(OtherEventType::GAME_COND_CHANGE, [this](Name cond) {
    if (cond == Name(kAway)) Activity::CheckOtherNotice();  // left notices depend on it, too
    for (const char* of : {kPreviewCond, kCrossCond, kAway})
      if (cond == Name(of)) CheckNoticeView();
  });
  Bind({LoginEventType::LOADING_COMPLETED, SceneEventType::SCENE_LOADING_STATE_QUIT},
       [this] { CheckNoticeView(); });
}

// Keeps the order of the table. A row with conditions shows while one of them holds, on any day; a
// row without shows until its day, so openDay 7 is listed on day 6 but not on day 7.
Value FuncPreviewCtrl::GetShowList() const {
  constexpr size_t kMost = 4;
  Value list = Value::NewTable();
  for (const Value& row : Cfg("FuncPreviewCfg")) {
    bool is_next = !row["cond"] && GetOpenServerDays() < row["openDay"].Int();
    for (const Value& cond : row["cond"]) is_next |= GameCondMgr::Instance->GetValue(Name(cond.View()));
    if (is_next && list.Count() < kMost) list.Push(row);
  }
  return list;
}

void FuncPreviewCtrl::SetIsOpen() {
  isOpened_ = true;
  CheckNoticeView();
}
void FuncPreviewCtrl::SetCrossOpen() {
  isCrossOpened_ = true;
  CheckNoticeView();
}

bool FuncPreviewCtrl::CheckNoticeView(bool is_taken) {
  if (IS_AUDIT_VERSION) return is_taken;
  auto is_due = [](const char* cond, bool was_opened) {
    return !IS_ON_CROSSSERVER && !was_opened && GameCondMgr::Instance->GetValue(cond);
  };
  auto show = [](const char* window, bool shows) {
    // A window that is already in the wanted state is left alone, so repeated checks don't reopen
    // it.
    if (shows == IsOpenByDef(window)) return;
    if (shows)
      OpenViewByDef(window);
    else
      CloseViewByDef(window);
  };
  if (IS_ON_CROSSSERVER) CloseViewByDef("ActOpenRemind");
  // Lists count from 1; with no first row there is nothing to preview and no notice.
  const bool preview = !is_taken && is_due(kPreviewCond, isOpened_) && GetShowList()[1],
             cross = is_due(kCrossCond, isCrossOpened_);
  show("PreviewNotice", preview);
  show("CrossActNotice", cross);
  // Tells the second notice whether the place at the edge is taken, so that it moves beside it.
  FlushOpenByDef("CrossActNotice", 0, "locate", {{"sth", is_taken || preview}});
  return is_taken || preview || cross;
}
