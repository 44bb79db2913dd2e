// Shows a model in a window: a monster, wings, a mount, in any action and facing.
//
//   model = CreateModel("phModel", ResPath::GetMonsterAnimPath);
//   model->Show(row["model"].Int());
#pragma once
#include "core/game_math.h"
#include "core/object.h"
#include "engine/render/animate_sprite.h"
#include "ui/panel.h"

class ModelAnimate : public Object {
 public:
  // The animation of a model for an action such as "stand" and a direction.
  using PathFunc = std::function<ResPath::Anim(int id, std::string_view action, int direction)>;
  explicit ModelAnimate(PathFunc path = nullptr, const Node& parent = {}, int direction = GameMath::DirDown,
                        const std::string& action = "stand");
  void Init() override;
  void Delete() override;

  void Show(int id);  // 0: nothing
  void UpdateAnim();
  void TurnRight() { Turn(1); }
  void TurnLeft() { Turn(-1); }

  // --- from the next model on ---
  void SetDirection(int direction) { dir_default_ = direction; }
  void SetPathFunc(PathFunc path) { anim_path_func_ = std::move(path); }
  void SetAnimStatus(const std::string& action) { anim_status_ = action; }
  void SetLoops(int count) { loops_ = count; }

  void SetFrameInterval(float seconds);
  AnimateSprite* GetAnimNode() const { return anim_node_; }  // for its place, scale, colour and actions

 private:
  void Turn(int by);
  void FitStage();

  Ref<AnimateSprite> anim_node_ = AnimateSprite::create();
  PathFunc anim_path_func_;
  std::string anim_status_;
  int anim_id_ = -1, dir_ = GameMath::DirDown, dir_default_, loops_ = AnimateSprite::kEndless;
  float fit_ = 1;  // scale that fits the stage
  float frame_interval_ = FrameTime::Stand;
};

template <class F>
Own<ModelAnimate> Panel::CreateModel(const NodeName& place, F path) {
  auto model = New<ModelAnimate>([path](int id, std::string_view action, int direction) {
    if constexpr (std::is_invocable_v<F, int, std::string_view, int>)
      return path(id, action, direction);
    else
      return path(id);
  });
  PutAt(place, model->GetAnimNode());
  return model;
}
