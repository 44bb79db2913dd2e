/*
 * Follows the activity that the role is in and the opening and closing of all others. DoInfo hands
 * the details to the matching DailyActivity and opens its panels, which stay until DoQuit.
 * DoActivityOpen records each change and has ActivityCtrl add to or shorten its strip of
 * reminders; an activity above the role's level waits in toCfg_ until CheckLevel lets it through.
 * Views learn of changes through the fired events, and other folders reach the state through the
 * provided functions.
 */
#include "game/activity/activity_cc.h"

#include "game/activity/activity_ctrl.h"
#include "game/activity/activity_data.h"
#include "game/chat/api.h"
#include "game/mainui/api.h"
#include "game/scene/scene.h"
#include "ui/window/scene_opt_view.h"

void ActivityCC::RegisterAllProtocols() {
  using namespace ActivityCmd;
  RegisterProtocol(kInfo, ON(DoInfo));
  RegisterProtocol(kLeft, ON(DoQuit));
  // Both messages have the same layout, so one handler shows either.
  for (const auto& standing : {kSiegeStanding, kFlagStanding})
    RegisterProtocol(standing, [](const Standing& mine) {
      Activity::ShowRankPoints(ListRanks(mine.first), mine.rank, mine.points);
    });
  RegisterProtocol(kOpen, ON(DoActivityOpen));
  RegisterProtocol(kBossRanks, [this](int64_t boss, const List<RankedAs<LL>>& first) {
    bossRankList_[boss] = ListRanks(first);
    Fire(Activity::EventUpdateBossRank);
  });
  RegisterProtocol(kInvitation, [this](const std::string& code, int left) {
    invitationCode = code;
    invitationCount = left;
    FlushOpenByDef("ActInvitationNpc");
  });
  RegisterProtocol(ActivityCmd::kTreeShaken, ON(OnMoneyTree));
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(CheckLevel));
}

// --- the activity that the role takes part in ---

void ActivityCC::DoInfo(int64_t type, ActivityCmd::Details details) {
  // Set even if no DailyActivity has this type; such an activity just has no reader and no panels.
  curAct = int(type);
  const auto& all = DailyActivity::All();
  const auto activity =
      std::ranges::find(all, DAILY_ACTIVITY_TYPE(curAct), [](const DailyActivity* one) { return one->type; });
  if (activity != all.end()) {
    if ((*activity)->read) (*activity)->read(details.rest);
    // Details can come many times during an activity. They are read each time, but the panels open
    // only if none are recorded as open.
    if (!cur_panels_ && !(*activity)->panels.empty()) {
      cur_panels_ = *activity;
      OpenPanels();
    }
  }
  Fire(Activity::EventUpdateInfo);
}

void ActivityCC::OpenPanels() {
  ViewManager::Instance->OpenPanels({cur_panels_->panels.begin(), cur_panels_->panels.end()});
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
}

void ActivityCC::DoQuit() {
  curAct = 0;
  // The record is emptied before the first panel closes, so code that runs during the closing
  // already finds no activity with panels.
  if (cur_panels_)
    for (const char* panel : std::exchange(cur_panels_, nullptr)->panels) CloseViewByDef(panel);
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
}

void ActivityCC::AskToLeave(const std::function<void()>& go) {
  SceneOptBaseView* panel =
      has_agreed_ ? nullptr : SceneOptBaseView::FindIf([](const auto* one) { return one->ConfirmsExits(); });
  // Goes on at once if the player has just agreed or no open panel wants exits confirmed.
  if (!panel) return go();
  panel->AskExit([this, go] {
    // Set only while `go` runs. If it stayed set, the player would leave later activities without
    // being asked.
    has_agreed_ = true;  // `go` may ask again
    Guard(go);
    has_agreed_ = false;
  });
}

// --- open activities ---

void ActivityCC::DoActivityOpen(bool is_open, int type) {
  curOpenActList_[type] = is_open;
  if (is_open) {
    Announce(type);
  } else {
    toCfg_ = {};
    // An empty record tells ActivityCtrl to take this type off the strip.
    ActivityCtrl::Instance->ActOpenRemindViewShowState({}, type);
  }
  TellCrossPlayers(is_open, DAILY_ACTIVITY_TYPE(type));
  Fire(Activity::EventOpenOrClose);
}

// Shows the activity at once or, if the role's level is too low, keeps its record for CheckLevel.
// Types without a config are passed over.
void ActivityCC::Announce(int type) {
  const Value record = ActivityData::Instance->GetOneActivityCfg(type);
  if (!record) return;
  const bool can = RoleData::Instance->GetRoleLevel() > record["level"].Int();
  toCfg_ = can ? Value() : record;
  if (can) ActivityCtrl::Instance->ActOpenRemindViewShowState(record);
}

void ActivityCC::TellCrossPlayers(bool is_open, DAILY_ACTIVITY_TYPE type) {
  if (is_open && type == DAILY_ACTIVITY_TYPE::CROSS_1V1) Chat::AddSystemMsg(L("CrossMatch.Tip21"));
  // From here on only the end of this one activity matters; its message also depends on the two
  // conditions in the config.
  if (is_open || type != DAILY_ACTIVITY_TYPE::BING_XUE) return;
  const Value cfg = Cfg("CrossIcePalaceActCfg");
  if (GlobalFunc::CheckCombineCond(int(cfg["combinTimes"].Int()), int(cfg["combinDay"].Int())))
    Chat::AddSystemMsg(L("CrossServer.Bxtg20"));
}

void ActivityCC::CheckLevel() {
  // Taking the record out while passing it on makes the reminder appear once, not again at each
  // further level.
  if (toCfg_ && RoleData::Instance->GetRoleLevel() >= toCfg_["level"].Int())
    ActivityCtrl::Instance->ActOpenRemindViewShowState(std::exchange(toCfg_, {}));
}

// --- bosses ---

Value ActivityCC::GetBossRank(int64_t boss_id) const {
  // A boss without ranks gives an empty table, and asking about it adds no entry to the map.
  const auto found = bossRankList_.find(boss_id);
  return found == bossRankList_.end() ? Value::NewTable() : found->second;
}

void ActivityCC::OnMoneyTree(int times) {
  constexpr int kShaken = 47;
  // The effect needs a scene with a boss in it. Without one, the count is still kept and the
  // window still updated.
  if (Monster* tree = Scene::Instance ? Scene::Instance->GetFirstBoss() : nullptr)
    tree->AddEffect(kShaken, EffectType::Explode, 0, Point{0, 185});
  moneyTreeBo = times;
  FlushOpenByDef("BossMoneyTreeFB");
}

PROVIDE(Activity::curAct, ActivityCC::curAct);
PROVIDE(Activity::SendQuit, ActivityCC::SendQuit);
PROVIDE(Activity::DoQuit, ActivityCC::DoQuit);
PROVIDE(Activity::AskToLeave, ActivityCC::AskToLeave);
PROVIDE(Activity::GetActivityIsOpen, ActivityCC::GetActivityIsOpen);
PROVIDE(Activity::moneyTreeBo, ActivityCC::moneyTreeBo);
PROVIDE(Activity::ResetMoneyTree, ActivityCC::ResetMoneyTree);
