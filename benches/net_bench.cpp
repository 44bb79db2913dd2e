#include <benchmark/benchmark.h>

#include "benches/allocations.h"
#include "core/event_system.h"
#include "core/runner.h"
#include "core/timer_quest.h"
#include "engine/io/wire.h"
#include "tests/net/fake_net.h"
#include "ui/base_controller.h"
#include "ui/base_protocol.h"

namespace {

constexpr int kMessages = 1000000, kSystem = 200;

struct SCHit : Sc<kSystem, 1> {
  LL obj_id;
  UShort pos_x, pos_y;
  UChar dir;
  UInt hp;
  Int skill;
  Char result;
  Str name;
  void Io(MsgIo& io) override { io(obj_id, pos_x, pos_y, dir, hp, skill, result, name); }
};

class HitCtrl : public BaseController {
  SINGLETON(HitCtrl)
  int64_t sum = 0;
  void Init() override {
    BaseController::Init();
    RegisterProtocol(ON(OnHit));
  }
  void OnHit(SCHit& hit) { sum += hit.hp + hit.dir + hit.name.size(); }
};

class HitCC : public BaseProtocol {
  SINGLETON(HitCC)
  int64_t sum = 0;
  std::string name;
  void RegisterAllProtocols() override {
    sys_id = kSystem;
    RegisterProtocol(2, ON(OnHit));
  }
  void OnHit(MsgReader& in) {
    sum += in.LL() + in.UShort() + in.UShort() + in.UChar() + in.UInt() + in.Int() + in.Char();
    in.Str(name);
  }
};

// As they come from the socket, 64 KB at a time, to the handler's own fields.
void ReceiveMessages(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  FakeNet& net = FakeNet::Provide();
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<GameNet> game = New<GameNet>();
  Own<HitCtrl> ctrl = New<HitCtrl>();
  Own<HitCC> cc = New<HitCC>();

  std::string stream;
  Body body(LL(1), UShort(2), UShort(3), UChar(4), UInt(500000), Int(6), Char(7), Str("龙吟剑客"));
  for (int i = 0; i < kMessages; ++i)
    AppendFrame(stream, MsgType(kSystem, int(state.range(0))), body.Bytes());

  size_t allocations = 0;
  for (auto _ : state) {
    FrameReader reader;
    size_t before = Allocations();
    for (size_t at = 0; at < stream.size(); at += 65536) {
      size_t size = std::min<size_t>(65536, stream.size() - at);
      std::memcpy(reader.Room(65536), &stream[at], size);
      reader.Received(size);
      int type;
      std::string_view message;
      while (reader.Next(type, message)) net.on_recv(type, 1, message);
    }
    allocations = Allocations() - before;
  }
  if (ctrl->sum + cc->sum == 0) state.SkipWithError("no message arrived");
  state.SetLabel(state.range(0) == 1 ? "struct" : "field by field");
  state.counters["allocations"] = double(allocations);
  state.counters["ns/message"] =
      benchmark::Counter(double(state.iterations() * kMessages) * 1e-9,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(ReceiveMessages)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);

}  // namespace
