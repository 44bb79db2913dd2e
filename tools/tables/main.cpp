// tables FOLDER: writes out the short forms in it and below. Names all tables there that are broken: the client would notice it only where a
// player needs them.
#include <cstdio>
#include <vector>

#include "core/table_reader.h"
#include "tools/files.h"
#include "tools/tables/tables.h"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("tables FOLDER"), 2;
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
        UpdateFile(target, table);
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
