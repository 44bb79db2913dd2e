#include "game/activity/activity_cc.h"

#include "game/activity/activity_ctrl.h"
#include "game/activity/activity_data.h"
#include "game/chat/api.h"
#include "game/mainui/api.h"
#include "game/scene/scene.h"
#include "ui/window/scene_opt_view.h"

void ActivityCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Activity;
  RegisterProtocol(21, ON(DoInfo));
  RegisterProtocol(22, [this](MsgReader&) { DoQuit(); });
  RegisterProtocol(45, ON(DoRank));
  RegisterProtocol(46, ON(DoRank));
  RegisterProtocol(50, ON(DoActivityOpen));
  RegisterProtocol(51, ON(DoBossRank));
  RegisterProtocol(59, [this](MsgReader& in) {
    invitationCode = in.Str();
    invitationCount = in.UChar();
    FlushOpenByDef("ActInvitationNpc");
  });
  RegisterProtocol(249, ON(OnMoneyTree));
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(CheckLevel));
}

// --- the one that the role takes part in ---

void ActivityCC::DoInfo(MsgReader& in) {
  curAct = int(in.UInt());
  const auto& all = DailyActivity::All();
  const auto activity =
      std::ranges::find(all, DAILY_ACTIVITY_TYPE(curAct), [](const DailyActivity* one) { return one->type; });
  if (activity != all.end()) {
    if ((*activity)->read) (*activity)->read(in);
    if (!cur_panels && !(*activity)->panels.empty()) {
      cur_panels = *activity;
      OpenPanels();
    }
  }
  Fire(Activity::EventUpdateInfo);
}

void ActivityCC::OpenPanels() {
  ViewManager::Instance->OpenPanels({cur_panels->panels.begin(), cur_panels->panels.end()});
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
}

void ActivityCC::DoQuit() {
  curAct = 0;
  if (cur_panels)
    for (const char* panel : std::exchange(cur_panels, nullptr)->panels) CloseViewByDef(panel);
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
}

void ActivityCC::AskToLeave(const std::function<void()>& go) {
  const bool ends = cur_panels && !cur_panels->follows && !has_agreed;
  auto* panel = ends ? dynamic_cast<SceneOptBaseView*>(ViewManager::GetView(cur_panels->panels[0])) : nullptr;
  if (!panel) return go();
  panel->AskExit([this, go] {
    has_agreed = true;  // also to what goes through here on its way
    go();
    has_agreed = false;
  });
}

void ActivityCC::DoRank(MsgReader& in) {
  const int my_rank = in.Short(), my_point = in.Int();
  Value list = Value::NewTable();
  for (int count = in.UChar(), rank = 1; rank <= count; ++rank) {
    const std::string name = in.Str();
    list.Push({{"rank", rank}, {"name", name}, {"point", in.Int()}});
  }
  Activity::ShowRankPoints(list, my_rank, my_point);
}

// --- which ones are open ---

void ActivityCC::DoActivityOpen(MsgReader& in) {
  const bool is_open = in.Char() == 1;
  const int type = in.Char();
  curOpenActList[type] = is_open;
  if (is_open) {
    Announce(type);
  } else {
    toCfg = {};
    ActivityCtrl::Instance->ActOpenRemindViewShowState({}, type);
  }
  TellCrossPlayers(is_open, DAILY_ACTIVITY_TYPE(type));
  Fire(Activity::EventOpenOrClose);
}

void ActivityCC::Announce(int type) {
  const Value record = ActivityData::Instance->GetOneActivityCfg(type);
  if (!record) return;
  const bool can = RoleData::Instance->GetRoleLevel() > record["level"].Int();
  toCfg = can ? Value() : record;
  if (can) ActivityCtrl::Instance->ActOpenRemindViewShowState(record);
}

void ActivityCC::TellCrossPlayers(bool is_open, DAILY_ACTIVITY_TYPE type) {
  if (is_open && type == DAILY_ACTIVITY_TYPE::CROSS_1V1) Chat::AddSystemMsg(L("CrossMatch.Tip21"));
  if (is_open || type != DAILY_ACTIVITY_TYPE::BING_XUE) return;
  const Value cfg = Cfg("CrossIcePalaceActCfg");
  if (GlobalFunc::CheckCombineCond(int(cfg["combinTimes"].Int()), int(cfg["combinDay"].Int())))
    Chat::AddSystemMsg(L("CrossServer.Bxtg20"));
}

void ActivityCC::CheckLevel() {
  if (toCfg && RoleData::Instance->GetRoleLevel() >= toCfg["level"].Int())
    ActivityCtrl::Instance->ActOpenRemindViewShowState(std::exchange(toCfg, {}));
}

// --- bosses ---

void ActivityCC::DoBossRank(MsgReader& in) {
  Value& list = bossRankList[in.LL()] = Value::NewTable();
  for (int count = in.UChar(); count > 0; --count) {
    const std::string name = in.Str();
    list.Push({{"name", name}, {"point", in.LL()}});
  }
  Fire(Activity::EventUpdateBossRank);
}

Value ActivityCC::GetBossRank(int64_t boss_id) const {
  const auto found = bossRankList.find(boss_id);
  return found == bossRankList.end() ? Value::NewTable() : found->second;
}

void ActivityCC::OnMoneyTree(MsgReader& in) {
  constexpr int kShaken = 47;
  if (Monster* tree = Scene::Instance ? Scene::Instance->GetFirstBoss() : nullptr)
    tree->AddEffect(kShaken, EffectType::Explode, 0, Point{0, 185});
  moneyTreeBo = in.UChar();
  FlushOpenByDef("BossMoneyTreeFB");
}

PROVIDE(Activity::curAct, ActivityCC::curAct);
PROVIDE(Activity::SendQuit, ActivityCC::SendQuit);
PROVIDE(Activity::DoQuit, ActivityCC::DoQuit);
PROVIDE(Activity::AskToLeave, ActivityCC::AskToLeave);
PROVIDE(Activity::GetActivityIsOpen, ActivityCC::GetActivityIsOpen);
PROVIDE(Activity::GetBossRank, ActivityCC::GetBossRank);
PROVIDE(Activity::moneyTreeBo, ActivityCC::moneyTreeBo);
PROVIDE(Activity::ResetMoneyTree, ActivityCC::ResetMoneyTree);
