// The events of the whole game: fired at once, or in the bus's next pass.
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
  void FireNextFrame(EventId event, Args arguments);  // dropped when nobody has ever bound the event

  void Update(double now, double elapsed);
  size_t Count(EventId event) const;  // functions bound to it

 private:
  std::unordered_map<EventId, EventCalls> event_list_;  // events stay, only their bindings go
  std::vector<std::pair<EventCalls*, Args>> need_fire_events_;
};

inline Single<EventSystem>& GlobalEventSystem = EventSystem::Instance;
