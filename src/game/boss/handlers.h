// The kinds of bosses: each has a folder below with its handler, its pages and its part of the local server. BossCtrl makes what
// registers itself, with all other modules of the game:
//
//   static const BossHandler<BossCircleCC> circle;
#pragma once
#include "core/object.h"

struct BossHandlers {
  using Make = Own<Object> (*)(Object& owner);
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
};

template <class T>
struct BossHandler {
  BossHandler() {
    BossHandlers::All().push_back([](Object& owner) -> Own<Object> { return owner.New<T>(); });
  }
};
