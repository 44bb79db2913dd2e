/*
 * Carries out the calls of the weak node handle on whatever widget it points at. State that the
 * widget classes don't have, such as click times, open requests and decorations, lies in named
 * fields of the node itself, so all handles of one node share it. A press runs through the closure
 * made in AddClickEventListener, which ignores it, queues it or calls the listener. Held and
 * queued presses are replayed by ClickIfDue from the button's update, through Click and thus the
 * same closure. Decorations are made on first show and found again through their field.
 */
#include "ui/node.h"

#include <set>

#include "core/debug.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/text/edit_box.h"
#include "engine/text/text.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/button.h"
#include "engine/widgets/check_box.h"
#include "net/game_net.h"
#include "ui/busy.h"
#include "ui/render_unit.h"
#include "ui/rich_text/rich_text_util.h"

namespace {

// Faults that have been logged already. There is one set for all nodes, as it is reached through
// Engine::Get.
struct Misused {
  std::set<std::string> told;
};
// The node that the guide hand points at now. The handle is weak, so it becomes empty when that
// node is deleted.
struct Hand {
  Node at;
};

// For ClickWhileHeld.
struct HeldClicks {
  static constexpr double kNever = 1e18, kHoldDelay = 0.75, kRepeatInterval = 0.25;
  Fn<int()> what;
  int target = 0;        // result of `what` at the last press
  int waiting = 0;       // queued presses
  double next = kNever;  // time of the next click while held
  bool repeats = false;
};

// Runs on every update while the button is held or has queued presses, and makes one click at most
// per run. A due click of the held button goes first and leaves the queue as it is.
void ClickIfDue(XWidget* button) {
  auto& clicks = button->Field<HeldClicks>("held_clicks");
  // The touch listener sets `next` to kNever on release, so the update goes on until the button is
  // let go and the queue is empty.
  if (!clicks.waiting && clicks.next == HeldClicks::kNever) return button->unschedule();
  // Without confirmation a held button would go on paying for what it may have already.
  const bool is_held = button->IsPressed() && NOW_TIME >= clicks.next && GameNet::Request::AreConfirmed();
  // While the request is open nothing is dropped: the queue and the due time wait for a later run.
  if (!(is_held || clicks.waiting) || button->Field<GameNet::Request>("request").IsOpen()) return;
  // `what` is asked again before each click, as the last answer may have changed it. If presses
  // were queued for 7 and it now returns 8, the queue is emptied and nothing is clicked until a
  // new press makes 8 the target. A hidden button counts as 0, which has the same effect.
  const int now = button->isShown() ? clicks.what() : 0;
  if (now != clicks.target) clicks.waiting = 0;
  if (!now || now != clicks.target) return;
  if (is_held) {
    clicks.repeats = true;
    // With the first delay of 0.75, a button held from second 10 clicks at 10.75, 11.0 and 11.25
    // at the earliest; open requests make it later.
    clicks.next = NOW_TIME + HeldClicks::kRepeatInterval;
  } else {
    --clicks.waiting;
  }
  Engine::Get<Presses>().OnInput();
  const Ref<XWidget> held = button;  // the click may close its window
  double& next_click = button->Field<double>("next_click");
  // Without the 0 here the listener would ignore a click that follows a press too closely. The old
  // time is put back afterwards, over the one that the listener has set. `held` keeps the button
  // alive, and with it the field that next_click refers to.
  const double next = std::exchange(next_click, 0);  // the interval only applies to the player's own presses
  Node(button).Click();
  next_click = next;
}

void StartClicking(XWidget* button) {
  button->scheduleUpdate([button](float) { ClickIfDue(button); });
}

// Nobody has noticed an answer yet that comes after a long wait: a press until then still repeats the last one.
void WaitForAnswer(XWidget* button) {
  // An answer within half a second of the question changes nothing. Asked at 10 and answered at
  // 12, presses are ignored until 12.5. Either way the update ends with the answer.
  button->scheduleUpdate([button, asked = NOW_TIME](float) {
    constexpr double kReaction = 0.5;
    if (button->Field<GameNet::Request>("request").IsOpen()) return;
    if (NOW_TIME > asked + kReaction) button->Field<double>("next_click") = NOW_TIME + kReaction;
    button->unschedule();
  });
}

constexpr int kDecorationZ = 1000;  // above the selection frame
constexpr float kRemindNumRoom = 26;

}  // namespace

