// Messages of the awakening lines (WakeLine). Each line sends its tasks in another format.
#pragma once
#include <variant>

#include "core/bit.h"
#include "net/leads_away.h"

struct WakeTasks {
  struct Task {
    int64_t done = 0;
    bool got = false;
  };
  UChar last_chapter;
  std::vector<Task> tasks;
};
template <class Done>
struct WakeTasksAs : WakeTasks {
  WakeTasksAs() = default;
  explicit WakeTasksAs(const WakeTasks& other) : WakeTasks(other) {}
  void Io(MsgIo& io) {
    constexpr bool kHasMask = std::is_same_v<Done, UInt>;  // its second bit is the first task's
    UInt claimed;
    for (size_t i = 0; i < tasks.size(); ++i)
      if (tasks[i].got) claimed = bit::_setBitValue(claimed.wire, int(i) + 2, true);
    UChar count(tasks.size());
    io(last_chapter);
    if (kHasMask) io(claimed);
    io(count);
    tasks.resize(count.wire);
    for (size_t i = 0; i < tasks.size(); ++i) {
      Done done(tasks[i].done);
      UChar got(tasks[i].got);
      io(done);
      if (!kHasMask) io(got);
      tasks[i] = {done, kHasMask ? HasBit(claimed.wire, int(i) + 2) : got != 0};
    }
  }
};

struct WakeCommands {
  FromClient<UChar> claim;  // 0: the award of the chapter
  std::variant<FromServer<WakeTasksAs<UInt>>, FromServer<WakeTasksAs<UShort>>, FromServer<WakeTasksAs<UChar>>>
      tasks;
  FromServer<bool> open;
};

namespace WakeCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr WakeCommands kPrayer{{kSys, 144}, FromServer<WakeTasksAs<UInt>>{kSys, 162}, {kSys, 163}};
inline constexpr WakeCommands kBlood{{kSys, 98}, FromServer<WakeTasksAs<UShort>>{kSys, 230}, {kSys, 231}};
inline constexpr WakeCommands kGodWeapon{{kSys, 84}, FromServer<WakeTasksAs<UChar>>{kSys, 232}, {kSys, 233}};
inline constexpr FromClient<> kChallenge{kSys, 85};  // the next boss of the formation
inline const LeadsAway away{kChallenge};
}  // namespace WakeCmd
