// Files of the package, of the updates installed over it, and of the client itself.
//
// Reading takes full paths and logical ones, such as "res/fonts/FZHTK.TTF", which are looked up in the search
// paths. Writing creates missing folders, and replaces a file completely or not at all. Failed functions
// return false or "", and log unexpected errors.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class FileUtils {
 public:
  FileUtils();  // only searches the package

  // Earlier paths win. All end in a separator. Relative ones are in the package, and those that begin with "./" in the working directory.
  const std::vector<std::string>& getSearchPaths() const { return search_paths_; }
  void setSearchPaths(const std::vector<std::string>& paths);

  // Ignores upper and lower case in logical paths. "": no such file.
  std::string getFullPath(const std::string& path);
  bool isFileExist(const std::string& path) { return !getFullPath(path).empty(); }

 private:
  struct Folder {
    int64_t changed = 0, listed = 0;                     // nanoseconds
    std::unordered_map<std::string, std::string> names;  // by their own and their lower-case form
    const std::string* Find(const std::string& name) const;
  };
  const Folder* List(const std::string& folder);
  std::string Find(const std::string& root, std::string_view path);

  std::vector<std::string> search_paths_;
  std::unordered_map<std::string, Folder> folders_;
};

// The folder of the package's own files.
std::string GetInnerPathRoot(const std::vector<std::string>& search_paths);

// False for a path that leads out of the folder. Every path from the network must be checked with it.
bool IsInside(const std::string& folder, const std::string& path);

// False for a folder with files that aren't the client's: it would replace some of them.
bool IsForData(const std::string& folder);

namespace UtilEx {

std::string getDataPath();  // ends in a separator
std::string readText(const std::string& path);
std::string readZipText(const std::string& path);  // a zlib or gzip stream
bool writeText(const std::string& path, std::string_view text);
bool copyFile(const std::string& from, const std::string& to);
bool moveFile(const std::string& from, const std::string& to);
bool removeFile(const std::string& path);  // also a folder of the data path, with all in it
// "" as the MD5 and -1 as the size stand for any.
bool checkFile(const std::string& path, const std::string& md5, int64_t size);
std::string md5Data(std::string_view data);  // in lower-case hex

// Tells versions of a file apart: the CRC-32 of its first `length` bytes, 0 when there is none. Servers hand
// out keys that are made the same way.
uint32_t getFileKey(const std::string& path, int length);

}  // namespace UtilEx
