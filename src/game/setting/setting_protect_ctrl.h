// Protects the role by the player's settings: uses potions, or scrolls to flee, and buys potions. Also
// decides which loot it picks up.
#pragma once
#include "game/setting/setting_data.h"

class SettingProtectCtrl : public BaseController {
  SINGLETON(SettingProtectCtrl)
  void Init() override;
  void Update(double now, double elapsed);

  static bool CheckPickFallItemSetting(int item_id, int item_type, int level, int free_cells);

 private:
  void CheckHpMpSetting();
  bool Use(int item_id, const char* missing);  // from the bag, or shows `missing`
  void CheckDrugBuySetting(int drug);
  double check_time_ = 0, showTipTime_ = 0;
};
