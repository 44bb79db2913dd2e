#include "engine/render/pictures.h"

Ref<Picture> Pictures::Get(const std::string& path, Size wanted) {
  auto& picture = pictures_[path];
  if (!picture) {
    picture = Make<Picture>();
    picture->size = wanted;
    picture->area = {0, 0, wanted.width, wanted.height};
  }
  return picture;
}

bool Pictures::Has(const std::string& path) { return pictures_.contains(path); }

Ref<Picture> Pictures::Add(const std::string& path, const Image& image) {
  return Get(path, {float(image.width), float(image.height)});
}
