// The pages that events share, on offers of a test.
#include "ui/reward/event_pages.h"

#include "tests/game.h"
#include "ui/reward/offer_tabs.h"
#include "ui/window/act_window.h"

using enum REWARD_STATE;

namespace {

// The outer window needs nothing beyond ActWindow; the two pages registered below are opened
// inside it as StarAct#Mission and StarAct#Treasure.
struct Window : ActWindow {};
VIEW("test/star", Window);
VIEW("test/missions", OfferTabsPage);
VIEW("test/treasure", ExchangePage);

struct EventPagesTest : testing::Test {
  Game g{{"BagCtrl"}};
  // Rows that were claimed or exchanged, in the order of the presses; rows count from 1.
  std::vector<int> sent;
  const Value awards = Value::List({{{"type", 0}, {"id", 276}, {"count", 2}}});

  // Ties the registered views to the names under which features are opened. It has to happen
  // before a test calls g.Open with one of these names.
  EventPagesTest() {
    Feature::AddRequire("test/star", "StarAct");
    Feature::AddRequire("test/missions", "StarAct#Mission");
    Feature::AddRequire("test/treasure", "StarAct#Treasure");
  }
  // Builds the offer of one day with two rows. Row 1 of day 2 is the single claimable one, and
  // titles read day-row, so a title such as 2-1 tells which tab is showing.
  Offer::Config GetDay(int day) {
    return {.rows =
                [this] {
                  return Value::List({{{"awards", awards}}, {{"awards", awards}}});
                },
            .state = [day](int row) { return day == 2 && row == 1 ? ABLE : NOT; },
            .claim = [this](int row) { sent.push_back(row); },
            .title = [day](int row) { return std::to_string(day) + "-" + std::to_string(row); },
            .progress =
                [](int) {
                  return Offer::Progress{1, 2};
                }};
  }
};

TEST_F(EventPagesTest, OpensTheFirstTabWithAClaimableAward) {
  std::optional<std::string> refusal;
  // The refusal is captured by reference, so the test can close day 3 later by assigning to the
  // variable.
  const auto days =
      New<OfferTabs>(OfferTabs::Config{.most = 3,
                                       .offer = [this](int day) { return GetDay(day); },
                                       .name = [](int day) { return "第" + std::to_string(day) + "天"; },
                                       .refusal = [&](int day) { return day == 3 ? refusal : std::nullopt; },
                                       .view = "StarAct#Mission"});
  // No tab is asked for, so the page skips day 1, which has nothing to claim, and starts at day 2.
  g.Open("StarAct#Mission");
  EXPECT_EQ(g.Row("phList", 1)["labTitle"].GetText(), "2-1");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(sent, std::vector{1});

  // The flush asks for tab 3 by number, which wins over the claimable award on day 2.
  Feature::FlushOpenByDef("StarAct#Mission", 0, "select", Value::List({3}));
  g.Advance(0.5);
  EXPECT_EQ(g.Row("phList", 1)["labTitle"].GetText(), "3-1");
  refusal = "明日开启";  // the chosen tab closes
  // Day 2 is chosen again because its row is still claimable: the claim above was merely recorded
  // and changed no state.
  days->OnChange();
  g.Advance(0.5);
  EXPECT_EQ(g.Row("phList", 1)["labTitle"].GetText(), "2-1");
}

// The switch counts before the server has answered.
TEST_F(EventPagesTest, AnExchangeIsMutedByItsSwitch) {
  ExchangeMarks marks;
  // Row 1 can still be exchanged and row 2 is used up, which is why the button of row 2 is
  // disabled below.
  marks.left = {2, 0};
  const auto goods =
      New<Offer>(Offer::Config{.rows =
                                   [this] {
                                     return Value::List({{{"awards", awards}}, {{"awards", awards}}});
                                   },
                               .claim = [this](int row) { sent.push_back(row); },
                               .cost =
                                   [](int) {
                                     return Value{{"name", "积分"}, {"have", 30}, {"count", 20}};
                                   },
                               .left =
                                   [&](int row) {
                                     return Offer::Left{marks.left[row], 2};
                                   },
                               .muted = [&](int row) { return marks.IsMuted(row); },
                               .mute = [&](int row, bool on) { marks.Mute(row, on); },
                               .in_order = true,
                               .views = {"StarAct#Treasure"}});
  g.Open("StarAct#Treasure");
  EXPECT_EQ(g.Text("richHave"), "拥有积分：30");
  const Node first = g.Row("phList", 1);
  // The 30 points held cover the cost of 20 and row 1 has exchanges left, so its button carries a
  // red dot.
  EXPECT_TRUE(g.RedDot(first["btnDo"]));
  g.Press(first["checkRemind"]);
  EXPECT_FALSE(g.RedDot(first["btnDo"]));
  // The muted rows are kept as bits: row 1 sets bit 1, which gives 2.
  EXPECT_EQ(marks.muted, 2u);
  EXPECT_FALSE(g.Row("phList", 2)["btnDo"].IsEnabled());
  // Muting takes away the red dot but not the exchange itself.
  g.Press(first["btnDo"]);
  EXPECT_EQ(sent, std::vector{1});
}

}  // namespace
