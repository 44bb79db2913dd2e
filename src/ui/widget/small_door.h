// A double door over content that isn't open yet. Its leaves slide apart when that opens.
//
//   door.Close(N("layRing"));  // at any time
//   door.Open();
#pragma once
#include "core/object.h"
#include "ui/node.h"

class SmallDoor : public Object {
 public:
  explicit SmallDoor(Point middle = {577, 372}, Size size = {1030, 618}, int z = 100)
      : middle_(middle), size_(size), z_(z) {}
  void Delete() override;
  void Close(const Node& parent);  // shows the closed door
  void Open();                     // nothing if it isn't shown
  void Hide();                     // at once
  bool IsShown() const { return view_ && view_.IsVisible(); }

 private:
  const Point middle_;
  const Size size_;
  const int z_;
  Node view_, left_, right_;
};
