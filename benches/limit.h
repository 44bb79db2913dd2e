// The most that a benchmark may cost. `./bench` prints the limits that are missed, and fails. On a slower machine the limits of time are
// higher, in proportion to a fixed piece of work: those of the columns CPU and Time, and of columns in ms, us or ns.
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
