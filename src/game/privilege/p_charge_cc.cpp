#include "game/privilege/p_charge_cc.h"

// `index` counts all rows of the table, also those that are left out.
Value PChargeCC::GetCfg() {
  enum { Few = 1, Ios };  // CHARGE_SHOW_TYPE
  const Value few = Value::List({30, 68, 98, 128, 198, 258, 328});
  Value shown = Value::NewTable();
  int index = 0;
  for (const Value& row : Cfg(CHARGE_SHOW_TYPE == Ios ? "IosPayMoneyLevel" : "PayMoneyLevelCfg")) {
    ++index;
    if (CHARGE_SHOW_TYPE == Few ? !IsInTable(row["nRmb"].Int(), few)
                                : row["diff"] && row["diff"].Int() != CHARGE_DIFFERENT_TYPE)
      continue;
    Value tier = row.Copy();
    tier.Set("index", index);
    shown.Push(tier);
  }
  return shown;
}

PROVIDE(PCharge::GetCfg, PChargeCC::GetCfg);
PROVIDE(PCharge::HasCharge, PChargeCC::HasCharge);
