/*
 * Checks that answers registered at namespace scope serve several players, each with state of its
 * own, and that a request keeps its first answer when a second one is added. Requests go in as
 * bytes through Recv, and replies come back through the function given to the player, so neither a
 * client nor a socket takes part.
 */
#include "realm/answers.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "net/common_reader.h"

namespace {

constexpr int kSystem = 250;  // no feature has this one: their answers are active, too
constexpr FromClient<UChar> kBuy{kSystem, 5};
constexpr FromServer<UChar> kBought{kSystem, 6};
constexpr FromServer<LL> kNumber{kSystem, 7};
struct Question : Cs<kSystem, 2> {
  LL number;
  void Io(MsgIo& io) override { io(number); }
};

struct State {
  int bought = 0;
};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(kBought, player.Get<State>().bought); })
        .On(kBuy,
            [](Player& player, int count) {
              // Enter runs the handler above, and that one sends the new total: a new player who
              // buys 3 is told 3.
              player.Get<State>().bought += count;
              player.Enter();
            })
        .On([](Player& player, Question& question) { player.Send(kNumber, question.number); });

TEST(Answers, KnowEachPlayer) {
  // Features read their tables.
  const Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  std::vector<std::pair<int, Body>> got;
  auto deliver = [&](int msg_type, const Body& body) {
    // The low byte of a type is its system and the rest is the command, so type 6 * 256 + 250
    // passes, while messages of other systems are dropped.
    if (msg_type % 256 == kSystem) got.emplace_back(msg_type, body);
  };
  Player one(deliver), two(deliver);
  one.Recv(MsgType(kSystem, 5), Body(UChar(3)).Bytes());
  two.Recv(MsgType(kSystem, 5), Body(UChar(4)).Bytes());
  two.Recv(MsgType(kSystem, 2), Body(LL(77)).Bytes());
  // The second player is told 4, not 7, because State is kept for each player.
  EXPECT_EQ(got, (std::vector<std::pair<int, Body>>{{MsgType(kSystem, 6), Body(UChar(3))},
                                                    {MsgType(kSystem, 6), Body(UChar(4))},
                                                    {MsgType(kSystem, 7), Body(LL(77))}}));
}

TEST(Answers, TheFirstAnswerToARequestCounts) {
  const Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  std::string logged;
  LogSink old = SetLogSink([&](const std::string& line, bool) { logged += line; });
  // kBuy already has its answer in the table above, so this handler fails the test if it ever
  // runs.
  Answers().On(kBuy, [](Player&, int) { ADD_FAILURE(); });
  Player player([](int, const Body&) {});
  player.Enter();
  EXPECT_NE(logged.find("two answers to\t[250  5]"), logged.npos) << logged;
  player.Recv(MsgType(kSystem, 5), Body(UChar(3)).Bytes());
  // The sink writes to a local string, so the old one must be back before the test returns.
  SetLogSink(old);
}

}  // namespace
