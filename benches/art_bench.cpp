// Painting pictures that no sheet has.
#include <benchmark/benchmark.h>

#include "engine/art/art.h"
#include "engine/engine.h"

namespace {

// One Engine and one Art are made before the loop, so the time is that of the Paint calls alone,
// repeated on the same Art.
void Paint(benchmark::State& state, const char* path, Size size) {
  Engine engine{{.gpu = true, .sound = false}};
  Art art;
  for (auto _ : state) benchmark::DoNotOptimize(art.Paint(path, size));
}

BENCHMARK_CAPTURE(Paint, Button_200x60, "res/xui/common_btn/ty_btn_yellow.png", Size{200, 60});
BENCHMARK_CAPTURE(Paint, ItemCell, "res/xui/common_level/cell_quality_5.png", Size{80, 80});
BENCHMARK_CAPTURE(Paint, FigureFrame, "res/role/1/run_2/role_1_run_2_3.png", Size{});
// The two large pictures are shown in milliseconds, the others in the library's default unit,
// nanoseconds.
BENCHMARK_CAPTURE(Paint, Window_1040x700, "res/xui/common_panel2/frame.png", Size{1040, 700})
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Paint, LoginBackground, "res/xui/login/login_bg.jpg", Size{1382, 768})
    ->Unit(benchmark::kMillisecond);

}  // namespace
