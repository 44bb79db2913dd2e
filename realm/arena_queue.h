// Parties of roles that wait for a match of an arena. Each party fights in one camp.
#pragma once
#include <cstddef>
#include <cstdint>
#include <list>
#include <vector>

class ArenaQueue {
 public:
  using Party = std::vector<int64_t>;
  void Add(const Party& party) { waiting_.push_back({party}); }
  Party GetAll() const;
  Party Forget(int64_t role);  // removes and returns its whole party
  void Update(double elapsed);
  // The parties for a match: one for each camp, or fewer once the first has waited for `max_wait` seconds. Empty: not yet.
  std::vector<Party> TakeParties(size_t camps, double max_wait);

 private:
  struct Waiting {
    Party party;
    double seconds = 0;
  };
  std::list<Waiting> waiting_;
};
