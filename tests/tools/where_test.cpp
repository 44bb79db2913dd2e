// The script tools/where.
#include <gtest/gtest.h>

#include <memory>

namespace {

std::string Where(const std::string& word) {
  // The pointer closes the pipe with pclose when the function returns, after the whole answer has
  // been read.
  const std::unique_ptr<FILE, int (*)(FILE*)> answer(
      popen((SOURCE_FOLDER "/tools/where " + word).c_str(), "r"), &pclose);
  std::string text;
  // c is an int, because EOF has to differ from every byte of the answer.
  for (int c; (c = std::fgetc(answer.get())) != EOF;) text += char(c);
  return text;
}

TEST(Where, FindsFoldersByNameAndSharedPieces) {
  EXPECT_TRUE(Where("跨服1v1").starts_with("src/game/cross_match ")) << "an activity";
  const std::string bosses = Where("boss");
  EXPECT_TRUE(bosses.starts_with("src/game/boss ")) << "others have bosses, too";
  // The line breaks on both sides ask for a whole line that isn't the first.
  EXPECT_NE(bosses.find("\ndocs/pieces/windows.md\n"), bosses.npos);
  EXPECT_EQ(Where("kwyjibo"), "kwyjibo stands nowhere in src and data\n");
}

}  // namespace
