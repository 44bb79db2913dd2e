#include "engine/scene/presses.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kStep = 0.1;  // between snapshots, or twice that while frames take long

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

// Title and tag, without digits, which may count down.
std::string GetLabel(const XWidget& widget) {
  auto* button = dynamic_cast<const XButton*>(&widget);
  auto* link = dynamic_cast<const XTextWidget*>(&widget);
  std::string label = link                                ? link->getString()
                      : button && button->getTitleLabel() ? button->getTitleLabel()->getString()
                                                          : "";
  std::erase_if(label, [](unsigned char letter) { return std::isdigit(letter); });
  return widget.getTag() < 0 ? label : label + std::to_string(widget.getTag());
}

void AddChosen(const XNode& node, std::string& chosen) {
  if (!node.isVisible()) return;
  auto* row = dynamic_cast<const Meaning*>(&node);
  if (row && row->isChosen()) chosen += "|" + row->getMeaning();
  for (const Ref<XNode>& child : node.getChildren()) AddChosen(*child, chosen);
}

// The selected rows that a button acts on, if it isn't in a row itself.
std::string GetChoice(const XNode* button, const XNode* window) {
  for (const XNode* up = button; up; up = up->getParent())
    if (dynamic_cast<const Meaning*>(up)) return "";
  std::string chosen;
  if (window) AddChosen(*window, chosen);
  return chosen;
}

}  // namespace

// --- which widget a press is for ---

Presses::Meant Presses::FindMeant(Point at) const {
  const Snapshot& now = snapshots_.back();
  const Target* there = FindAt(now, at);
  XWidget* hit = Engine::Get<TouchRouter>().Find(at);
  if (const Target* target = now.Find(hit); target && target->is_hidden)
    hit = there ? there->widget.get() : nullptr;
  const Meant nobody{hit, {}, false};

  // A repeated press is for the same widget as before, and not for what that has opened there.
  const bool again = IsRepeated(at);
  const Target* pressed = last_.meant ? &*last_.meant : nullptr;
  if (again && last_.changed_at > kLongAgo && !IsSame(there, pressed)) return nobody;
  // Any other is for what was there half a second ago, and so are those that go on after a dialog has covered the widget for so long.
  const Target* aimed = FindAimedAt(at);
  const Target* under = again && pressed && IsSame(aimed, there) ? now.Find(pressed->id) : nullptr;
  const bool is_covered = under && under != there && under->at.Contains(at);
  const Target* stood = again && pressed && !is_covered ? pressed : aimed;
  if (const Target* followed = again ? nullptr : FindFollowed(at, stood)) stood = followed;
  if (!stood) return {there ? nullptr : hit};  // the scene

  // It is ignored if that has gone, or its label has changed.
  const Target* still = now.Find(stood->id);
  if (still ? still->label != stood->label : !again) still = FindInOtherRow(*stood);
  if (!still) return nobody;
  if (again && pressed && still->id == pressed->id && now.GetChoice(*still) != last_.choice) return nobody;
  // It follows a widget that has moved.
  if (still == there) return {hit};
  return {still->widget.get(), still->corner - stood->corner};
}

// Lists reuse their rows, so sorting moves the data to another one. Null if there is none, or several that look the same. What has moved to
// another list isn't followed: there a press may do the opposite.
const Presses::Target* Presses::FindInOtherRow(const Target& stood) const {
  const Snapshot& now = snapshots_.back();
  const auto get_list = [&now](const Target* one) {
    while (one->is_in_row && one->parent_id) one = now.Find(one->parent_id);
    return one->id;
  };
  const Target* near = now.Find(stood.id);      // what was around it then may be gone
  if (!near) near = now.Find(stood.parent_id);  // a list that has become shorter has lost its last row
  if (!near) return nullptr;
  const int list = get_list(near);
  const Target* found = nullptr;
  for (const Target& one : now.targets) {
    const bool is_it = one.is_in_row && one.label == stood.label && one.at.width > 0 && one.widget &&
                       (!stood.widget || one.widget->getName() == stood.widget->getName()) &&
                       get_list(&one) == list;
    if (is_it && std::exchange(found, &one)) return nullptr;
  }
  return found;
}

