#include "engine/widgets/image.h"

#include "engine/engine.h"
#include "engine/render/pictures.h"

Ref<XImage> XImage::create(const std::string& path, bool) {
  auto made = Make<XImage>();
  made->loadTexture(path);
  return made;
}

Ref<XImage> XImage::create9Sprite(const std::string& path, Rect cap, bool) {
  auto made = Make<XImage>();
  made->Init9(path, cap);
  return made;
}

void XImage::Init9(const std::string& path, Rect cap) {
  if (Engine::Get<Pictures>().Has(path)) loadTexture(path);  // what is painted has no size of its own
  nine_ = true;
  cap_ = cap;
  Show(path);
}

void XImage::loadTexture(const std::string& path, bool) {
  Show(path);
  if (nine_) return;
  Size size;
  if (!path.empty()) {
    picture_ = Engine::Get<Pictures>().Get(path);
    size = picture_->size;
  }
  XWidget::setContentWH(size.width, size.height);
}

void XImage::Show(const std::string& path) {
  path_ = path;
  picture_ = nullptr;
}

void XImage::setContentWH(float width, float height) {
  XWidget::setContentWH(width, height);
  picture_ = nullptr;
}

void XImage::Draw(Canvas& canvas) { DrawPicture(canvas, {}); }

void XImage::DrawPicture(Canvas& canvas, Color4B tint) {
  const Size size = getContentSize();
  if (path_.empty() || size.width <= 0 || size.height <= 0) return;
  if (!picture_) picture_ = Engine::Get<Pictures>().Get(path_, size);
  if (flipped_x_) canvas.world = canvas.world * Affine{-1, 0, 0, 1, size.width, 0};
  if (flipped_y_) canvas.world = canvas.world * Affine{1, 0, 0, -1, 0, size.height};
  const Rect to{0, 0, size.width, size.height};
  nine_ ? canvas.DrawNine(*picture_, to, cap_, tint) : canvas.Draw(*picture_, to, tint);
}
