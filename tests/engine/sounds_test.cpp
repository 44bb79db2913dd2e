/*
 * Checks generated sounds by their samples rather than by ear. Each test asks Sounds for a WAV by
 * its path, and Samples and Loudest turn it into numbers that can be held against limits.
 */
#include "engine/sound/sounds.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <set>

namespace {

// Skips a header of 44 bytes and copies the rest as 16-bit samples. The size is unsigned, so a
// shorter string would wrap round to a huge count.
std::vector<int16_t> Samples(const std::string& wav) {
  std::vector<int16_t> samples((wav.size() - 44) / 2);
  std::memcpy(samples.data(), wav.data() + 44, samples.size() * 2);
  return samples;
}
float Loudest(const std::vector<int16_t>& samples) {
  int loudest = 0;
  // Widening to int lets -32768 give 32768, which has no place in an int16_t.
  for (int sample : samples) loudest = std::max(loudest, std::abs(sample));
  return float(loudest) / 32768;
}

TEST(Sounds, EachNumberHasAShortAudibleSound) {
  std::set<std::string> all;
  for (int number = 1; number < 120; ++number) {
    const std::string file = "res/audio/effect/" + std::to_string(number) + ".wav", wav = Sounds::Make(file);
    ASSERT_TRUE(Sounds::Has(file) && wav.starts_with("RIFF")) << number;
    const auto samples = Samples(wav);
    EXPECT_TRUE(Loudest(samples) > 0.05f && Loudest(samples) < 0.5f) << number;
    EXPECT_LT(samples.size(), 22050 * 3u) << number;
    EXPECT_LT(std::abs(samples.back()), 600) << number << " ends with a click";
    all.insert(wav);
  }
  // Numbers may share a sound, but the set keeps more than 30 different ones.
  EXPECT_GT(all.size(), 30u);
  for (const char* other : {"", "1.wav", "res/audio/effect/", "res/audio/effect/x.wav", "record/7.amr"})
    EXPECT_FALSE(Sounds::Has(other) || !Sounds::Make(other).empty()) << other;
}

TEST(Sounds, TunesLoopSmoothly) {
  for (int number : {1000, 1001, 1002}) {
    const auto samples = Samples(Sounds::Make("res/audio/background/" + std::to_string(number) + ".mp3"));
    EXPECT_GT(samples.size(), 22050 * 30u);
    int steepest = 0;
    for (size_t i = 1; i < samples.size(); ++i)
      steepest = std::max(steepest, std::abs(samples[i] - samples[i - 1]));
    // The jump from the last sample back to the first may be no larger than a step within the
    // tune.
    EXPECT_LE(std::abs(samples.front() - samples.back()), steepest) << number;
    const std::vector<int16_t> end(samples.end() - 22050 / 4, samples.end());
    EXPECT_GT(Loudest(end), 0.01f) << number << " stops before it begins anew";
  }
}

}  // namespace
