// The light that runs over the cells of a lottery and stops at the prize.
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
  // `steps` of Random; 0: as many as cells.
  HorseLamp(const Node& parent, std::vector<Node> cells, std::function<void(int cell)> done, Way way = Random,
            int steps = 0);
  void Delete() override;

  void StartRun(int target, bool at_once = false);  // from 1
  bool IsRunning() const { return timer_ != 0; }
  void Stop();  // without calling `done`

 private:
  void Step();
  void StepRandomly();
  void Race();
  void Light(int cell);
  void Arrive();

  const std::vector<Node> cells_;
  const std::function<void(int)> done_;
  const Way way_;
  const int pace_;  // 1 for Trail, 2 for LongTrail, which takes twice as long; 0 for others
  const int steps_;
  std::vector<int> order_;
  std::vector<Node> lights_;  // the first one leads
  int target_ = 0, step_ = 0, timer_ = 0;
  double began_ = 0, pause_ = 0, next_ = 0;  // of Race: start, seconds between steps, next step
};
