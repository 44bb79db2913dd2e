// Protocol handlers that a controller makes without naming them: each folder below its own registers what it has.
//
//   using CrossServerHandlers = HandlersOf<struct CrossServerGroup>;                             // once
//   template <class T> using CrossServerHandler = HandlerOf<struct CrossServerGroup, T>;
//   static const CrossServerHandler<CrossServerBossLHCC> samsara;                                // in each folder
//   handlers = CrossServerHandlers::MakeAll(*this);                                              // in the controller's Init
#pragma once
#include "core/object.h"

template <class Group>
struct HandlersOf {
  using Make = Own<Object> (*)(Object& owner);
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
  static std::vector<Own<Object>> MakeAll(Object& owner) {
    std::vector<Own<Object>> made;
    for (Make make : All()) made.push_back(make(owner));
    return made;
  }
};

template <class Group, class T>
struct HandlerOf {
  HandlerOf() {
    HandlersOf<Group>::All().push_back([](Object& owner) -> Own<Object> { return owner.New<T>(); });
  }
};
