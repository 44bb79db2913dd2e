// Music and sounds, subject to the player's settings and the frame rate. Missing files are downloaded first.
// Until then a simple sound replaces most of them, and others are silent.
//
//   AudioManager::Instance->PlayMusic(ResPath::GetAudioBgResPath(AudioBg::LoginView));
//   AudioManager::Instance->PlayEffectById(AudioEffect::Recycle);
#pragma once
#include <deque>
#include <set>

#include "game/setting/api.h"
#include "ui/feature.h"

namespace AudioBg {
constexpr int Default = 0;  // the current music goes on
constexpr int LoginView = 1002, OpeningAnimation = 1006;
int OfScene(int scene_type);
}  // namespace AudioBg

namespace AudioEffect {
// clang-format off
enum : int {
  ClickBtn = 1, DrinkHP = 2, PickCoin = 3, UpLevel = 4, BeHitMale = 5, BeHitFemale = 6, DeadMale = 7,
  DeadFemale = 8, Move = 9, Run = 10, AtkWuqi = 11, Atk = 12, NPCBtn = 21, Transmit = 22, ShopOpen = 27,
  ShopClose = 28, Man_PetOpenWin = 28, PutOnWuqi = 61, WearEquip = 62, OpenTip = 63, QiangHua = 100,
  SkillLevel = 101, Recycle = 102, Man_WelcomeWin = 105, Man_PrivilegeQuestWin = 106,
};
// clang-format on
}  // namespace AudioEffect

namespace AudioInterval {  // seconds from one start of a sound to its next
constexpr double Attack = 0, Common = 0.6, FindTarget = 3, MonsterBeHit = 2, RoleBeHit = 2;
}  // namespace AudioInterval

enum class RecordState { Free, Recording, Uploading };  // of a voice message

class AudioManager : public Feature {
  SINGLETON(AudioManager)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;
  void Delete() override;

  void PlayMusic(const std::string& file);  // in a loop
  void StopMusic();

  // If there are too many sounds at once, some are dropped. Forced ones also play when sounds are off, while
  // a scene loads and at low frame rates.
  void PlayEffect(const std::string& file, double interval = AudioInterval::Common, bool force = false);
  void PlayEffectById(int effect, double interval = AudioInterval::Common, bool force = false);  // 0: none
  void PlayOpenCloseUiEffect() { PlayEffectById(AudioEffect::ClickBtn); }
  void StopEffect(const std::string& file);
  void ClearAllEffect();  // frees their memory

  // --- the player's choice, kept for the next start; volumes are 0 to 1 ---
  void SetBgMusicOnOff(bool on);
  void SetEffectOnOff(bool on);
  bool GetBgMusicOnOff() const { return bg_music_on_off_; }
  bool GetEffectOnOff() const { return effect_on_off_; }
  void SetMusicVolume(double volume);
  void SetEffectsVolume(double volume);

  // --- silence; each Pause needs its Resume ---
  void Pause();
  void Resume(bool all = false);
  bool IsPause() const { return pause_count_ > 0; }

  // --- voice messages; everything else pauses meanwhile ---
  void PlayChatRecord(const std::string& file, double seconds, Fn<void()> done = {});
  void StopChatRecord();          // calls `done`, too
  bool StartMediaRecord();        // false: the device refuses
  std::string StopMediaRecord();  // the file; "" when there is none

 private:
  void SetDefault();
  void OnSettingChange(SETTING_TYPE type, bool value);
  void StartMusic();
  bool NeedLoad(const std::string& file, std::function<void(bool ok)> then);

  struct Effect {
    int handle = 0;
    double play_time = 0;
  };
  std::string bg_music_path_;
  bool bg_music_on_off_ = true, effect_on_off_ = true;
  int music_volume_ = 0, voice_volume_ = 0;  // percent
  std::unordered_map<std::string, Effect> effect_list_;
  std::deque<double> effect_playtime_list_;  // of the last sounds, to limit their number
  std::set<std::string> loadingList_;        // also failed ones, if a simple sound replaces them
  bool is_scene_loading_ = false, is_recording_ = false;
  int chat_record_time_quest_ = 0;
  int pause_count_ = 0;
};
