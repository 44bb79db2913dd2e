// The player's settings. Before the server has sent them, all are off, and changes are lost.
#pragma once
#include "core/port.h"

// Display and sound, and requests of other players.
enum class SETTING_TYPE {
  CLOSE_BG_MUSIC = 1,
  CLOSE_SOUND_EFFECT = 2,
  SIMPLE_ROLE_NAME = 3,
  SHIELD_MONSTER_NAME = 4,
  SHIELD_FALL_NAME = 5,
  SHIELD_OTHERS = 6,
  SHIELD_MONSTER = 7,
  SHIELD_PET = 8,
  SHIELD_WING = 9,
  CLOSE_TITLE = 10,
  DEFAULT_DISPLAY = 11,
  SHIELD_SAME_CAMP = 12,
  LITTLE_FIREWALL = 13,
  LITTLE_SHENSHOU = 14,
  FRIEND_REQUEST = 15,  // refuses friend requests without asking; the next one: trades
  TRADE_REQUEST = 16,
  AUTO_JOIN_TEAM = 17,  // accepts all; with this and the next one off the player decides
  REFUSE_JOIN_TEAM = 18,
  SHIELD_HERO = 19,
  SHIELD_SYSTEM_BARRAGE = 20,
  SHIELD_PHANTOM = 21,
  SHIELD_SHAKE = 22,
  AUTO_RECYCLE = 23,
  DROP_LIGHT = 24,  // hides the light over loot
  SHIELD_FOOTPRINT = 25,
  WEAR_ANCIENT_DRESS = 26,
  WEAR_REAL_ANCIENT_WEAPON = 27,
  WEAR_REAL_ANCIENT_DRESS = 28,
  WEAR_KILL_DRAGON_WEAPON = 29,
  WEAR_DRAGON_WEAPON = 30,
  WEAR_DRAGON_DRESS = 31
};

// Protection, fights and loot, and which chat messages are shown.
enum class GUAJI_SETTING_TYPE {
  HP_AUTO = 1,      // drinks a potion
  MP_AUTO = 2,      // flees to a random place
  HP_AUTO_RUN = 3,  // flees to town
  SPECIFIC_DRUG_AUTO_BUY = 4,
  REMISSION_DRUG_AUTO_BUY = 5,
  AUTO_PICKUP_DRUG = 6,
  AUTO_PICKUP_COIN = 7,
  AUTO_PICKUP_STUFF = 8,
  AUTO_PICKUP_OTHER = 9,
  AUTO_PICKUP_EQUIP = 10,
  AUTO_ATTACT_BACK = 11,  // selects the attacker
  AUTO_PICKUP_YB = 12,
  AUTO_PICKUP_ZS = 13,
  IGNORE_VIP2 = 14,  // hides chat messages of strangers below that VIP level
  WORLD_C_SPEECH = 15,
  GUILD_C_SPEECH = 16,
  TEAM_C_SPEECH = 17,
  AUTO_CONNECT = 18,
  AUTO_DIG = 19,
  DIG_BY_ZS = 20  // also for diamonds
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
inline Port<Value(int place)> GetOneShowSkill{"SettingData.GetOneShowSkill"};  // {type, id}; nil: empty
// Removes it from its old place. Type 0 empties the place.
inline Port<void(int place, int type, int id)> SetOneShowSkill{"SettingCtrl.SetOneShowSkill"};
// Puts a skill or item where the profession has it by default. Id 0: all defaults of the type.
inline Port<void(int type, int id)> SetDefaultKey{"SettingCtrl.SetDefaultKey"};

// --- automatic skills; `index` is the position in the profession's list, from 1 ---
inline Port<bool(int index)> GetAutoSkillSetting{"SettingCtrl.GetAutoSkillSetting"};
inline Port<void(int index, bool on)> ChangeAutoSkillSetting{"SettingCtrl.ChangeAutoSkillSetting"};
inline Port<bool(int skill)> ShowSkillAutoSetting{
    "SettingData.ShowSkillAutoSetting"};  // the player can switch it
// Up to four skills of a combo; empty: the profession's own order.
inline Port<std::vector<int>()> GetSkillConnectOrder{"SettingData.GetSkillConnectOrder"};
inline Port<void(const std::vector<int>& skills)> SetSkillConnectOrder{"SettingData.SetSkillConnectOrder"};

// --- options ---
inline Port<bool(SETTING_TYPE type)> GetOneSysSetting{"SettingData.GetOneSysSetting"};
inline Port<void(SETTING_TYPE type, bool on)> ChangeSetting{"SettingCtrl.ChangeSetting"};
inline Port<bool(GUAJI_SETTING_TYPE type)> GetOneGuajiSetting{"SettingData.GetOneGuajiSetting"};
inline Port<void(GUAJI_SETTING_TYPE type, bool on)> ChangeGuaJiSetting{"SettingCtrl.ChangeGuaJiSetting"};
inline Port<void()> CloseSound{"SettingCtrl.CloseSound"};  // music and sounds

// Whether the role picks up the drop by itself, with so many free cells in the bag.
inline Port<bool(int item_id, int item_type, int level, int free_cells)> CheckPickFallItemSetting{
    "SettingProtectData.CheckPickFallItemSetting"};
inline Port<int()> GetDigCount{"SettingData.GetDigCount"};  // digs per corpse; 999: no limit

constexpr int DELIVERY_T[] = {1172, 1173};  // scrolls: to town, to a random place
}  // namespace SettingApi
