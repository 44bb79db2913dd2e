#include <benchmark/benchmark.h>
#include <time.h>

#include "benches/limit.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/process.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "game/activity/api.h"
#include "game/role/api.h"
#include "tests/core/run_loop.h"
#include "ui/feature.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

namespace {

constexpr int kConds = 300, kReminds = 500, kTabs = 60;

// CPU time of this thread, as others may take the core in the middle of a frame.
double CpuTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

Name Numbered(const char* text, int number) { return text + std::to_string(number); }

void WriteConds() {
  std::string rows = "return {\n";
  for (int i = 0; i < kConds; ++i)
    rows += Numbered("Cond", i).Str() + " = {RoleLevel = 80, SysActivityOpen = 12, VipLevel = 0},\n";
  UtilEx::writeText(UtilEx::getDataPath() + "main/data/scripts/config/global/GameCond.tbl", rows + "}");
  InitSearchPath();
}

// A feature whose checks search 150 items, as most do.
struct Bag : Feature {
  std::vector<std::unique_ptr<std::pair<int, int>>> items;
  int checks = 0;
  void Init() override {
    Feature::Init();
    for (int i = 0; i < 150; ++i) items.push_back(std::make_unique<std::pair<int, int>>(i % 50, i));
    for (int i = 0; i < kReminds; ++i) {
      RegistRemind(Numbered("Remind", i), {Numbered("Tab", i % kTabs), "View"}, Numbered("Cond", i % kConds));
      RegisterCheckRemind([this, i] { return CheckBag(i % 50); }, Numbered("Remind", i));
    }
  }
  int CheckBag(int id) {
    ++checks;
    int count = 0;
    for (const auto& item : items) count += item->first == id ? item->second : 0;
    return count;
  }
  void AskForAll(std::optional<double> delay) {
    for (int i = 0; i < kReminds; ++i) DoRemindDelayTime(Numbered("Remind", i), delay);
  }
};

// The role reaches a level that changes 300 conditions, and 500 reminders are asked for: what does the
// longest frame of the following second take? Once with their usual delays, once with all of them due in one
// frame.
void ReminderStorm(benchmark::State& state) {
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  Engine engine{{.gpu = false, .sound = false}};
  WriteConds();
  GameMath::SeedRand(1);
  RunLoop loop;
  Own<GameCondMgr> conds = New<GameCondMgr>();
  Own<RemindManager> reminds = New<RemindManager>();
  Own<Bag> bag = New<Bag>();
  int level = 1;
  RoleApi::GetRoleLevel.Stub([&] { return level; });
  Activity::GetSysActivityIsOpen.Stub([](int id) { return id == 12; });

  double longest = 0;
  auto frames = [&](int count) {
    for (; count > 0; --count) {
      const double begin = CpuTime();
      loop.runner->Update(NOW_TIME += 1 / 60., 1 / 60.);
      longest = std::max(longest, CpuTime() - begin);
    }
  };
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  frames(120);
  longest = 0;
  for (auto _ : state) {
    level = level == 1 ? 100 : 1;
    conds->CheckCondType("RoleLevel");
    if (state.range(0)) conds->CheckAllCond();
    bag->AskForAll(state.range(0) ? std::optional(0.) : std::nullopt);
    frames(60);
  }
  state.SetLabel(state.range(0) ? "all due at once" : "usual delays");
  state.counters["longest frame, ms"] = longest * 1000;
  state.counters["checks"] = double(bag->checks) / double(state.iterations());
  RoleApi::GetRoleLevel.Stub(nullptr);
  Activity::GetSysActivityIsOpen.Stub(nullptr);
  SetLogSink(old_sink);
}
BENCHMARK(ReminderStorm)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
// Of a hundred thousand frames; the system may take 2 ms of one.
static const Limit storm("ReminderStorm", "longest frame, ms", 4);

}  // namespace