// Like As, but logs a node that exists and is of the wrong type. A missing node stays silent. The
// message holds kind, name and ability, so the same misuse of another node is logged separately.
template <class T>
T* Node::Need(const char* what) const {
  T* widget = As<T>();
  if (node_ && !widget) {
    std::string fault = std::string(node_->getKind()) + " " + node_->getName() + " has no " + what;
    if (Engine::Get<Misused>().told.insert(fault).second) ErrorLog(fault);
  }
  return widget;
}

// --- what it shows ---

const Node& Node::SetText(const Value& text) const {
  // The first types are tried with As, which doesn't log, and only the last with Need. So a fault
  // is logged only when none of them fits; the other calls with several types work the same way.
  if (auto* button = As<XButton>()) {
    button->setTitleText(text.Str());
  } else if (auto* box = As<XEditBox>()) {
    box->setText(text.Str());
  } else if (auto* label = Need<XText>("text")) {
    label->setString(text.Str());
  }
  return *this;
}

std::string Node::GetText() const {
  // A button may have no title label yet, which reads as an empty text.
  if (auto* button = As<XButton>())
    return button->getTitleLabel() ? button->getTitleLabel()->getString() : "";
  if (auto* box = As<XEditBox>()) return box->getText();
  auto* label = Need<XTextWidget>("text");
  return label ? label->getString() : "";
}

const Node& Node::ParseRichText(const Value& text, float font_size, Color3B color) const {
  auto* rich = Need<XRichText>("rich text");
  if (rich && text) RichTextUtil::ParseRichText(*rich, text.Str(), {.size = font_size, .color = color});
  return *this;
}

const Node& Node::SetColor(Color3B color) const {
  if (auto* button = As<XButton>()) {
    button->setTitleColor(color);
  } else if (auto* box = As<XEditBox>()) {
    box->setFontColor(color);
  } else if (node_) {
    node_->setColor(color);
  }
  return *this;
}

const Node& Node::SetFontSize(float size) const {
  if (auto* button = As<XButton>()) {
    button->setTitleFontSize(size);
  } else if (auto* label = Need<XText>("text")) {
    label->setFontSize(size);
  }
  return *this;
}

const Node& Node::SetFontName(const std::string& font) const {
  if (auto* label = Need<XText>("text")) label->setFontName(font);
  return *this;
}

const Node& Node::EnableOutline(Color4B color, float width) const {
  if (auto* label = Need<XText>("text")) label->enableOutline(color, width);
  return *this;
}

const Node& Node::SetImage(const std::string& path) const {
  // The same path again loads nothing, so a refresh can set its pictures each time.
  if (auto* image = Need<XImage>("picture"); image && image->getPath() != path) image->loadTexture(path);
  return *this;
}

const Node& Node::SetPercent(float percent) const {
  if (auto* clock = As<XRadialProgress>()) {
    clock->setPercent(percent);
  } else if (auto* bar = Need<XLoadingBar>("percentage")) {
    bar->setPercent(percent);
  }
  return *this;
}

float Node::GetPercent() const {
  if (auto* clock = As<XRadialProgress>()) return clock->getPercent();
  auto* bar = Need<XLoadingBar>("percentage");
  return bar ? bar->getPercent() : 0;
}

const Node& Node::SetGrey(bool grey) const {
  if (node_) node_->setDrawMode(grey ? DrawMode::Grey : DrawMode::Normal);
  return *this;
}

const Node& Node::SetImgsGrey(bool grey, bool touch) const {
  if (!node_) return *this;
  // Only direct children that are images change; the node itself and anything deeper keep their
  // look.
  for (auto& child : node_->getChildren())
    if (auto* image = dynamic_cast<XImage*>(child.get())) image->setGrey(grey);
  // With `touch`, a later call with grey = false makes the node touchable again.
  return touch ? SetTouchEnabled(!grey) : *this;
}

const Node& Node::SetOpacity(int opacity) const {
  if (node_) node_->setOpacity(opacity);
  return *this;
}

const Node& Node::SetVisible(bool visible) const {
  if (node_) node_->setVisible(visible);
  return *this;
}

bool Node::IsVisible() const { return node_ && node_->isVisible(); }

// --- what the player does with it ---

