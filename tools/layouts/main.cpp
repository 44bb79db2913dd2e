// layouts FOLDER: converts the layouts in it that are newer than their tables.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "tools/layouts/layouts.h"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("layouts FOLDER"), 2;
  const auto own_time = fs::last_write_time(fs::read_symlink("/proc/self/exe"));
  bool failed = false;
  for (const auto& entry : fs::directory_iterator(arguments[1])) {
    const fs::path source = entry.path(), target = fs::path(source).replace_extension(".tbl");
    if (source.extension() != ".ui") continue;
    if (fs::is_symlink(target))
      throw std::runtime_error(target.string() + " is there, and so is its short form");
    const auto newest = std::max(own_time, fs::last_write_time(source));
    if (fs::exists(target) && fs::last_write_time(target) > newest) continue;
    std::stringstream stream;
    stream << std::ifstream(source).rdbuf();
    std::string text = stream.str();
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);  // Windows editors write this mark, and \r
    std::erase(text, '\r');
    const LayoutTable table = ConvertLayout(text);
    const std::string name = fs::canonical(source).string();
    for (const std::string& fault : table.faults)
      std::fprintf(stderr, "%s:%s\n", name.c_str(), fault.c_str());
    failed |= table.text.empty();
    if (!table.text.empty()) std::ofstream(target) << table.text;
    if (!table.text.empty() && !table.faults.empty())  // so that each build shows its warnings
      fs::last_write_time(target, newest - std::chrono::hours(1));
  }
  return failed;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
