#include "engine/scene/presses.h"

#include <algorithm>
#include <cmath>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/layout.h"

namespace {
constexpr float kNear = 24;
constexpr double kNever = 1e9;  // since then, so to speak, stands what nobody has seen

bool IsNear(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y) <= kNear; }

bool IsOn(const XNode* widget, const XNode& node) {
  while (widget && widget != &node) widget = widget->getParent();
  return widget;
}

Rect Cut(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect GetBox(const Affine& place, const Rect& box) {
  const Point a = place.Apply({box.x, box.y}), b = place.Apply({box.x + box.width, box.y + box.height});
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::fabs(a.x - b.x), std::fabs(a.y - b.y)};
}

// Without numbers in its words, which may count down.
std::string GetAbout(const XWidget& widget) {
  auto* button = dynamic_cast<const XButton*>(&widget);
  std::string about = button && button->getTitleLabel() ? button->getTitleLabel()->getString() : "";
  std::erase_if(about, [](unsigned char letter) { return std::isdigit(letter); });
  return widget.getTag() < 0 ? about : about + std::to_string(widget.getTag());
}

void AddChosen(const XNode& node, std::string& chosen) {
  if (!node.isVisible()) return;
  auto* row = dynamic_cast<const Meaning*>(&node);
  if (row && row->isChosen()) chosen += "|" + row->getMeaning();
  for (const Ref<XNode>& child : node.getChildren()) AddChosen(*child, chosen);
}

// In the window of a button, which stands in no row itself.
std::string GetChoice(const XNode* button) {
  const XNode* window = button;
  for (const XNode* up = button; up; up = up->getParent()) {
    if (dynamic_cast<const Meaning*>(up)) return "";
    if (auto* widget = dynamic_cast<const XWidget*>(up); widget && widget->isTouchEnabled()) window = up;
  }
  std::string chosen;
  if (window) AddChosen(*window, chosen);
  return chosen;
}
}  // namespace

// What holds for all that stands in a node.
struct Presses::Around {
  Affine place;
  Rect clip{-1e6, -1e6, 2e6, 2e6};
  const std::string* about;  // a button in a row is about the row
  double since;
  bool is_asked = false, is_unseen = false;
};

void Presses::Update(double elapsed) {
  constexpr double kStep = 0.1;
  now_ += elapsed;
  if (std::exchange(has_pressed_, false)) {
    TakeLook(true);
    looks_.erase(looks_.begin(), looks_.end() - 1);  // who presses has looked
  } else if (looks_.empty() || now_ >= looks_.back().time + kStep) {
    TakeLook(false);
  }
}

void Presses::Ask(XNode& node) { asked_.push_back(&node); }

void Presses::TakeLook(bool is_asked) {
  Look look{now_};
  const std::string about;
  const Around all{.about = &about, .since = looks_.empty() ? kLongAgo : now_, .is_asked = is_asked};
  if (XNode* root = Engine::Get<TouchRouter>().GetRoot()) Add(*root, all, look);
  asked_.clear();
  looks_.push_back(std::move(look));
  while (looks_.size() > 1 && looks_[1].time <= now_ - kReach) looks_.pop_front();
}

// In the order in which the router asks them.
void Presses::Add(XNode& node, Around around, Look& look) const {
  if (!node.isVisible() || !GetBox(around.place, node.getBounds()).Overlaps(around.clip)) return;
  around.place = around.place * node.getLocalTransform();
  const Size size = node.getContentSize();
  const Rect box = GetBox(around.place, {0, 0, size.width, size.height});
  if (node.ClipsTouches()) around.clip = Cut(around.clip, box);
  around.is_unseen |= !node.getOpacity() && !node.getChildren().empty();

  auto* widget = dynamic_cast<XWidget*>(&node);
  std::string about;
  if (auto* row = widget ? dynamic_cast<Meaning*>(widget) : nullptr) {
    about = *around.about + "|" + row->getMeaning();
    around.about = &about;
  }
  std::optional<Seen> seen;
  if (widget && widget->isTouchEnabled() && widget->isEnabled()) {
    if (const Seen* before = Find(widget)) {
      around.since = std::min(before->since, now_);
      around.is_asked = before->is_asked;
    }
    if (around.is_unseen) around.since = kNever;
    around.is_asked |=
        std::ranges::any_of(asked_, [&](const auto& asked) { return asked && IsOn(widget, *asked); });
    const bool is_ground = typeid(*widget) == typeid(XLayout);  // of a window: nobody aims at it
    seen = Seen{widget,         is_ground ? Rect{} : Cut(box, around.clip),
                {box.x, box.y}, GetAbout(*widget) + *around.about,
                around.since,   around.is_asked};
  }
  const auto& children = node.getChildren();
  auto child = children.rbegin();
  for (; child != children.rend() && (*child)->getLocalZOrder() >= 0; ++child) Add(**child, around, look);
  if (seen) {
    look.places[widget] = look.seen.size();
    look.seen.push_back(std::move(*seen));
  }
  for (; child != children.rend(); ++child) Add(**child, around, look);
}

