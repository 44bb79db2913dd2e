#include "game/quest/quest_ctrl.h"

#include "game/activity/api.h"
#include "game/cross_server/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/quest/quest_hlp.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/busy.h"

void QuestCtrl::Init() {
  BaseController::Init();
  cc = New<QuestCC>();
  daily = New<QuestDailyCC>();
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [this] {
    Fire(Quest::EventUpdate);
    CheckNeedAuto();
  });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(CheckNeedAuto));
  Bind(MainUIEventType::UPDATE_LEFT_STATE, ON(CheckOtherNotice));
}

static bool IsAutoLevel() { return RoleData::Instance->GetRoleLevel() <= QuestCfg("quest_auto_level").Int(); }

void QuestCtrl::CheckNeedAuto() {
  constexpr double kInterval = 2;
  const bool need = RoleData::Instance->GetRoleLevel() > 1 && IsAutoLevel();
  if (!need) return CancelQuest(autoTimer);
  if (!autoTimer) autoTimer = AddRunQuest(ON(AutoQuestUpdate), kInterval);
}

// There is a corpse to dig at, and the player hasn't gone on yet.
bool QuestCtrl::HasLeftSomething() {
  const TaskPtr quest = cc->GetFirstMainQuest();
  return quest && quest->task_state == QuestState::Complete && cc->GetCurQuestExt()["notCompleteAuto"] &&
         ext_done != std::pair{int(quest->task_id), quest->task_state};
}

// Whoever steers the role, or has sent it somewhere, isn't torn away.
void QuestCtrl::AutoQuestUpdate() {
  const TaskPtr quest = cc->GetFirstMainQuest();
  if (!GlobalFunc::CheckInNormalPlay() || SceneApi::GetFubenId() > 0 || !quest || Guaji::IsCollecting())
    return;
  const bool waits = HasLeftSomething();
  if (waits && (!look_ends || IsInWindow())) return LookAround();  // whatever is open: it would go on to the next foe
  if (IsOpenByDef("NpcDialog") || IsInWindow() ||
      IsInTable(int(quest->task_id), QuestCfg("quest_not_auto_list")) || Guaji::IsSteered() ||
      Guaji::GetMoveTask() == int(quest->task_id))
    return;
  if (waits) return LookAround();
  look_ends = 0;
  if (led_to_window != std::pair{int(quest->task_id), quest->task_state}) GoOn(quest);
}

// A window that it leads to opens once by itself: who has closed that presses the quest for more.
void QuestCtrl::GoOn(const TaskPtr& quest) {
  const bool was_in_window = IsInWindow();
  const std::pair state{int(quest->task_id), quest->task_state};
  QuestHlp::DoQuest(quest);
  if (!was_in_window && IsInWindow()) led_to_window = state;
}

// The role stays beside what it has fought for, until the player goes on or has had the time to take it: under a window nobody
// sees it.
void QuestCtrl::LookAround() {
  constexpr double kLook = 15;
  if (RoleData::Instance->IsEntityState(EntityState::StateDig)) return;
  if (!look_ends) {
    look_ends = Status::NowTime + kLook;
    if (MainRole* role = Scene::Instance->GetMainRole()) role->StopMove();
    Fire(ObjectEventType::BE_SELECT, nullptr, "select");  // the board over the corpse hides from who fights
  } else if (IsInWindow()) {
    look_ends = Status::NowTime + kLook;
  } else if (Status::NowTime > look_ends) {
    look_ends = 0;
    CheckAutoQuest();
  }
}

void QuestCtrl::CheckAutoQuest() {
  constexpr double kDelay = 0.1;
  if (!GlobalFunc::CheckInNormalPlay()) return;
  RunExt(cc->GetFirstMainQuest());
  if (!timer) timer = AddDelayTimer(ON(Go), kDelay);
}

// Again and again they would close the window that the player has just opened.
void QuestCtrl::RunExt(const TaskPtr& quest) {
  if (!quest) return;
  const std::pair state{int(quest->task_id), quest->task_state};
  if (std::exchange(ext_done, state) != state) QuestHlp::DoQuestExt(quest);
}

// Functions that have opened are told one after the other, and who closes a window may open another.
bool QuestCtrl::IsCalm(bool in_window) {
  constexpr double kCalm = 1;
  if (in_window || Guaji::IsCollecting() || IsOpenByDef("SysOpen")) calm_from = Status::NowTime + kCalm;
  return Status::NowTime >= calm_from;
}

// As soon as the role can move, has taken what it fought for, and the player has closed what is open: a new function that is
// told of would stop it, and somebody who reads isn't taken elsewhere.
void QuestCtrl::Go() {
  timer = 0;
  const TaskPtr quest = cc->GetFirstMainQuest();
  if (!quest || !GlobalFunc::CheckInNormalPlay()) return;
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role) return;
  const bool leads_away = quest->task_state != QuestState::Complete || quest->npc;
  const bool is_calm = IsCalm(leads_away && IsInWindow() && !IsOpenByDef("NpcDialog"));
  if (is_calm && role->CanDoMove()) return GoOn(quest);
  timer = AddDelayTimer(ON(Go), kAgain);
}

void QuestCtrl::GoonQuest() {
  if (IsAutoLevel() && SceneApi::GetFubenId() <= 0 && cc->GetFirstMainQuestIsComplete() &&
      !HasLeftSomething())
    CheckAutoQuest();
}

void QuestCtrl::TransferSoon(double delay) {
  constexpr int kAutoFight = 4;  // of the plans for the arrival
  if (transfer_timer) return;
  transfer_timer = AddDelayTimer(
      [this] {
        transfer_timer = 0;
        if (!IsCalm(IsInWindow())) return TransferSoon(kAgain);
        const TaskPtr quest = cc->GetFirstMainQuest();
        if (!quest) return;
        CrossServer::SetEnterSceneOpt(0, 0, kAutoFight, 0);
        Misc::SendQuestTransfer(quest->task_id);
        Guaji::SetGuajiType(GuajiType::Auto);
      },
      delay);
}

void QuestCtrl::ShowPlot(int plot, Fn<void()> end) {
  OpenFlushByDef("PlotDialog", 0, "show",
                 {{"id", plot}, {"callBack", std::make_shared<Fn<void()>>(std::move(end))}});
}

// Dungeons and boss fields have panels at that place.
void QuestCtrl::CheckOtherNotice() {
  bool is_taken = !GlobalFunc::CheckInNormalPlay(), is_shown = false;
  for (const auto& [order, notice] : LeftNotice::All()) {
    const bool shows = !is_taken && notice->is_wanted();
    shows ? OpenFlushByDef(notice->window) : CloseViewByDef(notice->window);
    is_taken |= shows;
    is_shown |= shows;
  }
  if (std::exchange(has_left_notice, is_shown) != is_shown) Mainui::UpdateForNotice();
}

PROVIDE(Activity::CheckOtherNotice, QuestCtrl::CheckOtherNotice);
PROVIDE(Activity::HasLeftNotice, QuestCtrl::HasLeftNotice);
PROVIDE(Quest::CheckAutoQuest, QuestCtrl::CheckAutoQuest);
PROVIDE(Quest::GoonQuest, QuestCtrl::GoonQuest);
PROVIDE(Quest::ShowPlot, QuestCtrl::ShowPlot);
