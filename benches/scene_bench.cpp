// A crowd in a scene: 300 players run about in view, each with weapon, wings, circles, title, names and HP,
// moved by the server's messages.
#include <benchmark/benchmark.h>

#include <ctime>
#include <random>

#include "benches/limit.h"
#include "boot/display.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/scene/scheduler.h"
#include "game/scene/scene.h"
#include "tests/net/fake_net.h"
#include "tests/scene_people.h"

namespace {

constexpr int kPlayers = 300;
constexpr double kFrame = 1 / 60.0, kStep = 0.25;  // seconds

double CpuTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

class Crowd {
 public:
  Crowd() {
    SetUpDisplay();
    for (const char* name :
         {"Runner",        "EventSystem",   "TimerQuest",    "NodeCleaner", "CountDown",     "ConfigManager",
          "GameNet",       "AudioManager",  "FpsSampleUtil", "StepPool",    "ResManager",    "RenderUnit",
          "GameMapHelper", "GameVoManager", "ViewManager",   "GameCondMgr", "RemindManager", "ItemData",
          "RoleCtrl",      "MapLoading",    "GuajiCtrl",     "Scene"})
      modules_.push_back(Module::Find(name)());
    SCCreateMainRole own;
    own.obj_id = 1;
    own.attr.Set(OBJ_ATTR::CREATURE_HP_L, 100);
    net_.Recv(own);
    Enter(1);
  }
  ~Crowd() {
    while (!modules_.empty()) modules_.pop_back();
    Object::FreeDeleted();
    SetLogSink(old_sink_);
  }

  void Enter(int scene_id) {
    net_.Recv(ScenePeople::ChangeScene(scene_id, 100, 96));
    Object::FreeDeleted();
  }

  void AddPlayers() {
    using enum OBJ_ATTR::Key;
    for (int i = 0; i < kPlayers; ++i) {
      players_[i] = {{90 + int(random_() % 20), 88 + int(random_() % 16)},
                     Status::NowTime + kStep * i / kPlayers};
      const Tile at = players_[i].at;
      net_.Recv(ScenePeople::Role(1000 + i, at.x, at.y,
                                  {{ENTITY_MODEL_ID, 1 + i % 4},
                                   {CREATURE_MOVE_SPEED, kStep * 1000 - 20},
                                   {ACTOR_SEX, i % 2},
                                   {ACTOR_WEAPON_APPEARANCE, 1 + i % 3},
                                   {ACTOR_WING_APPEARANCE, 1 + i % 3},
                                   {ACTOR_ZHENFA_APPEARANCE, 1},
                                   {ACTOR_HOOP_APPEARANCE, 1},
                                   {ACTOR_CURRENT_HEAD_TITLE, 1}},
                                  "s1.玩家" + std::to_string(i) + "\\风云会"));
    }
  }

  // However many there are.
  void ShowAll() { Object::Fire(SceneEventType::SCENE_FPS_SHIELD, false); }

  // All but drawing; answers the seconds it took.
  double Frame() {
    const double begin = CpuTime();
    for (int i = 0; i < kPlayers; ++i)
      if (Status::NowTime >= players_[i].next_step) Step(i);
    engine_.RunPosted();
    Runner::Instance->Update(NOW_TIME += kFrame, kFrame);
    Engine::Get<Scheduler>().Update(kFrame);
    Engine::Get<Animations>().Update(kFrame);
    Object::FreeDeleted();
    return CpuTime() - begin;
  }

 private:
  void Step(int number) {
    auto& [at, next_step] = players_[number];
    next_step += kStep;
    at = {std::clamp(at.x + int(random_() % 3) - 1, 88, 112),
          std::clamp(at.y + int(random_() % 3) - 1, 86, 106)};
    net_.Recv(ScenePeople::Move(1000 + number, at.x, at.y));
  }

  struct Player {
    Tile at;
    double next_step = 1e9;
  };
  LogSink old_sink_ = SetLogSink([](const std::string&, bool) {});
  Engine engine_{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  FakeNet& net_ = FakeNet::Provide();
  std::vector<Own<Object>> modules_;
  std::array<Player, kPlayers> players_;
  std::mt19937 random_{1};
};

void RunningPlayers(benchmark::State& state) {
  Crowd crowd;
  crowd.AddPlayers();
  crowd.ShowAll();
  App& app = Engine::Get<App>();
  for (int i = 0; i < 60; ++i) crowd.Frame();
  double longest = 0, drawn = 0;
  for (auto _ : state) {
    longest = std::max(longest, crowd.Frame());
    state.PauseTiming();
    const double begin = CpuTime();
    app.RunFrame(0);
    drawn += CpuTime() - begin;
    state.ResumeTiming();
  }
  state.counters["longest, ms"] = longest * 1000;
  state.counters["batching, ms"] = drawn * 1000 / double(state.iterations());
  state.counters["quads"] = double(app.GetRenderer().GetVertices().size()) / 4;
  state.counters["draw calls"] = double(app.GetRenderer().GetBatches().size());
}
BENCHMARK(RunningPlayers)->Unit(benchmark::kMillisecond)->Iterations(600);
static const Limit crowd("RunningPlayers", "CPU", 6);

// The frame in which another scene is entered, its map and all, and the one in which everybody in it comes.
void EnterScene(benchmark::State& state) {
  Crowd crowd;
  int scene = 1;
  for (auto _ : state) crowd.Enter(scene = 3 - scene);
}
BENCHMARK(EnterScene)->Unit(benchmark::kMillisecond);
static const Limit enter("EnterScene", "CPU", 20);

void PlayersArrive(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.AddPlayers();
    crowd.Frame();
    state.PauseTiming();
    crowd.Enter(1);
    state.ResumeTiming();
  }
}
BENCHMARK(PlayersArrive)->Unit(benchmark::kMillisecond);
static const Limit arrive("PlayersArrive", "CPU", 20);

}  // namespace
