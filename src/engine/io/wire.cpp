/*
 * Builds and cuts message frames. A reader calls Room, writes there, reports the bytes with
 * Received and then calls Next until it returns false.
 */
#include "engine/io/wire.h"

void AppendFrame(std::string& out, int msg_type, std::string_view body) {
  uint32_t size = uint32_t(body.size());
  uint16_t type = uint16_t(msg_type);
  out.append(reinterpret_cast<const char*>(&size), 4);
  out.append(reinterpret_cast<const char*>(&type), 2);
  out += body;
}

char* FrameReader::Room(size_t size) {
  if (taken_) {
    filled_ -= taken_;
    // Unread bytes move to the front, which overwrites the bodies handed out before.
    std::memmove(buffer_.data(), buffer_.data() + taken_, filled_);
    taken_ = 0;
  }
  if (buffer_.size() < filled_ + size) buffer_.resize(filled_ + size);
  return buffer_.data() + filled_;
}

bool FrameReader::Next(int& msg_type, std::string_view& body) {
  const char* at = buffer_.data() + taken_;
  size_t left = filled_ - taken_;
  if (broken_ || left < kFrameHead) return false;
  uint32_t size;
  uint16_t type;
  std::memcpy(&size, at, 4);
  std::memcpy(&type, at + 4, 2);
  broken_ = size > kMaxBody;
  // A body of 5 bytes needs 11 in all; with 8 there, nothing is taken and the next call looks
  // again.
  if (broken_ || left < kFrameHead + size) return false;
  msg_type = type;
  body = {at + kFrameHead, size};
  taken_ += kFrameHead + size;
  return true;
}
