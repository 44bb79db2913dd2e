#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <string>
#include <vector>

#include "core/status.h"

// The sanitizer takes the memory before a library's thread variables for a header of an old C library. At the beginning of a page it then
// looks for leaks at address 0, and crashes: once in a hundred runs.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// Ends the run when a test hangs, and prints its name. It counts steps, so that a stopped process isn't taken for a hanging test.
struct HangGuard : testing::EmptyTestEventListener {
  static constexpr unsigned kSteps = 60, kSeconds = 5;
  static inline char test[200];
  static inline volatile std::sig_atomic_t left;
  void OnTestStart(const testing::TestInfo& info) override {
    std::snprintf(test, sizeof test, "%s.%s hangs\n", info.test_suite_name(), info.name());
    left = std::getenv("TOUR") || std::getenv("NEWCOMER") ? 10 * kSteps : kSteps;  // these take minutes
    std::signal(SIGALRM, [](int) {
      if (left = left - 1; left > 0) return void(alarm(kSeconds));
      [[maybe_unused]] auto written = write(STDERR_FILENO, test, std::strlen(test));
      _exit(1);
    });
    alarm(kSeconds);
  }
};

// The time for all tests, instead of the system's: each begins on the same Wednesday morning, and only its own clock goes on. Otherwise the
// local server and its random numbers would depend on the hour of the run and the load of the machine.
struct TestClock : testing::EmptyTestEventListener {
  static constexpr time_t kBegin = 1797987600;  // 2026-12-23, 9:00 in China
  static inline std::atomic<double> passed = 0, last = 0;
  void OnTestStart(const testing::TestInfo&) override { passed = 0, last = Status::NowTime; }
  static time_t Now() {
    const double now = Status::NowTime, before = last.exchange(now);
    if (now > before) passed += now - before;  // a client that starts again begins at 0
    return kBegin + time_t(passed);
  }
};
extern "C" time_t time(time_t* result) noexcept {
  const time_t now = TestClock::Now();
  return result ? *result = now : now;
}

// The filter for features and layers: their tests, those that check all features, and a tour of the features'
// windows.
std::string FilterOf(const std::vector<std::string>& names) {
  std::string filter, folders;
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (const std::string& name : names) {
    const size_t before = filter.size();
    for (int i = 0; i < all.total_test_suite_count(); ++i)
      for (int j = 0; j < all.GetTestSuite(i)->total_test_count(); ++j)
        if (const testing::TestInfo* test = all.GetTestSuite(i)->GetTestInfo(j);
            std::string(test->file()).find("/" + name + "/") != std::string::npos)
          filter += std::string(test->test_suite_name()) + "." + test->name() + ":";
    if (std::filesystem::exists(SOURCE_FOLDER "/src/game/" + name))
      folders += "scripts/game/" + name + "/ ";
    else if (filter.size() == before)
      return "";
  }
  if (folders.empty()) return filter;
  setenv("TOUR_ONLY", folders.c_str(), 1);
  return filter + "Tour.FindsEveryWindowInOrder:Earned.*:EventPages.*:Layers.*:Sources.*:Data.*";
}

// Each run has its own folder for temporary files, so that several can run at once.
int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  auto& listeners = testing::UnitTest::GetInstance()->listeners();
  listeners.Append(new HangGuard);
  listeners.Append(new TestClock);
  if (count > 1) {
    const std::string filter = FilterOf({arguments + 1, arguments + count});
    if (filter.empty()) return std::fputs("No feature or layer has such a name\n", stderr), 2;
    std::string& wanted = testing::GTEST_FLAG(filter);
    if (wanted == "*") wanted = filter;
  }
  std::string folder = (std::filesystem::temp_directory_path() / "tests-XXXXXX").string();
  if (!mkdtemp(folder.data())) return 1;
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // else signals can't end a hanging test
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
