/*
 * Builds the state, title and progress of offers whose rows are reached by a paid total, and can
 * filter their tiers.
 */
#include "ui/reward/recharge_tiers.h"

#include "core/global_func.h"
#include "core/language.h"

using enum REWARD_STATE;

Offer::Config RechargeTiers::Describe() const {
  // The lambdas copy the functions instead of keeping `this`, so the config outlives a temporary
  // RechargeTiers. `need` is copied as a pointer, so its text must live on, as a literal does.
  const auto get_need = [rows = rows, need = need](int row) { return rows()[row][need].Int(); };
  return {
      .rows = rows,
      .state = [=, paid = paid,
                has = has](int row) { return has(row)                  ? GOT
                                             : paid() >= get_need(row) ? ABLE
                                                                       : NOT; },
      .claim = get,
      .title = [=](int row) { return L("Charge.Tip5", {GlobalFunc::GetRmbValue(get_need(row))}); },
      .progress =
          [=, paid = paid](int row) {
            return Offer::Progress{GlobalFunc::GetRmbValue(paid()), GlobalFunc::GetRmbValue(get_need(row))};
          }};
}

Value RechargeTiers::HideRichest(const Value& tiers, const char* need, bool has_fourth) {
  constexpr int kRichest = 988800;
  Value shown = Value::NewTable();
  int number = 0;
  for (const Value& tier : tiers) {
    // Counts hidden tiers too: if the fourth is left out, the fifth becomes row 4 but keeps index
    // 5.
    ++number;
    if (tier[need].Int() == kRichest && !has_fourth) continue;
    Value row = tier.Copy();
    row.Set("index", tier["index"].Int(number));
    shown.Push(row);
  }
  return shown;
}
