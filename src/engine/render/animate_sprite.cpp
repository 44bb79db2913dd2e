/*
 * Plays animations on scene nodes by choosing a picture from the time that has passed. setAnimate
 * drops the running animation and gets its sheet, at once or through a callback. OnLoaded then
 * collects the pictures and signs the sprite up in Animations, whose Update drives Step and
 * Advance. Each replacement or stop raises `run_`, so code that has just called a listener
 * compares it to learn whether its animation still exists. Draw and the hit tests only read
 * `current_`.
 */
#include "engine/render/animate_sprite.h"

#include "engine/art/art.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/render/sheet.h"

Ref<AnimateSprite> AnimateSprite::create(const std::string& sheet, const std::string& name, int loops,
                                         float frame_interval, bool mirrored) {
  auto made = create();
  made->setAnimate(sheet, name, loops, frame_interval, mirrored);
  return made;
}

AnimateSprite::~AnimateSprite() {
  // Without an engine there is neither a list to leave nor a resource manager that takes the sheet
  // back.
  if (Engine::Instance) setStop();
}

void AnimateSprite::setAnimate(const std::string& sheet, const std::string& name, int loops,
                               float frame_interval, bool mirrored) {
  if (sheet.empty() || name.empty()) return setStop();
  // Must come before `sheet_` changes, as aborting a pending load needs the old sheet's name.
  Forget();
  sheet_ = sheet;
  name_ = name;
  loops_ = std::max(loops, 1);
  // Advance divides by the interval, so it can't be 0.
  interval_ = std::max(frame_interval, 0.001f);
  flipped_ = mirrored;
  time_ = 0;
  auto& resources = Engine::Get<ResourceMgr>();
  if (resources.IsLoaded(sheet)) return OnLoaded(resources.loadPlist(sheet));
  // The callback holds a bare `this`. So Forget, which the destructor reaches through setStop, has
  // to abort the request by its id.
  load_ = resources.asyncLoadPlist(sheet, [this](const std::string&, bool ok) {
    load_ = 0;
    OnLoaded(ok);
  });
}

void AnimateSprite::setStop() {
  Forget();
  current_ = nullptr;
  if (!held_sheet_.empty()) Engine::Get<ResourceMgr>().releasePlist(std::exchange(held_sheet_, ""));
}

// Leaves `current_` alone, so the old picture stays visible while setAnimate loads the next sheet;
// setStop clears it itself.
void AnimateSprite::Forget() {
  ++run_;
  pictures_.clear();
  Engine::Get<Animations>().Remove(this);
  if (load_) Engine::Get<ResourceMgr>().abortAsyncLoad(sheet_, std::exchange(load_, 0));
}

void AnimateSprite::OnLoaded(bool ok) {
  // The old sheet is held until now because its picture was still on show during loading.
  if (!held_sheet_.empty()) Engine::Get<ResourceMgr>().releasePlist(held_sheet_);
  held_sheet_ = ok ? sheet_ : "";
  auto& pictures = Engine::Get<Pictures>();
  while (auto picture = pictures.GetLoaded(PathOf(int64_t(pictures_.size())))) pictures_.push_back(picture);
  if (pictures_.empty() && pictures.HasPainter()) {
    const int count = Engine::Get<Art>().CountFrames(sheet_);
    // The null entries only fix the number of pictures; Advance fetches each one when it is due.
    pictures_.resize(size_t(count));
    if (Engine::Instance->GetOptions().gpu)  // workers paint them ahead
      for (int i = 0; i < count; ++i) pictures.GetFrame(PathOf(0), PathOf(i));
  }
  if (pictures_.empty()) {
    current_ = nullptr;
    return Tell(AnimateEventType::AsyncLoadFail);
  }
  // With -1 the first Advance sends Start. `time_` isn't reset here, so a setElapsed made during
  // loading still counts.
  frame_ = -1;
  next_ = 0;
  fresh_ = true;
  if (!asleep_) Engine::Get<Animations>().Add(this);
}

std::string AnimateSprite::PathOf(int64_t picture) const {
  return PicturePath(sheet_, name_ + "_" + std::to_string(picture));
}

void AnimateSprite::setElapsed(float seconds) {
  time_ = seconds;
  // Makes the next Step choose the picture anew, even if the time went backwards.
  next_ = 0;
  if (seconds >= 0) return;
  frame_ = -1;
  current_ = nullptr;
}

void AnimateSprite::setFrameInterval(float seconds) {
  const double interval = std::max(seconds, 0.001f);
  // Keeps the same picture: at 0.45 s with 0.15 s each, number 3 is on show; with 0.3 s each the
  // time becomes 0.9 s, which is 3 again. A negative time is a delay and isn't stretched.
  if (time_ > 0) time_ *= interval / interval_;
  next_ = 0;
  interval_ = interval;
}

void AnimateSprite::Step(double elapsed) {
  if (!std::exchange(fresh_, false)) time_ += elapsed;
  if (time_ >= next_) Advance();
}

