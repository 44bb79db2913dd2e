#include "engine/render/pictures.h"

#include <SDL_image.h>

#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"

namespace {

// Gives its place on the page back when nobody holds it any longer.
struct PagePicture : Picture {
  std::shared_ptr<Pages> pages;
  std::optional<Pages::Slot> slot;
  ~PagePicture() override {
    if (slot) pages->Give(*slot);
  }
};

// Premultiplied, with the outermost pixels twice, so that neighbours on the page don't shine through.
std::vector<uint8_t> ForPage(const Image& image) {
  const int width = image.width + 2, height = image.height + 2;
  std::vector<uint8_t> pixels(size_t(width) * height * 4);
  uint8_t* to = pixels.data();
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x, to += 4) {
      size_t row = size_t(std::clamp(y - 1, 0, image.height - 1)),
             column = size_t(std::clamp(x - 1, 0, image.width - 1));
      const uint8_t* from = &image.pixels[(row * image.width + column) * 4];
      for (int i = 0; i < 3; ++i) to[i] = uint8_t((from[i] * from[3] + 127) / 255);
      to[3] = from[3];
    }
  }
  return pixels;
}

}  // namespace

Pictures::Pictures() : pages_(std::make_shared<Pages>()) { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); }

Ref<Picture> Pictures::Find(const std::string& path) {
  if (auto found = pictures_.find(path); found != pictures_.end()) return found->second;
  std::string file = Engine::Get<FileUtils>().getFullPath(path);
  if (file.empty()) return nullptr;
  Image image = DecodeImage(UtilEx::readText(file), path);
  return image.Empty() ? nullptr : Add(path, image);
}

bool Pictures::Has(const std::string& path) { return Find(path); }

Ref<Picture> Pictures::Get(const std::string& path, Size wanted) {
  if (auto found = Find(path)) return found;
  return Paint(path, wanted);
}

Ref<Picture> Pictures::Paint(const std::string& path, Size wanted) {
  std::string name =
      path + " " + std::to_string(int(wanted.width)) + " " + std::to_string(int(wanted.height));
  if (auto found = pictures_.find(name); found != pictures_.end()) return found->second;
  Image image = painter_ ? painter_(path, wanted) : Image();
  if (image.Empty() && image.box.Empty()) image.box = {0, 0, wanted.width, wanted.height};
  return Add(name, image);
}

Ref<Picture> Pictures::Add(const std::string& path, const Image& image) {
  auto picture = Make<PagePicture>();
  const float width = float(image.width) / image.scale, height = float(image.height) / image.scale;
  const Rect box = image.box.Empty() ? Rect{0, 0, width, height} : image.box;
  picture->size = {box.width, box.height};
  picture->cap = image.cap;
  picture->pages = pages_;
  if (image.width <= 0) {  // only a size, where nobody looks
    picture->area = {0, 0, box.width, box.height};
  } else if (auto slot = pages_->Take(image.width + 2, image.height + 2)) {
    const float side = float(pages_->GetSide(slot->page));
    picture->slot = slot;
    picture->page = slot->page;
    picture->area = {-box.x, box.y + box.height - height, width, height};
    picture->u0 = float(slot->x + 1) / side;
    picture->v0 = float(slot->y + 1) / side;
    picture->u1 = picture->u0 + float(image.width) / side;
    picture->v1 = picture->v0 + float(image.height) / side;
    if (Engine::Instance->GetOptions().gpu) pages_->uploads.push_back({*slot, ForPage(image)});
  }
  pictures_[path] = picture;
  return picture;
}
