// Pseudo-random numbers, the same at every start.
#pragma once
#include <cmath>
#include <cstdint>
#include <string_view>

namespace Painters {

inline uint32_t Mix(uint32_t h) {
  h = (h ^ h >> 16) * 0x7feb352du;
  h = (h ^ h >> 15) * 0x846ca68bu;
  return h ^ h >> 16;
}

inline uint32_t HashOf(std::string_view text) {
  uint32_t h = 2166136261u;
  for (char c : text) h = (h ^ uint8_t(c)) * 16777619u;
  return Mix(h);
}

// From 0 to 1, another for every `which`.
inline float Chance(uint32_t seed, uint32_t which) {
  return float(Mix(seed + which * 0x9e3779b9u) & 0xffff) / 65535;
}

// The same, but smooth along `x`.
inline float Noise(float x, uint32_t seed) {
  const float whole = std::floor(x), t = x - whole, smooth = t * t * (3 - 2 * t);
  const uint32_t at = uint32_t(int(whole));
  return Chance(seed, at) * (1 - smooth) + Chance(seed, at + 1) * smooth;
}

}  // namespace Painters
