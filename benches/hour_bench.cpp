// An hour in the game on the local realm, its clock sped up: the client may neither log an error nor grow.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <fstream>

#include "boot/client.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "realm/realm.h"

namespace {

constexpr double kFrame = 1 / 30.0;
constexpr int64_t kRole = 1001;  // whom the realm lets in

double Megabytes() {
  std::ifstream file("/proc/self/statm");
  double all = 0, resident = 0;
  file >> all >> resident;
  return resident * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void HourInTheGame(benchmark::State& state) {
  std::string error;
  LogSink old_sink = SetLogSink([&](const std::string& line, bool warning) {
    if (warning && error.empty()) error = line;
  });
  double now = XCommon::getHighPrecisionTime();
  HighPrecisionClock old_clock = SetHighPrecisionClock([&] { return now; });
  for (auto _ : state) {
    Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
    Realm realm;
    realm.Publish();
    App& app = Engine::Get<App>();
    Own<Client> client = New<Client>(Client::Options{.init_url = realm.InitUrl()});
    app.SetHandlers({.update = [&](double elapsed) { client->Update(elapsed); }});
    auto play = [&](double seconds, int wait_ms = 0) {
      for (const double end = now + seconds; now < end;) {
        now += kFrame;
        app.RunFrame(kFrame);
        realm.Update(wait_ms);
      }
    };
    auto is_in_game = [&] { return realm.game.FindRole(kRole) != nullptr; };
    for (int i = 0; i < 1000 && !is_in_game(); ++i) play(kFrame, 5);  // its downloads take real time
    play(300);                                                        // whatever is made at first use
    const double megabytes = Megabytes();
    const size_t objects = Object::LiveCount();
    play(3600);
    state.counters["MB more"] = Megabytes() - megabytes;
    state.counters["objects more"] = double(Object::LiveCount()) - double(objects);
    if (!is_in_game()) error = "not in the game at the end; " + error;
    client = nullptr;
    Object::FreeDeleted();
  }
  SetHighPrecisionClock(old_clock);
  SetLogSink(old_sink);
  if (!error.empty()) state.SkipWithError(error.c_str());
}
BENCHMARK(HourInTheGame)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
