#include "engine/text/utf8.h"

namespace {

// The character at the front and its length in bytes, or length 0 when the bytes are no character.
struct Decoded {
  char32_t c = 0;
  int length = 0;
};

Decoded Decode(std::string_view text) {
  auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
  auto more = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
  auto bits = [&](size_t i) { return char32_t(byte(i) & 0x3F); };
  uint8_t first = byte(0);
  if (first < 0x80) return {first, 1};
  if (first >= 0xC2 && first < 0xE0 && more(1)) return {(first & 0x1Fu) << 6 | bits(1), 2};
  if ((first & 0xF0) == 0xE0 && more(1) && more(2)) {
    char32_t c = (first & 0x0Fu) << 12 | bits(1) << 6 | bits(2);
    bool surrogate = c >= 0xD800 && c < 0xE000;
    if (c >= 0x800 && !surrogate) return {c, 3};
  }
  if ((first & 0xF8) == 0xF0 && more(1) && more(2) && more(3)) {
    char32_t c = (first & 0x07u) << 18 | bits(1) << 12 | bits(2) << 6 | bits(3);
    if (c >= 0x10000 && c < 0x110000) return {c, 4};
  }
  return {};
}

bool IsWide(char32_t c) {
  return (c >= 0x1100 && c < 0x1160) || (c >= 0x2E80 && c < 0xD7A4) || (c >= 0xF900 && c < 0xFB00) ||
         (c >= 0xFE30 && c < 0xFE70) || (c >= 0xFF01 && c < 0xFF61) || (c >= 0xFFE0 && c < 0xFFE7) ||
         c >= 0x1F300;
}

}  // namespace

char32_t NextChar(std::string_view& text) {
  if (Decoded good = Decode(text); good.length) {
    text.remove_prefix(good.length);
    return good.c;
  }
  do text.remove_prefix(1);
  while (!text.empty() && !Decode(text).length);
  return 0xFFFD;
}

void AppendChar(std::string& text, char32_t c) {
  auto tail = [&](int shift) { text += char(0x80 | (c >> shift & 0x3F)); };
  if (c < 0x80) {
    text += char(c);
  } else if (c < 0x800) {
    text += char(0xC0 | c >> 6), tail(0);
  } else if (c < 0x10000) {
    text += char(0xE0 | c >> 12), tail(6), tail(0);
  } else {
    text += char(0xF0 | c >> 18), tail(12), tail(6), tail(0);
  }
}

std::u32string ToChars(std::string_view text) {
  std::u32string chars;
  while (!text.empty()) chars += NextChar(text);
  return chars;
}

std::string ToUtf8(std::u32string_view chars) {
  std::string text;
  for (char32_t c : chars) AppendChar(text, c);
  return text;
}

int utf8FontCount(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) NextChar(text);
  return count;
}

int utf8CharCount(std::string_view text) {
  int count = 0;
  while (!text.empty()) count += IsWide(NextChar(text)) ? 2 : 1;
  return count;
}

std::string utf8CutByFontCount(std::string_view text, int count) {
  std::string_view rest = text;
  while (count-- > 0 && !rest.empty()) NextChar(rest);
  return std::string(text.substr(0, text.size() - rest.size()));
}
