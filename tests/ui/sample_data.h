// Layouts and records of windows for tests, in tests/ui/data.
#pragma once
#include <filesystem>

#include "engine/engine.h"
#include "engine/io/files.h"

inline void AddSampleData() {
  auto& files = Engine::Get<FileUtils>();
  auto paths = files.getSearchPaths();
  paths.insert(paths.begin(), std::filesystem::absolute(SOURCE_FOLDER "/tests/ui/data/").string());
  files.setSearchPaths(paths);
}
