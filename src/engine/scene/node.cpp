/*
 * Keeps the tree of nodes, in which a parent owns its children by reference and a child points
 * back without owning. Setters only mark transforms and bounds as outdated; they are worked out
 * when next asked for, and children are sorted in the same lazy way. Enter, Exit and Cleanup run
 * down the tree through Tell, and drawing runs down it through Visit. Handlers may change the
 * tree, so the code that calls them holds references and walks over copies.
 */
#include "engine/scene/node.h"

#include <climits>

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/scheduler.h"

namespace {
// Shared by all nodes and only counted up, so a later arrival sorts behind an earlier one of the
// same z.
uint32_t next_arrival = 0;

// Multiplies two parts of 255 with rounding: 255 leaves the other value as it is, and 128 with 128
// gives 64.
uint8_t Times(uint8_t a, uint8_t b) { return uint8_t((a * b + 127) / 255); }
}  // namespace

XNode::XNode() = default;

XNode::~XNode() {
  // more_ also marks nodes that the Scheduler may know: whatever starts an action or update calls
  // Extra() first. Nodes without it skip the call.
  if (more_ && Engine::Instance) Engine::Get<Scheduler>().Forget(this);
  // Children held elsewhere outlive this node and must not point back to it.
  for (auto& child : children_) child->parent_ = nullptr;
}

void XNode::setPosition(Point p) {
  position_ = p;
  Reshape();
}

void XNode::setAnchorPoint(Point anchor) {
  anchor_ = anchor;
  Reshape();
}

void XNode::setContentWH(float width, float height) {
  size_ = {width, height};
  Reshape();
}

void XNode::setScale(float x, float y) {
  scale_ = {x, y};
  Reshape();
}

void XNode::setRotation(float degrees) {
  rotation_ = degrees;
  Reshape();
}

void XNode::Reshape() {
  local_dirty_ = true;
  ForgetBounds();
}

void XNode::ForgetBounds() {
  // Stops at the first node that is already dirty, since those above it are dirty as well. This is
  // why addChild and removeChild must mark the parent themselves.
  for (XNode* n = this; n && !n->bounds_dirty_; n = n->parent_) n->bounds_dirty_ = true;
}

const Rect& XNode::getBounds() const {
  if (!bounds_dirty_) return bounds_;
  bounds_dirty_ = false;
  // Starts with the node's own box and widens it by the children's bounds, hidden children
  // included. A 10 by 20 node with its anchor in the middle, at (0, 0), gets {-5, -10, 10, 20};
  // turned by 90 degrees, {-10, -5, 20, 10}.
  Point low, high{size_.width, size_.height};
  auto include = [&](Point p) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  };
  for (auto& child : children_) {
    const Rect& r = child->getBounds();
    include({r.x, r.y});
    include({r.x + r.width, r.y + r.height});
  }
  const Affine& m = getLocalTransform();
  Point corners[] = {m.Apply(low), m.Apply({high.x, low.y}), m.Apply({low.x, high.y}), m.Apply(high)};
  // Starts afresh from a transformed corner, or the values in local coordinates would widen the
  // result. All four corners are needed, as rotation can make any of them the outermost.
  low = high = corners[0];
  for (Point corner : corners) include(corner);
  return bounds_ = {low.x, low.y, high.x - low.x, high.y - low.y};
}

const Affine& XNode::getLocalTransform() const {
  if (local_dirty_) {
    local_dirty_ = false;
    float sine = 0, cosine = 1;
    if (rotation_ != 0) {
      // Negative because degrees count clockwise, while sine and cosine turn the other way with y
      // upwards.
      float radians = -rotation_ * 3.14159265f / 180;
      sine = std::sin(radians);
      cosine = std::cos(radians);
    }
    Affine m{cosine * scale_.x, sine * scale_.x, -sine * scale_.y, cosine * scale_.y, 0, 0};
    // Scales and rotates first, then moves the anchor to the position. A 100 by 50 node at (300,
    // 200) with scale 2 and its anchor in the middle has the anchor at (100, 50), so its lower
    // left corner goes to (200, 150).
    Point anchor = m.Apply({anchor_.x * size_.width, anchor_.y * size_.height});
    m.tx = position_.x - anchor.x;
    m.ty = position_.y - anchor.y;
    local_ = m;
  }
  return local_;
}

