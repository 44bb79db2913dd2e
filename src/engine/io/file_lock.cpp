/*
 * Holds an flock on an open file, and so keeps the file open until Release.
 */
#include "engine/io/file_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

bool FileLock::Take(const std::string& path) {
  if (file_ >= 0) return true;
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  file_ = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  // LOCK_NB makes flock fail with EWOULDBLOCK at once instead of waiting for the other process.
  if (file_ < 0 || flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
  Release();
  return false;
}

void FileLock::Release() {
  if (file_ >= 0) close(std::exchange(file_, -1));
}
