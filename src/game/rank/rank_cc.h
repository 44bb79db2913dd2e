// The rankings of the server, and the player's own places.
#pragma once
#include "feature.h"
#include "game/rank/commands.h"
#include "ui/people/person.h"

struct RankVo : PersonVo {
  int rank = 0, type = 0;
  int64_t value = 0;  // the ranked value
  int yuanShen = 0;   // a stage of the primordial spirit; 0: none
};

class RankCC : public BaseProtocol {
  SINGLETON(RankCC)
  using enum RankCmd::Ranking;
  static inline const Event<> EventUpdateMy{"RankCC.EventUpdateMy"};
  static inline const Event<> EventUpdateRank{"RankCC.EventUpdateRank"};

  void Query(int type) { SendQueryMy(type), SendQuery(type); }
  Value GetFirst(int type);
  void SendQueryMy(int type);
  void SendQuery(int type) { SendProto(RankCmd::kAsk, type, 1); }
  const std::vector<PersonPtr>& GetRank(int type) { return rankList_[type]; }
  int GetMyRank(int type) { return myRank_[type]; }  // 0: none

 private:
  void RegisterAllProtocols() override;
  void OnList(int type, const List<RankCmd::Entry>& entries);
  std::map<int, int> myRank_;
  std::map<int, std::vector<PersonPtr>> rankList_;
};
