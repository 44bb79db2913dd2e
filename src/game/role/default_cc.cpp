/*
 * Keeps the latest list of special attributes, announces it and any notice of a change by events,
 * and formats single values for display.
 */
#include "game/role/default_cc.h"

MODULE(DefaultCC);

void DefaultCC::RegisterAllProtocols() {
  RegisterProtocol(RoleCmd::kSpecial, [this](const List<int>& values) {
    values_ = values;
    DispatchEvent(EventSpecialAttr);
  });
  RegisterProtocol(RoleCmd::kSpecialChanged, [this] { DispatchEvent(EventSpecialAttrChange); });
}

std::string DefaultCC::GetSpecialAttr(const Value& row) const {
  // A missing rate counts as 1 and leaves the number as it is; at 0.01 a value of 1234 reads 12.34
  // before the mask.
  const double value = values_[int(row["id"].Int())], rate = row["val_rate"].Num(1);
  return (rate == 1 ? Value(value).Str() : Format("%.2f", {value * rate})) + row["val_mask"].Str();
}
