// The log of the platform layer and, above it, of the whole client: one line a call.
#pragma once
#include <functional>
#include <string>

// Faults that are handled where they happen: a broken file, a refused connection. Never a secret.
void LogWarning(const std::string& line);
void LogLine(const std::string& line);

// Where lines go; standard output unless set. `warning` is true for LogWarning.
using LogSink = std::function<void(const std::string& line, bool warning)>;
LogSink SetLogSink(LogSink sink);  // returns the old one
