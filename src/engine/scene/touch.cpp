/*
 * Leads each finger from its first contact to its end, keeping one claim per touch id that says
 * which widget or scene listener gets its events. Begin asks Presses what the finger is meant for
 * and offers the touch to the listeners if that is no widget. Handle passes on later events, and
 * an ancestor such as a list may take the touch over on the way. Claims are stored before a
 * callback is told of a beginning and removed before it is told of an end, so callbacks see the
 * current state.
 */
#include "engine/scene/touch.h"

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/text/text_input.h"
#include "engine/widgets/widget.h"

// Searches front to back, relying on children sorted by z-order: with -1, 0 and 2 it tries 2, 0,
// the node itself, then -1. Both searches share the iterator, so the second goes on where the
// first stopped.
XWidget* TouchRouter::FindIn(XNode& node, Point at) {
  if (!node.isVisible()) return nullptr;
  auto* widget = dynamic_cast<XWidget*>(&node);
  if (widget && !widget->isEnabled()) return nullptr;  // nor anything in it
  auto& children = node.getChildren();
  auto child = children.rbegin();
  const bool cut = node.ClipsTouches() && !node.HitTest(at);
  auto search = [&](bool above) -> XWidget* {
    for (; !cut && child != children.rend() && (!above || (*child)->getLocalZOrder() >= 0); ++child)
      if (XWidget* found = FindIn(**child, at)) return found;
    return nullptr;
  };
  if (XWidget* found = search(true)) return found;
  if (widget && widget->isTouchEnabled() && widget->HitTest(at)) return widget;
  return search(false);
}

XWidget* TouchRouter::Find(Point screen) const { return root_ ? FindIn(*root_, screen) : nullptr; }

bool TouchRouter::IsBusy(const XWidget* widget) const {
  return std::any_of(claims_.begin(), claims_.end(), [&](auto& c) { return c.second.widget == widget; });
}

// Callbacks may begin, end or cancel touches, so no reference to a claim is used after a call.
void TouchRouter::Handle(XuiTouchEventType kind, int id, Point screen) {
  if (kind == XuiTouchEventType::Began) return Begin(id, screen);
  auto found = claims_.find(id);
  if (found == claims_.end()) return;
  auto& presses = Engine::Get<Presses>();
  presses.OnInput(kind != XuiTouchEventType::Moved);
  Touch& touch = found->second.touch;
  // If the widget had moved 40 to the right before the finger came down at x 100, the touch is
  // handled at 140, where the widget is now.
  touch.location = screen + presses.GetShift(id);
  if (found->second.is_press && !found->second.widget)
    found->second.widget = presses.GetPressed(id);  // the pressed widget was replaced
  if (kind == XuiTouchEventType::Moved && TakeOver(id, kind)) return;
  const XWidget* pressed = found->second.is_press ? found->second.widget.get() : nullptr;
  // The widget may also have moved during the press; adding that way lets a still finger end on
  // it.
  if (kind == XuiTouchEventType::Ended && pressed && !pressed->getKeepsTouch())
    touch.location = touch.location + presses.GetWay(id);
  Claim claim = found->second;
  if (kind != XuiTouchEventType::Moved) claims_.erase(found);
  // Widgets that were hidden or disabled during the touch aren't clicked.
  bool clickable = claim.widget && claim.widget->isShown() && claim.widget->isTouchEnabled();
  // A touch of the scene has no widget, so there IsClick alone decides.
  if (kind == XuiTouchEventType::Ended &&
      (!presses.IsClick(claim.touch, claim.widget.get()) || (claim.widget && !clickable)))
    kind = XuiTouchEventType::Canceled;
  Send(claim, kind);
}

void TouchRouter::Begin(int id, Point screen) {
  Handle(XuiTouchEventType::Canceled, id, screen);  // a touch whose end was lost
  auto& presses = Engine::Get<Presses>();
  presses.OnInput();
  Engine::Get<TextInput>().Touched(screen);
  const Presses::Meant meant = presses.Begin(id, screen);
  const Point at = screen + meant.shift;
  Claim claim{{id, at, at}};
  if (meant.widget) {
    // A second finger on a widget that is already held gets a claim without it, and isn't offered
    // to the scene either.
    claim.is_press = !IsBusy(meant.widget.get());
    if (claim.is_press) claim.widget = meant.widget.get();
    claims_[id] = claim;
    if (!TakeOver(id, XuiTouchEventType::Began)) Send(claim, XuiTouchEventType::Began);
    return;
  }
  // A copy, as listeners may be added or removed by the calls. Send looks each one up again, so
  // one removed meanwhile is skipped.
  auto listeners = listeners_;
  for (auto& entry : listeners) {
    claim.listener = entry.handle;
    claims_[id] = claim;
    // The first listener that returns true keeps the touch and gets the rest of its events.
    if (Send(claim, XuiTouchEventType::Began)) return;
    claims_.erase(id);
  }
}

// The nearest ancestor is asked first: a list goes before the page that it stands on.
bool TouchRouter::TakeOver(int id, XuiTouchEventType kind) {
  Claim old = claims_[id];
  Ref<XWidget> child = old.widget.get();
  if (!child || child->getKeepsTouch()) return false;
  for (XNode* up = child->getParent(); up; up = up->getParent()) {
    auto* widget = dynamic_cast<XWidget*>(up);
    if (!widget || IsBusy(widget) || !widget->TakesOver(old.touch)) continue;
    Claim taken{old.touch, widget};
    claims_[id] = taken;
    // At the beginning the child hasn't been told of the touch yet, so there is nothing to cancel.
    if (kind != XuiTouchEventType::Began) Send(old, XuiTouchEventType::Canceled);
    Send(taken, kind);
    return true;
  }
  return false;
}

bool TouchRouter::Send(const Claim& claim, XuiTouchEventType kind) {
  if (Ref<XWidget> widget = claim.widget.get()) widget->OnTouch(claim.touch, kind);
  auto entry = std::find_if(listeners_.begin(), listeners_.end(),
                            [&](const Entry& e) { return e.handle == claim.listener; });
  if (entry == listeners_.end()) return false;
  bool claimed = false;
  // Copied because the listener may remove itself while it runs.
  auto listener = entry->call;
  Guard([&] { claimed = listener(claim.touch, kind); });
  return claimed;
}

void TouchRouter::CancelAll() {
  // Emptied first, so touches that a callback begins don't disturb the loop and aren't canceled by
  // it.
  for (auto& [id, claim] : std::exchange(claims_, {})) Send(claim, XuiTouchEventType::Canceled);
}

int TouchRouter::AddListener(int priority, Listener listener) {
  // Lower priorities are asked first, equal ones in the order they were added.
  auto later = std::find_if(listeners_.begin(), listeners_.end(),
                            [&](const Entry& e) { return e.priority > priority; });
  return listeners_.insert(later, {++next_handle_, priority, std::move(listener)})->handle;
}

void TouchRouter::RemoveListener(int handle) {
  std::erase_if(listeners_, [&](const Entry& e) { return e.handle == handle; });
}