const Presses::Seen* Presses::Find(const XNode* widget) const {
  if (looks_.empty()) return nullptr;
  const auto found = looks_.back().places.find(widget);
  if (found == looks_.back().places.end()) return nullptr;
  const Seen& seen = looks_.back().seen[found->second];
  return seen.widget ? &seen : nullptr;
}

// Buttons that stand in no window look the same all the time.
bool Presses::IsReady(const XNode& button) const {
  bool is_in_window = false;
  for (const XNode* up = button.getParent(); up; up = up->getParent()) {
    if (const Seen* seen = Find(up)) return seen->HasStood(now_ - kReach);
    auto* widget = dynamic_cast<const XWidget*>(up);
    is_in_window |= widget && widget->isTouchEnabled();
  }
  return !is_in_window || has_pressed_ || looks_.empty();
}

std::optional<Presses::Seen> Presses::FindStood(Point at) const {
  const auto& then = looks_.front().seen;
  const auto stood = std::ranges::find_if(
      then, [&](const Seen& one) { return one.at.Contains(at) && one.HasStood(now_ - kReach); });
  return stood == then.end() ? std::nullopt : std::optional(*stood);
}

Presses::Meant Presses::FindMeant(Point at) const {
  constexpr double kSlowest = 1.2, kBeats = 1.5, kFollows = 1;
  XWidget* now = Engine::Get<TouchRouter>().Find(at);
  const Seen* seen = Find(now);
  // Whoever presses at a beat does so once more by habit.
  const double stays = beat_ <= kSlowest ? std::max(kReach, beat_ * kBeats) : kReach;
  const bool again = IsNear(at, last_) && now_ < pressed_at_ + stays;
  if (seen && seen->is_asked && seen->since > (again ? pressed_at_ : looks_.front().time))
    return {now, !again};

  const bool has_stood = !seen || seen->HasStood(std::min(now_ - kReach, again ? pressed_at_ : now_));
  const std::optional<Seen> meant = again ? pressed_ : FindStood(at);
  if (!meant) return {has_stood ? now : nullptr};
  const Seen* still = Find(meant->widget.get());
  if (!still && !again && now_ < pressed_at_ + kFollows) return {now};  // the player has closed it
  if (!still || still->about != meant->about || (again && GetChoice(still->widget.get()) != meant->choice))
    return {now, false};
  XWidget* widget = still->widget.get();
  const bool is_there = has_stood && still->at.Contains(at);
  if (is_there || (!again && IsOn(now, *widget))) return {now};  // nobody aims at what is around a button
  return {widget, true, still->corner - meant->corner};
}

Presses::Meant Presses::Begin(int id, Point at) {
  const Meant meant = FindMeant(at);
  touches_[id] = {meant.shift, meant.counts};
  has_pressed_ &= meant.counts;
  if (!meant.counts) return meant;
  XNode* over = meant.widget ? Engine::Get<TouchRouter>().Find(at) : nullptr;
  for (; over && over != meant.widget; over = over->getParent())
    if (const auto passed = over->Field<std::function<void()>>("passed"))
      passed();  // it was meant for what lies behind
  const Seen* seen = Find(meant.widget);
  const bool is_same = seen && pressed_
                           ? seen->widget.get() == pressed_->widget.get() && seen->about == pressed_->about
                           : !seen && !pressed_;
  beat_ = is_same && IsNear(at, last_) ? now_ - pressed_at_ : 0;
  pressed_ = seen ? std::optional(*seen) : std::nullopt;
  if (pressed_) pressed_->choice = GetChoice(meant.widget);
  touches_[id].seen = pressed_;
  last_ = at;
  pressed_at_ = now_;
  if (auto told = on_press) Guard(told, at);
  return meant;
}

Point Presses::GetShift(int id) const {
  const auto touch = touches_.find(id);
  return touch == touches_.end() ? Point{} : touch->second.shift;
}

bool Presses::IsDropped(int id, Point start, Point end) {
  const auto touch = touches_.extract(id);
  if (!touch || !IsNear(start, end)) return false;
  const auto& [shift, counts, pressed] = touch.mapped();
  const Seen* still = pressed ? Find(pressed->widget.get()) : nullptr;
  if (counts && !(still && still->about != pressed->about)) return false;
  has_pressed_ = false;
  return true;
}

Presses::Act::Act(bool is_press) {
  auto& presses = Engine::Get<Presses>();
  presses.acted_at_ = presses.now_;
  if (!presses.acts_++ && is_press) presses.TakeLook(false);
  presses.has_pressed_ |= is_press;
}
Presses::Act::~Act() { --Engine::Get<Presses>().acts_; }

void Presses::Wait() {
  looks_.clear();
  pressed_at_ = kLongAgo;
}
