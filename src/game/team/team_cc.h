// Teams: the members of the player's team, applications, invitations, nearby teams, the team chat, and the prayers of the members.
#pragma once
#include "game/team/api.h"
#include "game/team/commands.h"
#include "ui/chat/chat_log.h"
#include "ui/people/requests.h"

struct MemberVo : PersonVo {
  using PersonVo::PersonVo;
  int nobi_lv = 0;
  int64_t sworn = 0, maxHP = 0, curHP = 0;
  bool is_alive = true;
  int scene_id = 0, x = 0, y = 0;
};
using MemberPtr = std::shared_ptr<MemberVo>;

struct NearbyTeamVo : PersonVo {  // by its captain
  int count = 0;
};

class TeamCC : public BaseProtocol {
  SINGLETON(TeamCC)
  static constexpr int MaxMemberCount = TeamCmd::kMostMembers;
  static constexpr int OpenLv = 100;             // of the role, for teams
  enum CheckBox { Auto = 1, Manual, Refuse };    // answers to invitations
  enum Pray { Free = 1, Paid = 2, Online = 3 };  // Online: earned by time online

  static inline const Event<> TEAM_INFO_CHANGE{"TeamCC.TEAM_INFO_CHANGE"};
  static inline const Event<> APPLY_LIST_CHANGE{"TeamCC.APPLY_LIST_CHANGE"};
  static inline const Event<> INVITE_LIST_CHANGE{"TeamCC.INVITE_LIST_CHANGE"};
  static inline const Event<> NEARBY_LIST_CHANGE{"TeamCC.NEARBY_LIST_CHANGE"};
  static inline const Event<> EventTeamChat{"TeamCC.EventTeamChat"};
  static inline const Event<> EventSwornInit{"TeamCC.EventSwornInit"};
  static inline const Event<> EventSwornLv = Team::EventSwornLv;

  void Init() override;

  void SendInvite(const std::string& name) { SendProto(TeamCmd::kInvite, name); }
  void SendQuit() { SendProto(TeamCmd::kLeave); }
  void SendApply(const std::string& name) { SendProto(TeamCmd::kApply, name); }  // to that player's team
  void SendSetLeader(int64_t role_id) { SendProto(TeamCmd::kSetLeader, role_id); }
  void SendKick(int64_t role_id) { SendProto(TeamCmd::kExpel, role_id); }
  void SendDismiss() { SendProto(TeamCmd::kDismiss); }
  void SendCreate() { SendProto(TeamCmd::kFound); }
  void SendGetNearby() { SendProto(TeamCmd::kAskNearby); }
  void SendGetMember() { SendProto(TeamCmd::kAsk); }
  void SendPray(int kind) { SendProto(TeamCmd::kPray, kind); }
  void SendUpgrade() { SendProto(TeamCmd::kRaise); }
  void SendGetSworn() { SendProto(TeamCmd::kAskPrayers); }
  void SendDice() { SendProto(TeamCmd::kThrowDice); }

  // --- the team ---
  bool HasTeam() const { return leader_id_ > 0; }
  bool IsLeader(int64_t role_id) const { return role_id == leader_id_; }
  bool IsLeader() const { return HasTeam() && IsLeader(RoleData::Instance->GetRoleID()); }
  const std::vector<PersonPtr>& GetMemberList() const {
    return members_;
  }  // the leader first, then the player
  bool IsMember(int64_t role_id) const { return Find(role_id); }
  Requests& GetApplies() { return *applies_; }
  Requests& GetInvites() { return *invites_; }
  const std::vector<PersonPtr>& GetNearbyList() const { return nearby_; }
  std::vector<PersonPtr> GetNearbyPlayer() const;        // players in the scene who could join
  static std::vector<int> GetMenu(const PersonVo& who);  // entries of the menu on a member
  static void SetType(CheckBox type);
  static CheckBox GetSetType();

  const ChatLog& GetChatMsg() const { return chat_; }
  void AddChatMsg(const ChatMsgPtr& msg);

  // --- prayers ---
  int swornLv = 0;
  int64_t swornValue = 0, totalSworn = 0;
  int GetPrayLeft(int kind) const { return kind >= 1 && kind <= 3 ? pray_left_[kind - 1] : 0; }
  bool CanUpgrade() const;  // for the red dot: beyond the needed value. The page needs only as much
  void CheckTimer(bool restart);
  static Value GetSwornCfg() { return Cfg("TeamLigntingCfg"); }
  static Value GetSwornPrayCfg(int kind) { return GetSwornCfg()["lightList"][kind]; }
  static Value GetUpgradeCfg(int level) { return GetSwornCfg()["upLignt"][level]; }  // nil above the top
  static std::string GetSwornName(int level) { return GetSwornCfg()["swornName"][level]["name"].Str(); }
  static Value GetAttr(int level) { return Cfg("LightProp")["props"][level]; }

 private:
  void RegisterAllProtocols() override;
  MemberVo* Find(int64_t role_id) const;
  static MemberPtr MakeMember(const TeamCmd::Member& told);
  void OnInfo(const List<TeamCmd::Member>& members, int64_t leader, int team);
  void OnMember(const TeamCmd::Member& told);
  void OnLeft(int64_t role_id);
  void OnInvite(const MemberBrief& inviter);
  void OnNearby(const List<Lot<TeamInfo>>& teams);
  void OnSworn(const TeamCmd::Prayers& prayers);
  void OnDice(int points, const std::string& name);
  void OnCall(int64_t role_id, int scene, int64_t place, const std::string& name);
  void Sort();
  void SendAnswerInvite(const std::string& name, bool yes, bool by_itself) {
    SendProto(TeamCmd::kAnswerInvite, name, yes, by_itself);
  }

  int64_t leader_id_ = 0, team_id_ = 0;
  std::vector<PersonPtr> members_, nearby_;
  Own<Requests> applies_, invites_;
  ChatLog chat_{200};
  int pray_left_[3] = {};
  int sworn_timer_ = 0;
  Own<Alert> call_alert_;
  std::map<std::string, double> next_calls_;  // by caller; those before that time are ignored
};
