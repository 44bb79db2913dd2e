/*
 * Drives a real GameNet against a FakeNet that the tests steer by hand: they decide when a connect
 * succeeds, what arrives and when a link ends. Time moves with Pass, which raises Status::NowTime
 * and runs one frame, so a minute of silence costs nothing. What GameNet reports is collected in
 * heard, tips and log; what it asks of the network is read from net.sent and net.closed. Tests
 * that need a running game go through Connect, net.Connected and the main role event in this
 * order, which Enter does in one call. Small controllers register handlers to show where messages
 * end up.
 */
#include "net/game_net.h"

#include <gtest/gtest.h>

#include "core/global_events.h"
#include "core/process.h"
#include "core/status.h"
#include "engine/base/log.h"
#include "net/messages/system_0.h"
#include "net/messages/system_146.h"
#include "net/messages/system_5.h"
#include "tests/core/run_loop.h"
#include "tests/net/fake_net.h"
#include "ui/api.h"
#include "ui/base_controller.h"
#include "ui/base_protocol.h"

namespace {

struct FreeAtEnd {
  // Members are destroyed in reverse order. As the first member of the fixture, this one frees the
  // deleted objects when game, listener and engine are already gone.
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

struct GameNetTest : testing::Test {
  FreeAtEnd last;
  Engine engine{{.gpu = false, .sound = false}};
  FakeNet& net = FakeNet::Provide();
  RunLoop loop;
  Own<GameNet> game = New<GameNet>();
  Own<Feature> listener = New<Feature>();
  std::vector<std::string> log;
  std::string heard;  // events of the link
  int tips = 0;
  // The tests that only care about waiting hand this to Watch; its content doesn't matter to them.
  const std::function<void()> ask = [] { CSDelSkillBookReq().EncodeAndSend(); };
  LogSink old_sink = SetLogSink([this](const std::string& line, bool) { log.push_back(line); });

  void SetUp() override {
    Pass(1000);
    listener->Bind(LoginEventType::GAME_SERVER_CONNECTED,
                   [this](bool up) { heard += up ? "up " : "failed "; });
    listener->Bind(LoginEventType::GAME_SERVER_DISCONNECTED,
                   [this](const std::string& why) { heard += why + " "; });
    SystemHintApi::ShowNetUnstableTips.Stub([this] { ++tips; });
  }
  // The sink and the stub capture this, and the other values are global, so they are put back
  // before the fixture dies and the next test begins.
  void TearDown() override {
    SetLogSink(old_sink);
    SystemHintApi::ShowNetUnstableTips.Stub(nullptr);
    IS_IOS_OR_ANDROID = false;
    ForgetCaches();
    Status::NowTime = 0;
  }

