#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

// Each run has a folder of its own for temporary files, so that several may go on at once.
int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  std::string folder = (std::filesystem::temp_directory_path() / "tests-XXXXXX").string();
  if (!mkdtemp(folder.data())) return 1;
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
