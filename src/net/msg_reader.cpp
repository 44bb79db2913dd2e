#include "net/msg_reader.h"

#include <bit>
#include <ostream>

#include "core/debug.h"
#include "core/error.h"
#include "net/msg_io.h"

static_assert(std::endian::native == std::endian::little, "fields travel with their low byte first");

namespace {

std::string TypeText(int msg_type) {
  return "[" + std::to_string(msg_type & 255) + "  " + std::to_string(msg_type >> 8) + "]";
}

// The length of the UTF-8 character that begins here; 0 when its bytes are broken.
size_t CharLength(const char* at, size_t left) {
  uint8_t first = at[0];
  if (first < 0x80) return 1;
  if (first > 0xE0 && first < 0xED && left > 2)  // nearly all: Chinese
    return (at[1] & 0xC0) == 0x80 && (at[2] & 0xC0) == 0x80 ? 3 : 0;
  size_t length = first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
  if (length == 0 || length > left) return 0;
  uint8_t second = at[1], lowest = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
  uint8_t highest = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
  if (second < lowest || second > highest) return 0;
  for (size_t i = 2; i < length; ++i)
    if ((at[i] & 0xC0) != 0x80) return 0;
  return length;
}

// How many bytes stand before the first broken one.
size_t WholeBytes(std::string_view text) {
  size_t i = 0;
  while (i < text.size()) {
    size_t length = CharLength(&text[i], text.size() - i);
    if (!length) break;
    i += length;
  }
  return i;
}

// A server may cut a long name in the middle of a character; the rest of it is still good.
void DropBrokenBytes(std::string& text) {
  std::string good;
  for (std::string_view rest = text; !rest.empty();) {
    size_t whole = WholeBytes(rest);
    good += rest.substr(0, whole);
    rest.remove_prefix(std::min(whole + 1, rest.size()));
  }
  text = good;
}

}  // namespace

void MsgReader::Str(std::string& text) {
  size_t size = Take<uint16_t>();
  if (size > Left()) PastEnd();
  text.assign(at_, size);
  at_ += size;
  if (size_t whole = WholeBytes(text); whole < size) {
    ErrorLog("broken text in message " + TypeText(msg_type_));
    DropBrokenBytes(text);
  }
}

void MsgReader::PastEnd() const {
  throw ScriptError("message " + TypeText(msg_type_) + " is shorter than what is read from it");
}

void detail::DoesNotFit(double value, int bits) {
  throw ScriptError("a message field of " + std::to_string(bits) + " bits can't hold " +
                    std::to_string(value));
}

Body& Body::Add(std::string_view text) {
  UShort size(text.size());
  Add(size);
  bytes_ += text;
  return *this;
}

std::ostream& operator<<(std::ostream& out, const Body& body) {
  static const char* digits = "0123456789abcdef";
  for (uint8_t byte : body.Bytes()) out << digits[byte >> 4] << digits[byte & 15] << ' ';
  return out;
}
