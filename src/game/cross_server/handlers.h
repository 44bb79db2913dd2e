// What goes on across servers: each activity has a folder below with its handler, its windows and its part of the local server.
// CrossServerCtrl makes what registers itself:
//
//   static const CrossServerHandler<CrossServerBossLHCC> samsara;
#pragma once
#include "core/object.h"

struct CrossServerHandlers {
  using Make = Own<Object> (*)(Object& owner);
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
};

template <class T>
struct CrossServerHandler {
  CrossServerHandler() {
    CrossServerHandlers::All().push_back([](Object& owner) -> Own<Object> { return owner.New<T>(); });
  }
};
