/*
 * Plays one looping piece of music and short sounds through AudioAdapter, subject to the player's
 * switches and a pause counter, and for sounds also to scene loading and the frame rate. Both ask
 * NeedLoad first, which downloads a missing file and calls back on arrival. bg_music_path_ names
 * the music that is wanted, even while it is switched off, paused or still loading, so StartMusic
 * can pick it up later. Voice messages and recordings share the pause counter, and each gives its
 * Pause back when it ends.
 */
#include "ui/media/audio_manager.h"

#include "core/fps_sample_util.h"
#include "core/global_events.h"
#include "core/status.h"
#include "engine/engine.h"
#include "engine/io/audio_adapter.h"
#include "engine/io/files.h"
#include "engine/io/platform_binder.h"
#include "engine/io/user_defaults.h"
#include "engine/render/resource_mgr.h"
#include "engine/sound/sounds.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "ui/res_path.h"

MODULE(AudioManager);

namespace {

constexpr double kLowFps = 50;
constexpr size_t kMostInASecond = 3;

AudioAdapter& Audio() { return Engine::Get<AudioAdapter>(); }

// 0 means that nothing was stored, so switches are 1 and 2, and volumes are stored plus one.
bool ReadSwitch(const char* key) { return Engine::Get<UserDefaults>().getInteger(key) != 2; }
// 31 gives 30 and 1 gives a volume of 0, while 0 gives the fallback.
int ReadVolume(const char* key, int fallback) {
  int stored = Engine::Get<UserDefaults>().getInteger(key);
  return stored > 0 ? stored - 1 : fallback;
}

}  // namespace

int AudioBg::OfScene(int scene_type) {
  constexpr int kMusic[] = {1001, 1002, 1000, 1002, 1001, 1002, 1001, 1001, 1002};
  // A negative type becomes a huge size_t, so it gets Default like one beyond the table.
  return size_t(scene_type) < std::size(kMusic) ? kMusic[scene_type] : Default;
}

void AudioManager::Init() {
  Feature::Init();
  bg_music_on_off_ = ReadSwitch("bg_music_on_off");
  effect_on_off_ = ReadSwitch("effect_on_off");
  music_volume_ = ReadVolume("bg_music_per", 30);
  voice_volume_ = ReadVolume("effect__per", 60);
  Audio().SetEffectsVolume(voice_volume_ / 100.0);
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] {
    is_scene_loading_ = true;
    Audio().StopAllEffects();
  });
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] { is_scene_loading_ = false; });
  Bind(AppEventType::ENTER_FOREGROUND, [this] {  // which starts all music again
    if (IsPause()) Audio().PauseMusic();
  });
  Bind(SettingEventType::SYSTEM_SETTING_CHANGE, ON(OnSettingChange));
}

void AudioManager::Delete() {
  StopMusic();
  ClearAllEffect();
  Feature::Delete();
}

// --- music ---

void AudioManager::PlayMusic(const std::string& file) {
  if (file.empty() || file == bg_music_path_) return;
  StopMusic();
  bg_music_path_ = file;
  StartMusic();
}

void AudioManager::StopMusic() {
  // Emptying the path also keeps a download still under way from starting its music, as its
  // callback compares the two.
  if (!std::exchange(bg_music_path_, "").empty()) Audio().StopMusic(true);
}

void AudioManager::StartMusic() {
  if (!bg_music_on_off_ || bg_music_path_.empty()) return;
  auto then = [this, file = bg_music_path_](bool) {
    if (file != bg_music_path_) return;
    Audio().StopMusic(true);  // the simple one
    StartMusic();
  };
  if (NeedLoad(bg_music_path_, then)) return;
  Audio().PlayMusic(bg_music_path_, true);
  // Music begun during a pause is held at once, until Resume lets it go on.
  if (IsPause()) Audio().PauseMusic();
  Audio().SetMusicVolume(music_volume_ / 100.0);
}

// Downloads a missing file. `then` is called when it has arrived or failed. True: there is nothing to play
// until then.
bool AudioManager::NeedLoad(const std::string& file, std::function<void(bool)> then) {
  const bool is_silent = !Sounds::Has(file);
  // A second request for a file on its way doesn't download it again, and its `then` is dropped.
  if (loadingList_.contains(file)) return is_silent;
  if (Engine::Get<FileUtils>().isFileExist(file)) return false;
  loadingList_.insert(file);
  auto done = [=, this](const std::string& path, bool ok) {
    // The name stays in loadingList_, which keeps a failed file from being asked for again.
    if (!ok && !is_silent) return;  // the simple one goes on
    loadingList_.erase(path);
    Audio().UnloadEffect(path);
    then(ok);
  };
  Engine::Get<ResourceMgr>().asyncLoadTexture(file, Tie(done));
  return is_silent;
}

// --- sounds ---

