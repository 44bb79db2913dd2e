// The most that a benchmark may cost. `./bench` says which limits are missed, and fails then. A slower machine has more time: the
// limits of time, whose columns are CPU, Time or name ms, us or ns, grow with what a fixed piece of work takes there.
//
//   static const Limit frames("UnchangedWindow", "CPU", 200);    // in the unit that the table shows
//   static const Limit growth("HourInTheGame", "MB more", 0.5);  // one of its counters
#pragma once
#include <string>
#include <vector>

struct Limit {
  Limit(std::string benchmark, std::string column, double most)
      : benchmark(std::move(benchmark)), column(std::move(column)), most(most) {
    All().push_back(*this);
  }
  static std::vector<Limit>& All() {
    static std::vector<Limit> all;
    return all;
  }
  std::string benchmark, column;
  double most;
};
