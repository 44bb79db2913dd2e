#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>

// Ends the run when a test hangs, and says which.
struct Patience : testing::EmptyTestEventListener {
  static constexpr unsigned kSeconds = 300;
  static inline char test[200];
  void OnTestStart(const testing::TestInfo& info) override {
    std::snprintf(test, sizeof test, "%s.%s hangs\n", info.test_suite_name(), info.name());
    std::signal(SIGALRM, [](int) {
      [[maybe_unused]] auto written = write(STDERR_FILENO, test, std::strlen(test));
      _exit(1);
    });
    alarm(kSeconds);
  }
};

// Each run has a folder of its own for temporary files, so that several may go on at once.
int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  testing::UnitTest::GetInstance()->listeners().Append(new Patience);
  std::string folder = (std::filesystem::temp_directory_path() / "tests-XXXXXX").string();
  if (!mkdtemp(folder.data())) return 1;
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // or a test that hangs can't be ended politely
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
