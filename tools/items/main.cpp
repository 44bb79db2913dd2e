// items FOLDER: makes the packs item_cfg/item_pack_N.tbl of the features' tables items/*.tbl.
#include <cstdio>

#include "tools/files.h"
#include "tools/items/items.h"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
  if (count != 2) return std::puts("items FOLDER"), 2;
  const fs::path folder = arguments[1], target = folder / "item_cfg";
  std::map<std::string, std::string> tables;
  // The full path is the key, so it is also what the errors of JoinItems name.
  for (const auto& file : fs::directory_iterator(folder / "items"))
    if (file.path().extension() == ".tbl") tables[fs::canonical(file).string()] = ReadFile(file);
  std::map<fs::path, std::string> packs;
  // JoinItems throws before anything in the target is touched, so a broken table leaves the old
  // packs as they were.
  for (const auto& [number, text] : JoinItems(tables))
    packs[target / ("item_pack_" + std::to_string(number) + ".tbl")] = text;
  fs::create_directories(target);
  // Removes whatever is not among the new packs, such as a pack that has lost its last item.
  for (const auto& file : fs::directory_iterator(target))
    if (!packs.contains(file)) fs::remove(file);
  for (const auto& [path, text] : packs) UpdateFile(path, text);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
