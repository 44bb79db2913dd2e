// Bosses of the wilds: lands with scenes that all players may enter.
#pragma once
#include "feature.h"
#include "game/boss/wild/commands.h"

struct WildPlace {
  int land = 1, scene = 1;
  auto operator<=>(const WildPlace&) const = default;
};

class BossWildCC : public BaseProtocol {
  SINGLETON(BossWildCC)
  void Init() override;

  static Value GetListCfg();  // {index, name, needLev, child} for each land, the lowest first
  static WildPlace GetDefaultTop(const Value& lands);  // the highest that the role has the level for
  static bool CanEnter(const Value& scene);
  static WildPlace GetTreeIndex(int number);  // of a scene by its number among all
  static Value GetPlace(int number);          // a row of `child` in GetListCfg()
  void SendQuery(int land) { SendProto(WildBossCmd::kAskLand, land); }

  // Living bosses. Only the scene for the role's level has a red dot, if the role may enter it.
  int GetSceneAliveCount(WildPlace place) const;
  bool HasRedPoint(WildPlace place) const;
  bool HasRedPointByLand(int land) const;

  // The scene with which the page opens next; none: the default.
  void WildBossSelect(int grade) { select_ = GetTreeIndex(grade); }
  std::optional<WildPlace> TakeSelect() { return std::exchange(select_, std::nullopt); }

 private:
  void RegisterAllProtocols() override;
  void DoRemainBoss(int land, const List<int>& alive);
  static WildPlace GetDefaultSelect() { return GetDefaultTop(GetListCfg()); }

  std::map<WildPlace, int> alive_;
  std::optional<WildPlace> select_;
};
