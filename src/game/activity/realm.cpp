// Sample data for pictures of the windows of activities.
#include "game/activity/api.h"
#include "realm/answers.h"

namespace {

// Registers sample tables for three windows: the strip of running activities, the ranking and the
// awards of places. Each has the shape that the window receives under "param" in play, so a key
// renamed there has to be renamed here.
const Value kAwards =
    Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}, {{"type", 0}, {"id", 268}, {"count", 20}}});

// Rank 4 and 300 points repeat the last row, so the role's own line fits the list. The awards show
// both kinds of row, a single place and a range. This has to stay below kAwards, which must be
// initialised first.
const Answers answers =
    Answers()
        .Sample("ActOpenRemind", "param",
                {{"list",
                  Value::List({{{"type", DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA}, {"time_str", "14:00-24:00"}},
                               {{"type", DAILY_ACTIVITY_TYPE::WORLD_BOSS}, {"time_str", "01:00-24:00"}}})}})
        .Sample("ActRankPoint", "param",
                {{"list", Value::List({{{"rank", 1}, {"name", "青衫客"}, {"point", 860}},
                                       {{"rank", 2}, {"name", "白衣"}, {"point", 720}},
                                       {{"rank", 3}, {"name", "紫烟"}, {"point", 510}},
                                       {{"rank", 4}, {"name", "过客"}, {"point", 300}}})},
                 {"rank", 4},
                 {"point", 300}})
        .Sample("ActRankAward", "param",
                {{"title", "积分排行奖励"},
                 {"list", Value::List({{{"rank", 1}, {"awards", kAwards}},
                                       {{"rank", 2}, {"awards", kAwards}},
                                       {{"rankList", Value::List({4, 10})}, {"awards", kAwards}}})},
                 {"desc", "活动结束后，奖励直接放入背包。"}});

}  // namespace
