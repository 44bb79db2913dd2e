// The main stage: the root node of all windows, touches and keys that no widget has taken, the conversion
// between tiles and pixels, and animations of the interface. Touches and keys are the events of
// LayerEventType.
#pragma once
#include "core/common_const.h"
#include "core/object.h"
#include "engine/render/animate_sprite.h"
#include "engine/scene/input.h"
#include "ui/node.h"

class BaseRender;
class GameScene;

namespace LayerEventType {
using TouchPtr = std::shared_ptr<Touch>;
using MousePtr = std::shared_ptr<MouseEvent>;
using OfTouch = Event<void(const TouchPtr& touch)>;
using OfMouse = Event<void(const MousePtr& mouse)>;
inline const OfTouch TOUCH_BEGAN{"LayerEventType.TOUCH_BEGAN"}, TOUCH_MOVED{"LayerEventType.TOUCH_MOVED"},
    TOUCH_ENDED{"LayerEventType.TOUCH_ENDED"}, TOUCH_CANCELLED{"LayerEventType.TOUCH_CANCELLED"};
inline const OfMouse MOUSE_MOVED{"LayerEventType.MOUSE_MOVED"},
    MOUSE_RIGHT_DOWN{"LayerEventType.MOUSE_RIGHT_DOWN"}, MOUSE_RIGHT_UP{"LayerEventType.MOUSE_RIGHT_UP"};
// Also for presses, see `kind`.
inline const Event<void(int key, KeyEventType kind)> KEYBOARD_RELEASED{"LayerEventType.KEYBOARD_RELEASED"};
inline const Event<void(float x, float y, float z)> ACCELEROMETER{"LayerEventType.ACCELEROMETER"};
}  // namespace LayerEventType

struct GlobalData {
  static inline float screen_w = 0, screen_h = 0;  // size of the window, in points
};

class RenderUnit : public Object {
  SINGLETON(RenderUnit)
  void Init() override;
  void Delete() override;
  void InitAsMainStage();  // called by Init

  Node AddUi(Ref<XNode> node, int z = 0, int tag = -1);
  XNode* GetUiNode() const { return ui_root_; }
  GameScene* GetCoreScene() const { return core_game_scene_; }
  void SetAccelerometerEnabled(bool enabled);

  // --- sizes; `logic` counts tiles ---
  // The screen size has changed, and GlobalData has the new one: update positions that depend on it.
  static inline const Event<> EventResize{"RenderUnit.EventResize"};
  static void Cover(const Node& picture);  // centres it, and scales it to cover the whole screen
  void UpdateViewSize();
  Size GetSize() const { return view_size_; }
  float GetWidth() const { return view_size_.width; }
  float GetHeight() const { return view_size_.height; }
  void UpdateWorldSize();  // after a change of the map
  int GetLogicWidth() const { return int(world_logic_size_.width); }
  int GetLogicHeight() const { return int(world_logic_size_.height); }

  static Point LogicToWorld(Point tile);  // middle of the tile
  static Point WorldToLogic(Point world);
  static Point LogicToWorldEx(Point tile);  // without rounding
  static Point WorldToLogicEx(Point world);
  Point ScreenToWorld(Point screen) const;
  Point WorldToScreen(Point world) const;

  // --- animations; 10 loops and more are endless. The default place is the middle of the parent ---
  using Anim = ResPath::Anim;
  using Done = Fn<void()>;
  static constexpr int kEndless = COMMON_CONSTS::MAX_LOOPS;
  static Ref<AnimateSprite> CreateAnimSprite(const Anim& anim, float frame_interval = FrameTime::Effect,
                                             int loops = kEndless, bool mirrored = false,
                                             Done on_stop = nullptr);
  // `effect` is an id for GetEffectUiAnimPath, or for GetEffectUiNew. 0: an empty sprite, for UpdateAnimate.
  static Ref<AnimateSprite> CreateEffect(int effect, Node parent = {}, int z = 100,
                                         float frame_interval = FrameTime::Effect, int loops = kEndless,
                                         std::optional<Point> at = {});
  static Ref<AnimateSprite> CreateEffectNew(int effect, Node parent = {}, int z = 100,
                                            float frame_interval = FrameTime::Effect, int loops = kEndless,
                                            std::optional<Point> at = {});
  // Removes itself at the end. Without a parent it plays above all windows.
  static void PlayEffectOnceNew(int effect, std::optional<Point> at = {}, Node parent = {},
                                Done on_done = nullptr, int z = 200,
                                float frame_interval = FrameTime::EffectFast, int loops = 1);

  // --- gained things fly to the bag or elsewhere, above all windows; see widget/fly.cpp ---
  enum FlyTarget { Fly_Target_Custome, Fly_Target_Head, Fly_Target_Bag, Fly_Target_Center, Fly_Target_VIP };
  struct FlyRecord {
    float x, y;  // where it begins, on the screen
    float time;  // seconds
    float delay = 0;
    Anim eff = {};              // an animation, or
    Ref<XNode> item = nullptr;  // a node, or
    std::string res = "";       // a picture
    bool grey = false;
    float offtx = 0, offty = 0;                     // from the target
    bool isBezier = false, bezierNoRandom = false;  // flies in a curve; bezierNoRandom: always upwards
    bool ExponentialIn = false;                     // slowly at first
    float endDelay = 0;                             // shortest duration
    Done callBack = nullptr;                        // when it has arrived
  };
  // `on_done` is called when the first record arrives, unless that has its own callBack. `at` is for
  // Fly_Target_Custome.
  static void flyToTarget(const std::vector<FlyRecord>& list, FlyTarget target, Done on_done = nullptr,
                          Point at = {});
  // Shows the icon of `item`, or else of the cell's item.
  static void flyIconToBag(const BaseRender* cell, const Value& item = {}, float seconds = 0.8f,
                           Point from = {40, 40});
  // A new item flies into its slot, to the middle or to `at`. Without a slot, `on_done` is called at once.
  static void flyAndExplore(const BaseRender* slot, const Value& item, Done on_done = nullptr,
                            std::optional<Point> at = {});
  // `count` copies of an effect fly from the middle of one node to that of another.
  static void flyEffect(const Node& from, const Node& to, int effect, float seconds = 1,
                        Done on_done = nullptr, Point offset = {}, int count = 4);

  // Changes the animation, which repeats endlessly. Does nothing if the sprite already shows it.
  static void UpdateAnimate(AnimateSprite* sprite, const Anim& anim);
  static void SetAnimateCallback(AnimateSprite* sprite, Fn<void()> call);  // at the end of the animation

 private:
  void Listen();
  void OnResize();
  GameScene* core_game_scene_ = nullptr;
  Size world_size_, world_logic_size_, view_size_;
  Ref<XNode> ui_root_;
  Ref<XLayer> event_layer_;
  bool is_accelerometer_enabled_ = true;
  int resize_timer_ = 0;
};

inline Single<RenderUnit>& HandleRenderUnit = RenderUnit::Instance;