void AudioManager::PlayEffect(const std::string& file, double interval, bool force) {
  bool silent =
      !effect_on_off_ || is_scene_loading_ || IsPause() || FpsSampleUtil::Instance->GetFps() < kLowFps;
  if (file.empty() || (silent && !force)) return;
  auto then = [this, file](bool ok) {
    // A file with a simple sound was already heard through that one, so only the silent ones play
    // on arrival.
    if (ok && !Sounds::Has(file)) PlayEffect(file);
  };
  if (NeedLoad(file, then)) return;

  const double now = Status::NowTime;
  Effect& effect = effect_list_[file];
  // With 0.6 s and a last start at 10.0, a call at 10.5 is dropped and one at 10.7 passes. Forced
  // sounds are held to this too.
  if (effect.play_time + interval > now) return;
  // The queue holds the last three starts of all sounds. After 10.0, 10.2 and 10.4, a sound at
  // 10.9 is dropped, and one at 11.1 takes the place of 10.0.
  if (effect_playtime_list_.size() == kMostInASecond) {
    if (now - effect_playtime_list_.front() < 1) return;
    effect_playtime_list_.pop_front();
  }
  effect_playtime_list_.push_back(now);
  effect = {Audio().PlayEffect(file, false), now};
}

void AudioManager::PlayEffectById(int effect, double interval, bool force) {
  if (effect > 0) PlayEffect(ResPath::GetAudioEffectResPath(effect), interval, force);
}

void AudioManager::StopEffect(const std::string& file) {
  if (auto effect = effect_list_.find(file); effect != effect_list_.end())
    Audio().StopEffect(effect->second.handle);
}

void AudioManager::ClearAllEffect() {
  for (auto& [file, effect] : effect_list_) Audio().UnloadEffect(file);
  effect_list_.clear();
}

// --- the player's choice ---

void AudioManager::SetBgMusicOnOff(bool on) {
  if (std::exchange(bg_music_on_off_, on) == on) return;
  SetDefault();
  if (on)
    StartMusic();
  else
    Audio().StopMusic(false);
}

void AudioManager::SetEffectOnOff(bool on) {
  if (std::exchange(effect_on_off_, on) == on) return;
  SetDefault();
  if (!on) Audio().StopAllEffects();
}

void AudioManager::SetMusicVolume(double volume) {
  int percent = int(std::lround(volume * 100));
  // Compared in whole percent: 0.302 after 0.3 changes nothing and writes nothing.
  if (std::exchange(music_volume_, percent) == percent) return;
  SetDefault();
  Audio().SetMusicVolume(volume);
}

void AudioManager::SetEffectsVolume(double volume) {
  int percent = int(std::lround(volume * 100));
  if (std::exchange(voice_volume_, percent) == percent) return;
  SetDefault();
  Audio().SetEffectsVolume(volume);
}

// The counterpart of ReadSwitch and ReadVolume, so the two sides must change together: off is
// stored as 2, and 30 percent as 31.
void AudioManager::SetDefault() {
  auto& defaults = Engine::Get<UserDefaults>();
  defaults.setInteger("bg_music_on_off", bg_music_on_off_ ? 1 : 2);
  defaults.setInteger("effect_on_off", effect_on_off_ ? 1 : 2);
  defaults.setInteger("bg_music_per", music_volume_ + 1);
  defaults.setInteger("effect__per", voice_volume_ + 1);
}

void AudioManager::OnSettingChange(SETTING_TYPE type, bool value) {
  if (type == SETTING_TYPE::CLOSE_BG_MUSIC) SetBgMusicOnOff(!value);
  if (type == SETTING_TYPE::CLOSE_SOUND_EFFECT) SetEffectOnOff(!value);
}

// --- silence ---

void AudioManager::Pause() {
  ++pause_count_;
  if (bg_music_on_off_) Audio().PauseMusic();
  Audio().StopAllEffects();
}

void AudioManager::Resume(bool all) {
  // After two pauses the first Resume leaves 1 and the silence, and the second reaches 0. It never
  // goes below 0, so a surplus Resume can't cancel a later Pause.
  pause_count_ = all ? 0 : std::max(0, pause_count_ - 1);
  if (bg_music_on_off_ && !IsPause()) Audio().ResumeMusic();
}

// --- voice messages ---

void AudioManager::PlayChatRecord(const std::string& file, double seconds, Fn<void()> done) {
  constexpr double kLongest = 10;  // recordings end after 8 s, but a changed client can send any file
  // Ends a message that is still playing, with its Resume and `done`, before the new Pause.
  StopChatRecord();
  Pause();
  // Goes straight to the adapter, since PlayEffect of this class is silent during a pause. A file
  // of more than 10 s isn't played, but the timer still runs and calls `done`.
  if (Audio().GetSeconds(file) <= kLongest) Audio().PlayEffect(file, false);
  auto end = [=, this] {
    // Cleared and resumed before `done`, so that `done` can start the next message.
    chat_record_time_quest_ = 0;
    Resume();
    Audio().UnloadEffect(file);
    done();
  };
  chat_record_time_quest_ = AddDelayTimer(end, std::min(seconds, kLongest));
}

void AudioManager::StopChatRecord() { EndQuest(chat_record_time_quest_); }

bool AudioManager::StartMediaRecord() {
  // A refusal returns before Pause, so only a recording that has started needs the Resume in
  // StopMediaRecord.
  if (is_recording_ || Engine::Get<PlatformBinder>().JsonCall("call_start_media_record") == "false")
    return false;
  is_recording_ = true;
  Pause();
  return true;
}

std::string AudioManager::StopMediaRecord() {
  if (!std::exchange(is_recording_, false)) return "";
  Resume();
  return Engine::Get<PlatformBinder>().JsonCall("call_stop_media_record");
}
