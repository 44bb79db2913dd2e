#include "boot/asset_update.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "boot/load_script.h"
#include "boot/main_loader.h"
#include "core/debug.h"
#include "core/json.h"
#include "core/main_prober.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "core/reload.h"
#include "core/table_reader.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"

namespace {

const std::string kVersionFile = "version.txt";
// Sizes of the installed files: lists only have those of packed files.
const std::string kSizesFile = "sizes.txt";
// In the temporary folder: file lists of versions whose installation has begun but not ended.
const std::string kBegunLists = "begun/";

// Models that aren't in the package are fetched when they are first seen.
bool IsModel(const std::string& path) {
  static const std::set<std::string> folders{"chibang", "monster", "mount", "peri",
                                             "pet",     "role",    "wuqi",  "spirit"};
  size_t at = path.find("res/");
  if (at == std::string::npos) return false;
  at += 4;
  return folders.contains(path.substr(at, path.find('/', at) - at));
}
// Other art that the package lists but lacks is also fetched when it is first needed, except that of windows.
bool IsFetchedLater(const std::string& path) {
  for (const char* needed :
       {"res/xui/", "res/other", "res/stage", "res/fonts/", "res/ps/", "/small.jpg", ".txt"})
    if (path.find(needed) != path.npos) return false;
  return path.starts_with("data/res/");
}
bool IsInPackage(const std::string& path) {
  const size_t start = path.starts_with("data/") ? 5 : 0;
  return UtilEx::checkFile(GetInnerPathRoot({}) + path.substr(start), "", -1);
}

Value ReadList(const std::string& path) {
  Value list;
  Guard([&] { list = ReadTables(UtilEx::readZipText(path), path); });
  return list;
}
// Compares entries of file lists.
bool IsSame(const Value& one, const Value& other) {
  return one && one["v"] == other["v"] && one["s"] == other["s"];
}

std::string TempFolder() { return UtilEx::getDataPath() + "temp/"; }

// Waits until all written files would survive a power cut.
void FlushFiles(const std::string& path) {
  const int folder = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (folder < 0) return;
  syncfs(folder);
  close(folder);
}

}  // namespace

void AssetUpdate::ForgetVersion() { UtilEx::removeFile(TempFolder() + kVersionFile); }

void AssetUpdate::Start() {
  if (task_status_) return;
  path_temp_ = TempFolder();
  path_main_ = UtilEx::getDataPath() + "main/";
  task_status_ = TASK_STATUS_FINE;
  net_state = PlatformAdapter::GetNetState();
  unpacked_ = ReadJson(UtilEx::readText(path_main_ + kSizesFile));
  if (!unpacked_.IsTable()) unpacked_ = Value::NewTable();
}

TaskStatus AssetUpdate::Update(double) {
  if (!task_status_) return TASK_STATUS_NONE;
  if (!downloader_) {
    if (!lock_.Take(UtilEx::getDataPath() + "update.lock")) return task_status_;
    Begin(force_fetch_version);
  }
  speed = int64_t(downloader_->getDownloadSpeed());
  size_pend = downloader_->getDownloadSize();
  if (state >= STATE_FETCH_INFO && state <= STATE_FETCH_FILE)
    Fetch();
  else if (state == STATE_MOVE)
    Install();
  return task_status_;
}

void AssetUpdate::Stop() {
  downloader_ = nullptr;
  version_requester_ = nullptr;
  lock_.Release();
}

void AssetUpdate::NetStateChanged(int new_state) {
  Log("asset_update:NetStateChanged = " + std::to_string(new_state));
  net_state = new_state;
}

void AssetUpdate::Resume() {
  net_state = PlatformAdapter::GetNetState();
  is_paused = false;
}

// --- fetching ---

void AssetUpdate::Begin(bool ask_version) {
  downloader_ = Make<HttpDownloader>();
  downloader_->setCallback(
      Tie([this](const std::string& local, int result) { OnDownloaded(local, result > 0); }));
  version_requester_ = Make<HttpRequester>();
  version_requester_->setCallback(Tie(ON(OnVersionFetched)));
  requested_.clear();
  update_list_.clear();
  size_total = size_done = file_total = 0;
  state = STATE_FETCH_INFO;
  AddFile(kVersionFile, {.func = &AssetUpdate::OnVersion}, ask_version);
}

