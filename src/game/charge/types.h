// What recharging gives, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"
#include "core/util.h"

// Grades of recharge days on a merged server: those of a second table come after the first two.
constexpr int kFirstMergedGrades = 2;

inline Value GetFurtherGrades(int merges) {  // nil: they are closed
  Value grades;
  for (const Value& row : Cfg("CombineDrawRechargeCfg"))
    if (merges && row["combineTimes"].Int() <= merges) grades = row["gradeList"];
  return grades;
}

// The tiers of today. `merged_days`: 0 before the first merge. In a `dayList`, 0 stands for all days.
inline Value GetChargeTiers(int open_days, int merges, int merged_days) {
  const Value cfg = Cfg("PerDayWithDraw");
  const int day = merged_days > 0 ? merged_days : open_days;
  for (const Value& row :
       merged_days > 0 ? CombineRow(cfg["CombinRecharge"], merges)["RechargeList"] : cfg["RechargeGift"]) {
    const Value days = row["dayList"];
    const bool is_within = row["openDay"][1].Int() <= day && day <= row["openDay"][2].Int();
    if (is_within && (!days || IsInTable(0, days) || IsInTable(day, days))) return row["allGrade"];
  }
  return {};
}
