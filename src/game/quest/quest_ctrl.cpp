#include "game/quest/quest_ctrl.h"

#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/activity/api.h"
#include "game/cross_server/api.h"
#include "game/equip/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/quest/quest_hlp.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/busy.h"

MODULE(QuestCtrl);

QuestCtrl::State QuestCtrl::StateOf(const TaskPtr& quest) { return {quest->task_id, quest->task_state}; }

static int GetPlace() { return SceneApi::GetFubenId() > 0 ? 0 : SceneApi::GetSceneId(); }

void QuestCtrl::Init() {
  BaseController::Init();
  cc_ = New<QuestCC>();
  daily_ = New<QuestDailyCC>();
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [this] {
    Fire(Quest::EventUpdate);
    CheckNeedAuto();
  });
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, [this] { shown_until_ = Status::NowTime + kShown; });
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { worn_at_ = Status::NowTime; });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(CheckNeedAuto));
  Bind(MainUIEventType::UPDATE_LEFT_STATE, ON(CheckOtherNotice));
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(OnNewScene));
  Bind(ObjectEventType::MAIN_ROLE_DEAD, [this] {  // nobody is sent back to where he was beaten
    if (!GetPlace()) CancelQuest(timer_);
  });
  Bind(Quest::EventUpdate, ON(CheckDot));
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(CheckDot));
}

static bool IsDoneInWindow(const TaskPtr& quest) {
  return IsInTable(int(quest->task_id), QuestCfg("quest_not_auto_list"));
}

// It is no fight that the player looks for.
static bool OpensWindow(const TaskPtr& quest) {
  if (quest->task_state != QuestState::NotComplete || !IsDoneInWindow(quest) || quest->targets.empty())
    return false;
  const QuestTarget kind = GetKind(quest->targets.front());
  return kind != QuestTarget::ActorLevel && kind != QuestTarget::PutOnEquip;
}

// It asks for others than those whom the role fights.
static bool LeadsToOthers(const TaskPtr& quest) {
  if (quest->task_state == QuestState::Complete || quest->targets.empty()) return bool(quest->npc);
  const TaskInfo::Target& target = quest->targets.front();
  return GetKind(target) == QuestTarget::KillMonster && !GuajiCtrl::Instance->IsHunting(int(target.id));
}

// At once, in place of on foot.
static bool IsTakenThere(const TaskInfo& quest) {
  const Value ext = QuestCC::GetQuestExtById(quest.task_id);
  return (quest.task_state == QuestState::NotComplete && ext["acceptT"]) ||
         (quest.task_state == QuestState::Complete && ext["completeT"]);
}

static bool IsAutoLevel() { return RoleData::Instance->GetRoleLevel() <= QuestCfg("quest_auto_level").Int(); }

// Whoever has gone to where bosses are fights there until he presses his quest. Later ones send the role there themselves.
bool QuestCtrl::IsAwayForBosses() const {
  return IsAutoLevel() && !is_back_ && BossField::IsForBosses(SceneApi::GetSceneId());
}

bool QuestCtrl::IsCalling() const { return timer_ && !IsAwayForBosses(); }

void QuestCtrl::CheckNeedAuto() {
  constexpr double kInterval = 2;
  const bool need = RoleData::Instance->GetRoleLevel() > 1 && IsAutoLevel();
  if (!need) return CancelQuest(autoTimer_);
  if (!autoTimer_) autoTimer_ = AddRunQuest(ON(AutoQuestUpdate), kInterval);
}

// It asks again and again, though nothing has changed.
void QuestCtrl::AutoQuestUpdate() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  if (timer_ || !quest || SceneApi::GetFubenId() > 0 || IsDoneInWindow(quest)) return;
  if (Guaji::GetMoveTask() == int(quest->task_id)) return;
  if (led_to_window_ == StateOf(quest)) return;
  CallSoon({});
}

// Out of a dungeon, or back from bosses, the role is at its quest again, which may be elsewhere by now, or done.
void QuestCtrl::OnNewScene() {
  is_back_ = false;
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  const bool is_away = !GlobalFunc::CheckInNormalPlay() || BossField::IsForBosses(SceneApi::GetSceneId()),
             was_away = std::exchange(is_away_, is_away);
  if (guaji.IsOnWay()) return;
  const TaskPtr at = cc_->GetQuestInfo(guaji.GetQuest());
  if (at && IsSideQuest(*at) && at->task_state == QuestState::NotComplete) return QuestHlp::DoQuest(at);
  const TaskPtr quest = cc_->GetFirstMainQuest();
  const bool is_done = cc_->GetFirstMainQuestIsComplete() &&
                       cc_->GetCurQuestExt()["notCompleteAuto"].IsNil() && !(is_away && quest->npc);
  if (guaji.IsQuesting() || (was_away && (is_done || !is_away))) CheckAutoQuest();
}