void AssetUpdate::AddFile(const std::string& path, File file, bool forced) {
  if (file.filtered) {
    file.state = FILE_STATE_CALL;
  } else {
    if (!forced && UtilEx::checkFile(TempPath(path), file.md5, file.size)) file.state = FILE_STATE_DONE;
    size_total += std::max<int64_t>(file.size, 0);
  }
  update_list_[path] = std::move(file);
  ++file_total;
}

void AssetUpdate::Fetch() {
  if (NOW_TIME < delay_time_) return;
  delay_time_ = 0;
  const State before = state;
  HandleFetched();
  if (task_status_ != TASK_STATUS_FINE) return;
  auto is = [](FileState wanted) { return [wanted](auto& entry) { return entry.second.state == wanted; }; };
  if (std::any_of(update_list_.begin(), update_list_.end(), is(FILE_STATE_ERROR)))
    return Fail("a file can't be fetched");
  if (before == STATE_FETCH_FILE &&
      std::all_of(update_list_.begin(), update_list_.end(), is(FILE_STATE_CALL))) {
    Log("OnFetched");
    const std::string begun = path_temp_ + kBegunLists + std::to_string(temp_version_);
    if (!UtilEx::copyFile(TempPath(list_path_), begun)) return FailFatal(list_path_);
    state = STATE_MOVE;
    return;
  }
  if (IsPaused()) return;
  for (auto& [path, file] : update_list_) {
    if (requested_.size() >= MAX_REQ || delay_time_) return;
    if (file.state == FILE_STATE_ADD) Request(path, file);
  }
}

void AssetUpdate::HandleFetched() {
  for (auto& [path, file] : update_list_) {
    if (file.state != FILE_STATE_DONE) continue;
    file.state = FILE_STATE_CALL;
    size_done += std::max<int64_t>(file.size, 0);
    if (file.func) return (this->*file.func)();  // changes update_list_
  }
}

// The version and the list are small enough for any network; the files wait for wifi or for the player's
// consent.
bool AssetUpdate::IsPaused() const {
  return is_paused || net_state < 1 || (HasDownloads() && net_state < 2 && wifi_flag != 1);
}

std::string AssetUpdate::Url(const std::string& path, const File& file) const {
  const Value& hosts = GLOBAL_CONFIG["param_list"];
  std::string host = file.IsForSecondHost() ? hosts["update_url2"].Str() : "";
  if (host.empty()) host = hosts["update_url"].Str();
  if (const std::string& art = Engine::Get<ResourceMgr>().getDownloadUrl(); file.at_art_host)
    host = art.substr(0, art.rfind("data/"));
  std::string escaped;
  for (char c : path) escaped += c == '/' ? "/" : UrlEncode({&c, 1});
  return host + escaped + "?v=" + std::to_string(file.ver);
}

std::string AssetUpdate::TempPath(const std::string& path) const {
  return path == kVersionFile ? path_temp_ + path : path_temp_ + std::to_string(temp_version_) + "/" + path;
}

void AssetUpdate::Request(const std::string& path, File& file) {
  // The art that a package lacks may be on another host, from which the rest of it is fetched later.
  file.at_art_host = art_host_first_ && !file.IsForSecondHost() && path.starts_with("data/res/") &&
                     packed_[path]["v"].Int() == file.ver;
  std::string url = Url(path, file), local = TempPath(path);
  Log("fetch host " + url);
  file.state = FILE_STATE_REQ;
  if (path == kVersionFile) return version_requester_->addRequest(url, "", file.GetTimeout());
  downloader_->addRequest(url, local, file.GetTimeout());
  requested_[local] = path;
}

// The version file is checked in memory: with a full disk the player can still enter if the client is up to
// date.
void AssetUpdate::OnVersionFetched(const std::string& text) {
  File& file = update_list_[kVersionFile];
  if (ReadJson(text)["version"].Int() <= 0) return FailTry(kVersionFile, file);  // a proxy's page, maybe
  version_text_ = text;
  version_asked_ = true;
  UtilEx::writeText(TempPath(kVersionFile), text);
  file.state = FILE_STATE_DONE;
}

void AssetUpdate::OnDownloaded(const std::string& local, bool succeeded) {
  auto request = requested_.extract(local);
  if (!request) return Fail("a file came that nobody asked for");
  const std::string& path = request.mapped();
  File& file = update_list_[path];
  if (succeeded && UtilEx::checkFile(local, file.md5, file.size)) {
    file.state = FILE_STATE_DONE;
    Log("fetch succ " + path);
  } else {
    Log("fetch fail " + path + " " + std::to_string(file.retry + 1));
    FailTry(path, file);
  }
}

