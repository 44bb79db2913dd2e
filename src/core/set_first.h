// Many messages contain only the first entries of a list. The others keep their values:
//
//   RegisterProtocol(kSkills, [this](const List<int>& active) { SetFirst(skills_, active); });
#pragma once
#include "core/list.h"

template <class T, class L>
void SetFirst(List<T>& list, const L& first) {
  int64_t index = 0;
  for (const auto& entry : first) list.Set(++index, T(entry));
}
