// What other features ask of the player's settings.
#pragma once
#include "core/port.h"

// The first value of SYSTEM_SETTING_CHANGE.
enum class SETTING_TYPE {
  CLOSE_BG_MUSIC = 1,
  CLOSE_SOUND_EFFECT,
  SIMPLE_ROLE_NAME,
  SHIELD_MONSTER_NAME,
  SHIELD_FALL_NAME,
  SHIELD_OTHERS,
  SHIELD_MONSTER,
  SHIELD_PET,
  SHIELD_WING,
  CLOSE_TITLE,
  DEFAULT_DISPLAY,
  SHIELD_SAME_CAMP,
  LITTLE_FIREWALL,
  LITTLE_SHENSHOU,
  SHIELD_HERO = 19,
  SHIELD_PHANTOM = 21,
  DROP_LIGHT = 24,
  SHIELD_FOOTPRINT
};

namespace SKILL_BAR_TYPE {
enum : int { ITEM = 1, SKILL };
}

namespace SettingApi {
inline Port<Value(int place)> GetOneShowSkill{"SettingData.GetOneShowSkill"};  // {type, id} at 0 to 8 of the bar
inline Port<bool(SETTING_TYPE type)> GetOneSysSetting{"SettingData.GetOneSysSetting"};
inline Port<void()> CloseSound{"SettingCtrl.CloseSound"};  // music and sounds
}  // namespace SettingApi
