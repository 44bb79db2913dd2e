/*
 * Tests lots from the button to the payment. Some tests play against the realm, where a draw is
 * paid and logged on the claim that follows the shown result. Others feed messages to the client
 * alone, through Info or Recv, to check its counts, log and condition.
 */
#include "game/qiu_qian/qiu_qian_cc.h"
#include "realm/calendar.h"
#include "tests/earned.h"
#include "tests/event_pages.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned draw{nullptr, QiuQianCmd::kDraw};
const Earned prize{After(draw), QiuQianCmd::kClaim};

const EventPage lots{"QiuQian", {}, nullptr, [](Game& g) {  // all draws of the day
                       for (int draw = 0; draw < 10; ++draw) {
                         g.Press("btnDo");
                         // The effects must end before the next press: until the result is shown,
                         // isDoing_ makes SendQiuQian do nothing.
                         g.Advance(6);
                         Feature::CloseViewByDef("QiuQianResult");
                       }
                     }};

struct QiuQianTest : testing::Test {
  Game g{{"QiuQianCtrl"}};
  void Info(int left, int finished) {
    g.Recv(ProtocolIDConst::Misc, 221, UShort(left), UShort(finished));
    g.Advance(1);
  }
};

TEST_F(QiuQianTest, AStickIsDrawnShownAndPaid) {
  Player& player = g.UseRealm();
  const double had = player.attrs[ACTOR_BIND_DIAMOND];
  g.Open("QiuQian");
  EXPECT_EQ(g.Text("richCount"), "剩余次数：10");
  g.Press("btnDo");
  EXPECT_FALSE(Feature::IsOpenByDef("QiuQianResult"));  // while the sticks are shaken
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], had);
  // The draw is answered by now but not yet claimed, so the log can't hold the player's name.
  g.Advance(0.5);
  const auto newest = [&] { return g.Text(g.Row("ph_list_log", 1)); };
  EXPECT_EQ(newest().find(player.name), std::string::npos) << "nothing tells which it will be";
  g.Advance(6);
  EXPECT_EQ(newest().find(player.name), 0u);
  EXPECT_TRUE(g.Visible("qian"));
  const int stick = QiuQianCC::Instance->GetResult();
  EXPECT_EQ(g.N("qian")["labZS"].GetText(), std::to_string(QiuQianCC::GetDiamonds(stick)));
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], had + double(QiuQianCC::GetDiamonds(stick)));
  EXPECT_EQ(g.Remind("QiuQian"), 9);
}

TEST_F(QiuQianTest, TheLogShowsDrawsOfOtherPlayers) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  g.Open("QiuQian");
  // 221 draws and 222 claims; the claim is what adds the entry to the log and sends it to the
  // players in the game.
  for (int cmd : {221, 222}) other.Send(ProtocolIDConst::Misc, cmd);
  g.Advance(0.5);
  EXPECT_EQ(g.Text(g.Row("ph_list_log", 1)).find("故人"), 0u);
  g.Press("btnDo");
  g.Advance(6);
  EXPECT_EQ(other.Count(ProtocolIDConst::Misc, 220), 2);
}

TEST_F(QiuQianTest, TellsThatNoDrawsAreLeft) {
  Info(0, 3);
  g.Open("QiuQian");
  EXPECT_FALSE(g.RedDot("btnDo"));
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("QiuQian.Tip2"));
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 221), 0);
}

TEST_F(QiuQianTest, KeepsTheNewestFortyDraws) {
  auto tell = [&](int mode, int from, int count) {
    Body draws;
    for (int i = from; i < from + count; ++i) draws.Add(Str(std::to_string(i)), UChar(1));
    g.Recv(ProtocolIDConst::Misc, 220, UChar(mode), UChar(count), draws);
  };
  const auto& log = QiuQianCC::Instance->GetLog();
  // 38 entries and 5 more make 43, so the three oldest are dropped: 43 is at the front and 4 at
  // the back.
  tell(2, 1, 38);
  tell(1, 39, 5);
  ASSERT_EQ(log.size(), 40u);
  EXPECT_EQ(log.front().name + " " + log.back().name, "43 4");
  tell(2, 0, 0);
  EXPECT_TRUE(log.empty());
}

TEST_F(QiuQianTest, TenDrawsCompleteTheEvent) {
  Info(1, 9);
  // The condition holds while draws are missing: with 9 made it is true, with 10 false.
  EXPECT_TRUE(GameCondMgr::Instance->GetValue("CondQiuQian"));
  Info(0, 10);
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondQiuQian"));
}

TEST_F(QiuQianTest, EachDayBringsNewDraws) {
  Player& player = g.UseRealm();
  for (int draw = 0; draw < 10; ++draw) {
    // Each draw is claimed at once, as the server refuses another while a stick is unpaid.
    player.Recv(MsgType(ProtocolIDConst::Misc, 221), "");
    player.Recv(MsgType(ProtocolIDConst::Misc, 222), "");
  }
  EXPECT_TRUE(QiuQianCC::Instance->IsDone());
  // Moves the calendar ahead by the 86400 seconds of a day, so that BeginDay sees a new day,
  // restores the ten draws and sends the counts.
  player.Get<ServerCalendar>().ahead += 86400;
  player.BeginDay();
  EXPECT_FALSE(QiuQianCC::Instance->IsDone());
  EXPECT_EQ(QiuQianCC::Instance->GetCount(), 10);
}

}  // namespace
