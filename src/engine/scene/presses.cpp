#include "engine/scene/presses.h"

#include <algorithm>
#include <cmath>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

bool IsNear(Point a, Point b) {
  constexpr float kNear = 24;
  return std::hypot(a.x - b.x, a.y - b.y) <= kNear;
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
  auto* link = dynamic_cast<const XTextWidget*>(&widget);
  std::string about = link                                ? link->getString()
                      : button && button->getTitleLabel() ? button->getTitleLabel()->getString()
                                                          : "";
  std::erase_if(about, [](unsigned char letter) { return std::isdigit(letter); });
  return widget.getTag() < 0 ? about : about + std::to_string(widget.getTag());
}

void AddChosen(const XNode& node, std::string& chosen) {
  if (!node.isVisible()) return;
  auto* row = dynamic_cast<const Meaning*>(&node);
  if (row && row->isChosen()) chosen += "|" + row->getMeaning();
  for (const Ref<XNode>& child : node.getChildren()) AddChosen(*child, chosen);
}

// On what a button acts that stands beside a list, and not in it.
std::string GetChoice(const XNode* button, const XNode* window) {
  for (const XNode* up = button; up; up = up->getParent())
    if (dynamic_cast<const Meaning*>(up)) return "";
  std::string chosen;
  if (window) AddChosen(*window, chosen);
  return chosen;
}

}  // namespace

// --- the rule ---

Presses::Meant Presses::FindMeant(Point at) const {
  const Look& now = looks_.back();
  const Seen* there = FindAt(now, at);
  XWidget* hit = Engine::Get<TouchRouter>().Find(at);
  if (const Seen* seen = now.Find(hit); seen && seen->is_hidden) hit = there ? there->widget.get() : nullptr;
  const Meant nobody{hit, {}, false};

  // Where he has just pressed the finger never left: it means the same as before, and not what that has brought there.
  const bool again = IsAgain(at);
  const Seen* pressed = pressed_ ? &*pressed_ : nullptr;
  if (again && has_brought_ && !IsSame(there, pressed)) return nobody;
  // Elsewhere it means what stood there when the finger set out.
  const Seen* stood = again && pressed ? pressed : FindStood(at);
  if (!stood) return {there ? nullptr : hit};  // the scene

  // Nobody gets it once that has gone or is about something else.
  const Seen* still = now.Find(stood->widget.get());
  if (!stood->widget && there && there->on == stood->on && there->at == stood->at &&
      looks_.front().Find(stood->on))
    still = there;  // written anew in a window that has stayed
  if (!still || still->about != stood->about) return nobody;
  if (again && GetChoice(still->widget.get(), now.GetWindow(still)) != choice_) return nobody;
  // That one gets it, wherever it stands by now.
  if (still == there) return {hit};
  return {still->widget.get(), still->corner - stood->corner};
}

// When the finger set out, or what the player has brought there since. What appears on something that stood there is meant at once,
// too, such as a row that is written late.
const Presses::Seen* Presses::FindStood(Point at) const {
  const Seen* stood = FindAt(looks_.front(), at);
  for (size_t i = 1; i < looks_.size(); ++i) {
    const Seen* next = FindAt(looks_[i], at);
    if (IsBrought(i, at) || (stood && next && looks_[i].IsOn(next->on, stood->widget.get()))) stood = next;
  }
  return stood;
}

// The finger never left. Whoever presses at a beat does so once more by habit.
bool Presses::IsAgain(Point at) const {
  constexpr double kBeats = 1.5;
  return IsNear(at, last_) && now_ < pressed_at_ + std::max(kReach, beat_ * kBeats) &&
         IsSame(FindAt(looks_.back(), at), FindAt(looks_.back(), last_));
}

bool Presses::IsBrought(size_t look, Point at) const {
  const Seen* now = FindAt(looks_[look], at);
  if (now && now->is_expected) return true;
  return looks_[look].is_own && !IsSame(FindAt(looks_[look - 1], at), now) && (!now || IsKnown(*now));
}

