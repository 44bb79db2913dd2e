// Frames of messages between client and game server: 4 bytes for the size of the body, 2 for the message
// type, then the body. Little-endian.
#pragma once
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

constexpr size_t kFrameHead = 6, kMaxBody = 1 << 20;

void AppendFrame(std::string& out, int msg_type, std::string_view body);

// Cuts received data into messages.
class FrameReader {
 public:
  // A buffer for `size` more bytes. Received tells how many were written to it.
  char* Room(size_t size);
  void Received(size_t size) { filled_ += size; }

  // Takes the next complete message; false: there is none yet. `body` is valid until the next call of Room.
  bool Next(int& msg_type, std::string_view& body);
  // A message was larger than kMaxBody: the other side has another protocol. Next returns no more messages.
  bool IsBroken() const { return broken_; }

 private:
  std::string buffer_;
  size_t taken_ = 0, filled_ = 0;  // bytes of `buffer_`
  bool broken_ = false;
};
