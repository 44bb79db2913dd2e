#include "engine/sound/sounds.h"

#include <cmath>
#include <map>
#include <optional>
#include <vector>

#include "engine/sound/synth.h"

namespace {

using enum Voice;

constexpr std::string_view kEffects = "res/audio/effect/", kTunes = "res/audio/background/";

// A note of the pentatonic scale, `step` notes above `pitch`.
float Note(float pitch, int step) {
  constexpr int kHalfTones[] = {0, 2, 4, 7, 9};
  const int octave = step >= 0 ? step / 5 : (step - 4) / 5;
  return pitch * std::exp2(float(octave) + float(kHalfTones[step - 5 * octave]) / 12);
}

std::vector<Tone> Run(Voice voice, float pitch, std::vector<int> steps, float pause, float seconds) {
  std::vector<Tone> tones;
  for (int step : steps) tones.push_back({voice, pause * float(tones.size()), seconds, Note(pitch, step), 1});
  return tones;
}

std::vector<Tone> operator+(std::vector<Tone> a, const std::vector<Tone>& b) {
  a.insert(a.end(), b.begin(), b.end());
  return a;
}

// --- effects, by their numbers ---

struct Effect {
  std::vector<Tone> tones;
  float loudest = 0.4f;
};

const std::map<int, Effect>& Effects() {
  static const std::map<int, Effect> effects{
      {1, {{{Pluck, 0, 0.09f, 880}, {Drum, 0, 0.04f, 440, 0.5f}}, 0.25f}},  // a button
      {2, {Run(Drum, 330, {0, 2, 4, 6}, 0.09f, 0.12f)}},                    // a potion
      {3, {Run(Bell, 1320, {0, 3}, 0.07f, 0.35f)}},                         // a coin
      {4,
       {Run(Pluck, 523, {0, 1, 2, 3, 4, 5}, 0.09f, 0.9f) +  // level up
        std::vector<Tone>{{Bell, 0.54f, 1.4f, 1046}, {Flute, 0.5f, 1.2f, 523, 0.5f}}}},
      {5, {{{Drum, 0, 0.2f, 140, 1, 0.6f}, {Air, 0, 0.12f, 700, 0.6f}}}},   // a man is hit
      {6, {{{Drum, 0, 0.18f, 210, 1, 0.6f}, {Air, 0, 0.1f, 1100, 0.6f}}}},  // a woman
      {7, {{{Flute, 0, 0.9f, 196, 1, 0.5f}, {Drum, 0.6f, 0.4f, 80}}}},      // a man dies
      {8, {{{Flute, 0, 0.9f, 330, 1, 0.5f}, {Drum, 0.6f, 0.4f, 110}}}},     // a woman dies
      {9, {{{Air, 0, 0.09f, 420}, {Drum, 0, 0.06f, 95, 0.4f}}, 0.08f}},     // a step
      {10, {{{Air, 0, 0.08f, 520}, {Drum, 0, 0.06f, 110, 0.4f}, {Air, 0.2f, 0.08f, 450}}, 0.1f}},  // running
      {11, {{{Air, 0, 0.22f, 1800, 1, 2.2f}, {Bell, 0.08f, 0.3f, 2093, 0.15f}}, 0.3f}},            // a blade
      {12, {{{Air, 0, 0.2f, 700, 1, 2}}, 0.3f}},                                                   // a fist
      {21, {Run(Drum, 523, {0, 2}, 0.08f, 0.12f), 0.3f}},                                          // talking
      {22,
       {Run(Bell, 659, {0, 2, 4, 6, 8, 10}, 0.06f, 0.5f) +  // a teleport
        std::vector<Tone>{{Air, 0, 0.8f, 500, 0.8f, 5}}}},
      {27, {Run(Bell, 784, {0, 2, 4}, 0.08f, 0.4f), 0.3f}},                             // a shop opens
      {28, {Run(Bell, 784, {4, 2, 0}, 0.08f, 0.4f), 0.3f}},                             // and closes
      {61, {{{Bell, 0, 0.7f, 1175}, {Air, 0, 0.25f, 2500, 0.7f, 1.6f}}}},               // a weapon is drawn
      {62, {{{Air, 0, 0.15f, 600}, {Bell, 0.08f, 0.4f, 880, 0.5f}}}},                   // something is put on
      {63, {{{Pluck, 0, 0.12f, 1175}}, 0.2f}},                                          // a tip
      {100, {{{Bell, 0, 0.5f, 740}, {Drum, 0, 0.1f, 180}, {Bell, 0.3f, 0.9f, 1480}}}},  // the anvil
      {101, {Run(Pluck, 587, {0, 2, 4, 5}, 0.08f, 0.7f)}},                              // a skill is learnt
      {102, {Run(Bell, 1175, {4, 1, 3, 0, 2}, 0.05f, 0.25f)}},                          // items are recycled
      {105, {Run(Pluck, 392, {0, 2, 3, 5, 7}, 0.14f, 1.5f) + Run(Flute, 392, {0}, 0, 1.8f)}},  // a greeting
      {106, {Run(Pluck, 440, {5, 3, 4, 2, 5}, 0.14f, 1.4f)}},
  };
  return effects;
}

// The sound of a skill: a rush, whose pitch depends on the number.
Effect Rush(int number) {
  const float pitch = Note(262, number % 9);
  return {{{Air, 0, 0.35f, pitch, 1, 4},
           {Drum, 0.1f, 0.3f, pitch / 2, 0.5f, 0.7f},
           {Bell, 0.12f, 0.4f, pitch * 2, 0.2f}},
          0.3f};
}

// --- tunes ---

// Notes are written 1 2 3 5 6, with ' for the octave above and , for the one below; each takes an eighth, and as many more as "-" follow. A
// bar has eight. `ground` has the root note of each bar.
struct Tune {
  float pitch, seconds;  // of the 1, and of an eighth
  const char *melody, *ground;
};
const std::map<int, Tune> kTuneOf{
    {1000,  // out in the wild
     {220, 0.30f,
      "6,--1-2--|3---2-1-|2--3-5--|3-------|6--5-3--|5---3-2-|1--2-6,--|6,-------|"
      "3--5-6--|1'---6-5-|6--5-3--|2-------|3--2-1--|2---1-6,-|1--6,-5,--|6,-------|",
      "6156 6326 6152 1566"}},
    {1001,  // in town
     {262, 0.33f,
      "5-6-1'-6-|5-3-5---|6-5-3-2-|3-------|1-2-3-5-|6---5-3-|2-3-2-1-|2-------|"
      "3-5-6-1'-|2'---1'-6-|5-6-5-3-|5-------|5-6-1'-6-|5-3-2---|3-2-1-6,-|1-------|",
      "1523 1625 1625 1351"}},
    {1002,  // login and choice of the role
     {294, 0.42f,
      "3---5-6-|1'-----6-|5---6-5-|3-------|2---3-5-|6-----5-|3---2-3-|1-------|"
      "6,---1-2-|3-----5-|2---3-2-|1---6,---|3---5-6-|1'---2'-1'-|6---5-3-|5-------|",
      "1651 2631 6126 1365"}},
};

int StepOf(char digit) { return digit >= '5' ? digit - '2' : digit - '1'; }

std::string Play(const Tune& tune) {
  constexpr int kBar = 8;
  constexpr float kRing = 2.4f;
  std::vector<Tone> tones;
  int eighth = 0;
  for (const char* c = tune.melody; *c; ++c) {
    if (*c == '\'' || *c == ',') {
      tones.back().pitch *= *c == ',' ? 0.5f : 2;
    } else if (*c != '|') {
      if (*c != '-')
        tones.push_back({Pluck, float(eighth) * tune.seconds, kRing, Note(tune.pitch, StepOf(*c)), 0.8f});
      ++eighth;
    }
  }
  int bar = 0;
  for (const char* c = tune.ground; *c; ++c) {
    if (*c == ' ') continue;
    const float at = float(bar++ * kBar) * tune.seconds;
    const int root = StepOf(*c) - 5;
    tones.push_back({Flute, at, float(kBar) * tune.seconds * 1.1f, Note(tune.pitch, root), 0.22f});
    for (int i = 0; const int step : {-5, 0, 3, 0})
      tones.push_back(
          {Pluck, at + float(2 * i++) * tune.seconds, kRing, Note(tune.pitch, root + step), 0.3f});
  }
  Synth synth(float(eighth) * tune.seconds, true);
  for (const Tone& tone : tones) synth.Play(tone);
  synth.Echo(0.31f, 0.25f);
  return synth.ToWav(0.5f);
}

// The number of "res/audio/effect/12.wav" in that folder.
std::optional<int> NumberIn(std::string_view folder, const std::string& file) {
  if (!file.starts_with(folder)) return {};
  const int number = std::atoi(file.c_str() + folder.size());
  return number > 0 ? std::optional(number) : std::nullopt;
}

}  // namespace

bool Sounds::Has(const std::string& file) { return NumberIn(kEffects, file) || NumberIn(kTunes, file); }

std::string Sounds::Make(const std::string& file) {
  if (auto number = NumberIn(kTunes, file)) {
    const auto tune = kTuneOf.find(*number);
    return Play(tune == kTuneOf.end() ? kTuneOf.at(1002) : tune->second);
  }
  const auto number = NumberIn(kEffects, file);
  if (!number) return "";
  const auto known = Effects().find(*number);
  const Effect effect = known == Effects().end() ? Rush(*number) : known->second;
  float end = 0;
  for (const Tone& tone : effect.tones) end = std::max(end, tone.at + tone.seconds);
  Synth synth(end);
  for (const Tone& tone : effect.tones) synth.Play(tone);
  return synth.ToWav(effect.loudest);
}
