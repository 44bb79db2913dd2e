// The main stage: the root of every window, the touches and keys that no widget takes, the way from tiles to
// pixels, and the animations that windows play. Touches and keys arrive as the events of LayerEventType, with a
// std::shared_ptr<Touch> or std::shared_ptr<MouseEvent>.
#pragma once
#include "core/common_const.h"
#include "core/object.h"
#include "engine/render/animate_sprite.h"
#include "engine/scene/input.h"
#include "ui/node.h"

class GameScene;

struct GlobalData {
  static inline float screen_w = 0, screen_h = 0;  // what the window shows, in points
};

class RenderUnit : public Object {
  SINGLETON(RenderUnit)
  void Init() override;
  void Delete() override;
  void InitAsMainStage();  // Init has done it

  Node AddUi(Ref<XNode> node, int z = 0, int tag = -1);
  XNode* GetUiNode() const { return ui_root; }
  GameScene* GetCoreScene() const { return core_game_scene; }
  void SetAccelerometerEnabled(bool enabled);

  // --- sizes; `logic` counts tiles ---
  void UpdateViewSize();
  Size GetSize() const { return view_size; }
  float GetWidth() const { return view_size.width; }
  float GetHeight() const { return view_size.height; }
  void UpdateWorldSize();  // after a change of the map
  int GetLogicWidth() const { return int(world_logic_size.width); }
  int GetLogicHeight() const { return int(world_logic_size.height); }

  static Point LogicToWorld(Point tile);  // its middle
  static Point WorldToLogic(Point world);
  static Point LogicToWorldEx(Point tile);  // without rounding
  static Point WorldToLogicEx(Point world);
  Point ScreenToWorld(Point screen) const;
  Point WorldToScreen(Point world) const;

  // --- animations; 10 loops and more are endless. Without a place they stand in the middle of their parent
  // ---
  using Anim = ResPath::Anim;
  using Done = Fn<void()>;
  static constexpr int kEndless = COMMON_CONSTS::MAX_LOOPS;
  static Ref<AnimateSprite> CreateAnimSprite(const Anim& anim, float frame_interval = FrameTime::Effect,
                                             int loops = kEndless, bool mirrored = false,
                                             Done on_stop = nullptr);
  // By the number of GetEffectUiAnimPath, and of GetEffectUiNew. 0: an empty sprite, for UpdateAnimate.
  static Ref<AnimateSprite> CreateEffect(int effect, Node parent = {}, int z = 100,
                                         float frame_interval = FrameTime::Effect, int loops = kEndless,
                                         std::optional<Point> at = {});
  static Ref<AnimateSprite> CreateEffectNew(int effect, Node parent = {}, int z = 100,
                                            float frame_interval = FrameTime::Effect, int loops = kEndless,
                                            std::optional<Point> at = {});
  static Ref<AnimateSprite> PlayEffectOnce(int effect, Node parent, int z, Point at, bool remove_when_done,
                                           Done on_done = nullptr, float frame_interval = FrameTime::Effect);
  // Removes itself. Without a parent it plays above all windows.
  static void PlayEffectOnceNew(int effect, std::optional<Point> at = {}, Node parent = {},
                                Done on_done = nullptr, int z = 200,
                                float frame_interval = FrameTime::EffectFast, int loops = 1);

  // Shows another animation, endlessly; one that it shows already goes on.
  static void UpdateAnimate(AnimateSprite* sprite, const Anim& anim);
  // The same at a place; the sprite is made when there is none yet.
  static Ref<AnimateSprite> UpdateAnimateForPos(Ref<AnimateSprite> sprite, const Anim& anim, Point at,
                                                Node parent, int z = 99);
  static void SetAnimateCallback(AnimateSprite* sprite, Fn<void()> call);  // at its end

 private:
  void Listen();
  GameScene* core_game_scene = nullptr;
  Size world_size, world_logic_size, view_size;
  Ref<XNode> ui_root;
  Ref<XLayer> event_layer;
  bool is_accelerometer_enabled = true;
};

inline Single<RenderUnit>& HandleRenderUnit = RenderUnit::Instance;
