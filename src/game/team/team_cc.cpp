#include "game/team/team_cc.h"

#include "game/activity/api.h"
#include "game/friend/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/shen_wei/api.h"
#include "game/welfare/api.h"
#include "ui/api.h"
#include "ui/people/person_menu.h"
#include "ui/rich_text/rich_text_util.h"

void TeamCC::Init() {
  applies_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::TEAM_APPLY,
      .view = "Team#Apply",
      .send = [this](const PersonVo& who, bool yes) { SendProto(10, UInt(who.role_id), UChar(yes)); },
      .changed = [this] { Fire(APPLY_LIST_CHANGE); }});
  invites_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::TEAM_INVITE,
      .view = "Team#Invite",
      .send = [this](const PersonVo& who, bool yes) { SendAnswerInvite(who.name, yes, false); },
      .changed = [this] { Fire(INVITE_LIST_CHANGE); }});
  BaseProtocol::Init();
}

void TeamCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Team;
  RegisterProtocol(1, ON(OnInfo));
  RegisterProtocol(2, ON(OnMember));
  RegisterProtocol(3, ON(OnLeft));
  RegisterProtocol(4, [this](MsgReader& in) {
    leader_id_ = in.UInt();
    Sort();
  });
  RegisterProtocol(5, [](MsgReader&) {});  // how drops are shared out: nobody can choose it
  RegisterProtocol(6, [](MsgReader&) {});
  RegisterProtocol(7, [this](MsgReader& in) {
    MemberVo* member = Find(in.UInt());
    if (member) member->is_online = false;
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(
      9, [this](MsgReader& in) { applies_->Add(std::make_shared<PersonVo>(in.Read<MemberBrief>())); });
  RegisterProtocol(10, ON(OnInvite));
  RegisterProtocol(11, [this](MsgReader& in) {
    MemberVo* member = Find(in.Int());
    const bool alive = in.UChar();
    if (member) member->is_alive = alive;
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(12, [this](MsgReader& in) {
    if (MemberVo* member = Find(in.Int())) {
      member->scene_id = in.Int();
      member->x = in.UShort();
      member->y = in.UShort();
      in.UChar();  // whether that is out of sight
    }
    Fire(TEAM_INFO_CHANGE);
  });
  RegisterProtocol(14, ON(OnNearby));
  RegisterProtocol(15, ON(OnSworn));
  auto on_level = [this] {
    Fire(EventSwornLv);
    DoRemindDelayTime("TeamUpgrade");
  };
  RegisterProtocol(16, [=, this](MsgReader& in) { swornLv = in.Char(), on_level(); });
  RegisterProtocol(17, ON(OnDice));
  RegisterProtocol(18, [=, this](MsgReader& in) { totalSworn = in.Int(), on_level(); });
  RegisterProtocol(19, ON(OnCall));
}

// --- the team ---

MemberVo* TeamCC::Find(int64_t role_id) const {
  const auto found = std::ranges::find(members_, role_id, &PersonVo::role_id);
  return found == members_.end() ? nullptr : static_cast<MemberVo*>(found->get());
}

MemberPtr TeamCC::ReadMember(MsgReader& in) {
  const auto info = in.Read<MemberInfo>();
  auto member = std::make_shared<MemberVo>(info);
  member->maxHP = info.maxHP;
  member->curHP = info.curHP;
  member->sworn = in.UInt();
  in.Char();  // VIP
  member->nobi_lv = in.UChar();
  return member;
}

void TeamCC::OnInfo(MsgReader& in) {
  members_.clear();
  for (int count = in.Char(); count > 0; --count) members_.push_back(ReadMember(in));
  leader_id_ = in.Int();
  team_id_ = in.Int();
  if (team_id_ > 0) invites_->Clear();
  Sort();
  CheckTimer(false);
}

void TeamCC::OnMember(MsgReader& in) {
  const MemberPtr member = ReadMember(in);
  const auto old = std::ranges::find(members_, member->role_id, &PersonVo::role_id);
  old == members_.end() ? members_.push_back(member) : void(*old = member);
  Sort();
}

void TeamCC::OnLeft(MsgReader& in) {
  const int64_t role_id = in.UInt();
  if (role_id == RoleData::Instance->GetRoleID()) {
    leader_id_ = team_id_ = 0;
    members_.clear();
    applies_->Clear();  // nobody else could answer them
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
    return std::tuple(!IsLeader(member->role_id), !member->IsMe(), member->role_id);
  });
  Fire(TEAM_INFO_CHANGE);
}

void TeamCC::OnInvite(MsgReader& in) {
  const auto who = std::make_shared<PersonVo>(in.Read<MemberBrief>());
  const CheckBox type = GetSetType();
  const bool joins = type == Auto && !HasTeam();
  if (!joins && type != Refuse) return void(invites_->Add(who));
  invites_->Remove(who->name);
  SendAnswerInvite(who->name, joins, true);
}

void TeamCC::SetType(CheckBox type) {
  SettingApi::ChangeSetting(SETTING_TYPE::AUTO_JOIN_TEAM, type == Auto);
  SettingApi::ChangeSetting(SETTING_TYPE::REFUSE_JOIN_TEAM, type == Refuse);
}
TeamCC::CheckBox TeamCC::GetSetType() {
  if (SettingApi::GetOneSysSetting(SETTING_TYPE::REFUSE_JOIN_TEAM)) return Refuse;
  return SettingApi::GetOneSysSetting(SETTING_TYPE::AUTO_JOIN_TEAM) ? Auto : Manual;
}

void TeamCC::OnNearby(MsgReader& in) {
  nearby_.clear();
  for (int teams = in.Short(); teams > 0; --teams) {
    auto team = std::make_shared<NearbyTeamVo>();
    for (int left = team->count = in.UChar(); left > 0; --left) {
      const auto member = in.Read<TeamInfo>();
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
  if (!msg->isMine && !IsOpenByDef("Team#Chat"))
    Mainui::InvateTip(MAINUI_TIP_TYPE::TEAM, 1, Tie([] {
                        Mainui::InvateTip(MAINUI_TIP_TYPE::TEAM, 0, nullptr);
                        OpenViewByDef("Team#Chat");
                      }));
  Fire(EventTeamChat);
}

void TeamCC::OnDice(MsgReader& in) {
  const int points = in.Char();
  auto line = std::make_shared<ChatMsg>();
  line->channel_type = CHANNEL_TYPE::TEAM;
  line->is_notice = true;
  line->content = L("Team.DiceStr", {RichTextUtil::WithoutMarks(in.Str()), points});
  AddChatMsg(line);
}

void TeamCC::OnCall(MsgReader& in) {
  in.UInt();
  const int scene = in.UShort();
  const int64_t place = in.UInt();
  ShowCommon(call_alert_, L("Team.Call", {RichTextUtil::WithoutMarks(in.Str())}),
             [=, this] { Activity::GoElsewhere([=, this] { SendProto(20, Short(scene), Int(place)); }); });
}

// --- prayers ---

void TeamCC::OnSworn(MsgReader& in) {
  swornLv = in.Char();
  swornValue = in.Int();
  totalSworn = in.Int();
  for (int& left : pray_left_) left = in.Char();
  Fire(EventSwornInit);
  DoRemindDelayTime("TeamPray");
  DoRemindDelayTime("TeamUpgrade");
  CheckTimer(true);
}

bool TeamCC::CanUpgrade() const {
  const Value need = GetUpgradeCfg(swornLv + 1);
  return need && totalSworn >= need.Int();
}

// Looks again once the next prayer should have come.
void TeamCC::CheckTimer(bool restart) {
  constexpr int kLater = 5;
  const int64_t most = GetSwornCfg()["maxTimes"].Int(), each = GetSwornPrayCfg(Online)["perSec"].Int();
  const bool is_full = GetPrayLeft(Online) >= most;
  if (is_full || restart) CancelQuest(sworn_timer_);
  const int64_t online = OnlineAward::GetOnlineTime();
  if (is_full || sworn_timer_ || each <= 0 || each * most + kLater < online) return;
  sworn_timer_ = AddDelayTimer(
      [this] {
        sworn_timer_ = 0;
        SendGetSworn();
      },
      double(each - online % each + kLater));
}

PROVIDE(Team::HasTeam, TeamCC::HasTeam);
PROVIDE(Team::AddChatMsg, TeamCC::AddChatMsg);
PROVIDE(Team::GetSwornLv, TeamCC::swornLv);

// --- in the menu on a player's name ---

static const MenuEntry team_entries[]{
    {ROLE_ENUM_TYPE::InviteTeam, [](const PersonVo& who) { TeamCC::Instance->SendInvite(who.name); }},
    {ROLE_ENUM_TYPE::ApplyTeam, [](const PersonVo& who) { TeamCC::Instance->SendApply(who.name); }},
    {ROLE_ENUM_TYPE::KickTeam, [](const PersonVo& who) { TeamCC::Instance->SendKick(who.role_id); }},
    {ROLE_ENUM_TYPE::TeamLeader, [](const PersonVo& who) { TeamCC::Instance->SendSetLeader(who.role_id); }}};
static const ShenWeiQuest prestige{ShenWeiQuest::Sworn, [](int64_t) { return TeamCC::Instance->swornLv; }};
