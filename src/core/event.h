// Events: something happened, whoever wants to know has bound a function to it.
#pragma once
#include <memory>
#include <vector>

#include "core/fn.h"

// Distinct by its text, such as "ArtifactCC.EventUpgrade". Declared in the api.h or header of whoever fires it.
struct EventId {
  EventId() = default;
  EventId(const char* text) : name(text) {}
  Name name;
  bool operator==(const EventId&) const = default;
  explicit operator bool() const { return bool(name); }
};

template <>
struct std::hash<EventId> {
  size_t operator()(EventId id) const { return std::hash<Name>()(id.name); }
};

using EventFn = Fn<void(const Args&)>;

struct EventHandle {
  EventId event_id;
  int number = 0;
  explicit operator bool() const { return number != 0; }
};

// The functions bound to one event. They may bind, unbind and fire while it fires: one unbound before its turn isn't
// called, one bound meanwhile is called from the next firing on.
class Event {
 public:
  explicit Event(EventId id) : id_(id) {}
  Event(const Event&) = delete;
  ~Event();  // also ends a firing under way
  EventHandle Bind(EventFn function);
  void UnBind(EventHandle handle);
  void Fire(const Args& arguments);
  size_t Count() const;

 private:
  struct Bound {
    int number;
    EventFn function;
  };
  void DropEnded();
  EventId id_;
  std::vector<std::shared_ptr<Bound>> event_func_list;
};
