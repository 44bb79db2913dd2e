// The scripts that start the client and the tests.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>

namespace {

TEST(Run, SaysWhatItDoesNotKnow) {
  for (const std::string options :
       {"--tour", "--tour --size 900x900", "--sise 900x900", "--size large", "--open", "--day", "--merges many", "Nobility"}) {
    const int result = std::system((SOURCE_FOLDER "/run " + options + " 2>/dev/null").c_str());
    EXPECT_EQ(WEXITSTATUS(result), 2) << options;
  }
}

TEST(Run, BuildsOnlyWhatIsNeededForTheRightServer) {
  const std::string folder = testing::TempDir() + "/scripts/", told = folder + "told";
  std::filesystem::create_directories(folder + "tools");
  for (const char* script : {"run", "test"})
    std::filesystem::copy_file(std::string(SOURCE_FOLDER "/") + script, folder + script);
  std::ofstream(folder + "tools/setup.sh") << "build() { echo \"$2, opened ${REALM_DAY:-long} ago\"; exit; }";
  constexpr std::pair<const char*, const char*> kCases[] = {
      {"run", "client realm, opened 1 ago"},
      {"run --open Vip", "client realm, opened long ago"},
      {"run --tour out", "tour, opened long ago"},
      {"run --tour out --level 1", "tour, opened 1 ago"},
      {"test nobility", "test_nobility, opened long ago"},
      {"test nobility --gtest_filter=Nobility.*", "test_nobility, opened long ago"},
      {"test nobility bag", "tests, opened long ago"},
  };
  for (const auto& [command, needed] : kCases) {
    std::system((folder + command + " >" + told).c_str());
    std::string line;
    std::getline(std::ifstream(told), line);
    EXPECT_EQ(line, needed) << command;
  }
}

}  // namespace
