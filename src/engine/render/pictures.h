// Every picture of the client by its path, packed into shared texture pages.
#pragma once
#include <functional>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/worker.h"
#include "engine/render/pages.h"
#include "engine/render/picture.h"

class Pictures {
 public:
  Pictures();

  // A frame of a loaded sheet ("res/xui/mainui/x.png"), else the file of that path, else a frame of its sheet,
  // which is loaded for it, else one that the client paints itself. `wanted` is for the painter: the size at
  // which the picture will be shown, 0 x 0 if unknown. Never null.
  Ref<Picture> Get(const std::string& path, Size wanted = {});
  // A picture of an animation without a sheet. Only if the first one has a file, those of the others are
  // looked for. Null: a worker is still painting it.
  Ref<Picture> GetFrame(const std::string& first, const std::string& frame);
  Size GetSize(const std::string& path);                                      // without painting it
  bool Has(const std::string& path) { return IsComing(path) || Find(path); }  // false for painted ones

  Ref<Picture> GetLoaded(const std::string& path) const;  // null: not loaded or painted yet

  // Prepares a picture, so that its first use takes no time. False: a worker is still painting it.
  bool Prepare(const std::string& path, Size wanted);
  bool Prepare(const std::string& path, std::function<Image()> paint);  // with the caller's own painter

  bool IsPainting() const;  // or reading sheets

  // Puts pixels on a page: glyphs, painted art, downloaded faces. Nodes that show the picture of that path
  // show the new one. Without a path the picture lives only as long as references to it.
  Ref<Picture> Add(const std::string& path, const Image& image) { return Put(path, ForPage(image)); }
  Ref<Picture> Put(const std::string& path, PageImage image);

  // Paints a missing picture.
  using Painter = std::function<Image(const std::string& path, Size wanted)>;
  void SetPainter(Painter painter) { painter_ = std::move(painter); }
  bool HasPainter() const { return painter_ != nullptr; }
  // Returns this as a task for any thread.
  using Planner = std::function<std::function<Image()>(const std::string& path, Size wanted)>;
  void SetPlanner(Planner planner) { planner_ = std::move(planner); }

  // Returns the default size of a missing picture. Without a measurer the picture has to be painted.
  using Measurer = std::function<Size(const std::string& path)>;
  void SetMeasurer(Measurer measurer) { measurer_ = std::move(measurer); }

  // The cache. Unused pictures are kept as long as there is plenty of memory.
  void Reload(const std::string& path);  // its file has changed
  void Tidy();  // after windows were closed: releases old ones if there are far too many
  void ReleaseUnused();
  void Release(const std::string& path);  // a large one that won't be needed soon, if it is unused
  size_t GetBytes() const { return pages_->GetBytes(); }
  std::string Describe() const;

  Pages& GetPages() { return *pages_; }

 private:
  Ref<Picture> Find(const std::string& path);
  Ref<Picture> Read(const std::string& path);
  Ref<Picture> ReadFromSheet(const std::string& path);
  struct Sheet {
    std::unordered_map<std::string, Size> sizes;  // of its pictures, by path
    bool is_coming = false;
  };
  Sheet& FindSheet(const std::string& name);
  bool IsComing(const std::string& path);  // a worker reads its sheet, from this call on
  void Paint(const std::string& path, std::function<Image()> paint);  // by a worker
  Ref<Picture> PaintNow(const std::string& path, Size wanted);
  std::optional<Pages::Slot> Place(int width, int height, bool is_animated);
  size_t GetCacheLimit() const;  // bytes; above that, old pictures are released before a page is added
  void EmptyRetiredPages();
  bool ReleaseOldest();  // the older half of the unused ones; false: there are too few

  Painter painter_;
  std::shared_ptr<Pages> pages_;  // pictures may outlive the engine
  std::unordered_map<std::string, Ref<Picture>> pictures_;
  std::unordered_set<std::string> broken_;         // missing or broken files
  std::unordered_map<std::string, Sheet> sheets_;  // by the path of their file
  Planner planner_;
  Measurer measurer_;
  std::unordered_map<std::string, Size> sizes_;  // answers of `measurer_`
  mutable uint32_t asked_ = 0;                   // number of requests so far
  std::unordered_map<std::string, std::shared_ptr<PageImage>> under_way_;
  Worker worker_{3};  // the last, so that it ends first
};
