/*
 * Plays the titles through the page and the local server together. A test acts by pressing
 * buttons, sending messages or counting deeds, then advances the game so that messages and delayed
 * reminders arrive, and checks the client's titles, the texts shown or the attributes at the
 * server. Rows of the list are counted from 1, while the vectors of TitleCC start at 0.
 */
#include "game/bag/bag_data.h"
#include "game/title/commands.h"
#include "game/title/title_cc.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"
#include "tests/event_pages.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/list/tabbar_btn.h"

using enum OBJ_ATTR::Key;

namespace {

// The order of the members matters: `player` and `titles` refer to things that exist only once `g`
// has been built with its modules.
struct TitleTest : testing::Test {
  Game g{{"BagCtrl", "TitleCtrl", "DressCtrl"}};
  Player& player = g.UseRealm();
  TitleCC& titles = *TitleCC::Instance;
  TitleTest() {
    g.Advance(1);
    g.Open("Dress#Title");
  }
  // Searches depth first and returns an empty node if no tab has the text.
  static Node FindTab(const XNode* in, const char* name) {
    for (const auto& child : in->getChildren()) {
      if (dynamic_cast<TabbarBtn*>(child.get()) && Game::Text(Node(child)) == name) return Node(child);
      if (const Node found = FindTab(child.get(), name)) return found;
    }
    return {};
  }
};

// The bag starts with item 12611, the price of title 4. Activating uses it up, and only then can
// the title be put on.
TEST_F(TitleTest, AreActivatedAndWorn) {
  EXPECT_EQ(g.Remind("DressTitle"), 1);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labName"]), "踏雪无痕");
  g.Press("btnActive");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_TRUE(titles.GetIsActive(4));
  EXPECT_EQ(BagData::Instance->GetHasItemInBag(12611), false);
  EXPECT_FALSE(g.Visible("btnActive")) << "it is for good";
  g.Press("btnOpt");
  EXPECT_EQ(player.attrs[ACTOR_CURRENT_HEAD_TITLE], 4);
  EXPECT_EQ(g.Text("btnOpt"), "卸 下");
}

// The page stays open over the change of day, so the tab must appear without reopening.
TEST_F(TitleTest, ThoseOfHonourAppearOnTheEighthDayAlsoInTheOpenPage) {
  const XNode* const page = RenderUnit::Instance->GetUiNode();
  g.Day(7);
  EXPECT_FALSE(FindTab(page, "荣耀").IsVisible());
  g.Day(8);
  EXPECT_TRUE(FindTab(page, "荣耀").IsVisible());
}

// Owning is simulated by a message that lists each title with an item, at 0 seconds. The dot goes
// out although the item is still in the bag.
TEST_F(TitleTest, HaveNoDotIfTheRoleOwnsThemAll) {
  ASSERT_EQ(g.Remind("DressTitle"), 1);
  List<TitleCmd::Title> all;
  for (const auto& [id, title] : Cfg("HeadTitle").Pairs())
    if (title["nItemId"]) all.Push({UChar(id.Int()), UInt(0)});
  g.Recv(TitleCmd::kAll, all);
  g.Advance(3);
  EXPECT_EQ(g.Remind("DressTitle"), 0);
}

// On the first day 60 melted loses to 70, while 200 hunted just reaches the least count of title
// 3. On the second day 80 is the best result.
TEST_F(TitleTest, DailyTitlesGoToTheBest) {
  constexpr int kMelted = 1, kHunted = 3;
  SecondClient other(player.server, "故人");
  CountDeeds(player, "melt", 60);
  CountDeeds(other.player, "melt", 70);
  CountDeeds(player, Deed::Hunt, 200);
  BeginNextDay(g, player);
  EXPECT_FALSE(titles.GetIsActive(kMelted));
  EXPECT_NEAR(titles.GetTitleTime(kHunted), 86400, 5);
  CountDeeds(player, "melt", 80);
  BeginNextDay(g, player);
  EXPECT_TRUE(titles.GetIsActive(kMelted));
  // Moves only the player at the server by a day, which ends both titles; the half second
  // afterwards brings the news to the client.
  player.Update(86400);
  g.Advance(0.5);
  EXPECT_FALSE(titles.GetIsActive(kMelted) || titles.GetIsActive(kHunted));
}

TEST_F(TitleTest, RolesOfTheFirstDaysBecomeFounders) {
  constexpr int kFounder = 101;
  ASSERT_EQ(player.Get<ServerCalendar>().GetOpenDays(), 7);
  EXPECT_FALSE(titles.GetIsActive(kFounder));
  BeginNextDay(g, player);
  EXPECT_TRUE(titles.GetIsActive(kFounder));
  SecondClient late(player.server, "后来");
  late.Send(TitleCmd::kAsk);
  // The late role has just the title it started with, and its endless time is sent as 0.
  const List first{TitleCmd::Title{UChar(100), UInt(0)}};
  EXPECT_EQ(late.Last(TitleCmd::kAll), TitleCmd::kAll.Write(first).Bytes());
}

TEST_F(TitleTest, OfAChampionLastsUntilTheNextContest) {
  WorldEvents::TellDid(player, "title", 63, true);
  g.Advance(0.5);
  ASSERT_TRUE(titles.GetIsActive(63));
  // The open tab doesn't list title 63, so this request must leave the selection as it was.
  Feature::OpenFlushByDef("Dress#Title", 0, "selectId", {{"id", 63}});
  g.Advance(0.5);
  EXPECT_EQ(g.Text("richTime").find("至下次武道"), std::string::npos) << "the text of another list";
  // The tabs lie outside the list, so the search starts from an ancestor of it.
  g.Press(FindTab(g.N("phList").GetParent().GetParent().GetParent().As(), "榜单"));
  const auto listed = titles.GetShown(3);
  const auto place = std::ranges::find_if(listed, [](const Value& title) { return title["titleId"] == 63; });
  g.Press(g.Row("phList", int(place - listed.begin()) + 1));
  EXPECT_NE(g.Text("richTime").find("至下次武道"), std::string::npos) << g.Text("richTime");
  WorldEvents::TellDid(player, "title", 63, false);
  g.Advance(1);
  EXPECT_FALSE(titles.GetIsActive(63));
}

// If the bag has the item of the hidden title, the button activates that one.
TEST_F(TitleTest, OfAPairOnlyOneShows) {
  // Reads the names anew at each call, to compare the pair before and after activation.
  auto names = [&] {  // of the first two
    const auto shown = titles.GetShown(1);
    return shown.at(0)["name"].Str() + " " + shown.at(1)["name"].Str() + " ";
  };
  EXPECT_EQ(names(), "踏雪无痕 日冕 ");
  EXPECT_TRUE(titles.CanActivSpecial(TitleCC::GetCfgById(5)));
  g.Click(g.Row("phList", 2));
  g.Press("btnActive");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(names(), "踏雪无痕 月影 ");
}

// Without its item the server would take diamonds for the title.
TEST_F(TitleTest, DoesNotActivateForAnotherPrice) {
  g.Press("btnActive");
  // Spends the item while the dialog is open. The confirmed price no longer holds, so nothing may
  // be sent.
  ASSERT_TRUE(Pay(player, {{"type", 0}, {"id", 12611}, {"count", 1}}));
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Title, 3), 0);
  EXPECT_EQ(g.Notices(), "激活的价格已经改变，请重新确认");
}

}  // namespace
