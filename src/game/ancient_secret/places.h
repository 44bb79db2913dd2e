// Places of the bosses in a secret realm, for client and local server: first the common ones, then the two big ones.
#pragma once
#include "core/value.h"

namespace SecretRealm {
enum BossType { Common = 1, Middle, High };  // as in messages
enum Place { Big = 5, HighBig };             // the middle boss, whose cell also shows the high one

inline int GetPlace(int type, int common) {  // 0: none
  return type == Middle ? Big : type != Common ? HighBig : common < Big ? common : 0;
}
inline int GetType(int place) { return place < Big ? Common : place == Big ? Middle : High; }
// By place. For BossField and BossLine each place is a layer with a single boss.
inline Value GetBosses(const Value& cfg) {
  Value bosses = Value::NewTable();
  for (int place = 1; place < Big; ++place) bosses.Push(cfg["commonBoss"][place]);
  bosses.Push(cfg["centrelBoss"]);
  bosses.Push(cfg["heightBoss"]);
  return bosses;
}
}  // namespace SecretRealm
