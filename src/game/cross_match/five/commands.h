// Messages of battles of five against five.
#pragma once
#include "net/leads_away.h"

namespace BattleCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
enum State { Closed, CanMatch, Matching, CanEnter };  // of the team's match
inline constexpr FromServer<bool> kOpen{kSys, 100};
inline constexpr FromServer<Unread> kCalled{kSys, 107};  // kState says the same
inline constexpr FromServer<UChar> kState{kSys, 108};    // State
inline constexpr FromClient<> kMatch{kSys, 75};
inline constexpr FromClient<> kEnter{kSys, 76};

// --- the fight ---

inline constexpr FromServer<Int> kReady{kSys, 109}, kFight{kSys, 110};  // seconds
inline constexpr FromServer<> kFightBegins{kSys, 118};
// Scores of both sides; the player with the most kills, and their number.
inline constexpr FromServer<Int, Int, Str, Int> kScore{kSys, 111};
// 0 draw, 1 victory, 2 defeat; the player with the most kills; the team's level.
inline constexpr FromServer<UChar, Str, UChar> kEnd{kSys, 112};

// --- awards for stages and for the day ---

struct StageAward {
  bool is_claimed = false;
  UChar stock;  // left at the server
  void Io(MsgIo& io) { io(is_claimed, stock); }
};
struct DayAward {
  UChar done;
  bool is_claimed = false;
  void Io(MsgIo& io) { io(done, is_claimed); }
};
inline constexpr FromServer<Lot<StageAward>> kStages{kSys, 114};
inline constexpr FromClient<UChar> kClaimStage{kSys, 77};
inline constexpr FromServer<UChar, UChar> kStageClaimed{kSys, 113};  // stage, stock
inline constexpr FromServer<Lot<DayAward>> kDays{kSys, 117};
inline constexpr FromServer<UChar, UChar> kDone{kSys, 116};  // row, progress
inline constexpr FromClient<UChar> kClaimDay{kSys, 78};
inline constexpr FromServer<UChar> kDayClaimed{kSys, 115};
inline const LeadsAway away{kEnter};
}  // namespace BattleCmd
