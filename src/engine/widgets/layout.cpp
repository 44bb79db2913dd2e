/*
 * Fills its box with a colour, if one is set and not fully transparent, and clips its children to
 * that box on request.
 */
#include "engine/widgets/layout.h"

Ref<XLayout> XLayout::create(float width, float height) {
  auto made = Make<XLayout>();
  made->setContentWH(width, height);
  return made;
}

void XLayout::setBackGroundColor(Color3B color) {
  ground_ = {color, ground_.a};
  has_ground_ = true;
}

void XLayout::setBackGroundColorOpacity(int opacity) { ground_.a = uint8_t(std::clamp(opacity, 0, 255)); }

void XLayout::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  if (!clips_) return XWidget::Visit(canvas, parent, color, mode);
  if (!isVisible()) return;
  // PushClip takes the box in the node's own coordinates, so the world transform must be set
  // before it.
  canvas.world = parent * getLocalTransform();
  canvas.PushClip({0, 0, getContentSize().width, getContentSize().height});
  XWidget::Visit(canvas, parent, color, mode);
  canvas.PopClip();
}

void XLayout::Draw(Canvas& canvas) {
  if (has_ground_ && ground_.a) canvas.Fill({0, 0, getContentSize().width, getContentSize().height}, ground_);
}