const Node& Node::SetEnabled(bool enabled) const {
  if (auto* widget = Need<XWidget>("use")) widget->setEnabled(enabled);
  return *this;
}

bool Node::IsEnabled() const {
  auto* widget = As<XWidget>();
  return widget && widget->isEnabled();
}

const Node& Node::SetTouchEnabled(bool enabled) const {
  if (auto* widget = Need<XWidget>("use")) widget->setTouchEnabled(enabled);
  return *this;
}

const Node& Node::AddClickEventListener(Fn<void()> call, std::optional<bool> press_scale,
                                        double interval) const {
  auto* widget = Need<XWidget>("use");
  if (!widget) return *this;
  widget->setTouchEnabled(true);
  if (press_scale) widget->setIsHittedScale(*press_scale);
  // The widget is captured as a plain pointer, because the closure is stored in the widget: a Ref
  // in it would keep the widget alive for good. The Ref is only taken for the length of a press.
  std::function<void()> click = [call, interval, widget] {
    const Ref<XWidget> held = widget;  // the press may close its window
    double& next_click = held->Field<double>("next_click");
    auto& request = held->Field<GameNet::Request>("request");
    const auto ignore = [widget] {  // a tick box has changed already
      if (auto* box = dynamic_cast<XCheckBox*>(widget)) box->setSelected(!box->isSelected());
    };
    // This test comes before the one for the open request, so presses that follow each other too
    // fast aren't queued either.
    if (NOW_TIME < next_click) return ignore();
    if (interval > 0 && request.IsOpen()) {
      auto& clicks = held->Field<HeldClicks>("held_clicks");
      // The target is 0 for a button without ClickWhileHeld, or when `what` said at the last press
      // that nothing can be paid. Such presses are lost while the request is open; the others wait
      // for ClickIfDue.
      if (!clicks.target) return ignore();
      ++clicks.waiting;
      StartClicking(widget);
      next_click = NOW_TIME + interval;
      return;
    }
    // Set before the call, so that the time also holds for presses that come while it runs. With
    // interval 0 the next press is never earlier than this time, and counts.
    next_click = NOW_TIME + interval;
    if (interval <= 0) return call();
    // Requests sent by the call are tied to this button, and IsOpen tells afterwards whether an
    // answer is awaited. WaitForAnswer is left to buttons without a target, since both it and
    // StartClicking use the button's update.
    request.Watch([&] { call(); });
    // A dialog that has closed asks its next question with the same button.
    if (request.IsOpen() && widget->isShown() && !held->Field<HeldClicks>("held_clicks").target)
      WaitForAnswer(widget);
  };
  widget->addClickEventListener([click](XWidget*) { click(); });
  // Kept a second time for Click, so that clicks made by code pass the same tests as those of the
  // player.
  widget->Field<std::function<void()>>("click_callback") = std::move(click);
  return *this;
}

void Node::Click() const {
  if (!node_) return;
  // Calls a copy, so the listener may set a new listener or let its widget go while it runs.
  if (auto click = node_->Field<std::function<void()>>("click_callback")) click();
}

// Only adds the holding and the queue. The click itself is the listener from
// AddClickEventListener, which the button needs as well.
const Node& Node::ClickWhileHeld(Fn<int()> what) const {
  auto* widget = Need<XWidget>("hold");
  if (!widget) return *this;
  widget->Field<HeldClicks>("held_clicks").what = std::move(what);
  widget->addTouchEventListener([](XWidget* held, XuiTouchEventType kind, const Touch&) {
    auto& clicks = held->Field<HeldClicks>("held_clicks");
    if (kind == XuiTouchEventType::Began) {
      const int now = clicks.what();
      // Presses that were queued for the former thing mustn't be spent on the new one.
      if (std::exchange(clicks.target, now) != now) clicks.waiting = 0;
      clicks.next = NOW_TIME + HeldClicks::kHoldDelay;
      // If nothing can be paid, the update isn't started, and holding the button does nothing.
      if (now) StartClicking(held);
    } else if (kind != XuiTouchEventType::Moved) {
      clicks.next = HeldClicks::kNever;
      // Clicks have been made during the hold already, so one that comes right after letting go is
      // ignored for a quarter of a second.
      if (std::exchange(clicks.repeats, false))
        held->Field<double>("next_click") = NOW_TIME + HeldClicks::kRepeatInterval;
    }
  });
  return *this;
}

