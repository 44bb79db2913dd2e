// What a role has beside life, attack and defence: the rows of MAIN_SPECIAL_ATTR. The server counts them when it is asked.
#pragma once
#include "feature.h"
#include "game/role/commands.h"

class DefaultCC : public BaseProtocol {
  SINGLETON(DefaultCC)
  static inline const Event<> EventSpecialAttr{"DefaultCC.EventSpecialAttr"};  // new values have come
  static inline const Event<> EventSpecialAttrChange{
      "DefaultCC.EventSpecialAttrChange"};  // the old ones are out of date

  void SendQuerySpecAttr() { SendProto(RoleCmd::kAskSpecial); }
  void SendBuyRedPotion(int count) { SendProto(RoleCmd::kForgive, count); }
  std::string GetSpecialAttr(const Value& row) const;  // as players read it

 private:
  void RegisterAllProtocols() override;
  List<int> values_;  // by the ids of the rows
};
