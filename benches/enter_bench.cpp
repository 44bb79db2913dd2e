// From the role's login on: all features hear from the server at once, and the scene, the main interface and its pictures
// are made. The map's loading screen covers the longest frames.
#include "benches/limit.h"
#include "benches/session.h"

namespace {

void EnterTheGame(benchmark::State& state) {
  for (auto _ : state) {
    Session session(true);
    state.counters["longest until then, ms"] = session.TakeWorstFrame();
    const double begin = session.GetCost();
    session.Play(1, 1);
    state.counters["first second, ms"] = (session.GetCost() - begin) * 1000;
    state.counters["longest in it, ms"] = session.TakeWorstFrame();
  }
}
BENCHMARK(EnterTheGame)->Unit(benchmark::kMillisecond)->Iterations(3);
const Limit second("EnterTheGame", "first second, ms", 150), frame("EnterTheGame", "longest in it, ms", 16);

}  // namespace
