// What a role has beside life, attack and defence: the rows of MAIN_SPECIAL_ATTR. The server counts them when it is asked.
#pragma once
#include "feature.h"

class DefaultCC : public BaseProtocol {
  SINGLETON(DefaultCC)
  static inline const Event<> EventSpecialAttr{"DefaultCC.EventSpecialAttr"};  // new values have come
  static inline const Event<> EventSpecialAttrChange{
      "DefaultCC.EventSpecialAttrChange"};  // the old ones are out of date

  void SendQuerySpecAttr() { SendBaseProto(71); }
  void SendBuyRedPotion(int count) { SendProto(73, Int(count)); }
  std::string GetSpecialAttr(const Value& row) const;  // as players read it

 private:
  void RegisterAllProtocols() override;
  std::map<int, double> values_;  // by the ids of the rows
};
