/*
 * Holds the picture of a scene object together although its parts hang in several render groups.
 * Groups and layers are made when first needed; a new group takes over the position, rotation,
 * order and visibility set so far. Setters store their value and pass it to the nodes that exist,
 * and the Can functions tell which of them follow; a sprite made later starts from the stored
 * values. Each layer keeps its last animation request, which is how SetVisible can resume what was
 * hidden.
 */
#include "game/scene/map/draw_obj.h"

#include "core/status.h"
#include "ui/render_unit.h"

// The group nodes hang in the scene and not under this object, so they must be taken out before
// the references to them are dropped.
void DrawObj::Delete() {
  for (Group& group : groups_) group.node->removeFromParent();
  groups_.clear();
  Object::Delete();
}

// --- which layers follow which property ---

bool DrawObj::CanVisible(int group, int layer) {
  // The selection mark and the title outlast hiding, as do shadow, name and health bar below.
  if (group == GRQ_SCENE_OBJ) return layer != InnerLayerType::Select && layer != InnerLayerType::Title;
  return group != GRQ_SHADOW && group != GRQ_SCENE_OBJ_NAME && group != GRQ_SCENE_OBJ_HP;
}

bool DrawObj::CanOpacity(int group, int layer) {
  return group != GRQ_SCENE_OBJ_AUTO_XUNLU || layer != InnerLayerType::AutoEffect;
}

// Texts keep their size.
bool DrawObj::CanScale(int group, int layer) {
  // Relies on the order of the numbers: layers from HpBoard on, and groups after
  // GRQ_SCENE_OBJ_AUTO_XUNLU, keep their size. Mind this when adding one.
  if (group == GRQ_SCENE_OBJ) return layer < InnerLayerType::HpBoard;
  return group <= GRQ_SCENE_OBJ_AUTO_XUNLU;
}

bool DrawObj::CanSetColor(int group, int layer) {
  return group == GRQ_SCENE_OBJ && layer >= InnerLayerType::BodyBegin && layer <= InnerLayerType::BodyEnd;
}

// --- groups and layers ---

DrawObj::Group& DrawObj::NeedGroup(int number) {
  for (Group& group : groups_)
    if (group.number == number) return group;
  auto node = Make<XNode>();
  node->setPosition(core_pos_);
  if (rotation_ != 0) node->setRotation(rotation_);
  node->setLocalZOrder(zorder_);
  // The main group's node stays visible even for a hidden object, since some of its layers must
  // still show; its children are hidden one by one instead.
  node->setVisible(visible_ || number == GRQ_SCENE_OBJ || !CanVisible(number, 0));
  RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(node, number);
  return groups_.emplace_back(number, node);
}

DrawObj::Layer& DrawObj::NeedLayer(int group, int number) {
  auto& layers = NeedGroup(group).layers;
  for (Layer& layer : layers)
    if (layer.number == number) return layer;
  return layers.emplace_back(number);
}

// Skips nodes attached without `registers`, so opacity, tint, greyness and height don't reach
// them.
template <class F>
void DrawObj::EachLayer(F call) {
  for (Group& group : groups_)
    for (Layer& layer : group.layers)
      if (layer.node) call(group.number, layer.number, *layer.node);
}

// Makes the group and the layer if they are missing, and then returns null.
XNode* DrawObj::GetLayerNode(int group, int layer) { return NeedLayer(group, layer).node; }

void DrawObj::AttachNode(Ref<XNode> node, std::optional<Point> at, int group, int layer, bool registers) {
  if (!node) return;
  node->removeFromParent(false);
  // The layer number is both the order and the tag; SetVisible and SetScale read the tag to learn
  // which layer a child belongs to.
  NeedGroup(group).node->addChild(node, layer, layer);
  if (!visible_ && group == GRQ_SCENE_OBJ && CanVisible(group, layer)) node->setVisible(false);
  if (at) node->setPosition(*at);
  if (group == GRQ_SHADOW && layer == InnerLayerType::Shadow) shadow_sprite_ = node.get();
  if (registers) NeedLayer(group, layer).node = node;
}

