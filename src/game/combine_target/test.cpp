/*
 * Checks the page of goals from both ends. Tell sends made-up messages to pin down the requests
 * and the display, while the page constant and the last test let the local realm measure the role
 * itself.
 */
#include "game/combine_target/api.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/reward/offer_tabs.h"

using enum OBJ_ATTR::Key;

namespace {

const EventPage goals{"CombineTarget#Goals", Item(364, 1),
                      [](Player& player) { player.SetAttr(ACTOR_SWING_LEVEL, 6); }};

struct CombineTargetTest : testing::Test {
  Game g{{"BagCtrl", "CombineTargetCtrl"}};
  void Tell(int day, int count, uint32_t claimed) {
    g.Recv(ProtocolIDConst::Misc, 238, UInt(count), UInt(claimed), UChar(day));
  }
};

TEST_F(CombineTargetTest, AsksOnceForEarlierDays) {
  g.Day(9, 4, 1);
  Tell(0, 0, 0);  // there is no such day
  Tell(4, 0, 0);
  // Day 4 is the first real message and asks for days 1 to 3, in this order, so 3 is the last one
  // sent. Day 5 adds no request.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 239), 3);
  EXPECT_EQ(g.Sent(ProtocolIDConst::Misc, 239), Body(UChar(3)));
  Tell(5, 0, 0);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 239), 3);
}

TEST_F(CombineTargetTest, ShowsClaimedGoalsLast) {
  g.Day(9, 2, 1);
  Tell(2, 10, 0b1010);  // goals 1 and 3 were claimed
  g.Open("CombineTarget#Goals");
  // Unclaimed goals 2, 4 and 5 come first, then 1 and 3. Row 1 is therefore goal 2, and row 5 is
  // goal 3.
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labTitle"]), "青龙(1阶6星)");
  EXPECT_EQ(g.Text(g.Row("phList", 5)["labTitle"]), "青龙(1阶9星)");
  EXPECT_EQ(g.Text("labNow"), "当前：1阶10星");
  EXPECT_TRUE(g.Visible("btnWay"));
  // Only bit 5 is set, for the last of the five goals, and this alone hides the button.
  Tell(2, 40, 1 << 5);
  g.Advance(1);
  EXPECT_FALSE(g.Visible("btnWay")) << "the goal of that day was claimed";
}

TEST_F(CombineTargetTest, FollowsTheProgressOfTheRole) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_SWING_LEVEL, 12);
  // Gives the realm time to notice the new level and send it.
  g.Pass(2);
  g.Open("CombineTarget#Goals");
  EXPECT_EQ(CombineTarget::GetCount(1), 12);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(OfferTabs::OfView("CombineTarget#Goals")->GetOffer(1)->State(1), REWARD_STATE::GOT);
}

}  // namespace