void AssetUpdate::FailTry(const std::string& path, File& file) {
  MainProber::Instance->Warn(MainProber::EVENT_ASSET_RETRY, path, file.retry, file.GetTimeout());
  file.state = FILE_STATE_ADD;
  art_host_first_ = !file.at_art_host;  // each file would wait for a host that is down
  delay_time_ = NOW_TIME + RETRY_DELAY;
  if (path != kVersionFile && !CanWrite(file.size)) return Fail("the disk takes no files", STATE_DISK);
  // The host may have deleted the version that an earlier start has asked for.
  if (!version_asked_ && path != kVersionFile) return Begin(true);
  if (++file.retry < MAX_RETRY) return;
  MainProber::Instance->Warn(MainProber::EVENT_UPDATE_RETRY, path, file.retry);
  file.state = FILE_STATE_ERROR;
}

// --- comparing versions ---

void AssetUpdate::OnVersion() {
  if (!version_asked_) version_text_ = UtilEx::readText(TempPath(kVersionFile));
  Value offered = ReadJson(version_text_);
  temp_version_ = offered["version"].Int();
  main_version_ = PlatformAdapter::GetAssetsInfo()["version"].Int();
  // The numbers of two releases can't be compared: one would keep its first tables for ever.
  if (PlatformAdapter::IsOfOtherRelease(GLOBAL_CONFIG["local_config"])) main_version_ = 0;
  MainProber::Instance->Step2(400);
  if (temp_version_ <= 0) return Begin(true);
  if (main_version_ > temp_version_ || (main_version_ == temp_version_ && IsWhole()))
    return Finish("OnNothing");
  const Value& list = offered["file_list"];
  list_path_ = list["path"].Str();
  if (!IsInside(path_main_, list_path_)) return Fail("the host's version file names no file list");
  AddFile(list_path_,
          {temp_version_, list["size"].Int(-1), list["md5"].Str(), FILE_TYPE_RES, &AssetUpdate::OnList},
          true);
  state = STATE_FETCH_LIST;
}

void AssetUpdate::OnList() {
  Value list = ReadList(TempPath(list_path_)), installed = ReadList(list_path_);
  if (!list.IsTable()) return Fail("the file list can't be read");
  // If the client was killed while it installed a version, any file that this would change may be old or new.
  std::error_code none;
  for (const auto& file_list : std::filesystem::directory_iterator(path_temp_ + kBegunLists, none)) {
    Value begun = ReadList(file_list.path());
    if (!begun) continue;
    for (auto [key, file] : installed.Pairs())
      if (!IsSame(begun[key], file)) begun.Set(key, {{"t", file["t"]}});
    installed = begun;
  }
  packed_ = ReadList(GetInnerPathRoot({}) + list_path_);
  for (auto& [key, file] : list.Pairs()) {
    std::string path = key.Str();
    if (file["t"].Int() == FILE_TYPE_DIR || path == kVersionFile || path == list_path_) continue;
    if (!IsInside(path_main_, path)) return Fail("the file list leaves its folder");
    if (IsInstalled(path, installed[path], file)) continue;
    AddFile(path,
            {file["v"].Int(), file["s"].Int(-1), "", int(file["t"].Int()), nullptr, NeedsNoCopy(path, file)});
  }
  // What the version no longer has would hide the files of a later package, and tables are read from every file of their folder.
  for (auto& [key, file] : installed.Pairs())
    if (!list[key] && file["t"].Int() != FILE_TYPE_DIR) AddFile(key.Str(), {.filtered = true});
  state = STATE_FETCH_FILE;
}

// Crashes and full disks can truncate files, which nothing else would notice.
bool AssetUpdate::IsWhole() {
  if (std::filesystem::exists(path_temp_ + kBegunLists)) return false;
  packed_ = ReadList(PlatformAdapter::GetAssetsInfo()["file_list"]["path"].Str());  // files that main/ lacks
  for (auto& [path, file] : packed_.Pairs())
    if (file["t"].Int() != FILE_TYPE_DIR && !IsInstalled(path.Str(), file, file)) return false;
  return true;
}

