// The first second in the game: all features get their messages, and the scene, the main interface and its pictures are made. The map's
// loading screen covers the longest frames.
#include "benches/limit.h"
#include "benches/session.h"

namespace {

void EnterTheGame(benchmark::State& state) {
  Rounds rounds;
  for (auto _ : state) {
    Session session(true);
    rounds.Note("longest until then, ms", session.TakeWorstFrame());
    const double begin = session.GetCost();
    session.Play(1, 1);
    rounds.Note("first second, ms", (session.GetCost() - begin) * 1000);
    rounds.Note("longest in it, ms", session.TakeWorstFrame());
  }
  rounds.Tell(state);
}
BENCHMARK(EnterTheGame)->Unit(benchmark::kMillisecond)->Iterations(5);
const Limit second("EnterTheGame", "first second, ms", 150), frame("EnterTheGame", "longest in it, ms", 16);

}  // namespace
