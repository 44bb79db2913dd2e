// tables FOLDER: writes out the short forms in it and below that are newer than their tables.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <vector>

#include "tools/tables/tables.h"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("tables FOLDER"), 2;
  const auto own_time = fs::last_write_time(fs::read_symlink("/proc/self/exe"));
  std::vector<fs::path> sources;
  for (const auto& entry : fs::recursive_directory_iterator(arguments[1]))
    if (entry.path().extension() == ".each") sources.push_back(entry.path());
  bool failed = false;
  for (const fs::path& source : sources) try {
      std::stringstream text;
      text << std::ifstream(source).rdbuf();
      for (const auto& [name, table] : WriteOutTables(source.stem(), text.str())) {
        const fs::path target = source.parent_path() / (name + ".tbl");
        if (fs::is_symlink(target))
          throw std::runtime_error(" " + target.string() + " is there, and so is its short form");
        const auto newest = std::max(own_time, fs::last_write_time(source));
        if (!fs::exists(target) || fs::last_write_time(target) <= newest) std::ofstream(target) << table;
      }
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%s\n", fs::canonical(source).c_str(), error.what());
      failed = true;
    }
  return failed;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
