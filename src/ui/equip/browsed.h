// What another player has, whom the role looks at: a list that is empty until the server has answered.
//
//   Browsed<List<ItemPtr>> others;
//   SendProto(8, others.Ask(role_id, server_id));                          // asks the server
//   if (others.Answer(role_id, ReadAll(in))) seen->OnChange();             // the answer
#pragma once
#include <utility>

#include "net/msg_io.h"

template <class T>
class Browsed : public T {
 public:
  template <class Id = UInt>  // as the message writes it
  Body Ask(int64_t role_id, int server_id) {
    role_id_ = role_id;
    Has() = T();
    return Body(Id(role_id), Short(server_id));
  }
  // False: it was asked for before the player looked at somebody else.
  bool Answer(int64_t role_id, T has) {
    if (role_id != role_id_) return false;
    Has() = std::move(has);
    return true;
  }

 private:
  T& Has() { return *this; }
  int64_t role_id_ = 0;
};