// What was there half a second ago, or what the player has opened there since. What appears inside of the former counts at once, too, such
// as a row that is filled late.
const Presses::Target* Presses::FindAimedAt(Point at) const {
  const Target* stood = FindAt(snapshots_.front(), at);
  for (size_t i = 1; i < snapshots_.size(); ++i) {
    const Target* next = FindAt(snapshots_[i], at);
    if (IsOpenedByPlayer(i, at) || (stood && next && snapshots_[i].IsInside(next->parent_id, stood->id)))
      stood = next;
  }
  return stood;
}

// The player's eye follows a button that moves with the scene: a press on the scene, or on what moves along with the button, is also for the
// button where it is now, or was a moment ago. Not if it has only just appeared.
const Presses::Target* Presses::FindFollowed(Point at, const Target* stood) const {
  const auto get_way = [this](const Target& one) {
    const Target *before = snapshots_.front().Find(one.id), *now = snapshots_.back().Find(one.id);
    return before && now && !before->is_hidden ? std::optional(now->corner - before->corner) : std::nullopt;
  };
  for (const Snapshot& snapshot : std::views::reverse(snapshots_)) {
    const Target* there = FindAt(snapshot, at);
    if (!there || !there->widget || !there->widget->Field<bool>("moves")) continue;
    const auto way = get_way(*there), other = stood ? get_way(*stood) : way;
    if (way && other && (*way - *other).Length() < 1) return there;
  }
  return nullptr;
}

// The press is at the same place as the last one, or where the widget lay that this one has closed: soon after it or its effect, or in the
// same rhythm.
bool Presses::IsRepeated(Point at) const {
  constexpr double kBeats = 1.5;
  const double noticed = std::max(last_.time, last_.changed_at) + kReaction,
               until = std::max(noticed, last_.time + last_.beat * kBeats);
  const Snapshot& now = snapshots_.back();
  // Who closes a window may close the one behind it at once, or turn its pages.
  constexpr double kSlip = 0.25;
  const Target* behind = FindAt(now, at);
  if (last_.is_harmless && now_ >= last_.time + kSlip && !now.Find(last_.meant->id) && IsHarmless(behind))
    return false;
  constexpr float kButton = 200;  // larger ones aren't hit by a slip, such as the ground around a dialog
  const bool has_closed_it = last_.meant && !last_.meant->is_in_row && last_.meant->at.Contains(at) &&
                             !now.Find(last_.meant->id) &&
                             std::max(last_.meant->at.width, last_.meant->at.height) <= kButton;
  const bool is_there = IsNear(at, last_.at) && IsSame(behind, FindAt(now, last_.at));
  return (has_closed_it && now_ < noticed) || (is_there && now_ < until);
}

// Data of a list that has only moved to another row isn't opened: the answer to the press may have sorted the list within a frame.
bool Presses::IsOpenedByPlayer(size_t snapshot, Point at) const {
  const Snapshot& before = snapshots_[snapshot - 1];
  const Target* now = FindAt(snapshots_[snapshot], at);
  if (now && now->is_expected) return true;
  if (!snapshots_[snapshot].is_by_player || IsSame(FindAt(before, at), now)) return false;
  if (!now) return true;
  const auto has_its_data = [now](const Target& one) { return one.is_in_row && one.label == now->label; };
  const Target* was = before.Find(now->id);  // perhaps covered
  const bool has_moved =
      now->is_in_row && was && was->label != now->label && std::ranges::any_of(before.targets, has_its_data);
  return IsKnown(*now) && !has_moved;
}

// Its window has been there for half a second, or the player has opened it.
bool Presses::IsKnown(const Target& one) const { return one.came_at <= snapshots_.front().time; }

// The background of a window counts only while it is there: afterwards a press is for what was behind it.
const Presses::Target* Presses::FindAt(const Snapshot& snapshot, Point at) const {
  const auto is_meant = [&](const Target& one) {
    if (!one.at.Contains(at)) return false;
    const Target* still = one.is_ground ? snapshots_.back().Find(one.id) : &one;
    return still && still->at.Contains(at);
  };
  const auto found = std::ranges::find_if(snapshot.targets, is_meant);
  return found == snapshot.targets.end() ? nullptr : &*found;
}

