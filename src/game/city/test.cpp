/*
 * Checks the city's windows and the dates of its siege against the local server. The City tests
 * open pages by name and compare their texts with what the server's people, shop and bag hold.
 * CitySiege needs no player: it sets the clock and the age of the server for each case and asks
 * the client for the next siege.
 */
#include "game/bag/bag_data.h"
#include "game/city/api.h"
#include "game/city/city_cc.h"
#include "game/guild/commands.h"
#include "tests/ask.h"

using enum OBJ_ATTR::Key;

namespace {

struct City : testing::Test {
  Game g{{"BagCtrl", "ShopCtrl", "BrowseCtrl", "CityHegemonyCtrl"}};
};

TEST_F(City, ShowsItsOfficers) {
  Player& player = g.UseRealm();
  g.Advance(1);
  g.Open("CityHegemony");
  g.Advance(1);
  EXPECT_EQ(g.Text("labGuildName"), "听雨阁");
  EXPECT_EQ(g.N("phPos1")["labName"].GetText(), "青衫客");
  // The owners are townsfolk at first, and others of the town fill up only four of the five posts,
  // so the last is vacant.
  EXPECT_EQ(g.N("phPos5")["labName"].GetText(), L("CityHegemony.NoPost"));
  EXPECT_NE(CityHegemonyCC::Instance->GetCity(false).members[0].look.body, 0);

  Ask(player, GuildCmd::kApply, 1);
  g.Open("CityHegemony");
  g.Advance(1);
  // Members come before townsfolk who merely fill up, so the player is third, right after the two
  // members already there.
  EXPECT_EQ(g.N("phPos3")["labName"].GetText(), player.name) << "who belongs to them has a post, too";
}

TEST_F(City, OnlyTheMasterOfTheOwnCityHasATitle) {
  g.UseRealm();
  // Day 99 of the server, 9 days after the last of three merges; the shop opens with the third.
  g.Day(99, 9, 3);
  g.Advance(0.5);
  // The title is an extra child of the officer's node, so counting children shows who has one.
  auto parts = [&](const char* officer) { return g.N(officer).As<XNode>()->getChildren().size(); };
  for (const char* page : {"CityShopCross#City", "CityShopCross#Glory", "CityShopCross#Title"}) {
    g.Open(page);
    g.Advance(1);
    EXPECT_EQ(parts("phPos1") > parts("phPos2"), page == std::string_view("CityShopCross#City")) << page;
  }
}

TEST_F(City, SellsForMerit) {
  Player& player = g.UseRealm();
  g.Day(99, 9, 3);
  g.Advance(0.5);
  // Enough for five purchases of 10, with 5 left over. The count therefore stops at 5 despite nine
  // clicks, and the second order fails.
  player.SetAttr(ACTOR_JUNGONG, 55);
  g.Open("CityShopCross#Shop");
  g.Click(g.Row("ph_list", 6));  // 10 pieces for 10 merit, five times
  const int64_t before = g.Count(577);
  for (int i = 0; i < 9; ++i) g.Click("btn_plus");
  EXPECT_EQ(g.Text("lbl_num"), "5");
  g.Press("btn_OK");
  g.Advance(0.5);
  EXPECT_EQ(g.Count(577), before + 50);
  g.Press("btn_OK");
  EXPECT_EQ(g.Notices(), L("Shop.Tip5"));
}

// Server day, days since a merge, weekday from Monday, hour, and days until the next siege; -1: it is running.
TEST(CitySiege, IsOnItsDays) {
  struct Case {
    int open, merged, weekday, hour, ahead;
  };
  // A new server waits for its day 4, so day 1 gives 3. Later sieges are on Wednesday and
  // Saturday: on Saturday at 22 the next is 4 days off. After a merge the third day counts
  // instead, so a Wednesday one day after it gives 2.
  const Case cases[] = {{1, 0, 1, 12, 3},  {4, 0, 1, 12, 0},  {4, 0, 1, 20, -1}, {4, 0, 1, 22, 2},
                        {20, 0, 3, 12, 0}, {20, 0, 3, 21, 3}, {20, 0, 6, 22, 4}, {20, 0, 7, 12, 3},
                        {50, 1, 3, 12, 2}, {50, 3, 5, 12, 0}};
  for (const Case& at : cases) {
    Game g({"CityHegemonyCtrl"});
    const double monday = TimeUtil::GetTime({.year = 2026, .month = 8, .day = 3});
    // The extra minute keeps each case off the exact start or end of a siege.
    const double now = monday + (at.weekday - 1) * 86400 + at.hour * 3600 + 60;
    g.Time(now);
    g.Day(at.open, at.merged, at.merged > 0);
    const auto siege = CityHegemonyCC::GetNext();
    ASSERT_TRUE(siege);
    // The division drops the hour of the start: a siege this evening gives 0, not a part of a day.
    const int ahead = int((siege->start - TimeUtil::NowDayTimeStart(now)) / 86400);
    EXPECT_EQ(CityHegemony::GetIsNowGCOpen() ? -1 : ahead, at.ahead)
        << at.open << "/" << at.merged << " on " << at.weekday << " at " << at.hour;
    EXPECT_EQ(CityHegemony::GetIsTodayGC(), at.ahead <= 0);
  }
}

}  // namespace
