/*
 * Finds, reads and replaces files. Logical paths go through getFullPath, which tries the search
 * paths in order and lets Find match the names against the folder listings that List keeps in
 * `folders_`. The reading functions share Read, and writeText and copyFile share Replace. The
 * FileUtils object, the package path and the data path all come from the engine, so one must exist
 * before they are used.
 */
#include "engine/io/files.h"

#include <openssl/evp.h>
#include <sys/stat.h>
#include <zlib.h>

#include <filesystem>
#include <fstream>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/codec.h"

namespace fs = std::filesystem;

namespace {

std::string Lower(std::string_view text) {
  std::string lower(text);
  // Changes ASCII letters only, whatever the locale, and leaves the bytes of UTF-8 characters
  // alone.
  for (char& c : lower)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return lower;
}

// Folders end in a separator.
bool IsWithin(const std::string& folder, const fs::path& path) {
  // Compares text, so the path needn't exist. "/data/../etc/x" becomes "/etc/x", which doesn't
  // start with "/data/". The separator at the end keeps "/data2/x" out, and the folder itself
  // isn't within itself.
  std::string full = path.lexically_normal().string(), root = fs::path(folder).lexically_normal().string();
  return full.size() > root.size() && full.starts_with(root);
}

bool IsFile(const std::string& path) {
  struct stat info;
  return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode);
}

int64_t Nanoseconds(timespec time) { return int64_t(time.tv_sec) * 1'000'000'000 + time.tv_nsec; }

std::string PackagePath() {
  // An absolute package path replaces the working directory here. The empty last part adds the
  // separator.
  return (fs::current_path() / Engine::Instance->GetOptions().package_path / "").lexically_normal().string();
}

std::string Read(const std::string& path, int64_t limit = INT64_MAX) {
  std::string full = Engine::Get<FileUtils>().getFullPath(path), text;
  if (full.empty()) return {};
  std::error_code error;
  auto size = int64_t(fs::file_size(full, error));
  if (error) return {};
  text.resize(size_t(std::min(size, limit)));
  std::ifstream file(full, std::ios::binary);
  file.read(text.data(), std::streamsize(text.size()));
  // The file may have become shorter since its size was taken.
  text.resize(size_t(file.gcount()));
  return text;
}

// Writes a new file beside the old one, and replaces that only once the new one is complete.
template <class F>
bool Replace(const std::string& path, F fill) {
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
  std::string fresh = path + ".new";
  fill(fresh, error);
  if (!error) fs::rename(fresh, path, error);
  if (!error) return true;
  // Logged before the cleanup, which overwrites `error`.
  LogWarning("can't write " + path + ": " + error.message());
  fs::remove(fresh, error);
  return false;
}

}  // namespace

FileUtils::FileUtils() { setSearchPaths({""}); }

void FileUtils::setSearchPaths(const std::vector<std::string>& paths) {
  search_paths_.clear();
  folders_.clear();
  for (const std::string& path : paths) {
    const fs::path root = path.starts_with("./") ? fs::current_path() : fs::path(PackagePath());
    // With the package in "/app/", "res" becomes "/app/res/" and "" becomes "/app/". The normal
    // form lets the next line recognize duplicates, of which the first keeps its place.
    std::string full = (root / path / "").lexically_normal().string();
    if (std::find(search_paths_.begin(), search_paths_.end(), full) == search_paths_.end())
      search_paths_.push_back(full);
  }
}

std::string FileUtils::getFullPath(const std::string& path) {
  // These paths skip the search, so their case must be exact.
  if (path.starts_with('/') || path.starts_with("./")) return IsFile(path) ? path : "";
  // A folder of that name doesn't count, and the next search path is tried.
  for (const std::string& root : search_paths_)
    if (std::string full = Find(root, path); !full.empty() && IsFile(full)) return full;
  return {};
}

// Names are mostly exact, so the folder is first tried as it is written. Only if that fails it is searched
// for without regard to case.
std::string FileUtils::Find(const std::string& root, std::string_view path) {
  const size_t name_at = path.rfind('/') + 1;  // 0 when there is no folder
  std::string folder = root + std::string(path.substr(0, name_at));
  const Folder* found = List(folder);
  if (!found && name_at) {
    found = List(folder = root);
    for (size_t at = 0, end; found && at < name_at; at = end + 1) {
      // Replaces one folder name at a time by its real one. In "Res/Fonts/a.ttf" `name_at` is 10:
      // "Res" (0 to 3) may become "res/", then "Fonts" (4 to 9) "fonts/", and at 10 the loop ends.
      // A name that isn't found ends it early, with `found` null.
      end = path.find('/', at);
      const std::string* name = found->Find(std::string(path.substr(at, end - at)));
      found = name ? List(folder += *name + "/") : nullptr;
    }
  }
  const std::string* name = found ? found->Find(std::string(path.substr(name_at))) : nullptr;
  return name ? folder + *name : "";
}

const std::string* FileUtils::Folder::Find(const std::string& name) const {
  auto found = names.find(name);
  if (found == names.end()) found = names.find(Lower(name));
  return found == names.end() ? nullptr : &found->second;
}

