/*
 * Shows a picture by its path, fetched at the size of the widget. A new path, or a new size of a
 * plain picture, only marks it stale; DrawPicture fetches it once Prepare reports that it is
 * ready, and draws what it has until then.
 */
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
  auto& pictures = Engine::Get<Pictures>();
  if (pictures.Has(path)) {  // painted pictures have no size of their own
    const Size size = pictures.GetSize(path);
    setContentWH(size.width, size.height);
  }
  // Must come before loadTexture, which would otherwise replace the size with that of the picture.
  nine_ = true;
  cap_ = cap;
  loadTexture(path);
}

void XImage::loadTexture(const std::string& path, bool) {
  if (path != path_) picture_ = nullptr;  // else the old picture would stay until the new one is ready
  Take(path);
  if (nine_) return;
  const Size size = path.empty() ? Size{} : Engine::Get<Pictures>().GetSize(path);
  XWidget::setContentWH(size.width, size.height);
}

void XImage::Show(const std::string& path) {
  // Unlike loadTexture, keeps the size and the old picture, so a button doesn't vanish for a
  // moment when its state changes.
  if (path_ != path) Take(path);
}

void XImage::Take(const std::string& path) {
  path_ = path;
  is_stale_ = true;
  if (path.empty()) picture_ = nullptr;
}

void XImage::setContentWH(float width, float height) {
  XWidget::setContentWH(width, height);
  if (!nine_) is_stale_ = true;  // nine-slice pictures aren't painted again for each size
}

bool XImage::Prepare() {
  const Size size = getContentSize();
  // Also true when there is nothing to wait for: a current picture, no path or no width.
  return !is_stale_ || path_.empty() || size.width <= 0 || Engine::Get<Pictures>().Prepare(path_, size);
}

void XImage::Draw(Canvas& canvas) { DrawPicture(canvas, GetBox()); }

void XImage::DrawPicture(Canvas& canvas, const Rect& to, Color4B tint) {
  const Size size = getContentSize();
  if (path_.empty() || size.width <= 0 || size.height <= 0) return;
  if (is_stale_ && Prepare()) {
    picture_ = Engine::Get<Pictures>().Get(path_, size);
    is_stale_ = false;
  }
  if (!picture_) return;
  // Maps x to width - x: on a widget 200 wide, a part from 0 to 50 lands at 150 to 200.
  if (flipped_x_) canvas.world = canvas.world * Affine{-1, 0, 0, 1, size.width, 0};
  nine_ ? canvas.DrawNine(*picture_, to, cap_, tint) : canvas.Draw(*picture_, to, tint);
}
