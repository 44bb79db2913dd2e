/*
 * Tests how files are found, replaced, checked and removed, with real files beneath the data path.
 * The fixture starts an engine for each test; the test writes what it needs and reads it back by
 * full path or through the search paths. A log sink counts warnings, so a test can also tell
 * failures that are reported from those that pass quietly.
 */
#include "engine/io/files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "engine/io/user_defaults.h"

namespace {

namespace fs = std::filesystem;

struct FilesTest : testing::Test {
  // Must stay the first member: the ones below are initialised in order and already need the
  // running engine.
  Engine engine{{.gpu = false, .sound = false}};
  FileUtils& files = Engine::Get<FileUtils>();
  std::string data = UtilEx::getDataPath();
  int warnings = 0;
  // The sink holds this, so the destructor puts the old one back before the counter is gone.
  LogSink old = SetLogSink([this](const std::string&, bool warning) { warnings += warning; });
  ~FilesTest() override { SetLogSink(old); }
};

TEST_F(FilesTest, EarlierPathsWinAndCaseIsIgnored) {
  files.setSearchPaths({data + "main", data + "package/"});
  EXPECT_FALSE(files.isFileExist("res/Fonts/a.ttf"));
  UtilEx::writeText(data + "package/res/fonts/A.TTF", "package");
  UtilEx::writeText(data + "package/res/fonts/b.ttf", "b");
  EXPECT_EQ(UtilEx::readText("res/Fonts/a.ttf"), "package");
  EXPECT_EQ(UtilEx::readText("res/fonts/A.TTF"), "package");
  // A path remembered from the lookups above would be stale now: the new file in main has to win
  // at once, and its removal has to bring the one in package back.
  UtilEx::writeText(data + "main/Res/fonts/a.TTF", "update");
  EXPECT_EQ(UtilEx::readText("res/fonts/A.TTF"), "update");
  EXPECT_EQ(UtilEx::readText("res/fonts/b.ttf"), "b");
  UtilEx::removeFile(data + "main/Res/fonts/a.TTF");
  EXPECT_EQ(UtilEx::readText("res/fonts/A.TTF"), "package");
  EXPECT_FALSE(files.isFileExist("res/fonts"));
  EXPECT_FALSE(files.isFileExist(""));
  EXPECT_EQ(files.getFullPath("none/etc/passwd"), "");  // not the path from the root of the disk
}

TEST_F(FilesTest, SearchesEachFolderOnce) {
  std::string package = GetInnerPathRoot({});
  // The empty entry stands for the package root, audio is taken relative to it, and the second
  // main is dropped because the first already holds its place.
  files.setSearchPaths({data + "main", "", "audio", data + "main"});
  std::vector<std::string> all{data + "main/", package, package + "audio/"};
  EXPECT_EQ(files.getSearchPaths(), all);
}

TEST_F(FilesTest, KeepsPathsFromTheNetworkInTheirFolder) {
  // Parts are resolved before the comparison, so a/../b stays inside, and ..a is a plain name that
  // happens to begin with dots.
  for (auto path : {"a", "data/res/x.png", "a/../b", "..a/b", "./a"})
    EXPECT_TRUE(IsInside(data + "temp", path)) << path;
  // The folder itself doesn't count as inside, which rules out the empty path, the dot and
  // a/../../temp. The sibling temp2 shares its first letters with temp and must not pass for it.
  for (auto path : {"", ".", "..", "../temp2/x", "a/../../b", "/etc/passwd", "a/../../temp"})
    EXPECT_FALSE(IsInside(data + "temp/", path)) << path;
  // The length of 8 keeps the zero byte and what follows in the string. Read only up to the zero,
  // it would be a, which is inside.
  EXPECT_FALSE(IsInside(data, std::string("a\0/../..", 8)));
}

TEST_F(FilesTest, ReplacesAFileWholeOrNotAtAll) {
  std::string path = data + "new/folder/file.txt";
  EXPECT_TRUE(UtilEx::writeText(path, "first"));
  EXPECT_FALSE(UtilEx::copyFile(data + "none", path));
  EXPECT_EQ(UtilEx::readText(path), "first");
  EXPECT_TRUE(UtilEx::copyFile(path, data + "other/copy.txt"));
  EXPECT_TRUE(UtilEx::writeText(path, "second"));
  EXPECT_TRUE(UtilEx::moveFile(data + "other/copy.txt", path));
  EXPECT_EQ(UtilEx::readText(path), "first");
  EXPECT_FALSE(UtilEx::moveFile(data + "other/copy.txt", path));
  // The path names a file, so no folder can be made there.
  EXPECT_FALSE(UtilEx::writeText(path + "/below", ""));
  // One for each failure: the copy of none, the second move and the write below a file.
  EXPECT_EQ(warnings, 3);
  std::vector<std::string> left;
  for (auto& entry : fs::recursive_directory_iterator(data))
    if (entry.is_regular_file()) left.push_back(entry.path());
  // Neither the source of the move nor a helper file from the writing may be left over.
  EXPECT_EQ(left, std::vector{path});
}

TEST_F(FilesTest, RemovesFoldersOfTheDataPathOnly) {
  UtilEx::writeText(data + "temp/a/b", "");
  EXPECT_TRUE(UtilEx::removeFile(data + "temp"));
  // What is already gone counts as removed.
  EXPECT_TRUE(UtilEx::removeFile(data + "temp"));
  for (std::string path : {data, data + ".", data + "..", std::string("/")})
    EXPECT_FALSE(UtilEx::removeFile(path)) << path;
  EXPECT_TRUE(fs::exists(data));
}

TEST_F(FilesTest, TakesNoFolderOfOthersForItsData) {
  EXPECT_TRUE(IsForData(data));
  EXPECT_TRUE(IsForData(data + "new"));
  // A file the program doesn't know makes the folder somebody else's, until one of its own files
  // lies beside it.
  UtilEx::writeText(data + "temp/photo", "");
  EXPECT_FALSE(IsForData(data));
  UtilEx::writeText(data + "client_crash.txt", "");  // of the first start
  EXPECT_TRUE(IsForData(data));
  UtilEx::removeFile(data + "client_crash.txt");
  UserDefaults().setInteger("volume", 1);
  EXPECT_TRUE(IsForData(data));
}

TEST_F(FilesTest, ChecksTheContentOfFiles) {
  std::string path = data + "file";
  UtilEx::writeText(path, "hello");
  // An empty sum or a size of -1 leaves that check out, and the digits of the sum match in either
  // case.
  for (auto [md5, size, right] : {std::tuple{"", -1, true},
                                  {"", 5, true},
                                  {"5d41402abc4b2a76b9719d911017c592", 5, true},
                                  {"5D41402ABC4B2A76B9719D911017C592", -1, true},
                                  {"5d41402abc4b2a76b9719d911017c592", 4, false},
                                  {"5d41402abc4b2a76b9719d911017c593", 5, false}})
    EXPECT_EQ(UtilEx::checkFile(path, md5, size), right) << md5 << size;
  EXPECT_FALSE(UtilEx::checkFile(path + "2", "", -1));
  EXPECT_EQ(UtilEx::getFileKey(path, 2048), 0x3610a686u);
  EXPECT_NE(UtilEx::getFileKey(path, 4), UtilEx::getFileKey(path, 5));
  EXPECT_EQ(UtilEx::getFileKey(path + "2", 2048), 0u);
}

TEST_F(FilesTest, ReadsZippedTexts) {
  UtilEx::writeText(data + "list", Zip("return {}"));
  EXPECT_EQ(UtilEx::readZipText(data + "list"), "return {}");
  EXPECT_EQ(UtilEx::readZipText(data + "none"), "");
  EXPECT_EQ(warnings, 0);
  // Text that was never zipped also reads as empty, but with a warning, unlike the missing file
  // above.
  UtilEx::writeText(data + "list", "return {}");
  EXPECT_EQ(UtilEx::readZipText(data + "list"), "");
  EXPECT_EQ(warnings, 1);
}

TEST_F(FilesTest, UserDefaultsOutliveARestart) {
  {
    // The block ends the first object, so the second can't take the values from its memory.
    UserDefaults defaults;
    EXPECT_EQ(defaults.getInteger("volume"), 0);
    defaults.setInteger("volume", -31);
    defaults.setText("account", "神\n\"x\"\xff");
  }
  UserDefaults defaults;
  EXPECT_EQ(defaults.getInteger("volume"), -31);
  // The lone byte ff is not valid UTF-8 and comes back as the replacement character; quotes and
  // line break survive.
  EXPECT_EQ(defaults.getText("account"), "神\n\"x\"\uFFFD");
  EXPECT_EQ(defaults.getInteger("account"), 0);
  EXPECT_EQ(defaults.getText("none"), "");

  // A broken file counts as one without settings: the volume falls back to 0, with one warning.
  UtilEx::writeText(data + "defaults.txt", "[1, {");
  EXPECT_EQ(UserDefaults().getInteger("volume"), 0);
  EXPECT_EQ(warnings, 1);
}

}  // namespace