// Keeps the names until the folder's modification time changes. A second change within a tick of the file
// system's clock doesn't change that time, so a folder that was listed so soon after a change is listed
// again.
const FileUtils::Folder* FileUtils::List(const std::string& path) {
  constexpr int64_t kTick = 20'000'000;
  struct stat info;
  if (stat(path.c_str(), &info) || !S_ISDIR(info.st_mode)) return nullptr;
  int64_t changed = Nanoseconds(info.st_mtim);
  // Insertions into an unordered_map don't move its elements, so a pointer from an earlier call
  // holds while other folders are listed. setSearchPaths ends it, and a new listing of the same
  // folder replaces the names.
  Folder& folder = folders_[path];
  // A listing made 5 ms after the change is made again at the next call; one made 21 ms after it
  // is kept.
  if (folder.changed == changed && folder.listed > changed + kTick) return &folder;
  // Taken before the names are read, so a slow listing doesn't pass for a later one.
  timespec now;
  clock_gettime(CLOCK_REALTIME, &now);
  // This empties `names` as well, so deleted files disappear.
  folder = {changed, Nanoseconds(now)};
  std::error_code error;
  for (auto& entry : fs::directory_iterator(path, error)) {
    std::string name = entry.path().filename().string();
    // emplace keeps an existing entry and the next line overwrites it. With "A.txt" and "a.txt" in
    // one folder, each is therefore found by its own name, in whatever order they come.
    folder.names.emplace(Lower(name), name);
    folder.names[name] = name;
  }
  return &folder;
}

std::string GetInnerPathRoot(const std::vector<std::string>&) { return PackagePath(); }

bool IsInside(const std::string& folder, const std::string& path) {
  fs::path root = fs::path(folder) / "";
  // The system would end the path at a zero byte and so open another one than was checked here.
  return path.find('\0') == path.npos && fs::path(path).is_relative() && IsWithin(root.string(), root / path);
}

bool IsForData(const std::string& folder) {
  std::error_code missing;
  // The first file in a new folder is one of these, also on a full disk or if the client is killed.
  for (const char* own :
       {"defaults.txt", "defaults.txt.new", "update.lock", "client_crash.txt", "client_crash.old.txt"})
    if (fs::exists(fs::path(folder) / own, missing)) return true;
  // A folder that doesn't exist yet sets `missing`, and may be used.
  return fs::is_empty(folder, missing) || missing;
}

namespace UtilEx {

std::string getDataPath() { return Engine::Instance->GetOptions().data_path; }

std::string readText(const std::string& path) { return Read(path); }

std::string readZipText(const std::string& path) {
  std::string zipped = Read(path);
  std::optional<std::string> text = Unzip(zipped);
  if (!text && !zipped.empty()) LogWarning("can't unzip " + path);
  return text.value_or("");
}

bool writeText(const std::string& path, std::string_view text) {
  return Replace(path, [&](const std::string& fresh, std::error_code& error) {
    std::ofstream file(fresh, std::ios::binary);
    file.write(text.data(), std::streamsize(text.size()));
    // Closing writes out what is still buffered, so a full disk shows up before the old file is
    // replaced.
    file.close();
    if (!file) error = std::make_error_code(std::errc::io_error);
  });
}

bool copyFile(const std::string& from, const std::string& to) {
  return Replace(to, [&](const std::string& fresh, std::error_code& error) {
    // For a missing source this is "", the copy fails, and the old target stays.
    std::string full = Engine::Get<FileUtils>().getFullPath(from);
    fs::copy_file(full, fresh, fs::copy_options::overwrite_existing, error);
  });
}

bool moveFile(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::create_directories(fs::path(to).parent_path(), error);
  fs::rename(from, to, error);
  // The source is removed only once the copy is complete.
  return !error || (copyFile(from, to) && removeFile(from));  // to another disk
}

bool removeFile(const std::string& path) {
  std::error_code error;
  if (!fs::is_directory(path, error)) {
    // A path that doesn't exist is no error, so removing it twice succeeds.
    fs::remove(path, error);
  } else if (IsWithin(getDataPath(), path)) {
    fs::remove_all(path, error);
  } else {
    error = std::make_error_code(std::errc::operation_not_permitted);
  }
  if (error) LogWarning("can't remove " + path + ": " + error.message());
  return !error;
}

bool checkFile(const std::string& path, const std::string& md5, int64_t size) {
  std::string full = Engine::Get<FileUtils>().getFullPath(path);
  std::error_code error;
  // The size is compared first, as the MD5 needs the whole file in memory.
  return !full.empty() && (size == -1 || int64_t(fs::file_size(full, error)) == size) &&
         (md5.empty() || md5Data(Read(full)) == Lower(md5));
}

std::string md5Data(std::string_view data) {
  uint8_t digest[16];
  EVP_Digest(data.data(), data.size(), digest, nullptr, EVP_md5(), nullptr);
  std::string hex;
  for (uint8_t byte : digest) {
    // High half first: 0x3f gives "3", then "f".
    hex += "0123456789abcdef"[byte >> 4];
    hex += "0123456789abcdef"[byte & 15];
  }
  return hex;
}

uint32_t getFileKey(const std::string& path, int length) {
  // A file shorter than `length` counts whole.
  std::string start = Read(path, length);
  return uint32_t(crc32(0, reinterpret_cast<const Bytef*>(start.data()), uInt(start.size())));
}

}  // namespace UtilEx
