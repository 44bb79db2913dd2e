// A list of 1,000 entries as windows have them: opened, then flung from one end to the other. CPU time of the
// frames, building included, but for the GPU's part.
#include <benchmark/benchmark.h>
#include <time.h>

#include "benches/limit.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/table_reader.h"
#include "core/timer_quest.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/scene/scheduler.h"
#include "tests/engine/counting_canvas.h"
#include "ui/layout.h"
#include "ui/list/list_view.h"
#include "ui/render_unit.h"
#include "ui/step_pool.h"

namespace {

// Rows are 90 high in a list of 600, so about seven show at once.
const char* const kLayout = R"({t = "layout", x = 0, y = 0, w = 600, h = 600,
  {t = "ph", n = "phList", x = 300, y = 300, w = 500, h = 600},
  {t = "ph", n = "phCell", w = 500, h = 90,
    {t = "img9", x = 250, y = 45, w = 500, h = 86, p = "res/xui/common_panel2/ty_di.png"},
    {t = "img", x = 50, y = 45, p = "res/xui/common1/cell.png"}, {t = "img", x = 50, y = 45, p = "res/xui/item/1.png"},
    {t = "img", x = 130, y = 45, p = "res/xui/common1/cell.png"}, {t = "img", x = 130, y = 45, p = "res/xui/item/2.png"},
    {t = "text", n = "labName", x = 200, y = 80, w = 200, h = 24, tfs = 20},
    {t = "text", n = "labLevel", x = 200, y = 50, w = 200, h = 24, tfs = 18},
    {t = "btn", n = "btnDo", x = 440, y = 45, pn = "res/xui/common_btn/btn_80x40.png", txt = "领取"}}})";

struct Page : Panel {
  struct Cell : BaseRender {
    void OnFlush() override {
      N("labName").SetText("第" + data["name"].Str() + "名剑客");
      N("labLevel").SetText(data["level"]);
      // The button depends on the index, so neighbouring rows differ: index 3 passes true for both
      // flags, index 4 false for both.
      SetBtn("btnDo", index % 2 ? "领 取" : "已领取", index % 2, index % 3 == 0);
    }
  };
  Own<ListView> list;
  // The layout must be generated before the list, which finds its place and its cell by the names
  // in it.
  void Init() override {
    Panel::Init();
    XUI::GeneratorUI(ReadTables(kLayout, "layout"), RenderUnit::Instance->GetUiNode(), 0, this);
    list = CreateListView("phList", "phCell", ClassOf<Cell>());
  }
};

// Counts only the time that this thread works: waiting, and the work of other threads, don't show.
double CpuTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void FlingListOfRenders(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto runner = New<Runner>();
  auto timers = New<TimerQuest>();
  auto steps = New<StepPool>();
  auto stage = New<RenderUnit>();
  CountingCanvas canvas;
  Value rows = Value::NewTable();
  for (int i = 1; i <= 1000; ++i) rows.Push({{"name", i}, {"level", i * 7 % 100}});
  double total = 0, worst = 0, open = 0;
  int frames = 0;
  // One frame in the order of timers, scheduler and drawing. The clock moves by a fixed 1/60 s
  // whatever the real time, so each run plays the same frames. Drawing goes to a counting canvas,
  // as there is no GPU.
  auto frame = [&] {
    const double start = CpuTime();
    StartFrame(0.0035);
    runner->Update(NOW_TIME += 1 / 60.0, 1 / 60.0);
    Engine::Get<Scheduler>().Update(1 / 60.0f);
    stage->GetUiNode()->Visit(canvas, {}, {}, DrawMode::Normal);
    return CpuTime() - start;
  };
  for (auto _ : state) {
    auto page = New<Page>();
    const double start = CpuTime();
    page->list->SetDataList(rows);
    // The cost of opening is the longest single step, either setting the data or one of the first
    // three frames, over all iterations.
    open = std::max(open, CpuTime() - start);
    for (int i = 0; i < 3; ++i) open = std::max(open, frame());
    page->list->GetView()->scrollToPercentVertical(100, 20);
    // 1,200 frames of 1/60 s make the 20 seconds that the scroll from top to bottom takes.
    for (int i = 0; i < 1200; ++i, ++frames) {
      const double seconds = frame();
      total += seconds;
      worst = std::max(worst, seconds);
    }
    // The nodes hang on the stage, which outlives the page. Without removing their root, the next
    // iteration would draw this page as well.
    page->N("phList").GetParent().Remove();
    page = nullptr;
    Object::FreeDeleted();
  }
  // The mean over the frames of the scroll in all iterations; the three opening frames aren't in
  // it.
  state.counters["us/frame"] = total / frames * 1e6;
  state.counters["worst us"] = worst * 1e6;
  state.counters["open us"] = open * 1e6;
}
BENCHMARK(FlingListOfRenders)->Unit(benchmark::kMillisecond)->Iterations(3);
static const Limit fling("FlingListOfRenders", "us/frame", 2000);

}  // namespace
