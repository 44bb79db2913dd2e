// Messages of the cards, tasks and wishes of a merged server.
#pragma once
#include "net/command.h"

namespace CombineCardsCmd {
constexpr int kTasks = ProtocolIDConst::Activity2, kMisc2 = ProtocolIDConst::Misc2,
              kActivity = ProtocolIDConst::Activity;
constexpr int kBalloons = 16, kCards = 9;  // for each day

// Daily tasks with an award each, and two further awards for finishing enough of them.
struct TaskState {
  Char task;
  Int progress;
  bool is_claimed = false;
  void Io(MsgIo& io) { io(task, progress, is_claimed); }
};
// number of finished tasks, tasks, whether each of the two further awards was claimed
inline constexpr FromServer<Char, Lot<TaskState, Char>, bool, bool> kStars{kTasks, 231};
inline constexpr FromServer<Char, Int> kStar{kTasks, 232};        // task, progress
inline constexpr FromClient<Char, Char> kClaimStar{kTasks, 164};  // 1: of a task, 2 and 3: further ones; task
inline constexpr FromServer<Char, Char, Char> kStarClaimed{kTasks, 230};  // as in kClaimStar; finished tasks

struct Square {
  UChar square;
  UInt progress;
  bool is_claimed = false;
  void Io(MsgIo& io) { io(square, progress, is_claimed); }
};
// boards cleared, squares, whether the last award was claimed
inline constexpr FromServer<UChar, Lot<Square>, bool> kSquares{kTasks, 117};
inline constexpr FromServer<UChar, UInt> kSquare{kTasks, 118};  // square, progress
// 1: of a square, 2: the last award; square
inline constexpr FromClient<Char, Char> kClaimSquare{kTasks, 81};
inline constexpr FromServer<UChar, UChar> kSquareClaimed{kTasks, 116};  // square, 0: the last award; boards

inline constexpr FromServer<Lot<TaskState, Char>> kWishTasks{kTasks, 224};
inline constexpr FromServer<Char, Int> kWishTask{kTasks, 225};  // task, progress
inline constexpr FromClient<Char> kClaimWishTask{kTasks, 163};
inline constexpr FromServer<Char> kWishTaskClaimed{kTasks, 228};
inline constexpr FromServer<Lot<Char, Char>> kWishes{kTasks, 227};  // left, by grade
inline constexpr FromClient<Char> kMakeWish{kTasks, 162};           // grade
inline constexpr FromServer<Char, Char> kWishGranted{kTasks, 226};  // grade, left

struct BallSet {
  UChar row, count;
  void Io(MsgIo& io) { io(row, count); }
};
inline constexpr FromServer<Lot<BallSet>> kBallSets{kMisc2, 185};  // how often each was exchanged
inline constexpr FromClient<UChar> kExchangeBalls{kMisc2, 155};

// points; prize of each balloon, 0: it still flies
inline constexpr FromServer<UShort, Lot<UChar>> kPopped{kMisc2, 184};
inline constexpr FromServer<bool> kBalloonDay{kMisc2, 186};  // there are balloons today
inline constexpr FromClient<UChar> kPopBalloon{kMisc2, 154};

// Cards that recharging turns.
struct Card {
  UChar type;             // tagAwardType
  UShort item_id, count;  // all 0: it is covered
  void Io(MsgIo& io) { io(type, item_id, count); }
};
inline constexpr FromServer<Lot<Card>> kTurnedCards{kActivity, 180};
// turns left; claimed rows, row i is bit i
inline constexpr FromServer<UChar, UInt> kTurns{kActivity, 181};
inline constexpr FromClient<Char> kTurnCard{kActivity, 109};
inline constexpr FromClient<Char> kClaimRow{kActivity, 111};

struct Appraised {
  Str player;
  UShort item_id, count;
  void Io(MsgIo& io) { io(player, item_id, count); }
};
inline constexpr FromServer<UChar> kAppraisalDay{kActivity, 184};
inline constexpr FromServer<UChar, UChar> kAppraisals{kActivity, 182};  // luck, left
inline constexpr FromClient<> kAppraise{kActivity, 110};
inline constexpr FromServer<UChar, Lot<Appraised>> kAppraisalLog{kActivity, 183};  // DrawLog::Mode

// Cards whose prizes the player chooses, by their row in the day's library.
struct LuckCard {
  UChar prize, state;  // 0: covered, 1: the player has turned it, 2: it is shown
  void Io(MsgIo& io) { io(prize, state); }
};
inline constexpr FromServer<Lot<LuckCard>> kLuckCards{kActivity, 62};  // empty: the player is still choosing
inline constexpr FromServer<Short> kLuckPoints{kActivity, 63};
inline constexpr FromClient<Lot<UChar>> kChoosePrizes{kActivity, 36};
inline constexpr FromClient<> kAskPrizes{kActivity, 39};
inline constexpr FromServer<Lot<UChar>> kPrizes{kActivity, 66};  // the chosen ones
inline constexpr FromClient<UChar> kTurnLuckCard{kActivity, 37};
inline constexpr FromServer<UChar, UChar> kLuckCardTurned{kActivity, 64};  // card, prize
inline constexpr FromServer<Lot<UChar>> kLuckBoxes{kActivity, 65};         // that were claimed
inline constexpr FromClient<UChar> kClaimLuckBox{kActivity, 38};
inline constexpr FromServer<bool> kLuckCardsGone{kActivity, 218};  // the server has closed the event
}  // namespace CombineCardsCmd
