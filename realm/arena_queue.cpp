/*
 * Keeps the parties in the order they came, so the first has waited longest and its time alone
 * decides whether to start with fewer parties than camps.
 */
#include "realm/arena_queue.h"

#include <algorithm>

static bool Holds(const ArenaQueue::Party& party, int64_t role) {
  return std::ranges::find(party, role) != party.end();
}

ArenaQueue::Party ArenaQueue::GetAll() const {
  Party all;
  for (const Waiting& one : waiting_) all.insert(all.end(), one.party.begin(), one.party.end());
  return all;
}

ArenaQueue::Party ArenaQueue::Forget(int64_t role) {
  const auto found =
      std::ranges::find_if(waiting_, [=](const Waiting& one) { return Holds(one.party, role); });
  if (found == waiting_.end()) return {};
  // Moved out first, as erase destroys the entry.
  Party party = std::move(found->party);
  waiting_.erase(found);
  return party;
}

void ArenaQueue::Update(double elapsed) {
  for (Waiting& one : waiting_) one.seconds += elapsed;
}

std::vector<ArenaQueue::Party> ArenaQueue::TakeParties(size_t camps, double max_wait) {
  std::vector<Party> called;
  // With two camps and a max_wait of 30, a lone party at 12 seconds stays; at 30 it is called
  // alone.
  if (waiting_.size() < camps && (waiting_.empty() || waiting_.front().seconds < max_wait)) return called;
  for (; !waiting_.empty() && called.size() < camps; waiting_.pop_front())
    called.push_back(std::move(waiting_.front().party));
  return called;
}
