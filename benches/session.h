// A client in the game, on a local realm and with a faster clock. A logged error fails the benchmark. With `paints` it has pictures and
// letters, too, and a frame costs all but the GPU's part. `slowness` 4: each frame does as little of the work that is spread over frames as
// on a device that is four times slower.
#pragma once
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <ctime>
#include <map>
#include <thread>
#include <vector>

#include "boot/client.h"
#include "core/live_objects.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/scheduler.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "realm/realm.h"
#include "ui/view_def.h"
#include "ui/view_manager.h"

class Session {
 public:
  explicit Session(bool paints = false, double slowness = 1)
      : slowness_(slowness),
        engine_({.package_path = MERGED_DATA, .gpu = paints, .sound = false, .visible = false}) {
    realm_.Publish();
    Engine::Get<App>().SetHandlers({.update = [this](double elapsed) { client_->Update(elapsed); }});
    client_ = New<Client>(Client::Options{.init_url = realm_.InitUrl(), .enter = true});
    for (int i = 0; i < 2000 && !IsInGame(); ++i) Play(kFrame, 5);  // its downloads take real time
    if (!IsInGame()) error_ = "not in the game; " + error_;
  }
  ~Session() {
    client_ = nullptr;
    Object::FreeDeleted();
    SetHighPrecisionClock(old_clock_);
    SetLogSink(old_sink_);
  }

  void Play(double seconds, int wait_ms = 0) {
    for (const double end = now_ + seconds; now_ < end;) {
      now_ += kFrame;
      begin_ = CpuTime();
      RunFrame();
      const double cost = CpuTime() - std::exchange(begin_, 0);
      cost_ += cost;
      worst_ = std::max(worst_, cost);
      Engine::Get<Pictures>().GetPages().uploads.clear();
      realm_.Update(wait_ms);
    }
  }

  // Until the window is loaded: workers paint its pictures, which takes real time.
  void PlayUntilShown(ViewKey key) {
    for (int i = 0; i < 500 && !IsShown(*key); ++i) Play(0.01, 1);
  }

  double TakeWorstFrame() { return std::exchange(worst_, 0) * 1000; }  // in ms, since the last call
  double GetCost() const { return cost_; }                             // of all frames, in seconds
  Player& GetPlayer() { return *realm_.game.FindRole(RoleApi::GetRoleID()); }

  // Everything that is made at first use must exist before this call.
  void Measure() {
    live_ = Object::LiveCount();
    objects_ = CountLiveObjects();
    bytes_ = Bytes();
  }
  void Tell(benchmark::State& state) {
    constexpr double kHints = 60;  // seconds: hints and notices, which aren't growth, have gone by then
    if (Object::LiveCount() > live_) Play(kHints);
    state.counters["MB more"] = (Bytes() - bytes_) / 1e6;
    std::map<std::string, int> gains = CountLiveObjects();
    for (const auto& [kind, count] : objects_) gains[kind] -= count;
    int more = 0;
    std::string kinds;
    for (const auto& [kind, gain] : gains) {
      more += gain;
      if (gain) kinds += std::to_string(gain) + " " + kind + "  ";
    }
    state.counters["objects more"] = more;
    if (more > 0) state.SetLabel(kinds);
    if (!IsInGame()) error_ = "not in the game at the end; " + error_;
    if (!error_.empty()) state.SkipWithError(error_.c_str());
  }

 private:
  static constexpr double kFrame = 1 / 30.0;
  static double CpuTime() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
  }
  static double Bytes() {
    const auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
  }
  void RunFrame() {
    if (!engine_.GetOptions().gpu) return void(Engine::Get<App>().RunFrame(kFrame));
    engine_.RunPosted();
    client_->Update(kFrame);
    Engine::Get<Scheduler>().Update(float(kFrame));
    Engine::Get<Animations>().Update(kFrame);
    renderer_.Begin(Engine::Get<App>().GetViewSize(), 1, true);
    Engine::Get<GameScene>().Visit(renderer_, {}, {}, DrawMode::Normal);
  }
  // Work that is spread over frames checks how long the frame has taken, so the clock goes on within a frame.
  double Now() const {
    return begin_ > 0 && std::this_thread::get_id() == thread_ ? now_ + slowness_ * (CpuTime() - begin_)
                                                               : now_;
  }
  static bool IsShown(const ViewDef& def) {
    return !def.open || !def.view_obj ||
           (def.view_obj->IsLoaded() &&
            std::ranges::all_of(def.child_group, [](const auto& page) { return IsShown(*page); }));
  }
  bool IsInGame() { return SceneApi::GetSceneId() && realm_.game.FindRole(RoleApi::GetRoleID()); }

  std::string error_;
  LogSink old_sink_ = SetLogSink([this](const std::string& line, bool warning) {
    if (warning && error_.empty()) error_ = line;
  });
  const double slowness_;
  const std::thread::id thread_ = std::this_thread::get_id();
  double now_ = XCommon::getHighPrecisionTime(), begin_ = 0;
  HighPrecisionClock old_clock_ = SetHighPrecisionClock([this] { return Now(); });
  Engine engine_;
  Renderer renderer_;
  Realm realm_;
  Own<Client> client_;
  double bytes_ = 0, worst_ = 0, cost_ = 0;
  size_t live_ = 0;
  std::map<std::string, int> objects_;  // the same by their class
};

// Reports the median of several rounds, as other processes make single frames long.
class Rounds {
 public:
  void Note(const std::string& name, double value) { values_[name].push_back(value); }
  void Tell(benchmark::State& state) {
    for (auto& [name, values] : values_) {
      std::ranges::sort(values);
      state.counters[name] = values[values.size() / 2];
    }
  }

 private:
  std::map<std::string, std::vector<double>> values_;
};
