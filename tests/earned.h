// What a role has to earn at the local server, and once only. Each folder says it in its test.cpp, a line for each request: how the role
// comes to be allowed, the command, its fields. One test, Earned, sends them all:
//
//   static const Earned gift{Pays(98), VipCmd::kTake, 1, VipGiftType::Daily};
//   static const Earned mount{Owns(Item(482, 1)), MountCmd::kBuy, 6};
//   static const Earned ride{After(mount), MountCmd::kRide, 6};
//
// A role with empty pockets asks, and gains nothing; then it does what the row says and asks twice at once, and the second request brings
// nothing more. Whoever may have a thing again for its price owns the price of one. `nullptr`: everybody may have it.
#pragma once
#include "tests/event_pages.h"
#include "tests/second_client.h"

struct Earned {
  using Call = std::function<void(SecondClient& role)>;
  // Also of a call that takes the player; it knows its line, by which a failure names the row.
  struct Earning {
    Earning(std::nullptr_t, const char* file = __builtin_FILE(), int line = __builtin_LINE())
        : file(file), line(line) {}
    template <class F>
    Earning(F earn, const char* file = __builtin_FILE(), int line = __builtin_LINE())
        : Earning(nullptr, file, line) {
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
  Earned(Earning earning, const FromClient<F...>& cmd, A... fields)
      : earning(std::move(earning)), ask([=](SecondClient& role) { role.Send(cmd, fields...); }) {
    All().push_back(this);
  }
  Earned(const Earned&) = delete;
  static std::vector<const Earned*>& All();

  const Earning earning;
  const Call ask;
};

inline auto After(const Earned& other) {  // whoever has that
  return [&other](SecondClient& role) {
    if (other.earning.call) other.earning.call(role);
    other.ask(role);
  };
}
Earned::Call Owns(Value price);
void IsRich(Player& player);
