/*
 * Finds the functions of an event by its id. Bind creates the event's EventCalls on first use; the
 * other methods only look it up. FireNextFrame queues a pointer to it with the arguments, and
 * Update, for which Init registers with Runner, fires the queue. A nil id throws when binding,
 * unbinding or firing, even after deletion, when these calls otherwise do nothing.
 */
#include "core/event_system.h"

#include "core/runner.h"

MODULE(EventSystem);

void EventSystem::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 3, "GlobalEventSystem");
}

EventHandle EventSystem::Bind(EventId event, EventFn function) {
  if (!event) throw ScriptError("Try to bind to a nil event_id");
  if (IsDeleted()) return {};
  // The second `event` is the constructor's argument: EventCalls can't be copied, so it is built
  // in place.
  return event_list_.try_emplace(event, event).first->second.Bind(std::move(function));
}

void EventSystem::UnBind(EventHandle handle) {
  if (!handle.event_id) throw ScriptError("Try to unbind a nil event_id");
  if (IsDeleted()) return;
  if (auto found = event_list_.find(handle.event_id); found != event_list_.end())
    found->second.UnBind(handle);
}

void EventSystem::Fire(EventId event, const Args& arguments) {
  if (!event) throw ScriptError("Try to call EventSystem:Fire() with a nil event_id");
  if (IsDeleted()) return;
  if (auto found = event_list_.find(event); found != event_list_.end()) found->second.Fire(arguments);
}

void EventSystem::FireNextFrame(EventId event, Args arguments) {
  if (!event) throw ScriptError("Try to call EventSystem:FireNextFrame() with a nil event_id");
  if (IsDeleted()) return;
  if (auto found = event_list_.find(event); found != event_list_.end())
    need_fire_events_.emplace_back(&found->second, std::move(arguments));
}

void EventSystem::Update(double, double) {
  // The queue is taken out first, so events queued by the called functions wait for the next
  // Update and don't change the list being walked.
  for (auto& [event, arguments] : std::exchange(need_fire_events_, {})) event->Fire(arguments);
}

size_t EventSystem::Count(EventId event) const {
  auto found = event_list_.find(event);
  return found == event_list_.end() ? 0 : found->second.Count();
}