Affine XNode::getWorldTransform() const {
  Affine world = getLocalTransform();
  for (const XNode* p = parent_; p; p = p->parent_) world = p->getLocalTransform() * world;
  return world;
}

bool XNode::isShown() const {
  if (!running_) return false;
  for (const XNode* n = this; n; n = n->parent_)
    if (!n->visible_) return false;
  return true;
}

bool XNode::HitTest(Point world) const {
  Affine place = getWorldTransform();
  if (std::fabs(place.a * place.d - place.b * place.c) < 1e-12f) return false;  // scaled to nothing
  return Rect{0, 0, size_.width, size_.height}.Contains(place.Inverse().Apply(world));
}

void XNode::addChild(Ref<XNode> child, int z, int tag) {
  for (XNode* up = this; up; up = up->parent_)
    if (up == child.get()) return LogWarning("a node can't be added to itself or to what stands on it");
  if (!child) return;
  Ref<XNode> self = this;  // handlers may release it
  // Without cleanup, so a node that changes its parent keeps its actions and updates.
  child->removeFromParent(false);
  child->parent_ = this;
  child->z_ = z;
  if (tag != -1) child->tag_ = tag;
  child->arrival_ = ++next_arrival;
  // An equal z needs no sorting, as the newest arrival belongs last anyway.
  if (!children_.empty() && z < children_.back()->z_) order_dirty_ = true;
  children_.push_back(child);
  ForgetBounds();
  if (running_) child->Tell(NodeEvent::Enter);
}

void XNode::removeChild(XNode* child, bool cleanup) {
  if (!child || child->parent_ != this) return;
  // Both are held until the end, since the list may have had the last reference to the child and
  // handlers may release this node. The child is out of the list before it is told Exit.
  Ref<XNode> self = this, held = child;
  std::erase_if(children_, [&](const Ref<XNode>& c) { return c == child; });
  child->parent_ = nullptr;
  ForgetBounds();
  if (running_) child->Tell(NodeEvent::Exit);
  const bool has_moved = child->parent_;  // the Exit handler may have given it a new parent
  if (cleanup && !has_moved) child->Tell(NodeEvent::Cleanup);
}

void XNode::removeAllChildren(bool cleanup) {
  Ref<XNode> self = this;
  auto children = children_;  // handlers may add others
  // A child that a handler has moved elsewhere meanwhile is left alone, as removeChild checks the
  // parent.
  for (size_t i = children.size(); i-- > 0;) removeChild(children[i], cleanup);
}

void XNode::removeFromParent(bool cleanup) {
  if (Ref<XNode> parent = parent_) parent->removeChild(this, cleanup);
}

// Sorts an array of keys instead of the nodes, as hundreds of scene objects change their order in every
// frame.
void XNode::SortChildren() const {
  if (!order_dirty_) return;
  order_dirty_ = false;
  std::vector<std::pair<uint64_t, uint32_t>> order;  // z and arrival; where it is now
  order.reserve(children_.size());
  // Flipping the sign bit puts negative z first in unsigned order: -1 becomes 0x7FFFFFFF and 0
  // becomes 0x80000000. The arrival in the lower half decides between equal z.
  for (auto& child : children_)
    order.push_back({uint64_t(child->z_ ^ INT_MIN) << 32 | child->arrival_, uint32_t(order.size())});
  std::stable_sort(order.begin(), order.end());  // faster than std::sort here, as most are in order already
  std::vector<Ref<XNode>> sorted;
  sorted.reserve(children_.size());
  for (auto& [key, index] : order) sorted.push_back(std::move(children_[index]));
  children_.swap(sorted);
}

const std::vector<Ref<XNode>>& XNode::getChildren() const {
  // The caller gets the live list, so a loop that adds or removes children must go over a copy.
  SortChildren();
  return children_;
}

XNode* XNode::getChildByTag(int tag) const {
  for (auto& child : getChildren())
    if (child->tag_ == tag) return child;
  return nullptr;
}

