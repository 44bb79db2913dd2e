// A window that is as high as the rows of its list, phList with phCell under phHead. What the layout has stays around its middle;
// under the list it may have btnDo, and labNone in its place.
#pragma once
#include <map>

#include "ui/base_view.h"

class ListWindow : public PopupView {
 protected:
  void FitRows(size_t rows, float gap = 0, const char* cell = "phCell");  // `gap`: between rows

 private:
  void Lift(const std::string& node, float by);  // from where the layout has it
  std::map<std::string, float> heights_;         // there
};
