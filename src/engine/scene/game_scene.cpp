/*
 * Holds the camera as a scale and the world point at the window's lower left, and fits the group
 * nodes below GRQ_UI to it. A group is made when first asked for and placed at once, so it agrees
 * with a camera set earlier. Changes of view or window size end in SetCamera, which places the
 * existing groups again.
 */
#include "engine/scene/game_scene.h"

#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/input.h"
#include "engine/scene/presses.h"
#include "engine/scene/scheduler.h"
#include "engine/widgets/widget.h"

GameScene::GameScene() {
  running_ = true;
  Engine::Get<Scheduler>();  // created first, so that they outlive the scene's nodes
  Engine::Get<Input>();
  Engine::Get<Animations>();
  Engine::Get<ResourceMgr>();
  Engine::Get<TouchRouter>().SetRoot(this);
  scheduleUpdate([](float elapsed) { Engine::Get<Presses>().Update(elapsed); });
}

XNode* GameScene::getRenderGroup(int group) {
  Weak<XNode>& node = groups_[group];
  if (!node) {
    auto made = Make<XNode>();
    addChild(made, group, group);
    Place(group, *made);
    node = made.get();
  }
  return node.get();
}

void GameScene::Place(int group, XNode& node) const {
  if (group >= GRQ_UI) return;
  // With corner (100, 50) and scale 2 the group is at (-200, -100), so world point (110, 60) shows
  // at (20, 20).
  node.setPosition(corner_ * -scale_);
  node.setScale(scale_);
}

void GameScene::SetViewRect(const Rect& view) {
  window_ = {view.width, view.height};
  SetCamera({view.x + view.width / 2, view.y + view.height / 2}, 1);
}

void GameScene::SetWindowSize(Size size) {
  // Needs the old window size, so it comes before window_ is replaced.
  const Point centre = corner_ + Point{window_.width, window_.height} * (0.5f / scale_);
  window_ = size;
  SetCamera(centre, scale_);
}

Rect GameScene::GetViewRect() const {
  return {corner_.x, corner_.y, window_.width / scale_, window_.height / scale_};
}

void GameScene::SetCamera(Point centre, float scale) {
  // Put this way round, the test refuses NaN as well as zero, by which the scale is divided below.
  if (!(scale > 0)) return;
  scale_ = scale;
  corner_ = centre - Point{window_.width, window_.height} * (0.5f / scale);
  for (auto& [group, node] : groups_)
    if (node) Place(group, *node);
}

Point GameScene::screenToWorld(Point screen) const { return corner_ + screen * (1 / scale_); }
Point GameScene::worldToScreen(Point world) const { return (world - corner_) * scale_; }
