#include "ui/widget/model_animate.h"

ModelAnimate::ModelAnimate(PathFunc path, const Node& parent, int direction, const std::string& action)
    : anim_path_func(std::move(path)), anim_status(action), dir_default(direction) {
  const Size size = parent.GetContentSize();
  anim_node->setPosition(size.width / 2, size.height / 2);
  parent.Add(anim_node, 999, 999);
}

void ModelAnimate::Delete() {
  anim_node->removeFromParent();
  Object::Delete();
}

void ModelAnimate::Show(int id) {
  dir = dir_default;
  if (id == anim_id) return;
  anim_id = id;
  UpdateAnim();
}

void ModelAnimate::UpdateAnim() {
  if (anim_id <= 0) return anim_node->setStop();
  if (!anim_path_func) return;
  const auto [direction, mirrored] = GameMath::GetResDirNumAndFlipFlag(dir);
  const ResPath::Anim anim = anim_path_func(anim_id, anim_status, direction);
  anim_node->setAnimate(anim.path, anim.name, loops, frame_interval, mirrored);
}

void ModelAnimate::Turn(int by) {
  if (anim_id < 0) return;
  dir = GameMath::GetRightDirection(dir + by);
  UpdateAnim();
}

void ModelAnimate::SetFrameInterval(float seconds) {
  frame_interval = seconds;
  anim_node->setFrameInterval(seconds);
}