bool Presses::IsHarmless(const Target* one) {
  return one && one->widget && one->widget->Field<bool>("harmless");
}

bool Presses::IsSame(const Target* a, const Target* b) {
  return a && b ? a->id == b->id && a->label == b->label : a == b;
}

// --- input ---

Presses::Meant Presses::Begin(int touch, Point at) {
  const Target* there = FindAt(snapshots_.back(), at);
  const bool is_there = IsNear(at, series_.at) || (there && there == FindAt(snapshots_.back(), series_.at));
  if (!is_there || now_ >= series_.time + kNoticed) ++series_.number, series_.last_id = last_id_;
  series_.at = at, series_.time = now_;
  const Meant meant = FindMeant(at);
  touches_[touch] = {nullptr, meant.shift, meant.counts};
  if (!meant.counts) {
    Ignore(at);
    return meant;
  }
  XNode* over = meant.widget ? Engine::Get<TouchRouter>().Find(at) : nullptr;
  // An announcement that the press passes through closes for now.
  for (; over && over != meant.widget; over = over->getParent())
    if (const auto passed = over->Field<std::function<void()>>("passed")) passed();
  // Something has come under a finger that taps on.
  const Target* tapped = last_.meant ? snapshots_.back().Find(last_.meant->id) : nullptr;
  const bool is_over = tapped && tapped->widget != meant.widget && tapped->at.Contains(at);
  if (is_over && IsRepeated(at) && now_ < last_.time + kReaction) Ignore(at);
  last_ = Describe(meant, at);
  if (last_.taps_on) tapped_on_ = now_;
  if (last_.meant)
    touches_[touch].id = last_.meant->id, touches_[touch].corner = last_.meant->corner + meant.shift;
  if (auto told = on_press) Guard(told, at);
  return meant;
}

void Presses::Ignore(Point at) {
  ignored_ = {.at = at, .time = now_, .pays = last_.pays || last_.is_harmless || !IsNear(at, last_.at)};
}

Presses::Press Presses::Describe(const Meant& meant, Point at) const {
  constexpr double kSlowest = 1.2;
  Press press{.at = at, .time = now_, .last_id = last_id_, .pays = last_.pays && IsNear(at, last_.at)};
  const Snapshot &now = snapshots_.back(), &before = snapshots_.front();
  const Target* pressed = now.Find(meant.widget.get());
  const double beat = now_ - last_.time;
  const bool is_same = IsNear(at, last_.at) && IsSame(pressed, last_.meant ? &*last_.meant : nullptr);
  if (is_same && beat <= kSlowest) press.beat = beat;
  if (!pressed) return press;
  press.meant = *pressed;
  press.meant->corner = pressed->corner - meant.shift;  // the next press will be at the old place
  press.is_harmless = IsHarmless(pressed);
  press.choice = now.GetChoice(*pressed);
  press.window = now.GetWindow(*pressed).id;
  if (!before.Find(press.window)) return press;
  press.taps_on = IsNear(at, ignored_.at) && now_ < std::max(ignored_.time, tapped_on_) + kReaction;
  const Target *stood = FindAt(before, at), *was = before.Find(pressed->id);
  const bool was_covered = stood && was && was->at.Contains(at) && !now.Find(stood->id);
  // By a press elsewhere that has opened or closed a window, or turned its pages.
  const bool is_expected = (last_.is_harmless || press.window > last_.last_id) && beat < 2 * kReaction &&
                           !pressed->at.Contains(last_.at);
  press.is_unread = !is_expected && (was_covered || !IsSame(was, pressed));
  return press;
}

Presses::Meant Presses::Get(int touch) const {
  const auto found = touches_.find(touch);
  return found == touches_.end() ? Meant() : found->second;
}

Point Presses::GetWay(int touch) const {
  const Meant meant = Get(touch);
  const Target* still = meant.id ? snapshots_.back().Find(meant.id) : nullptr;
  return still ? still->corner - meant.corner : Point();
}

XWidget* Presses::GetPressed(int touch) const {
  const Target* still = snapshots_.empty() ? nullptr : snapshots_.back().Find(Get(touch).id);
  return still ? still->widget.get() : nullptr;
}

