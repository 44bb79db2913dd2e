// Looks after the role while the player looks elsewhere: it drinks potions, flees when that isn't enough, and
// picks up only what the player wants.
#pragma once
#include "game/setting/setting_data.h"

class SettingProtectCtrl : public BaseController {
  SINGLETON(SettingProtectCtrl)
  void Init() override;
  void Update(double now, double elapsed);

  static bool CheckPickFallItemSetting(int item_id, int item_type, int level, int free_cells);

 private:
  void CheckHpMpSetting();
  bool Use(int item_id, const char* missing);  // one of the bag; says what is missing
  void CheckDrugBuySetting(int drug);
  double check_time_ = 0, showTipTime_ = 0;
  int purchases_ = 0;  // since the last one that brought something
};
