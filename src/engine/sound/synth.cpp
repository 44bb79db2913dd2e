/*
 * Adds tones into a buffer of mono float samples and turns it into a 16-bit WAV. Each tone is a
 * sum of fading sines or, for Air, filtered noise, and all of them reach the buffer through Add,
 * which wraps or drops what lies beyond the end. Echo repeats only what was played before it, so
 * it comes after the last tone. ToWav then scales the whole buffer, so only the ratios between
 * volumes count.
 */
#include "engine/sound/synth.h"

#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <span>

namespace {

constexpr int kRate = 22050;  // samples a second
constexpr float kPi = std::numbers::pi_v<float>;

struct Partial {
  float pitch, volume, decay;  // the higher ones fade first
};
constexpr Partial kPluck[] = {{1, 1, 5}, {2, 0.45f, 8}, {3, 0.25f, 12}, {4.02f, 0.1f, 18}};
constexpr Partial kBell[] = {{1, 1, 5}, {2.76f, 0.45f, 8}, {5.4f, 0.2f, 14}};
constexpr Partial kFlute[] = {{1, 1, 0}, {2, 0.15f, 0}, {3, 0.05f, 0}};
constexpr Partial kDrum[] = {{1, 1, 6}, {1.6f, 0.4f, 12}};

std::span<const Partial> PartialsOf(Voice voice) {
  switch (voice) {
    case Voice::Bell: return kBell;
    case Voice::Flute: return kFlute;
    case Voice::Drum: return kDrum;
    default: return kPluck;
  }
}

// `turns`: 1 is a whole one.
float Sine(float turns) {
  static const auto table = [] {
    std::array<float, 4096> sines;
    for (size_t i = 0; i < sines.size(); ++i) sines[i] = std::sin(2 * kPi * float(i) / float(sines.size()));
    return sines;
  }();
  return table[size_t(turns * float(table.size())) % table.size()];
}

}  // namespace

Synth::Synth(float seconds, bool loops) : loops_(loops), samples_(size_t(seconds * kRate)) {}

void Synth::Add(size_t at, float value) {
  if (loops_) at %= samples_.size();
  if (at < samples_.size()) samples_[at] += value;
}

void Synth::Play(const Tone& tone) { tone.voice == Voice::Air ? Blow(tone) : Ring(tone); }

void Synth::Ring(const Tone& tone) {
  constexpr float kAttack = 0.004f, kBreath = 0.12f;  // seconds
  const size_t begin = size_t(tone.at * kRate), count = size_t(tone.seconds * kRate);
  const float attack = (tone.voice == Voice::Flute ? kBreath : kAttack) * kRate;
  // The factor for one sample: multiplied `count` times it yields the whole bend.
  const float bend = std::pow(tone.bend, 1 / float(count));
  for (const Partial& partial : PartialsOf(tone.voice)) {
    float step = tone.pitch * partial.pitch / kRate, turns = 0, volume = tone.volume * partial.volume;
    // `step` is in turns per sample. Above half a turn, a sine would be heard as a wrong, lower
    // pitch.
    if (step > 0.45f) continue;  // too high for kRate
    const float fade = std::exp(-partial.decay / float(count));
    for (size_t i = 0; i < count; ++i) {
      // Ramps up at the start and down at the end, as a sudden jump would click. 0.004 s are 88
      // samples.
      const float left = float(count - i), edge = std::min({1.f, float(i) / attack, left / attack});
      Add(begin + i, volume * edge * Sine(turns));
      volume *= fade;
      step *= bend;
      turns += step;
      if (turns >= 1) turns -= 1;
    }
  }
}

// Noise, filtered to frequencies near the pitch.
void Synth::Blow(const Tone& tone) {
  const size_t begin = size_t(tone.at * kRate), count = size_t(tone.seconds * kRate);
  uint32_t noise = 1;
  float low = 0, band = 0;
  for (size_t i = 0; i < count; ++i) {
    noise = noise * 1664525 + 1013904223;
    const float share = float(i) / float(count), pitch = tone.pitch * std::pow(tone.bend, share);
    // The filter's coefficient, 2 * sin(pi * pitch / kRate): about 0.2 at 700 Hz. The cap keeps
    // the filter from growing without limit.
    const float width = std::min(2 * Sine(pitch / kRate / 2), 1.f);
    low += width * band;
    band += width * (float(noise >> 8) / float(1 << 23) - 1 - low - 0.5f * band);
    // Half a sine over the root of the time: silent at both ends, loudest after a quarter.
    Add(begin + i, tone.volume * band * Sine(std::sqrt(share) / 2));
  }
}

void Synth::Echo(float delay, float share) {
  // Reads from a copy, else the echo would echo itself.
  const std::vector<float> dry = samples_;
  for (size_t i = 0; i < dry.size(); ++i) Add(i + size_t(delay * kRate), share * dry[i]);
}

std::string Synth::ToWav(float loudest) const {
  // Not 0, as silence would else divide by zero.
  float peak = 0.001f;
  for (float sample : samples_) peak = std::max(peak, std::abs(sample));
  std::string wav;
  auto number = [&wav](uint32_t value, int bytes = 4) {
    for (; bytes > 0; --bytes, value >>= 8) wav += char(value);
  };
  const auto size = uint32_t(samples_.size() * 2);
  wav.reserve(44 + size);
  wav += "RIFF", number(36 + size);
  wav += "WAVEfmt ", number(16), number(1, 2), number(1, 2), number(kRate), number(kRate * 2), number(2, 2),
      number(16, 2);
  wav += "data", number(size);
  // Goes through int, as converting a negative float straight to unsigned is undefined.
  for (float sample : samples_) number(uint32_t(int(sample / peak * loudest * 32767)), 2);
  return wav;
}
