/*
 * Sets up the stage on the game scene: a root node for the interface and a layer that turns input
 * into global events. It also keeps the view size for the rest of the interface, converts between
 * tiles and world pixels, and creates the sprites of interface effects. Initialisation must come
 * before anything that uses the root or the scene, and Delete releases both. A resize goes through
 * a short delay, then updates the sizes and announces them.
 */
#include "ui/render_unit.h"

#include "boot/api.h"
#include "core/debug.h"
#include "core/global_events.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/text/text_input.h"
#include "ui/input/main_button.h"

MODULE(RenderUnit);

namespace {

constexpr int kTouchPriority = 127;  // after all other listeners
constexpr float kTiltInterval = 0.1f;
constexpr int kManyLoops = 10;

const Point kTile{Config::SCENE_TILE_WIDTH, Config::SCENE_TILE_HEIGHT};
// Rounds down for negative values too, so -0.5 becomes -1, where a cast to int would give 0.
Point Floor(Point p) { return {std::floor(p.x), std::floor(p.y)}; }

// 9 loops stay 9, while 10 become kEndless.
int Loops(int loops) { return loops >= kManyLoops ? RenderUnit::kEndless : loops; }

Ref<AnimateSprite> Effect(const ResPath::Anim& anim, Node parent, int z, float frame_interval, int loops,
                          std::optional<Point> at) {
  // Without an animation the sprite is empty, and UpdateAnimate can give it one later.
  auto sprite = anim ? RenderUnit::CreateAnimSprite(anim, frame_interval, loops) : AnimateSprite::create();
  if (parent) {
    Size size = parent.GetContentSize();
    sprite->setPosition(at.value_or(Point{size.width / 2, size.height / 2}));
    // z is the drawing order and also the tag.
    parent.Add(sprite, z, z);
  } else if (at) {
    sprite->setPosition(*at);
  }
  return sprite;
}

// The callback receives the sprite from the event. Capturing a Ref to it in its own listener would
// keep it alive forever.
void WhenStopped(AnimateSprite& sprite, std::function<void(AnimateSprite*)> call) {
  sprite.addEventListener([call = std::move(call)](AnimateSprite* stopped, AnimateEventType event, int) {
    if (event == AnimateEventType::Stop) call(stopped);
  });
}

}  // namespace

void RenderUnit::Init() {
  Object::Init();
  InitAsMainStage();
}

void RenderUnit::InitAsMainStage() {
  // A second call would add another root and another input layer. Delete resets the pointer, so
  // the stage can be set up again afterwards.
  if (core_game_scene_) return;
  Log("RenderUnit:InitAsMainStage");
  core_game_scene_ = &Engine::Get<GameScene>();
  ui_root_ = Make<XNode>();
  core_game_scene_->addChildToRenderGroup(ui_root_, GRQ_UI);
  // Fit comes before the size is read, so that UpdateViewSize stores the adjusted one.
  DisplayApi::Fit();  // the window may have another size since the start
  UpdateViewSize();
  Engine::Get<App>().SetResizeHandler(Tie(ON(OnResize)));
  Engine::Get<TextInput>().SetEnterHandler(PressMainButton);
  event_layer_ = XLayer::create();
  core_game_scene_->addChildToRenderGroup(event_layer_, GRQ_UI);
  Listen();
  // Works only once event_layer_ exists. The flag starts as true, so this first call isn't skipped
  // as unchanged and does reach the layer.
  SetAccelerometerEnabled(false);
}

void RenderUnit::Delete() {
  // The scene refers to these nodes as well, so dropping our references alone wouldn't take them
  // off it.
  if (ui_root_) ui_root_->removeFromParent();
  if (event_layer_) event_layer_->removeFromParent();
  ui_root_ = nullptr;
  event_layer_ = nullptr;
  core_game_scene_ = nullptr;
  Object::Delete();
}

void RenderUnit::Listen() {
  using namespace LayerEventType;
  event_layer_->addKeyListener([](int code, KeyEventType kind) { Fire(KEYBOARD_RELEASED, code, kind); });
  event_layer_->addTouchListener(kTouchPriority, [](const Touch& touch, XuiTouchEventType kind) {
    // Indexed by kind, so the order must follow XuiTouchEventType.
    const OfTouch events[] = {TOUCH_BEGAN, TOUCH_MOVED, TOUCH_ENDED, TOUCH_CANCELLED};
    // A shared copy, which a listener may keep after this callback has returned.
    Fire(events[int(kind)], std::make_shared<Touch>(touch));
    return true;
  });
  if (IS_QQ_CLIENT)
    event_layer_->addMouseListener([](const MouseEvent& mouse, MouseEventType kind) {
      constexpr int kRight = 1;
      // Movement passes whatever the button is, but presses and releases only for the right one.
      if (kind != MouseEventType::Moved && mouse.button != kRight) return;
      const OfMouse events[] = {MOUSE_MOVED, MOUSE_RIGHT_DOWN, MOUSE_RIGHT_UP};
      Fire(events[int(kind)], std::make_shared<MouseEvent>(mouse));
    });
  event_layer_->setAccelerometerInterval(kTiltInterval);
  event_layer_->addAccelerationListener([](float x, float y, float z) { Fire(ACCELEROMETER, x, y, z); });
}

void RenderUnit::SetAccelerometerEnabled(bool enabled) {
  if (enabled == is_accelerometer_enabled_ || !event_layer_) return;
  is_accelerometer_enabled_ = enabled;
  event_layer_->setAccelerometerEnabled(enabled);
}

