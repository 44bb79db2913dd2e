// A window of 300 nodes: the worst frame while it opens, and a frame while it is open. The same for the main
// interface with all its buttons.
#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>

#include "benches/limit.h"
#include "boot/display.h"
#include "core/format.h"
#include "core/process.h"
#include "core/require.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"
#include "ui/api.h"
#include "ui/base_view.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

// CPU time of this thread only: waiting, other threads and other processes don't lengthen a frame.
double CpuTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// 300 nodes as a busy window has them: 30 rows of a ground, an icon, a button, a bar and texts.
std::string MakeLayout() {
  std::string parts;
  for (int i = 0; i < 30; ++i) {
    // Three columns and ten lines of rows: i = 29 gives x = 50 + 2 * 320 = 690 and y = 32 + 9 * 62
    // = 590.
    parts += Format(
        R"({t = "layout", n = "layRow%d", x = %d, y = %d, w = 300, h = 56,
          {t = "img9", x = 150, y = 28, w = 300, h = 56, p = "res/xui/common_panel2/row.png"},
          {t = "img", x = 28, y = 28, p = "res/xui/item_pack0/%d.png"},
          {t = "btn", n = "btn%d", x = 250, y = 28, pn = "res/xui/common_btn/ty_btn_80x36.png", txt = "领取", tfs = 18},
          {t = "prog9", x = 130, y = 12, w = 130, h = 12, progress = "res/xui/common_bar/prog_gold.png"},)",
        {i, 50 + i % 3 * 320, 32 + i / 3 * 62, i, i});
    for (int line = 0; line < 4; ++line)
      parts +=
          Format(R"({t = "text", n = "lab%d_%d", x = %d, y = 50, w = 34, h = 20, txt = "%d", tfs = 16},)",
                 {i, line, 64 + line * 34, i * 7 + line});
    // Closes the table of the row that the first Format leaves open; the texts above are thus its
    // children. Lua accepts the comma after the last one.
    parts += "},";
  }
  return R"(return {{t = "layout", n = "layer_root", x = 0, y = 0, w = 1040, h = 700,
    {t = "img9", x = 520, y = 350, w = 1040, h = 700, p = "res/xui/common_panel2/window.png"},)" +
         parts + "}}";
}

// What a frame needs, without a visible window. The engine is declared first, so it is made before
// the modules and the renderer, and destroyed after them.
struct Client {
  Engine engine{{.package_path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "data",
                 .sound = false,
                 .visible = false}};
  std::vector<Own<Object>> modules;
  Renderer renderer;
  explicit Client(std::initializer_list<const char*> more = {}) {
    const std::string folder = UtilEx::getDataPath();
    UtilEx::writeText(folder + "scripts/gameui/config/bench_ui_cfg.tbl", MakeLayout());
    auto paths = Engine::Get<FileUtils>().getSearchPaths();
    // The folder goes first, so that the layout just written there is found before the files of
    // the package.
    paths.insert(paths.begin(), folder);
    Engine::Get<FileUtils>().setSearchPaths(paths);
    SetUpDisplay();
    for (const char* name : {"Runner", "EventSystem", "TimerQuest", "NodeCleaner", "ConfigManager",
                             "StepPool", "RenderUnit", "ViewManager"})
      modules.push_back(Module::Find(name)());
    for (const char* name : more) modules.push_back(Module::Find(name)());
  }
  // Modules go in the reverse order of their making, as later ones may use earlier ones. The
  // deleted objects are freed here because the engine still exists until this body ends.
  ~Client() {
    while (!modules.empty()) modules.pop_back();
    Object::FreeDeleted();
  }
  // Runs a frame without the GPU's part; returns its seconds.
  double Frame() {
    const double begin = CpuTime();
    StartFrame(0.0035);
    engine.RunPosted();
    XuiApi::Update();
    // The game's clock advances by exactly 1/60 s a frame, however long the frame really took, so
    // each run sees the same steps of time.
    Runner::Instance->Update(NOW_TIME += 1 / 60.0, 1 / 60.0);
    renderer.Begin({1382, 768}, 1);
    Engine::Get<GameScene>().Visit(renderer, {}, {}, DrawMode::Normal);
    return CpuTime() - begin;
  }
};

