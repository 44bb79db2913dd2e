// Shows the memory of textures in a corner of the screen.
#pragma once
#include "feature.h"

class MemoryInfo : public Feature {
 public:
  void Init() override;
  void Delete() override;

 private:
  void Refresh();
  Node layout_, text_;
};
