/*
 * Supplies ExpAward with sample earnings for 5 hours 25 minutes at layer 12, a sixth by privilege.
 */
#include "realm/answers.h"

static const Answers answers = Answers().Sample(
    "ExpAward", "away",
    {{"profit", Value::List({{{"type", 1}, {"id", 0}, {"count", 1440000}, {"privilegeCount", 240000}},
                             {{"type", 18}, {"id", 0}, {"count", 3600}, {"privilegeCount", 600}}})},
     {"layer", 12},
     {"time", 19500}});
