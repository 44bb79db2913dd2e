#include "game/quest/quest_ctrl.h"

#include <ranges>

#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/clientcmd/api.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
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
#include "ui/notice/announce_view.h"

MODULE(QuestCtrl);

// In seconds.
static constexpr double kSoon = 0.1;   // polling interval while auto-quest is active
static constexpr double kStands = 2;   // polling interval otherwise
static constexpr double kCalm = 1;     // pause after the last block, as changes often come in a row
static constexpr double kShown = 2.5;  // pause after a rebirth or a change of equipment
static constexpr double kOffers = 6;   // most time for offers of equipment, each of which is shown for 5 s
static constexpr double kReads = 20;   // idle time in a window before it shows the next quest's page
static constexpr double kChooses = GuajiCtrl::kLeadsOn;  // time for the player to choose what to do next

QuestCtrl::State QuestCtrl::StateOf(const TaskPtr& quest) { return {quest->task_id, quest->task_state}; }

void QuestCtrl::Init() {
  BaseController::Init();
  cc_ = New<QuestCC>();
  daily_ = New<QuestDailyCC>();
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [] { Fire(Quest::EventUpdate); });
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, [this] { Settle(kShown); });
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { Settle(kShown); });
  Bind(MainUIEventType::UPDATE_LEFT_STATE, ON(CheckOtherNotice));
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(OnNewScene));
  Bind(Quest::EventUpdate, ON(CheckDot));
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(CheckDot));
  AddRunQuest(ON(Look), kStands);
}

// --- kinds of quests ---

static bool IsDoneInWindow(const TaskPtr& quest) {
  return IsInTable(int(quest->task_id), QuestCfg("quest_not_auto_list"));
}

// Quests for levels and equipment don't count: they only list ways to progress.
static bool OpensWindow(const TaskPtr& quest) {
  if (quest->task_state != QuestState::NotComplete || !IsDoneInWindow(quest) || quest->targets.empty())
    return false;
  const QuestTarget kind = GetKind(quest->targets.front());
  return kind != QuestTarget::ActorLevel && kind != QuestTarget::PutOnEquip;
}

// The next step is an NPC, a window or other monsters than those the role hunts.
static bool LeadsToOthers(const TaskPtr& quest) {
  if (quest->task_state == QuestState::Complete || quest->targets.empty()) return bool(quest->npc);
  const TaskInfo::Target& target = quest->targets.front();
  return OpensWindow(quest) ||
         (GetKind(target) == QuestTarget::KillMonster && !GuajiCtrl::Instance->IsHunting(int(target.id)));
}

// The server teleports the role to the next step.
static bool IsTakenThere(const TaskPtr& quest) {
  const Value ext = QuestCC::GetQuestExtById(quest->task_id);
  return (quest->task_state == QuestState::NotComplete && ext["acceptT"]) ||
         (quest->task_state == QuestState::Complete && ext["completeT"]);
}

// False if the quest can be handed in on the spot. In its dungeon it can't: that would end the dungeon.
static bool LeadsAway(const TaskPtr& quest) {
  return quest->task_state != QuestState::Complete || quest->npc || IsTakenThere(quest) ||
         SceneApi::GetFubenId() > 0;
}

// --- when auto-quest starts ---

static bool IsAutoLevel() { return RoleData::Instance->GetRoleLevel() <= QuestCfg("quest_auto_level").Int(); }

void QuestCtrl::CheckAutoQuest() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  is_in_its_window_ |= quest && QuestHlp::IsInItsWindow(*quest);
  news_in_ = SceneApi::GetSceneId();
  news_at_ = Status::NowTime;
  // Without delay, because it may close windows: the player may open others soon.
  if (quest && quest->task_state == QuestState::Complete && GlobalFunc::CheckInNormalPlay()) RunExt(quest);
  if (news_) return;
  news_ = AddRunQuest(ON(Look), kSoon);
}

