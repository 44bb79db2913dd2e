#include "game/role/default_cc.h"

void DefaultCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Default;
  RegisterProtocol(71, [this](MsgReader& in) {
    const int count = in.UChar();
    for (int id = 1; id <= count; ++id) values_[id] = in.Int();
    DispatchEvent(EventSpecialAttr);
  });
  RegisterProtocol(72, [this](MsgReader&) { DispatchEvent(EventSpecialAttrChange); });
}

std::string DefaultCC::GetSpecialAttr(const Value& row) const {
  const auto found = values_.find(int(row["id"].Int()));
  const double value = found == values_.end() ? 0 : found->second, rate = row["val_rate"].Num(1);
  return (rate == 1 ? Value(value).Str() : Format("%.2f", {value * rate})) + row["val_mask"].Str();
}