// --- animations ---

AnimateSprite* DrawObj::ChangeLayerResFrameAnim(const LayerAnim& request) {
  Layer& layer = NeedLayer(request.group, request.layer);
  layer.request = request;
  // Noted in the stored copy, so that an animation asked for at 100 and shown at 103 starts 3
  // seconds in.
  if (!request.start_time) layer.request->start_time = Status::NowTime;
  auto* sprite = dynamic_cast<AnimateSprite*>(layer.node.get());
  // The sprite is only hidden and stopped; the next animation of the layer uses it again.
  if (request.anim.path.empty() || request.anim.name.empty()) {
    if (sprite) {
      sprite->setVisible(false);
      sprite->setStop();
    }
    return sprite;
  }
  // A new animation replaces the one whose end StopLater was still to report.
  CancelQuest(timer_quest_);
  if (!visible_ && CanVisible(request.group, request.layer)) {
    StopLater(request);
    return nullptr;
  }
  // `layer` stays valid: NeedLayer has already made the group that MakeSprite asks for.
  if (!sprite) layer.node = sprite = MakeSprite(request);
  Play(*sprite, request);
  return sprite;
}

// A hidden animation still reports its end, as a listener may wait for it.
void DrawObj::StopLater(const LayerAnim& request) {
  constexpr int kFewLoops = 10;
  const int group = request.group, layer = request.layer;
  // For the body, few loops mean an action with an end: 1 loop is reported, 10 are not, unless
  // `events` is set.
  if (!request.events && !(IsMain(group, layer) && request.loops < kFewLoops)) return;
  auto stop = [=, this] {
    timer_quest_ = 0;
    // The layer may never have had a sprite, so listeners must expect null here.
    events_(dynamic_cast<AnimateSprite*>(GetLayerNode(group, layer)), AnimateEventType::Stop, 0);
  };
  timer_quest_ = AddDelayTimer(stop, 0.5);
}

AnimateSprite* DrawObj::MakeSprite(const LayerAnim& request) {
  const int group = request.group, layer = request.layer;
  auto sprite = AnimateSprite::create();
  if (IsMain(group, layer)) main_animate_ = sprite.get();
  // Added once, when the sprite is made; later requests for the layer reuse it. The listener holds
  // a copy of `events_` and not this object.
  if (IsMain(group, layer) || request.events)
    sprite->addEventListener(
        [events = events_](AnimateSprite* s, AnimateEventType event, int extra) { events(s, event, extra); });
  if (CanOpacity(group, layer)) sprite->setOpacity(opacity_);
  if (CanScale(group, layer)) sprite->setScale(scale_ * request.scale);
  if (CanSetColor(group, layer)) sprite->setColor(color_);
  if (is_grey_) sprite->setDrawMode(DrawMode::Grey);
  if (HasHeightOffset(group)) sprite->setPositionY(height_offset_);
  NeedGroup(group).node->addChild(sprite, layer, layer);
  return sprite;
}

void DrawObj::Play(AnimateSprite& sprite, const LayerAnim& request) {
  if (request.rotation) sprite.setRotation(*request.rotation);
  if (request.at) sprite.setPosition(request.at->x, request.at->y + height_offset_);
  sprite.setAnimate(request.anim.path, request.anim.name, request.loops, request.frame_interval,
                    request.mirrored);
  if (request.pause_last) sprite.setIsPauseLastFrame(*request.pause_last);
  // Without a start time this is 0 and the animation plays from its beginning.
  const double elapsed = Status::NowTime - request.start_time.value_or(Status::NowTime);
  if (elapsed > 0) sprite.setElapsed(float(elapsed));
  sprite.setVisible(true);
}

// --- the whole object ---

