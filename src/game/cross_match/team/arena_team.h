// The player's team in an arena: its members, requests to join, and the other teams. Each arena has a subclass in teams_cc.h with its
// differences; all share the pages in team_view.cpp.
#pragma once
#include "game/cross_match/team/commands.h"
#include "game/mainui/api.h"
#include "ui/base_protocol.h"
#include "ui/people/requests.h"

struct ArenaMember : PersonVo {
  bool isLeader = false;
  int body = 0, weapon = 0;  // for the displayed model
  int64_t point = 0;
};
struct ArenaApplicant : PersonVo {
  int64_t score = 0;  // or combat power
};
struct ArenaTeamVo : PersonVo {  // id of the leader, name of the team
  int people = 0;
  int64_t score = 0;
  int level = 0, rate = 0;  // see FiveLevel; percentage of won fights
};

class ArenaTeam : public BaseProtocol {
 public:
  struct Config {
    const ArenaTeamCmd::Numbers& numbers;
    std::string page;        // page of the window, with the pages AllTeam and MyTeam
    std::string apply_view;  // window with the requests to join
    MAINUI_TIP_TYPE tip;
    // Text keys: the chat message to find members (leader's id); the questions before dismissing and leaving the team; an applicant (name,
    // profession, score); the confirmation of a request (team name), "": none.
    std::string recruit, ask_dismiss, ask_exit, applicant, has_asked = "";
    // Menus of the leader for free places and for members, and of members for each other.
    std::vector<int> free_menu, member_menu, mate_menu = {};
  };
  explicit ArenaTeam(Config config) : config_(std::move(config)) {}
  void Init() override;

  // --- the team ---
  bool HasTeam() const { return !myTeam_.empty(); }
  bool IsLeader() const;
  int64_t GetMyLeaderId() const;
  int GetMyTeamCount() const { return int(myTeam_.size()); }
  const std::vector<PersonPtr>& GetMyTeam() const { return myTeam_; }  // ArenaMember
  std::vector<PersonPtr> GetOtherTeams() const;                        // ArenaTeamVo, the smallest first
  // ArenaApplicant, the oldest first.
  const std::vector<PersonPtr>& GetApplies() const { return applyList_->List(); }
  bool GetAutoState() const { return autoState_; }  // requests to join are accepted at once

  // --- differences of the arenas ---
  virtual int GetMost() const = 0;   // members
  virtual int GetPrice() const = 0;  // diamonds for founding a team
  virtual std::string GetScoreText(const ArenaTeamVo& team) const = 0;
  virtual void ShowStanding(const Panel& page) const = 0;  // of the own team, on its page
  virtual std::string WhyNotJoin() const { return ""; }    // "": joining is allowed
  virtual void OnShowMine() {}  // requests further data for the page of the own team

  // --- requests ---
  void SendCreate() { SendProto(config_.numbers.found); }
  void SendGetMyTeam() { SendProto(config_.numbers.ask_members); }
  void SendGetAllTeam() { SendProto(config_.numbers.ask_teams); }
  void SendGetApply() { SendProto(config_.numbers.ask_applicants); }
  bool SendJoin(int64_t leader_id);  // false: refused with a notice, as the player has a team
  void Answer(int64_t role_id, bool yes) { applyList_->Answer(role_id, yes); }
  void SendSetAuto(bool on);
  void SendDismiss() { SendProto(config_.numbers.dismiss); }
  void SendExit() { SendProto(config_.numbers.exit); }
  void SendKick(int64_t role_id) { SendProto(config_.numbers.expel, role_id); }
  void AskKick(const PersonVo& who);  // the menu with this entry opens under the finger

  // Recruits members on a CHANNEL_TYPE, followed by a pause.
  void DoInvite(int channel);
  int GetInviteLeft() const;  // seconds left of the pause

  const Config& GetConfig() const { return config_; }

 protected:
  void RegisterAllProtocols() override;  // subclasses add those for members and teams
  static std::shared_ptr<ArenaMember> MakeMember(const ArenaTeamCmd::Member& told);
  static std::shared_ptr<ArenaTeamVo> MakeTeam(const ArenaTeamCmd::Team& told);
  void SetMembers(std::vector<PersonPtr> members);
  void SetTeams(std::vector<PersonPtr> teams);
  virtual void SendAnswer(int64_t role_id, int answer) = 0;
  virtual void OnMembersChange() {}  // their number has changed
  virtual void OnExit() {}
  void FlushMine() { FlushOpenByDef(config_.page + "#MyTeam"); }

 private:
  const Config config_;
  std::vector<PersonPtr> myTeam_;
  std::vector<PersonPtr> allList_;
  Own<Requests> applyList_;
  Own<Alert> kick_alert_;
  bool autoState_ = false;
  std::optional<double> lastInviteTime_;  // in game time
};
