// The log of the platform layer and, above it, of the whole client: one line a call.
#pragma once
#include <functional>
#include <string>

// For faults that the code handles: a broken file, a refused connection. Lines never contain secrets.
void LogWarning(const std::string& line);
void LogLine(const std::string& line);

// Gets all lines; by default they go to standard output. `warning` is true for LogWarning.
using LogSink = std::function<void(const std::string& line, bool warning)>;
LogSink SetLogSink(LogSink sink);  // returns the old one
