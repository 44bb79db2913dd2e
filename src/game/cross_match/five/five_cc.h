// Battles of five against five between servers: the match of the own team, the fight, and awards for stages and for the day.
#pragma once
#include "game/cross_match/fight/arena_fight.h"
#include "game/cross_match/fight/matching_mark.h"
#include "game/cross_match/five/commands.h"
#include "ui/reward/offer.h"

class Cross5V5CC : public BaseProtocol {
  SINGLETON(Cross5V5CC)
 public:
  void Init() override;

  bool GetIsOpen() const { return is_open_; }
  int GetMatchState() const { return match_state_; }
  bool CanMatch() const { return match_state_ == BattleCmd::CanMatch; }
  bool IsMatching() const { return match_state_ == BattleCmd::Matching; }
  bool CanEnter() const { return match_state_ == BattleCmd::CanEnter; }
  static int GetNeedCircle() { return int(Cfg("Cross5V5BattleCfg")["needCircle"].Int()); }
  static std::string GetCurStageDesc();  // text for the current hours

  // The player with the most kills in the fight.
  std::string fight_first_name;
  int64_t fight_first_count = 0;

  int GetStageStock(int stage) const { return stage_awards_[stage].stock; }  // awards left at the server
  bool CanGetStageAward() const { return stage_offer_->HasAward(); }
  bool CanGetDayAward() const { return day_offer_->HasAward(); }

  void SendMatch() { SendProto(BattleCmd::kMatch); }
  void SendEnter();

 private:
  void RegisterAllProtocols() override;
  static Value GetAwards(const char* list, int row);
  Offer::Config DescribeStages();
  Offer::Config DescribeDays();
  void OnMatchState(int state);

  bool is_open_ = false;
  int match_state_ = BattleCmd::Closed;
  int mark_timer_ = 0;
  List<BattleCmd::StageAward> stage_awards_;
  List<BattleCmd::DayAward> day_awards_;
  Own<ArenaFight> fight_;
  Own<MatchingMark> mark_;
  Own<Offer> stage_offer_, day_offer_;
  Own<Alert> alert_;
};
