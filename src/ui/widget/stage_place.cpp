#include "ui/widget/stage_place.h"

#include "engine/render/animate_sprite.h"
#include "engine/widgets/image.h"
#include "engine/widgets/scroll_view.h"
#include "ui/render_unit.h"

namespace {

constexpr float kMoon = 120, kDais = 250;  // radius of the moon and width of the dais in their pictures

AnimateSprite& Put(XNode& stage, const char* name, Point at, float scale) {
  auto* sprite = static_cast<AnimateSprite*>(stage.getChildByName(name));
  if (!sprite) {
    auto made = AnimateSprite::create(std::string("res/stage/") + name + ".png", name);
    made->setName(name);
    stage.addChild(made);
    sprite = made.get();
  }
  sprite->setPosition(at);
  sprite->setScale(scale);
  const Size size = stage.getContentSize();
  constexpr float kFrame = 2;
  sprite->setViewRect({(kFrame - at.x) / scale, (kFrame - at.y) / scale, (size.width - 2 * kFrame) / scale,
                       (size.height - 2 * kFrame) / scale});
  return *sprite;
}

// Finds the stage at that point. With `hidden` also on pages that are still being opened: they have no lit stage yet, and aren't pages that
// the player has left.
XImage* Find(const XNode& parent, Point world, bool hidden, const XNode* searched = nullptr) {
  for (const Ref<XNode>& child : parent.getChildren()) {
    if (child.get() == searched || (!child->isVisible() && (!hidden || child->Field<bool>("left")))) continue;
    auto* image = dynamic_cast<XImage*>(child.get());
    const Size size = child->getContentSize();
    if (image && image->getPath().find("/ty_stage") != std::string::npos &&
        !(hidden && image->Field<float>("lit") > 0) &&
        Rect{0, 0, size.width, size.height}.Contains(image->convertToNodeSpace(world)))
      return image;
    if (XImage* inner = Find(*child, world, hidden)) return inner;
  }
  return nullptr;
}

}  // namespace

StagePlace::StagePlace(const XNode* node) : node_(node) {
  if (!node) return;  // the layout lacks it
  const Size size = node->getContentSize();
  const Point anchor = node->getAnchorPoint(),
              world = node->convertToWorldSpace({anchor.x * size.width, anchor.y * size.height});
  const XNode* windows = RenderUnit::Instance ? RenderUnit::Instance->GetUiNode() : nullptr;
  for (bool hidden : {false, true}) {  // pages that are still being opened
    const XNode* searched = nullptr;
    // Nodes in lists are on no stage.
    auto is_list = [](const XNode* parent) { return dynamic_cast<const XScrollView*>(parent); };
    for (XNode* parent = node->getParent(); parent && parent != windows && !stage_ && !is_list(parent);
         searched = std::exchange(parent, parent->getParent()))
      stage_ = Find(*parent, world, hidden, searched);
  }
  if (stage_) at_ = stage_->convertToNodeSpace(world);
}

float StagePlace::Fit(float height) const {
  if (!stage_) return 1;
  constexpr float kAir = 12, kWords = 84, kLarge = 450;  // large stages have a name above the figure
  constexpr float kWide = 0.8f;  // width of ribbons and fans, for each point of the height
  const Size room = stage_->getContentSize();
  return std::min({1.f, (room.height - at_.y - (room.height > kLarge ? kWords : kAir)) / height,
                   room.width / (height * kWide)});
}

void StagePlace::Light(const Rect& thing, bool is_pale) const {
  if (!stage_ || thing.height <= 0) return;
  float& lit = stage_->Field<float>("lit");
  auto& whose = stage_->Field<const XNode*>("whose");
  // Lights the largest thing on the stage, in any order of calls. The next picture of the lit node may be a
  // little smaller.
  if (thing.height < lit * (whose == node_ ? 0.6f : 1)) return;
  lit = thing.height;
  whose = node_;
  const bool floats = thing.y < -0.2f * thing.height;
  const float room = stage_->getContentSize().width,
              moon = std::clamp(thing.height * (floats ? 0.6f : 0.36f), 60.f, room * 0.4f),
              wide = std::clamp(thing.height * (floats ? 0.9f : 0.66f), 120.f, room * 0.84f);
  const Point middle = at_ + Point{0, thing.y + thing.height * (floats ? 0.5f : 0.68f)};
  constexpr Color3B kBright{255, 255, 255}, kDark{92, 64, 78};
  Put(*stage_, "moon", middle, moon / kMoon).setColor(is_pale ? kDark : kBright);
  constexpr float kWords = 110;  // texts may be below floating things
  const float foot = at_.y + thing.y;
  if (!floats || foot > kWords)
    Put(*stage_, "dais", {at_.x, std::max(foot + (floats ? -16.f : 5.f), wide * 0.2f)}, wide / kDais);
}

void StagePlace::Darken() const {
  if (!stage_ || stage_->Field<const XNode*>("whose") != node_) return;
  for (const char* part : {"moon", "dais"})
    if (XNode* sprite = stage_->getChildByName(part)) sprite->removeFromParent();
  stage_->Field<float>("lit") = 0;
  stage_->Field<const XNode*>("whose") = nullptr;
}