const Node& Node::SetMeaning(int64_t what) const {
  // Keeps the lower 31 bits, so the tag is never negative.
  if (node_) node_->setTag(int(what & 0x7FFFFFFF));  // see Presses
  return *this;
}

// --- where it stands ---

const Node& Node::SetPosition(float x, float y) const {
  if (node_) node_->setPosition(x, y);
  return *this;
}
Point Node::GetPosition() const { return node_ ? node_->getPosition() : Point(); }
const Node& Node::SetContentWH(float width, float height) const {
  if (node_) node_->setContentWH(width, height);
  return *this;
}
Size Node::GetContentSize() const { return node_ ? node_->getContentSize() : Size(); }
const Node& Node::SetAnchorPoint(float x, float y) const {
  if (node_) node_->setAnchorPoint(x, y);
  return *this;
}
const Node& Node::SetScale(float scale) const {
  if (node_) node_->setScale(scale);
  return *this;
}
const Node& Node::SetRotation(float degrees) const {
  if (node_) node_->setRotation(degrees);
  return *this;
}
const Node& Node::SetLocalZOrder(int z) const {
  if (node_) node_->setLocalZOrder(z);
  return *this;
}

// --- its family ---

Node Node::operator[](const std::string& name) const { return node_ ? node_->getChildByName(name) : nullptr; }
Node Node::GetParent() const { return node_ ? node_->getParent() : nullptr; }

// Returns a handle of the child, not of this node, so calls chained to it set up the child. The
// handle doesn't own it: the parent does. If the parent is missing, nothing is added and the
// result is empty.
Node Node::Add(Ref<XNode> child, int z, int tag) const {
  if (!node_ || !child) return {};
  node_->addChild(child, z, tag);
  return child;
}

void Node::Remove() const {
  if (node_) node_->removeFromParent();
}
const Node& Node::RemoveAllChildren() const {
  if (node_) node_->removeAllChildren();
  return *this;
}
const Node& Node::RunAction(Ref<XAction> action) const {
  if (node_) node_->runAction(std::move(action));
  return *this;
}
const Node& Node::StopAllActions() const {
  if (node_) node_->stopAllActions();
  return *this;
}

// --- decorations ---

// Shows or hides the decoration in the field; `make` creates it when it is first shown.
template <class F>
const Node& Node::Decorate(const char* field, bool show, F make) const {
  if (!node_) return *this;
  Node& decoration = node_->Field<Node>(field);
  // `make` isn't called for a decoration that is still hidden or exists already, so a later change
  // of the node's size or of the arguments doesn't move it. If it has been deleted with the node's
  // other children, the weak handle is empty and it is made again.
  if (show && !decoration) decoration = make(node_->getContentSize());
  decoration.SetVisible(show);
  return *this;
}

const Node& Node::SetRemindFlag(bool show, float x, float y, const std::string& image) const {
  return Decorate("remind_flag", show, [&](Size size) {
    return Add(XImage::create(ResPath::GetMainui(image)), kDecorationZ)
        .SetAnchorPoint(1, 1)
        .SetPosition(size.width - x, size.height - y);
  });
}

bool Node::HasRemindFlag() const { return node_ && node_->Field<Node>("remind_flag").IsVisible(); }

const Node& Node::SetRemindNum(int number) const {
  // The dot comes first, as the number is a child of the dot and is kept in a field of the dot. If
  // there has never been a dot, `flag` is empty and the calls on it do nothing.
  SetRemindFlag(number != 0);
  if (!node_) return *this;
  Node flag = node_->Field<Node>("remind_flag");
  flag.Decorate("remind_num", number != 0, [&](Size) {
    flag.SetContentWH(kRemindNumRoom, kRemindNumRoom);
    return flag.Add(XText::create("", COMMON_CONSTS::FONT, 18))
        .SetPosition(kRemindNumRoom / 2, kRemindNumRoom / 2);
  });
  if (number != 0) flag.As()->Field<Node>("remind_num").SetText(std::min(number, 99));
  return *this;
}

const Node& Node::SetTokenFlag(bool show, float x, float y, const std::string& image) const {
  return Decorate("token_flag", show, [&](Size size) {
    return Add(XImage::create(ResPath::GetCommon1(image)), kDecorationZ)
        .SetPosition(size.width / 2 - 20 + x, size.height / 2 + y);
  });
}

