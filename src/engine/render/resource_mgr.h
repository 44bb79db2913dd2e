// Loads sheets and other files while the client runs: from the disk, else from the download address.
#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/worker.h"
#include "engine/render/picture.h"

class ResourceMgr {
 public:
  // `path` is the sheet's picture, "res/xui/mainui.png". Each load that returns true needs one release. A
  // missing sheet counts as loaded if there is a painter for its pictures.
  bool loadPlist(const std::string& path);
  bool IsLoaded(const std::string& path) const;  // so that another load takes no time
  // Whether there are files of a sheet. If not they are looked for at the download address, and there later.
  bool Seek(const std::string& path);
  using Done = std::function<void(const std::string& path, bool ok)>;
  int asyncLoadPlist(const std::string& path, Done done);    // calls `done` in a later frame
  int asyncLoadTexture(const std::string& path, Done done);  // any file, sounds too
  void abortAsyncLoad(const std::string& path, int id);      // `done` isn't called any more
  // Unused sheets are kept for the next load, until releaseUnused or until their memory is needed.
  void releasePlist(const std::string& path, int loads = 1, bool at_once = false);
  void releaseUnused();
  bool IsLoadingSheets() const;  // their animations are still empty
  void setDownloadUrl(const std::string& url) {  // ends in a slash
    if (std::exchange(download_url_, url) != url) next_try_.clear(), missing_.clear();
  }
  const std::string& getDownloadUrl() const { return download_url_; }

 private:
  struct Sheet {
    int loads = 0;
    std::vector<Weak<Picture>> pictures;  // empty: the sheet is painted
    std::vector<Ref<Picture>> held;       // the same, while the sheet is in use
  };
  struct Waiting {
    std::string path;
    bool is_sheet;
    Done done;
  };
  struct Files;
  static Files Find(const std::string& path, bool is_sheet);
  int Ask(const std::string& path, bool is_sheet, Done done);
  void Begin(const std::string& path, bool is_sheet);
  void Fetch(const std::string& file, const std::string& path, bool is_sheet);
  void FailAt(double time, const std::string& path);
  void Finish(const std::string& path, bool is_sheet, bool ok);
  bool Keep(Files& files);
  bool Hold(const std::string& path);
  bool HoldPainted(const std::string& path);

  std::unordered_map<std::string, Sheet> sheets_;
  std::map<int, Waiting> waiting_;                    // by id
  std::set<std::pair<std::string, bool>> under_way_;  // path and `is_sheet` of each load
  int last_id_ = 0;
  std::string download_url_;
  double no_downloads_until_ = 0;                     // as the server hasn't answered
  std::unordered_map<std::string, double> next_try_;  // by file: when it may be requested again
  std::unordered_map<std::string, double> missing_;   // by sheet: when its files are looked for again
  Worker worker_;                                     // the last, so that it ends first
};