  // One call is one frame, however long: Pass(70) is a single slow frame, seventy calls of Pass(1)
  // are seventy frames. Some tests depend on this difference.
  void Pass(double seconds) {
    Status::NowTime += seconds;
    loop.runner->Update(Status::NowTime, seconds);
  }
  // Returns whether an attempt was started, not whether the link is up; that comes later with
  // net.Connected.
  bool Connect() {
    game->SetGameServerInfo("host", 7);
    return game->AsyncConnectGameServer(5);
  }
  void Enter() {
    Connect();
    net.Connected();
    Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  }
  // A server that is alive but sends no heartbeat answer: each second has one frame and then one
  // ordinary message. With 0 it does nothing.
  void Talk(int seconds) {
    for (; seconds > 0; --seconds) Pass(1), net.Recv(SCEnemyGuildList());
  }
  // Searches all lines since the fixture was made. The log isn't emptied in between, so a text
  // that was found once is found until the test ends.
  bool Logged(const std::string& text) {
    return std::any_of(log.begin(), log.end(),
                       [&](auto& line) { return line.find(text) != std::string::npos; });
  }
};

// A connect is turned down without an address, while another is under way and while the link is
// up. Connected(0) is a failed attempt, after which a new one may start. The reason given to
// DisconnectGameServer is heard when the network confirms the end; a link that ends by itself is
// "normal".
TEST_F(GameNetTest, ReportsChangesOfTheLink) {
  EXPECT_FALSE(game->AsyncConnectGameServer(5));
  EXPECT_TRUE(Logged("Please set game server info"));
  EXPECT_TRUE(Connect());
  EXPECT_EQ(net.address, "host:7");
  EXPECT_FALSE(Connect());
  net.Connected(0);
  EXPECT_TRUE(Connect());
  net.Connected();
  EXPECT_FALSE(Connect());
  game->DisconnectGameServer(GameNet::DISCONNECT_REASON_KICKOUT);
  net.Disconnected(net.closed.at(0));
  EXPECT_TRUE(Connect());
  net.Connected();
  net.Disconnected(net.net_id);
  EXPECT_EQ(heard, "failed up kickout up normal ");
  net.refuse = true;
  EXPECT_FALSE(Connect());
  EXPECT_FALSE(game->IsGameServerInAsyncConnect());
}

TEST_F(GameNetTest, ClosesTheLinkOfAConnectThatWasGivenUp) {
  Connect();
  EXPECT_TRUE(game->AsyncConnectGameServer(5, false));  // a second one in place of the first
  // The first attempt succeeds too late. Its link 101 is closed at once, and GameNet still waits
  // for the second.
  net.Connected(1, 1);
  EXPECT_EQ(net.closed, std::vector<uint32_t>{101});
  EXPECT_TRUE(game->IsGameServerInAsyncConnect());
  game->DisconnectGameServer();
  net.Connected(1, 2);
  EXPECT_EQ(net.closed.size(), 2u);
  // Nobody was told that link 101 was up, so its end isn't reported either.
  net.Disconnected(101);
  EXPECT_EQ(heard, "");
}

// Silence counts on phones, once the main role is there.
TEST_F(GameNetTest, WatchesForSilence) {
  IS_IOS_OR_ANDROID = true;
  Connect();
  net.Connected();
  Pass(70);
  EXPECT_EQ(tips, 0);
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  // No handler is registered for this message, but it still counts as a sign of life.
  net.Recv(99, 1);
  Object::Fire(AppEventType::ENTER_BACKGROUND);
  // The 100 seconds after going to the background are no silence of the server, hence no tip.
  Pass(100);
  EXPECT_EQ(tips, 0);
  net.Recv(99, 1);
  Pass(30);
  EXPECT_EQ(tips, 0);
  for (int i = 0; i < 60; ++i) Pass(0.25);  // 15 s
  // Silence now lasts 45 s. Sixty frames gave twelve tips, so they don't come with every frame.
  EXPECT_EQ(tips, 12);
  // After 61 s in total the link is closed, and its end is heard as "normal".
  Pass(16);
  EXPECT_EQ(net.closed.size(), 1u);
  net.Disconnected(net.net_id);
  EXPECT_EQ(heard, "up normal ");

  Connect();
  net.Connected();
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  SetCache("QUICK_RECONNECT", "true");
  tips = 0;
  // With this cache set, 31 s of silence are enough for the game to count as disconnected.
  // ForgetCaches in TearDown removes the setting.
  Pass(31);
  EXPECT_FALSE(game->IsGameServerConnected());
  EXPECT_EQ(tips + net.closed.size(), 1u);
}

// After a long pause the clock asks at once. A living link has the answer soon, also behind a long frame.
TEST_F(GameNetTest, ALinkThatWasLostInTheBackgroundIsClosedSoon) {
  IS_IOS_OR_ANDROID = true;
  Enter();
  const auto return_after = [this](double pause) {
    Object::Fire(AppEventType::ENTER_BACKGROUND);
    Pass(pause);
  };
  // A quarter is exact in binary, so the loop has no rounding error: wait(6) is 24 frames.
  const auto wait = [this](double seconds) {
    for (; seconds > 0; seconds -= 0.25) Pass(0.25);
  };
  // A short pause starts no urgent check: 20 s without a message afterwards leave the link open.
  return_after(9);
  wait(20);
  return_after(600);
  // The answer arrives behind one frame of 8 s. That is longer than the limit found below, yet the
  // link must survive, since the message could not be read earlier.
  Pass(8);
  net.Recv(SCEnemyGuildList());
  wait(20);
  EXPECT_EQ(net.closed.size(), 0u);
  return_after(600);
  // In short frames the limit lies between 6 and 7 s after the return.
  wait(6);
  EXPECT_EQ(net.closed.size(), 0u);
  wait(1);
  EXPECT_EQ(net.closed.size(), 1u);
}

TEST_F(GameNetTest, ARoundTripCountsForTenSeconds) {
  game->SetDelayTime(0.2);
  Pass(9);
  game->SetDelayTime(0.3);
  Pass(9);
  // The first value is 18 s old by now and the second 9 s, so only 0.3 counts. Two seconds later
  // that one is too old as well, and the result is 10.
  EXPECT_EQ(game->GetDelayTime(), 0.3);
  Pass(2);
  EXPECT_EQ(game->GetDelayTime(), 10);
}

// The template arguments are the fields of the body in their order. They become the parameters of
// the handler, or of SendProto for a message to the server.
constexpr FromServer<UChar> kLevel{ProtocolIDConst::VIP, 6};
constexpr FromClient<Char, Char> kBuy{ProtocolIDConst::VIP, 5};
constexpr FromServer<> kTwice{ProtocolIDConst::Gift, 1};

class TestCC : public BaseProtocol {
  SINGLETON(TestCC)
  int level = 0;
  void RegisterAllProtocols() override {
    RegisterProtocol(kLevel, [this](int told) { level = told; });
  }
  void SendBuy(int kind, int tier) { SendProto(kBuy, kind, tier); }
};

// Registers one message twice within the same object, which must be logged just like a clash
// between two objects.
struct TwiceCC : BaseProtocol {
  void RegisterAllProtocols() override {
    RegisterProtocol(kTwice, [] {});
    RegisterProtocol(kTwice, [] {});
  }
};

class TestCtrl : public BaseController {
  SINGLETON(TestCtrl)
  std::vector<SCSkillListInfoAck::Skill> skills;
  void Init() override {
    BaseController::Init();
    RegisterProtocol(ON(OnSkills));
  }
  // Takes the list out of the message instead of copying it, which is why the parameter isn't
  // const.
  void OnSkills(SCSkillListInfoAck& msg) { skills = std::move(msg.skill_list); }
};

TEST_F(GameNetTest, MessagesReachTheirHandler) {
  Own<TestCC> cc = New<TestCC>();
  Own<TestCtrl> ctrl = New<TestCtrl>();
  net.Recv(ProtocolIDConst::VIP, 6, Body(UChar(3)));
  EXPECT_EQ(cc->level, 3);
  cc->SendBuy(2, -1);
  // FakeNet keeps the type and the encoded body as a pair. VIP is system 54, and -1 has to survive
  // as a signed byte.
  EXPECT_EQ(net.sent.back(), std::pair(MsgType(54, 5), Body(Char(2), Char(-1)).Bytes()));

  SCSkillListInfoAck list;
  list.skill_list.resize(2);
  list.skill_list[1].skill_level = 9;
  list.skill_list[1].attrs = {true, false};
  net.Recv(list);
  ASSERT_EQ(ctrl->skills.size(), 2u);
  EXPECT_EQ(ctrl->skills[1].skill_level, 9);
  EXPECT_EQ(ctrl->skills[1].attrs, (std::vector{true, false}));

  // Fields that the caller leaves alone are sent as zeros; the body keeps its full 15 bytes.
  CSUseSkillReq request;
  request.skill_id = 12;
  request.EncodeAndSend();
  EXPECT_EQ(net.sent.back(),
            std::pair(MsgType(5, 2), Body(UShort(12), LL(0), UShort(0), UShort(0), UChar(0)).Bytes()));
}

// The doctor's price is in the same field as the number of an entrance, and larger than that may be.
TEST_F(GameNetTest, MessagesKeepNoValuesOfTheOneBefore) {
  struct NpcCtrl : BaseController {
    std::vector<SCNpcOpen> heard;
    void Init() override {
      BaseController::Init();
      RegisterProtocol([this](const SCNpcOpen& msg) { heard.push_back(msg); });
    }
  };
  Own<NpcCtrl> ctrl = New<NpcCtrl>();
  // Sends one message through the whole path and returns the extras that the handler got. If
  // decoding reused the previous message, the entrance would come with the doctor's prices.
  const auto talk = [&](NPC_DIALOG_TYPE kind, std::vector<int64_t> extras) {
    SCNpcOpen open;
    open.kind = kind;
    open.extras = std::move(extras);
    net.Recv(open);
    return ctrl->heard.back().extras;
  };
  const std::vector<int64_t> prices{50000, 2000}, entrance{3};
  EXPECT_EQ(talk(NPC_DIALOG_TYPE::DOCTOR, prices), prices);
  EXPECT_EQ(talk(NPC_DIALOG_TYPE::ENTRANCE, entrance), entrance);
  EXPECT_EQ(ctrl->heard.size(), 2u);
}

// Counts the heartbeat answers that get past the open requests.
struct ClockCtrl : BaseController {
  void Init() override {
    BaseController::Init();
    RegisterProtocol(ON(OnTime));
  }
  void OnTime(SCHeartBeatAck&) { ++times; }
  int times = 0;
};

// One heartbeat follows all requests of a frame that a Request waits for. Answers to the clock's heartbeats still go to the clock.
TEST_F(GameNetTest, ARequestIsOpenUntilTheServerHasHandledIt) {
  const int kHeartBeat = CSHeartBeatReq().msg_type;
  Own<TestCC> cc = New<TestCC>();
  GameNet::Request buying, nothing;
  int beats = 0;
  Own<ClockCtrl> clock = New<ClockCtrl>();
  auto buy = [&] { buying.Watch([&] { cc->SendBuy(1, 1); }); };
  // Empties net.sent before the frame, so beats has only the heartbeats that this frame sent.
  auto pass = [&] {
    net.sent.clear();
    Pass(1);
    beats = int(std::ranges::count(net.sent, kHeartBeat, &std::pair<int, std::string>::first));
  };
  buy();
  EXPECT_FALSE(buying.IsOpen()) << "no role is in the game";
  Connect();
  net.Connected();
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  cc->SendBuy(1, 1);
  pass();
  EXPECT_EQ(beats, 0) << "nobody waits";

  buy();
  buy();
  // Nothing is sent inside this Watch, so there is nothing to wait for and it isn't open.
  nothing.Watch([] {});
  pass();
  EXPECT_EQ(beats, 1);
  net.Recv(ProtocolIDConst::VIP, 6, Body(UChar(3)));
  EXPECT_TRUE(buying.IsOpen()) << "this is no answer";
  EXPECT_FALSE(nothing.IsOpen());
  // Two heartbeats are unanswered now: the one for the purchase, then the clock's. Answers are
  // matched in order, so the first ends the request and the second reaches the clock. The purchase
  // made in between has no heartbeat yet, since that goes out with the next frame, and stays open.
  CSHeartBeatReq().EncodeAndSend();
  net.Recv(SCHeartBeatAck());
  EXPECT_FALSE(buying.IsOpen());
  EXPECT_EQ(clock->times, 0);
  buy();
  net.Recv(SCHeartBeatAck());
  EXPECT_TRUE(buying.IsOpen()) << "asked later";
  EXPECT_EQ(clock->times, 1);
  pass();
  net.Disconnected(net.net_id);
  EXPECT_FALSE(buying.IsOpen());
}

// The server may leave a heartbeat unanswered.
TEST_F(GameNetTest, ALostAnswerEndsItsRequestWithinTenSeconds) {
  Enter();
  GameNet::Request first, second;
  first.Watch(ask);
  Talk(8);
  EXPECT_TRUE(first.IsOpen());
  // Eleven seconds with messages but no answer are too long.
  Talk(3);
  EXPECT_FALSE(first.IsOpen());
  second.Watch(ask);
  Pass(1);
  EXPECT_TRUE(second.IsOpen());
  // The lost heartbeat has been written off. If it were still expected, this answer would be taken
  // for it and second would stay open.
  net.Recv(SCHeartBeatAck());
  EXPECT_FALSE(second.IsOpen()) << "the answer is to this one";
}

TEST_F(GameNetTest, StopsWaitingForAServerThatLimitsHeartbeats) {
  const int kHeartBeat = CSHeartBeatReq().msg_type;
  Enter();
  GameNet::Request buying;
  // The check at the start of each round shows that no, one or two missing answers aren't enough;
  // the third gives the log line.
  for (int i = 0; i < 3; ++i) {
    EXPECT_FALSE(Logged("doesn't answer"));
    buying.Watch(ask);
    Talk(10);
  }
  EXPECT_TRUE(Logged("doesn't answer"));
  EXPECT_FALSE(GameNet::Request::AreConfirmed());
  net.sent.clear();
  // Without confirmation a request is open only until the next frame, and no heartbeat is sent for
  // it.
  buying.Watch(ask);
  EXPECT_TRUE(buying.IsOpen());
  Talk(1);
  EXPECT_FALSE(buying.IsOpen());
  EXPECT_EQ(std::ranges::count(net.sent, kHeartBeat, &std::pair<int, std::string>::first), 0);
  net.Disconnected(net.net_id);
  Enter();
  EXPECT_TRUE(GameNet::Request::AreConfirmed()) << "another server may answer";
}

TEST_F(GameNetTest, WaitsForLateAnswersOnASlowLink) {
  Enter();
  GameNet::Request buying;
  game->SetDelayTime(4);
  // Each round takes as long as the measured round trip. Late answers are still answers, so
  // GameNet doesn't give up on the server.
  for (int i = 0; i < 5; ++i) {
    buying.Watch(ask);
    Talk(4);
    EXPECT_TRUE(buying.IsOpen());
    net.Recv(SCHeartBeatAck());
    EXPECT_FALSE(buying.IsOpen());
  }
}

// Otherwise the player could pay twice when the link is back. It may first bring a message that was sent before his press, or another one
// before the answer.
TEST_F(GameNetTest, ARequestStaysOpenWhileTheLinkIsSilent) {
  Enter();
  for (const auto& [on_its_way, first_back] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
    SCOPED_TRACE(testing::Message() << on_its_way << first_back);
    GameNet::Request buying;
    buying.Watch(ask);
    // This short frame sends the heartbeat before the link falls silent.
    Pass(0.1);
    Talk(on_its_way);
    // Unlike in the test of a lost answer, nothing arrives here, and these 70 s must not use up
    // the ten seconds. The phone flag is off, so the silence doesn't close the link.
    for (int i = 0; i < 70; ++i) Pass(1);
    Talk(first_back);
    Pass(1);
    EXPECT_TRUE(buying.IsOpen());
    net.Recv(SCHeartBeatAck());
    EXPECT_FALSE(buying.IsOpen());
  }
}

TEST_F(GameNetTest, ABadMessageEndsAlone) {
  Own<TestCC> cc = New<TestCC>();
  // The body lacks its one byte. The error is logged with the message type and doesn't leave Recv,
  // so the next message is handled as usual.
  net.Recv(ProtocolIDConst::VIP, 6);
  EXPECT_TRUE(Logged("[54  6]"));
  net.Recv(5, 1);
  // No handler exists in this test for system 5, message 1. The last number is the combined type:
  // 5 + 1 * 256 = 261.
  EXPECT_TRUE(Logged("====Unknow protocol:[5  1].261"));
  net.Recv(ProtocolIDConst::VIP, 6, Body(UChar(4)));
  EXPECT_EQ(cc->level, 4);
  EXPECT_FALSE(Logged("isn't read"));
  // Two bytes are left over. That is logged, but the handler still gets the 5.
  net.Recv(ProtocolIDConst::VIP, 6, Body(UChar(5), UShort(1)));
  EXPECT_TRUE(Logged("[54  6] isn't read to its end: 2 bytes"));
  EXPECT_EQ(cc->level, 5);
}

TEST_F(GameNetTest, TheFirstHandlerOfAMessageKeepsIt) {
  // Both register for the same message. The second registration is logged and has no effect: the
  // list goes to first alone.
  Own<TestCtrl> first = New<TestCtrl>(), second = New<TestCtrl>();
  EXPECT_TRUE(Logged("Register协议重复注册 sys_id:5  1"));
  SCSkillListInfoAck list;
  list.skill_list.resize(1);
  net.Recv(list);
  EXPECT_EQ(first->skills.size(), 1u);
  EXPECT_EQ(second->skills.size(), 0u);

  Own<TestCC> cc = New<TestCC>();
  // A second object of this class isn't made: New returns null and Instance remains the first.
  EXPECT_FALSE(New<TestCC>());
  EXPECT_EQ(TestCC::Instance, cc.get());
  Own<TwiceCC> twice = New<TwiceCC>();
  EXPECT_TRUE(Logged("RegisterMsg协议重复注册 sys_id:63  1"));
}

}  // namespace
