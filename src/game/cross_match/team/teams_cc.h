// Teams of both arenas.
#pragma once
#include "game/cross_match/team/arena_team.h"
#include "game/cross_match/team/types.h"

// Teams of three.
class CrossMatchTeamCC : public ArenaTeam {
  SINGLETON(CrossMatchTeamCC)
 public:
  CrossMatchTeamCC();
  // The numbers of places are constants, whereas the limit on members comes from GetMost, so the
  // two have to be kept in step.
  static constexpr int kPlaces = 3, kAllLayout = 2, kMineLayout = 3;
  int GetMost() const override { return GetMostMembers(3); }
  int GetPrice() const override { return int(Cfg("Cross3V3BattleCfg")["createNeedZs"].Int()); }
  std::string GetScoreText(const ArenaTeamVo& team) const override { return std::to_string(team.score); }
  void ShowStanding(const Panel& page) const override;
  std::string WhyNotJoin() const override;
  void OnShowMine() override;

 protected:
  void RegisterAllProtocols() override;
  // The two arenas send the same two fields in opposite order: here the role comes first, in a
  // team of five the answer does. This override hides that, so callers pass the role first for
  // both.
  void SendAnswer(int64_t role_id, int answer) override {
    SendProto(ArenaTeamCmd::kAnswerThree, role_id, answer);
  }
  void OnMembersChange() override;
};

// Of five.
class Cross5V5TeamCC : public ArenaTeam {
  SINGLETON(Cross5V5TeamCC)
 public:
  Cross5V5TeamCC();
  static constexpr int kPlaces = 5, kAllLayout = 5, kMineLayout = 6;  // places on the page
  int level = 0, winRate = 0;                                         // percent
  void SetLevel(int now);

  // The level counts stars through all stages, as FiveLevel splits it: 10 is the first star of the
  // second stage and reads 白银1段1星 with stars.
  static std::string FormatStageDesc(int level, bool with_stars = false);
  static std::string GetDuanRes(int stage, int rank);  // for ResPath::GetCrossMatch5V5
  static Value GetStageAttr(int level);                // attributes are 0 without a level

  // The limit is read from `maxMem` of the table, so changing the table alone leaves kPlaces at 5.
  int GetMost() const override { return GetMostMembers(5); }
  int GetPrice() const override { return int(Cfg("Cross5V5BattleCfg")["needZs"].Int()); }
  std::string GetScoreText(const ArenaTeamVo& team) const override {
    return FormatStageDesc(team.level, true);
  }
  void ShowStanding(const Panel& page) const override;

 protected:
  void RegisterAllProtocols() override;
  void SendAnswer(int64_t role_id, int answer) override {
    SendProto(ArenaTeamCmd::kAnswerFive, answer, role_id);
  }
  void OnExit() override;
};
