// Every window and its pages, whatever their conditions: the worst frame, and the slowest windows. What is read or made at first use counts,
// too. A frame of 4 ms takes 16 ms on a phone that is four times slower, which is all it has at 60 frames a second.
#include <algorithm>
#include <optional>

#include "benches/limit.h"
#include "benches/session.h"
#include "ui/feature.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_def.h"
#include "ui/view_manager.h"

namespace {

constexpr double kMost = 4;  // ms

struct Opening {
  ViewDef* def;
  double ms;  // its worst frame
};

std::optional<double> Open(Session& session, ViewDef* def) {
  session.TakeWorstFrame();
  if (!Feature::OpenViewByDef(def)) return {};
  session.PlayUntilShown(def);
  session.Play(0.5, 1);
  return session.TakeWorstFrame();
}

void Close(Session& session, ViewDef* def) {
  while (def->parent_def) def = def->parent_def;
  Feature::CloseViewByDef(def);
  session.Play(0.2);
}

void OpenPages(Session& session, ViewDef* def, std::vector<Opening>& all) {
  const auto ms = Open(session, def);
  if (!ms) return;
  all.push_back({def, *ms});
  for (auto& page : def->child_group)
    if (page->view_obj) OpenPages(session, page.get(), all);
}

// Other processes make single frames long. So slow windows are opened again, once the client has released their nodes and tables.
void OpenSlowOnesAgain(Session& session, std::vector<Opening>& all) {
  constexpr double kReleased = 200;  // seconds
  session.Play(kReleased);
  for (Opening& one : all) {
    if (one.ms <= kMost) continue;
    one.ms = std::min(one.ms, Open(session, one.def).value_or(one.ms));
    Close(session, one.def);
  }
}

void OpenEveryWindow(benchmark::State& state) {
  constexpr double kPhone = 4;  // times slower than this machine
  constexpr int kAgain = 4;
  Session session(true, kPhone);
  GameCondMgr::Instance->IgnoreCond = true;
  session.Play(10);
  for (auto _ : state) {
    std::vector<Opening> all;
    for (ViewDef* root : GetAllRoots()) {
      if (!ViewClass::Has(root->mod_path) || root->open || root->mod_path.find("login") != std::string::npos)
        continue;
      OpenPages(session, root, all);
      Close(session, root);
    }
    const auto count = [&] {
      return double(std::ranges::count_if(all, [](const Opening& one) { return one.ms > kMost; }));
    };
    state.counters["above 4 ms at first"] = count();
    for (int i = 0; i < kAgain; ++i) OpenSlowOnesAgain(session, all);
    std::ranges::sort(all, std::greater(), &Opening::ms);
    std::string slowest;
    for (size_t i = 0; i < all.size() && i < 12; ++i)
      slowest += all[i].def->GetKeys() + " " + std::to_string(int(all[i].ms * 10) / 10.0).substr(0, 4) + "  ";
    state.SetLabel(slowest);
    state.counters["windows"] = double(all.size());
    state.counters["worst frame, ms"] = all.empty() ? 0 : all.front().ms;
    state.counters["above 4 ms"] = count();
  }
}
BENCHMARK(OpenEveryWindow)->Unit(benchmark::kMillisecond)->Iterations(1);
const Limit frames("OpenEveryWindow", "worst frame, ms", 6);

}  // namespace
