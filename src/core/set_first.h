// Many messages tell only the first entries of a list. Those behind stay as they were:
//
//   RegisterProtocol(kSkills, [this](const List<int>& active) { SetFirst(skills_, active); });
#pragma once
#include "core/list.h"

template <class T, class L>
void SetFirst(List<T>& list, const L& first) {
  int64_t index = 0;
  for (const auto& entry : first) list.Set(++index, T(entry));
}
