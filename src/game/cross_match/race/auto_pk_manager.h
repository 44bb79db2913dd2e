// Plays the fight of a challenge in the scene, with roles that exist only on the client. The winner is fixed: the last fighter of that side
// can't die.
#pragma once
#include "game/cross_match/race/race_cc.h"

class Role;

class AutoPKManager : public Feature {
  SINGLETON(AutoPKManager)
 public:
  using Feature::Init;
  void Init(int fake_count);  // places the fighters; with a count: those of the table, each this many times
  void Start();               // runs the fight up to CrossMatch3V3CC::EndPointRace
  void Stop();
  void StopAndClean();  // also removes the fighters

  struct StagedRole {
    PointRaceFighter row;
    Weak<Role> role;
    StagedRole* target = nullptr;  // kept until it dies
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

  int64_t nowObjId_ = -10000;  // each id is used only once
  std::vector<std::unique_ptr<StagedRole>> roleList_;
  int timer_ = 0;
  double ends_ = 0;  // game time at which the fight ends in any case
};
