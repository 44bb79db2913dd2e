/*
 * Converts colours between the engine's three channels, six hexadecimal digits and 0xRRGGBB
 * numbers, with red first in each form. Str2C3b checks the length before Read cuts the text into
 * pairs, because Channel reads two characters without checking that they exist.
 */
#include "core/color_def.h"

#include <charconv>

#include "core/debug.h"
#include "core/format.h"

namespace {

// Reads two hexadecimal digits; anything else gives 255.
uint8_t Channel(std::string_view digits) {
  unsigned value = 0;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + 2, value, 16);
  // Both tests are needed: for "4g" from_chars succeeds after the 4, and only the end pointer
  // shows that a character was left over.
  return error == std::errc() && end == digits.data() + 2 ? uint8_t(value) : 255;
}

Color3B Read(std::string_view color) {
  return {Channel(color), Channel(color.substr(2)), Channel(color.substr(4))};
}

}  // namespace

std::string C3b2Str(Color3B color) { return Format("%02x%02x%02x", {color.r, color.g, color.b}); }

Color3B Str2C3b(std::string_view color) {
  if (color.size() == 6) return Read(color);
  ErrorLog("Str2C3b", color);
  return COLOR3B::WHITE;
}

Color3B UInt2C3b(uint32_t color) { return {uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color)}; }

std::string UInt2Str(uint32_t color) { return Format("%06x", {color}); }
