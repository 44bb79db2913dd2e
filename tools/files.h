// Files of the programs that prepare the data.
#pragma once
#include <filesystem>
#include <fstream>
#include <sstream>

inline std::string ReadFile(const std::filesystem::path& path) {
  std::stringstream stream;
  stream << std::ifstream(path).rdbuf();
  std::string text = stream.str();
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);  // Windows editors write this mark
  return text;
}

// Only if the text is another one, as a running client may be reading the file. Dates don't tell: a backup that comes back is older.
inline void UpdateFile(const std::filesystem::path& path, const std::string& text) {
  if (ReadFile(path) != text) std::ofstream(path) << text;
}
