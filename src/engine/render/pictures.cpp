/*
 * Looks pictures up by path in one table and, on a miss, reads the file, loads its sheet or paints
 * it, at once or by a worker. Files and painted images all end in Put, which fills the table's
 * entry, finds a slot on a shared page and queues the pixels for upload. A worker writes to
 * nothing but its own PageImage, which the callback of Paint then hands to Put. Place and Tidy
 * watch the bytes of the pages and let ReleaseOldest drop pictures that nobody but the table
 * holds.
 */
#include "engine/render/pictures.h"

#include <SDL_image.h>

#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/render/renderer.h"
#include "engine/render/resource_mgr.h"
#include "engine/render/sheet.h"
#include "engine/text/fonts.h"

namespace {

// Frees its slot with its last reference.
struct PagePicture : Picture {
  std::shared_ptr<Pages> pages;
  std::optional<Pages::Slot> slot;
  uint32_t asked = 0;  // `asked_` at its last request
  // The slot is cleared once it is given back, so Put can call this on a picture it reuses, and
  // the destructor again later, without freeing the same room twice.
  void Leave() {
    if (slot) pages->Give(*slot);
    slot.reset();
  }
  ~PagePicture() override { Leave(); }
};

// Key of a painted picture: "a.png" at 40.7 x 20 becomes "a.png 40x20". Fractions are cut off, so
// sizes within the same whole point share an entry. Reload and EmptyRetiredPages rely on the space
// before the size.
std::string PaintedName(const std::string& path, Size wanted) {
  return path + " " + std::to_string(int(wanted.width)) + "x" + std::to_string(int(wanted.height));
}
// Animations are requested without a size. So are pictures in texts and mosaics, which count as animations, too.
bool IsOfAnimation(const std::string& painted) { return painted.ends_with(" 0x0"); }
// "res/xui/mainui/x.png" belongs to "res/xui/mainui.png": the folder's name is the sheet's.
std::string SheetOf(const std::string& path) { return path.substr(0, path.rfind('/')) + ".png"; }

}  // namespace

Pictures::Pictures() : pages_(std::make_shared<Pages>()) {
  constexpr size_t kMany = 20'000;  // growing these tables would take several ms in the middle of a frame
  broken_.reserve(kMany);
  sizes_.reserve(kMany);
  IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
}

// A file is kept once under its plain path, whatever `wanted` is; a painted picture has an entry
// for each size.
Ref<Picture> Pictures::Get(const std::string& path, Size wanted) {
  if (auto found = GetLoaded(path)) return found;
  std::string painted = PaintedName(path, wanted);
  if (auto found = GetLoaded(painted)) return found;  // its file isn't looked for again before Reload
  if (auto found = Read(path)) return found;
  return PaintNow(path, wanted);
}

Ref<Picture> Pictures::PaintNow(const std::string& path, Size wanted) {
  Image image;
  if (painter_) Guard([&] { image = painter_(path, wanted); });
  // Without a painter the image stays empty. The box then carries the wanted size, so that the
  // picture still has one.
  if (image.width <= 0 && image.box.Empty()) image.box = {0, 0, wanted.width, wanted.height};
  return Add(PaintedName(path, wanted), image);
}

Ref<Picture> Pictures::GetFrame(const std::string& first, const std::string& frame) {
  const bool has_pixels = Engine::Instance->GetOptions().gpu;
  // Without a GPU all frames share the entry of the first, as only the size matters then.
  const std::string& path = has_pixels ? frame : first;  // their sizes are the same
  const std::string painted = PaintedName(path, {});
  if (auto found = GetLoaded(painted)) return found;
  if (under_way_.contains(painted)) return nullptr;
  // Has may itself start to load the sheet. Prepare then returns false for a frame of that sheet,
  // and the caller gets null until it is there.
  if (Has(first)) return Prepare(path, Size{}) ? Get(path) : nullptr;
  auto paint = planner_ && has_pixels ? planner_(path, {}) : nullptr;
  if (!paint) return PaintNow(path, {});
  Paint(painted, std::move(paint));
  return nullptr;
}

