// The kinds of bosses: each has a folder below with its handler, its pages and its part of the local server. BossCtrl makes what
// registers itself, with all other modules of the game:
//
//   static const BossHandler circle{&New<BossCircleCC>};
#pragma once
#include "core/object.h"

struct BossHandler {
  using Make = std::function<Own<Object>()>;
  explicit BossHandler(Make make) { All().push_back(std::move(make)); }
  static std::vector<Make>& All() {
    static std::vector<Make> all;
    return all;
  }
};
