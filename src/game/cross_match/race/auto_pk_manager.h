// Stages the fight of a challenge in the scene, between roles that only the client knows. Who wins is settled already: the last
// fighter of that side never falls.
#pragma once
#include "game/cross_match/race/race_cc.h"

class Role;

class AutoPKManager : public Feature {
  SINGLETON(AutoPKManager)
 public:
  using Feature::Init;
  void Init(int fake_count);  // they stand there; with a count those of the table, each so many times
  void Start();               // they fight, until CrossMatch3V3CC::EndPointRace
  void Stop();
  void StopAndClean();  // they are gone

  struct StagedRole {
    PointRaceFighter row;
    Weak<Role> role;
    StagedRole* target = nullptr;  // until it falls
    double nextActionTime = 0, nextMoveTime = 0;
    bool IsAlive() const;
  };
  // The own side first.
  const std::vector<std::unique_ptr<StagedRole>>& GetFighters() const { return roleList_; }

 private:
  void CreateRole(const PointRaceFighter& row);
  void OnTimer();
  StagedRole* FindTarget(const StagedRole& fighter) const;
  bool Approach(StagedRole& fighter) const;
  void Attack(StagedRole& fighter);
  static void Hurt(StagedRole& fighter, const PointRaceFighter& by);

  int64_t nowObjId_ = -10000;  // never used again
  std::vector<std::unique_ptr<StagedRole>> roleList_;
  int timer_ = 0;
  double ends_ = 0;  // by the game's clock, whatever is still going on
};
