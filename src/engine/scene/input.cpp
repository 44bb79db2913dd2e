/*
 * Hands keys, mouse events and tilt to the layers that are running. Layers enter themselves in a
 * shared list when made and leave it when destroyed. Tell is the common way to their listeners,
 * while touch listeners are registered with the TouchRouter and only their id is kept here.
 */
#include "engine/scene/input.h"

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/widgets/scroll_view.h"

XLayer::XLayer() { Engine::Get<Input>().layers_.push_back(this); }

XLayer::~XLayer() {
  if (!Engine::Instance) return;
  removeAllListeners();
  std::erase(Engine::Get<Input>().layers_, this);
}

void XLayer::addTouchListener(int priority, TouchRouter::Listener listener) {
  auto& router = Engine::Get<TouchRouter>();
  router.RemoveListener(touch_);
  // A layer that isn't running refuses new touches, but still gets the moves and the end of one
  // that it took before.
  touch_ = router.AddListener(priority, [this, listener](const Touch& touch, XuiTouchEventType kind) {
    return (running_ || kind != XuiTouchEventType::Began) && listener(touch, kind);
  });
}

void XLayer::removeAllListeners() {
  Engine::Get<TouchRouter>().RemoveListener(std::exchange(touch_, 0));
  key_ = nullptr;
  mouse_ = nullptr;
  tilt_ = nullptr;
}

// Listeners may add, remove and end layers.
template <class F>
void Input::Tell(F call) {
  // The references keep layers alive during the calls. The second look at running_ skips those
  // that an earlier listener has taken out of the scene.
  std::vector<Ref<XLayer>> layers;
  for (XLayer* layer : layers_)
    if (layer->running_) layers.push_back(layer);
  for (auto& layer : layers)
    if (layer->running_) call(*layer);
}

void Input::Key(int code, KeyEventType kind) {
  Engine::Get<Presses>().OnInput();
  Tell([&](XLayer& layer) {
    // Called through a copy, as the listener may replace or remove itself while it runs.
    if (auto listener = layer.key_) Guard(listener, code, kind);
  });
}

void Input::Mouse(MouseEventType kind, Point cursor, int button) {
  const unsigned bit = 1u << (button & 31);
  if (kind == MouseEventType::Down) {
    // The bit stays unset for a press on a widget, so the Up that follows is dropped below.
    if (Engine::Get<TouchRouter>().Find(cursor)) return;
    buttons_ |= bit;
  } else if (kind == MouseEventType::Up) {
    if (!(buttons_ & bit)) return;
    buttons_ &= ~bit;
  }
  Tell([&](XLayer& layer) {
    if (auto listener = layer.mouse_) Guard(listener, MouseEvent{cursor, button}, kind);
  });
}

void Input::Wheel(Point cursor, float notches) {
  // Each round climbs from the widget under the cursor, so the innermost view that accepts the
  // movement gets it.
  for (Point way : {Point{0, -notches}, Point{notches, 0}})  // horizontally if nothing scrolls vertically
    for (XNode* up = Engine::Get<TouchRouter>().Find(cursor); up; up = up->getParent())
      if (auto* view = dynamic_cast<XScrollView*>(up); view && view->Wheel(way)) return;
}

void Input::Tilt(float x, float y, float z) {
  Tell([&](XLayer& layer) {
    if (auto listener = layer.tilt_; listener && layer.tilt_enabled_) Guard(listener, x, y, z);
  });
}

float Input::GetTiltInterval() const {
  // 0 means none found yet; layers with 0.1 and 0.02 give 0.02.
  float interval = 0;
  for (const XLayer* layer : layers_)
    if (layer->running_ && layer->tilt_enabled_ && layer->tilt_)
      interval = interval > 0 ? std::min(interval, layer->tilt_interval_) : layer->tilt_interval_;
  return interval;
}
