// layouts FOLDER: converts the layouts in it to tables.
#include <cstdio>

#include "tools/files.h"
#include "tools/layouts/layouts.h"

namespace fs = std::filesystem;

// Converts each .ui file that lies directly in the folder to a .tbl beside it. Faults go to stderr
// under the file's real path. A layout with errors leaves its table as it was and makes the exit
// code 1, but the loop goes on to the next file.
int main(int count, char** arguments) try {
  if (count != 2) return std::puts("layouts FOLDER"), 2;
  bool failed = false;
  for (const auto& entry : fs::directory_iterator(arguments[1])) {
    const fs::path source = entry.path(), target = fs::path(source).replace_extension(".tbl");
    if (source.extension() != ".ui") continue;
    if (fs::is_symlink(target))
      throw std::runtime_error(target.string() + " is there, and so is its short form");
    std::string text = ReadFile(source);
    std::erase(text, '\r');  // of Windows editors
    const LayoutTable table = ConvertLayout(text);
    const std::string name = fs::canonical(source).string();
    for (const std::string& fault : table.faults)
      std::fprintf(stderr, "%s:%s\n", name.c_str(), fault.c_str());
    // Warnings alone still leave text in the table, so they don't count as failure.
    failed |= table.text.empty();
    if (!table.text.empty()) UpdateFile(target, table.text);
  }
  return failed;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
