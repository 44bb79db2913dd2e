// Rankings go by the numbers of RankCmd::Ranking. The answer to Query arrives later, with the events.
#pragma once
#include "core/event.h"
#include "core/port.h"

namespace RankApi {
constexpr int kShenWei = 5;
inline Port<void(int type)> Query{"RankCC.Query"};         // the list, and the player's own place
inline Port<Value(int type)> GetFirst{"RankCC.GetFirst"};  // {name, prof, sex, value} of each entry
inline Port<int(int type)> GetMyRank{"RankCC.GetMyRank"};  // 0: none
inline const Event<> EventUpdateMy{"RankCC.EventUpdateMy"}, EventUpdateRank{"RankCC.EventUpdateRank"};
}  // namespace RankApi
