/*
 * Draws a fading ribbon through the latest positions of a leader. The trail becomes a sibling just
 * below it, so the leader's position can be used as it is. Draw records and expires the points,
 * then paints a wide band and a narrower, brighter one over it.
 */
#include "engine/widgets/trail.h"

#include "engine/base/clock.h"
#include "engine/render/canvas.h"
#include "engine/scene/actions.h"

static constexpr double kLasts = 0.28;

void XTrail::follow(XNode& leader, float width) {
  XNode* parent = leader.getParent();
  if (!parent) return;
  auto trail = Make<XTrail>();
  trail->leader_ = &leader;
  trail->width_ = width;
  parent->addChild(trail, leader.getLocalZOrder() - 1);
  auto look = [self = trail.get()] {
    if (!self->leader_ || !self->leader_->getParent()) self->removeFromParent();
  };
  trail->runAction(RepeatForever(Sequence({Wait(float(kLasts)), Call(look)})));
}

void XTrail::Draw(Canvas& canvas) {
  const double now = XCommon::getHighPrecisionTime();
  // A resting leader adds no points, so the ribbon shortens until at most one is left, and Band
  // then draws nothing.
  if (leader_ && leader_->getParent() && (way_.empty() || !(way_.front().at == leader_->getPosition())))
    way_.push_front({leader_->getPosition(), now});
  while (!way_.empty() && now - way_.back().time > kLasts) way_.pop_back();
  Band(canvas, width_, {255, 150, 40, 110});
  Band(canvas, width_ * 0.4f, {255, 236, 190, 230});
}

// Narrower and paler towards its end.
void XTrail::Band(Canvas& canvas, float width, Color4B color) const {
  const size_t count = way_.size();
  // Offset at right angles to the line between both neighbours. With 5 points and width 22 it is
  // 11 long at point 0, 5.5 at point 2 and 0 at point 4. It is called only with two points or
  // more, so count - 1 is never 0 here.
  auto aside = [&](size_t i) {
    const Point way = way_[i ? i - 1 : 0].at - way_[std::min(i + 1, count - 1)].at;
    const float length = way.Length(), half = width / 2 * (1 - float(i) / float(count - 1));
    return length > 0 ? Point{-way.y, way.x} * (half / length) : Point{};
  };
  for (size_t i = 0; i + 1 < count; ++i) {
    const Point a = aside(i), b = aside(i + 1);
    const Point corners[] = {way_[i].at + a, way_[i + 1].at + b, way_[i + 1].at - b, way_[i].at - a};
    Color4B pale = color;
    pale.a = uint8_t(float(color.a) * (1 - float(i) / float(count - 1)));
    canvas.Polygon(corners, 4, pale);
  }
}
