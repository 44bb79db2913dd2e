// Reading UTF-8 that may be broken, and the counts in which the limits of names and messages are given.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Length of the first character in bytes; 0: it is invalid. The text must not be empty.
inline size_t CharLength(std::string_view text) {
  const uint8_t first = text[0];
  if (first < 0x80) return 1;
  auto more = [&](size_t i) { return (text[i] & 0xC0) == 0x80; };
  if (first > 0xE0 && first < 0xED && text.size() > 2)
    return more(1) && more(2) ? 3 : 0;  // nearly all: Chinese
  const size_t length = first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
  if (length == 0 || length > text.size()) return 0;
  const uint8_t second = text[1];  // its limits exclude overlong codes, surrogates and codes above 10FFFF
  if ((first == 0xE0 && second < 0xA0) || (first == 0xED && second > 0x9F) ||
      (first == 0xF0 && second < 0x90) || (first == 0xF4 && second > 0x8F))
    return 0;
  for (size_t i = 1; i < length; ++i)
    if (!more(i)) return 0;
  return length;
}

// Takes the first character off the text, which must not be empty. A run of broken bytes is one U+FFFD.
char32_t NextChar(std::string_view& text);
void AppendChar(std::string& text, char32_t c);
std::u32string ToChars(std::string_view text);
std::string ToUtf8(std::u32string_view chars);

int utf8FontCount(std::string_view text);  // characters: a Chinese one and a letter count 1 each
int utf8CharCount(std::string_view text);  // width: a Chinese character counts 2, a letter 1
std::string utf8CutByFontCount(std::string_view text, int count);
