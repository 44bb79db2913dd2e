#include "realm/world.h"

namespace {
template <class... A>
using Calls = std::vector<std::function<void(Player&, A...)>>;
struct Registry {
  Calls<Kill&> killed;
  Calls<> entered;
  Calls<const std::string&> died;
};
Registry& All() {
  static Registry registry;
  return registry;
}
}  // namespace

WorldNews& WorldNews::Killed(std::function<void(Player&, Kill&)> call) {
  All().killed.push_back(std::move(call));
  return *this;
}
WorldNews& WorldNews::Entered(std::function<void(Player&)> call) {
  All().entered.push_back(std::move(call));
  return *this;
}
WorldNews& WorldNews::Died(std::function<void(Player&, const std::string&)> call) {
  All().died.push_back(std::move(call));
  return *this;
}

void WorldNews::TellKilled(Player& player, Kill& kill) {
  for (auto& call : All().killed) call(player, kill);
}
void WorldNews::TellEntered(Player& player) {
  for (auto& call : All().entered) call(player);
}
void WorldNews::TellDied(Player& player, const std::string& killer) {
  for (auto& call : All().died) call(player, killer);
}
