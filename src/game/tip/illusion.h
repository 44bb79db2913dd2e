// Items that change how the role looks for a while. Only one is active at a time, until its time is over or the player cancels it.
#pragma once
#include "feature.h"
#include "game/tip/commands.h"

class IllusionItems : public BaseProtocol {
  SINGLETON(IllusionItems)
  static bool Works(const ItemPtr& item);
  void Use(const ItemPtr& item);  // asks first if another one is active
  void Cancel(const ItemPtr& item);

 private:
  void RegisterAllProtocols() override;
  void OnState(const Series& series, int64_t ends, int works);

  Own<Alert> alert_;
};