bool AssetUpdate::IsInstalled(const std::string& path, const Value& old, const Value& offered) const {
  std::error_code missing;
  auto size = int64_t(std::filesystem::file_size(path_main_ + path, missing));
  if (missing) return NeedsNoCopy(path, offered);
  if (!IsSame(old, offered)) return false;
  if (offered["t"].Int() != FILE_TYPE_ZIP) return size == offered["s"].Int();
  return size > 0 && size == unpacked_[path].Int(size);
}

bool AssetUpdate::NeedsNoCopy(const std::string& path, const Value& offered) const {
  if (IsSame(packed_[path], offered)) return IsFetchedLater(path) || IsInPackage(path);
  return IsModel(path) && !IsInPackage(path);
}

// --- installing ---

void AssetUpdate::Install() {
  int moved = 0;
  for (auto& [path, file] : update_list_) {
    if (file.state != FILE_STATE_CALL || path == kVersionFile || path == list_path_) continue;
    if (moved == MAX_MOVE) return;
    if (!InstallFile(path, file)) return FailFatal(path);
    file.state = FILE_STATE_MOVE;
    ++moved, ++file_moved;
  }
  if (!flushing_.valid()) UtilEx::writeText(path_main_ + kSizesFile, WriteJson(unpacked_));
  // The last two files say what is installed, so all others have to be on the disk before.
  if (!flushing_.valid()) flushing_ = std::async(std::launch::async, FlushFiles, UtilEx::getDataPath());
  if (flushing_.wait_for(std::chrono::milliseconds(10)) != std::future_status::ready) return;
  for (const std::string& path : {list_path_, kVersionFile})
    if (!UtilEx::copyFile(TempPath(path), path_main_ + path)) return FailFatal(path);
  Finish("OnUpdated");
}

bool AssetUpdate::InstallFile(const std::string& path, const File& file) {
  if (file.filtered) {
    UtilEx::removeFile(path_main_ + path);
    return true;
  }
  if (file.type != FILE_TYPE_ZIP) return UtilEx::copyFile(TempPath(path), path_main_ + path);
  std::string text = UtilEx::readZipText(TempPath(path));
  unpacked_.Set(path, text.size());
  return !text.empty() && UtilEx::writeText(path_main_ + path, text);
}

// --- ends ---

void AssetUpdate::Finish(const char* how) {
  Log(how);
  state = STATE_DONE;
  task_status_ = TASK_STATUS_DONE;
  Version = std::max(main_version_, temp_version_);
  if (const Value config = GLOBAL_CONFIG["local_config"]; PlatformAdapter::IsOfOtherRelease(config))
    PlatformAdapter::SaveLocalConfig(config);
  UtilEx::removeFile(path_temp_);
  // A desktop keeps the version file, and so looks for the next one only when the update script tells it to.
  if (!IS_IOS_OR_ANDROID) UtilEx::writeText(TempPath(kVersionFile), version_text_);
  MainProber::Instance->Step2(500);
  ReloadTables();
  Engine::Get<Pictures>().ReleaseUnused();  // the loader screen has looked for sheets that are there now
  MainLoader::Instance->PushTask(::New<LoadScript>());
}

// Fetched files stay for the next start, which asks the host for the version again.
void AssetUpdate::Fail(const char* why, State how) {
  LogWarning("asset update: " + std::string(why));
  Log("OnError");
  ForgetVersion();
  state = how;
  task_status_ = TASK_STATUS_EXIT;
  MainProber::Instance->Warn(MainProber::EVENT_UPDATE_ERROR);
}

bool AssetUpdate::CanWrite(int64_t size) const {
  constexpr int64_t kLeast = 1 << 20;  // bytes: the size of the file list isn't known
  std::error_code unknown;
  const auto disk = std::filesystem::space(UtilEx::getDataPath(), unknown);
  const std::string probe = path_temp_ + "probe.txt";
  const bool can =
      (unknown || int64_t(disk.available) > std::max(size, kLeast)) && UtilEx::writeText(probe, "probe");
  UtilEx::removeFile(probe);
  return can;
}

void AssetUpdate::FailFatal(const std::string& path) {
  if (!CanWrite(update_list_[path].size)) return Fail("the disk takes no files", STATE_DISK);
  LogWarning("asset update: can't install " + path);
  Log("OnFatal");
  UtilEx::removeFile(TempPath(path));  // maybe it is broken: the next start fetches it again
  state = STATE_FATAL;
  task_status_ = TASK_STATUS_EXIT;
  MainProber::Instance->Warn(MainProber::EVENT_UPDATE_FATAL);
}