XNode* XNode::getChildByName(const std::string& name) const {
  for (auto& child : getChildren())
    if (child->name_ == name) return child;
  for (auto& child : children_)
    if (XNode* found = child->getChildByName(name)) return found;
  return nullptr;
}

void XNode::setLocalZOrder(int z) {
  if (z == z_) return;
  // The arrival stays, so among nodes of the new z it takes its place by age.
  z_ = z;
  if (parent_) parent_->order_dirty_ = true;
}

void XNode::resetLocalZOrder(int z) {
  z_ = z;
  arrival_ = ++next_arrival;
  if (parent_) parent_->order_dirty_ = true;
}

void XNode::runAction(Ref<XAction> action) {
  Extra();
  Engine::Get<Scheduler>().Run(this, std::move(action));
}
void XNode::stopAction(XAction* action) {
  if (action) Engine::Get<Scheduler>().Stop(this, action);
}
// Null stands for all actions of the node.
void XNode::stopAllActions() { Engine::Get<Scheduler>().Stop(this, nullptr); }
void XNode::scheduleUpdate(std::function<void(float)> step) {
  Extra();
  Engine::Get<Scheduler>().Every(this, std::move(step), 0);
}
void XNode::schedule(std::function<void()> step, float interval) {
  Extra();
  Engine::Get<Scheduler>().Every(
      this, [step = std::move(step)](float) { step(); }, interval);
}
void XNode::unschedule() { Engine::Get<Scheduler>().StopUpdates(this); }

void XNode::registerScriptHandler(std::function<void(NodeEvent)> handler) {
  Extra().handler = std::move(handler);
}
void XNode::unregisterScriptHandler() {
  if (more_) more_->handler = nullptr;
}

XNode::More& XNode::Extra() const {
  if (!more_) more_ = std::make_unique<More>();
  return *more_;
}

// The part finds its transform through parent_ but isn't in children_, so drawing, bounds and
// events don't reach it from here: the subclass passes them on. The destructor doesn't clear its
// parent_ either, so a part that may live longer has to be disowned first.
void XNode::Adopt(XNode* part) {
  part->removeFromParent(false);
  part->parent_ = this;
  if (running_) part->Tell(NodeEvent::Enter);
}

void XNode::Disown(XNode* part) {
  if (part->parent_ == this) part->parent_ = nullptr;
}

// Handlers may add, remove and release nodes, so the walk goes over a copy.
void XNode::Tell(NodeEvent event) {
  Ref<XNode> self = this;
  // The state changes before anyone is told, so handlers already see the new one.
  if (event != NodeEvent::Cleanup)
    running_ = event == NodeEvent::Enter;
  else if (more_)
    Engine::Get<Scheduler>().Forget(this);
  OnEvent(event);
  if (more_ && more_->handler) {
    // A copy, as the handler may replace or unregister itself during the call.
    auto handler = more_->handler;
    Guard(handler, event);
  }
  if (children_.empty()) return;
  auto children = children_;
  for (auto& child : children)
    if (child->parent_ == this) child->Tell(event);
}

void XNode::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  if (!visible_ || opacity_ == 0) return;
  Affine world = parent * getLocalTransform();
  color = {Times(color.r, color_.r), Times(color.g, color_.g), Times(color.b, color_.b),
           Times(color.a, opacity_)};
  if (mode_ != DrawMode::Normal) mode = mode_;
  // A node without children needs neither sorting nor the two walks.
  if (children_.empty()) {
    canvas.world = world;
    canvas.color = color;
    canvas.mode = mode;
    return Draw(canvas);
  }
  SortChildren();
  VisitChildren(canvas, world, color, mode, true);
  // Set only now, or set again, because the children below have left their own values in the
  // canvas.
  canvas.world = world;
  canvas.color = color;
  canvas.mode = mode;
  Draw(canvas);
  VisitChildren(canvas, world, color, mode, false);
}

void XNode::VisitChildren(Canvas& canvas, const Affine& world, Color4B color, DrawMode mode, bool below) {
  // With z of -2, -1, 0 and 3 the first call draws -2 and -1, the second 0 and 3. The list isn't
  // sorted here, so it must be in order before, and it must not change during the walk.
  for (auto& child : children_)
    if ((child->z_ < 0) == below) child->Visit(canvas, world, color, mode);
}
