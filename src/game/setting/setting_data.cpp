/*
 * Keeps the numbers in a map by slot and translates them to bits, bytes and bar entries. The
 * setters for single settings read the old number where they need it, change their part and end in
 * SetDataByIndex, which is the one place that sends.
 */
#include "game/setting/setting_data.h"

// The entry of a list that a byte chooses, counted from 1.
template <size_t N>
static int Chosen(const int (&list)[N], int place, int otherwise) {
  // Place 0, where nothing was chosen yet, gives `otherwise`, and so does a place past the end of
  // the list.
  return place >= 1 && place <= int(N) ? list[place - 1] : otherwise;
}

void SettingData::SetSettingData(std::map<int, GameOptions::Option> options) {
  user_default_ = std::move(options);
  is_tongbu_server_data_ = true;
}

int SettingData::GetDataByIndex(HOT_KEY slot) const {
  // Looks up without inserting, as a new entry would make IsStored true for a slot that the server
  // never sent.
  const auto found = user_default_.find(int(slot));
  return found == user_default_.end() ? 0 : int(found->second.value);
}

void SettingData::SetDataByIndex(HOT_KEY slot, int value) {
  if (!is_tongbu_server_data_) return;
  user_default_[int(slot)].value = value;
  CSGameOptionsSaveReq request;
  // The whole map goes out, because the receiver replaces its own with it.
  request.save_list = user_default_;
  request.EncodeAndSend();
}

void SettingData::SetBit(HOT_KEY slot, int n, bool on) {
  SetDataByIndex(slot, int(bit::_setBitValue(uint32_t(GetDataByIndex(slot)), n, on)));
}

SettingData::Bytes SettingData::GetBytes(HOT_KEY slot) const {
  // Unsigned, so that a highest byte above 127 doesn't drag the sign into the shifts.
  const uint32_t value = uint32_t(GetDataByIndex(slot));
  return {int(value >> 24), int(value >> 16 & 255), int(value >> 8 & 255), int(value & 255)};
}

void SettingData::SetBytes(HOT_KEY slot, const Bytes& bytes) {
  uint32_t value = 0;
  // The mask keeps a value above 255 from spilling into the neighbouring byte.
  for (int byte : bytes) value = value << 8 | uint32_t(byte & 255);
  SetDataByIndex(slot, int(value));
}

int SettingData::GetDrug() const {
  return Chosen(DRUG_T, GetBytes(HOT_KEY::SELECT_OPTION)[HpSelect], DRUG_T[0]);
}

int SettingData::GetPickLevel() const {
  return Chosen(PICK_EQLV, GetBytes(HOT_KEY::SELECT_OPTION)[PickEqSelect], 0);
}

int SettingData::GetDigCount() const {
  // An unset byte counts as place 1, so 5 times. Place 5 finds the 0 in the list, which is
  // returned as 999.
  const int count = Chosen(DIG_COUNT, std::max(1, GetBytes(HOT_KEY::SELECT_OPTION)[DigSelect]), 1);
  return count ? count : 999;
}

// --- the skill bar ---

Value SettingData::GetOneShowSkill(int place) const {
  const int entry = GetDataByIndex(BarSlot(place));
  return entry ? Value{{"type", entry / kEntryType}, {"id", entry % kEntryType}} : Value();
}

bool SettingData::ShowSkillAutoSetting(int skill) {
  constexpr int SkillOption[] = {3, 4, 10, 7, 15, 12};
  return std::ranges::find(SkillOption, skill) != std::end(SkillOption);
}

std::vector<int> SettingData::GetSkillConnectOrder() const {
  std::vector<int> skills;
  // A zero byte is an unused place.
  for (int skill : GetBytes(HOT_KEY::SKILL_CONNECT_ORDER))
    if (skill) skills.push_back(skill);
  return skills;
}

void SettingData::SetSkillConnectOrder(const std::vector<int>& skills) {
  Bytes bytes{};
  // Takes at most four skills; fewer leave zeros at the end.
  std::copy_n(skills.begin(), std::min(skills.size(), bytes.size()), bytes.begin());
  SetBytes(HOT_KEY::SKILL_CONNECT_ORDER, bytes);
}

PROVIDE(SettingApi::GetOneShowSkill, SettingData::GetOneShowSkill);
PROVIDE(SettingApi::ShowSkillAutoSetting, SettingData::ShowSkillAutoSetting);
PROVIDE(SettingApi::GetSkillConnectOrder, SettingData::GetSkillConnectOrder);
PROVIDE(SettingApi::SetSkillConnectOrder, SettingData::SetSkillConnectOrder);
PROVIDE(SettingApi::GetOneSysSetting, SettingData::GetOneSysSetting);
PROVIDE(SettingApi::GetOneGuajiSetting, SettingData::GetOneGuajiSetting);
PROVIDE(SettingApi::GetDigCount, SettingData::GetDigCount);
