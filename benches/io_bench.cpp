/*
 * Measures two kinds of input: messages that arrive through a socket, and the search for files by
 * name. For the first, a thread sends one prepared stream over loopback while the main thread runs
 * the engine's posted work until all messages are counted. For the second, empty files are written
 * below the last of three search paths, and each iteration asks for all of them. Both report the
 * cost of a single message or file.
 */
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/game_net_manager.h"
#include "engine/io/wire.h"

namespace {

// A million messages of 30 bytes through a loopback link, with the system's share of the work.
void ReceiveFromSocket(benchmark::State& state) {
  constexpr int kMessages = 1000000;
  Engine engine{{.gpu = false, .sound = false}};
  std::string stream;
  for (int i = 0; i < kMessages; ++i) AppendFrame(stream, 513, std::string(30, 'x'));

  int listener = socket(AF_INET, SOCK_STREAM, 0);
  // No port is given, so bind lets the system choose a free one, and getsockname then writes it
  // into address for the connection.
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  bind(listener, reinterpret_cast<sockaddr*>(&address), size);
  listen(listener, 1);
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);

  auto& net = Engine::Get<GameNetManager>();
  int received = 0;
  bool up = false;
  net.setConnectHandler([&](int result, int, uint32_t) { up = result; });
  // A plain int, so this handler must run on the thread that waits for the count. A body of
  // another length isn't counted, and the wait would go on.
  net.setRecvHandler([&](int, uint32_t, std::string_view body) { received += body.size() == 30; });
  net.connectAsyn("127.0.0.1", ntohs(address.sin_port), 1000);
  while (!up) engine.RunPosted();
  // The backlog of the listener holds the finished connection until it is accepted here.
  int server = accept(listener, nullptr, nullptr);

  for (auto _ : state) {
    received = 0;
    // The stream is over 30 MB, far more than socket buffers usually take, so it is sent beside
    // the receiving loop and not before it.
    std::thread sender([&] {
      // One send may take only a part, so the next goes on after the bytes already sent.
      for (size_t sent = 0; sent < stream.size();)
        sent += send(server, &stream[sent], stream.size() - sent, 0);
    });
    while (received < kMessages) engine.RunPosted();
    sender.join();
  }
  close(server);
  close(listener);
  // Seconds divided by billions of messages: 0.2 s for a million is 0.2 / 0.001 = 200 ns each.
  state.counters["ns/message"] =
      benchmark::Counter(double(state.iterations() * kMessages) * 1e-9,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(ReceiveFromSocket)->Unit(benchmark::kMillisecond);

// Among 10 folders of 500 files, with two search paths before theirs.
void FindFiles(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto& files = Engine::Get<FileUtils>();
  std::string data = UtilEx::getDataPath();
  std::vector<std::string> names;
  for (int i = 0; i < 5000; ++i) {
    names.push_back("res/xui/Folder" + std::to_string(i % 10) + "/picture" + std::to_string(i) + ".png");
    UtilEx::writeText(data + "package/" + names.back(), "");
  }
  // The names change only after the files are written: ".png" becomes ".pnG" for case 1 and
  // ".pngx" for case 2, while the files keep their spelling.
  if (state.range(0) == 1)
    for (auto& name : names) name.back() = 'G';
  if (state.range(0) == 2)
    for (auto& name : names) name += "x";
  state.SetLabel(std::array{"as spelt", "another case", "missing"}[state.range(0)]);
  files.setSearchPaths({data + "main/data", data + "main", data + "package"});
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  for (auto _ : state)
    for (auto& name : names) benchmark::DoNotOptimize(files.isFileExist(name));
  // 5,000 names count as 0.005 million, so a pass of 0.01 s shows 2 us a file.
  state.counters["us/file"] = benchmark::Counter(double(state.iterations() * names.size()) * 1e-6,
                                                 benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(FindFiles)->Arg(0)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);

}  // namespace