void QuestCtrl::EndNews() {
  CancelQuest(news_);
  PointAt({});
}

// Upgrades made in the window may count for a quest. After closing it the player may open another one.
void QuestCtrl::GoonQuest() {
  if (!Engine::Get<Presses>().IsIdle(kCalm)) Settle(kChooses);
  Fire(Quest::EventUpdate);
}

void QuestCtrl::GoBack(const TaskPtr& quest) {
  EndNews();
  if (OpensWindow(quest)) led_to_window_ = StateOf(quest);
  is_back_ = true;
  GuajiCtrl::Instance->Follow();
}

// Resumes the main quest after a dungeon or a boss field, unless another goal resumes, or the quest's window has opened before: the player
// has closed that.
void QuestCtrl::OnNewScene() {
  is_back_ = false;
  const bool is_away = !GlobalFunc::CheckInNormalPlay() || BossField::IsForBosses(SceneApi::GetSceneId()),
             comes_back = std::exchange(is_away_, is_away) && !is_away;
  const TaskPtr quest = cc_->GetFirstMainQuest();
  const bool has_opened = quest && led_to_window_ == StateOf(quest);
  if (comes_back && !has_opened && !Guaji::IsOnWay()) CheckAutoQuest();
}

// Opens the quest's window again when its red dot appears, such as when missing material has arrived.
void QuestCtrl::CheckDot() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  const bool can_be_done = quest && OpensWindow(quest) && QuestHlp::HasDot(*quest),
             is_new = !std::exchange(can_be_done_, can_be_done) && can_be_done;
  if (is_new && led_to_window_ == StateOf(quest) && !QuestHlp::IsInItsWindow(*quest)) CheckAutoQuest();
}

const char* QuestCtrl::FindReasonNotToCall(const TaskPtr& quest) const {
  if (!quest) return "there is no main quest";
  if (cc_->LacksRoom(*quest)) return "its reward doesn't fit into the bag";
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  if (news_) {
    const bool has_gone = news_in_ != SceneApi::GetSceneId() && !guaji.IsQuesting();
    return has_gone && LeadsAway(quest) ? "the player has gone elsewhere" : nullptr;
  }
  const bool is_at_it =
      LeadsAway(quest) && guaji.GetQuest() == int(quest->task_id) && (guaji.IsOnWay() || guaji.GetPrey());
  if (is_at_it) return "the role is at it";
  if (RoleData::Instance->GetRoleLevel() <= 1) return "the player begins the first one";
  if (!IsAutoLevel()) return "above quest_auto_level it calls only with news";
  const bool has_window = quest->task_state == QuestState::NotComplete && IsDoneInWindow(quest);
  if (has_window || led_to_window_ == StateOf(quest)) return "without news it opens no window";
  if (SceneApi::GetFubenId() > 0) return "dungeons lead the role themselves";
  if (IsOpenByDef("NpcDialog")) return "somebody speaks to the player";
  return nullptr;
}

// --- what blocks it ---

// In a boss field auto-quest is off until the player taps the quest. Above quest_auto_level it stays on, as quests lead there themselves.
bool QuestCtrl::IsAwayForBosses() const {
  return IsAutoLevel() && !is_back_ && BossField::IsForBosses(SceneApi::GetSceneId());
}

bool QuestCtrl::IsAboutToMove() const { return news_ && !IsAwayForBosses(); }

// The player has pressed something since the quest changed, other than the answer to an announcement.
bool QuestCtrl::HasOtherPlans() const {
  constexpr double kFrame = 0.1;  // the answer is a press, too
  const Presses& presses = Engine::Get<Presses>();
  const double expected_at = std::max(news_at_, AnnounceView::GetAnsweredAt());
  return !presses.IsIdle(kChooses) && !presses.IsIdle(Status::NowTime - expected_at - kFrame);
}

static constexpr char kFights[] = "the role ends its fight";  // LeadOn checks for this one

