/*
 * Reads texts from messages, writes them into bodies, and raises the errors of both directions. A
 * text is a length of two bytes and then its bytes. A body that is too short ends the message, but
 * broken characters are only logged and dropped.
 */
#include "net/msg_reader.h"

#include <algorithm>
#include <bit>
#include <ostream>

#include "core/debug.h"
#include "core/error.h"
#include "engine/text/utf8.h"
#include "net/msg_io.h"

// Numbers are copied as raw bytes, without swapping.
static_assert(std::endian::native == std::endian::little, "fields travel with their low byte first");

namespace {

// Undoes MsgType: 2567 gives system 7, command 10.
std::string TypeText(int msg_type) {
  return "[" + std::to_string(msg_type & 255) + "  " + std::to_string(msg_type >> 8) + "]";
}

// How many bytes stand before the first broken one.
size_t WholeBytes(std::string_view text) {
  size_t i = 0;
  while (i < text.size()) {
    const size_t length = CharLength(text.substr(i));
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
    // Skips one broken byte; min stops at the end when nothing was broken.
    rest.remove_prefix(std::min(whole + 1, rest.size()));
  }
  text = good;
}

}  // namespace

void MsgReader::Str(std::string& text, bool has_lines) {
  size_t size = Take<uint16_t>();
  if (size > Left()) PastEnd();
  text.assign(at_, size);
  // Moves on by the sent size, so repairs don't shift the next field.
  at_ += size;
  if (size_t whole = WholeBytes(text); whole < size) {
    ErrorLog("broken text in message " + TypeText(msg_type_));
    DropBrokenBytes(text);
  }
  if (!has_lines) std::replace(text.begin(), text.end(), '\n', ' ');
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
  // uint8_t keeps bytes above 127 from becoming negative indexes.
  for (uint8_t byte : body.Bytes()) out << digits[byte >> 4] << digits[byte & 15] << ' ';
  return out;
}
