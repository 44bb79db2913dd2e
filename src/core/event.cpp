#include "core/event.h"

Event::~Event() {
  for (auto& bound : event_func_list_) bound->function = nullptr;
}

EventHandle Event::Bind(EventFn function) {
  static int last = 0;
  event_func_list_.push_back(std::make_shared<Bound>(++last, std::move(function)));
  return {id_, last};
}

void Event::UnBind(EventHandle handle) {
  std::erase_if(event_func_list_, [&](auto& bound) {
    if (bound->number != handle.number) return false;
    bound->function = nullptr;  // a firing under way passes it over
    return true;
  });
}

void Event::Fire(const Args& arguments) {
  std::erase_if(event_func_list_, [](auto& bound) { return !bound->function; });  // owners that are gone
  auto list = event_func_list_;
  for (auto& bound : list) bound->function(arguments);
}

size_t Event::Count() const {
  return std::count_if(event_func_list_.begin(), event_func_list_.end(),
                       [](auto& bound) { return bool(bound->function); });
}
