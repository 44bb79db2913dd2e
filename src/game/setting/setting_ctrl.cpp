/*
 * Brings the server's numbers into SettingData, fills the gaps and tells listeners the result.
 * OnGameSetData stores the numbers, adds defaults, sets the volumes, fires the change events and
 * then tries OnRole, which is also bound to the arrival of the role. Later changes go the other
 * way: a setter writes its slot, which sends the numbers, and then fires an event, so that a
 * listener reading the slot finds the new value.
 */
#include "game/setting/setting_ctrl.h"

#include "game/misc/api.h"
#include "game/setting/api.h"
#include "game/setting/skill_bar.h"
#include "ui/media/audio_manager.h"

MODULE(SettingCtrl);

using namespace SkillApi;

void SettingCtrl::Init() {
  BaseController::Init();
  setting_data_ = New<SettingData>();
  RegisterProtocol(ON(OnGameSetData));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnRole));
}

void SettingCtrl::OnGameSetData(SCGameSetData& msg) {
  if (setting_data_->IsTongbuServerData()) return;  // the client has newer ones
  // Has to come before the defaults: it fills the map that IsStored looks in, and sets the flag
  // without which writes are dropped.
  setting_data_->SetSettingData(msg.save_list);
  CheckDefaultSetting();
  // Read after the defaults, so an absent slot gives 20 and 80, which are volumes of 0.2 and 0.8.
  const auto sound = setting_data_->GetBytes(HOT_KEY::SOUND);
  AudioManager::Instance->SetMusicVolume(sound[SettingData::MusicPercent] / 100.0);
  AudioManager::Instance->SetEffectsVolume(sound[SettingData::VoicePercent] / 100.0);

  Fire(SettingEventType::SKILL_BAR_CHANGE);
  // Bits count from 1. Options that are off are fired as well, so listeners needn't assume a
  // starting state.
  for (int bit = 1; bit <= SettingData::OPTION_COUNT; ++bit)
    Fire(SettingEventType::SYSTEM_SETTING_CHANGE, SETTING_TYPE(bit),
         setting_data_->GetBit(HOT_KEY::SYS_SETTING, bit));
  for (int bit = 1; bit <= SettingData::GJ_OPTION_COUNT; ++bit)
    Fire(SettingEventType::GUAJI_SETTING_CHANGE, GUAJI_SETTING_TYPE(bit),
         setting_data_->GetBit(HOT_KEY::GUAJI_SETTING, bit));
  OnRole();
}

void SettingCtrl::CheckDefaultSetting() {
  using enum GUAJI_SETTING_TYPE;
  uint32_t options = 0;
  for (auto on : {HP_AUTO, SPECIFIC_DRUG_AUTO_BUY, AUTO_PICKUP_DRUG, AUTO_PICKUP_COIN, AUTO_PICKUP_STUFF,
                  AUTO_PICKUP_OTHER, AUTO_PICKUP_EQUIP, AUTO_PICKUP_YB, AUTO_PICKUP_ZS})
    options = bit::_setBitValue(options, int(on), true);
  // Asks whether the slot exists, not whether it is 0: a player who turned everything off has
  // stored a 0, which must stay.
  if (!setting_data_->IsStored(HOT_KEY::GUAJI_SETTING))
    setting_data_->SetDataByIndex(HOT_KEY::GUAJI_SETTING, int(options));

  // Highest byte first: {0, 80, 60, 80} is stored as 80 << 16 | 60 << 8 | 80.
  const std::pair<HOT_KEY, SettingData::Bytes> defaults[] = {{HOT_KEY::SUPPLY, {0, 80, 60, 80}},
                                                             {HOT_KEY::SOUND, {0, 0, 20, 80}},
                                                             {HOT_KEY::SELECT_OPTION, {1, 0, 0, 1}},
                                                             {HOT_KEY::GUAJI_SKILL, {}}};
  for (const auto& [slot, bytes] : defaults)
    if (!setting_data_->IsStored(slot)) setting_data_->SetBytes(slot, bytes);
}

