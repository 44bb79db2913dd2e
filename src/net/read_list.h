// A list of numbers in a message: a byte says how many there are. ReadList<UShort>(in), WriteList<UShort>(levels)
#pragma once
#include "core/list.h"
#include "net/msg_io.h"

template <class T>
List<int> ReadList(MsgReader& in) {
  List<int> list;
  for (int count = in.UChar(); count > 0; --count) list.Push(in.Read<T>());
  return list;
}

template <class T>
Body WriteList(const auto& numbers) {
  Body list;
  int count = 0;
  for (const auto& number : numbers) list.Add(T(int(number))), ++count;
  return Body(UChar(count), list);
}