void DrawObj::SetPos(float x, float y) {
  core_pos_ = {x, y};
  for (Group& group : groups_) group.node->setPosition(core_pos_);
  // A smaller y gives a higher order: y 100 becomes -100 and lies in front of y 300 at -300. The
  // clamp keeps the value within the range of an int.
  SetLocalZOrder(int(std::clamp(-y, -1e9f, 1e9f)));
}

void DrawObj::SetLocalZOrder(int z) {
  zorder_ = z;
  NeedGroup(GRQ_SCENE_OBJ);
  for (Group& group : groups_) group.node->setLocalZOrder(z);  // names too: nearer ones stay readable
}

void DrawObj::SetScale(float new_scale, bool force) {
  scale_ = new_scale;
  for (Group& group : groups_) {
    // Other groups scale as a whole through their node; in the main group each child is asked, as
    // texts hang beside the body there.
    if (group.number != GRQ_SCENE_OBJ) {
      if (CanScale(group.number, 0)) group.node->setScale(scale_);
      continue;
    }
    for (auto& child : group.node->getChildren())
      if (force || CanScale(group.number, child->getTag())) child->setScale(scale_);
  }
}

void DrawObj::SetRotation(float degrees) {
  rotation_ = degrees;
  for (Group& group : groups_) group.node->setRotation(degrees);
}

void DrawObj::SetOpacity(int new_opacity) {
  if (opacity_ == new_opacity) return;
  opacity_ = new_opacity;
  EachLayer([&](int group, int layer, XNode& node) {
    if (CanOpacity(group, layer)) node.setOpacity(opacity_);
  });
}

void DrawObj::SetColor(Color3B new_color) {
  if (color_ == new_color) return;
  color_ = new_color;
  EachLayer([&](int group, int layer, XNode& node) {
    if (CanSetColor(group, layer)) node.setColor(color_);
  });
}

void DrawObj::MakeGray(bool grey) {
  is_grey_ = grey;
  EachLayer([=](int, int, XNode& node) { node.setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal); });
}

void DrawObj::SetHeightOffset(float offset) {
  // Only the difference is applied, which keeps each node's own position: going from 20 to 50
  // lifts them by 30.
  const float by = offset - std::exchange(height_offset_, offset);
  if (by == 0) return;
  EachLayer([&](int group, int, XNode& node) {
    if (HasHeightOffset(group)) node.setPositionY(node.getPosition().y + by);
  });
}

void DrawObj::SetVisible(bool new_visible) {
  if (visible_ == new_visible) return;
  visible_ = new_visible;
  // Copied first, because ChangeLayerResFrameAnim writes to the very layers walked here.
  std::vector<LayerAnim> requests;
  for (Group& group : groups_) {
    if (group.number != GRQ_SCENE_OBJ) {
      if (CanVisible(group.number, 0)) group.node->setVisible(visible_);
    } else {
      for (auto& child : group.node->getChildren())
        if (CanVisible(group.number, child->getTag())) child->setVisible(visible_);
    }
    for (Layer& layer : group.layers) {
      if (!layer.request) continue;
      requests.push_back(*layer.request);
      auto* sprite = dynamic_cast<AnimateSprite*>(layer.node.get());
      if (!visible_ && sprite && CanVisible(group.number, layer.number)) sprite->setStop();
    }
  }
  if (!visible_) return;
  // Requests without an animation are repeated too: they hide again the emptied sprites that the
  // loop above has just shown.
  for (const LayerAnim& request : requests) ChangeLayerResFrameAnim(request);
}

float DrawObj::GetHeight() const { return main_animate_ ? main_animate_->getHeight() + height_offset_ : 0; }

// A hidden object, or one without a body sprite, is tested by the box even with `use_sprite`. With
// the feet at (500, 300), a click at (520, 400) becomes (20, 100) and hits; one at (540, 400)
// misses.
bool DrawObj::IsClick(float x, float y, bool use_sprite) const {
  const Point at = Point{x, y} - core_pos_;
  if (use_sprite && visible_ && main_animate_) return main_animate_->isClick(at.x, at.y);
  return Rect{-30, 0, 60, 140}.Contains(at);
}
