#include "engine/scene/presses.h"

#include <algorithm>
#include <cmath>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {
constexpr float kNear = 24;

bool IsNear(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y) <= kNear; }

bool IsOn(const XNode* widget, const XNode& node) {
  while (widget && widget != &node) widget = widget->getParent();
  return widget;
}

// Without numbers, which may count down.
std::string GetWords(const XButton& button) {
  std::string words = button.getTitleLabel() ? button.getTitleLabel()->getString() : "";
  std::erase_if(words, [](unsigned char letter) { return std::isdigit(letter); });
  return words;
}

bool IsInRow(const XNode& node) {
  const XNode* up = &node;
  while (up && !dynamic_cast<const Meaning*>(up)) up = up->getParent();
  return up;
}
}  // namespace

bool Presses::Target::operator==(const Target& other) const {
  return widget.get() == other.widget.get() && is_ground == other.is_ground && meaning == other.meaning;
}

// A button in a row is about the row.
Presses::Target Presses::GetTarget(Point at) {
  XWidget* widget = Engine::Get<TouchRouter>().Find(at);
  Target target{widget, !widget};
  if (auto* button = dynamic_cast<XButton*>(widget)) target.meaning = GetWords(*button);
  for (const XNode* up = widget; up; up = up->getParent())
    if (auto* about = dynamic_cast<const Meaning*>(up)) target.meaning += "|" + about->getMeaning();
  return target;
}

void Presses::Look() {
  Target target = GetTarget(last_);
  if (target == target_) return;
  target_ = std::move(target);
  Change();
}

void Presses::Change(double seconds) {
  constexpr double kSlowest = 1.2, kBeats = 1.5;
  counts_from_ = now_ + (beat_ <= kSlowest ? std::max(seconds, beat_ * kBeats) : seconds);
  is_same_ = false;
}

void Presses::Update(double elapsed) {
  Look();
  now_ += elapsed;
  for (Changed& changed : changed_)  // one that isn't drawn yet has all its time before it
    if (changed.node && changed.node->isVisible() && !changed.node->getOpacity())
      changed.from += elapsed, changed.until += elapsed;
  std::erase_if(changed_, [this](const Changed& changed) { return now_ >= changed.until; });
}

void Presses::RenewOn(XNode& node, double seconds) {
  changed_.push_back({&node, now_, now_ + seconds});
  if (IsOn(target_.widget.get(), node)) Change();
}

// Whoever presses at a beat needs longer to see it.
void Presses::Introduce(XNode& node, double seconds) {
  Look();
  RenewOn(node, seconds);
  Changed& introduced = changed_.back();
  introduced.is_new = true;
  if (IsOn(target_.widget.get(), node)) introduced.until = std::max(introduced.until, counts_from_);
}

void Presses::Expect(XNode& button, double seconds) {
  expected_ = &button;
  expected_until_ = now_ + seconds;
}
bool Presses::IsExpected(const XNode* button) const {
  return button && button == expected_.get() && now_ < expected_until_;
}

bool Presses::IsReady(const XNode& button) const {
  return IsExpected(&button) || std::ranges::none_of(changed_, [&](const Changed& changed) {
           return changed.is_new && changed.node && IsOn(&button, *changed.node);
         });
}

void Presses::TellChange(XNode& node) {
  if (!IsActing() && node.isShown()) RenewOn(node);
}

// Rows are written when they come into view, and tell themselves what they are about.
void Presses::TellTitle(XButton& button) {
  const std::string words = GetWords(button);
  const std::string before = std::exchange(button.Field<std::string>("words"), words);
  if (!before.empty() && words != before && !IsInRow(button)) TellChange(button);
}

Presses::Act::Act() {
  auto& presses = Engine::Get<Presses>();
  ++presses.acts_;
  presses.acted_at_ = presses.now_;
}
Presses::Act::~Act() { --Engine::Get<Presses>().acts_; }

void Presses::Wait() {
  Look();
  changed_.clear();
  now_ = std::max(now_, counts_from_);
}

void Presses::TellPaid(double price) {
  constexpr double kDoubleTap = 0.3;
  if (now_ < clicked_at_ + kAnswered && std::exchange(paid_, price) != price) Change(kDoubleTap);
}

void Presses::RenewIn(const XNode& window, const XNode& but) {
  const XWidget* target = target_.widget.get();
  if (IsOn(target, window) && !IsOn(target, but)) Change();
}

bool Presses::Counts(Point at) {
  Look();
  if (IsExpected(Engine::Get<TouchRouter>().Find(at))) return true;
  return (now_ >= counts_from_ || !IsNear(at, last_)) && !IsMeantForOthers(at);
}

// What has gone is looked for as if it were still there; what came hidden, behind a window, was never there.
bool Presses::IsMeantForOthers(Point at) {
  std::erase_if(changed_, [](const Changed& changed) { return !changed.node; });
  if (changed_.empty()) return false;
  std::vector<XNode*> gone;
  for (const Changed& changed : changed_) {
    if (changed.node->isVisible() || changed.is_new) continue;
    gone.push_back(changed.node.get());
    changed.node->setVisible(true);
  }
  const XNode* pressed = Engine::Get<TouchRouter>().Find(at);
  for (XNode* node : gone) node->setVisible(false);
  return std::ranges::any_of(changed_, [&](const Changed& changed) { return IsOn(pressed, *changed.node); });
}

Presses::Covered Presses::FindCovered(Point at) const {
  constexpr float kWidest = 600;  // of buttons and rows; a window that is wider takes presses beside it
  auto& router = Engine::Get<TouchRouter>();
  const XNode* pressed = router.Find(at);
  if (IsNear(at, last_) || IsExpected(pressed)) return {};  // it may have come for the last press
  const auto is_over = [&](const Changed& changed) {
    return changed.is_new && changed.node && now_ < changed.from + kMoment && IsOn(pressed, *changed.node);
  };
  const auto over = std::ranges::find_if(changed_, is_over);
  if (over == changed_.end()) return {};
  XWidget* covered = router.FindBehind(*over->node, at);
  if (!covered || covered->getContentSize().width > kWidest) return {};
  return {covered, over->node.get()};
}

void Presses::Begin(int id, Point at, bool covered) {
  early_.erase(id);
  covered_.erase(id);
  if (covered)
    covered_.insert(id);
  else if (!Counts(at))
    return void(early_.insert(id));
  beat_ = is_same_ && IsNear(at, last_) ? now_ - counts_from_ : 0;
  is_same_ = true;
  last_ = at;
  target_ = GetTarget(at);
  counts_from_ = now_;
  if (auto told = on_press) Guard(told, at);
}

bool Presses::IsDropped(int id, Point start, Point end) {
  const bool was_covered = covered_.erase(id), was_early = early_.erase(id),
             drops = !was_covered && IsNear(start, end) && (was_early || !Counts(end));
  if (!drops) clicked_at_ = now_;
  return drops;
}
