// The script that starts the client.
#include <gtest/gtest.h>
#include <sys/wait.h>

namespace {

TEST(Run, SaysWhatItDoesNotKnow) {
  for (const std::string options :
       {"--tour", "--tour --size 900x900", "--sise 900x900", "--size large", "--open", "--day", "--merges many", "Nobility"}) {
    const int result = std::system((SOURCE_FOLDER "/run " + options + " 2>/dev/null").c_str());
    EXPECT_EQ(WEXITSTATUS(result), 2) << options;
  }
}

}  // namespace
