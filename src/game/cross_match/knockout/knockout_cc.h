// The knock-out of teams of three: its bracket, the own match, watching others, and praise for teams.
#pragma once
#include "game/cross_match/fight/arena_fight.h"
#include "game/cross_match/knockout/commands.h"
#include "game/cross_match/race/calendar.h"

class CrossMatchKnockoutCC : public BaseProtocol {
  SINGLETON(CrossMatchKnockoutCC)
 public:
  enum Stage { Top1 = 1, Top4, Top8, Top16, Top32, Top64 };
  void Init() override;

  RaceStage race_cur;  // as last announced
  // {left, right}, lists of matches {left, right, leftId, rightId, result, stage}: names of both teams, result 1 or 2 for the winner.
  // Empty until the server has told the stage.
  Value GetRaceInfoByStage(int stage) const;
  Value GetFinal() const { return GetRaceInfoByStage(Top1)["left"][1]; }

  // --- praise ---
  int zan_today_count = 0, zan_total_count = 0;  // that the player has given
  Value zan_rank_list = Value::NewTable();       // {rank, id, name, count} each
  int zan_my_rank = 0;                           // of the own team; 0: none
  int GetZanCount() const { return zan_count_; }
  double GetZanTime() const { return zan_next_ - Status::NowTime; }  // seconds until one more
  int64_t GetZanByTeam(int64_t team_id) const;

  void SendEnterRace() { SendProto(KnockoutCmd::kEnter); }
  void SendQueryCurRace() { SendProto(KnockoutCmd::kAskFighters); }
  void SendQueryRace(int stage) { SendProto(KnockoutCmd::kAskStage, stage); }
  void SendZan(int64_t team_id, const Node& button);
  void SendQueryZanRank() { SendProto(KnockoutCmd::kAskPraised); }
  void SendQueryZan() { SendProto(KnockoutCmd::kAskPraise); }
  void SendZanTop() { SendProto(KnockoutCmd::kAskFinalists); }
  // Asks first, and refuses matches of other stages than the current one. index: of the match in its stage, 1 or 2.
  void Watch(const Value& match, int index);
  bool IsWatching() const { return is_watching_; }

 private:
  void RegisterAllProtocols() override;
  void OnRaceStageInfo(int stage, const List<KnockoutCmd::Duel>& duels);
  void SetWatching(bool watching);  // the role can't walk while watching

  std::map<int, Value> stages_;
  std::map<int64_t, int64_t> praised_;  // by team
  bool is_watching_ = false;
  int zan_count_ = 0;
  double zan_next_ = 0, zan_after_ = 0;
  Own<ArenaFight> fight_;
  Own<Alert> watch_alert_;
};
