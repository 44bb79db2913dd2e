// Items that change how the role looks for a while. One works at a time, until it ends or the player takes it back.
#pragma once
#include "feature.h"
#include "net/common_reader.h"

class IllusionItems : public BaseProtocol {
  SINGLETON(IllusionItems)
  static bool Works(const ItemPtr& item);
  void Use(const ItemPtr& item);  // asks first when another one works
  void Cancel(const ItemPtr& item);

 private:
  void RegisterAllProtocols() override;
  void OnState(MsgReader& in);

  Own<Alert> alert;
};
