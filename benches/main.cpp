#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <csignal>
#include <ctime>
#include <memory_resource>
#include <unordered_map>

#include "benches/limit.h"
#include "engine/base/log.h"

namespace {

constexpr unsigned kTimeout = 1200;  // of one benchmark, in seconds, also on a busy machine

// How much slower this machine allocates, hashes and copies than the one on which the limits were set; at least 1. The memory is new each
// time, so the state of the heap doesn't matter.
double GetSlowness() {
  constexpr double kUsual = 0.018;  // seconds, on a machine that reads tables at 2.1 ns a byte
  using Texts = std::pmr::unordered_map<std::pmr::string, std::pmr::string>;
  const std::clock_t begin = std::clock();
  for (int round = 0; round < 50; ++round) {
    std::vector<std::byte> memory(1 << 20);
    std::pmr::monotonic_buffer_resource heap(memory.data(), memory.size());
    Texts texts(&heap);
    for (size_t i = 0; i < 1000; ++i)
      texts[("a key with some letters " + std::to_string(i)).c_str()].assign(i % 200, 'a');
    const Texts copy(texts, &heap);
    benchmark::DoNotOptimize(copy.size());
  }
  return std::max(1.0, double(std::clock() - begin) / CLOCKS_PER_SEC / kUsual);
}

bool IsTime(const std::string& column) {
  return column == "CPU" || column == "Time" || column.ends_with("ms") || column.starts_with("us/") ||
         column.starts_with("ns/");
}

// Prints the usual table, and collects the benchmarks that miss their limits.
class Reporter : public benchmark::ConsoleReporter {
 public:
  using ConsoleReporter::ConsoleReporter;
  std::string faults;

  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    const double slowness = GetSlowness();
    for (const Run& run : runs) Check(run, slowness);
    alarm(kTimeout);
  }

 private:
  void Check(const Run& run, double slowness) {
    const std::string name = run.benchmark_name();
    if (run.error_occurred) faults += name + ": " + run.error_message + "\n";
    for (const Limit& limit : Limit::All()) {
      if (run.error_occurred || !(name + "/").starts_with(limit.benchmark + "/")) continue;
      const double cost = Read(run, limit.column), most = limit.most * (IsTime(limit.column) ? slowness : 1);
      if (!(cost <= most))
        faults += name + ": " + limit.column + " is " + Text(cost) + ", not " + Text(most) + "\n";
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
  alarm(kTimeout);
  SetLogSink([](const std::string& line, bool warning) {
    if (warning) std::fprintf(stderr, "%s\n", line.c_str());
  });
  Reporter reporter(Reporter::OO_Tabular);
  benchmark::RunSpecifiedBenchmarks(&reporter);
  if (reporter.faults.empty()) return 0;
  std::printf("\nMISSED\n%s", reporter.faults.c_str());
  return 1;
}