// A touch that ends on its button is a click, however far it has slid. Any other long move is a drag, which always counts.
bool Presses::IsClick(const Touch& touch, const XWidget* pressed) const {
  const bool is_on_button = pressed && pressed->hasListener() && pressed->HitTest(touch.location);
  if (!is_on_button && !IsNear(touch.start, touch.location)) return true;
  const Target* still = snapshots_.back().Find(pressed);
  const bool has_changed =
      still && last_.meant && last_.meant->id == still->id && last_.meant->label != still->label;
  return IsMeant(touch.id) && !has_changed;
}

void Presses::OnInput(bool is_press) {
  acted_at_ = now_;
  if (!is_press) return;
  TakeSnapshot();
  has_acted_ = true;
  next_snapshot_ = now_;
}

void Presses::Expect(const XWidget& widget) { expected_.insert(&widget); }

// Buttons outside of windows are always ready.
bool Presses::IsReady(const XNode& button) const {
  if (snapshots_.empty()) return true;
  const Snapshot& last = snapshots_.back();
  if (const Target* target = last.Find(&button)) return !target->parent_id || IsKnown(*target);
  bool is_in_window = false;
  for (const XNode* up = button.getParent(); up; up = up->getParent()) {
    if (const Target* target = last.Find(up)) return IsKnown(*target);
    auto* widget = dynamic_cast<const XWidget*>(up);
    is_in_window |= widget && widget->isTouchEnabled();
  }
  return !is_in_window;  // else its window is newer than the snapshot
}

void Presses::Wait() {
  snapshots_.clear();
  next_snapshot_ = now_;
  last_.time = last_.changed_at = ignored_.time = tapped_on_ = series_.time = kLongAgo;
}

// --- snapshots ---

// What a node passes on to its children.
struct Presses::Around {
  Affine place;
  Rect clip{-1e6, -1e6, 2e6, 2e6};
  std::string_view label;  // of the rows around it
  const Target* parent = nullptr;
  bool is_clipped = false, is_transparent = false;
};

void Presses::Update(double elapsed) {
  now_ += elapsed;
  if (now_ >= next_snapshot_ + (has_acted_ || HasFrameTime() ? 0 : kStep)) TakeSnapshot();
  while (snapshots_.size() > 1 && snapshots_[1].time <= now_ - kReaction) snapshots_.pop_front();
}

void Presses::TakeSnapshot() {
  constexpr double kCloses = 1;
  next_snapshot_ = now_ + kStep;
  XNode* root = Engine::Get<TouchRouter>().GetRoot();
  const auto take = [&](bool is_by_player) {
    Snapshot snapshot{now_, is_by_player};
    if (!root) return snapshot;
    // The world has thousands of nodes, of which only speech bubbles and buff icons can be pressed: these take any press.
    for (const Ref<XNode>& group : std::views::reverse(root->getChildren()))
      if (group->getLocalZOrder() >= GRQ_UI) Add(*group, {}, snapshot);
    return snapshot;
  };
  Snapshot snapshot = take(std::exchange(has_acted_, false));
  // A window may close up to a second after the press that closes it.
  const bool has_closed = now_ < last_.time + kCloses && !snapshots_.empty() &&
                          snapshots_.back().Find(last_.window) && !snapshot.Find(last_.window);
  if (has_closed && !snapshot.is_by_player) snapshot = take(true);
  expected_.clear();
  snapshots_.push_back(std::move(snapshot));
  const bool is_effect = now_ < last_.time + kCloses && snapshots_.size() > 1;
  if (is_effect && IsOpenedByPlayer(snapshots_.size() - 1, last_.at)) last_.changed_at = now_;
  // A shop selects the next goods once the chosen ones are sold out.
  const Target* pressed = last_.meant ? snapshots_.back().Find(last_.meant->id) : nullptr;
  if (pressed && !last_.acts_on_other && !IsIdle() && snapshots_.back().GetChoice(*pressed) != last_.choice)
    last_.acts_on_other = true, last_.changed_at = now_;
}

