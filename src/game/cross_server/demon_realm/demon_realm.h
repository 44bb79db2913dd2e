// The layers of the demon realm, as client and local server know them.
#pragma once
#include "core/require.h"

inline Value GetRealmCfg() { return Cfg("MoyuActivityCfg"); }
inline int GetTopLayer() { return int(GetRealmCfg()["allGrade"].Count()); }

inline bool IsSceneOf(const char* list, int scene_id) {
  for (const Value& scene : GetRealmCfg()[list])
    if (scene == scene_id) return true;
  return false;
}

// From 1; also 1 outside of the layers.
inline int GetRealmLayer(int scene_id) {
  int layer = 0;
  for (const Value& row : GetRealmCfg()["allGrade"])
    if (++layer, row["nSceneId"] == scene_id) return layer;
  return 1;
}

// The boss of the top layer who has this scene to himself, from 1; also 1 if there is none.
inline int GetTopBoss(int scene_id) {
  int boss = 0;
  for (const Value& row : GetRealmCfg()["allGrade"][GetTopLayer()]["bossLists"])
    if (++boss, row["nSceneId"] == scene_id) return boss;
  return 1;
}
