#pragma once
#include "core/port.h"

namespace YuanShen {
struct Model {
  int id = 0;  // of its animation; 0: none
  int x = 0, y = 0;
};
inline Port<Model(int item_type, int stage)> GetModelInfo{"YuanShenCC.GetModelInfo"};
inline Port<int(int slot)> GetSlotLv{"YuanShenCC.GetSlotLv"};
inline Port<int()> GetShowStage{"YuanShenCC.GetShowStage"};  // that the spirit has reached
inline Port<std::string(int stage)> GetStageName{"YuanShenCC.GetStageName"};
}  // namespace YuanShen
