// Locks files against other processes, until it or the process ends.
#pragma once
#include <string>

class FileLock {
 public:
  FileLock() = default;
  FileLock(const FileLock&) = delete;
  ~FileLock() { Release(); }
  // False while another process has the lock. True if the file can't be created, as then no process can lock
  // it.
  bool Take(const std::string& path);
  void Release();

 private:
  int file_ = -1;
};
