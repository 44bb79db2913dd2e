// tables FOLDER: writes out the short forms in it and below that are newer than their tables. Names all tables there that are broken: the
// client would notice it only where a player needs them.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <vector>

#include "core/table_reader.h"
#include "tools/tables/tables.h"

namespace fs = std::filesystem;

static std::string ReadFile(const fs::path& path) {
  std::stringstream stream;
  stream << std::ifstream(path).rdbuf();
  std::string text = stream.str();
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);  // Windows editors write this mark
  return text;
}

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("tables FOLDER"), 2;
  const auto own_time = fs::last_write_time(fs::read_symlink("/proc/self/exe"));
  std::vector<fs::path> sources;
  bool failed = false;
  for (const auto& entry : fs::recursive_directory_iterator(arguments[1])) try {
      if (entry.path().extension() == ".each") sources.push_back(entry.path());
      if (entry.path().extension() == ".tbl" && entry.is_symlink())  // the others are made of these
        CheckTables(ReadFile(entry), fs::canonical(entry));
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s\n", error.what());
      failed = true;
    }
  for (const fs::path& source : sources) try {
      for (const auto& [name, table] : WriteOutTables(source.stem(), ReadFile(source))) {
        CheckTables(table, " its table " + name);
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
