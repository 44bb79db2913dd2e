/*
 * Keeps the client's picture of the team: members, requests, teams nearby, team chat and prayers.
 * Handlers of server messages store what they are told and then fire events, at which views read
 * the new state. Most player actions only send a request, and the picture changes when the server
 * answers. The end of the code links it to other modules through ports, entries of the player menu
 * and a measure of prestige.
 */
#include "game/team/team_cc.h"

#include "game/friend/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/shen_wei/api.h"
#include "game/welfare/api.h"
#include "ui/api.h"
#include "ui/people/person_menu.h"
#include "ui/rich_text/rich_text_util.h"

void TeamCC::Init() {
  // Both lists must exist before the base class is initialised, since handlers use them unchecked.
  // Applicants are answered by role id, inviters by name, as the two commands demand.
  applies_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::TEAM_APPLY,
      .view = "Team#Apply",
      .send = [](const PersonVo& who, bool yes) { SendProto(TeamCmd::kAnswerApply, who.role_id, yes); },
      .changed = [this] { Fire(APPLY_LIST_CHANGE); }});
  invites_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::TEAM_INVITE,
      .view = "Team#Invite",
      .send = [this](const PersonVo& who, bool yes) { SendAnswerInvite(who.name, yes, false); },
      .changed = [this] { Fire(INVITE_LIST_CHANGE); }});
  BaseProtocol::Init();
}

