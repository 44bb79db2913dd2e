/*
 * Queues announcements for a window and shows them one at a time. Add pushes an item, Start opens
 * the window or retries while something holds it back, and Next takes the first item that is still
 * valid. Finish, reached by the button or the countdown, runs the action, then moves on or closes;
 * CloseCallBack lets the told items leave before the queue goes on. Windows that cover the screen
 * share one Screen record, which keeps them from opening over one another.
 */
#include "ui/notice/announce_view.h"

#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "ui/busy.h"
#include "ui/view_manager.h"

namespace {
struct Screen {  // shared by all that cover the whole screen
  Weak<AnnounceView> view;
  // Set by each covering window in CloseCallBack, but only those with has_pause wait for it.
  double rests_until = 0;  // see has_pause
  double answered_at = -10;
};
}  // namespace

void AnnounceView::Add(ViewKey def, const Value& news) {
  if (!def) return;
  // Creates the object without opening it, so that there is a queue to push into. Remove skips
  // this, as without an object nothing is queued.
  if (!def->view_obj) ViewManager::Instance->GetViewOnRequireList(def);
  if (auto* view = dynamic_cast<AnnounceView*>(def->view_obj.get())) view->Push(news);
}

void AnnounceView::Remove(ViewKey def, const Value& news) {
  if (auto* view = dynamic_cast<AnnounceView*>(ViewManager::GetView(def))) view->Drop(news);
}

void AnnounceView::Push(const Value& news) {
  auto is_covered = [&](const Value& each) { return !IsSame(each, news) && Supersedes(each, news); };
  auto is_old = [&](const Value& each) { return IsSame(each, news) || Supersedes(news, each); };
  if ((shown_ && is_covered(shown_)) || std::ranges::any_of(queue_, is_covered)) return;
  if (shown_ && is_old(shown_)) {
    shown_ = news;
    ShowData(shown_);
    // The countdown starts afresh for the new content, but only if one was running.
    if (left_ > 0) ShowSeconds(int(left_ = GetSeconds(shown_)));
    return;
  }
  const auto old = std::ranges::find_if(queue_, is_old);
  if (old != queue_.end())
    *old = news;
  else
    queue_.push_back(news);
  Start();
}

void AnnounceView::Drop(const Value& news) {
  std::erase_if(queue_, [&](const Value& each) { return IsSame(each, news); });
  // With nothing shown and nothing queued, Next finds no item and closes the window. If a
  // different item is shown, it stays.
  if (shown_ ? IsSame(shown_, news) : queue_.empty()) Next();
}

void AnnounceView::Recheck() {
  if (shown_ && !IsValid(shown_)) Next();
}

const BaseView* AnnounceView::GetShown() {
  const auto& view = Engine::Get<Screen>().view;
  return view && view->IsOpen() ? view.get() : nullptr;
}

// Not over a window or menu that the player is using, nor over a corpse that can be dug up.
bool AnnounceView::IsInTheWay() const { return covers_screen && ::IsBusy(this); }

// Nor while the player is pressing buttons.
bool AnnounceView::IsTooEarly() const {
  return covers_screen && (GetShown() || !Engine::Get<Presses>().IsIdle() ||
                           (has_pause && NOW_TIME < Engine::Get<Screen>().rests_until));
}

void AnnounceView::Start() {
  // An open window takes its items through Next, and a waiting one has its retry timer already, so
  // a second Push starts no second timer.
  if (IsOpenByDef(view_def) || is_leaving_ || waits_) return;
  std::erase_if(queue_, [this](const Value& news) { return !IsValid(news); });
  if (queue_.empty()) return;
  constexpr double kRetryInterval = 0.5, kMaxWait = 8;
  // After 16 retries of 0.5 s, waited_ reaches 8 and IsBusy no longer counts. The other two checks
  // have no such limit.
  const bool is_busy = IsBusy() && waited_ < kMaxWait;
  waited_ = is_busy ? waited_ + kRetryInterval : 0;
  if (is_busy || IsInTheWay() || IsTooEarly()) {
    waits_ = true;
    // A timer of the window would end when its nodes are released.
    ViewManager::Instance->AddDelayTimer(
        [view = Weak<AnnounceView>(this)] {
          if (!view) return;
          view->waits_ = false;
          if (!view->queue_.empty()) view->Start();
        },
        kRetryInterval);
    return;
  }
  if (covers_screen) Engine::Get<Screen>().view = this;
  if (IsTimely())
    OpenViewByDef(view_def);
  else
    ViewManager::Instance->AddOpenWhenCloseAllView(view_def);
}