// Its window has stood there for a while, or the player has opened it.
bool Presses::IsKnown(const Seen& one) const { return one.came_at <= looks_.front().time; }

// Nobody aims at the ground of a window: once that has gone, what lay behind it is meant.
const Presses::Seen* Presses::FindAt(const Look& look, Point at) const {
  const auto is_meant = [&](const Seen& one) {
    if (!one.at.Contains(at)) return false;
    const Seen* still = one.is_ground ? looks_.back().Find(one.widget.get()) : &one;
    return still && still->at.Contains(at);
  };
  const auto found = std::ranges::find_if(look.seen, is_meant);
  return found == look.seen.end() ? nullptr : &*found;
}

bool Presses::IsSame(const Seen* a, const Seen* b) {
  return a && b ? a->widget.get() == b->widget.get() && a->about == b->about : a == b;
}

// --- what the player does ---

Presses::Meant Presses::Begin(int touch, Point at) {
  constexpr double kSlowest = 1.2;
  const Meant meant = FindMeant(at);
  touches_[touch] = {nullptr, meant.shift, meant.counts};
  if (!meant.counts) return meant;
  XNode* over = meant.widget ? Engine::Get<TouchRouter>().Find(at) : nullptr;
  for (; over && over != meant.widget; over = over->getParent())
    if (const auto passed = over->Field<std::function<void()>>("passed")) passed();  // it steps back

  const Look& look = looks_.back();
  const Seen* pressed = look.Find(meant.widget);
  const Seen *before = FindAt(looks_.front(), at),
             *read = looks_.front().Find(meant.widget);  // also where it stood then
  has_changed_ =
      before && !IsSame(read, pressed) && looks_.front().GetWindow(before) == look.GetWindow(pressed);
  const double beat = now_ - pressed_at_;
  const bool is_same = IsNear(at, last_) && IsSame(pressed, pressed_ ? &*pressed_ : nullptr);
  beat_ = is_same && beat <= kSlowest ? beat : 0;
  pressed_at_ = now_;
  last_ = at;
  has_brought_ = false;
  window_ = look.GetWindow(pressed);
  choice_ = GetChoice(meant.widget, window_);
  pressed_.reset();
  if (pressed) {
    pressed_ = *pressed;
    pressed_->corner = pressed->corner - meant.shift;  // the finger goes on to press where it stood
  }
  if (auto told = on_press) Guard(told, at);
  return meant;
}

Presses::Meant Presses::Get(int touch) const {
  const auto found = touches_.find(touch);
  return found == touches_.end() ? Meant() : found->second;
}

bool Presses::IsClick(const Touch& touch, const XWidget* pressed) const {
  const bool stays = pressed && pressed->hasListener() && pressed->HitTest(touch.location);
  if (!stays && !IsNear(touch.start, touch.location)) return true;  // a drag
  const Seen* still = looks_.back().Find(pressed);
  const bool has_changed =
      still && pressed_ && pressed_->widget == pressed && pressed_->about != still->about;
  return IsMeant(touch.id) && !has_changed;
}

void Presses::Act(bool is_press) {
  acted_at_ = now_;
  if (!is_press) return;
  TakeLook();
  has_acted_ = true;
  next_look_ = now_;
}

void Presses::Expect(const XWidget& widget) { expected_.insert(&widget); }

// Buttons that stand in no window look the same all the time.
bool Presses::IsReady(const XNode& button) const {
  if (looks_.empty()) return true;
  const Look& last = looks_.back();
  if (const Seen* seen = last.Find(&button)) return !seen->on || IsKnown(*seen);
  bool is_in_window = false;
  for (const XNode* up = button.getParent(); up; up = up->getParent()) {
    if (const Seen* seen = last.Find(up)) return IsKnown(*seen);
    auto* widget = dynamic_cast<const XWidget*>(up);
    is_in_window |= widget && widget->isTouchEnabled();
  }
  return !is_in_window;  // else it has come since
}