// Returns the first reason that applies. Auto-quest neither interrupts the player nor leaves loot behind.
const char* QuestCtrl::FindReasonToWait(const TaskPtr& quest) const {
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role || role->IsRealDead()) return "there is no role that lives";
  if (!GlobalFunc::CheckInNormalPlay()) return "another dungeon or an activity goes on";
  if (!LeadsAway(quest)) return nullptr;  // it is handed in on the spot

  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  if (IsAwayForBosses()) return "the player has come for bosses";
  if (guaji.IsBesideQuest()) return "the role is at something beside it";
  if (Guaji::IsSteered()) return "the player leads the role, or something comes first";

  const BaseView* own = guaji.IsQuesting() ? ViewManager::GetView("NpcDialog") : nullptr;
  if (IsInWindow(own)) return "a window is open";
  if (IsInMenu()) return "a menu is open";
  if (HasOtherPlans()) return "the player has pressed something else";
  const bool is_in_its_dungeon = SceneApi::GetFubenId() > 0;  // which can't be entered again
  if (is_in_its_dungeon && SystemHintApi::HasTips()) return "the player reads what he has found";

  if (guaji.MayStrikeOn()) return "the player fights by hand";
  if (guaji.IsInAuto() && LeadsToOthers(quest)) return kFights;
  if (guaji.IsCollecting()) return "the role takes what lies there";
  if (Dig::GetOffered()) return "a boss's body can be dug up";
  if (is_in_its_dungeon && SceneApi::CanPickFallItem()) return "something lies there";

  const bool is_offered = IsOpenByDef("NewEquipView") && Status::NowTime < news_at_ + kOffers;
  if (is_offered && (IsDoneInWindow(quest) || QuestCC::GetBossFuBen(quest->task_id).index))
    return "something to wear is offered";
  const bool opens = OpensWindow(quest);
  if (opens && GlobalFunc::IsFighting(true)) return "its window would lie over a fight";
  if (opens && !Engine::Get<Presses>().IsIdle()) return "its window would come under the player's finger";
  return QuestHlp::HasWay(*quest) ? nullptr : "no way leads there";
}

// --- the next step ---

void QuestCtrl::Look() {
  const TaskPtr quest = cc_->GetFirstMainQuest();
  if (const char* reason = FindReasonNotToCall(quest)) {
    Tell(quest, reason);
    return EndNews();
  }
  if (LeadInWindow(quest) || LeadOn(quest)) EndNews();
}

void QuestCtrl::Settle(double seconds) { calm_from_ = std::max(calm_from_, Status::NowTime + seconds); }

bool QuestCtrl::LeadOn(const TaskPtr& quest) {
  const char* reason = FindReasonToWait(quest);
  if (reason == kFights && !EndSideQuest()) GuajiCtrl::Instance->FightToEnd();
  if (reason)
    Settle(kCalm);
  else if (LeadsAway(quest) && Status::NowTime < calm_from_)
    reason = "the player sees what has changed, or chooses";
  else if (LeadsToOthers(quest) && EndSideQuest())
    reason = "the role ends a side quest";
  Tell(quest, reason ? reason : "leads on");
  if (!reason) Lead(quest);
  return !reason;
}

// Finishes a side quest first if at least half of its monsters are killed and others are in reach.
bool QuestCtrl::EndSideQuest() {
  const auto is_half_done = [](const TaskPtr& quest) {
    if (!IsSideQuest(*quest) || quest->task_state != QuestState::NotComplete || quest->targets.empty())
      return false;
    const TaskInfo::Target& target = quest->targets.front();
    return GetKind(target) == QuestTarget::KillMonster && target.cur_value * 2 >= target.target_value &&
           int(target.scene_id) == SceneApi::GetSceneId() &&
           GuajiCtrl::Instance->SelectAtkTarget(int(target.id));
  };
  const auto quests = std::views::values(cc_->GetQuests());
  const auto found = std::ranges::find_if(quests, is_half_done);
  if (found == quests.end()) return false;
  QuestHlp::DoQuest(*found);
  GuajiCtrl::Instance->ResumeQuestWhen([quest = *found] {  // or no monsters are left
    return quest->task_state == QuestState::Complete || !GuajiCtrl::Instance->GetPrey();
  });
  return true;
}