// A window that it leads to opens once by itself: who has closed that presses the quest for more.
void QuestCtrl::Lead(const TaskPtr& quest, bool flies) {
  const bool was_in_window = IsInWindow();
  QuestHlp::DoQuest(quest);
  const bool opens = QuestHlp::IsInItsWindow(*quest) || (!was_in_window && IsInWindow());
  if (opens) led_to_window_ = StateOf(quest);
  if (!flies) return;
  if (!Guaji::IsOnWay()) CrossServer::SetEnterSceneOpt(0, 0, CrossServer::AutoFight, 0);
  GuajiCtrl::Instance->FlyForTask(quest->task_id);
}

// The role takes what its foes have left, and the player may want to dig. Out of a dungeon nobody comes back for that, or to read what it
// was.
static bool HasToStay() {
  const BaseView* own = GuajiCtrl::Instance->IsQuesting() ? ViewManager::GetView("NpcDialog") : nullptr;
  return Guaji::IsCollecting() || IsBusy(own) ||
         (SceneApi::GetFubenId() > 0 && (SceneApi::CanPickFallItem() || SystemHintApi::HasTips()));
}

void QuestCtrl::CheckAutoQuest() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  is_in_its_window_ |= quest && QuestHlp::IsInItsWindow(*quest);
  CallSoon(GetPlace());
}

void QuestCtrl::CallSoon(News news) {
  constexpr double kSoon = 0.1;
  CancelQuest(timer_);
  timer_ = AddDelayTimer(
      [=, this] {
        timer_ = 0;
        Call(news);
      },
      kSoon);
}

// Again and again they would close the window that the player has just opened.
void QuestCtrl::RunExt(const TaskPtr& quest) {
  if (!quest) return;
  const State now = StateOf(quest), before = std::exchange(ext_done_, now);
  if (now != before) QuestHlp::DoQuestExt(quest, now.first == before.first);
}

// Whoever has left its window to fetch what that takes has it now.
void QuestCtrl::CheckDot() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  const bool can_be_done = quest && OpensWindow(quest) && QuestHlp::HasDot(*quest),
             is_new = !std::exchange(can_be_done_, can_be_done) && can_be_done;
  if (is_new && led_to_window_ == StateOf(quest) && !QuestHlp::IsInItsWindow(*quest)) CheckAutoQuest();
}

// Functions that have opened are told one after the other, and who closes a window may open another. None opens over a fight; but among
// many foes the last one never ends.
bool QuestCtrl::IsCalm(const TaskPtr& quest) {
  constexpr double kCalm = 1, kMost = 6;
  const bool is_new = Status::NowTime < called_since_ + kMost,
             fights = GlobalFunc::IsFighting(true) ||
                      (is_new && (Guaji::GetGuajiType() != GuajiType::None || GlobalFunc::IsFighting()));
  if (HasToStay() || (OpensWindow(quest) && (fights || !Engine::Get<Presses>().IsIdle())))
    calm_from_ = Status::NowTime + kCalm;
  return Status::NowTime >= calm_from_;
}

// The role has been reborn, puts on what it was given, or hears of something new: no window closes or opens over that.
bool QuestCtrl::IsShowing(const TaskPtr& quest) const {
  constexpr double kDresses = 6;  // there may be many boxes
  const double now = Status::NowTime;
  const bool leads_off = IsDoneInWindow(quest) || (quest->task_state == QuestState::NotComplete &&
                                                   QuestCC::GetBossFuBen(quest->task_id).index),
             is_dressing =
                 (IsOpenByDef("NewEquipView") && now < called_since_ + kDresses) || now < worn_at_ + kShown;
  return now < shown_until_ || IsOpenByDef("SysOpen") || IsOpenByDef("NewSkillView") || IsInMenu() ||
         (leads_off && is_dressing);
}

// Whoever steers the role, or has sent it somewhere, is torn away by no question; nor by news, once he has gone elsewhere.
bool QuestCtrl::IsOver(News news) {
  const int place = GetPlace();
  if (!news) return !IsAutoLevel() || !place || Guaji::IsSteered() || IsOpenByDef("NpcDialog");
  return *news && place && *news != place && !GuajiCtrl::Instance->IsQuesting();
}