// In the order of TouchRouter, front to back.
void Presses::Add(XNode& node, Around around, Snapshot& snapshot) {
  if (!node.isVisible()) return;
  auto* widget = dynamic_cast<XWidget*>(&node);
  const bool is_touched = widget && widget->isTouchEnabled();
  if ((widget && !widget->isEnabled()) || (!is_touched && node.getChildren().empty())) return;
  if (around.is_clipped && !GetBox(around.place, node.getBounds()).Overlaps(around.clip)) return;
  around.place = around.place * node.getLocalTransform();
  const Size size = node.getContentSize();
  const Rect box = GetBox(around.place, {0, 0, size.width, size.height});
  if (node.ClipsTouches()) around.clip = Cut(around.clip, box), around.is_clipped = true;
  const bool is_ground = widget && !widget->hasListener();
  around.is_transparent |= !node.getOpacity() && (is_ground || !node.getChildren().empty());

  std::string label;
  if (auto* row = widget ? dynamic_cast<Meaning*>(widget) : nullptr) {
    const std::string meaning = "|" + row->getMeaning();
    label = around.label;
    const bool tells_more = meaning != "|" && !label.ends_with(meaning);
    if (label.empty() || tells_more)
      label += meaning;  // a cell in a row is filled a moment later, with the same item
    around.label = label;
  }
  Target target;
  if (is_touched) {
    target = {.widget = widget,
              .parent_id = around.parent ? around.parent->id : 0,
              .corner = {box.x, box.y},
              .label = GetLabel(*widget) + std::string(around.label),
              .is_ground = is_ground,
              .is_in_row = !around.label.empty()};
    const Target* before = FindBefore(target);
    target.id = before ? before->id : ++last_id_;
    SetVisibility(target, around, before, snapshot.is_by_player);
    if (!target.is_hidden) target.at = Cut(box, around.clip);
    around.parent = &target;
  }
  const auto& children = node.getChildren();
  auto child = children.rbegin();
  for (; child != children.rend() && (*child)->getLocalZOrder() >= 0; ++child) Add(**child, around, snapshot);
  if (is_touched) {
    snapshot.places[widget] = snapshot.targets.size();
    snapshot.targets.push_back(target);
  }
  for (; child != children.rend(); ++child) Add(**child, around, snapshot);
}

// The same target in the last snapshot. A new widget with the same label at the same place of its parent is the same: texts replace their
// links whenever something changes.
const Presses::Target* Presses::FindBefore(const Target& one) const {
  if (snapshots_.empty()) return nullptr;
  const Snapshot& last = snapshots_.back();
  const Target* before = last.Find(one.widget.get());
  if (before || !one.parent_id) return before;
  const auto is_anew = [&](const Target& old) {
    return !old.widget && old.parent_id == one.parent_id && old.corner == one.corner &&
           old.label == one.label;
  };
  const auto found = std::ranges::find_if(last.targets, is_anew);
  return found == last.targets.end() ? nullptr : &*found;
}

// What appears by itself is hidden while it is transparent, and its window appears only then. What the player opens counts as long known.
void Presses::SetVisibility(Target& one, const Around& around, const Target* before,
                            bool is_by_player) const {
  const Target* parent = around.parent;
  const bool was_seen = before && !before->is_hidden,
             is_opened = !before && is_by_player && !(parent && parent->is_hidden);
  one.is_expected = (parent && parent->is_expected) || expected_.contains(one.widget.get());
  one.is_hidden = around.is_transparent && !one.is_expected && !was_seen && !is_opened;
  one.came_at = parent ? parent->came_at : was_seen ? before->came_at : is_opened ? kLongAgo : now_;
}

const Presses::Target* Presses::Snapshot::Find(const XNode* widget) const {
  const auto found = places.find(widget);
  return found != places.end() && targets[found->second].widget ? &targets[found->second] : nullptr;
}

const Presses::Target* Presses::Snapshot::Find(int id) const {
  const auto found = std::ranges::find(targets, id, &Target::id);
  return found == targets.end() ? nullptr : &*found;
}

bool Presses::Snapshot::IsInside(int id, int ancestor) const {
  while (id && id != ancestor) id = Find(id)->parent_id;
  return id;
}

const Presses::Target& Presses::Snapshot::GetWindow(const Target& one) const {
  return one.parent_id ? GetWindow(*Find(one.parent_id)) : one;
}

std::string Presses::Snapshot::GetChoice(const Target& one) const {
  return ::GetChoice(one.widget.get(), GetWindow(one).widget.get());
}
