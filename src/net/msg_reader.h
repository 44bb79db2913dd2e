// Reads the body of a received message, field by field in wire order, for commands (net/command.h) and structs (net/msg_io.h).
// Valid only while the message is handled. A read past the end raises an error that ends this message
// and nothing else.
#pragma once
#include <cstring>
#include <string>
#include <string_view>

#include "net/fields.h"

class MsgReader {
 public:
  explicit MsgReader(std::string_view body, int msg_type = 0)
      : at_(body.data()), end_(at_ + body.size()), msg_type_(msg_type) {}

  int UChar() { return Take<uint8_t>(); }
  int Char() { return Take<int8_t>(); }
  int UShort() { return Take<uint16_t>(); }
  int Short() { return Take<int16_t>(); }
  int64_t UInt() { return Take<uint32_t>(); }
  int Int() { return Take<int32_t>(); }
  int64_t LL() { return Take<int64_t>(); }
  double Float() { return Take<float>(); }
  std::string Str() {
    std::string text;
    Str(text);
    return text;
  }
  void Str(std::string& text, bool has_lines = false);  // into a text that keeps its memory

  // Any field or record that messages share: in.Read<ItemDataWrapper>().
  template <class T>
  T Read();

  size_t Left() const { return end_ - at_; }

  template <class T>
  T Take() {
    if (Left() < sizeof(T)) PastEnd();
    T value;
    std::memcpy(&value, at_, sizeof(T));
    at_ += sizeof(T);
    return value;
  }
  [[noreturn]] void PastEnd() const;

 private:
  const char *at_, *end_;
  int msg_type_;
};
