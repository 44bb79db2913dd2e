#include "net/common_reader.h"

#include "core/status.h"

void CommonReader::ServerTime(MsgIo& io, int64_t& time) {
  UInt raw(time > SERVER_TIME_OFFSET ? time - SERVER_TIME_OFFSET : 0);
  io(raw);
  if (io.IsReading()) time = (raw & 0x7FFFFFFF) + SERVER_TIME_OFFSET;  // the top bit means nothing
}

static void IoCd(MsgIo& io, double& end, double per_second) {
  Int left(end > 0 ? std::round((end - Status::NowTime) * per_second) : end);
  io(left);
  if (io.IsReading()) end = left > 0 ? Status::NowTime + left / per_second : left;
}
void CommonReader::Cd(MsgIo& io, double& end) { IoCd(io, end, 1); }
void CommonReader::MsCd(MsgIo& io, double& end) { IoCd(io, end, 1000); }
