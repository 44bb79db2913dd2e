/*
 * Draws percentages by showing part of a picture. XLoadingBar paints the ground, then what a
 * subclass adds in DrawBelow, then the bar up to GetEnd(). XSlider puts a ball at that end and
 * turns touches back into percentages. XRadialProgress shares none of this and cuts its picture
 * into sectors with clips.
 */
#include "engine/widgets/bars.h"

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"

Ref<XLoadingBar> XLoadingBar::create(const std::string& bar, bool) {
  auto made = Make<XLoadingBar>();
  made->loadTexture(bar);
  return made;
}

void XLoadingBar::loadBgTexture(const std::string& path, bool) {
  ground_path_ = path;
  // Draw fetches the new ground, because only then is the size to fetch it at known.
  ground_ = nullptr;
}

void XLoadingBar::setPercent(float percent) {
  percent_ = percent > 0 ? std::min(percent, maximum_) : 0;  // not a number is 0
}

void XLoadingBar::Draw(Canvas& canvas) {
  const Rect box = GetBox();
  if (!ground_path_.empty()) {
    if (!ground_) ground_ = Engine::Get<Pictures>().Get(ground_path_, getContentSize());
    const Size size = ground_->size;
    if (IsScale9())
      canvas.DrawNine(*ground_, box, {});
    else
      canvas.Draw(*ground_,
                  {(box.width - size.width) / 2, (box.height - size.height) / 2, size.width, size.height});
  }
  DrawBelow(canvas);
  const Rect filled{0, 0, GetEnd(), box.height};
  if (filled.Empty()) return;
  // A nine-slice picture is drawn narrower, a plain one at full size under a clip, so that it
  // isn't squashed. At 25 of 100, a bar 200 wide ends at 50 either way.
  if (IsScale9()) return DrawPicture(canvas, filled);
  canvas.PushClip(filled);
  DrawPicture(canvas, box);
  canvas.PopClip();
}

Ref<XSlider> XSlider::create(const std::string& ball, const std::string& progress, const std::string& bar,
                             bool) {
  auto made = Make<XSlider>();
  made->loadTexture(progress);
  made->loadBgTexture(bar);
  if (!ball.empty()) made->ball_ = Engine::Get<Pictures>().Get(ball);
  return made;
}

XSlider::XSlider() {
  setTouchEnabled(true);
  setKeepsTouch(true);
}

void XSlider::setMaximum(float maximum) {
  // Written as a negation to refuse NaN along with 0 and less, since GetEnd and OnTouch rely on a
  // positive maximum.
  if (!(maximum > 0)) return;
  maximum_ = maximum;
  percent_ = std::min(percent_, maximum_);
}

void XSlider::setPercent(float percent) {
  XLoadingBar::setPercent(percent);
  // The slider may be gone when this runs, hence the weak reference. Tell reads the percentage at
  // that time, so two changes before it report the later value twice.
  Engine::Instance->Post([weak = Weak<XSlider>(this)] {
    if (weak) weak->Tell();
  });
}

void XSlider::Tell() {
  if (!listener_) return;
  // The copy keeps the function alive if the listener replaces itself while it runs.
  auto listener = listener_;
  Guard(listener, this, percent_);
}

void XSlider::Draw(Canvas& canvas) {
  XLoadingBar::Draw(canvas);
  if (!ball_) return;
  const Size size = ball_->size;
  canvas.Draw(*ball_, {GetEnd() - size.width / 2, (getContentSize().height - size.height) / 2, size.width,
                       size.height});
}

bool XSlider::HitTest(Point world) const {
  if (XLoadingBar::HitTest(world)) return true;
  Rect box = GetBox();
  const Point at = convertToNodeSpace(world);
  const Size ball = ball_ ? ball_->size : Size{};
  // A ball 40 high on a bar 20 high stands out by 10 above and below. At the sides it stands out
  // by half its width, as its centre runs from end to end.
  const float above = std::max(0.f, (ball.height - box.height) / 2);
  return Rect{-ball.width / 2, -above, box.width + ball.width, box.height + 2 * above}.Contains(at);
}

void XSlider::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  // Keeps the slider alive to the end, even if a listener drops the last other reference to it.
  Ref<XNode> self = this;
  XLoadingBar::OnTouch(touch, kind);
  const float width = getContentSize().width, before = percent_;
  if (kind == XuiTouchEventType::Canceled || width <= 0) return;
  // Calls the base version to avoid the delayed report: Tell below runs at once, and only if the
  // clamped value has changed. A touch left of the bar gives 0, one right of it the maximum.
  XLoadingBar::setPercent(convertToNodeSpace(touch.location).x / width * maximum_);
  if (percent_ != before) Tell();
}

Ref<XRadialProgress> XRadialProgress::create(const std::string& path, bool) {
  auto made = Make<XRadialProgress>();
  made->loadTexture(path);
  return made;
}

void XRadialProgress::setPercent(float percent) { percent_ = percent > 0 ? std::min(percent, 100.f) : 0; }

// Draws each half of the circle with two clips, at the right of two hands: one at its start, one half a turn
// before its end.
void XRadialProgress::Draw(Canvas& canvas) {
  const Affine place = canvas.world;
  const Rect box = GetBox();
  // More than half the diagonal, so a clip covers its whole side of the picture at each angle.
  const float reach = box.width + box.height;
  // Mirrors only the clips, which makes them turn the other way; the picture is drawn with
  // `place`.
  const Affine centre{reverse_ ? -1.f : 1.f, 0, 0, 1, box.width / 2, box.height / 2};
  for (float start : {0.f, 180.f}) {
    const float sweep = std::min(percent_ * 3.6f - start, 180.f);
    if (sweep <= 0) break;
    // The overlap of both clips is the sector. At 75 percent the first half uses 0 and 0 degrees,
    // which leaves the right half; the second has a sweep of 90 and uses 180 and 90, which leaves
    // the lower left quarter.
    for (float degrees : {start, start + sweep - 180}) {
      const float turn = degrees * 3.14159265f / 180, sine = std::sin(turn), cosine = std::cos(turn);
      canvas.world = place * centre * Affine{cosine, -sine, sine, cosine, 0, 0};
      canvas.PushClip({0, -reach, reach, 2 * reach});
    }
    canvas.world = place;
    DrawPicture(canvas, box);
    canvas.PopClip();
    canvas.PopClip();
  }
}
