// A list of numbers in a message: a byte says how many there are. ReadList<UShort>(in)
#pragma once
#include "core/list.h"
#include "net/msg_io.h"

template <class T>
List<int> ReadList(MsgReader& in) {
  List<int> list;
  for (int count = in.UChar(); count > 0; --count) list.Push(in.Read<T>());
  return list;
}
