// What another player has, whom the role looks at: a list that is empty until the server has answered.
//
//   Browsed<List<ItemPtr>> others;
//   SendProto(WingCmd::kBrowse, others.Ask(role_id, server_id));  // FromClient<RoleAt>
//   if (others.Answer(role_id, pieces)) seen->OnChange();         // the answer
#pragma once
#include <utility>

#include "net/common_reader.h"

template <class T>
class Browsed : public T {
 public:
  template <class At = RoleAt>  // as the message writes it
  At Ask(int64_t role_id, int server_id) {
    role_id_ = role_id;
    Has() = T();
    return {decltype(At::role_id)(role_id), Short(server_id)};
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