const Node& Node::AddRemindEffect(bool show, const Effect& effect) const {
  // Another effect needs a new sprite, so the old one is dropped and Decorate makes the next. With
  // the same id the present sprite stays.
  if (node_ && show && std::exchange(node_->Field<int>("remind_effect_id"), effect.id) != effect.id)
    Drop("remind_effect");
  Decorate("remind_effect", show, [&](Size size) {
    Point at{size.width / 2 + effect.x, size.height / 2 + effect.y};
    auto sprite = RenderUnit::CreateEffectNew(effect.id, *this, effect.z, effect.frame_interval,
                                              RenderUnit::kEndless, at);
    // The default effect has the size of an item cell, and is scaled to fit other nodes.
    constexpr float kItem = 80;
    // Only the plain default effect is fitted: on a node of 160 by 80 it is scaled by 2 and 1. A
    // caller that gives its own id or scale gets exactly that scale.
    const bool fits = effect.id == Effect().id && effect.scale_x == 1 && effect.scale_y == 1;
    sprite->setScale(effect.scale_x * (fits ? size.width / kItem : 1),
                     effect.scale_y * (fits ? size.height / kItem : 1));
    return sprite;
  });
  // Hiding removes the sprite altogether instead of keeping it invisible, so the next show creates
  // it at the place given then.
  return show ? *this : Drop("remind_effect");
}

// The node that the hand points at, or null if there is none or it isn't on show.
const XNode* GetGuideTarget() {
  const XNode* at = Engine::Get<Hand>().at.As();
  return at && at->isShown() ? at : nullptr;
}

// There is only one hand: a new one removes the last.
const Node& Node::AddClickGuide(bool show, From from) const {
  constexpr float kHandAway = 120, kHandHeight = 80, kHandInterval = 0.3f;
  constexpr int kHandZ = 99;
  Node& pointed = Engine::Get<Hand>().at;
  // The new node is stored before the old one hides its guide. So the nested call no longer finds
  // itself in `pointed`, and doesn't clear the new target.
  if (show && node_ && !(pointed == *this)) std::exchange(pointed, *this).AddClickGuide(false);
  if (!show && pointed == *this) pointed = {};
  Decorate("click_guide1", show, [&](Size size) {
    // The room is judged in world coordinates, while the hand is placed in those of the node.
    const Point middle{size.width / 2, size.height / 2}, at = node_->convertToWorldSpace(middle);
    const float beside = middle.x + kHandHeight / 2;
    // With 120 away and half a hand of 40, a node whose middle is at height 100 has no room below,
    // as that takes more than 160, and gets the hand above, turned by 180 degrees. To the right, a
    // node 100 wide needs 90 + 40 = 130 between its middle and the screen's edge. Left is taken
    // without a test.
    const bool has_room_below = at.y > kHandAway + kHandHeight / 2,
               has_room_beside = at.x + beside + kHandHeight / 2 < GlobalData::screen_w;
    const auto [away, angle] = from == From::Below && has_room_below ? std::pair{Point{0, -kHandAway}, 0.f}
                               : from == From::Below                 ? std::pair{Point{0, kHandAway}, 180.f}
                               : from == From::Right && has_room_beside ? std::pair{Point{beside, 0}, -90.f}
                                                                        : std::pair{Point{-beside, 0}, 90.f};
    auto hand =
        RenderUnit::CreateEffectNew(1, *this, kHandZ, kHandInterval, RenderUnit::kEndless, middle + away);
    hand->setRotation(angle);
    return hand;
  });
  Decorate("click_guide2", show, [&](Size size) {  // a ring around the node
    constexpr float kRing = 110;
    auto ring = RenderUnit::CreateEffectNew(2, *this, -1);
    // Grows with the width but never gets smaller than the effect itself: 220 gives 264 / 110 =
    // 2.4, and 60 would give 0.65, so it stays at 1.
    ring->setScale(std::max(1.f, size.width * 1.2f / kRing));
    return ring;
  });
  // Both are removed when hidden, so the side of the hand is chosen anew at the next show.
  return show ? *this : Drop("click_guide1").Drop("click_guide2");
}

const Node& Node::Drop(const char* field) const {
  // The field is emptied as well, so that Decorate sees that it has to make a new one.
  if (node_) std::exchange(node_->Field<Node>(field), {}).Remove();
  return *this;
}
