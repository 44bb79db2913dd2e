// Where something stands on a stage, which layouts make by the word `stage`. It gets a moon behind it and a dais below, and is shown
// smaller where the stage is low. Role displays and models do so by themselves; whatever else stands there asks for it:
//
//   StagePlace(sprite).Light({-60, -60, 120, 120});
#pragma once
#include "engine/scene/node.h"

class XImage;

class StagePlace {
 public:
  explicit StagePlace(const XNode* node);  // at its position; none: there is no stage
  explicit operator bool() const { return stage_; }

  float Fit(float height) const;        // the scale at which it has room on the stage
  void Light(const Rect& thing) const;  // how far it reaches from the place; below it hang things that float
  void Darken() const;                  // who stood there has gone

 private:
  const XNode* const node_;
  XImage* stage_ = nullptr;
  Point at_;  // in the stage
};