// Its config_tab names the file that Client writes. The benchmarks run frames until LoadCallBack
// has set is_loaded, so loading may spread over several frames.
struct BusyView : BaseView {
  bool is_loaded = false;
  void InitSkin() override { config_tab = {{"bench_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override { is_loaded = true; }
};

// Each iteration has a new client, so nothing that an earlier client held is reused. The worst
// frame is the maximum over all iterations, and the limit checks it instead of the mean time.
// Frame measures itself, so pausing the benchmark's timer doesn't affect it.
void OpenWindow(benchmark::State& state) {
  double worst = 0;
  for (auto _ : state) {
    state.PauseTiming();
    Client client;
    Own<BusyView> view = New<BusyView>();
    client.Frame();
    state.ResumeTiming();
    view->Open();
    while (!view->is_loaded) worst = std::max(worst, client.Frame());
    // Work that is put off until after the load callback, such as the first drawing, counts too.
    for (int i = 0; i < 3; ++i) worst = std::max(worst, client.Frame());
    state.PauseTiming();
    view = nullptr;
    state.ResumeTiming();
  }
  state.counters["worst_frame_ms"] = worst * 1000;
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMillisecond)->Iterations(5);
static const Limit open_window("OpenWindow", "worst_frame_ms", 10);

void UnchangedWindow(benchmark::State& state) {
  Client client;
  Own<BusyView> view = New<BusyView>();
  view->Open();
  while (!view->is_loaded) client.Frame();
  // One more frame after loading, so that the first drawing of the window isn't in the measured
  // loop.
  client.Frame();
  for (auto _ : state) client.Frame();
}
BENCHMARK(UnchangedWindow)->Unit(benchmark::kMicrosecond);
static const Limit unchanged_window("UnchangedWindow", "CPU", 200);

// Registers BusyView under a path of its own, which Interface gives to the windows of the main
// interface's icons.
VIEW("scripts/game/bench/any_window", BusyView);

struct Interface : Client {
  Interface()
      : Client({"CountDown", "GameNet", "AudioManager", "GameVoManager", "GameCondMgr", "AvatarManager",
                "RemindManager", "CommonCtrl", "RoleCtrl", "MainuiCtrl"}) {
    // Conditions are ignored and each window in MainuiIcons gets a registered view, so that icons
    // don't stay hidden for want of either.
    GameCondMgr::Instance->IgnoreCond = true;
    for (const auto& [window, row] : Cfg("MainuiIcons").Pairs())
      Feature::AddRequire("scripts/game/bench/any_window", window.Str());
  }
  // Returns the seconds of the worst frame.
  double Open() {
    double worst = 0;
    Feature::OpenViewByDef("MainUi");
    // 120 frames are two seconds of the game's time.
    for (int i = 0; i < 120; ++i) worst = std::max(worst, Frame());
    return worst;
  }
};

void OpenMainInterface(benchmark::State& state) {
  double worst = 0;
  // The Interface is a temporary: it is destroyed at the end of this statement, before the next
  // iteration makes another.
  for (auto _ : state) worst = std::max(worst, Interface().Open());
  state.counters["worst_frame_ms"] = worst * 1000;
}
BENCHMARK(OpenMainInterface)->Unit(benchmark::kMillisecond)->Iterations(5);
static const Limit open_interface("OpenMainInterface", "worst_frame_ms", 10);

void UnchangedMainInterface(benchmark::State& state) {
  Interface interface;
  interface.Open();
  for (auto _ : state) interface.Frame();
}
BENCHMARK(UnchangedMainInterface)->Unit(benchmark::kMicrosecond);
static const Limit unchanged_interface("UnchangedMainInterface", "CPU", 200);

}  // namespace
