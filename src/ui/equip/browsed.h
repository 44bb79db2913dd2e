// What another player has, whom the role looks at: a list that is empty until the server has answered.
//
//   Browsed<List<ItemPtr>> others;
//   others.Ask(role_id), SendProto(8, UInt(role_id), Short(server_id));
//   if (others.Answer(role_id, ReadAll(in))) seen->OnChange();             // the answer
#pragma once
#include <cstdint>
#include <utility>

template <class T>
class Browsed : public T {
 public:
  void Ask(int64_t role_id) {
    role_id_ = role_id;
    Has() = T();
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