// As soon as the role can move, has taken what it fought for, and the player has closed what is open: a new function that is
// told of would stop it, and somebody who reads isn't taken elsewhere.
void QuestCtrl::Call(News news) {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  is_in_its_window_ &= IsInWindow();
  if (!is_in_its_window_) PointAt({});
  if (!quest || !role || IsOver(news)) return;
  if (const State state = StateOf(quest); std::exchange(called_, state) != state)
    called_since_ = Status::NowTime;
  const bool is_in_dungeon = !GetPlace(), flies = news && IsTakenThere(*quest),
             leads_away = flies || quest->task_state != QuestState::Complete || quest->npc || is_in_dungeon,
             is_at_other = IsAwayForBosses() || GuajiCtrl::Instance->IsBesideQuest() || Guaji::IsSteered(),
             has_to_wait = (is_in_dungeon && news.value_or(0)) || !GlobalFunc::CheckInNormalPlay() ||
                           (leads_away && is_at_other);
  if (has_to_wait || IsShowing(quest)) return CallSoon(news);

  RunExt(quest);
  const bool opens = OpensWindow(quest);
  if (opens || LeadsToOthers(quest)) GuajiCtrl::Instance->FightToEnd();
  const bool is_calm = IsCalm(quest);
  if ((is_calm || !leads_away) && role->CanDoMove()) return Lead(quest, flies);
  // Behind a window nobody stands still to be beaten.
  if (!opens && Guaji::GetGuajiType() == GuajiType::None && IsInWindow() && GlobalFunc::IsFighting())
    Guaji::SetGuajiType(GuajiType::Auto);
  if (is_calm || !is_in_its_window_ || !LeadInWindow(quest)) CallSoon(news);
}

// The one before was done there: on to the page of this one, or out. Who reads on is led there later. False: he isn't there yet.
bool QuestCtrl::LeadInWindow(const TaskPtr& quest) {
  constexpr double kReads = 20;
  const Presses& presses = Engine::Get<Presses>();
  const bool is_here = OpensWindow(quest) && QuestHlp::IsInItsWindow(*quest),
             goes_on = is_here && (QuestHlp::IsOnItsPage(*quest) || presses.IsIdle(kReads));
  if (goes_on) {
    Lead(quest, false);
    PointAt({});
  } else if (presses.IsIdle()) {
    const Node tab = is_here ? QuestHlp::GetTab(*quest) : Node();
    PointAt(tab ? tab : BaseView::FindClose());
  }
  return goes_on;
}

// From the side: below stands the next tab.
void QuestCtrl::PointAt(const Node& button) {
  if (!(button == pointed_)) std::exchange(pointed_, button).AddClickGuide(false);
  pointed_.AddClickGuide(bool(button), Node::From::Right);
}

void QuestCtrl::GoonQuest() {
  Fire(Quest::EventUpdate);  // what was raised there may count for one
  is_in_its_window_ = false;
  if (IsAutoLevel() && SceneApi::GetFubenId() <= 0 && cc_->GetFirstMainQuestIsComplete()) CheckAutoQuest();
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
  if (std::exchange(has_left_notice_, is_shown) != is_shown) Mainui::UpdateForNotice();
}

// Who fights where he likes does so until his main quest has news, or he presses it.
std::function<bool()> QuestCtrl::LeaveAlone() const {
  const TaskPtr begun = cc_->GetFirstMainQuest();
  return [this, state = begun ? StateOf(begun) : State()] {
    const TaskPtr quest = cc_->GetFirstMainQuest();
    const bool may_lead = GlobalFunc::CheckInNormalPlay() && !IsAwayForBosses();
    return may_lead && quest && StateOf(quest) != state;
  };
}

PROVIDE(Activity::CheckOtherNotice, QuestCtrl::CheckOtherNotice);
PROVIDE(Activity::HasLeftNotice, QuestCtrl::HasLeftNotice);
PROVIDE(Quest::CheckAutoQuest, QuestCtrl::CheckAutoQuest);
PROVIDE(Quest::GoonQuest, QuestCtrl::GoonQuest);
PROVIDE(Quest::LeaveAlone, QuestCtrl::LeaveAlone);
PROVIDE(Quest::IsCalling, QuestCtrl::IsCalling);
PROVIDE(Quest::ShowPlot, QuestCtrl::ShowPlot);
