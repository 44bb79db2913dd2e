// Duels with players of other servers: the queue, the ranking and the fight.
#pragma once
#include "game/cross_match/fight/arena_fight.h"
#include "game/cross_match/fight/matching_mark.h"
#include "game/cross_match/one/commands.h"

class CrossMatchCC : public BaseProtocol {
  SINGLETON(CrossMatchCC)
 public:
  void Init() override;

  // {myRank, myPoint, myRate, rankList} with entries {rank, name, point, job, body, weapon} or {rank, isEmpty}. Nil until the page has
  // asked for it.
  Value match_1v1_info;
  int64_t match_1v1_number = 0;  // players so far; duels open with enough of them
  int remindCount = 0;           // matches left today
  bool match_1v1_ing = false;    // the player waits for a match

  bool GetIsOpen1V1() const { return match_1v1_open_; }
  bool GetIs1V1Scene() const { return fight_->IsThere(); }
  double Get1V1StateTime() const { return fight_->GetLeft(); }
  TimeUtil::Calendar Get1V1AwardYearMonth() const;  // the next month in which the ranking pays
  std::string GetStageName() const;

  void SendMatch1v1() { SendProto(DuelCmd::kWait); }
  void SendCancelMatch1v1() { SendProto(DuelCmd::kCancel); }
  void SendQuery1v1Info() { SendProto(DuelCmd::kAskRanking); }
  void SendQuery1v1Fight() { SendProto(DuelCmd::kAskFighters); }

 private:
  void RegisterAllProtocols() override;
  void On1v1Info(int my_rank, int64_t my_points, int my_rate, const DuelCmd::Ranks& ranks);
  void SetMatchState(bool waits);

  bool match_1v1_open_ = false;
  double match_1v1_open_time_ = 0;  // when it opened
  Own<ArenaFight> fight_;
  Own<MatchingMark> mark_;
};
