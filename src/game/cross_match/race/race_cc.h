// The point race of teams of three: the teams around the own one, and challenges. The server decides a challenge, and the client shows a
// fight with that result (auto_pk_manager.h).
#pragma once
#include "game/cross_match/race/calendar.h"
#include "game/cross_match/race/commands.h"
#include "ui/base_protocol.h"

struct PointRaceTeam {
  std::string name;  // "": none, or not known yet
  int rank = 0;      // 0: not ranked
  int64_t point = 0;
  int body = 0, weapon = 0;  // of the leader
  bool isMy = false;
};

struct PointRaceFighter {
  std::string name;
  int64_t hp = 100, maxHp = 100;
  int64_t atkMin = 1, atkMax = 10;       // damage of a blow
  int64_t baoRate = 10, baoValue = 100;  // critical blows: chance in 1/10000, extra damage
  int body = 1000, weapon = 10, sex = 0, job = 1;
  int dir = 0, camp = 0, x = 0, y = 0;  // camp 1 is the player's
  bool super = false;                   // can't die
};

class CrossMatch3V3CC : public BaseProtocol {
  SINGLETON(CrossMatch3V3CC)
 public:
  void Init() override;

  bool isOpen = false;
  int myRank = 0, myTopRank = 0;  // 0: not ranked
  int myRankChange = 0;           // ranks gained by the last challenge
  int64_t myPoint = 0;
  std::vector<std::shared_ptr<PointRaceTeam>> rankList;  // the own team and those around it
  PointRaceTeam myTeamInfo;
  int challengeCount = 0, challengeBuyCount = 0;  // challenges left; bought today
  Value challengeRank;                            // {rank, name, count, point} each

  struct ChallengeResult {
    bool isWin = false;
    std::vector<PointRaceFighter> myTeam, otherTeam;
  };
  ChallengeResult challengeResult;  // of the last challenge

  void SendChallenge(int rank) { SendProto(RaceCmd::kChallenge, rank); }
  void SendQueryChallenge() { SendProto(RaceCmd::kAskNear); }
  void SendBuyChallenge() { SendProto(RaceCmd::kBuy); }
  void SendQueryRank() { SendProto(RaceCmd::kAskAll); }

  static bool GetIsPointRaceScene();
  bool HasRemind() const;  // challenges are left, and no knock-out is running

  // --- the fight shown by the client, with everything else hidden ---
  // With fake_count, the rosters of the table fight, each this many times.
  void StartPointRace(int fake_count = 0);
  void ClosePointRace();                   // shows everything else again
  void EndPointRace();                     // shows the result, after which the role goes home
  void LeavePointRace();                   // sends the role home, once
  void StopPointRace();                    // without a result, for another fight or scene
  static void ShowCompanions(bool shows);  // pets and heroes of all players

 private:
  void RegisterAllProtocols() override;
  void OnChallengeResult(const RaceCmd::Fight& fight);
  void OnChallengeInfo(int place, const RaceCmd::Team& own, const List<RaceCmd::Team>& others);
  void OnChallengeRank(const List<RaceCmd::Entry>& all);
  void OnScene(int scene_id);
  void StartWhatIsDue();
  void Flush();

  bool is_staged_ = false, is_due_ = false;       // it is running; it waits for the scene
  bool has_ended_ = false;                        // the result is shown
  bool is_loading_ = false, has_loaded_ = false;  // the scene is loading; the next one is loaded already
  std::vector<ViewDef*> challengeTempWin_;        // windows hidden during the fight
};
