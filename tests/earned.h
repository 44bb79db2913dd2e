// Requests that the local server grants only once they are earned, and only once. Each test.cpp declares its own, a line each: how the role
// earns it, the command, its fields. One test, Earned, sends them all:
//
//   static const Earned gift{Pays(98), VipCmd::kTake, 1, VipGiftType::Daily};
//   static const Earned mount{Owns(Item(482, 1)), MountCmd::kBuy, 6};
//   static const Earned ride{After(mount), MountCmd::kRide, 6};
//
// A role with empty pockets sends the request, and gains nothing. Then it earns it and sends it twice, and the second one brings nothing
// more. If a thing can be had again for its price, the role owns the price of one. `nullptr`: it needn't be earned.
#pragma once
#include "tests/event_pages.h"
#include "tests/second_client.h"

struct Earned {
  using Call = std::function<void(SecondClient& role)>;
  // How the role earns it, with the line that a failure names. The call may also take the player.
  struct Condition {
    Condition(std::nullptr_t, const char* file = __builtin_FILE(), int line = __builtin_LINE())
        : file(file), line(line) {}
    template <class F>
    Condition(F earn, const char* file = __builtin_FILE(), int line = __builtin_LINE())
        : Condition(nullptr, file, line) {
      if constexpr (std::is_invocable_v<F, SecondClient&>)
        call = std::move(earn);
      else
        call = [earn = std::move(earn)](SecondClient& role) { earn(role.player); };
    }
    Call call;
    const char* file;
    int line;
  };

  template <class... F, class... A>
  Earned(Condition condition, const FromClient<F...>& cmd, A... fields)
      : condition(std::move(condition)), ask([=](SecondClient& role) { role.Send(cmd, fields...); }) {
    All().push_back(this);
  }
  Earned(const Earned&) = delete;
  static std::vector<const Earned*>& All();

  const Condition condition;
  const Call ask;
};

inline auto After(const Earned& other) {  // the role has that already
  return [&other](SecondClient& role) {
    if (other.condition.call) other.condition.call(role);
    other.ask(role);
  };
}
Earned::Call Owns(Value price);
void IsRich(Player& player);
