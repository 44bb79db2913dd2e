// Paths across a map of 200 x 200 tiles.
#include <benchmark/benchmark.h>

#include <random>

#include "benches/limit.h"
#include "engine/map/path_finder.h"

namespace {

constexpr int kSide = 200;

enum Map { Open, Scattered, Combs, Maze, Locked };

PathFinder Make(Map kind) {
  // A fixed seed, so that each run searches the same maps.
  std::mt19937 random(1);
  PathFinder finder(kSide, kSide);
  auto block = [&](int x, int y) { finder.SetBlocked({x, y}, true); };
  // Tiles may be drawn twice, so at most 10,000 of the 40,000 are blocked. Coordinates stay within
  // 1 to 198, which leaves the outer ring open and a way to the target certain.
  if (kind == Scattered)
    for (int i = 0; i < 10000; ++i) block(1 + int(random() % 198), 1 + int(random() % 198));
  // Walls stand at x = 20, 40 and so on to 180. The one at 20 leaves a gap only at y = 199, the
  // one at 40 only at y = 0, so the path crosses the whole height between them.
  if (kind == Combs)  // up and down between long walls
    for (int x = 20; x < 190; x += 20)
      for (int i = 0; i < kSide - 1; ++i) block(x, x / 20 % 2 ? i : i + 1);
  // Blocks the eight tiles around (198, 198), from (197, 197) for i = 0 to (199, 199) for i = 8,
  // and skips the centre at i = 4.
  if (kind == Locked)  // the target is walled in, so all of the map is searched
    for (int i = 0; i < 9; ++i)
      if (i != 4) block(197 + i % 3, 197 + i / 3);
  if (kind == Maze) {
    std::vector<bool> open(kSide * kSide);
    std::vector<Tile> way{{0, 0}};
    // Carves a maze depth first: way is the stack of tiles back to the start, and a dead end is
    // popped. Steps are two tiles long, so walls remain between corridors: from (0, 0) to the
    // right, (1, 0) and (2, 0) open. Only even coordinates are reached, and (198, 198) is one of
    // them.
    while (!way.empty()) {
      const Tile at = way.back();
      std::vector<Tile> next;
      for (Tile by : {Tile{1, 0}, {0, 1}, {-1, 0}, {0, -1}}) {
        const Tile to{at.x + 2 * by.x, at.y + 2 * by.y};
        if (to.x >= 0 && to.y >= 0 && to.x < kSide && to.y < kSide && !open[size_t(to.y * kSide + to.x)])
          next.push_back(by);
      }
      if (next.empty()) {
        way.pop_back();
        continue;
      }
      const Tile by = next[random() % next.size()];
      for (int i = 1; i <= 2; ++i) open[size_t((at.y + i * by.y) * kSide + at.x + i * by.x)] = true;
      way.push_back({at.x + 2 * by.x, at.y + 2 * by.y});
    }
    // Begins at 1 because the start tile must stay free even if no step has marked it open.
    for (int i = 1; i < kSide * kSide; ++i)
      if (!open[size_t(i)]) block(i % kSide, i / kSide);
  }
  // The scattered tiles may have hit the target.
  finder.SetBlocked({198, 198}, false);
  return finder;
}

void FindPath(benchmark::State& state, Map kind) {
  PathFinder finder = Make(kind);
  size_t points = 0;
  for (auto _ : state) points = finder.Find({0, 0}, {198, 198}).size();
  state.counters["points"] = double(points);
}
BENCHMARK_CAPTURE(FindPath, Open, Open)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPath, Scattered, Scattered)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPath, Combs, Combs)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPath, Maze, Maze)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FindPath, CannotBeReached, Locked)->Unit(benchmark::kMicrosecond);
// Limits match by the part of the name before the slash, so this one holds for all five maps, in
// microseconds.
static const Limit path("FindPath", "CPU", 1000);

}  // namespace
