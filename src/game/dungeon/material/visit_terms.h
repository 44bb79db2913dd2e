// Price and awards of a visit to a dungeon of materials, for client and local server.
#pragma once
#include "core/value.h"

struct VisitTerms {
  Value cost, awards, shown;  // `shown`: the award that is displayed for all
  int64_t double_price = 0;   // diamonds for twice the awards

  // `used`: visits today; merges and merged_day: how often the server was merged, and how many days ago.
  static VisitTerms Get(const Value& table, const Value& row, int used, int merges, int merged_day) {
    Value terms = row;
    const bool is_past = row["combinTimes"].Int() < merges;
    for (const Value& since : row["combinLists"])
      if (is_past || since["combinDay"].Int() <= merged_day) terms = since;
    const bool is_free = used < table["freeTimes"].Int();
    return {.cost = terms[is_free ? "changlleConsume" : "consume"][1],
            .awards = terms["award"],
            .shown = terms["showAward"] ? terms["showAward"][1] : terms["award"][1],
            .double_price = terms["doubleNeedZs"].Int(table["doubleNeedZs"].Int())};
  }
  // Its monsters, and the one in the window.
  static int GetMonster(const Value& row) { return int(row["senceid"].Int()) * 10 + 1; }
  // Whether the dungeon is open to the role.
  static bool IsOpen(const Value& row, int level, int circle, int merges, int merged_day) {
    const int64_t times = row["combinTimes"].Int(), day = row["combineDay"].Int();
    const bool is_merged = !times || merges > times || (merges == times && merged_day >= day);
    return level >= row["openLev"].Int() && circle >= row["openCircle"].Int() && is_merged;
  }
  static int CountVisits(const Value& table, int nobility) {  // a day
    int64_t count = table["freeTimes"].Int();
    for (int tier = 1; tier <= nobility; ++tier) count += table["PrivilegeAddTimes"][tier].Int();
    return int(count);
  }
};