// Runs once, as soon as both the settings and the role have arrived, in any order.
void SettingCtrl::OnRole() {
  const int level = RoleData::Instance->GetRoleLevel(), prof = RoleData::Instance->GetRoleBaseProf();
  // The flag is set last, so a call that comes too early doesn't use up the single run.
  if (!setting_data_->IsTongbuServerData() || !level || std::exchange(knows_role_, true)) return;
  if (level == 1) {
    SetDefaultKey(SKILL_BAR_TYPE::ITEM, 0);
    Misc2::ResetShowMedicine();
    if (prof == GameEnum::ROLE_PROF_2) SetDefaultKey(SKILL_BAR_TYPE::SKILL, SKILL_LEIDIAN);
    if (prof == GameEnum::ROLE_PROF_3) SetDefaultKey(SKILL_BAR_TYPE::SKILL, SKILL_HUOFU);
  }
  const int pierce = GetSkillClientIndex(SKILL_CISHA);
  if (prof == GameEnum::ROLE_PROF_1 && pierce && GetAutoSkillSetting(pierce))
    ChangeAutoSkillSetting(pierce, false);

  // Replaces the combo order of another profession.
  const std::vector<int> skills = GetConnectSkillSub();
  // One foreign skill replaces the whole order: with 48 and 51 allowed, a stored 49 becomes 48,
  // 51. An empty order stays empty.
  for (int skill : setting_data_->GetSkillConnectOrder())
    if (std::ranges::find(skills, skill) == skills.end()) return setting_data_->SetSkillConnectOrder(skills);
}

// --- options ---

void SettingCtrl::ChangeSetting(SETTING_TYPE type, bool on) {
  setting_data_->SetBit(HOT_KEY::SYS_SETTING, int(type), on);
  Fire(SettingEventType::SYSTEM_SETTING_CHANGE, type, on);
}

void SettingCtrl::ChangeGuaJiSetting(GUAJI_SETTING_TYPE type, bool on) {
  setting_data_->SetBit(HOT_KEY::GUAJI_SETTING, int(type), on);
  Fire(SettingEventType::GUAJI_SETTING_CHANGE, type, on);
}

void SettingCtrl::CloseSound() {
  ChangeSetting(SETTING_TYPE::CLOSE_BG_MUSIC, true);
  ChangeSetting(SETTING_TYPE::CLOSE_SOUND_EFFECT, true);
}

void SettingCtrl::ChangeAutoSkillSetting(int index, bool on) {
  setting_data_->SetBit(HOT_KEY::AUTO_USE_SKILL, index, on);
  Fire(SettingEventType::AUTO_SKILL_CHANGE, index, on);
}

// --- the skill bar ---

void SettingCtrl::PutOnBar(int place, int type, int id) {
  // Fires no event, so that a caller can change several places and fire once. Skill 8 is stored as
  // 2000008, an empty place as 0.
  setting_data_->SetDataByIndex(SettingData::BarSlot(place), type ? type * SettingData::kEntryType + id : 0);
}

void SettingCtrl::SetOneShowSkill(int place, int type, int id) {
  // Clears the entry's old place among 1 to 8. An entry put on the large button, place 0,
  // therefore leaves its small one, but not the other way round. Type 0 empties a place and has no
  // double to look for.
  for (int other = 1; type && other < SettingData::kPlaces; ++other) {  // the large button keeps its own
    const Value entry = setting_data_->GetOneShowSkill(other);
    if (other != place && entry["type"].Int() == type && entry["id"].Int() == id) PutOnBar(other, 0, 0);
  }
  PutOnBar(place, type, id);
  Fire(SettingEventType::SKILL_BAR_CHANGE);
}

void SettingCtrl::SetDefaultKey(int type, int id) {
  const int prof = RoleData::Instance->GetRoleBaseProf();
  // Also stops calls made before the role is known, whose profession 0 would index before the
  // table.
  if (prof < 1 || prof > int(std::size(DefalutSkillBarSet))) return;
  std::vector<int> ids(std::begin(DefalutSkillBarSet[prof - 1]), std::end(DefalutSkillBarSet[prof - 1]));
  int place = 1;
  if (type == SKILL_BAR_TYPE::ITEM) {
    place = int(ids.size()) + 1;
    const Value items = Cfg("CLIENT_GAME_GLOBAL_CFG")["skill_bar_item"];
    ids = {int(items[1].Int()), int(items[2].Int())};
  }
  for (int wanted : ids) {
    // Id 0 puts the whole list on the bar. Another id goes to its own default place, replacing
    // what is there, and an id outside the list changes nothing.
    if (!id || wanted == id) SetOneShowSkill(place, type, wanted);
    ++place;
  }
}

PROVIDE(SettingApi::ChangeSetting, SettingCtrl::ChangeSetting);
PROVIDE(SettingApi::ChangeGuaJiSetting, SettingCtrl::ChangeGuaJiSetting);
PROVIDE(SettingApi::CloseSound, SettingCtrl::CloseSound);
PROVIDE(SettingApi::GetAutoSkillSetting, SettingCtrl::GetAutoSkillSetting);
PROVIDE(SettingApi::ChangeAutoSkillSetting, SettingCtrl::ChangeAutoSkillSetting);
PROVIDE(SettingApi::SetOneShowSkill, SettingCtrl::SetOneShowSkill);
PROVIDE(SettingApi::SetDefaultKey, SettingCtrl::SetDefaultKey);