// Opens the quest's window once. If the player closes it, he has to tap the quest.
void QuestCtrl::Lead(const TaskPtr& quest) {
  RunExt(quest);
  const bool was_in_window = IsInWindow();
  QuestHlp::DoQuest(quest);
  const bool opens = QuestHlp::IsInItsWindow(*quest) || (!was_in_window && IsInWindow());
  if (opens) led_to_window_ = StateOf(quest);
  if (!IsTakenThere(quest)) return;
  if (!Guaji::IsOnWay()) CrossServer::SetEnterSceneOpt(0, 0, CrossServer::AutoFight, 0);
  GuajiCtrl::Instance->FlyForTask(quest->task_id);
}

// For a quest that continues in the window where the last one was done: the guide hand points at its tab, or at the close button. After
// kReads idle seconds its page opens. If the player closes the window instead, he has to tap the quest.
bool QuestCtrl::LeadInWindow(const TaskPtr& quest) {
  const Presses& presses = Engine::Get<Presses>();
  const bool has_closed = is_in_its_window_ && !IsInWindow();
  is_in_its_window_ &= !has_closed;
  if (has_closed && seen_there_ == StateOf(quest)) {
    led_to_window_ = seen_there_;
    return true;
  }
  const bool is_here = is_in_its_window_ && OpensWindow(quest) && QuestHlp::IsInItsWindow(*quest),
             goes_on = is_here && (QuestHlp::IsOnItsPage(*quest) || presses.IsIdle(kReads));
  if (is_here) seen_there_ = StateOf(quest);
  const Node tab = is_here ? QuestHlp::GetTab(*quest) : Node();
  if (goes_on)
    Lead(quest);
  else if (!is_in_its_window_)
    PointAt({});
  else if (presses.IsIdle())
    PointAt(tab ? tab : BaseView::FindClose());
  return goes_on;
}

// From the right, as the next tab is below.
void QuestCtrl::PointAt(const Node& button) {
  if (!(button == pointed_)) std::exchange(pointed_, button).AddClickGuide(false);
  pointed_.AddClickGuide(bool(button), Node::From::Right);
}

// Once per quest state, or it would keep closing windows that the player has just opened.
void QuestCtrl::RunExt(const TaskPtr& quest) {
  const State now = StateOf(quest);
  if (std::exchange(ext_done_, now) == now) return;
  const double calm_from = calm_from_;
  QuestHlp::DoQuestExt(quest);
  calm_from_ = calm_from;  // no pause: the player didn't close the window himself
}

void QuestCtrl::Tell(const TaskPtr& quest, const char* what) {
  if (!ClientCmdApi::is_dev()) return;
  const std::string line = "[QuestCtrl]:" + (quest ? std::to_string(quest->task_id) + " " : "") + what;
  if (std::exchange(told_, line) != line) Log(line);
}

std::function<bool()> QuestCtrl::NextChange() const {
  const TaskPtr begun = cc_->GetFirstMainQuest();
  return [this, state = begun ? StateOf(begun) : State()] {
    const TaskPtr quest = cc_->GetFirstMainQuest();
    return quest && StateOf(quest) != state && GlobalFunc::CheckInNormalPlay() && !IsAwayForBosses();
  };
}

PROVIDE(Quest::CheckAutoQuest, QuestCtrl::CheckAutoQuest);
PROVIDE(Quest::GoonQuest, QuestCtrl::GoonQuest);
PROVIDE(Quest::NextChange, QuestCtrl::NextChange);
PROVIDE(Quest::IsAboutToMove, QuestCtrl::IsAboutToMove);
