/*
 * Checks the tabs of the Strategy window against a small config. The second tab may list an
 * activity only on days its opening rule allows, and the first shows its title with the list group
 * hidden.
 */
#include "core/require.h"
#include "tests/game.h"

namespace {

TEST(Strategy, ListsTheActivitiesOfTheDay) {
  Game g({"StrategyCtrl"});
  Cfg("StrategyCfg")["Tip"][2].Set(
      "main", Value::List({{{"title", "a"}, {"star", 2.5}, {"openDay", 4}},
                           {{"title", "b"}, {"star", 5}, {"openDayRange", Value::List({2, 5})}},
                           {{"title", "merged"}, {"star", 1}, {"v_open_cond", "CondBossCombine"}}}));
  // With openDay 4 and openDayRange 2 to 5, day 3 gives only b, day 4 both and day 6 only a.
  auto ways = [&](int day) {
    g.Day(day);
    g.Open("Strategy");
    g.Press(g.Row("phTab", 2));
    return g.Text("phList1");
  };
  EXPECT_EQ(ways(3), "b");
  EXPECT_EQ(ways(4), "a|b");
  EXPECT_EQ(ways(6), "a");
  g.Press(g.Row("phTab", 1));
  EXPECT_EQ(g.Text("labTitle"), "初入江湖");
  EXPECT_FALSE(g.Visible("grpList"));
}

}  // namespace
