/*
 * Tests the network manager over real loopback sockets. Server plays the far end with blocking
 * calls, while the fixture drives the near end by running frames, and its handlers append what
 * they are told to one string. Expect compares that string with the calls a test foresees, in
 * order, and empties it, so that each step starts from a clean record.
 */
#include "engine/io/game_net_manager.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <linux/filter.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/wire.h"

namespace {

// The server's end of a loopback link.
struct Server {
  int listener = socket(AF_INET, SOCK_STREAM, 0), link = -1, port = 0;
  Server() {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // Port 0 lets the system choose a free one, which getsockname then reads back. The backlog of
    // 0 matters to ReportsFailedConnects: on Linux one connection still fits into the queue, and
    // the next gets no answer.
    if (bind(listener, plain, size) || listen(listener, 0) || getsockname(listener, plain, &size))
      std::abort();
    port = ntohs(address.sin_port);
  }
  ~Server() {
    Close();
    close(listener);
  }
  void Accept() { link = accept(listener, nullptr, nullptr); }
  void Send(std::string_view bytes) {
    EXPECT_EQ(::send(link, bytes.data(), bytes.size(), 0), ssize_t(bytes.size()));
  }
  std::string Receive(size_t size) {
    std::string bytes(size, 0);
    // A single read may return only a part, so the flag makes it wait for the full size.
    EXPECT_EQ(recv(link, bytes.data(), size, MSG_WAITALL), ssize_t(size));
    return bytes;
  }
  // From now on nothing arrives, and neither end is notified, as when a cable is pulled.
  void Cut() {
    // The returned 0 is the number of bytes to keep, so the kernel drops each packet before the
    // socket sees it, and no acknowledgement goes back.
    sock_filter nothing = BPF_STMT(BPF_RET, 0);
    sock_fprog filter{1, &nothing};
    ASSERT_EQ(setsockopt(link, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter), 0);
  }
  void Close() {
    // Leaves -1 behind, so the destructor doesn't close the same number again.
    if (link >= 0) close(std::exchange(link, -1));
  }
};

std::string Frame(int msg_type, std::string_view body) {
  std::string frame;
  AppendFrame(frame, msg_type, body);
  return frame;
}

struct GameNetManagerTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  GameNetManager& net = Engine::Get<GameNetManager>();
  Server server;
  std::string events;  // what was called, in order
  uint32_t id = 0;
  int warnings = 0;
  // Counts each line, whether a warning or not, so 0 means that nothing was logged at all.
  LogSink old = SetLogSink([this](const std::string&, bool) { ++warnings; });

  GameNetManagerTest() {
    net.setConnectHandler([this](int result, int handle, uint32_t net_id) {
      events += "connect " + std::to_string(result) + " " + std::to_string(handle) + ";";
      id = net_id;
    });
    net.setRecvHandler([this](int type, uint32_t net_id, std::string_view body) {
      EXPECT_EQ(net_id, id);
      events += std::to_string(type) + " " + std::string(body) + ";";
    });
    net.setDisconnectHandler(
        [this](uint32_t net_id) { events += net_id == id ? "disconnect;" : "stranger;"; });
  }
  ~GameNetManagerTest() override { SetLogSink(old); }

