#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/scene/scheduler.h"
#include "engine/widgets/list_view.h"
#include "tests/engine/counting_canvas.h"

namespace {

struct Patch : XNode {
  Patch(float x, float y, float width, float height) {
    setContentWH(width, height);
    setPosition(x, y);
  }
  void Draw(Canvas& canvas) override {
    canvas.Fill({0, 0, getContentSize().width, getContentSize().height}, {});
  }
};

// An entry as windows have them: a frame, a row of item cells with icon and count, some texts, a button.
Ref<XNode> Entry() {
  auto entry = Make<Patch>(0, 0, 500, 90);
  for (int i = 0; i < 4; ++i) {
    auto cell = Make<Patch>(50 + 80 * i, 45, 70, 70);
    cell->addChild(Make<Patch>(35, 35, 60, 60));
    cell->addChild(Make<Patch>(50, 10, 30, 12));
    entry->addChild(cell);
  }
  for (int i = 0; i < 3; ++i) entry->addChild(Make<Patch>(400, 20 + 25 * i, 100, 20));
  return entry;
}

// A frame of a scrolling list, without the GPU's part.
void ScrollList(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto list = XListView::create();
  list->setContentWH(500, 600);
  for (int i = 0; i < state.range(0); ++i) list->pushBackItem(Entry());
  list->layoutNow();
  CountingCanvas canvas;
  int frames = 0;
  for (auto _ : state) {
    if (frames++ % 600 == 0) list->jumpToTop(), list->scrollToPercentVertical(100, 10);
    Engine::Get<Scheduler>().Update(1 / 60.0f);
    list->Visit(canvas, {}, {}, DrawMode::Normal);
  }
  state.counters["drawn/frame"] = double(canvas.drawn) / frames;
}
BENCHMARK(ScrollList)->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);

// The last entry moves to the front, so that all others move, too.
void LayOutList(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto list = XListView::create();
  list->setContentWH(500, 600);
  for (int i = 0; i < 1000; ++i) list->pushBackItem(Entry());
  CountingCanvas canvas;
  for (auto _ : state) {
    Ref<XNode> last = list->getItem(999);
    list->insertItem(last, 0);
    Engine::Get<Scheduler>().Update(1 / 60.0f);
    list->Visit(canvas, {}, {}, DrawMode::Normal);
  }
}
BENCHMARK(LayOutList)->Unit(benchmark::kMicrosecond);

}  // namespace
