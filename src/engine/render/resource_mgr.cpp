/*
 * Loads sheets and single files from the disk or a download address, and counts the loads of each
 * sheet. loadPlist works in one call and never downloads. The other way leads from Ask to Begin,
 * which calls Fetch for a missing file and runs again after the answer, then through the worker
 * and Keep to Finish, where the callbacks run. Requests for the same path and kind share one load
 * through under_way_, while waiting_ holds an entry for each.
 */
#include "engine/render/resource_mgr.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "engine/render/sheet.h"

namespace {

constexpr double kPause = 30;        // seconds until a failed download is tried again
constexpr double kFailureDelay = 3;  // seconds by which a failure is delayed, as many callers retry at once

// Free bytes that a download needs. A full disk would lose the file, and it would be downloaded again and again.
constexpr uintmax_t kRoom = 16 << 20;

bool IsPicture(const std::string& path) { return path.ends_with(".png") || path.ends_with(".jpg"); }

std::string ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

// The files of a load, and the pictures that the worker decodes from them.
struct ResourceMgr::Files {
  std::string path, picture, description;  // the last two are full paths; no description: a single picture
  bool with_pixels;

  std::vector<SheetPicture> pictures;
  std::string error;

  void Decode() {
    Image image = DecodeImage(ReadFile(picture), error, with_pixels);
    if (image.width <= 0) return;
    if (description.empty()) {
      pictures.push_back({path, ForPage(image)});
    } else {
      pictures = ReadSheet(path, image, ReadFile(description), error);
    }
  }
};

// The description stays empty for a sheet without its picture too, so Begin asks for the picture
// first and for the description on a later run.
ResourceMgr::Files ResourceMgr::Find(const std::string& path, bool is_sheet) {
  auto& files = Engine::Get<FileUtils>();
  const std::string picture = files.getFullPath(path);
  return {path, picture, is_sheet && !picture.empty() ? files.getFullPath(DescriptionPath(path)) : "",
          Engine::Instance->GetOptions().gpu};
}

bool ResourceMgr::loadPlist(const std::string& path) {
  if (Hold(path)) return true;
  Files files = Find(path, true);
  if (files.picture.empty() || files.description.empty()) return HoldPainted(path);
  files.Decode();
  return Keep(files) && Hold(path);
}

bool ResourceMgr::IsLoaded(const std::string& path) const {
  auto found = sheets_.find(path);
  return found != sheets_.end() && found->second.loads > 0;
}

bool ResourceMgr::Seek(const std::string& path) {
  if (!Find(path, true).picture.empty()) return true;
  asyncLoadPlist(path, [this](const std::string& sheet, bool ok) {
    // The load only serves to get the files. Without this release its count would keep the sheet
    // in use for good.
    if (ok) releasePlist(sheet);
  });
  return false;
}

int ResourceMgr::asyncLoadPlist(const std::string& path, Done done) {
  return Ask(path, true, std::move(done));
}
int ResourceMgr::asyncLoadTexture(const std::string& path, Done done) {
  return Ask(path, false, std::move(done));
}
void ResourceMgr::abortAsyncLoad(const std::string&, int id) { waiting_.erase(id); }

int ResourceMgr::Ask(const std::string& path, bool is_sheet, Done done) {
  waiting_[++last_id_] = {path, is_sheet, std::move(done)};
  if (under_way_.emplace(path, is_sheet).second) Engine::Instance->Post([=, this] { Begin(path, is_sheet); });
  return last_id_;
}

// Runs again after each download: a sheet with neither file on disk takes three runs if both
// downloads succeed.
void ResourceMgr::Begin(const std::string& path, bool is_sheet) {
  if (is_sheet && IsLoaded(path)) return Finish(path, is_sheet, true);
  if (auto missing = missing_.find(path);
      is_sheet && missing != missing_.end() && XCommon::getHighPrecisionTime() < missing->second)
    return Finish(path, is_sheet, false);
  auto files = std::make_shared<Files>(Find(path, is_sheet));
  for (auto& [found, name] : {std::pair{files->picture, path}, {files->description, DescriptionPath(path)}})
    if (found.empty() && (is_sheet || name == path)) return Fetch(name, path, is_sheet);
  if (!is_sheet && !IsPicture(path)) return Finish(path, is_sheet, true);
  worker_.Do([=] { files->Decode(); }, [=, this] { Finish(path, is_sheet, Keep(*files)); });
}

// Downloads one missing file, then calls Begin again.
void ResourceMgr::Fetch(const std::string& file, const std::string& path, bool is_sheet) {
  const std::string folder = UtilEx::getDataPath() + "main/data/";
  const double now = XCommon::getHighPrecisionTime();
  double& next = next_try_[file];
  std::error_code unknown;
  // If the free space can't be read, space() reports the largest number and the download goes on.
  // Too little room postpones the file through the check of `next` below.
  if (now >= next && std::filesystem::space(UtilEx::getDataPath(), unknown).available < kRoom)
    next = now + kPause;
  if (download_url_.empty() || !IsInside(folder, file) || now < no_downloads_until_ || now < next) {
    if (!is_sheet) return FailAt(now + kFailureDelay, path);
    // If a request from second 100 fails at 102, `next` is still 130, so the sheet counts as
    // missing until 130 and not just until 105.
    missing_[path] = std::max(now + kFailureDelay, next);
    return Finish(path, is_sheet, false);
  }
  // Set before the request: if the file is still missing after a quick answer, Begin calls Fetch
  // again, which then fails instead of asking in a loop.
  next = now + kPause;
  const bool may_miss = !is_sheet || Engine::Get<Pictures>().HasPainter();  // not all sounds exist
  Engine::Get<Http>().Send({.url = download_url_ + file, .save_to = folder + file, .may_miss = may_miss},
                           [=, this, url = download_url_](int64_t size, const std::string&) {
                             const double answered = XCommon::getHighPrecisionTime();
                             // Infinity lasts until setDownloadUrl clears the times. An answer
                             // from an earlier address must not block the file at the present one.
                             if (size == Http::kNotFound && url == download_url_) next_try_[file] = INFINITY;
                             if (size == -1 && answered - now > kFailureDelay)
                               no_downloads_until_ = answered + kPause;
                             Begin(path, is_sheet);
                           });
}

// Posts itself again until the time has come. The load stays in under_way_ meanwhile, so new
// requests for the file join it.
void ResourceMgr::FailAt(double time, const std::string& path) {
  if (XCommon::getHighPrecisionTime() >= time) return Finish(path, false, false);
  Engine::Instance->Post([=, this] { FailAt(time, path); });
}

void ResourceMgr::Finish(const std::string& path, bool is_sheet, bool ok) {
  under_way_.erase({path, is_sheet});  // requests by the callbacks begin another load
  // The ids are collected first, as a callback may add or abort requests and so change waiting_
  // during the loop.
  std::vector<int> ids;
  for (auto& [id, waiting] : waiting_)
    if (waiting.path == path && waiting.is_sheet == is_sheet) ids.push_back(id);
  for (int id : ids) {
    auto entry = waiting_.extract(id);
    if (entry.empty()) continue;  // aborted by the callback before
    // Each request counts as a load of its own, so each successful callback needs its own release.
    if (is_sheet) ok = Hold(path) || HoldPainted(path);
    if (entry.mapped().done) Guard(entry.mapped().done, path, ok);
  }
  // If the requests were aborted or their loads already released, the pictures are left to the
  // cache.
  if (auto sheet = sheets_.find(path); sheet != sheets_.end() && sheet->second.loads == 0)
    sheet->second.held.clear();
}

bool ResourceMgr::Keep(Files& files) {
  if (files.pictures.empty()) {
    LogWarning("no picture: " + files.path + ": " + files.error);
    return false;
  }
  auto& pictures = Engine::Get<Pictures>();
  std::vector<Ref<Picture>> held;  // else the last ones could push the first out of the cache
  for (SheetPicture& picture : files.pictures)
    held.push_back(pictures.Put(picture.path, std::move(picture.image)));
  if (files.description.empty()) return true;
  Sheet& sheet = sheets_[files.path];
  sheet.pictures.clear();
  for (auto& picture : held) sheet.pictures.push_back(picture.get());
  sheet.held = std::move(held);
  return true;
}

// Counts a load if the sheet or its pictures are still in memory.
bool ResourceMgr::Hold(const std::string& path) {
  auto found = sheets_.find(path);
  if (found == sheets_.end()) return false;
  Sheet& sheet = found->second;
  // After the last release only weak references are left. If a single picture is gone, the entry
  // is dropped and the caller has to load the whole sheet again. A painted sheet has no pictures
  // and is just counted.
  if (sheet.loads == 0 && sheet.held.empty())
    for (const Weak<Picture>& picture : sheet.pictures) sheet.held.push_back(picture.get());
  if (std::find(sheet.held.begin(), sheet.held.end(), nullptr) != sheet.held.end()) {
    sheets_.erase(found);
    return false;
  }
  ++sheet.loads;
  return true;
}

bool ResourceMgr::HoldPainted(const std::string& path) {
  if (!Engine::Get<Pictures>().HasPainter()) return false;
  ++sheets_[path].loads;
  return true;
}

void ResourceMgr::releasePlist(const std::string& path, int loads, bool at_once) {
  auto found = sheets_.find(path);
  if (found == sheets_.end()) return;
  Sheet& sheet = found->second;
  sheet.loads = std::max(0, sheet.loads - loads);
  if (sheet.loads > 0) return;
  sheet.held.clear();
  // A painted sheet leaves nothing to bring back. Other entries stay, as Hold needs their weak
  // references.
  if (sheet.pictures.empty()) sheets_.erase(found);
  if (at_once) releaseUnused();
}

void ResourceMgr::releaseUnused() { Engine::Get<Pictures>().ReleaseUnused(); }

bool ResourceMgr::IsLoadingSheets() const {
  return std::ranges::any_of(under_way_, [](const auto& load) { return load.second; });
}
