// The scripts that start the client and the tests.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>

namespace {

TEST(Run, RejectsUnknownAndBadOptions) {
  for (const std::string options : {"--tour", "--tour --size 900x900", "--sise 900x900", "--size large",
                                    "--open", "--day", "--merges many", "Nobility"}) {
    // std::system returns a wait status and not the exit code itself, so WEXITSTATUS has to take
    // the 2 out of it.
    const int result = std::system((SOURCE_FOLDER "/run " + options + " 2>/dev/null").c_str());
    EXPECT_EQ(WEXITSTATUS(result), 2) << options;
  }
}

TEST(Run, BuildsOnlyWhatIsNeededForTheRightServer) {
  // The scripts are copied next to a tools/setup.sh of the test's own, so nothing is really built.
  const std::string folder = testing::TempDir() + "/scripts/", told = folder + "told";
  std::filesystem::create_directories(folder + "tools");
  for (const char* script : {"run", "test"})
    std::filesystem::copy_file(std::string(SOURCE_FOLDER "/") + script, folder + script);
  // This build prints what it was asked for and ends the script there, so neither the client nor a
  // test starts. The word long stands for an unset REALM_DAY, so that variable must not be set
  // where this test runs.
  std::ofstream(folder + "tools/setup.sh")
      << "build() { echo \"$1 $2, opened ${REALM_DAY:-long} ago\"; exit; }";
  auto needs = [&](const std::string& command) {
    std::system((command + " >" + told).c_str());
    std::string line;
    std::getline(std::ifstream(told), line);
    return line;
  };
  constexpr std::pair<const char*, const char*> kCases[] = {
      {"run", "build/release client realm, opened 1 ago"},
      {"run --open Vip", "build/release client realm, opened long ago"},
      {"run --tour out", "build/release tour, opened long ago"},
      {"run --tour out --level 1", "build/release tour, opened 1 ago"},
      {"test nobility", "build/test test_nobility, opened long ago"},
      {"test nobility --gtest_filter=Nobility.*", "build/test test_nobility, opened long ago"},
      {"test nobility bag", "build/test tests, opened long ago"},
  };
  for (const auto& [command, needed] : kCases) EXPECT_EQ(needs(folder + command), needed) << command;

  const std::string window = "cd " + folder + " && ./run --tour out Vip";
  EXPECT_EQ(needs(window), "build/release tour, opened long ago");
  std::filesystem::create_directories(folder + "build/test");
  // An empty build.ninja is enough to make run choose build/test. The same command is tried above
  // without it, so these steps can't change places.
  std::ofstream(folder + "build/test/build.ninja") << "";
  EXPECT_EQ(needs(window), "build/test tour, opened long ago") << "which is there already";
}

}  // namespace
