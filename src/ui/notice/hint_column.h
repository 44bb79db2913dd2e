// Notices above one another: each new one pushes the older ones up. They never overlap, not even while they
// move or when several come at once.
#pragma once
#include "ui/node.h"

class HintColumn {
 public:
  explicit HintColumn(size_t most = 5) : most_(most) {}

  // When the column is full its oldest notice leaves it, to be shown anew or removed. None: there is room.
  Node TakeOldest();
  void Take(const Node& notice);  // to be shown anew
  // The notice rises from the point, which is that of its anchor, by `rise`, and takes `height` there.
  void Add(Node notice, Point from, float rise, float height);
  float GetHeight() const;  // of those that show

 private:
  struct Entry {
    Node notice;
    float rest, height;  // where it comes to stand
    Ref<XAction> move;
  };
  size_t most_;
  std::vector<Entry> entries_;  // the oldest first
};
