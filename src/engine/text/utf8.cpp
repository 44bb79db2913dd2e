/*
 * Decodes UTF-8 that may be broken into characters, and encodes characters again. NextChar takes
 * one character off the front of a view; the conversion and the counts repeat it until the view is
 * empty, so they agree on what a broken run is worth.
 */
#include "engine/text/utf8.h"

namespace {

bool IsWide(char32_t c) {
  return (c >= 0x1100 && c < 0x1160) || (c >= 0x2E80 && c < 0xD7A4) || (c >= 0xF900 && c < 0xFB00) ||
         (c >= 0xFE30 && c < 0xFE70) || (c >= 0xFF01 && c < 0xFF61) || (c >= 0xFFE0 && c < 0xFFE7) ||
         c >= 0x1F300;
}

}  // namespace

char32_t NextChar(std::string_view& text) {
  const size_t length = CharLength(text);
  if (!length) {
    // Takes at least one byte, so loops over NextChar always end: FF FE 41 gives one U+FFFD and
    // leaves "A".
    do text.remove_prefix(1);
    while (!text.empty() && !CharLength(text));
    return 0xFFFD;
  }
  char32_t c = uint8_t(text[0]);
  // Strips the length bits of the first byte: E4 B8 AD has length 3, the mask is 0F, and the
  // result is 4E2D.
  if (length > 1) c &= 0x7F >> length;
  for (size_t i = 1; i < length; ++i) c = c << 6 | (text[i] & 0x3F);
  text.remove_prefix(length);
  return c;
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
  // Cuts where the unread rest begins, so never within a character. A count of 0 or less gives an
  // empty text.
  return std::string(text.substr(0, text.size() - rest.size()));
}
