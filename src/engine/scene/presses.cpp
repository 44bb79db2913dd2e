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
  const Seen* pressed = last_.meant ? &*last_.meant : nullptr;
  if (again && last_.has_brought && !IsSame(there, pressed)) return nobody;
  // Elsewhere it means what stood there when the finger set out.
  const Seen* stood = again && pressed ? pressed : FindStood(at);
  if (!stood) return {there ? nullptr : hit};  // the scene

  // Nobody gets it once that has gone or is about something else.
  const Seen* still = now.Find(stood->id);
  if (!still || still->about != stood->about) return nobody;
  if (again && now.GetChoice(*still) != last_.choice) return nobody;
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
    if (IsBrought(i, at) || (stood && next && looks_[i].IsOn(next->on, stood->id))) stood = next;
  }
  return stood;
}

// The finger never left. Whoever presses at a beat does so once more by habit.
bool Presses::IsAgain(Point at) const {
  constexpr double kBeats = 1.5;
  return IsNear(at, last_.at) && now_ < last_.time + std::max(kReach, last_.beat * kBeats) &&
         IsSame(FindAt(looks_.back(), at), FindAt(looks_.back(), last_.at));
}

bool Presses::IsBrought(size_t look, Point at) const {
  const Seen* now = FindAt(looks_[look], at);
  if (now && now->is_expected) return true;
  return looks_[look].is_by_player && !IsSame(FindAt(looks_[look - 1], at), now) && (!now || IsKnown(*now));
}

// Its window has stood there for a while, or the player has opened it.
bool Presses::IsKnown(const Seen& one) const { return one.came_at <= looks_.front().time; }

// Nobody aims at the ground of a window: once that has gone, what lay behind it is meant.
const Presses::Seen* Presses::FindAt(const Look& look, Point at) const {
  const auto is_meant = [&](const Seen& one) {
    if (!one.at.Contains(at)) return false;
    const Seen* still = one.is_ground ? looks_.back().Find(one.id) : &one;
    return still && still->at.Contains(at);
  };
  const auto found = std::ranges::find_if(look.seen, is_meant);
  return found == look.seen.end() ? nullptr : &*found;
}

bool Presses::IsSame(const Seen* a, const Seen* b) {
  return a && b ? a->id == b->id && a->about == b->about : a == b;
}

// --- what the player does ---

Presses::Meant Presses::Begin(int touch, Point at) {
  const Meant meant = FindMeant(at);
  touches_[touch] = {nullptr, meant.shift, meant.counts};
  if (!meant.counts) return meant;
  XNode* over = meant.widget ? Engine::Get<TouchRouter>().Find(at) : nullptr;
  for (; over && over != meant.widget; over = over->getParent())
    if (const auto passed = over->Field<std::function<void()>>("passed")) passed();  // it steps back
  last_ = Describe(meant, at);
  if (last_.meant) touches_[touch].id = last_.meant->id;
  if (auto told = on_press) Guard(told, at);
  return meant;
}

Presses::Press Presses::Describe(const Meant& meant, Point at) const {
  constexpr double kSlowest = 1.2;
  Press press{.at = at, .time = now_};
  const Look &now = looks_.back(), &before = looks_.front();
  const Seen* pressed = now.Find(meant.widget.get());
  const double beat = now_ - last_.time;
  const bool is_same = IsNear(at, last_.at) && IsSame(pressed, last_.meant ? &*last_.meant : nullptr);
  if (is_same && beat <= kSlowest) press.beat = beat;
  if (!pressed) return press;
  press.meant = *pressed;
  press.meant->corner = pressed->corner - meant.shift;  // the finger goes on to press where it stood
  press.choice = now.GetChoice(*pressed);
  press.window = now.GetWindow(*pressed).id;
  press.is_unread = before.Find(press.window) && !IsSame(before.Find(pressed->id), pressed);
  return press;
}

Presses::Meant Presses::Get(int touch) const {
  const auto found = touches_.find(touch);
  return found == touches_.end() ? Meant() : found->second;
}

XWidget* Presses::GetPressed(int touch) const {
  const Seen* still = looks_.empty() ? nullptr : looks_.back().Find(Get(touch).id);
  return still ? still->widget.get() : nullptr;
}

// Wherever the finger has slid on a button, its end is a click; whatever else it has moved is a drag, which counts anyway.
bool Presses::IsClick(const Touch& touch, const XWidget* pressed) const {
  const bool is_on_button = pressed && pressed->hasListener() && pressed->HitTest(touch.location);
  if (!is_on_button && !IsNear(touch.start, touch.location)) return true;
  const Seen* still = looks_.back().Find(pressed);
  const bool has_changed =
      still && last_.meant && last_.meant->id == still->id && last_.meant->about != still->about;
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
  last_.time = kLongAgo;
}

