// How messages travel between client and game server: the size of the body in 4 bytes, the message type in 2,
// the body. Low bytes come first.
#pragma once
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

constexpr size_t kFrameHead = 6, kMaxBody = 1 << 20;

void AppendFrame(std::string& out, int msg_type, std::string_view body);

// Cuts what arrives into messages.
class FrameReader {
 public:
  // Where `size` more bytes may be received into; Received says how many came.
  char* Room(size_t size);
  void Received(size_t size) { filled_ += size; }

  // The next whole message, if it is there. Its body is good until the next call of Room.
  bool Next(int& msg_type, std::string_view& body);
  // The other side speaks something else: a message of a size that no message has. Nothing more will come.
  bool IsBroken() const { return broken_; }

 private:
  std::string buffer_;
  size_t taken_ = 0, filled_ = 0;  // of the buffer
  bool broken_ = false;
};
