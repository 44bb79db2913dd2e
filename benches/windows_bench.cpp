// Every window and its pages, opened by a strong role: the worst frame, and the slowest windows. What is read or made at first use counts,
// too. A frame of 4 ms takes 16 ms on a phone that is four times slower, which is all it has at 60 frames a second.
#include <algorithm>

#include "benches/limit.h"
#include "benches/session.h"
#include "ui/feature.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_def.h"
#include "ui/view_manager.h"

namespace {

struct Opening {
  double ms;
  std::string keys;
};

void OpenPages(Session& session, ViewDef* def, std::vector<Opening>& all) {
  session.TakeWorstFrame();
  if (!Feature::OpenViewByDef(def)) return;
  session.PlayUntilShown(def);
  session.Play(0.5, 1);
  all.push_back({session.TakeWorstFrame(), def->GetKeys()});
  for (auto& page : def->child_group)
    if (page->view_obj) OpenPages(session, page.get(), all);
}

void OpenEveryWindow(benchmark::State& state) {
  constexpr double kPhone = 4;  // times slower than this machine
  Session session(true, kPhone);
  GameCondMgr::Instance->IgnoreCond = true;
  session.Play(10);
  for (auto _ : state) {
    std::vector<Opening> all;
    for (ViewDef* root : GetAllRoots()) {
      if (!ViewClass::Has(root->mod_path) || root->open || root->mod_path.find("login") != std::string::npos)
        continue;
      OpenPages(session, root, all);
      Feature::CloseViewByDef(root);
      session.Play(0.2);
    }
    std::ranges::sort(all, std::greater(), &Opening::ms);
    std::string slowest;
    for (size_t i = 0; i < all.size() && i < 12; ++i)
      slowest += all[i].keys + " " + std::to_string(int(all[i].ms * 10) / 10.0).substr(0, 4) + "  ";
    state.SetLabel(slowest);
    state.counters["windows"] = double(all.size());
    state.counters["worst frame, ms"] = all.empty() ? 0 : all.front().ms;
    state.counters["above 4 ms"] =
        double(std::ranges::count_if(all, [](const Opening& one) { return one.ms > 4; }));
  }
}
BENCHMARK(OpenEveryWindow)->Unit(benchmark::kMillisecond)->Iterations(1);
const Limit frames("OpenEveryWindow", "worst frame, ms", 10);

}  // namespace