Size Pictures::GetSize(const std::string& path) {
  // IsComing has just made sure that the sheet is known and lists this path, so neither lookup
  // adds an entry.
  if (IsComing(path)) return sheets_[SheetOf(path)].sizes[path];
  if (auto found = Find(path)) return found->size;
  if (!measurer_) return Get(path)->size;
  // The measurer is asked once for each path, until Reload or ReleaseUnused forgets the answer.
  auto [known, is_new] = sizes_.try_emplace(path);
  if (is_new) known->second = measurer_(path);
  return known->second;
}

bool Pictures::Prepare(const std::string& path, Size wanted) {
  std::string painted = PaintedName(path, wanted);
  if (GetLoaded(painted)) return true;
  // This has to come before Find, which would load the whole sheet within this call.
  if (IsComing(path)) return false;
  if (Find(path)) return true;
  if (under_way_.contains(painted)) return false;
  auto paint = planner_ && Engine::Instance->GetOptions().gpu ? planner_(path, wanted) : nullptr;
  // The key with the size is passed on, so that a later Get with the same size finds the result.
  if (paint) return Prepare(painted, std::move(paint));
  Get(path, wanted);
  return true;
}

bool Pictures::Prepare(const std::string& path, std::function<Image()> paint) {
  if (GetLoaded(path)) return true;
  if (!under_way_.contains(path)) Paint(path, std::move(paint));
  return false;
}

bool Pictures::IsPainting() const {
  return !under_way_.empty() ||
         std::ranges::any_of(sheets_, [](const auto& sheet) { return sheet.second.is_coming; });
}

void Pictures::Paint(const std::string& path, std::function<Image()> paint) {
  // The pointer is the buffer for the result and also marks this very request: a later Paint of
  // the same path puts another one in its place.
  auto image = under_way_[path] = std::make_shared<PageImage>();
  worker_.Do([=] { *image = ForPage(paint()); },
             [=, this] {
               const auto found = under_way_.find(path);
               if (found == under_way_.end() || found->second != image) return;  // reloaded since
               under_way_.erase(found);
               const auto loaded = GetLoaded(path);
               // Something else may have loaded the picture meanwhile, and the result is dropped.
               // On a retired page, though, the new pixels are wanted, since Put moves the picture
               // away from it.
               if (loaded && !pages_->IsRetired(loaded->page)) return;
               Put(path, std::move(*image));  // empty if the painter failed
             });
}

Ref<Picture> Pictures::GetLoaded(const std::string& path) const {
  auto found = pictures_.find(path);
  if (found == pictures_.end()) return nullptr;
  // The cast holds because Put alone fills the table, with PagePictures. The stamp is what
  // ReleaseOldest sorts by.
  static_cast<PagePicture*>(found->second.get())->asked = ++asked_;
  return found->second;
}

Ref<Picture> Pictures::Find(const std::string& path) {
  auto loaded = GetLoaded(path);
  return loaded ? loaded : Read(path);
}

Ref<Picture> Pictures::Read(const std::string& path) {
  if (path.empty() || broken_.contains(path)) return nullptr;
  std::string file = Engine::Get<FileUtils>().getFullPath(path), error;
  if (file.empty()) {
    auto found = ReadFromSheet(path);
    // Failures are remembered, so that the disk isn't searched at every request. Reload and
    // ReleaseUnused allow another try.
    if (!found) broken_.insert(path);
    return found;
  }
  Image image = DecodeImage(UtilEx::readText(file), error, Engine::Instance->GetOptions().gpu);
  if (image.width > 0) return Add(path, image);
  LogWarning("no picture: " + file + ": " + error);
  broken_.insert(path);
  return nullptr;
}

// Looks for the files of a sheet once. Its description tells what it has before the sheet itself is read.
Pictures::Sheet& Pictures::FindSheet(const std::string& name) {
  // The entry is made even if no files are found. Its empty `sizes` then answers later calls
  // without the disk.
  auto [found, is_new] = sheets_.try_emplace(name);
  Sheet& sheet = found->second;
  if (!is_new) return sheet;
  auto& files = Engine::Get<FileUtils>();
  const std::string description = DescriptionPath(name);
  const bool has_picture = files.isFileExist(name), has_description = files.isFileExist(description);
  if (has_picture != has_description)
    LogWarning("no picture: " + name + ": no " + (has_picture ? description : "such file"));
  if (!has_picture || !has_description) return sheet;
  constexpr int kLargest = Pages::kLargestPicture;
  std::string error;
  for (const auto& picture : ReadSheet(name, {kLargest, kLargest}, UtilEx::readText(description), error))
    sheet.sizes[picture.path] = picture.image.size;
  if (sheet.sizes.empty()) LogWarning("no picture: " + name + ": " + error);
  return sheet;
}

