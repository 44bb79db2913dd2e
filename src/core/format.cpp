/*
 * Format walks the text once, copying plain stretches as they are. At each '%' PlaceEnd finds
 * where the conversion letter stands, and Fill turns that one place and its value into text
 * through snprintf. Values are used up from left to right. A fault doesn't stop the walk: the last
 * one found is logged after it, and the text is returned in any case.
 */
#include "core/format.h"

#include <cstdio>

#include "core/debug.h"

namespace {

// No length letters here: "%ld" is a place of unknown kind.
constexpr std::string_view kFlags = "-+ 0#", kConversions = "sdiufxX";

// "%-05.2": flags, at most two digits of width and of precision.
size_t PlaceEnd(std::string_view text, size_t i) {
  auto digits = [&](int most) {
    while (most-- > 0 && i < text.size() && text[i] >= '0' && text[i] <= '9') ++i;
  };
  while (i < text.size() && kFlags.find(text[i]) != kFlags.npos) ++i;
  // The limit keeps numbers within Fill's buffer. "%100d" stops at its second 0, which is no
  // conversion, so the place is refused.
  digits(2);
  if (i < text.size() && text[i] == '.') {
    ++i;
    digits(2);
  }
  // This may be the size of the text, so the caller checks before it reads the letter.
  return i;
}

std::string Fill(std::string place, char kind, const Value& value) {
  // Enough for the longest number: "%.99f" of the largest double has 309 digits, a point, 99 more
  // and perhaps a sign.
  char buffer[512];
  int size = 0;
  if (kind == 's') {
    std::string text = value.Str("nil");
    // A plain %s goes around the buffer, so long texts aren't cut; with a width or precision they
    // end at 511 bytes.
    if (place == "%") return text;
    size = std::snprintf(buffer, sizeof buffer, (place + "s").c_str(), text.c_str());
  } else if (kind == 'f') {
    size = std::snprintf(buffer, sizeof buffer, (place + "f").c_str(), value.Num());
  } else {
    // %u is shown as signed too, so -1 stays "-1".
    if (kind == 'i' || kind == 'u') kind = 'd';
    // "ll" must match the cast to long long: "%02" and 'd' become "%02lld".
    size = std::snprintf(buffer, sizeof buffer, (place + "ll" + kind).c_str(),
                         static_cast<long long>(value.Int()));
  }
  // snprintf returns the length it wanted, which may exceed the buffer, or a negative number on
  // failure; both are brought into 0 to 511.
  return {buffer, std::min(size_t(std::max(size, 0)), sizeof buffer - 1)};
}

}  // namespace

std::string Format(std::string_view format, const Args& values) {
  std::string text;
  size_t used = 0;
  const char* fault = nullptr;
  for (size_t i = 0; i < format.size();) {
    if (format[i] != '%') {
      size_t next = std::min(format.find('%', i), format.size());
      text += format.substr(i, next - i);
      i = next;
      continue;
    }
    size_t end = PlaceEnd(format, i + 1);
    char kind = end < format.size() ? format[end] : 0;
    // Only a bare "%%" is a percent sign; "%5%" is a place of unknown kind.
    if (kind == '%' && end == i + 1) {
      text += '%';
    } else if (kConversions.find(kind) == kConversions.npos || !kind) {
      fault = "a place of unknown kind";
      // Only the '%' is taken, and the rest is read again as plain text: "50% off" comes out
      // unchanged, though it is logged.
      text += '%';
      ++i;
      continue;
    } else if (used == values.size()) {
      fault = "too few values";
      text += format.substr(i, end + 1 - i);
    } else {
      // A value of the wrong kind is used up too, so the later places keep their own values.
      const Value& value = values[used++];
      // %s takes neither nil nor tables. The other kinds need a number, and NaN counts as none.
      bool fits = kind == 's' ? !value.IsNil() && !value.IsTable() : !std::isnan(value.Num(NAN));
      if (!fits) fault = "a value of the wrong kind";
      text += fits ? Fill(std::string(format.substr(i, end - i)), kind, value) : value.Str("nil");
    }
    i = end + 1;
  }
  if (!fault && used < values.size()) fault = "too many values";
  if (fault) ErrorLog(std::string(fault) + " for the text: " + std::string(format));
  return text;
}
