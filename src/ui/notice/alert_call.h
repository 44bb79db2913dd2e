// The callback of a dialog's button: any function. It may take whether the box was ticked, and the dialog's
// data. The dialog stays open if it returns false.
#pragma once
#include "core/value.h"

class AlertCall {
 public:
  AlertCall() = default;
  template <class F>
  requires(!std::is_same_v<std::remove_cvref_t<F>, AlertCall>) AlertCall(F f) {
    call = [f = std::move(f)](bool ticked, const Value& data) mutable {
      auto run = [&]() -> decltype(auto) {
        if constexpr (std::is_invocable_v<F&, bool, const Value&>)
          return f(ticked, data);
        else if constexpr (std::is_invocable_v<F&, bool>)
          return f(ticked);
        else
          return f();
      };
      if constexpr (std::is_void_v<decltype(run())>)
        return run(), true;
      else
        return bool(run());
    };
  }
  std::function<bool(bool ticked, const Value& data)> call;
};
