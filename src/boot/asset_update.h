// The start-up task that brings the client's files up to the version of the update host.
//
// Downloads go to temp/<version>/ of the data folder, and to main/ once all of them are there. Files in main/
// take precedence over the package. The version file is installed last, so the next start continues an
// interrupted update. Only one client updates at a time: a second one waits until the update is done.
#pragma once
#include <future>
#include <map>

#include "boot/loader_task.h"
#include "engine/io/file_lock.h"
#include "engine/io/http.h"

class AssetUpdate : public LoaderTask {
 public:
  enum State {
    STATE_FETCH_INFO = 0,  // version file
    STATE_FETCH_LIST = 1,  // file list of the version
    STATE_FETCH_FILE = 2,
    STATE_MOVE = 3,  // installing
    STATE_DONE = 4,
    STATE_ERROR = -1,
    STATE_FATAL = -2,
    STATE_DISK = -3,  // full or not writable
  };
  static constexpr int MAX_REQ = 5;         // downloads at once
  static constexpr int MAX_RETRY = 16;      // of a file
  static constexpr double RETRY_DELAY = 2;  // seconds until the next download after a failure
  static constexpr int MAX_MOVE = 32;       // installed in one frame

  static void ForgetVersion();  // the next update asks the host for it

  const char* Name() const override { return "asset_update"; }
  void Start() override;
  TaskStatus Update(double elapsed) override;
  void Stop() override;
  void NetStateChanged(int state) override;

  void Pause() { is_paused = true; }
  void Resume();
  void SetWifiFlag(int flag) { wifi_flag = flag; }
  // False if all files are empty.
  bool HasDownloads() const { return state == STATE_FETCH_FILE && size_done < size_total; }

  State state = STATE_FETCH_INFO;
  int net_state = -1;
  int wifi_flag = -1;  // downloading over mobile data: -1 not asked yet, 1 allowed, 0 not
  bool is_paused = false;
  int64_t speed = 0;                                     // bytes a second
  int64_t size_total = 0, size_done = 0, size_pend = 0;  // bytes
  int file_total = 0, file_moved = 0;

 private:
  enum FileType { FILE_TYPE_DIR = 0, FILE_TYPE_RES = 1, FILE_TYPE_MOD = 2, FILE_TYPE_ZIP = 3 };
  enum FileState {
    FILE_STATE_ADD,
    FILE_STATE_REQ,
    FILE_STATE_DONE,
    FILE_STATE_CALL,
    FILE_STATE_MOVE,
    FILE_STATE_ERROR
  };
  struct File {
    int64_t ver = 0, size = -1;  // -1: unknown
    std::string md5;             // "": unknown
    int type = FILE_TYPE_RES;
    void (AssetUpdate::*func)() = nullptr;  // called after the download
    bool filtered = false;  // the package has it, or it is fetched when needed: the old copy is deleted
    FileState state = FILE_STATE_ADD;
    int retry = 0;
    bool at_art_host = false;  // the last try
    bool IsForSecondHost() const { return retry % 4 == 3; }
    double GetTimeout() const { return double(std::max<int64_t>(size, 0)) / 10000 + 5 * retry + 5; }
  };

  void Begin(bool ask_version);
  void AddFile(const std::string& path, File file, bool forced = false);
  void Fetch();
  void HandleFetched();
  bool IsPaused() const;
  void Request(const std::string& path, File& file);
  void OnDownloaded(const std::string& local, bool succeeded);
  void OnVersionFetched(const std::string& text);
  void FailTry(const std::string& path, File& file);
  void OnVersion();
  void OnList();
  bool IsInstalled(const std::string& path, const Value& old, const Value& offered) const;
  bool NeedsNoCopy(const std::string& path, const Value& offered) const;
  bool IsWhole();
  void Install();
  bool InstallFile(const std::string& path, const File& file);

  void Finish(const char* how);
  void Fail(const char* why, State state = STATE_ERROR);
  bool CanWrite(int64_t size) const;
  void FailFatal(const std::string& path);
  std::string Url(const std::string& path, const File& file) const;
  std::string TempPath(const std::string& path) const;

  TaskStatus task_status_ = TASK_STATUS_NONE;
  FileLock lock_;
  Ref<HttpDownloader> downloader_;
  Ref<HttpRequester> version_requester_;
  std::string version_text_;    // the version file
  bool version_asked_ = false;  // in this start, not in an earlier one
  std::future<void> flushing_;  // of the installed files
  std::map<std::string, File> update_list_;
  std::map<std::string, std::string> requested_;  // local path: path
  std::string path_temp_, path_main_, list_path_;
  Value unpacked_;         // sizes of unpacked files by path
  Value packed_;           // the package's own file list
  double delay_time_ = 0;  // no request before this time
  bool art_host_first_ = true;
  int64_t main_version_ = 0, temp_version_ = 0;
};
