// Filters grains for melting: btnFilter1 to btnFilter3 of any page choose the layer, the most stars of an attribute and the highest grade.
#pragma once
#include "feature.h"

class GrainFilter : public Feature {
 public:
  using Choices = std::array<int, 3>;  // rows of ShenWenConfig.resolve; 0: as by default
  GrainFilter(Panel* page, Choices choices, std::function<void(int box, int choice)> on_choose);
  void Init() override;
  bool Matches(const ItemPtr& grain) const;

 private:
  int GetChoice(int box) const;
  int GetValue(int box) const;
  void Show(int box);
  void Open(int box);

  Panel* page_;
  Choices choices_;
  std::function<void(int box, int choice)> on_choose_;
  Own<ComboBox> combo_;
};
