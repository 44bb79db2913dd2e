// Messages of quests and daily tasks.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace QuestCmd {
constexpr int kSys = ProtocolIDConst::Quest;
inline constexpr FromServer<Lot<TaskInfo, UShort>> kAll{kSys, 1};  // accepted quests
inline constexpr FromServer<TaskInfo> kBegun{kSys, 2};
// quest, target index from 0, progress
inline constexpr FromServer<UShort, UChar, Int> kProgress{kSys, 8};
inline constexpr FromClient<UShort> kFinish{kSys, 3};
inline constexpr FromClient<UShort> kFinishSide{kSys, 15};
inline constexpr FromServer<UShort> kFinished{kSys, 3};
inline constexpr FromServer<UShort> kGivenUp{kSys, 4};
inline constexpr FromServer<UShort> kFinishedCount{kSys, 26};  // since the role was created

inline constexpr FromServer<Lot<TaskInfo, UShort>> kOffered{kSys, 5};
inline constexpr FromServer<Lot<TaskInfo, UShort>> kAlsoOffered{kSys, 9};
inline constexpr FromServer<UShort> kNoMoreOffered{kSys, 20};

inline constexpr FromClient<> kEnterDungeon{kSys, 16};           // of the current quest
inline constexpr FromClient<UChar> kEnterBossDungeon{kSys, 21};  // row of QuestFubenCfg
inline constexpr FromClient<> kLearnSkill{kSys, 22};
inline const LeadsAway away{kEnterDungeon, kEnterBossDungeon};
}  // namespace QuestCmd

namespace DailyTaskCmd {
constexpr int kSys = ProtocolIDConst::Misc;
struct Task {
  UChar id;
  UInt value;  // progress
  void Io(MsgIo& io) { io(id, value); }
};
enum { All, Change, Remove };
inline constexpr FromServer<UChar, Lot<Task>> kTasks{kSys, 241};
inline constexpr FromClient<UChar> kClaim{kSys, 241};
}  // namespace DailyTaskCmd
