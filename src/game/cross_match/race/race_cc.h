// The point race of teams of three: the teams around the own one, and challenges. The server decides those; what the player sees of one
// is staged (auto_pk_manager.h).
#pragma once
#include "game/cross_match/race/calendar.h"
#include "game/cross_match/race/commands.h"
#include "ui/base_protocol.h"

struct PointRaceTeam {
  std::string name;  // "": the player has none, or it isn't known yet
  int rank = 0;      // 0: it has none
  int64_t point = 0;
  int body = 0, weapon = 0;  // how its leader looks
  bool isMy = false;
};

struct PointRaceFighter {
  std::string name;
  int64_t hp = 100, maxHp = 100;
  int64_t atkMin = 1, atkMax = 10;       // of a blow
  int64_t baoRate = 10, baoValue = 100;  // of critical ones: how many in ten thousand, and what they add
  int body = 1000, weapon = 10, sex = 0, job = 1;
  int dir = 0, camp = 0, x = 0, y = 0;  // camp 1 is the player's
  bool super = false;                   // it never falls
};

class CrossMatch3V3CC : public BaseProtocol {
  SINGLETON(CrossMatch3V3CC)
 public:
  void Init() override;

  bool isOpen = false;
  int myRank = 0, myTopRank = 0;  // 0: not ranked
  int myRankChange = 0;           // places that the last challenge has brought
  int64_t myPoint = 0;
  std::vector<std::shared_ptr<PointRaceTeam>> rankList;  // around the own one, which is among them; none yet
  PointRaceTeam myTeamInfo;
  int challengeCount = 0, challengeBuyCount = 0;  // that are left, and that were bought today
  Value challengeRank;                            // {rank, name, count, point} each

  struct ChallengeResult {
    bool isWin = false;
    std::vector<PointRaceFighter> myTeam, otherTeam;
  };
  ChallengeResult challengeResult;  // of the last one

  void SendChallenge(int rank) { SendProto(RaceCmd::kChallenge, rank); }
  void SendQueryChallenge() { SendProto(RaceCmd::kAskNear); }
  void SendBuyChallenge() { SendProto(RaceCmd::kBuy); }
  void SendQueryRank() { SendProto(RaceCmd::kAskAll); }

  static bool GetIsPointRaceScene();
  bool HasRemind() const;  // there is somebody to challenge

  // --- the staged fight, during which nothing else shows ---
  // With a fake count the rosters of the table fight, each so many times.
  void StartPointRace(int fake_count = 0);
  void ClosePointRace();                   // all is as before
  void EndPointRace();                     // how it has ended; then the role goes home
  void LeavePointRace();                   // if it hasn't yet
  void StopPointRace();                    // without its end: something else begins
  static void ShowCompanions(bool shows);  // everybody's pets and heroes

 private:
  void RegisterAllProtocols() override;
  void OnChallengeResult(const RaceCmd::Fight& fight);
  void OnChallengeInfo(int place, const RaceCmd::Team& own, const List<RaceCmd::Team>& others);
  void OnChallengeRank(const List<RaceCmd::Entry>& all);
  void OnScene(int scene_id);
  void StartWhatIsDue();
  void Flush();

  bool is_staged_ = false, is_due_ = false;       // it waits for the scene
  bool has_ended_ = false;                        // the player looks at the result
  bool is_loading_ = false, has_loaded_ = false;  // the scene; the next one
  std::vector<ViewDef*> challengeTempWin_;        // hidden meanwhile
};
