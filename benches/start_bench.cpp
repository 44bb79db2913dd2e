// The client as a process: the time from its start to the running game, and its memory there.
#include <benchmark/benchmark.h>
#include <signal.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "benches/limit.h"
#include "engine/engine.h"
#include "realm/bag.h"
#include "realm/realm.h"
#include "realm/world.h"
#include "tests/scene_people.h"

namespace {

namespace fs = std::filesystem;

// Without the code of the driver that replaces a missing GPU; its textures, which then are in the process, count.
double MegabytesOf(int process) {
  std::ifstream file("/proc/" + std::to_string(process) + "/smaps");
  double kilobytes = 0;
  bool is_driver = false;
  for (std::string line; std::getline(file, line);) {
    if (line.find('-') < line.find(' '))
      is_driver = line.find("libLLVM") != line.npos || line.find("_dri.so") != line.npos;
    if (line.starts_with("Rss:") && !is_driver) kilobytes += std::atof(line.c_str() + 4);
  }
  return kilobytes * 1024 / 1e6;
}

// A client that enters the game, and is killed with this object.
struct RunningClient {
  FILE* out;
  char line[1000] = "";  // last line of its output
  int process;

  explicit RunningClient(const std::string& options)
      : out(popen(("echo $$; exec " + fs::read_symlink("/proc/self/exe").parent_path().string() +
                   "/client --headless --enter " + options)
                      .c_str(),
                  "r")),
        process(Read() ? std::atoi(line) : 0) {}
  ~RunningClient() {
    if (process > 0) kill(process, SIGKILL);
    pclose(out);
  }
  bool Read() { return std::fgets(line, sizeof line, out); }
};

// Seconds until the game runs.
double Start(const std::string& options, double& megabytes) {
  const auto begin = std::chrono::steady_clock::now();
  RunningClient client(options + " 2>&1");
  while (client.Read() && !std::string_view(client.line).starts_with("connect to game server")) {
  }
  const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  megabytes = MegabytesOf(client.process);
  return seconds;
}

void StartClient(benchmark::State& state) {
  Realm realm;
  realm.Publish();
  const fs::path data = fs::temp_directory_path() / ("start_bench" + std::to_string(getpid()));
  const std::string options = "--seconds 30 --init " + realm.InitUrl() + " --data " + data.string();
  double megabytes = 0;
  Start(options, megabytes);  // installs the realm's update
  for (auto _ : state) state.SetIterationTime(Start(options, megabytes));
  state.counters["MB"] = megabytes;
  fs::remove_all(data);
}
BENCHMARK(StartClient)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);
static const Limit start("StartClient", "Time", 1500), memory("StartClient", "MB", 200);

// Twenty players who fight each other around the role.
struct Fighters {
  static constexpr int kCount = 20;
  static constexpr double kPause = 0.8;
  double wait = 0;
  bool are_there = false;
  std::mt19937 random{1};

  void Update(Player& player, double elapsed) {
    auto id = [](size_t number) { return int64_t(900000 + number % kCount); };
    if (!std::exchange(are_there, true)) {
      const Tile at = player.Get<Spot>().at;
      using enum OBJ_ATTR::Key;
      for (int i = 0; i < kCount; ++i)
        player.Send(ScenePeople::Role(id(size_t(i)), at.x + i % 5 - 2, at.y + i / 5 - 2,
                                      {{ENTITY_MODEL_ID, 1 + i % 4},
                                       {CREATURE_HP_L, 1e6},
                                       {CREATURE_MAX_HP_L, 1e6},
                                       {ACTOR_SEX, i % 2},
                                       {ACTOR_WEAPON_APPEARANCE, 1 + i % 3},
                                       {ACTOR_WING_APPEARANCE, 1 + i % 3}}));
    }
    for (wait -= elapsed; wait < 0; wait += kPause / kCount)
      ScenePeople::Strike([&](const auto& msg) { player.Send(msg); }, id(random()), id(random()), random);
  }
};

bool fights = false;  // only in FullBagInAFight
const Answers fight = Answers().Update([](Player& player, double elapsed) {
  if (!fights) return;
  Bag& bag = player.Get<Bag>();
  for (int i = 0; bag.items.size() < 400; ++i) Give(player, {{"id", 101 + i % 22}, {"count", 1}});
  player.Get<Fighters>().Update(player, elapsed);
});

void FullBagInAFight(benchmark::State& state) {
  Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});  // the realm reads tables
  const fs::path data = fs::temp_directory_path() / ("fight_bench" + std::to_string(getpid()));
  double megabytes = 0;
  for (auto _ : state) {
    Realm realm;  // a new one for each run, as it keeps its roles
    realm.Publish();
    fs::remove_all(data);
    fights = true;
    const RunningClient client("--open Bag#Bag --init " + realm.InitUrl() + " --data " + data.string() +
                               " >/dev/null 2>&1");
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(15);
    while (std::chrono::steady_clock::now() < end) realm.Update(20);
    megabytes += MegabytesOf(client.process);
    fights = false;
    if (realm.game.Count() == 0) {
      state.SkipWithError("the client isn't in the game");
      break;
    }
  }
  // The mean: single runs differ by some 10 MB, as the blows decide what is painted.
  state.counters["MB"] = benchmark::Counter(megabytes, benchmark::Counter::kAvgIterations);
  fs::remove_all(data);
}
BENCHMARK(FullBagInAFight)->Unit(benchmark::kSecond)->Iterations(8);
static const Limit fight_memory("FullBagInAFight", "MB", 195);

}  // namespace
