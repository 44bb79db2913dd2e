/*
 * Plays one piece of music and up to 32 effects at a time through SDL_mixer. Music comes from a
 * file or, if that can't be loaded, from the worker, whose tune is dropped when `music_file_` has
 * changed meanwhile. Effects are loaded or synthesized at once, on the calling thread, and kept by
 * name. Each start of an effect gets a new handle, stored for its channel.
 */
#include "engine/io/audio_adapter.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/sound/sounds.h"

namespace {

int MixVolume(double volume) { return int(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME); }

// Doesn't copy, so `wav` must outlive the reader. Music is read while it plays, hence `tune_`; an
// effect is decoded whole by Mix_LoadWAV_RW, so a local string is enough.
SDL_RWops* Open(const std::string& wav) { return SDL_RWFromConstMem(wav.data(), int(wav.size())); }

// Null for a missing file, and for one that can't be played, which is logged.
template <class T>
T* Load(const std::string& file, T* (*load)(const char*)) {
  std::string path = Engine::Get<FileUtils>().getFullPath(file);
  T* loaded = path.empty() ? nullptr : load(path.c_str());
  if (!loaded && !path.empty()) LogWarning("can't play " + path + ": " + Mix_GetError());
  return loaded;
}

}  // namespace

AudioAdapter::AudioAdapter() : music_(nullptr, Mix_FreeMusic) {
  if (!Engine::Instance->GetOptions().sound) return;
  open_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
          Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, 2, 2048) == 0;
  if (open_)
    Mix_AllocateChannels(int(playing_.size()));
  else
    LogLine(std::string("no sound: ") + SDL_GetError());
}

AudioAdapter::~AudioAdapter() {
  if (!open_) return;
  // Members are destroyed only after this body, when the mixer is closed already, so what it
  // loaded is freed here.
  music_ = nullptr;
  effects_.clear();
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioAdapter::PlayMusic(const std::string& file, bool loop) {
  if (!open_) return;
  if (!music_ || file != music_file_) music_.reset(Load(file, Mix_LoadMUS));
  music_file_ = file;
  music_paused_ = false;
  if (music_)
    StartMusic(loop);
  else if (Sounds::Has(file))
    Compose(file, loop);
}

void AudioAdapter::StartMusic(bool loop) {
  Mix_PlayMusic(music_.get(), loop ? -1 : 1);
  // PauseMusic may have been called while the tune was still being synthesized.
  if (music_paused_) Mix_PauseMusic();
}

void AudioAdapter::Compose(const std::string& file, bool loop) {
  auto made = std::make_shared<std::string>();
  worker_.Do([=] { *made = Sounds::Make(file); },
             [=, this] {
               if (music_ || file != music_file_) return;  // other music was started, or it was stopped
               tune_ = std::move(*made);
               music_.reset(Mix_LoadMUSType_RW(Open(tune_), MUS_WAV, 1));
               if (music_) StartMusic(loop);
             });
}

void AudioAdapter::StopMusic(bool release) {
  if (!open_) return;
  Mix_HaltMusic();
  // Loaded music keeps its name for the next start. Without `music_` a tune may still be in the
  // making, and the empty name makes Compose drop it.
  if (release || !music_) music_file_ = "";
  if (release) music_ = nullptr;
}

void AudioAdapter::PauseMusic() {
  music_paused_ = true;
  if (open_) Mix_PauseMusic();
}

void AudioAdapter::ResumeMusic() {
  music_paused_ = false;
  if (open_) Mix_ResumeMusic();
}

void AudioAdapter::SetMusicVolume(double volume) {
  if (open_) Mix_VolumeMusic(MixVolume(volume));
}

int AudioAdapter::PlayEffect(const std::string& file, bool loop) {
  if (!open_) return 0;
  auto effect = effects_.find(file);
  if (effect == effects_.end()) {
    const std::string made = Engine::Get<FileUtils>().isFileExist(file) ? "" : Sounds::Make(file);
    Mix_Chunk* loaded = made.empty() ? Load(file, Mix_LoadWAV) : Mix_LoadWAV_RW(Open(made), 1);
    if (!loaded) return 0;
    effect = effects_.emplace(file, Loaded<Mix_Chunk>(loaded, Mix_FreeChunk)).first;
  }
  int channel = Mix_PlayChannel(-1, effect->second.get(), loop ? -1 : 0);
  // Handles count up from 1, which leaves 0 for "nothing plays". A reused channel forgets its old
  // handle, so that can't stop the new sound.
  return channel < 0 ? 0 : playing_[size_t(channel)] = ++last_handle_;
}

double AudioAdapter::GetSeconds(const std::string& file) {
  SDL_AudioSpec sound;
  Uint8* samples;
  Uint32 size;
  if (!SDL_LoadWAV(Engine::Get<FileUtils>().getFullPath(file).c_str(), &sound, &samples, &size))
    return std::numeric_limits<double>::infinity();
  SDL_FreeWAV(samples);
  // Bytes by bytes per second: 16-bit stereo at 44100 Hz takes 176400 a second, so 352800 bytes
  // last 2 seconds.
  return size / (double(sound.freq) * sound.channels * SDL_AUDIO_BITSIZE(sound.format) / 8);
}

void AudioAdapter::StopEffect(int handle) {
  auto channel = std::find(playing_.begin(), playing_.end(), handle);
  // Channels that haven't been used yet hold 0, so 0 would match one of them.
  if (handle && channel != playing_.end()) Mix_HaltChannel(int(channel - playing_.begin()));
}

void AudioAdapter::StopAllEffects() {
  if (open_) Mix_HaltChannel(-1);
}

void AudioAdapter::UnloadEffect(const std::string& file) { effects_.erase(file); }

void AudioAdapter::SetEffectsVolume(double volume) {
  if (open_) Mix_Volume(-1, MixVolume(volume));
}
