// All events of the game, fired at once or in the next frame.
#pragma once
#include <unordered_map>
#include <vector>

#include "core/object.h"

class EventSystem : public Object {
  SINGLETON(EventSystem)
  void Init() override;

  EventHandle Bind(EventId event, EventFn function);
  void UnBind(EventHandle handle);
  void Fire(EventId event, const Args& arguments);
  void FireNextFrame(EventId event, Args arguments);  // dropped if no function was ever bound to the event

  void Update(double now, double elapsed);
  size_t Count(EventId event) const;  // functions bound to it

 private:
  std::unordered_map<EventId, EventCalls> event_list_;  // never erased: need_fire_events_ points into it
  std::vector<std::pair<EventCalls*, Args>> need_fire_events_;
};

inline Single<EventSystem>& GlobalEventSystem = EventSystem::Instance;
