// Reading UTF-8 that may be broken, and the counts in which the limits of names and messages are given.
#pragma once
#include <string>
#include <string_view>

// Takes the first character off the text, which must not be empty. A run of broken bytes is one U+FFFD.
char32_t NextChar(std::string_view& text);
void AppendChar(std::string& text, char32_t c);
std::u32string ToChars(std::string_view text);
std::string ToUtf8(std::u32string_view chars);

int utf8FontCount(std::string_view text);  // characters: a Chinese one and a letter count 1 each
int utf8CharCount(std::string_view text);  // width: a Chinese character counts 2, a letter 1
std::string utf8CutByFontCount(std::string_view text, int count);
