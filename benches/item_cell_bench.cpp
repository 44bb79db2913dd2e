// 100 item cells, as many as windows show at once: made and filled, and refreshed.
#include <benchmark/benchmark.h>

#include "core/config_manager.h"
#include "engine/engine.h"
#include "game/bag/item_data.h"
#include "tests/core/run_loop.h"
#include "ui/item/item_cell.h"

namespace {

// The cells are the last member and so are destroyed first, while the item data, the config and
// the engine still exist.
struct Bag {
  Engine engine{{.package_path = SOURCE_FOLDER "/src/game/bag/data", .gpu = false, .sound = false}};
  RunLoop loop;
  Own<ConfigManager> config = New<ConfigManager>();
  Own<ItemData> item_data = New<ItemData>();
  std::vector<Own<ItemCell>> cells;

  void Make() {
    for (int i = 0; i < 100; ++i) cells.push_back(New<ItemCell>());
  }
  // Gives the cells ids from 101 to 176 in turn: with first = 0 the 77th cell starts again at 101.
  void Fill(int first) {
    for (auto& cell : cells) cell->SetData(101 + first++ % 76);
  }
};

void OpenItemCells(benchmark::State& state) {
  Bag bag;
  for (auto _ : state) {
    bag.Make();
    bag.Fill(0);
    state.PauseTiming();
    // Removal isn't timed, and each iteration starts without cells.
    bag.cells.clear();
    Object::FreeDeleted();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenItemCells)->Unit(benchmark::kMicrosecond);

void RefreshItemCells(benchmark::State& state) {
  Bag bag;
  bag.Make();
  int first = 0;
  // With 0 each cell gets the same id again; with 1 all ids move on by one, so the first cell
  // shows 102, then 103.
  for (auto _ : state) bag.Fill(first += int(state.range(0)));
  state.SetLabel(state.range(0) ? "other items" : "the same items");
}
BENCHMARK(RefreshItemCells)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
