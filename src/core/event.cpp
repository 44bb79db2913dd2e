/*
 * Keeps the functions bound to one event and calls them in the order of binding. The records are
 * shared, so Fire can walk a copy of the list while functions change the original, and emptying a
 * record also reaches a walk that has begun.
 */
#include "core/event.h"

EventCalls::~EventCalls() {
  for (auto& bound : event_func_list_) bound->function = nullptr;
}

// Removes functions whose owner is deleted.
void EventCalls::DropEnded() {
  std::erase_if(event_func_list_, [](auto& bound) { return !bound->function; });
}

EventHandle EventCalls::Bind(EventFn function) {
  // Shared by all events, so a number is never the same for two of them.
  static int last = 0;
  if (event_func_list_.size() == event_func_list_.capacity()) DropEnded();  // the event may never fire
  event_func_list_.push_back(std::shared_ptr<Bound>(new Bound{++last, std::move(function)}));
  return {id_, last};
}

void EventCalls::UnBind(EventHandle handle) {
  std::erase_if(event_func_list_, [&](auto& bound) {
    if (bound->number != handle.number) return false;
    bound->function = nullptr;  // a running Fire skips it
    return true;
  });
}

void EventCalls::Fire(const Args& arguments) {
  DropEnded();
  auto list = event_func_list_;
  // Uses only the local copy, so the loop can finish even if a function destroys this object;
  // emptied functions do nothing.
  for (auto& bound : list) bound->function(arguments);
}

size_t EventCalls::Count() const {
  return std::count_if(event_func_list_.begin(), event_func_list_.end(),
                       [](auto& bound) { return bool(bound->function); });
}