// --- looks ---

// What holds for all that stands in a node.
struct Presses::Around {
  Affine place;
  Rect clip{-1e6, -1e6, 2e6, 2e6};
  std::string_view about;  // a button in a row is about the row
  const Seen* on = nullptr;
  bool is_transparent = false;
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
  const auto see = [&](bool is_by_player) {
    Look look{now_, is_by_player};
    if (root) Add(*root, {}, look);
    return look;
  };
  Look look = see(std::exchange(has_acted_, false));
  // The window in which he has pressed may close a moment later.
  const bool has_closed = now_ < last_.time + kCloses && !looks_.empty() &&
                          looks_.back().Find(last_.window) && !look.Find(last_.window);
  if (has_closed && !look.is_by_player) look = see(true);
  expected_.clear();
  looks_.push_back(std::move(look));
  if (looks_.size() > 1) last_.has_brought |= IsBrought(looks_.size() - 1, last_.at);
}

// In the order in which the router asks them.
void Presses::Add(XNode& node, Around around, Look& look) {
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
  around.is_transparent |= !node.getOpacity() && (is_ground || !node.getChildren().empty());

  std::string about;
  if (auto* row = widget ? dynamic_cast<Meaning*>(widget) : nullptr) {
    about = std::string(around.about) + "|" + row->getMeaning();
    around.about = about;
  }
  Seen seen;
  if (is_touched) {
    seen = {.widget = widget,
            .on = around.on ? around.on->id : 0,
            .corner = {box.x, box.y},
            .about = GetAbout(*widget) + std::string(around.about),
            .is_ground = is_ground};
    const Seen* before = FindBefore(seen);
    seen.id = before ? before->id : ++last_id_;
    Judge(seen, around, before, look.is_by_player);
    if (!seen.is_hidden) seen.at = Cut(box, around.clip);
    around.on = &seen;
  }
  const auto& children = node.getChildren();
  auto child = children.rbegin();
  for (; child != children.rend() && (*child)->getLocalZOrder() >= 0; ++child) Add(**child, around, look);
  if (is_touched) {
    look.places[widget] = look.seen.size();
    look.seen.push_back(seen);
  }
  for (; child != children.rend(); ++child) Add(**child, around, look);
}

// In the last look. What has been written anew, with the same words at the same place of a window, is the same: texts make their links
// anew whenever something changes.
const Presses::Seen* Presses::FindBefore(const Seen& one) const {
  if (looks_.empty()) return nullptr;
  const Look& last = looks_.back();
  const Seen* before = last.Find(one.widget.get());
  if (before || !one.on) return before;
  const auto is_anew = [&](const Seen& old) {
    return !old.widget && old.on == one.on && old.corner == one.corner && old.about == one.about;
  };
  const auto found = std::ranges::find_if(last.seen, is_anew);
  return found == last.seen.end() ? nullptr : &*found;
}

// What comes by itself is hidden until it can be seen, and its window has come only then; what the player opens has been there long ago.
void Presses::Judge(Seen& one, const Around& around, const Seen* before, bool is_by_player) const {
  const Seen* on = around.on;
  const bool was_seen = before && !before->is_hidden,
             is_opened = !before && is_by_player && !(on && on->is_hidden);
  one.is_expected = (on && on->is_expected) || expected_.contains(one.widget.get());
  one.is_hidden = around.is_transparent && !one.is_expected && !was_seen && !is_opened;
  one.came_at = on ? on->came_at : was_seen ? before->came_at : is_opened ? kLongAgo : now_;
}

const Presses::Seen* Presses::Look::Find(const XNode* widget) const {
  const auto found = places.find(widget);
  return found != places.end() && seen[found->second].widget ? &seen[found->second] : nullptr;
}

const Presses::Seen* Presses::Look::Find(int id) const {
  const auto found = std::ranges::find(seen, id, &Seen::id);
  return found == seen.end() ? nullptr : &*found;
}

bool Presses::Look::IsOn(int id, int ground) const {
  while (id && id != ground) id = Find(id)->on;
  return id;
}

const Presses::Seen& Presses::Look::GetWindow(const Seen& one) const {
  return one.on ? GetWindow(*Find(one.on)) : one;
}

std::string Presses::Look::GetChoice(const Seen& one) const {
  return ::GetChoice(one.widget.get(), GetWindow(one).widget.get());
}
