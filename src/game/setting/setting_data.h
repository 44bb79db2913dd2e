// The player's settings, as the server stores them: 18 numbers, most of which hold several settings. Changes
// are sent at once; before the server has sent the numbers, changes are lost.
#pragma once
#include <array>

#include "feature.h"
#include "game/setting/api.h"
#include "net/messages/system_26.h"

enum class HOT_KEY {
  SKILL_BAR_1 = 0,
  SKILL_BAR_8 = 7,
  AUTO_USE_SKILL = 8,        // a bit for each skill of the profession
  SYS_SETTING = 9,           // a bit for each SETTING_TYPE
  GUAJI_SETTING = 10,        // a bit for each GUAJI_SETTING_TYPE
  SUPPLY = 11,               // bytes, see Supply
  SOUND = 12,                // bytes, see Sound
  SELECT_OPTION = 13,        // bytes, see SelectOption
  GUAJI_SKILL = 14,          // bytes: for one target, for groups
  SKILL_CONNECT_ORDER = 15,  // bytes: the skills of the combo
  APPEAR_SAVE = 16,
  SKILL_BAR_0 = 17
};

class SettingData : public BaseData {
  SINGLETON(SettingData)
  static constexpr int OPTION_COUNT = int(SETTING_TYPE::WEAR_DRAGON_DRESS);
  static constexpr int GJ_OPTION_COUNT = int(GUAJI_SETTING_TYPE::DIG_BY_ZS);

  void SetSettingData(std::map<int, GameOptions::Option> options);
  bool IsTongbuServerData() const { return is_tongbu_server_data_; }
  bool IsStored(HOT_KEY slot) const { return user_default_.contains(int(slot)); }
  int GetDataByIndex(HOT_KEY slot) const;
  void SetDataByIndex(HOT_KEY slot, int value);
  bool GetBit(HOT_KEY slot, int n) const { return HasBit(uint32_t(GetDataByIndex(slot)), n); }
  void SetBit(HOT_KEY slot, int n, bool on);

  // --- four bytes in one number, the last one is the lowest ---
  using Bytes = std::array<int, 4>;
  enum Supply { RunPercent = 1, HpPercent, MpPercent };  // % of HP: town scroll, potion, random scroll
  enum Sound { MusicPercent = 2, VoicePercent };
  enum SelectOption { HpSelect, DigSelect, RunSelect, PickEqSelect };  // chosen places in the lists, from 1
  Bytes GetBytes(HOT_KEY slot) const;
  void SetBytes(HOT_KEY slot, const Bytes& bytes);
  static constexpr int DRUG_T[] = {681, 682};
  static constexpr int PICK_EQLV[] = {1, 5, 10, 15, 20, 25, 30};  // the lowest grade of equipment
  static constexpr int DIG_COUNT[] = {5, 10, 20, 30, 0};          // 0: no limit
  int GetDrug() const;                                            // the item that heals
  int GetPickLevel() const;                                       // 0: any
  int GetDigCount() const;

  // --- the skill bar ---
  static constexpr int kPlaces = 9, kEntryType = 1000000;  // an entry is type * kEntryType + id
  static HOT_KEY BarSlot(int place) { return place ? HOT_KEY(place - 1) : HOT_KEY::SKILL_BAR_0; }
  Value GetOneShowSkill(int place) const;
  static bool ShowSkillAutoSetting(int skill);
  std::vector<int> GetSkillConnectOrder() const;
  void SetSkillConnectOrder(const std::vector<int>& skills);

  bool GetOneSysSetting(SETTING_TYPE type) const { return GetBit(HOT_KEY::SYS_SETTING, int(type)); }
  bool GetOneGuajiSetting(GUAJI_SETTING_TYPE type) const { return GetBit(HOT_KEY::GUAJI_SETTING, int(type)); }

 private:
  std::map<int, GameOptions::Option> user_default_;
  bool is_tongbu_server_data_ = false;
};
