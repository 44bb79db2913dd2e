#include "realm/answers.h"

#include <gtest/gtest.h>

#include "net/messages/system_5.h"

namespace {

struct State {
  int bought = 0;
};

const Answers answers = Answers(200)
                            .Enter([](Player& player) { player.Send(6, UChar(player.Get<State>().bought)); })
                            .On(5,
                                [](Player& player, MsgReader& in) {
                                  player.Get<State>().bought += in.UChar();
                                  player.Enter();
                                })
                            .On([](Player& player, CSUseSkillReq& request) {
                              SCAttackOutput hit;
                              hit.target_id = request.obj_id;
                              player.Send(hit);
                            });

TEST(Answers, KnowEachPlayer) {
  std::vector<std::pair<int, Body>> got;
  auto deliver = [&](int msg_type, const Body& body) {
    int sys_id = msg_type % 256;  // whoever enters hears from other features too
    if (sys_id == 200 || sys_id == 5) got.emplace_back(msg_type, body);
  };
  Player one(deliver), two(deliver);
  one.Recv(MsgType(200, 5), Body(UChar(3)).Bytes());
  two.Recv(MsgType(200, 5), Body(UChar(4)).Bytes());
  two.Recv(MsgType(5, 2), Body(UShort(1), LL(77), UShort(0), UShort(0), UChar(0)).Bytes());
  EXPECT_EQ(got, (std::vector<std::pair<int, Body>>{{MsgType(200, 6), Body(UChar(3))},
                                                    {MsgType(200, 6), Body(UChar(4))},
                                                    {MsgType(5, 7), Body(LL(77), LL(0), Char(0))}}));
}

}  // namespace
