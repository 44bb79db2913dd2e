/*
 * Times the lookup of item configs and a few values derived from them, either with a new ItemData
 * for each iteration or with one that is kept. The values go into a sum that is used at the end,
 * so the compiler can't drop the lookups.
 */
#include <benchmark/benchmark.h>

#include "core/config_manager.h"
#include "engine/engine.h"
#include "game/bag/item_data.h"
#include "tests/core/run_loop.h"

namespace {

// A bag of 476 different items opens: for the first time, and again.
void AskForItems(benchmark::State& state) {
  Engine engine({.package_path = SOURCE_FOLDER "/src/game/bag/data", .gpu = false, .sound = false});
  RunLoop loop;
  Own<ConfigManager> config = New<ConfigManager>();
  Own<ItemData> items;
  const bool first = state.range(0);
  int64_t sum = 0;
  for (auto _ : state) {
    if (first || !items) {
      state.PauseTiming();
      // Destroys the old one first; a plain assignment would make the new one while the old still
      // lives.
      items = nullptr;
      items = New<ItemData>();
      state.ResumeTiming();
    }
    for (int id = 101; id <= 576; ++id) {
      auto& cfg = ItemData::GetItemConfig(id);
      sum += cfg->icon + cfg->showQuality + ItemData::GetIsRune(cfg->type) + ItemData::GetItemJob(id);
    }
  }
  benchmark::DoNotOptimize(sum);
  state.SetLabel(first ? "first" : "again");
}
BENCHMARK(AskForItems)->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

}  // namespace