Node RenderUnit::AddUi(Ref<XNode> node, int z, int tag) {
  return Node(ui_root_).Add(std::move(node), z, tag);
}

// --- sizes ---

// Waits until the size is stable, as it changes many times while the player drags the window's edge.
void RenderUnit::OnResize() {
  constexpr double kRest = 0.2;
  // Each further change restarts the wait, so the work below runs once, 0.2 seconds after the last
  // change.
  CancelQuest(resize_timer_);
  resize_timer_ = AddDelayTimer(
      [this] {
        // The timer has fired, so the next resize must not cancel its old id.
        resize_timer_ = 0;
        DisplayApi::Fit();
        UpdateViewSize();
        // Comes last, as listeners read the new size from GlobalData.
        Fire(EventResize);
      },
      kRest);
}

void RenderUnit::Cover(const Node& picture) {
  const Size size = picture.GetContentSize();
  const float w = GlobalData::screen_w, h = GlobalData::screen_h;
  // The larger factor leaves no gap, but may cut off two sides: a picture of 1000 x 500 on a
  // screen of 1200 x 800 is scaled by 1.6, not 1.2, and becomes 1600 x 800.
  picture.SetPosition(w / 2, h / 2).SetScale(std::max(w / size.width, h / size.height));
}

void RenderUnit::UpdateViewSize() {
  view_size_ = Engine::Get<App>().GetViewSize();
  GlobalData::screen_w = view_size_.width;
  GlobalData::screen_h = view_size_.height;
}

void RenderUnit::UpdateWorldSize() {
  world_size_ = core_game_scene_->getWorldSize();
  // Only whole tiles count, so a partial one at the edge is left out.
  Point tiles = Floor(WorldToLogicEx({world_size_.width, world_size_.height}));
  world_logic_size_ = {tiles.x, tiles.y};
}

Point RenderUnit::LogicToWorld(Point tile) { return LogicToWorldEx(Floor(tile) + Point{0.5f, 0.5f}); }
Point RenderUnit::WorldToLogic(Point world) { return Floor(WorldToLogicEx(world)); }
Point RenderUnit::LogicToWorldEx(Point tile) { return {tile.x * kTile.x, tile.y * kTile.y}; }
Point RenderUnit::WorldToLogicEx(Point world) { return {world.x / kTile.x, world.y / kTile.y}; }
Point RenderUnit::ScreenToWorld(Point screen) const { return core_game_scene_->screenToWorld(screen); }
Point RenderUnit::WorldToScreen(Point world) const { return core_game_scene_->worldToScreen(world); }

// --- animations ---

Ref<AnimateSprite> RenderUnit::CreateAnimSprite(const Anim& anim, float frame_interval, int loops,
                                                bool mirrored, Done on_stop) {
  auto sprite = AnimateSprite::create(anim.path, anim.name, Loops(loops), frame_interval, mirrored);
  // The listener is added only for a given callback, and drops the sprite that WhenStopped passes.
  if (on_stop) WhenStopped(*sprite, [on_stop](AnimateSprite*) { on_stop(); });
  return sprite;
}

Ref<AnimateSprite> RenderUnit::CreateEffect(int effect, Node parent, int z, float frame_interval, int loops,
                                            std::optional<Point> at) {
  Anim anim = effect ? ResPath::GetEffectUiAnimPath(effect) : Anim();
  return Effect(anim, parent, z, frame_interval, loops, at);
}

Ref<AnimateSprite> RenderUnit::CreateEffectNew(int effect, Node parent, int z, float frame_interval,
                                               int loops, std::optional<Point> at) {
  Anim anim = effect ? ResPath::GetEffectUiNew(effect) : Anim();
  return Effect(anim, parent, z, frame_interval, loops, at);
}

void RenderUnit::PlayEffectOnceNew(int effect, std::optional<Point> at, Node parent, Done on_done, int z,
                                   float frame_interval, int loops) {
  // On the root node the default place is computed from the view size. With a parent, Effect takes
  // the middle of that parent instead.
  if (!parent) {
    parent = Instance->GetUiNode();
    if (!at) at = Point{Instance->GetWidth() / 2, Instance->GetHeight() / 2};
  }
  auto sprite = Effect(ResPath::GetEffectUiNew(effect), parent, z, frame_interval, loops, at);
  // Removal depends on the animation stopping, so `loops` has to stay below 10, from where it
  // counts as endless. The sprite is off its parent before on_done runs.
  WhenStopped(*sprite, [on_done](AnimateSprite* stopped) {
    stopped->removeFromParent();
    on_done();
  });
}

void RenderUnit::UpdateAnimate(AnimateSprite* sprite, const Anim& anim) {
  // The sprite itself carries the animation last set here. Comparing with it keeps repeated
  // updates from restarting the animation, and an empty `anim` leaves the current one running.
  if (!sprite || !anim || sprite->Field<Anim>("anim") == anim) return;
  sprite->Field<Anim>("anim") = anim;
  sprite->setAnimate(anim.path, anim.name, kEndless, FrameTime::Effect);
}

void RenderUnit::SetAnimateCallback(AnimateSprite* sprite, Fn<void()> call) {
  if (!sprite || !call) return;
  sprite->setEndEventFlag(true);
  // The zero delay moves the call out of the sprite's own handler, so that `call` may remove the
  // sprite without destroying the handler while it runs.
  sprite->registerEndHandler([call] { Instance->AddDelayTimer([call] { call(); }, 0); });
}