void AnnounceView::ShowIndexCallBack(int) {
  constexpr double kCheckInterval = 0.2;
  if (!shown_ && !queue_.empty()) Next();
  if (!covers_screen) return;
  GetRealRootNode()->Field<std::function<void()>>("passed") = Tie(ON(PutOff));
  CancelQuest(way_timer_);
  way_timer_ = AddRunQuest(ON(GiveWay), kCheckInterval);
  GiveWay();  // the player may have started something while it opened
}

void AnnounceView::OnFlush(const Value& t, int) {
  if (!t["param"]) return;
  Push(t["param"]);
  if (!shown_) Next();
}

void AnnounceView::Next() {
  CancelQuest(timer_);
  // The front is popped after the body and before the condition is tested, so the chosen item has
  // left the queue when the loop ends. Invalid ones are dropped on the way.
  for (shown_ = {}; !queue_.empty() && !shown_; queue_.pop_front())
    if (IsValid(queue_.front())) shown_ = queue_.front();
  if (!shown_) return CloseHelper();
  ShowData(shown_);
  if (left_ = GetSeconds(shown_); left_ <= 0) return;
  ShowSeconds(int(left_));
  timer_ = AddRunQuest(ON(Tick), 1);
}

// The time stops while a window covers it, as the player may be using the item there.
void AnnounceView::Tick() {
  if (!root_node->isVisible()) return;
  // With 3 seconds, Next shows 3, the ticks show 2 and 1, and the third tick finishes.
  if (--left_ > 0) return ShowSeconds(int(left_));
  Finish();
}

void AnnounceView::Do() {
  // Noted here and not in Finish, so that a countdown that runs out doesn't count as a press.
  Engine::Get<Screen>().answered_at = Status::NowTime;
  Finish();
}

double AnnounceView::GetAnsweredAt() { return Engine::Get<Screen>().answered_at; }

void AnnounceView::Finish() {
  if (!shown_) return;
  // OnDo gets its own Value, because closing the window empties shown_ while the callback may
  // still be reading its argument.
  if (IsValid(shown_)) OnDo(Value(shown_));  // which may close it
  const bool goes_on = shows_queue && !queue_.empty();
  if (goes_on) told_.push_back(shown_);
  if (goes_on || !covers_screen) return Next();
  CancelQuest(way_timer_);
  CancelQuest(timer_);
  timer_ = AddDelayTimer(ON(CloseHelper), close_delay);
}

void AnnounceView::PutOff() {
  if (!shown_) return;
  // Taken out before closing, so that CloseCallBack doesn't count it as told. At the front of the
  // queue it is the next to be tried.
  const Value news = std::exchange(shown_, {});
  queue_.push_front(news);
  CloseHelper();
  OnPutOff(news);
  Start();
}

void AnnounceView::GiveWay() {
  if (IsInTheWay()) PutOff();
}

void AnnounceView::CloseCallBack() {
  CancelQuest(way_timer_);
  CancelQuest(timer_);
  if (const Value last = std::exchange(shown_, {})) told_.push_back(last);
  const std::vector<Value> told = std::exchange(told_, {});
  // A window that doesn't cover the screen forgets what is still queued, while a covering one
  // keeps it for its next opening.
  if (!covers_screen) return queue_.clear();
  if (told.empty()) return;
  constexpr double kRest = 25;
  Engine::Get<Screen>().rests_until = NOW_TIME + kRest;
  is_leaving_ = true;
  for (size_t i = 0; i + 1 < told.size(); ++i) OnLeft(told[i], Tie([] {}));
  // Only the last item's continuation resumes the queue. With three told, OnLeft runs three times
  // but Start is called once, and is_leaving_ holds back any Push until then.
  OnLeft(told.back(), Tie([this] {
           AddDelayTimer(
               [this] {
                 is_leaving_ = false;
                 if (!queue_.empty()) Start();
               },
               0);
         }));
}
