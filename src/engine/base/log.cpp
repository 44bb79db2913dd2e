/*
 * Passes each line to the sink, or prints it while none is set.
 */
#include "engine/base/log.h"

#include <cstdio>

namespace {
LogSink& Sink() {
  static LogSink sink;
  return sink;
}
void Write(const std::string& line, bool warning) {
  if (Sink()) return Sink()(line, warning);
  std::fprintf(stdout, "%s%s\n", warning ? "[warning] " : "", line.c_str());
  // Otherwise a crash could lose lines that are still in the buffer.
  std::fflush(stdout);
}
}  // namespace

void LogWarning(const std::string& line) { Write(line, true); }
void LogLine(const std::string& line) { Write(line, false); }
LogSink SetLogSink(LogSink sink) { return std::exchange(Sink(), std::move(sink)); }
