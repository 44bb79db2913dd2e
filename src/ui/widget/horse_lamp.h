// The light that runs over the cells of a lottery and stops at what was won.
//
//   lamp = New<HorseLamp>(N("layCells"), cells, ON(OnStopped));
//   lamp->StartRun(5);  // the fifth
#pragma once
#include "core/object.h"
#include "ui/node.h"

class HorseLamp : public Object {
 public:
  enum Way {
    Random,
    InOrder,
    Trail,      // in order, slowly, fast and slowly again, with a trail behind it
    LongTrail,  // the same for twice as long
  };
  // Random steps are as many as there are cells, unless it is said otherwise.
  HorseLamp(const Node& parent, std::vector<Node> cells, std::function<void(int cell)> done, Way way = Random,
            int steps = 0);
  void Delete() override;

  void StartRun(int target, bool at_once = false);  // from 1
  bool IsRunning() const { return timer_ != 0; }
  void Stop();  // without an end

 private:
  void Step();
  void StepRandomly();
  void Race();
  void Light(int cell);
  void Arrive();

  const std::vector<Node> cells_;
  const std::function<void(int)> done_;
  const Way way_;
  const int pace_;  // of a race, by which its times grow; 0: it is none
  const int steps_;
  std::vector<int> order_;
  std::vector<Node> lights_;  // the first one leads
  int target_ = 0, step_ = 0, timer_ = 0;
  double began_ = 0, pause_ = 0, next_ = 0;  // of a race, whose next step waits for its time
};
