/*
 * Sends each registered request to a server of its own and compares what the role has and hears
 * before and after. Play asks once unearned, calls the condition, and asks twice more; of these,
 * just the first ask after the condition may change something. A request with the condition
 * nullptr skips the unearned ask.
 */
#include "tests/earned.h"

#include "net/messages/system_9.h"
#include "realm/bag.h"

using enum OBJ_ATTR::Key;

std::vector<const Earned*>& Earned::All() {
  // Requests are static objects of several test files, whose constructors run in no fixed order,
  // so the list is made when the first of them asks for it.
  static std::vector<const Earned*> all;
  return all;
}

Earned::Call Owns(Value price) {
  return [price = std::move(price)](SecondClient& role) { Give(role.player, price); };
}

void IsRich(Player& player) {  // for every currency that a shop may take
  for (int kind : {ACTOR_DIAMOND, ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_COIN_L, ACTOR_BIND_COIN_L})
    player.SetAttr(kind, 1e6);
}

namespace {

using Amounts = std::map<std::string, double>;

Amounts Measure(Player& player) {
  Amounts all;
  for (const ItemPtr& item : player.Get<Bag>().items)
    all["item " + std::to_string(item->item_id)] += item->num;
  for (const auto& [key, value] : player.attrs) all["attribute " + std::to_string(key)] = value;
  return all;
}

// What the request changes: items, attributes, and messages with another state than before.
Amounts Ask(SecondClient& role, const Earned& request) {
  const Amounts before = Measure(role.player);
  const auto told = role.got;
  request.ask(role);
  Amounts changes = Measure(role.player);
  // An item that is gone has no entry yet and starts from 0: a loss of 3 shows as -3.
  for (const auto& [key, value] : before) changes[key] -= value;
  std::erase_if(changes, [](const auto& change) { return !change.second; });
  for (size_t i = told.size(); i < role.got.size(); ++i) {
    const auto& [type, body] = role.got[i];
    // A type without an earlier message has no state to compare with and is left out, so Enter has
    // to come before the first ask.
    const bool is_known = std::ranges::find(told, type, &std::pair<int, std::string>::first) != told.end();
    if (type == SCSystemMsg().msg_type || !is_known || std::ranges::find(told, role.got[i]) != told.end())
      continue;
    changes["message " + std::to_string(type % 256) + " " + std::to_string(type >> 8)] = 1;
  }
  return changes;
}

void Play(const Earned& request) {
  SecondClient role(std::make_shared<Server>(), "故人");
  EmptyPockets(role.player);
  role.player.Enter();  // sends all of its state
  if (request.condition.call) {
    EXPECT_EQ(Ask(role, request), Amounts()) << "it may not have that yet";
    request.condition.call(role);
  }
  EXPECT_NE(Ask(role, request), Amounts()) << "it has earned that";
  EXPECT_EQ(Ask(role, request), Amounts()) << "it has that already";
}

TEST(Earned, IsGrantedOnceAndOnlyIfEarned) {
  if (Earned::All().empty()) return;
  Game g{{"BagCtrl"}};
  for (const Earned* request : Earned::All()) {
    const testing::ScopedTrace row(request->condition.file, request->condition.line, "");
    Play(*request);
  }
}

}  // namespace
