// Synthesizes sounds from tones.
#pragma once
#include <string>
#include <vector>

enum class Voice { Pluck, Bell, Flute, Drum, Air };

struct Tone {
  Voice voice = Voice::Pluck;
  float at = 0, seconds = 0.2f;  // when it begins, and how long it sounds
  float pitch = 440;             // Hz
  float volume = 1;
  float bend = 1;  // last pitch / first pitch
};

class Synth {
 public:
  // `loops`: tones that last beyond the end continue at the start.
  explicit Synth(float seconds, bool loops = false);
  void Play(const Tone& tone);
  void Echo(float delay, float share);
  std::string ToWav(float loudest) const;  // a file; `loudest`: its peak, at most 1

 private:
  void Ring(const Tone& tone);
  void Blow(const Tone& tone);
  void Add(size_t at, float value);

  const bool loops_;
  std::vector<float> samples_;
};
