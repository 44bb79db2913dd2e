// Named states with functions for entering, for each frame and for leaving. The arguments of ChangeState go
// to the enter function: StateMachine<> has none.
#pragma once
#include <functional>
#include <unordered_map>

#include "core/name.h"

template <class... A>
class StateMachine {
 public:
  void SetStateFunc(Name name, std::function<void(A...)> enter, std::function<void(double elapsed)> update,
                    std::function<void()> quit) {
    state_list_[name] = {name, std::move(enter), std::move(update), std::move(quit)};
  }

  // A call during a change waits for the next update, and its arguments are dropped. While the old state
  // quits, the new one is the current one already.
  void ChangeState(Name name, A... arguments) {
    if (is_changeing_) {
      next_state_name_ = name;
      return;
    }
    struct Changing {
      bool& flag;
      explicit Changing(bool& f) : flag(f) { flag = true; }
      ~Changing() { flag = false; }
    } changing(is_changeing_);
    next_state_name_ = {};
    auto found = state_list_.find(name);
    State* old = std::exchange(state_now_, found == state_list_.end() ? nullptr : &found->second);
    if (old) old->quit();
    if (state_now_) state_now_->enter(std::move(arguments)...);
  }

  void UpdateState(double elapsed) {
    if (next_state_name_) ChangeState(next_state_name_, A{}...);
    if (state_now_) state_now_->update(elapsed);
  }

  bool IsInState(Name name) const { return state_now_ && state_now_->name == name; }
  Name GetStateName() const { return state_now_ ? state_now_->name : Name(); }

 private:
  struct State {
    Name name;
    std::function<void(A...)> enter;
    std::function<void(double)> update;
    std::function<void()> quit;
  };
  std::unordered_map<Name, State> state_list_;
  State* state_now_ = nullptr;
  Name next_state_name_;
  bool is_changeing_ = false;
};
