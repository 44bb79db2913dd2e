// The place of a node on a stage, which layouts create with the word `stage`. The node gets a moon behind it and a dais below, and is
// scaled down on low stages. Role displays and models do so by themselves; for other nodes it is called:
//
//   StagePlace(sprite).Light({-60, -60, 120, 120});
#pragma once
#include "engine/scene/node.h"

class XImage;

class StagePlace {
 public:
  explicit StagePlace(const XNode* node);  // at its position; null: there is no stage
  explicit operator bool() const { return stage_; }

  float Fit(float height) const;  // the scale at which it has room on the stage
  // Adds moon and dais. `thing`: the node's visible box, from its position. A node whose box reaches well below its position floats above
  // the dais. `is_pale`: it needs a dark moon.
  void Light(const Rect& thing, bool is_pale = false) const;
  void Darken() const;  // removes moon and dais, as the node is empty

 private:
  const XNode* const node_;
  XImage* stage_ = nullptr;
  Point at_;  // in the stage
};
