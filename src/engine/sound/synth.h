// Sound that is made of tones.
#pragma once
#include <string>
#include <vector>

enum class Voice { Pluck, Bell, Flute, Drum, Air };

struct Tone {
  Voice voice = Voice::Pluck;
  float at = 0, seconds = 0.2f;  // when it begins, and how long it sounds
  float pitch = 440;             // Hz
  float volume = 1;
  float bend = 1;  // its last pitch by its first
};

class Synth {
 public:
  // One that loops has no end: what sounds longer goes on at the beginning.
  explicit Synth(float seconds, bool loops = false);
  void Play(const Tone& tone);
  void Echo(float delay, float share);
  std::string ToWav(float loudest) const;  // a file; 1 is as loud as can be

 private:
  void Ring(const Tone& tone);
  void Blow(const Tone& tone);
  void Add(size_t at, float value);

  const bool loops_;
  std::vector<float> samples_;
};