void Presses::Wait() {
  looks_.clear();
  next_look_ = now_;
  pressed_at_ = kLongAgo;
}

// --- looks ---

// What holds for all that stands in a node.
struct Presses::Around {
  Affine place;
  Rect clip{-1e6, -1e6, 2e6, 2e6};
  std::string_view about;  // a button in a row is about the row
  const XNode* on = nullptr;
  double came_at = 0;
  bool is_unseen = false, is_hidden = false, is_expected = false;
};

void Presses::Update(double elapsed) {
  now_ += elapsed;
  if (now_ >= next_look_) TakeLook();
  while (looks_.size() > 1 && looks_[1].time <= now_ - kReach) looks_.pop_front();
}

void Presses::TakeLook() {
  constexpr double kStep = 0.1, kCloses = 1;
  next_look_ = now_ + kStep;
  XNode* root = Engine::Get<TouchRouter>().GetRoot();
  const auto see = [&](bool is_own) {
    Look look{now_, is_own};
    if (root) Add(*root, {}, look);
    return look;
  };
  Look look = see(std::exchange(has_acted_, false));
  // The window in which he has pressed may close a moment later.
  const bool has_closed = now_ < pressed_at_ + kCloses && !looks_.empty() &&
                          looks_.back().places.contains(window_) && !look.places.contains(window_);
  if (has_closed && !look.is_own) look = see(true);
  expected_.clear();
  looks_.push_back(std::move(look));
  if (looks_.size() > 1) has_brought_ |= IsBrought(looks_.size() - 1, last_);
}

// In the order in which the router asks them.
void Presses::Add(XNode& node, Around around, Look& look) const {
  if (!node.isVisible()) return;
  auto* widget = dynamic_cast<XWidget*>(&node);
  const bool is_touched = widget && widget->isTouchEnabled();
  if ((widget && !widget->isEnabled()) || (!is_touched && node.getChildren().empty())) return;
  if (!GetBox(around.place, node.getBounds()).Overlaps(around.clip)) return;
  around.place = around.place * node.getLocalTransform();
  const Size size = node.getContentSize();
  const Rect box = GetBox(around.place, {0, 0, size.width, size.height});
  if (node.ClipsTouches()) around.clip = Cut(around.clip, box);
  const bool is_ground = widget && !widget->hasListener();
  around.is_unseen |= !node.getOpacity() && (is_ground || !node.getChildren().empty());

  std::string about;
  if (auto* row = widget ? dynamic_cast<Meaning*>(widget) : nullptr) {
    about = std::string(around.about) + "|" + row->getMeaning();
    around.about = about;
  }
  std::optional<Seen> seen;
  if (is_touched) {
    const Seen* before = looks_.empty() ? nullptr : looks_.back().Find(widget);
    around.is_expected |= expected_.contains(widget);
    around.is_hidden = around.is_unseen && !around.is_expected &&
                       (before ? before->is_hidden : around.is_hidden || !look.is_own);
    if (!around.on) {
      const bool is_opened = !before && look.is_own;
      around.came_at = is_opened ? kLongAgo : before && !before->is_hidden ? before->came_at : now_;
    }
    seen = Seen{widget,
                around.on,
                around.is_hidden ? Rect{} : Cut(box, around.clip),
                {box.x, box.y},
                GetAbout(*widget) + std::string(around.about),
                around.came_at,
                is_ground,
                around.is_hidden,
                around.is_expected};
    around.on = widget;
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

const Presses::Seen* Presses::Look::Find(const XNode* widget) const {
  const auto found = places.find(widget);
  return found != places.end() && seen[found->second].widget ? &seen[found->second] : nullptr;
}

bool Presses::Look::IsOn(const XNode* widget, const XNode* ground) const {
  while (widget && widget != ground) {
    const Seen* one = Find(widget);
    widget = one ? one->on : nullptr;
  }
  return widget;
}

const XNode* Presses::Look::GetWindow(const Seen* one) const {
  const XNode* window = nullptr;
  for (; one; one = Find(one->on)) window = one->widget.get();
  return window;
}
