#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <csignal>

#include "benches/limit.h"
#include "engine/base/log.h"

namespace {

constexpr unsigned kPatience = 600;  // seconds for one benchmark

// The usual table, and what isn't as it should be.
class Reporter : public benchmark::ConsoleReporter {
 public:
  using ConsoleReporter::ConsoleReporter;
  std::string faults;

  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    for (const Run& run : runs) Check(run);
    alarm(kPatience);
  }

 private:
  void Check(const Run& run) {
    const std::string name = run.benchmark_name();
    if (run.error_occurred) faults += name + ": " + run.error_message + "\n";
    for (const Limit& limit : Limit::All()) {
      if (run.error_occurred || !(name + "/").starts_with(limit.benchmark + "/")) continue;
      const double cost = Read(run, limit.column);
      if (!(cost <= limit.most))
        faults += name + ": " + limit.column + " is " + Text(cost) + ", not " + Text(limit.most) + "\n";
    }
  }
  static double Read(const Run& run, const std::string& column) {
    if (column == "CPU") return run.GetAdjustedCPUTime();
    if (column == "Time") return run.GetAdjustedRealTime();
    auto counter = run.counters.find(column);
    return counter == run.counters.end() ? std::nan("") : double(counter->second);
  }
  static std::string Text(double number) {
    char text[40];
    std::snprintf(text, sizeof text, "%.3g", number);
    return text;
  }
};

}  // namespace

int main(int count, char** arguments) {
  mallopt(M_MMAP_THRESHOLD, 128 << 10);  // as the client does
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
  std::signal(SIGALRM, [](int) {
    constexpr char kHangs[] = "The next benchmark hangs.\n";
    [[maybe_unused]] auto written = write(STDERR_FILENO, kHangs, sizeof kHangs - 1);
    _exit(1);
  });
  alarm(kPatience);
  SetLogSink([](const std::string& line, bool warning) {
    if (warning) std::fprintf(stderr, "%s\n", line.c_str());
  });
  Reporter reporter(Reporter::OO_Tabular);
  benchmark::RunSpecifiedBenchmarks(&reporter);
  if (reporter.faults.empty()) return 0;
  std::printf("\nMISSED\n%s", reporter.faults.c_str());
  return 1;
}
