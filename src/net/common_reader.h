// Fields and records that many messages share. Messages declare them like any other field, ServerTime end_time,
// and handlers read them by name: vo->end_time = ReadServerUnixTime(in).
#pragma once
#include "net/msg_io.h"

// A field that is kept in another form than it travels in.
template <class T, void (*Travel)(MsgIo& io, T& value)>
class Converted {
 public:
  Converted() = default;
  explicit Converted(T value) : value_(value) {}
  Converted& operator=(T value) {
    value_ = value;
    return *this;
  }
  operator T() const { return value_; }
  T ToValue() const { return value_; }
  void Io(MsgIo& io) { Travel(io, value_); }

 private:
  T value_{};
};

namespace CommonReader {
void ServerTime(MsgIo& io, int64_t& time);
void Cd(MsgIo& io, double& end);
void MsCd(MsgIo& io, double& end);
}  // namespace CommonReader

// Seconds since 1970. One that isn't later than SERVER_TIME_OFFSET is unset.
constexpr int64_t SERVER_TIME_OFFSET = 1451577600;
using ServerTime = Converted<int64_t, CommonReader::ServerTime>;

// The time on the game clock at which a cool-down ends; 0 or less: there is none. Travels in seconds or in
// milliseconds.
using CD = Converted<double, CommonReader::Cd>;
using MsCD = Converted<double, CommonReader::MsCd>;

namespace CommonReader {
inline int64_t ReadServerUnixTime(MsgReader& in) { return in.Read<::ServerTime>(); }
inline double ReadCD(MsgReader& in) { return in.Read<CD>(); }
inline double ReadMsCD(MsgReader& in) { return in.Read<MsCD>(); }
}  // namespace CommonReader
