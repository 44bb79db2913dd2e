// Methods, books that wings and mounts learn from, for the client and the local server. Three alike become one of the next grade, and
// those of the last grade have levels, which say how often one was raised.
#pragma once
#include "core/require.h"

namespace Method {
enum Line { Wing = 1, Mount, kLines = Mount };
constexpr int kPlaces = 6, kGrades = 4;

inline Value GetCfg(int line) { return Cfg("MethodCfg")[line]; }
inline Value GetRaised(int line, int64_t times) { return GetCfg(line)["raise"][times]; }

// A piece, and how often it was raised.
struct Piece {
  int item_id, raised;
};
struct Step {
  Piece to;
  Value consume;  // nil: no next step
};
// The next step of a piece of that place and grade.
inline Step GetNext(int line, const Piece& piece, int place, int grade) {
  if (grade == kGrades)
    return {{piece.item_id, piece.raised + 1}, GetRaised(line, piece.raised + 1)["consume"]};
  const Value others{{"type", 0}, {"id", piece.item_id}, {"count", 2}};
  return {{int(GetCfg(line)["items"][grade + 1][place].Int()), 0}, Value::List({others})};
}
}  // namespace Method

class Player;
double GetMethodRate(Player& player, int line);  // at the local server: set bonus, 0.1 is 10%
