// 500 players write 1,000 lines a second, with faces, items and names, while the chat is open or closed. The best of three
// sessions counts: a pause of the machine looks like a slow frame (up to 15 ms of CPU time), but doesn't come back.
#include <limits>

#include "benches/limit.h"
#include "benches/session.h"
#include "net/messages/system_9.h"
#include "ui/feature.h"

namespace {

void BusyChat(benchmark::State& state) {
  constexpr int kSeconds = 20, kLinesASecond = 1000, kSteps = 30;
  double worst = std::numeric_limits<double>::max();
  for (auto _ : state) {
    Session session;
    if (state.range(0)) Feature::OpenViewByDef("Chat");
    int64_t said = 0;
    auto talk = [&](int seconds) {
      for (int step = 0; step < seconds * kSteps; ++step) {
        for (int i = 0; i < kLinesASecond / kSteps; ++i) {
          SCChatMsg msg;
          msg.channel_type = 10;
          msg.role_id = 1000 + ++said % 500;
          msg.name = "少侠" + std::to_string(said % 500);
          msg.content = "第" + std::to_string(said) +
                        "句：{face;07}收{i;ff8a00;ZZZZ205;205;}，有的密我，价格好商量{face;12}";
          msg.level = 100;
          msg.job = 1;
          session.GetPlayer().Send(msg);
        }
        session.Play(1.0 / kSteps);
      }
    };
    talk(5);  // until all pictures are painted
    session.TakeWorstFrame();
    session.Measure();
    talk(kSeconds);
    worst = std::min(worst, session.TakeWorstFrame());
    session.Tell(state);
  }
  state.counters["worst frame, ms"] = worst;
}
BENCHMARK(BusyChat)->Arg(0)->Arg(1)->Unit(benchmark::kSecond)->Iterations(3);
const Limit closed("BusyChat/0", "worst frame, ms", 10), open("BusyChat/1", "worst frame, ms", 10);

}  // namespace
