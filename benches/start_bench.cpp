// From the start of the process to the running game, against a local realm that has nothing new.
#include <benchmark/benchmark.h>
#include <signal.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "benches/limit.h"
#include "realm/realm.h"

namespace {

namespace fs = std::filesystem;

double MegabytesOf(int process) {
  std::ifstream file("/proc/" + std::to_string(process) + "/statm");
  double all = 0, resident = 0;
  file >> all >> resident;
  return resident * 4096 / 1e6;
}

// Seconds until the game runs.
double Start(const std::string& options, double& megabytes) {
  const std::string client = fs::read_symlink("/proc/self/exe").parent_path() / "client";
  const auto begin = std::chrono::steady_clock::now();
  FILE* out = popen(("echo $$; exec " + client + options + " 2>&1").c_str(), "r");
  char line[1000] = "";
  const int process = std::fgets(line, sizeof line, out) ? std::atoi(line) : 0;
  while (std::fgets(line, sizeof line, out) &&
         !std::string_view(line).starts_with("connect to game server")) {
  }
  const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  megabytes = MegabytesOf(process);
  if (process > 0) kill(process, SIGKILL);
  pclose(out);
  return seconds;
}

void StartClient(benchmark::State& state) {
  Realm realm;
  realm.Publish();
  const fs::path data = fs::temp_directory_path() / ("start_bench" + std::to_string(getpid()));
  const std::string options =
      " --headless --enter --seconds 30 --init " + realm.InitUrl() + " --data " + data.string();
  double megabytes = 0;
  Start(options, megabytes);  // installs what the realm has
  for (auto _ : state) state.SetIterationTime(Start(options, megabytes));
  state.counters["MB"] = megabytes;
  fs::remove_all(data);
}
BENCHMARK(StartClient)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
static const Limit start("StartClient", "Time", 1500), memory("StartClient", "MB", 200);

}  // namespace
