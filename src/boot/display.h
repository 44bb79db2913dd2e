// The window, and how much of the client's world its frame shows.
#pragma once
#include "engine/app/app.h"

struct Design {
  float width, height;
  ResolutionPolicy policy = ResolutionPolicy::FixedHeight;
  bool operator==(const Design&) const = default;
};
Design DesignFor(Size frame);  // frames that are less wide show more height
void SetUpDisplay();
void FitDisplay();  // to the frame's current size
