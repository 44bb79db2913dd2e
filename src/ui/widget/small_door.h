// Two leaves over what isn't open yet. Once it is, they slide apart.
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
  virtual void Close(const Node& parent);  // and shows it
  virtual void Open();                     // nothing when it isn't closed
  void Hide();                             // at once
  bool IsShown() const { return view_ && view_.IsVisible(); }
  const Node& GetView() const { return view_; }

 private:
  const Point middle_;
  const Size size_;
  const int z_;
  Node view_, left_, right_;
};

// One over a whole page, with the button that asks for its opening: whoever owns it opens it once the server has agreed.
class DoorModal : public SmallDoor {
 public:
  explicit DoorModal(Fn<void()> activate) : SmallDoor({577, 372}, {1030, 618}, 1000), activate_(activate) {}
  void Close(const Node& parent) override;
  void Open() override;
  const Node& GetActBtnNode() const { return button_; }

 private:
  const Fn<void()> activate_;
  Node button_;
};
