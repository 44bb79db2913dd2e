// A client in the game, on a local realm and with its clock sped up. It may not log an error.
#pragma once
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>

#include "boot/client.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "realm/realm.h"

class Session {
 public:
  Session() {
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
      const double begin = CpuTime();
      Engine::Get<App>().RunFrame(kFrame);
      worst_ = std::max(worst_, CpuTime() - begin);
      realm_.Update(wait_ms);
    }
  }

  double TakeWorstFrame() { return std::exchange(worst_, 0) * 1000; }  // in ms, since the last call
  Player& GetPlayer() { return *realm_.game.FindRole(RoleApi::GetRoleID()); }

  // Whatever is made at first use comes before this.
  void Measure() {
    bytes_ = Bytes();
    objects_ = Object::LiveCount();
  }
  void Tell(benchmark::State& state) {
    state.counters["MB more"] = (Bytes() - bytes_) / 1e6;
    state.counters["objects more"] = double(Object::LiveCount()) - double(objects_);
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
  bool IsInGame() { return SceneApi::GetSceneId() && realm_.game.FindRole(RoleApi::GetRoleID()); }

  std::string error_;
  LogSink old_sink_ = SetLogSink([this](const std::string& line, bool warning) {
    if (warning && error_.empty()) error_ = line;
  });
  double now_ = XCommon::getHighPrecisionTime();
  HighPrecisionClock old_clock_ = SetHighPrecisionClock([this] { return now_; });
  Engine engine_{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  Realm realm_;
  Own<Client> client_;
  double bytes_ = 0, worst_ = 0;
  size_t objects_ = 0;
};
