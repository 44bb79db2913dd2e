/*
 * Fetches files that are missing from the resource folder. Requests are grouped by path in
 * download_list_, and Update starts the whole list whenever no download is running. Each file goes
 * to the temp folder first, and DownloadCallback moves it to its final place, takes it off the
 * list and calls everyone who asked for it. A failed file stays on the list for the next round,
 * until its tries are used up.
 */
#include "ui/media/res_manager.h"

#include "core/agent_adapter.h"
#include "core/config_manager.h"
#include "core/debug.h"
#include "core/http_client.h"
#include "core/process.h"
#include "core/require.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "ui/res_path.h"

MODULE(ResManager);

namespace {
constexpr int kMostTries = 10, kTileSize = 512;
constexpr double kPause = 1;  // seconds after a failed download
const std::string kRes = "res/";
}  // namespace

// Created after the init reply, when the channel's adapter has loaded.
void ResManager::Init() {
  Feature::Init();
  can_dynamic_download_ = AgentAdapter::Instance && AgentAdapter::Instance->IsDynamicDownloadRes();
  if (!can_dynamic_download_) return;
  temp_path_root_ = UtilEx::getDataPath() + "temp/data/res/";
  res_path_root_ = UtilEx::getDataPath() + "main/data/res/";
  // An empty setting stays empty instead of becoming "data/res/", as HostPath tests update_url2_
  // for emptiness.
  auto host = [](const char* name) {
    std::string url = GLOBAL_CONFIG["param_list"][name].Str();
    return url.empty() ? url : url + "data/res/";
  };
  update_url_ = host("update_url");
  update_url2_ = host("update_url2");
  Runner::Instance->AddRunObj(this, 16, "ResManager");
  Log("ResManager:Init()");
}

void ResManager::Delete() {
  CancelAll();
  Feature::Delete();
}

bool ResManager::IsFileExist(const std::string& path) {
  // Only files that were found are remembered. A missing one is looked up again on each call,
  // since a download may have brought it meanwhile.
  if (!can_dynamic_download_ || exist_file_list_.contains(path)) return true;
  if (!Engine::Get<FileUtils>().isFileExist(kRes + path)) return false;
  exist_file_list_.insert(path);
  return true;
}

int ResManager::AddDownload(const std::string& path, Callback callback) {
  // A path that is already listed just gets another callback, so the file is fetched once for all
  // who asked.
  download_list_[path].callback_list.push_back(std::move(callback));
  return 1;
}

int ResManager::AddNotExistRes(const std::string& path, Callback callback) {
  return IsFileExist(path) ? 0 : AddDownload(path, std::move(callback));
}

int ResManager::AddSceneRes(int scene_id, Callback callback) {
  int res_id = int(GlobalTable("Config_scenelist")[scene_id]["res_id"].Int());
  if (!can_dynamic_download_ || !res_id || !load_scene_id_list_.insert(scene_id).second) return 0;
  Value scene = ConfigManager::Instance->GetSceneConfig(scene_id);
  Value map = ConfigManager::Instance->GetSceneConfig(res_id);  // scenes may share a map
  if (!scene || !map || !load_scene_res_id_list_.insert(res_id).second) return 0;

  int count = 0;
  auto add = [&](const std::string& path) { count += AddNotExistRes(path.substr(kRes.size()), callback); };
  add(ResPath::GetGameSmallMapPath(res_id));
  // Rounds up, so that a partly filled tile at the edge counts: a width of 1025 gives 1536 / 512 =
  // 3 tiles, 1024 gives 2.
  auto tiles = [&](const char* side) { return int(map[side].Int() + kTileSize - 1) / kTileSize; };
  for (int column = 0; column < tiles("width"); ++column)
    for (int row = 0; row < tiles("height"); ++row) add(ResPath::GetSceneMapPath(scene_id, column, row));
  return count;
}

void ResManager::CancelAll() {
  for (auto& [path, download] : download_list_) HttpClient::CancelDownload(download.id);
  download_list_.clear();
  loading_count_ = 0;
}

// Downloads start together once those before have ended.
void ResManager::Update(double now, double) {
  // With the count at 0, all that is listed is either new or failed, so nothing is started twice.
  // The pause after a failure holds back new files too.
  if (loading_count_ > 0 || now < next_try_) return;
  for (auto& [path, download] : download_list_) Start(path, download);
}

void ResManager::Start(const std::string& path, Download& download) {
  ++loading_count_;
  download.url = HostPath(path, download.load_times++);
  // The lambda keeps its own copy of the path: the reference is to the key in download_list_,
  // which is erased before the callbacks run.
  auto done = [this, path](const std::string&, const std::string&, int64_t size) {
    DownloadCallback(path, size);
  };
  download.id = HttpClient::Download(download.url, temp_path_root_ + path, Tie(done));
}

// The hosts take turns.
std::string ResManager::HostPath(const std::string& path, int load_times) const {
  // Tries 0, 2, 4 go to the second host if there is one, the others to the first.
  bool second = load_times % 2 == 0 && !update_url2_.empty();
  return (second ? update_url2_ : update_url_) + path + "?v=0";
}

void ResManager::DownloadCallback(const std::string& path, int64_t size) {
  --loading_count_;
  auto found = download_list_.find(path);
  // A file that was received but couldn't be moved counts as failed, and is tried again.
  bool arrived = size > 0 && UtilEx::moveFile(temp_path_root_ + path, res_path_root_ + path);
  if (!arrived && found->second.load_times < kMostTries) {
    next_try_ = Status::NowTime + kPause;
    return;
  }
  if (!arrived) Log("res load fail:" + found->second.url);
  if (arrived) Engine::Get<Pictures>().Reload(kRes + path);  // it may have been missing before
  Download download = std::move(found->second);
  download_list_.erase(found);  // a callback may ask for more
  // For a failure, a positive size becomes 0 and a negative one is passed on as it is.
  for (const Callback& callback : download.callback_list)
    callback(path, arrived ? 1 : std::min<int64_t>(size, 0));
}