void AnimateSprite::Advance() {
  Ref<AnimateSprite> self = this;  // listeners may remove it
  const int run = run_;
  // Two loops of 4 pictures give 7 as the last number; number 8 ends the animation while 7 % 4 = 3
  // stays on show.
  const int64_t count = int64_t(pictures_.size()), last = loops_ * count - 1;
  // The small addition keeps a time that is just due from being rounded down to the previous
  // picture.
  int64_t frame = int64_t(time_ / interval_ + 1e-6);
  const bool ends = loops_ != kEndless && frame > last;
  if (ends) frame = last;
  Ref<Picture>& picture = pictures_[size_t(frame % count)];
  if (!picture) picture = Engine::Get<Pictures>().GetFrame(PathOf(0), PathOf(frame % count));
  if (!picture && frame_ < 0) {  // starts once its first picture is painted
    fresh_ = true;
    return;
  }
  next_ = double(frame + 1) * interval_;
  const int64_t before = std::exchange(frame_, frame);
  if (picture)
    current_ = picture;
  else
    next_ = time_;  // the picture is still being painted
  // The picture can't be null here, as the return above covers that case. The content size is set
  // only at the start.
  if (before < 0) {
    if (getContentSize() != picture->size) setContentWH(picture->size.width, picture->size.height);
    Tell(AnimateEventType::Start);
  } else if (frame != before) {
    // After a long frame the pictures in between are skipped, and get no event.
    Tell(AnimateEventType::Update, int(frame % count));
  }
  // A listener that replaced or stopped the animation has raised `run_`; End would otherwise clear
  // the new one.
  if (ends && run == run_) End();
}

void AnimateSprite::End() {
  const int run = run_;
  Engine::Get<Animations>().Remove(this);
  pictures_.clear();
  Tell(AnimateEventType::Stop);
  // A listener of Stop may have started another animation, whose picture must not be cleared.
  if (run == run_ && !pauses_) current_ = nullptr;
  // Calls a copy, so the handler may register another one while it runs.
  if (sends_end_ && end_handler_) Guard(std::function(end_handler_));
}

// Listeners that are added during the event don't get it. If a listener replaces the animation, the others
// don't get it either.
void AnimateSprite::Tell(AnimateEventType event, int extra) {
  const int run = run_;
  Ref<AnimateSprite> self = this;
  auto listener = listeners_.begin();
  // The count is taken beforehand, and appending to a list leaves its iterators valid.
  for (size_t left = listeners_.size(); left > 0 && run == run_; --left, ++listener)
    Guard(*listener, this, event, extra);
}

void AnimateSprite::OnEvent(NodeEvent event) {
  if (event == NodeEvent::Cleanup) {
    asleep_ = true;
    Engine::Get<Animations>().Remove(this);
  } else if (event == NodeEvent::Enter) {
    asleep_ = false;
    if (!pictures_.empty()) Engine::Get<Animations>().Add(this);
  }
}

Rect AnimateSprite::GetShown() const {
  if (!current_) return {};
  const Size size = current_->size;
  Rect area = current_->area;
  // In a picture 100 wide, an area from 10 with width 30 starts at 100 - 10 - 30 = 60 when
  // mirrored.
  if (flipped_) area.x = size.width - area.x - area.width;
  const Point anchor = getAnchorPoint(), scale{std::fabs(getScaleX()), std::fabs(getScaleY())};
  return {(area.x - anchor.x * size.width) * scale.x, (area.y - anchor.y * size.height) * scale.y,
          area.width * scale.x, area.height * scale.y};
}

bool AnimateSprite::isClick(float x, float y) const { return current_ && GetShown().Contains({x, y}); }

float AnimateSprite::getHeight() const {
  const Rect shown = GetShown();
  return std::max(0.0f, shown.y + shown.height);
}

void AnimateSprite::Draw(Canvas& canvas) {
  if (!current_) return;
  const Size size = getContentSize(), picture = current_->size;
  const Point position{getAnchorPoint().x * size.width, getAnchorPoint().y * size.height};
  if (view_) canvas.PushClip({view_->x + position.x, view_->y + position.y, view_->width, view_->height});
  // Centred in the content size from the start, so pictures of other sizes share the same middle.
  canvas.Draw(
      *current_,
      {(size.width - picture.width) / 2, (size.height - picture.height) / 2, picture.width, picture.height},
      {}, flipped_);
  if (view_) canvas.PopClip();
}

void Animations::Add(AnimateSprite* sprite) {
  if (sprite->place_ >= 0) return;
  sprite->place_ = int(playing_.size());
  playing_.push_back(sprite);
}

void Animations::Remove(AnimateSprite* sprite) {
  // Leaves a gap instead of erasing, as the other sprites store their index and Update may be
  // walking through the list.
  if (sprite->place_ >= 0) playing_[size_t(std::exchange(sprite->place_, -1))] = nullptr;
}

void Animations::Update(double elapsed) {
  size_t kept = 0;
  const size_t count = playing_.size();  // sprites started by listeners follow in the next frame
  for (size_t i = 0; i < playing_.size(); ++i) {
    AnimateSprite* sprite = std::exchange(playing_[i], nullptr);
    if (!sprite) continue;
    playing_[kept] = sprite;
    // Set before Step, whose listeners may remove the sprite and need its new place. Sprites move
    // down over the gaps: in [A, null, B], B goes from 2 to 1. `kept` never exceeds `i`, so no
    // unread entry is overwritten.
    sprite->place_ = int(kept++);
    if (i < count) sprite->Step(elapsed);
  }
  playing_.resize(kept);
}
