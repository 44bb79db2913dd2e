// Who waits for a match of an arena: parties of roles, each of which fights in one camp.
#pragma once
#include <cstddef>
#include <cstdint>
#include <list>
#include <vector>

class ArenaQueue {
 public:
  using Party = std::vector<int64_t>;
  void Add(const Party& party) { waiting_.push_back({party}); }
  bool Has(int64_t role) const;
  Party GetAll() const;
  Party Forget(int64_t role);  // and its whole party: answers who that was
  void Wait(double elapsed);
  // For a match of so many camps: as many parties, or fewer once the first has waited so many seconds. None: not yet.
  std::vector<Party> Call(size_t camps, double patience);

 private:
  struct Waiting {
    Party party;
    double seconds = 0;
  };
  std::list<Waiting> waiting_;
};
