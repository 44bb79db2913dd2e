/*
 * Two benchmarks time the way from network bytes to decoded values. In ReceiveMessages a Sender
 * thread streams a million equal frames over a local socket, while the script thread runs posted
 * work until GameNet is no longer connected. HitCtrl takes the message as a struct and HitCC as
 * separate arguments; the frame's type decides which of them is called. DecodeBag does without a
 * socket and decodes 500 items from memory. Both check their results at the end, as lost messages
 * or items would look like speed.
 */
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "benches/allocations.h"
#include "benches/limit.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/wire.h"
#include "net/item_type.h"
#include "net/messages/system_8.h"
#include "tests/core/run_loop.h"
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
  // This order is the order on the wire, so it must match the values in ReceiveMessages' Body,
  // just as the type list of kHit must.
  void Io(MsgIo& io) override { io(obj_id, pos_x, pos_y, dir, hp, skill, result, name); }
};

class HitCtrl : public BaseController {
  SINGLETON(HitCtrl)
  int64_t sum = 0, count = 0;
  void Init() override {
    BaseController::Init();
    RegisterProtocol(ON(OnHit));
  }
  void OnHit(SCHit& hit) {
    sum += hit.hp + hit.dir + int64_t(hit.name.size());
    ++count;
  }
};

constexpr FromServer<LL, UShort, UShort, UChar, UInt, Int, Char, Str> kHit{kSystem, 2};

class HitCC : public BaseProtocol {
  SINGLETON(HitCC)
  int64_t sum = 0, count = 0;
  void RegisterAllProtocols() override { RegisterProtocol(kHit, ON(OnHit)); }
  void OnHit(int64_t obj_id, int x, int y, int dir, int64_t hp, int skill, int result, const std::string&) {
    sum += obj_id + x + y + dir + hp + skill + result;
    ++count;
  }
};

// Sends the stream to the first client that connects, from a thread of its own.
class Sender {
 public:
  // Port 0 lets the system choose a free port, and getsockname writes it back, so Port() is valid
  // once the constructor returns. Listening starts before the thread does, so a client may connect
  // before accept runs. The thread only refers to the stream, which must outlive this object.
  explicit Sender(const std::string& stream) : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
    socklen_t size = sizeof address_;
    auto* plain = reinterpret_cast<sockaddr*>(&address_);
    if (bind(socket_, plain, size) || listen(socket_, 1) || getsockname(socket_, plain, &size)) std::abort();
    thread_ = std::thread([this, &stream] {
      int client = accept(socket_, nullptr, nullptr);
      for (size_t sent = 0; sent < stream.size();)
        sent += size_t(write(client, &stream[sent], stream.size() - sent));
      close(client);
    });
  }
  // The join waits until a client has connected and got the stream; until then the thread still
  // needs the listening socket.
  ~Sender() {
    thread_.join();
    close(socket_);
  }
  int Port() const { return ntohs(address_.sin_port); }

 private:
  int socket_;
  sockaddr_in address_{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  std::thread thread_;
};

// From the socket to the handler's own fields; CPU is the time of the script thread.
void ReceiveMessages(benchmark::State& state) {
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  Engine engine{{.gpu = false, .sound = false}};
  RunLoop loop;
  Own<GameNet> game = New<GameNet>();
  Own<HitCtrl> ctrl = New<HitCtrl>();
  Own<HitCC> cc = New<HitCC>();

  std::string stream;
  // One body serves both variants, since only the type in the frame differs: argument 1 matches
  // SCHit, 2 matches kHit.
  Body body(LL(1), UShort(2), UShort(3), UChar(4), UInt(500000), Int(6), Char(7), Str("龙吟剑客"));
  for (int i = 0; i < kMessages; ++i)
    AppendFrame(stream, MsgType(kSystem, int(state.range(0))), body.Bytes());

  size_t allocations = 0;
  for (auto _ : state) {
    state.PauseTiming();
    Sender sender(stream);
    game->SetGameServerInfo("127.0.0.1", sender.Port());
    game->AsyncConnectGameServer(5);
    while (!game->IsGameServerConnected()) engine.RunPosted();
    // Connecting stays out of both measurements. The sender closes its side after the last byte,
    // and that ends the loop below.
    size_t before = Allocations();
    state.ResumeTiming();
    while (game->IsGameServerConnected()) engine.RunPosted();
    allocations = Allocations() - before;
  }
  SetLogSink(old_sink);
  // The handlers count over all iterations, so three of them must give 3,000,000 messages.
  if (ctrl->count + cc->count != kMessages * state.iterations()) state.SkipWithError("messages are missing");
  state.SetLabel(state.range(0) == 1 ? "struct" : "field by field");
  state.counters["allocations"] = double(allocations);
  // The rate is billions of messages per CPU second, and its inverse is nanoseconds per message: a
  // million in 0.1 s give 0.001 / 0.1 = 0.01, inverted 100.
  state.counters["ns/message"] =
      benchmark::Counter(double(state.iterations() * kMessages) * 1e-9,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(ReceiveMessages)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);
static const Limit message_time("ReceiveMessages", "ns/message", 100);
static const Limit message_memory("ReceiveMessages", "allocations", kMessages / 50);  // for its buffers only

// 500 items that the client hasn't seen before.
void DecodeBag(benchmark::State& state) {
  SCRoleBagItemList sent, bag;
  for (int i = 0; i < 500; ++i) {
    auto item = std::make_shared<ItemDataWrapper>();
    item->type = i % 4 == 2 ? ItemKinds::itGodGrain1 : i % 4;
    item->createPlayerName = "龙吟剑客·第九服";
    item->holyTigerAttr = {1, 2, 3, 4};
    sent.item_list.push_back(item);
  }
  uint32_t series = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // The numbers go on from round to round, 1 to 500, then 501 to 1000, so no item comes twice.
    for (ItemPtr& item : sent.item_list) item->series = Series(7, ++series);
    Body body = sent.Encode();
    MsgReader in(body.Bytes());
    state.ResumeTiming();
    bag.Decode(in);
  }
  if (bag.item_list.size() != 500 || bag.item_list[1]->holyTigerAttr.size() != 4)
    state.SkipWithError("items are missing");
}
BENCHMARK(DecodeBag)->Iterations(2000)->Unit(benchmark::kMicrosecond);
static const Limit bag("DecodeBag", "CPU", 1000);

}  // namespace
