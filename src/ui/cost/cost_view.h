// A price as a row of cells, each with the role's count: "3/10" in green or red. Where the layout says `cost 1 phCost`, a single part has
// its name and count beside its cell.
#pragma once
#include "ui/cost/cost.h"
#include "ui/item/base_cell.h"

class CostView : public Object {
 public:
  CostView(Panel* page, const NodeName& place);
  void SetData(const Cost& price);

 private:
  void MoveWords(float by);
  static void SetText(const Node& words, const Cost::Part& part);
  Panel* page_;
  Placeholder place_;
  float moved_ = 0;  // the words
  std::vector<Own<BaseCell>> cells_;
};
