// Music and sound effects. Missing files are synthesized if sounds.h knows them. Silent without a device, or without Options::sound.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/worker.h"

struct Mix_Chunk;
typedef struct _Mix_Music Mix_Music;

class AudioAdapter {
 public:
  AudioAdapter();
  virtual ~AudioAdapter();

  // Files are logical paths. A missing one that can't be synthesized is ignored.
  virtual void PlayMusic(const std::string& file, bool loop);
  virtual void StopMusic(bool release);  // `release`: the next start reads the file again
  virtual void PauseMusic();
  virtual void ResumeMusic();
  virtual void SetMusicVolume(double volume);  // 0 to 1

  virtual int PlayEffect(const std::string& file, bool loop);  // returns a handle; 0: nothing plays
  static double GetSeconds(const std::string& file);           // of a WAV file; infinite for any other
  virtual void StopEffect(int handle);
  virtual void StopAllEffects();
  virtual void UnloadEffect(const std::string& file);  // effects are kept in memory until then
  virtual void SetEffectsVolume(double volume);

 private:
  void StartMusic(bool loop);
  void Compose(const std::string& file, bool loop);

  template <class T>
  using Loaded = std::unique_ptr<T, void (*)(T*)>;
  bool open_ = false;       // the device
  std::string music_file_;  // of `music_`, or of the tune that is being synthesized
  bool music_paused_ = false;
  std::string tune_;  // the synthesized file that `music_` plays
  Loaded<Mix_Music> music_;
  std::unordered_map<std::string, Loaded<Mix_Chunk>> effects_;
  std::array<int, 32> playing_{};  // the last handle of each channel
  int last_handle_ = 0;
  Worker worker_;
};
