// The player's settings: receives them when the role enters the game, adds defaults for missing ones, and
// saves changes.
#pragma once
#include "game/setting/setting_data.h"

class SettingCtrl : public BaseController {
  SINGLETON(SettingCtrl)
  void Init() override;

  void ChangeSetting(SETTING_TYPE type, bool on);
  void ChangeGuaJiSetting(GUAJI_SETTING_TYPE type, bool on);
  void CloseSound();
  bool GetAutoSkillSetting(int index) const { return setting_data_->GetBit(HOT_KEY::AUTO_USE_SKILL, index); }
  void ChangeAutoSkillSetting(int index, bool on);

  void SetOneShowSkill(int place, int type, int id);
  void SetDefaultKey(int type, int id);

 private:
  void OnGameSetData(SCGameSetData& msg);
  void CheckDefaultSetting();
  void OnRole();
  void PutOnBar(int place, int type, int id);

  Own<SettingData> setting_data_;
  bool knows_role_ = false;
};
