// Events call the functions that are bound to them. Each declares its values, as a port does, in the api.h of the feature that fires it:
//
//   inline const Event<void(int slot, int level)> EventUpgrade{"ArtifactCC.EventUpgrade"};
//   Fire(Artifact::EventUpgrade, 3, level);
//   Bind(Artifact::EventUpgrade, [this](int slot) { FlushSlot(slot); });  // may ask for fewer values
#pragma once
#include <memory>
#include <vector>

#include "core/fn.h"

// An event of any signature, identified by its text.
struct EventId {
  EventId() = default;
  EventId(const char* text) : name(text) {}
  Name name;
  bool operator==(const EventId&) const = default;
  explicit operator bool() const { return bool(name); }
};

template <class Signature = void()>
struct Event : EventId {
  using EventId::EventId;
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

// The functions that are bound to one event. They may bind, unbind and fire while it fires: a function that is unbound before its turn
// isn't called, a new one is called from the next Fire on.
class EventCalls {
 public:
  explicit EventCalls(EventId id) : id_(id) {}
  EventCalls(const EventCalls&) = delete;
  ~EventCalls();  // also stops a Fire that is running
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
  std::vector<std::shared_ptr<Bound>> event_func_list_;
};