  // Runs frames until the expected calls, and some more to notice others.
  void Expect(const std::string& expected) {
    for (int i = 0; i < 5000 && events.size() < expected.size(); ++i) Frames(1);
    Frames(5);
    EXPECT_EQ(std::exchange(events, ""), expected);
  }
  void Frames(int count) {
    while (count-- > 0) {
      engine.RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  void Connect(const std::string& host = "127.0.0.1", int timeout_ms = 5000) {
    int handle = net.connectAsyn(host, server.port, timeout_ms);
    // The result must not come from within the call, as the caller doesn't have the handle yet.
    EXPECT_EQ(events, "");
    Expect("connect 1 " + std::to_string(handle) + ";");
    server.Accept();
  }
};

TEST_F(GameNetManagerTest, CarriesMessagesBothWays) {
  Connect("localhost");
  std::string frame = Frame(513, "hello"), large(kMaxBody, 'x');
  // The head takes 6 bytes, so the cut after 3 falls in the middle of the second one, and the rest
  // has to be joined to it later.
  server.Send(frame + frame.substr(0, 3));
  Expect("513 hello;");
  server.Send(frame.substr(3) + Frame(7, ""));
  Expect("513 hello;7 ;");
  // Needs its own thread: the send can block until the frames run here take some of the bytes.
  std::thread sender([&] { server.Send(Frame(1, large)); });
  Expect("1 " + large + ";");
  sender.join();

  net.send(id, 258, "answer");
  EXPECT_EQ(server.Receive(12), Frame(258, "answer"));
  for (int i = 0; i < 3; ++i) net.send(id, i, large);  // more than the system takes at once
  std::thread receiver([&] {
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(server.Receive(kFrameHead + large.size()) == Frame(i, large));
  });
  Frames(50);
  receiver.join();
  EXPECT_EQ(warnings, 0);
}

TEST_F(GameNetManagerTest, ReportsEveryEndOnce) {
  Connect();
  // What was sent before the close has to arrive before the disconnect.
  server.Send(Frame(1, "last"));
  server.Close();
  Expect("1 last;disconnect;");

  Connect();
  server.Close();
  // The first may still go out and be answered with a reset, so the later ones meet a broken link.
  // Together they give one disconnect and no log line.
  for (int i = 0; i < 3; ++i) net.send(id, 1, "nobody reads this");
  Expect("disconnect;");

  Connect();
  net.disconnect(id);
  net.disconnect(id);
  net.send(id, 1, "too late");
  // The handler isn't called from within disconnect but in a later frame.
  EXPECT_EQ(events, "");
  Expect("disconnect;");
  // An id that has ended and one that stands for no link are both ignored.
  net.disconnect(id);
  net.disconnect(0xFFFFFFFF);
  Expect("");
  EXPECT_EQ(warnings, 0);
}

TEST_F(GameNetManagerTest, ClosesALinkThatIsCut) {
  // An idle TCP link shows a cut only when something probes it, while sent data shows it by the
  // missing acknowledgement, so both are tried.
  for (bool sends : {false, true}) {
    Connect("127.0.0.1", 1000);
    server.Cut();
    if (sends) net.send(id, 1, "nobody gets this");
    Expect("disconnect;");
  }
}

TEST_F(GameNetManagerTest, NothingArrivesAfterAHandlerClosedTheLink) {
  Connect();
  net.setRecvHandler([this](int, uint32_t net_id, std::string_view) {
    events += "message;";
    net.disconnect(net_id);
  });
  // Both go out in one send and may be read together, so the second can be at hand already when
  // the handler closes the link.
  server.Send(Frame(1, "") + Frame(2, ""));
  Expect("message;disconnect;");
}

TEST_F(GameNetManagerTest, ClosesALinkThatSendsNoMessages) {
  Connect();
  // The good message in front is still delivered; what follows makes no valid frame and ends the
  // link with one log line.
  server.Send(Frame(1, "good") + "HTTP/1.1 400 Bad Request");
  Expect("1 good;disconnect;");
  EXPECT_EQ(warnings, 1);
}

TEST_F(GameNetManagerTest, ReportsFailedConnects) {
  // Refused at once with -1 and without a call of the handler, which the next Expect would notice.
  EXPECT_EQ(net.connectAsyn("", server.port, 1000), -1);
  EXPECT_EQ(net.connectAsyn("127.0.0.1", 0, 1000), -1);
  // The second waits for ever: the queue of the listener is full.
  int first = net.connectAsyn("127.0.0.1", server.port, 1000);
  Expect("connect 1 " + std::to_string(first) + ";");
  int second = net.connectAsyn("127.0.0.1", server.port, 100);
  Expect("connect 0 " + std::to_string(second) + ";");
  EXPECT_EQ(id, 0xFFFFFFFF);
  net.disconnect(id);
  // The first link was never accepted, so it ends with the listener. Since id now holds the value
  // of the failed connect, that end is recorded as stranger.
  close(std::exchange(server.listener, -1));  // which ends the first
  int third = net.connectAsyn("127.0.0.1", server.port, 1000);
  Expect("stranger;connect 0 " + std::to_string(third) + ";");
}

}  // namespace
