// Notices above one another: each new one pushes the older ones up. They never overlap, not even while they
// move or when several come at once.
#pragma once
#include "ui/node.h"

class HintColumn {
 public:
  explicit HintColumn(size_t most = 5) : most_(most) {}

  // Removes the oldest notice from a full column, and returns it to be reused or deleted. None: there is
  // room.
  Node TakeOldest();
  // Moves the notice up by `rise`, from a point for its anchor. It takes `height` in the column.
  void Add(Node notice, Point from, float rise, float height);
  float GetHeight() const;  // of all visible notices

 private:
  struct Entry {
    Node notice;
    float rest, height;  // y at the end of its rise
    Ref<XAction> move;
  };
  size_t most_;
  std::vector<Entry> entries_;  // the oldest first
};
