// Stands in for the sound device: a test sees what plays.
#pragma once
#include <map>

#include "engine/engine.h"
#include "engine/io/audio_adapter.h"

struct FakeAudio : AudioAdapter {
  // Takes the place of the real one; call it before the first use.
  static FakeAudio& Provide() {
    auto fake = std::make_unique<FakeAudio>();
    FakeAudio& audio = *fake;
    Engine::Provide<AudioAdapter>(std::move(fake));
    return audio;
  }

  void PlayMusic(const std::string& file, bool) override { music = file, paused = false; }
  void StopMusic(bool) override { music = ""; }
  void PauseMusic() override { paused = true; }
  void ResumeMusic() override { paused = false; }
  void SetMusicVolume(double volume) override { music_volume = volume; }

  int PlayEffect(const std::string& file, bool) override {
    effects[++started] = file;
    return started;
  }
  void StopEffect(int handle) override { effects.erase(handle); }
  void StopAllEffects() override { effects.clear(); }
  void UnloadEffect(const std::string& file) override {
    std::erase_if(effects, [&](auto& effect) { return effect.second == file; });
  }
  void SetEffectsVolume(double volume) override { effects_volume = volume; }

  std::string music;
  bool paused = false;
  std::map<int, std::string> effects;  // started and not stopped, by handle
  int started = 0;
  double music_volume = -1, effects_volume = -1;  // -1: not set
};
