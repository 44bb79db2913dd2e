// Items that change how the role looks for a while. One works at a time, until it ends or the player takes it back.
#pragma once
#include "feature.h"
#include "game/tip/commands.h"

class IllusionItems : public BaseProtocol {
  SINGLETON(IllusionItems)
  static bool Works(const ItemPtr& item);
  void Use(const ItemPtr& item);  // asks first when another one works
  void Cancel(const ItemPtr& item);

 private:
  void RegisterAllProtocols() override;
  void OnState(const Series& series, int64_t ends, int works);

  Own<Alert> alert_;
};
