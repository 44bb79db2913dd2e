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

  // A frame of a loaded sheet ("res/xui/mainui/x.png"), else the file of that path, else one that the client
  // paints itself. `wanted` helps the painter: the size at which it will be shown, 0 x 0 when unknown. Never
  // empty.
  Ref<Picture> Get(const std::string& path, Size wanted = {});
  Size GetSize(const std::string& path);                    // without painting it
  bool Has(const std::string& path) { return Find(path); }  // not painted

  Ref<Picture> GetLoaded(const std::string& path) const;  // none: it would have to be read or painted

  // Has a picture ready, so that its first drawing takes no time. False: ask again, a worker is painting it.
  bool Prepare(const std::string& path, Size wanted);
  bool Prepare(const std::string& path, std::function<Image()> paint);  // one that only the caller can paint

  bool IsPainting() const { return !under_way_.empty(); }

  // Puts pixels on a page: glyphs, painted art, downloaded faces. Who shows a picture of that path shows the
  // new one. Without a path it is only for who holds it.
  Ref<Picture> Add(const std::string& path, const Image& image) { return Put(path, ForPage(image)); }
  Ref<Picture> Put(const std::string& path, PageImage image);

  // Paints what no sheet has.
  using Painter = std::function<Image(const std::string& path, Size wanted)>;
  void SetPainter(Painter painter) { painter_ = std::move(painter); }
  bool HasPainter() const { return painter_ != nullptr; }
  // The same as work for any thread.
  using Planner = std::function<std::function<Image()>(const std::string& path, Size wanted)>;
  void SetPlanner(Planner planner) { planner_ = std::move(planner); }

  // How large a picture is that nobody has asked for in any size. Without this it has to be painted.
  using Measurer = std::function<Size(const std::string& path)>;
  void SetMeasurer(Measurer measurer) { measurer_ = std::move(measurer); }

  // The cache. What nobody holds stays for those who ask again, as long as there is plenty of room.
  void Reload(const std::string& path);  // its file has changed
  void Tidy();                           // when windows have closed: some of it goes if there is far too much
  void ReleaseUnused();
  void Release(const std::string& path);  // a large one that isn't asked for soon, when nobody holds it
  size_t GetBytes() const { return pages_->GetBytes(); }
  std::string Describe() const;

  Pages& GetPages() { return *pages_; }

 private:
  Ref<Picture> Find(const std::string& path);
  Ref<Picture> Read(const std::string& path);
  void Paint(const std::string& path, std::function<Image()> paint);  // by a worker
  std::optional<Pages::Slot> Place(int width, int height, bool moves);
  size_t GetPlenty() const;  // bytes, beyond which pages only grow when nothing else helps
  void Vacate();
  bool ReleaseOldest();  // of what nobody holds: what was asked for longest ago. False: nothing is left of it

  Painter painter_;
  std::shared_ptr<Pages> pages_;  // pictures may outlive the engine
  std::unordered_map<std::string, Ref<Picture>> pictures_;
  std::unordered_set<std::string> broken_;  // files that were tried
  Planner planner_;
  Measurer measurer_;
  std::unordered_map<std::string, Size> sizes_;  // as it has told them
  mutable uint32_t asked_ = 0;                   // how often for any
  std::unordered_map<std::string, std::shared_ptr<PageImage>> under_way_;
  Worker worker_{3};  // the last, so that it ends first
};
