// A die, on an image of the layout: when thrown, it flies up and lands with the face that the server has
// sent.
//
//   dice = New<Dice>(N("imgDice"));
//   dice->Throw(face, ON(OnThrown));
#pragma once
#include "core/object.h"
#include "ui/node.h"

class Dice : public Object {
 public:
  explicit Dice(Node image) : image_(std::move(image)), place_(image_.GetPosition()) {}
  void Lie(int face);  // at its original place, without animation
  void Throw(int face, std::function<void()> done = nullptr);

 private:
  void Show(int face);

  const Node image_;
  const Point place_;
  int timer_ = 0;
};
