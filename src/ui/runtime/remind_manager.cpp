/*
 * Keeps a number for each reminder and a running sum for each group. DoRemind asks the check
 * function, and the difference to the old value is added to the reminder's groups, so sums are
 * never recounted. Delayed checks wait in a list that Update works off within the frame's time,
 * followed by the automatic ones. Changes of conditions come in as events and queue the reminders
 * that use them.
 */
#include "ui/runtime/remind_manager.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/require.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "ui/runtime/game_cond_mgr.h"

MODULE(RemindManager);

namespace {
constexpr size_t kMostPerFrame = 50;  // checks look through bags, and many may be due at once
}

void RemindManager::Init() {
  Object::Init();
  for (const auto& [id, row] : Cfg("Remind").Pairs()) {
    std::vector<Name> groups;
    for (const Value& group : row["groups"]) groups.push_back(group.Str());
    RegistRemind(id.Str(), groups, row["cond"] ? Name(row["cond"].Str()) : Name(), row["delay"].Num());
  }
  // Update starts a second after the role's data arrives; delayed checks collect until then.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO,
       [this] { AddDelayTimer([this] { Runner::Instance->AddRunObj(this, 4, "RemindManager"); }, 1); });
  Bind(OtherEventType::GAME_COND_CHANGE, ON(OnGameCondChange));
}

RemindManager::Remind& RemindManager::Get(Name id) {
  // Creates a missing reminder. The map doesn't move its elements when it grows, so the pointers
  // kept in the other lists remain valid.
  Remind& remind = remind_list_[id];
  remind.id = id;
  return remind;
}

void RemindManager::RegistRemind(Name id, const std::vector<Name>& groups, Name cond, double delay) {
  Remind& remind = Get(id);
  for (Name group : groups) {
    if (std::find(remind.groups.begin(), remind.groups.end(), group) != remind.groups.end()) continue;
    remind.groups.push_back(group);
    // A reminder with value 3 brings its 3 along, since later changes add only differences.
    // Without a value it adds 0, but the group then exists for HasRemindGroup.
    remindgroup_list_[group] += remind.value.value_or(0);
  }
  // A call without a condition keeps the one set earlier, along with its delay.
  if (cond.View().empty()) return;
  if (remind.cond != cond) by_cond_[cond].push_back(&remind);
  remind.cond = cond;
  remind.cond_delay = delay;
}

void RemindManager::RegisterCheckRemind(CheckFunc func, Name id, bool is_auto, int period) {
  if (!id) return;
  Remind& remind = Get(id);
  remind.func = std::move(func);
  remind.period = remind.left = period;
  // Removed first, so that registering again neither lists it twice nor leaves it automatic
  // against `is_auto`.
  std::erase(auto_, &remind);
  if (is_auto) auto_.push_back(&remind);
}

int RemindManager::GetRemind(Name id) const {
  auto found = remind_list_.find(id);
  return found == remind_list_.end() ? 0 : found->second.value.value_or(0);
}
int RemindManager::GetRemindGroup(Name group) const {
  auto found = remindgroup_list_.find(group);
  return found == remindgroup_list_.end() ? 0 : found->second;
}

bool RemindManager::HasGroups(Name id) const {
  auto found = remind_list_.find(id);
  return found != remind_list_.end() && !found->second.groups.empty();
}

void RemindManager::DoRemind(Name id) {
  if (id) DoRemind(Get(id));
}

void RemindManager::CheckAll() {
  std::vector<Remind*> all;  // listeners may add some
  for (auto& [id, remind] : remind_list_) all.push_back(&remind);
  for (Remind* remind : all) DoRemind(*remind);
}

void RemindManager::DoRemind(Remind& remind) {
  // Without a check function the value stays as it is.
  if (!remind.func) return;
  remind.is_open = !remind.cond || GameCondMgr::Instance->GetValue(remind.cond);
  constexpr int kMost = 1'000'000;  // any number may come from the server, and groups add them up
  // The function isn't called while the condition fails or the dot was marked as seen; both give
  // 0.
  const int value = *remind.is_open && !remind.is_seen.value_or(false)
                        ? std::clamp(remind.func(remind.id), -kMost, kMost)
                        : 0;
  if (remind.value == value) return;
  // From 5 to 2, each group gets -3. A first value counts from 0, and even a first 0 fires the
  // event, as no value differs from 0.
  const int more = value - std::exchange(remind.value, value).value_or(0);
  Fire(OtherEventType::REMIND_CAHANGE, remind.id, value);
  for (size_t i = 0; i < remind.groups.size(); ++i) {  // listeners may add one
    const Name group = remind.groups[i];
    Fire(OtherEventType::REMINDGROUP_CAHANGE, group, remindgroup_list_[group] += more);
  }
}

void RemindManager::DoRemindDelayTime(Name id, std::optional<double> delay, bool extra) {
  if (!id) return;
  Remind& remind = Get(id);
  // The earlier delay stays in force if the reminder already waits.
  if (std::exchange(remind.is_waiting, true)) return;
  remind.delay = delay.value_or(GameMath::Rand(200, 700) / 1000.);
  if (extra) remind.delay += GameMath::Rand(0, 1000) / 1000.;
  next_time_remind_t_.push_back(&remind);
}

void RemindManager::SetHasReminded(Name id, bool mark, double delay) {
  // Only a change of the mark queues a check.
  if (!id || std::exchange(Get(id).is_seen, mark) == mark) return;
  DoRemindDelayTime(id, delay);
}

// Also checks if the condition no longer holds, to hide the dot.
void RemindManager::OnGameCondChange(Name cond, bool is_open) {
  // Before its first check a reminder has no `is_open`, which differs from either result, so it is
  // queued too.
  for (Remind* remind : by_cond_[cond])
    if (remind->is_open != is_open) DoRemindDelayTime(remind->id, remind->cond_delay);
}

void RemindManager::Update(double now, double elapsed) {
  std::vector<Remind*> due;
  std::erase_if(next_time_remind_t_, [&](Remind* remind) {
    // Those beyond the limit stay in the list with their delay used up and are due again in the
    // next frame.
    const bool is_due = remind->delay <= 0 && due.size() < kMostPerFrame;
    if (is_due) due.push_back(remind);
    remind->delay -= elapsed;
    return is_due;
  });
  auto remind = due.begin();
  // The first one is checked even if the frame has no time left, so the list always gets shorter.
  while (remind != due.end() && (remind == due.begin() || HasFrameTime())) {
    (*remind)->is_waiting = false;
    DoRemind(**remind++);
  }
  // They are still marked as waiting, so they can't be queued twice, and at the front they go
  // before newer ones.
  next_time_remind_t_.insert(next_time_remind_t_.begin(), remind, due.end());  // for the next frame
  DoAutoRemind(now);
}

void RemindManager::DoAutoRemind(double now) {
  const bool is_first = !auo_remind_time_;
  // At most one pass per second; the very first pass checks every automatic reminder.
  if (!is_first && now - *auo_remind_time_ < 1) return;
  auo_remind_time_ = now;
  for (size_t i = 0; i < auto_.size(); ++i) {  // a check may register another
    Remind& remind = *auto_[i];
    // With a period of 5, five passes count down from 5 to 0 and the sixth one checks.
    if (!is_first && remind.left-- > 0) continue;
    remind.left = remind.period;
    DoRemind(remind);
  }
}
