// Bosses of the wilds: lands, and scenes in them that anybody may walk into.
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
  static WildPlace GetTreeIndex(int number);  // of a scene, when all are counted through
  static Value GetPlace(int scene_id);        // of that scene, with its `number`
  void SendQuery(int land) { SendProto(WildBossCmd::kAskLand, land); }

  // How many bosses are alive. The player hears of those where the role belongs.
  int GetSceneAliveCount(WildPlace place) const;
  bool HasRedPoint(WildPlace place) const;
  bool HasRedPointByLand(int land) const;

  // With which the page opens next; none: its own choice.
  void WildBossSelect(int grade) { select_ = GetTreeIndex(grade); }
  std::optional<WildPlace> TakeSelect() { return std::exchange(select_, std::nullopt); }

 private:
  void RegisterAllProtocols() override;
  void DoRemainBoss(int land, const List<int>& alive);
  static WildPlace GetDefaultSelect() { return GetDefaultTop(GetListCfg()); }

  std::map<WildPlace, int> alive_;
  std::optional<WildPlace> select_;
};
