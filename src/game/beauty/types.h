// The beauties of a role at the local server, without their equipment. One of them may accompany the battle pet.
#pragma once
#include "core/list.h"
#include "core/require.h"

struct BeautyState {
  List<int> levels;  // 0: not won yet
  int used = 0;      // 0: none

  static Value GetCfg(int id) {  // nil: no such beauty
    const std::string path = "scripts/config/server/config/SubSystem/BattlePet/Beauty" + std::to_string(id);
    return HasModule(path) ? Require(path)[1] : Value();
  }
};
