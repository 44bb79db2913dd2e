// How a scene object is drawn: in several render groups of the scene at once, and within each in layers, such
// as body, weapon and wings. All layers move with the object; the functions Can... tell which of them follow
// its other properties.
//
//   model = New<DrawObj>(Tie(ON(OnMainAnimateCallback)));
//   model->ChangeLayerResFrameAnim({.layer = InnerLayerType::WuqiUp, .anim = ResPath::GetWuqiAnimPath(...)});
//   model->SetPos(x, y);
//
// While it is hidden nothing plays. Shown again, its animations continue where they would be by then.
#pragma once
#include <optional>
#include <vector>

#include "core/common_const.h"
#include "core/object.h"
#include "engine/render/animate_sprite.h"
#include "engine/scene/game_scene.h"
#include "game/scene/scene_def.h"
#include "ui/res_path.h"

enum : int {  // further render groups of scene objects
  GRQ_SCENE_OBJ_DROP_CIRCLE = GRQ_SCENE_OBJ - 2,
  GRQ_SCENE_OBJ_AUTO_XUNLU = GRQ_SCENE_OBJ + 1,
  GRQ_SCENE_OBJ_HP,
  GRQ_SCENE_OBJ_NAME,
  GRQ_SCENE_OBJ_FIGHT_TEXT  // and projectiles
};

class DrawObj : public Object {
 public:
  // Called for events of the body's animation, and of layers with `events`.
  using Events = Fn<void(AnimateSprite* sprite, AnimateEventType event, int extra)>;
  explicit DrawObj(Events events = nullptr) : events_(std::move(events)) {}
  void Delete() override;

  struct LayerAnim {
    int group = GRQ_SCENE_OBJ, layer = InnerLayerType::Main;
    ResPath::Anim anim = {};  // none: the layer shows nothing
    bool mirrored = false;
    float frame_interval = FrameTime::Stand;
    bool events = false;
    int loops = COMMON_CONSTS::MAX_LOOPS;
    std::optional<bool> pause_last = {};
    std::optional<Point> at = {};
    float scale = 1;  // of the layer, when it is made
    std::optional<float> rotation = {};
    std::optional<double> start_time = {};  // on the game clock; else now
  };
  AnimateSprite* ChangeLayerResFrameAnim(const LayerAnim& request);  // null: no sprite yet, or it is hidden

  // Moves a node into the layer. With `registers` the node stands for its layer from then on, and follows its
  // opacity, tint, greyness and height.
  void AttachNode(Ref<XNode> node, std::optional<Point> at = {}, int group = GRQ_SCENE_OBJ, int layer = 0,
                  bool registers = false);
  XNode* GetLayerNode(int group, int layer);

  void SetPos(float x, float y);  // lower objects are drawn in front
  Point GetPos() const { return core_pos_; }
  void SetLocalZOrder(int z);
  int GetLocalZOrder() const { return zorder_; }
  void SetScale(float scale, bool force = false);  // `force`: all layers
  float GetScale() const { return scale_; }
  void SetRotation(float degrees);
  void SetOpacity(int opacity);
  int GetOpacity() const { return opacity_; }
  void SetVisible(bool visible);
  bool IsVisible() const { return visible_; }
  void SetColor(Color3B color);
  void MakeGray(bool grey);            // later layers too
  void SetHeightOffset(float offset);  // of all layers but the shadow, as for riders
  float GetHeightOffset() const { return height_offset_; }

  float GetHeight() const;  // of the body, above its feet
  // Tests the picture of the body, or a box of the usual body size.
  bool IsClick(float x, float y, bool use_sprite) const;
  XNode* GetShadowSprite() const { return shadow_sprite_.get(); }

  static bool IsMain(int group, int layer) { return group == GRQ_SCENE_OBJ && layer == InnerLayerType::Main; }
  static bool CanVisible(int group, int layer);
  static bool CanOpacity(int group, int layer);
  static bool CanScale(int group, int layer);
  static bool CanSetColor(int group, int layer);
  static bool HasHeightOffset(int group) { return group != GRQ_SHADOW; }

 private:
  struct Layer {
    int number;
    Ref<XNode> node;                   // the registered one
    std::optional<LayerAnim> request;  // the last
  };
  struct Group {
    int number;
    Ref<XNode> node;
    std::vector<Layer> layers;
  };
  Group& NeedGroup(int number);
  Layer& NeedLayer(int group, int layer);
  template <class F>
  void EachLayer(F call);  // with a registered node
  AnimateSprite* MakeSprite(const LayerAnim& request);
  void Play(AnimateSprite& sprite, const LayerAnim& request);
  void StopLater(const LayerAnim& request);

  Events events_;
  std::vector<Group> groups_;
  Weak<AnimateSprite> main_animate_;
  Weak<XNode> shadow_sprite_;
  Point core_pos_;
  float scale_ = 1, rotation_ = 0, height_offset_ = 0;
  int opacity_ = 255, zorder_ = 0;
  bool visible_ = true, is_grey_ = false;
  Color3B color_;
  int timer_quest_ = 0;
};
