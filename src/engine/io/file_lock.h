// Keeps other processes from the same files, until its end or that of the process.
#pragma once
#include <string>

class FileLock {
 public:
  FileLock() = default;
  FileLock(const FileLock&) = delete;
  ~FileLock() { Release(); }
  bool Take(
      const std::string& path);  // false while another one has it; where no file can be made, nobody has
  void Release();

 private:
  int file_ = -1;
};
