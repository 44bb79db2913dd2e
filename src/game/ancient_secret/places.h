// Who stands where in a secret realm, for client and local server: the common bosses come first, then the two big ones.
#pragma once
#include "core/value.h"

namespace SecretRealm {
enum BossType { Common = 1, Middle, High };  // of messages
enum Place { Big = 5, HighBig };             // the cell for both is that of the first

inline int GetPlace(int type, int common) {  // 0: there is none
  return type == Middle ? Big : type != Common ? HighBig : common < Big ? common : 0;
}
inline int GetType(int place) { return place < Big ? Common : place == Big ? Middle : High; }
inline Value GetBosses(const Value& cfg) {
  Value bosses = Value::NewTable();
  for (int place = 1; place < Big; ++place) bosses.Push(cfg["commonBoss"][place]);
  bosses.Push(cfg["centrelBoss"]);
  bosses.Push(cfg["heightBoss"]);
  return bosses;
}
}  // namespace SecretRealm
