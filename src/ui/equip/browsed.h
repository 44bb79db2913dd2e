// Data of another player whom the role looks at. Empty until the server has answered.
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
  template <class At = RoleAt>  // field of the message
  At Ask(int64_t role_id, int server_id) {
    role_id_ = role_id;
    Data() = T();
    return {decltype(At::role_id)(role_id), Short(server_id)};
  }
  // False: the answer is about a player whom the role looked at before.
  bool Answer(int64_t role_id, T has) {
    if (role_id != role_id_) return false;
    Data() = std::move(has);
    return true;
  }
  // Of a message that doesn't tell whom it is about: the last answer belongs to the last question.
  void Answer(T has) { Data() = std::move(has); }

 private:
  T& Data() { return *this; }
  int64_t role_id_ = 0;
};
