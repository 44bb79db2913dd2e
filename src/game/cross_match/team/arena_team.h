// The player's team in an arena: who is in it, who asks to join it, and which others there are. Each arena has a class of its own
// (teams_cc.h), whose record and few methods say how it differs; the pages of all are the same (team_view.cpp).
#pragma once
#include "game/cross_match/team/commands.h"
#include "game/mainui/api.h"
#include "ui/base_protocol.h"
#include "ui/people/requests.h"

struct ArenaMember : PersonVo {
  bool isLeader = false;
  int body = 0, weapon = 0;  // how it looks
  int64_t point = 0;
};
struct ArenaApplicant : PersonVo {
  int64_t score = 0;  // or combat power
};
struct ArenaTeamVo : PersonVo {  // by its leader, under its own name
  int people = 0;
  int64_t score = 0;
  int level = 0, rate = 0;  // its stage, and percent of its fights that it has won
};

class ArenaTeam : public BaseProtocol {
 public:
  struct Config {
    const ArenaTeamCmd::Numbers& numbers;
    std::string page;        // of its window; has the pages AllTeam and MyTeam
    std::string apply_view;  // who asks to join
    MAINUI_TIP_TYPE tip;
    // Texts: what the chat reads, of the leader's id; the questions before the team ends, or the player leaves it; who asks, of a name, a
    // profession and a score; that the player has asked a team, of its name, or "".
    std::string recruit, ask_dismiss, ask_exit, applicant, has_asked = "";
    // What the leader can do with a free place, and with a member; and what members can do with each other.
    std::vector<int> free_menu, member_menu, mate_menu = {};
  };
  explicit ArenaTeam(Config config) : config_(std::move(config)) {}
  void Init() override;

  // --- the team ---
  bool HasTeam() const { return !myTeam_.empty(); }
  bool IsLeader() const;  // the player is
  int64_t GetMyLeaderId() const;
  int GetMyTeamCount() const { return int(myTeam_.size()); }
  const std::vector<PersonPtr>& GetMyTeam() const { return myTeam_; }  // ArenaMember
  std::vector<PersonPtr> GetOtherTeams() const;                        // ArenaTeamVo, the smallest first
  // ArenaApplicant, the oldest first.
  const std::vector<PersonPtr>& GetApplies() const { return applyList_->List(); }
  bool GetAutoState() const { return autoState_; }  // whoever asks may join at once

  // --- how the arenas differ ---
  virtual int GetMost() const = 0;   // members
  virtual int GetPrice() const = 0;  // diamonds, to found a team
  virtual std::string GetScoreText(const ArenaTeamVo& team) const = 0;
  virtual void ShowStanding(const Panel& page) const = 0;  // of the own team, on its page
  virtual std::string WhyNotJoin() const { return ""; }    // nobody may now
  virtual void OnShowMine() {}  // its page shows, and asks for more than the members

  // --- requests ---
  void SendCreate() { SendProto(config_.numbers.found); }
  void SendGetMyTeam() { SendProto(config_.numbers.ask_members); }
  void SendGetAllTeam() { SendProto(config_.numbers.ask_teams); }
  void SendGetApply() { SendProto(config_.numbers.ask_applicants); }
  bool SendJoin(int64_t leader_id);  // false: the player has a team, and has been told so
  void Answer(int64_t role_id, bool yes) { applyList_->Answer(role_id, yes); }
  void SendSetAuto(bool on);
  void SendDismiss() { SendProto(config_.numbers.dismiss); }
  void SendExit() { SendProto(config_.numbers.exit); }
  void SendKick(int64_t role_id) { SendProto(config_.numbers.expel, role_id); }

  // Looks for members on a CHANNEL_TYPE, and then not again for a while.
  void DoInvite(int channel);
  int GetInviteLeft() const;  // seconds of that; 0: it may

  const Config& GetConfig() const { return config_; }

 protected:
  void RegisterAllProtocols() override;  // but of members and teams each arena tells in its own way
  static std::shared_ptr<ArenaMember> MakeMember(const ArenaTeamCmd::Member& told);
  static std::shared_ptr<ArenaTeamVo> MakeTeam(const ArenaTeamCmd::Team& told);
  void SetMembers(std::vector<PersonPtr> members);
  void SetTeams(std::vector<PersonPtr> teams);
  virtual void SendAnswer(int64_t role_id, int answer) = 0;
  virtual void OnMembersChange() {}  // there are more or fewer
  virtual void OnExit() {}
  void FlushMine() { FlushOpenByDef(config_.page + "#MyTeam"); }

 private:
  const Config config_;
  std::vector<PersonPtr> myTeam_;
  std::vector<PersonPtr> allList_;
  Own<Requests> applyList_;
  bool autoState_ = false;
  std::optional<double> lastInviteTime_;  // by the game's clock
};
