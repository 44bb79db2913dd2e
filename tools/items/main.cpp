// items FOLDER: makes the packs item_cfg/item_pack_N.tbl of the features' tables items/*.tbl, when one of these is newer.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "tools/items/items.h"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("items FOLDER"), 2;
  const fs::path target = fs::path(arguments[1]) / "item_cfg", done = target / "done";
  auto newest = fs::last_write_time(fs::read_symlink("/proc/self/exe"));
  std::map<std::string, std::string> tables;
  for (const auto& file : fs::directory_iterator(fs::path(arguments[1]) / "items")) {
    if (file.path().extension() != ".tbl") continue;
    newest = std::max(newest, fs::last_write_time(file));
    std::stringstream text;
    text << std::ifstream(file.path()).rdbuf();
    tables[fs::canonical(file).string()] = text.str();
  }
  if (fs::exists(done) && fs::last_write_time(done) > newest) return 0;
  const std::map<int, std::string> packs = JoinItems(tables);
  fs::remove_all(target);
  fs::create_directories(target);
  for (const auto& [number, text] : packs)
    std::ofstream(target / ("item_pack_" + std::to_string(number) + ".tbl")) << text;
  std::ofstream(done).flush();
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
