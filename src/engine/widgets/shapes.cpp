/*
 * Keeps polygons as corner lists with one colour each, and both drawing and hit testing walk that
 * list, so borders can be touched too. The clipping node holds its stencil apart from its
 * children. It therefore passes node events on to it, visits it between BeginStencil and
 * EndStencil before the children are drawn, and asks it alone whether a touch hits.
 */
#include "engine/widgets/shapes.h"

void XDrawNode::drawPolygon(std::vector<Point> corners, Color4B fill, float border_width, Color4B border) {
  Size size = getContentSize();
  // The area only grows, so it covers earlier shapes too; corners with negative coordinates don't
  // extend it.
  for (Point p : corners) size = {std::max(size.width, p.x), std::max(size.height, p.y)};
  setContentWH(size.width, size.height);
  shapes_.push_back({corners, fill});
  for (size_t i = 0; border_width > 0 && i < corners.size(); ++i) {
    const Point from = corners[i], to = corners[(i + 1) % corners.size()], along = to - from;
    // Two equal corners in a row give an edge without length, by which the next line would divide.
    if (along == Point{}) continue;
    // The border lies half on each side of the edge. From (0,0) to (10,0) with width 2, half is
    // (0,10) * 0.1 = (0,1), so the strip reaches from y -1 to 1.
    const Point half = Point{-along.y, along.x} * (border_width / 2 / along.Length());
    shapes_.push_back({{from + half, from - half, to - half, to + half}, border});
  }
}

void XDrawNode::clear() {
  shapes_.clear();
  setContentWH(0, 0);
}

bool XDrawNode::HitTest(Point world) const {
  const Point p = convertToNodeSpace(world);
  return std::any_of(shapes_.begin(), shapes_.end(), [&](const Shape& shape) {
    bool left = false, right = false;  // of some edge
    for (size_t i = 0; i < shape.corners.size(); ++i) {
      const Point from = shape.corners[i], along = shape.corners[(i + 1) % shape.corners.size()] - from;
      const float side = along.x * (p.y - from.y) - along.y * (p.x - from.x);
      left |= side > 0;
      right |= side < 0;
    }
    // Inside a convex polygon the point is on the same side of all edges, whichever way the
    // corners run. A point exactly on one edge adds neither side, so the other edges decide.
    return left != right;
  });
}

void XDrawNode::Draw(Canvas& canvas) {
  for (auto& shape : shapes_) canvas.Polygon(shape.corners.data(), shape.corners.size(), shape.color);
}

Ref<XClippingNode> XClippingNode::create(Ref<XNode> stencil) {
  auto made = Make<XClippingNode>();
  made->setStencil(std::move(stencil));
  return made;
}

XClippingNode::~XClippingNode() {
  if (stencil_) Disown(stencil_);
}

void XClippingNode::setStencil(Ref<XNode> stencil) {
  removeChild(stencil_, false);
  stencil_ = std::move(stencil);
  if (stencil_) Adopt(stencil_);
}

void XClippingNode::removeChild(XNode* child, bool cleanup) {
  // Clearing stencil_ may drop the last reference, and the child is still needed below.
  Ref<XNode> held = child;
  if (stencil_ == child) stencil_ = nullptr;
  XNode::removeChild(child, cleanup);
}

void XClippingNode::OnEvent(NodeEvent event) {
  if (stencil_) Tell(stencil_, event);
}

namespace {
// A hidden node hides its whole subtree, while a visible child counts even outside its parent's
// own area.
bool Covers(const XNode& node, Point world) {
  if (!node.isVisible()) return false;
  auto& children = node.getChildren();
  return node.HitTest(world) ||
         std::any_of(children.begin(), children.end(), [&](auto& child) { return Covers(*child, world); });
}
}  // namespace

bool XClippingNode::HitTest(Point world) const { return stencil_ && Covers(*stencil_, world); }

void XClippingNode::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  if (!isVisible() || getOpacity() == 0) return;
  // -1 lies below every opacity, so all that is drawn passes.
  canvas.BeginStencil(threshold_ >= 1 ? -1 : threshold_);
  if (stencil_) stencil_->Visit(canvas, parent * getLocalTransform(), {}, DrawMode::Normal);
  canvas.EndStencil();
  XNode::Visit(canvas, parent, color, mode);
  canvas.PopClip();
}
