#include "ui/widget/model_animate.h"

#include "ui/widget/stage_place.h"

ModelAnimate::ModelAnimate(PathFunc path, const Node& parent, int direction, const std::string& action)
    : anim_path_func(std::move(path)), anim_status(action), dir_default(direction) {
  const Size size = parent.GetContentSize();
  anim_node->setPosition(size.width / 2, size.height / 2);
  parent.Add(anim_node, 999, 999);
}

void ModelAnimate::Init() {
  Object::Init();
  anim_node->addEventListener([this](AnimateSprite*, AnimateEventType event, int) {
    if (event == AnimateEventType::Start) FitStage();
  });
}

void ModelAnimate::FitStage() {
  const StagePlace stage(anim_node);
  if (!stage) return;
  const Size size = anim_node->getContentSize();
  if (std::fabs(anim_node->getScaleX()) == fit) anim_node->setScale(1);  // else its owner has set another
  const float scale = std::fabs(anim_node->getScaleX()), top = anim_node->getHeight();
  // Pictures of bodies have their feet in the middle; letters glow beyond theirs.
  const bool stands = top > size.height * scale * 0.62f && !anim_node->isClick(0, -top / 2);
  if (scale == 1 && stands) anim_node->setScale(fit = stage.Fit(top));
  const Rect shown = stands ? Rect{0, 0, 0, top * (scale == 1 ? fit : 1)}
                            : Rect{0, -size.height * scale / 2, 0, size.height * scale};
  stage.Light(shown);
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
