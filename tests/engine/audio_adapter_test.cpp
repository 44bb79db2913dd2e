/*
 * Plays effects and music through the adapter and asks SDL_mixer itself what is sounding. The
 * driver is chosen by an environment variable, which must be set before the engine is made. The
 * tests cover files, sounds made up for missing files and a machine without a device.
 */
#include "engine/io/audio_adapter.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

// 10 seconds of silence.
std::string Wav() {
  uint32_t rate = 8000, size = rate * 10;
  auto number = [](uint32_t value) { return std::string(reinterpret_cast<char*>(&value), 4); };
  // The 16-bit fields are packed in pairs, low half first: 0x00010001 is PCM with one channel,
  // 0x00080001 is one byte per sample with 8 bits. In unsigned 8-bit sound the middle, 0x80, is
  // silence.
  return "RIFF" + number(36 + size) + "WAVEfmt " + number(16) + number(0x00010001) + number(rate) +
         number(rate) + number(0x00080001) + "data" + number(size) + std::string(size, '\x80');
}

TEST(AudioAdapter, PlaysAndStops) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Engine engine{{.gpu = false, .sound = true}};
  int warnings = 0;
  LogSink old = SetLogSink([&](const std::string&, bool) { ++warnings; });
  std::string file = UtilEx::getDataPath() + "1.wav", broken = UtilEx::getDataPath() + "2.wav";
  UtilEx::writeText(file, Wav());
  UtilEx::writeText(broken, "RIFF?");

  auto& audio = Engine::Get<AudioAdapter>();
  int first = audio.PlayEffect(file, false);
  ASSERT_GT(first, 0);
  audio.StopEffect(first);
  EXPECT_EQ(Mix_Playing(-1), 0);
  int second = audio.PlayEffect(file, true);
  audio.StopEffect(first);  // its channel plays another effect now
  EXPECT_EQ(Mix_Playing(-1), 1);
  audio.StopEffect(second);
  EXPECT_EQ(Mix_Playing(-1), 0);
  for (int i = 0; i < 50; ++i) audio.PlayEffect(file, true);
  // One loop more than the 50 just asked for finds no free channel and gets 0.
  EXPECT_EQ(audio.PlayEffect(file, true), 0);
  audio.UnloadEffect(file);
  EXPECT_EQ(Mix_Playing(-1), 0);

  audio.PlayMusic(file, true);
  EXPECT_TRUE(Mix_PlayingMusic());
  audio.StopMusic(false);
  EXPECT_FALSE(Mix_PlayingMusic());
  audio.PlayMusic(file, true);
  audio.PauseMusic();
  EXPECT_TRUE(Mix_PausedMusic());
  audio.PlayMusic("missing.mp3", true);  // the old one ends all the same
  EXPECT_FALSE(Mix_PlayingMusic());
  EXPECT_EQ(audio.PlayEffect("missing.wav", false), 0);
  // Missing files are passed over quietly; only the broken one below is worth a warning.
  EXPECT_EQ(warnings, 0);
  EXPECT_EQ(audio.PlayEffect(broken, false), 0);
  EXPECT_EQ(warnings, 1);
  SetLogSink(old);
}

TEST(AudioAdapter, MakesSoundsWithoutAFile) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Engine engine{{.gpu = false, .sound = true}};
  auto& audio = Engine::Get<AudioAdapter>();
  EXPECT_GT(audio.PlayEffect("res/audio/effect/3.wav", false), 0);
  const std::string tune = "res/audio/background/1002.mp3";
  // A tune is composed in the background and started by a posted task, so those must be run while
  // waiting. Gives up after the given seconds, in steps of 10 ms.
  auto plays = [&](double seconds) {
    for (; seconds > 0 && !Mix_PlayingMusic(); seconds -= 0.01) {
      engine.RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return Mix_PlayingMusic() != 0;
  };
  audio.PlayMusic(tune, true);
  audio.StopMusic(false);
  EXPECT_FALSE(plays(1)) << "it was stopped before it was composed";
  audio.PlayMusic(tune, true);
  // Pausing before the tune is ready must still hold once it starts. SDL_mixer counts paused music
  // as playing, so both checks below can be true.
  audio.PauseMusic();
  EXPECT_TRUE(plays(20));
  EXPECT_TRUE(Mix_PausedMusic());
}

TEST(AudioAdapter, IsSilentWithoutADevice) {
  setenv("SDL_AUDIODRIVER", "none such", 1);
  Engine engine{{.gpu = false, .sound = true}};
  LogSink old = SetLogSink([](const std::string&, bool) {});
  auto& audio = Engine::Get<AudioAdapter>();
  SetLogSink(old);
  audio.PlayMusic("a.mp3", true);
  audio.SetMusicVolume(1);
  EXPECT_EQ(audio.PlayEffect("a.wav", false), 0);
  audio.StopAllEffects();
  unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
