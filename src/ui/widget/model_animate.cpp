/*
 * Plays a model's animation on one sprite and fits it to the stage it stands on, if there is one.
 * Show and Turn change the id or the facing and go through UpdateAnim, which asks the path
 * function for the animation. When the sprite reports a start, FitStage measures the picture,
 * scales it and lights the stage.
 */
#include "ui/widget/model_animate.h"

#include "ui/widget/stage_place.h"

ModelAnimate::ModelAnimate(PathFunc path, const Node& parent, int direction, const std::string& action)
    : anim_path_func_(std::move(path)), anim_status_(action), dir_default_(direction) {
  const Size size = parent.GetContentSize();
  anim_node_->setPosition(size.width / 2, size.height / 2);
  parent.Add(anim_node_, 999, 999);
}

void ModelAnimate::Init() {
  Object::Init();
  anim_node_->addEventListener([this](AnimateSprite*, AnimateEventType event, int) {
    if (event == AnimateEventType::Start) FitStage();
  });
}

void ModelAnimate::FitStage() {
  const StagePlace stage(anim_node_);
  if (!stage) return;
  const Size size = anim_node_->getContentSize();
  // A scale equal to fit_ came from an earlier call, so it is undone to measure the new picture at
  // its own size.
  if (std::fabs(anim_node_->getScaleX()) == fit_) anim_node_->setScale(1);  // else its owner has set another
  const float scale = std::fabs(anim_node_->getScaleX()), top = anim_node_->getHeight();
  // Bodies stand on the middle of the picture, with nothing visible below it.
  const bool stands = top > 0 && !anim_node_->isClick(0, -top / 2);
  if (scale == 1 && stands) anim_node_->setScale(fit_ = stage.Fit(top));
  // The span to light: a standing body reaches up from 0, while other pictures lie around the
  // middle, so one 200 high at scale 1 spans -100 to 100.
  const Rect shown = stands ? Rect{0, 0, 0, top * (scale == 1 ? fit_ : 1)}
                            : Rect{0, -size.height * scale / 2, 0, size.height * scale};
  const bool has_wings =
      anim_path_func_ && anim_id_ > 0 &&
      anim_path_func_(anim_id_, anim_status_, dir_).path.find("/chibang/") != std::string::npos;
  stage.Light(shown, has_wings);
}

void ModelAnimate::Delete() {
  anim_node_->removeFromParent();
  Object::Delete();
}

void ModelAnimate::Show(int id) {
  dir_ = dir_default_;
  // The same id doesn't restart the animation; settings changed since then need another id or a
  // call of UpdateAnim.
  if (id == anim_id_) return;
  anim_id_ = id;
  anim_node_->setStop();  // else the old picture stays until the new one is painted
  UpdateAnim();
}

void ModelAnimate::UpdateAnim() {
  if (anim_id_ <= 0) return anim_node_->setStop();
  if (!anim_path_func_) return;
  const auto [direction, mirrored] = GameMath::GetResDirNumAndFlipFlag(dir_);
  const ResPath::Anim anim = anim_path_func_(anim_id_, anim_status_, direction);
  anim_node_->setAnimate(anim.path, anim.name, loops_, frame_interval_, mirrored);
}

void ModelAnimate::Turn(int by) {
  if (anim_id_ < 0) return;
  dir_ = GameMath::GetRightDirection(dir_ + by);
  UpdateAnim();
}

void ModelAnimate::SetFrameInterval(float seconds) {
  frame_interval_ = seconds;
  // Unlike the loops or the action, this also reaches the animation that is already playing.
  anim_node_->setFrameInterval(seconds);
}
