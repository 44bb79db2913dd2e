// Additional attributes of the role, the rows of MAIN_SPECIAL_ATTR. The server computes them on request.
#pragma once
#include "feature.h"
#include "game/role/commands.h"

class DefaultCC : public BaseProtocol {
  SINGLETON(DefaultCC)
  static inline const Event<> EventSpecialAttr{"DefaultCC.EventSpecialAttr"};  // new values have come
  // The old values are out of date.
  static inline const Event<> EventSpecialAttrChange{"DefaultCC.EventSpecialAttrChange"};

  void SendQuerySpecAttr() { SendProto(RoleCmd::kAskSpecial); }
  void SendBuyRedPotion(int count) { SendProto(RoleCmd::kForgive, count); }
  std::string GetSpecialAttr(const Value& row) const;  // as players read it, with its unit

 private:
  void RegisterAllProtocols() override;
  List<int> values_;  // by the ids of the rows
};