// Most windows don't load their sheets: each is loaded with the first picture that is needed of it.
Ref<Picture> Pictures::ReadFromSheet(const std::string& path) {
  const std::string name = SheetOf(path);
  Sheet& sheet = FindSheet(name);
  if (sheet.sizes.empty()) return nullptr;
  if (!sheet.sizes.contains(path)) {
    const Size size = measurer_ ? measurer_(path) : Size{};
    LogWarning("no picture: " + path + (path.ends_with(".png") ? ": its sheet gave none" : ": no such file") +
               ", of about " + std::to_string(int(size.width)) + "x" + std::to_string(int(size.height)));
    return nullptr;
  }
  if (Engine::Get<ResourceMgr>().loadPlist(name))
    Engine::Get<ResourceMgr>().releasePlist(name);
  else
    sheet.sizes.clear();  // it is broken
  // Null if the load hasn't put this picture into the table; Read then marks the path as broken.
  return GetLoaded(path);
}

// Large sheets take longer than a frame, so windows wait for them as they do for painted pictures.
bool Pictures::IsComing(const std::string& path) {
  if (!Engine::Instance->GetOptions().gpu || GetLoaded(path) || broken_.contains(path)) return false;
  const std::string name = SheetOf(path);
  Sheet& sheet = FindSheet(name);
  // A file of its own goes before the sheet, as in Read.
  if (!sheet.sizes.contains(path) || Engine::Get<FileUtils>().isFileExist(path)) return false;
  // The first caller sets the flag and starts the load; those after it just learn that it is under
  // way.
  if (std::exchange(sheet.is_coming, true)) return true;
  // The callback keeps a reference to the sheet. Growth of an unordered_map doesn't move its
  // elements, and ReleaseUnused spares sheets that are still coming.
  Engine::Get<ResourceMgr>().asyncLoadPlist(name, [=, this, &sheet](const std::string&, bool ok) {
    sheet.is_coming = false;
    if (!GetLoaded(path)) sheet.sizes.clear();  // it is broken
    if (ok) Engine::Get<ResourceMgr>().releasePlist(name);
  });
  return true;
}

Ref<Picture> Pictures::Put(const std::string& path, PageImage image) {
  // An existing object is filled again rather than replaced, so that whoever holds it sees the new
  // pixels. This second reference also protects it from ReleaseOldest, which Place may call below.
  Ref<PagePicture> picture = path.empty() ? nullptr : static_cast<PagePicture*>(pictures_[path].get());
  if (!picture) picture = Make<PagePicture>();
  if (!path.empty()) pictures_[path] = picture;
  // The old room is given back first, so that the new pixels can take it.
  picture->Leave();
  picture->asked = ++asked_;
  picture->pages = pages_;
  picture->size = image.size;
  picture->cap = image.cap;
  picture->area = image.area;
  if (image.width <= 0) {  // transparent, or only a size without a GPU
    // An empty area makes the renderer skip the picture.
    if (Engine::Instance->GetOptions().gpu) picture->area = {};
    return picture;
  }
  picture->slot = Place(image.width, image.height, IsOfAnimation(path));
  if (!picture->slot) {
    LogWarning("no picture: " + path + ": too large");
    picture->area = {};
    return picture;
  }
  const Pages::Slot slot = *picture->slot;
  const float width = float(pages_->GetWidth(slot.page)), height = float(pages_->GetHeight(slot.page));
  picture->page = slot.page;
  // Leaves out the doubled pixel at each side: a slot at x = 10, 34 wide, on a page of 2048 gives
  // 11/2048 to 43/2048, which is 32 pixels.
  picture->u0 = float(slot.x + 1) / width;
  picture->v0 = float(slot.y + 1) / height;
  picture->u1 = float(slot.x + slot.width - 1) / width;
  picture->v1 = float(slot.y + slot.height - 1) / height;
  if (!image.pixels.empty()) pages_->uploads.push_back({slot, std::move(image.pixels)});
  return picture;
}

