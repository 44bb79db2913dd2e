// Which layer may include which, and what a stored callback may capture.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

namespace fs = std::filesystem;

const std::map<std::string, std::set<std::string>> kMayInclude = {
    {"engine", {"engine"}},
    {"core", {"core", "engine"}},
    {"net", {"net", "core", "engine"}},
    {"boot", {"boot", "net", "core", "engine"}},
    {"ui", {"ui", "net", "core", "engine"}},
    {"game", {"ui", "net", "core", "engine", "feature.h"}},
    {"realm", {"realm", "net", "core", "engine"}},
};

// Classes of base features that every feature uses all the time, so that other features may include their
// headers.
const std::set<std::string> kShared = {"game/bag/bag_ctrl.h",
                                       "game/bag/bag_data.h",
                                       "game/bag/item_data.h",
                                       "game/guaji/guaji_ctrl.h",
                                       "game/role/role_data.h",
                                       "game/scene/scene.h",
                                       "game/sharedata/game_vo_manager.h",
                                       "game/sharedata/vo.h"};

// Everything may include an api.h, the types.h beside it, and the feature's own files. An api.h itself includes nothing
// but core and types.
bool Allowed(const std::string& layer, const fs::path& file, const std::string& include) {
  std::string top = include.substr(0, include.find('/'));
  const bool types = include.ends_with("/types.h");
  if (file.filename() == "api.h") return top == "core" || types;
  if (file.filename() == "types.h") return top == "core";
  if (types || include.ends_with("/api.h") || (layer == "game" && kShared.contains(include))) return true;
  std::string seen_as = file.filename() == "realm.cpp" ? "realm" : layer;
  if (kMayInclude.at(seen_as).contains(top)) return true;
  if (top != "game" || layer != "game") return false;
  auto feature = [](const std::string& path) { return path.substr(0, path.rfind('/')); };
  std::string own = file.parent_path().string();
  return own.find(feature(include).substr(0, include.find('/', 5))) != std::string::npos;
}

TEST(Layers, IncludeOnlyLowerLayers) {
  const std::regex include_line("^\\s*#include \"([^\"]+)\""), bad_capture("->On\\(\\[(this|&)"),
      bare_number("(RegisterProtocol|SendProto|[.>]On|[.>]Send)\\((\\d|From\\w+<.*>\\{\\S+ \\d)");
  for (const auto& [layer, allowed] : kMayInclude) {
    fs::path root = fs::path(SOURCE_FOLDER) / (layer == "realm" ? "realm" : "src/" + layer);
    if (!fs::exists(root)) continue;
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
      std::string extension = entry.path().extension().string();
      if ((extension != ".h" && extension != ".cpp") || entry.path().filename() == "test.cpp") continue;
      std::ifstream file(entry.path());
      std::string line;
      for (int number = 1; std::getline(file, line); ++number) {
        std::smatch match;
        bool fine = !std::regex_search(line, match, include_line) || Allowed(layer, entry.path(), match[1]);
        EXPECT_TRUE(fine) << entry.path() << ":" << number << ": " << line;
        EXPECT_FALSE(std::regex_search(line, bad_capture))
            << entry.path() << ":" << number
            << ": a callback that another object owns gets its owner as an argument";
        EXPECT_FALSE(std::regex_search(line, bare_number))
            << entry.path() << ":" << number << ": a message has its name in commands.h";
      }
    }
  }
}

// All headers that a file includes, directly or not, each with the file that names it.
void Reach(const fs::path& file, std::map<fs::path, fs::path>& reached) {
  const std::regex include_line("^#include \"([^\"]+)\"");
  std::ifstream text(file);
  for (std::string line; std::getline(text, line);) {
    std::smatch match;
    if (!std::regex_search(line, match, include_line)) continue;
    const fs::path included = fs::path(SOURCE_FOLDER) / "src" / match[1].str();
    if (fs::exists(included) && reached.emplace(included, file).second) Reach(included, reached);
  }
}

// A new line in an api.h would rebuild every feature.
TEST(Layers, TheHeaderOfAllFeaturesIncludesNoPorts) {
  std::map<fs::path, fs::path> reached;
  Reach(fs::path(SOURCE_FOLDER) / "src/game/feature.h", reached);
  EXPECT_GT(reached.size(), 50u);
  for (const auto& [file, by] : reached)
    EXPECT_NE(file.filename(), "api.h")
        << file << " is included by " << by << ": its types belong into a types.h";
}

// A role leaves the game by a restart, and no variable may keep data for the next one. Lists of registered objects are called `all...`: the
// objects leave them by themselves.
TEST(Layers, FeaturesKeepNothingBeyondARole) {
  const std::regex variable(
      "^\\s*static (?:inline )?(?!const |constexpr |inline )[^()=]*?[ *&](\\w+)(?: = .*|\\{.*\\})?;");
  for (const auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / "src/game")) {
    const std::string name = entry.path().filename().string();
    if ((!name.ends_with(".h") && !name.ends_with(".cpp")) || name == "test.cpp" || name == "realm.cpp")
      continue;
    std::ifstream file(entry.path());
    std::smatch match;
    for (std::string line; std::getline(file, line);) {
      const bool is_list = !std::regex_search(line, match, variable) || match[1].str().starts_with("all");
      EXPECT_TRUE(is_list) << entry.path() << ": " << line;
    }
  }
}

// Names that a file defines for others: "ItemCell", "BagApi::GetCount".
std::vector<std::string> NamesIn(const fs::path& path) {
  const std::regex space("^namespace ?(\\w*) \\{"),
      type("^(?:class|struct|enum class) (\\w+)(?: final)?(?: :| \\{|$)"),
      variable("^inline [^{;=]*\\b(\\w+)(?:\\{| =|;)");
  std::vector<std::string> names, spaces;  // without a name: the file's own namespace
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    std::smatch match;
    if (line.starts_with("}  // namespace")) spaces.pop_back();
    if (line.starts_with("namespace") && std::regex_search(line, match, space)) spaces.push_back(match[1]);
    if (std::find(spaces.begin(), spaces.end(), "") != spaces.end()) continue;
    if (!std::regex_search(line, match, line.starts_with("inline") ? variable : type)) continue;
    std::string name;
    for (const std::string& outer : spaces) name += outer + "::";
    names.push_back(name + match[1].str());
  }
  return names;
}

// The linker would mix up two classes of one name: a window would show another one's content, a call would
// reach another feature.
TEST(Sources, DefineEachNameOnce) {
  std::map<std::string, fs::path> found;
  for (const char* folder : {SOURCE_FOLDER "/src", SOURCE_FOLDER "/realm", SOURCE_FOLDER "/tests"})
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
      for (const std::string& name : NamesIn(entry.path())) {
        const auto [first, is_new] = found.emplace(name, entry.path());
        EXPECT_TRUE(is_new || first->second == entry.path())
            << name << " stands in " << first->second << " and in " << entry.path();
      }
    }
  EXPECT_FALSE(found.empty());
}

}  // namespace