void TeamCC::RegisterAllProtocols() {
  RegisterProtocol(TeamCmd::kInfo, ON(OnInfo));
  RegisterProtocol(TeamCmd::kMember, ON(OnMember));
  RegisterProtocol(TeamCmd::kLeft, ON(OnLeft));
  RegisterProtocol(TeamCmd::kLeader, [this](int64_t role_id) {
    leader_id_ = role_id;
    // The order depends on the leader, so it is redone; Sort also fires the event.
    Sort();
  });
  // Both messages are accepted and ignored.
  RegisterProtocol(TeamCmd::kShares, [](Unread) {});
  RegisterProtocol(TeamCmd::kShared, [](Unread) {});
  RegisterProtocol(TeamCmd::kOffline, [this](int64_t role_id) {
    // A role that isn't in the list is ignored, though the event still fires.
    if (MemberVo* member = Find(role_id)) member->is_online = false;
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(TeamCmd::kApplied,
                   [this](const MemberBrief& who) { applies_->Add(std::make_shared<PersonVo>(who)); });
  RegisterProtocol(TeamCmd::kInvited, ON(OnInvite));
  RegisterProtocol(TeamCmd::kAlive, [this](int64_t role_id, int alive) {
    if (MemberVo* member = Find(role_id)) member->is_alive = alive;
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(TeamCmd::kPlace, [this](int64_t role_id, int scene, int x, int y, int) {
    if (MemberVo* member = Find(role_id)) {
      member->scene_id = scene;
      member->x = x;
      member->y = y;
    }
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(TeamCmd::kNearby, ON(OnNearby));
  RegisterProtocol(TeamCmd::kPrayers, ON(OnSworn));
  auto on_level = [this] {
    Fire(EventSwornLv);
    DoRemindDelayTime("TeamUpgrade");
  };
  // The value is stored before on_level runs, so listeners see the new one. The handler copies
  // on_level, a local that is gone when this method returns.
  RegisterProtocol(TeamCmd::kLevel, [=, this](int level) { swornLv = level, on_level(); });
  RegisterProtocol(TeamCmd::kDice, ON(OnDice));
  RegisterProtocol(TeamCmd::kTotal, [=, this](int total) { totalSworn = total, on_level(); });
  RegisterProtocol(TeamCmd::kCall, ON(OnCall));
}

// --- the team ---

MemberVo* TeamCC::Find(int64_t role_id) const {
  const auto found = std::ranges::find(members_, role_id, &PersonVo::role_id);
  // The cast holds only while members_ contains nothing but what MakeMember built.
  return found == members_.end() ? nullptr : static_cast<MemberVo*>(found->get());
}

MemberPtr TeamCC::MakeMember(const TeamCmd::Member& told) {
  auto member = std::make_shared<MemberVo>(told);
  member->maxHP = told.maxHP;
  member->curHP = told.curHP;
  member->sworn = told.sworn;
  member->nobi_lv = told.nobility;
  return member;
}

void TeamCC::OnInfo(const List<TeamCmd::Member>& members, int64_t leader, int team) {
  members_.clear();
  for (const TeamCmd::Member& member : members) members_.push_back(MakeMember(member));
  leader_id_ = leader;
  team_id_ = team;
  // Being in a team settles the open invitations; news of having no team leaves them in the list.
  if (team_id_ > 0) invites_->Clear();
  Sort();
  // False leaves a running timer alone, because this message says nothing new about prayers.
  CheckTimer(false);
}

void TeamCC::OnMember(const TeamCmd::Member& told) {
  const MemberPtr member = MakeMember(told);
  const auto old = std::ranges::find(members_, member->role_id, &PersonVo::role_id);
  // Replaces the whole object or appends a new one. The message carries no place, but the local
  // server sends kPlace right after it.
  old == members_.end() ? members_.push_back(member) : void(*old = member);
  Sort();
}

void TeamCC::OnLeft(int64_t role_id) {
  // If the player left, the team and its chat are forgotten; otherwise one row goes, and a new
  // leader, if needed, comes in a message of its own.
  if (role_id == RoleData::Instance->GetRoleID()) {
    leader_id_ = team_id_ = 0;
    members_.clear();
    chat_.Clear();
    Fire(EventTeamChat);
  } else {
    std::erase_if(members_, [&](const PersonPtr& member) { return member->role_id == role_id; });
  }
  SendGetSworn();
  Fire(TEAM_INFO_CHANGE);
}

void TeamCC::Sort() {
  std::ranges::sort(members_, {}, [&](const PersonPtr& member) {
    // False sorts before true: the leader comes first, then the player, then the rest by id. With
    // leader 30, the player 20 and another member 10 the order is 30, 20, 10.
    return std::tuple(!IsLeader(member->role_id), !member->IsMe(), member->role_id);
  });
  Fire(TEAM_INFO_CHANGE);
}

void TeamCC::OnInvite(const MemberBrief& inviter) {
  const auto who = std::make_shared<PersonVo>(inviter);
  const CheckBox type = GetSetType();
  // Automatic joining works only without a team; with one, the invitation goes to the list as in
  // manual mode.
  const bool joins = type == Auto && !HasTeam();
  if (!joins && type != Refuse) return void(invites_->Add(who));
  // An earlier invitation by the same person would otherwise stay listed after this answer.
  invites_->Remove(who->name);
  SendAnswerInvite(who->name, joins, true);
}

void TeamCC::SetType(CheckBox type) {
  // Both settings are written, so at most one is on, and Manual means that both are off. Should
  // both be on, GetSetType puts Refuse first.
  SettingApi::ChangeSetting(SETTING_TYPE::AUTO_JOIN_TEAM, type == Auto);
  SettingApi::ChangeSetting(SETTING_TYPE::REFUSE_JOIN_TEAM, type == Refuse);
}
TeamCC::CheckBox TeamCC::GetSetType() {
  if (SettingApi::GetOneSysSetting(SETTING_TYPE::REFUSE_JOIN_TEAM)) return Refuse;
  return SettingApi::GetOneSysSetting(SETTING_TYPE::AUTO_JOIN_TEAM) ? Auto : Manual;
}

void TeamCC::OnNearby(const List<Lot<TeamInfo>>& teams) {
  nearby_.clear();
  for (const Lot<TeamInfo>& members : teams) {
    auto team = std::make_shared<NearbyTeamVo>();
    team->count = int(members.Count());
    for (const TeamInfo& member : members) {
      // The first member fills the row until the captain turns up: with A, B and captain C, A is
      // taken, B skipped, and C overwrites A. A team without a captain thus still gets a row.
      if (team->role_id && !member.isCaptain) continue;
      team->role_id = member.role_id;
      team->name = member.name;
      team->level = member.level;
      team->prof = member.prof;
      team->sex = member.sex;
    }
    if (team->role_id) nearby_.push_back(team);
  }
  Fire(NEARBY_LIST_CHANGE);
}

std::vector<PersonPtr> TeamCC::GetNearbyPlayer() const {
  std::vector<PersonPtr> list;
  // Without a scene there is nobody nearby, and the list is empty.
  if (!Scene::Instance) return list;
  for (const Role* role : Scene::Instance->GetRoleList()) {
    auto who = std::make_shared<PersonVo>(PersonVo::Of(role->GetVo()));
    if (who->level >= OpenLv && !IsMember(who->role_id)) list.push_back(who);
  }
  return list;
}

std::vector<int> TeamCC::GetMenu(const PersonVo& who) {
  using namespace ROLE_ENUM_TYPE;
  if (FriendApi::IsFriend(who.name)) return {Equip, Change, Private, DelFriend, AddBlack, InviteTeam};
  return {Equip, Change, AddFriend, FriendApi::IsBlack(who.name) ? DelBlack : AddBlack, InviteTeam};
}

void TeamCC::AddChatMsg(const ChatMsgPtr& msg) {
  chat_.Add(msg);
  // The tip appears only for messages of others while the chat is closed. Tapping it removes the
  // tip before the chat opens.
  if (!msg->isMine && !IsOpenByDef("Team#Chat"))
    Mainui::InvateTip(MAINUI_TIP_TYPE::TEAM, 1, Tie([] {
                        Mainui::InvateTip(MAINUI_TIP_TYPE::TEAM, 0, nullptr);
                        OpenViewByDef("Team#Chat");
                      }));
  Fire(EventTeamChat);
}

void TeamCC::OnDice(int points, const std::string& name) {
  auto line = std::make_shared<ChatMsg>();
  line->channel_type = CHANNEL_TYPE::TEAM;
  line->is_notice = true;
  // The marks are taken out of the name because the line is shown as rich text.
  line->content = L("Team.DiceStr", {RichTextUtil::WithoutMarks(name), points});
  AddChatMsg(line);
}

void TeamCC::OnCall(int64_t, int scene, int64_t place, const std::string& name) {
  constexpr double kPause = 15;  // after a refusal: calls in a row would cover the screen for good
  // The pause is kept by name, so calls from others still come through. After a refusal at 100,
  // calls by that person are dropped until 115.
  if (NOW_TIME < next_calls_[name]) return;
  ShowCommon(
      call_alert_, L("MemoryEquip.Tip2", {RichTextUtil::WithoutMarks(name)}),
      [=] { SendProto(TeamCmd::kFollowCall, scene, place); }, {}, "", "",
      [=, this] { next_calls_[name] = NOW_TIME + kPause; });
}

// --- prayers ---

void TeamCC::OnSworn(const TeamCmd::Prayers& prayers) {
  swornLv = prayers.level;
  swornValue = prayers.value;
  totalSworn = prayers.total;
  std::ranges::copy(prayers.left, std::begin(pray_left_));
  Fire(EventSwornInit);
  DoRemindDelayTime("TeamPray");
  DoRemindDelayTime("TeamUpgrade");
  // The counts are fresh from the server, so a timer set for the old ones is replaced.
  CheckTimer(true);
}

bool TeamCC::CanUpgrade() const {
  // No row follows the top level, so there is nothing left to upgrade to.
  const Value need = GetUpgradeCfg(swornLv + 1);
  return need && totalSworn > need.Int();
}

// Asks the server again once the next prayer for time online should be there.
void TeamCC::CheckTimer(bool restart) {
  constexpr int kLater = 5;
  const int64_t most = GetSwornCfg()["maxTimes"].Int(), each = GetSwornPrayCfg(Online)["perSec"].Int();
  const bool is_full = GetPrayLeft(Online) >= most;
  if (is_full || restart) CancelQuest(sworn_timer_);
  const int64_t online = OnlineAward::GetOnlineTime();
  // Spans of zero length are ruled out here, before the remainder below divides by them. No timer
  // is set either once the time online exceeds what `most` prayers take, plus kLater.
  if (is_full || sworn_timer_ || each <= 0 || each * most + kLater < online) return;
  sworn_timer_ = AddDelayTimer(
      [this] {
        // Cleared before asking, since a value other than 0 counts as a running timer and would
        // block the next one.
        sworn_timer_ = 0;
        SendGetSworn();
      },
      double(each - online % each + kLater));
}

// Other modules reach the team through these ports in api.h and needn't include TeamCC.
PROVIDE(Team::HasTeam, TeamCC::HasTeam);
PROVIDE(Team::AddChatMsg, TeamCC::AddChatMsg);

// --- in the menu on a player's name ---

static const MenuEntry team_entries[]{
    {ROLE_ENUM_TYPE::InviteTeam, [](const PersonVo& who) { TeamCC::Instance->SendInvite(who.name); }},
    {ROLE_ENUM_TYPE::ApplyTeam, [](const PersonVo& who) { TeamCC::Instance->SendApply(who.name); }},
    {ROLE_ENUM_TYPE::KickTeam, [](const PersonVo& who) { TeamCC::Instance->SendKick(who.role_id); }},
    {ROLE_ENUM_TYPE::TeamLeader, [](const PersonVo& who) { TeamCC::Instance->SendSetLeader(who.role_id); }}};
static const ShenWeiQuest prestige{ShenWeiQuest::Sworn, [](int64_t) { return TeamCC::Instance->swornLv; }};