// Tries the pages there are, then releases old pictures as long as the new one would exceed the
// limit, and adds a page last.
std::optional<Pages::Slot> Pictures::Place(int width, int height, bool is_animated) {
  auto slot = pages_->Take(width, height, is_animated);
  while (!slot && pages_->GetPageBytes() + size_t(width) * height * 4 > GetCacheLimit() && ReleaseOldest())
    slot = pages_->Take(width, height, is_animated);
  return slot ? slot : pages_->TakeNew(width, height, is_animated);
}

size_t Pictures::GetCacheLimit() const {
  const float pixels = Engine::Get<App>().GetRenderer().pixels;  // for each point of the view
  // 44 MB at one pixel for each point, 176 MB at two.
  return size_t(44e6f * pixels * pixels);
}

void Pictures::Tidy() {
  // With a limit of 44 MB this starts above 88 MB of pages, if their pictures take more than 22
  // MB.
  while (pages_->GetPageBytes() > 2 * GetCacheLimit() && GetBytes() > GetCacheLimit() / 2 &&
         ReleaseOldest()) {
  }
}

bool Pictures::ReleaseOldest() {
  constexpr size_t kFresh = 60;  // always kept
  std::vector<std::pair<uint32_t, decltype(pictures_)::iterator>> unused;
  size_t unused_bytes = 0;
  for (auto i = pictures_.begin(); i != pictures_.end(); ++i) {
    const auto* picture = static_cast<PagePicture*>(i->second.get());
    // A count of 1 is the table's own reference.
    if (picture->getReferenceCount() > 1) continue;
    unused.emplace_back(picture->asked, i);
    if (picture->slot) unused_bytes += size_t(picture->slot->width) * picture->slot->height * 4;
  }
  if (unused.size() <= kFresh) return false;
  // Large sheets in use can take more than the limit: others would then be read again and again.
  const size_t limit = GetCacheLimit();
  // With a limit of 44 MB, 50 in use and 10 unused release nothing, but 50 in use and 30 unused
  // do.
  if (GetBytes() - unused_bytes > limit && unused_bytes < limit / 2) return false;
  worker_.Do([] { PainterFont::CloseAll(); }, [] {});
  std::ranges::sort(unused, {}, [](const auto& entry) { return entry.first; });
  // Of 100 unused pictures the 40 oldest go, as 60 have to stay; of 200, 100 go. It is at least
  // one, so the loops of the callers come to an end.
  unused.resize(std::min((unused.size() + 1) / 2, unused.size() - kFresh));
  // Erasing from an unordered_map leaves the other iterators valid.
  for (const auto& [asked, picture] : unused) pictures_.erase(picture);
  pages_->Retire();
  EmptyRetiredPages();
  return true;
}

// Paints the animations in use on retired pages again, which moves them to other pages.
void Pictures::EmptyRetiredPages() {
  for (const auto& [name, picture] : pictures_) {
    // Empty pictures have no page of their own: theirs is 0.
    if (!planner_ || !IsOfAnimation(name) || !pages_->IsRetired(picture->page) || under_way_.contains(name))
      continue;
    // Cuts " 0x0" off for the planner but paints under the full name, so that the result replaces
    // this entry.
    if (auto paint = planner_(name.substr(0, name.rfind(' ')), {})) Paint(name, std::move(paint));
  }
}

void Pictures::Reload(const std::string& path) {
  broken_.erase(path);
  sizes_.erase(path);
  const auto is_painted = [&](const auto& entry) { return entry.first.starts_with(path + " "); };
  std::erase_if(pictures_, is_painted);
  // Workers that are still painting the old look find their request gone, and their result is
  // dropped.
  std::erase_if(under_way_, is_painted);
  if (pictures_.contains(path)) Read(path);
}

void Pictures::ReleaseUnused() {
  broken_.clear();  // their files may be there by now
  std::erase_if(sheets_, [](const auto& sheet) { return !sheet.second.is_coming; });
  sizes_.clear();
  std::erase_if(pictures_, [](const auto& entry) { return entry.second->getReferenceCount() == 1; });
}

void Pictures::Release(const std::string& path) {
  auto found = pictures_.find(path);
  if (found != pictures_.end() && found->second->getReferenceCount() == 1) pictures_.erase(found);
}

std::string Pictures::Describe() const {
  return std::to_string(pictures_.size()) + " pictures of " + std::to_string(GetBytes() >> 10) + " KB on " +
         std::to_string(pages_->Count()) + " pages";
}
