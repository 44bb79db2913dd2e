// Files and names in the documents must exist.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <unordered_set>

namespace {

namespace fs = std::filesystem;

const fs::path kRoot = SOURCE_FOLDER;

// A file that can't be opened reads as an empty string, so a missing docs/ids.md shows up later as
// an empty list of matches.
std::string Read(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Returns the text of capture group 1 for each match, so a pattern passed here needs a capturing
// group, and further groups before it must be non-capturing.
std::vector<std::string> FindAll(const std::string& text, const std::regex& pattern) {
  return {std::sregex_token_iterator(text.begin(), text.end(), pattern, 1), {}};
}

struct Sources {
  std::vector<std::string> paths;  // of files and folders: "/src/game/boss/api.h"
  std::vector<fs::path> documents;
  std::unordered_set<std::string> words;  // of the code

  Sources() {
    // The root is listed without descending, so other folders beside the named ones stay out. A
    // named folder that is missing makes the iterator throw.
    for (const auto& entry : fs::directory_iterator(kRoot))
      if (entry.is_regular_file()) Add(entry.path());
    for (const char* folder : {"src", "realm", "data", "docs", "tests", "tools", "benches"})
      for (const auto& entry : fs::recursive_directory_iterator(kRoot / folder)) Add(entry.path());
  }
  void Add(const fs::path& path) {
    // The leading slash makes HasPath compare whole components: "/src/game/boss/api.h" ends with
    // "/boss/api.h" but not with "/oss/api.h".
    paths.push_back("/" + path.lexically_relative(kRoot).string());
    const std::string extension = path.extension();
    if (extension == ".md") documents.push_back(path);
    if (extension != ".h" && extension != ".cpp") return;
    const std::string text = Read(path);
    const auto is_part = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    // Splits the text into runs of letters, digits and underscores. Words in comments and strings
    // count too.
    for (auto end = text.begin(); end != text.end();) {
      const auto begin = std::find_if(end, text.end(), is_part);
      end = std::find_if_not(begin, text.end(), is_part);
      words.emplace(begin, end);
    }
  }

  // Paths may begin at any folder, as in includes and documents: "boss/api.h".
  bool HasPath(std::string path) const {
    if (path.ends_with('/')) path.pop_back();
    return std::ranges::any_of(paths, [&](const std::string& known) { return known.ends_with("/" + path); });
  }
  static bool HasFolder(const std::string& name) {
    // A name with '<' is a placeholder and passes without a lookup.
    return name.find('<') != name.npos || fs::is_directory(kRoot / name) ||
           fs::is_directory(kRoot / "src/game" / name);
  }
};

TEST(Documents, NameOnlyWhatExists) {
  // A link target can't contain ':', which leaves out web addresses. A cell only looks ahead at
  // its closing bar, because that bar also opens the next cell: "| folder | use |" gives "folder"
  // and "use".
  const std::regex code("`([^`]+)`"), link("\\]\\(([^):]+)\\)"), cell("\\| *([^|]*?) *(?=\\|)"),
      quoted("\"[^\"]*\""), path("(?!res/)\\w[\\w.-]*(?:/[\\w.-]+)+/?|\\w+\\.(?:h|cpp|md|tbl|ui)"),
      name("\\b([A-Z]\\w*[a-z]\\w*|k[A-Z]\\w+)");  // of a class, a function, a constant
  const std::set<std::string> of_folders = {"folder", "feature", "read"};  // heads of columns

  const Sources sources;
  // Without documents the loop below would check nothing and pass.
  EXPECT_GT(sources.documents.size(), 5u);
  for (const fs::path& document : sources.documents) {
    std::istringstream text(Read(document));
    std::vector<std::string> heads;
    int number = 0;
    for (std::string line; std::getline(text, line);) {
      const std::string where = document.string() + ":" + std::to_string(++number) + ": ";
      // Inline code is cut out first, so a sample link inside backticks isn't followed.
      for (const std::string& target : FindAll(std::regex_replace(line, code, ""), link))
        EXPECT_TRUE(fs::exists(document.parent_path() / target)) << where << target;
      for (const std::string& said : FindAll(line, code)) {
        const bool is_path = std::regex_match(said, path);
        EXPECT_TRUE(!is_path || sources.HasPath(said)) << where << said;
        if (is_path) continue;
        for (const std::string& word : FindAll(std::regex_replace(said, quoted, ""), name))
          EXPECT_TRUE(sources.words.contains(word)) << where << word;
      }

      const std::vector<std::string> cells = FindAll(line, cell);
      // The first row after a line without cells becomes the heads, and a line without cells
      // clears them for the next table.
      if (heads.empty() || cells.empty()) heads = cells;
      for (size_t i = 0; i < std::min(cells.size(), heads.size()); ++i) {
        if (!of_folders.contains(heads[i])) continue;
        for (const std::string& folder : FindAll(cells[i], code))
          EXPECT_TRUE(Sources::HasFolder(folder)) << where << folder;
      }
    }
  }
}

TEST(Documents, NameTheNextFreeCommand) {
  std::map<int, fs::path> taken;  // numbers of the system General, by feature
  for (const auto& entry : fs::recursive_directory_iterator(kRoot / "src")) {
    if (entry.path().extension() != ".h") continue;
    const std::string text = Read(entry.path()), general = "ProtocolIDConst::General";
    // kSys counts only in a header that sets it to the General system; there "kSys, 12" yields 12.
    const std::string system =
        text.find("kSys = " + general) == text.npos ? general : "(?:kSys|" + general + ")";
    for (const std::string& number : FindAll(text, std::regex(system + ", (\\d+)"))) {
      const fs::path feature = entry.path().parent_path();
      // try_emplace keeps the first feature seen, so a number may repeat within one folder but not
      // across two.
      EXPECT_EQ(taken.try_emplace(std::stoi(number), feature).first->second, feature) << "command " << number;
    }
  }
  const auto free = FindAll(Read(kRoot / "docs/ids.md"), std::regex("Next free number: (\\d+)"));
  // Stops here because free[0] and rbegin() below need non-empty containers.
  ASSERT_FALSE(free.empty() || taken.empty());
  // The map is sorted, so its last key is the highest number: with 3 and 7 taken, 8 passes and 7
  // fails.
  EXPECT_GT(std::stoi(free[0]), taken.rbegin()->first) << "the next free number in docs/ids.md";
}

}  // namespace
