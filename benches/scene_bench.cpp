// 300 players who run about in view, each with all that can be worn, names and boards: what a frame costs the
// script thread, with the messages that move them, and what drawing adds.
#include <benchmark/benchmark.h>

#include <ctime>
#include <random>

#include "boot/display.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/scene/scheduler.h"
#include "game/scene/scene.h"
#include "net/messages/system_0.h"
#include "tests/net/fake_net.h"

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
          "RoleCtrl",      "GuajiCtrl",     "Scene"})
      if (auto make = Module::Find(name)) modules_.push_back(make());
    SCCreateMainRole own;
    own.obj_id = 1;
    own.attr.Set(OBJ_ATTR::CREATURE_HP_L, 100);
    net_.Recv(own);
    SCChangeScene change;
    change.scene_id = 1;
    change.pos_x = 100;
    change.pos_y = 80;
    net_.Recv(change);
    for (int i = 0; i < kPlayers; ++i) AddPlayer(i);
  }
  ~Crowd() {
    while (!modules_.empty()) modules_.pop_back();
    Object::FreeDeleted();
  }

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
  double Draw() {
    const double begin = CpuTime();
    renderer_.Begin({1382, 768}, 1);
    Engine::Get<GameScene>().Visit(renderer_, {}, {}, DrawMode::Normal);
    return CpuTime() - begin;
  }

 private:
  void AddPlayer(int number) {
    using enum OBJ_ATTR::Key;
    SCVisibleObjEnterRole role;
    role.obj_id = 1000 + number;
    role.all_name = "s1.玩家" + std::to_string(number) + "\\风云会";
    Tile& at = players_[number].at;
    at = {90 + int(random_() % 20), 72 + int(random_() % 16)};
    players_[number].next_step = kStep * number / kPlayers;
    for (auto [key, value] : std::map<int, double>{{ENTITY_X, at.x},
                                                   {ENTITY_Y, at.y},
                                                   {ENTITY_MODEL_ID, 1 + number % 4},
                                                   {CREATURE_HP_L, 100},
                                                   {CREATURE_MAX_HP_L, 100},
                                                   {CREATURE_MOVE_SPEED, kStep * 1000 - 20},
                                                   {ACTOR_PROF, 1 + number % 3},
                                                   {ACTOR_SEX, number % 2},
                                                   {ACTOR_WEAPON_APPEARANCE, 1 + number % 3},
                                                   {ACTOR_WING_APPEARANCE, 1 + number % 3},
                                                   {ACTOR_ZHENFA_APPEARANCE, 1},
                                                   {ACTOR_HOOP_APPEARANCE, 1},
                                                   {ACTOR_CURRENT_HEAD_TITLE, 1}})
      role.attr.Set(key, value);
    net_.Recv(role);
  }

  void Step(int number) {
    auto& [at, next_step] = players_[number];
    next_step += kStep;
    at = {std::clamp(at.x + int(random_() % 3) - 1, 88, 112),
          std::clamp(at.y + int(random_() % 3) - 1, 70, 90)};
    SCObjMove move;
    move.obj_id = 1000 + number;
    move.pos_x = at.x;
    move.pos_y = at.y;
    net_.Recv(move);
  }

  struct Player {
    Tile at;
    double next_step;
  };
  Engine engine_{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  FakeNet& net_ = FakeNet::Provide();
  std::vector<Own<Object>> modules_;
  std::array<Player, kPlayers> players_;
  std::mt19937 random_{1};
  Renderer renderer_;
};

void Players(benchmark::State& state) {
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  {
    Crowd crowd;
    for (int i = 0; i < 120; ++i) {
      crowd.Frame();
      crowd.Draw();
    }
    double worst = 0, draw = 0;
    for (auto _ : state) {
      const double frame = crowd.Frame();
      worst = std::max(worst, frame);
      state.PauseTiming();
      draw += crowd.Draw();
      state.ResumeTiming();
    }
    state.counters["worst_ms"] = worst * 1000;
    state.counters["draw_ms"] = draw * 1000 / double(state.iterations());
  }
  SetLogSink(old_sink);
}
BENCHMARK(Players)->Unit(benchmark::kMillisecond)->Iterations(600);

}  // namespace
