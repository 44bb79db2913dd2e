// What stays behind in a client that plays on the local realm.
#include "benches/limit.h"
#include "benches/session.h"
#include "ui/feature.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

void HourInTheGame(benchmark::State& state) {
  for (auto _ : state) {
    Session session;
    session.Play(300);
    session.Measure();
    session.Play(3600);
    session.Tell(state);
  }
}
BENCHMARK(HourInTheGame)->Unit(benchmark::kSecond)->Iterations(1);
static const Limit hour("HourInTheGame", "MB more", 0.2), hour_objects("HourInTheGame", "objects more", 0);

void OpenEveryWindow50Times(benchmark::State& state) {
  for (auto _ : state) {
    Session session;
    GameCondMgr::Instance->IgnoreCond = true;
    std::vector<ViewDef*> windows = GetAllRoots();
    std::erase_if(windows, [](ViewDef* def) { return def->open || !ViewClass::Has(def->mod_path); });
    for (int round = -15; round < 50; ++round) {  // until all that is kept has been made
      if (round == 0) session.Measure();
      for (ViewDef* window : windows) {
        Feature::OpenViewByDef(window);
        session.Play(0.5, 1);
        Feature::CloseViewByDef(window);
      }
      session.Play(ViewCacheTime::NORMAL + 5);  // until they have given back what they hold
    }
    session.Tell(state);
    state.counters["windows"] = double(windows.size());
  }
}
BENCHMARK(OpenEveryWindow50Times)->Unit(benchmark::kSecond)->Iterations(1);
static const Limit windows("OpenEveryWindow50Times", "MB more", 0.2),
    windows_objects("OpenEveryWindow50Times", "objects more", 0);

}  // namespace
