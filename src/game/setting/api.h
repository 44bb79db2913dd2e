// What other features ask of the player's settings. Before the server has sent them, each is off, and changes
// are lost.
#pragma once
#include "core/port.h"

// What is shown and heard.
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
  FRIEND_REQUEST,  // refused unasked, and so are trades
  TRADE_REQUEST,
  AUTO_JOIN_TEAM,  // lets everybody in; neither this nor the next: the player decides
  REFUSE_JOIN_TEAM,
  SHIELD_HERO,
  SHIELD_SYSTEM_BARRAGE,
  SHIELD_PHANTOM,
  SHIELD_SHAKE,
  AUTO_RECYCLE,
  DROP_LIGHT,  // off
  SHIELD_FOOTPRINT,
  WEAR_ANCIENT_DRESS,
  WEAR_REAL_ANCIENT_WEAPON,
  WEAR_REAL_ANCIENT_DRESS,
  WEAR_KILL_DRAGON_WEAPON,
  WEAR_DRAGON_WEAPON,
  WEAR_DRAGON_DRESS
};

// What the role does by itself, and whom the chat listens to.
enum class GUAJI_SETTING_TYPE {
  HP_AUTO = 1,  // drinks a potion
  MP_AUTO,      // flees to a random place
  HP_AUTO_RUN,  // flees to town
  SPECIFIC_DRUG_AUTO_BUY,
  REMISSION_DRUG_AUTO_BUY,
  AUTO_PICKUP_DRUG,
  AUTO_PICKUP_COIN,
  AUTO_PICKUP_STUFF,
  AUTO_PICKUP_OTHER,
  AUTO_PICKUP_EQUIP,
  AUTO_ATTACT_BACK,  // selects who has struck it
  AUTO_PICKUP_YB,
  AUTO_PICKUP_ZS,
  IGNORE_VIP2,  // players below that level
  WORLD_C_SPEECH,
  GUILD_C_SPEECH,
  TEAM_C_SPEECH,
  AUTO_CONNECT,
  AUTO_DIG,
  DIG_BY_ZS  // for diamonds too
};

namespace SettingEventType {
inline const Event<void(SETTING_TYPE type, bool on)> SYSTEM_SETTING_CHANGE{
    "SettingEventType.SYSTEM_SETTING_CHANGE"};
inline const Event<void(GUAJI_SETTING_TYPE type, bool on)> GUAJI_SETTING_CHANGE{
    "SettingEventType.GUAJI_SETTING_CHANGE"};
inline const Event<void(int skill_index, bool on)> AUTO_SKILL_CHANGE{"SettingEventType.AUTO_SKILL_CHANGE"};
inline const Event<> SKILL_BAR_CHANGE{"SettingEventType.SKILL_BAR_CHANGE"};
inline const Event<> SKILL_CONNECT_ORDER{"SettingEventType.SKILL_CONNECT_ORDER"};
inline const Event<> SKILL_CONNECT_CD{"SettingEventType.SKILL_CONNECT_CD"};
inline const Event<> MEDICINE_BAR_CHANGE{"SettingEventType.MEDICINE_BAR_CHANGE"};
}  // namespace SettingEventType

namespace SKILL_BAR_TYPE {
enum : int { ITEM = 1, SKILL };
}

namespace SettingApi {
// --- the skill bar, places 0 to 8; 0 is the large one ---
inline Port<Value(int place)> GetOneShowSkill{"SettingData.GetOneShowSkill"};  // {type, id}, or nothing
// Takes it away from where it was before. Type 0 empties the place.
inline Port<void(int place, int type, int id)> SetOneShowSkill{"SettingCtrl.SetOneShowSkill"};
// Something that is new to the role: where its profession has it, or in the first free place. Id 0: all that
// the profession has of the type.
inline Port<void(int type, int id)> SetDefaultKey{"SettingCtrl.SetDefaultKey"};

// --- what is cast without a press: by the skill's position in its profession's list, from 1 ---
inline Port<bool(int index)> GetAutoSkillSetting{"SettingCtrl.GetAutoSkillSetting"};
inline Port<void(int index, bool on)> ChangeAutoSkillSetting{"SettingCtrl.ChangeAutoSkillSetting"};
inline Port<bool(int skill)> ShowSkillAutoSetting{
    "SettingData.ShowSkillAutoSetting"};  // the player may switch it
// Up to four skills of a combo; none: as the profession has them.
inline Port<std::vector<int>()> GetSkillConnectOrder{"SettingData.GetSkillConnectOrder"};
inline Port<void(const std::vector<int>& skills)> SetSkillConnectOrder{"SettingData.SetSkillConnectOrder"};

// --- options ---
inline Port<bool(SETTING_TYPE type)> GetOneSysSetting{"SettingData.GetOneSysSetting"};
inline Port<void(SETTING_TYPE type, bool on)> ChangeSetting{"SettingCtrl.ChangeSetting"};
inline Port<bool(GUAJI_SETTING_TYPE type)> GetOneGuajiSetting{"SettingData.GetOneGuajiSetting"};
inline Port<void(GUAJI_SETTING_TYPE type, bool on)> ChangeGuaJiSetting{"SettingCtrl.ChangeGuaJiSetting"};
inline Port<void()> CloseSound{"SettingCtrl.CloseSound"};  // music and sounds

// Whether the role takes a drop unasked, with so many free cells in the bag.
inline Port<bool(int item_id, int item_type, int level, int free_cells)> CheckPickFallItemSetting{
    "SettingProtectData.CheckPickFallItemSetting"};
inline Port<int()> GetDigCount{"SettingData.GetDigCount"};  // how often it digs at a corpse; 999: no limit

constexpr int DELIVERY_T[] = {1172, 1173};  // scrolls: to town, to a random place
}  // namespace SettingApi
