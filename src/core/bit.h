// Bits of numbers as messages carry them: counted from 1, the least significant.
#pragma once
#include <cstdint>

namespace bit {

inline int _bitValue(uint64_t value, int n) { return n >= 1 && n <= 64 ? int(value >> (n - 1) & 1) : 0; }

inline uint32_t _setBitValue(uint32_t value, int n, bool flag) {
  uint32_t mask = n >= 1 && n <= 32 ? uint32_t(1) << (n - 1) : 0;
  return flag ? value | mask : value & ~mask;
}

// Messages hold HP, experience and the like as two words. The highest four bits are dropped, so that sums
// don't overflow.
inline int64_t merge64(uint32_t low, uint32_t high) {
  return int64_t(uint64_t(high & 0x0FFFFFFF) << 32 | low);
}

}  // namespace bit

inline bool HasBit(uint64_t mask, int n) { return bit::_bitValue(mask, n) != 0; }
