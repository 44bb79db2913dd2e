// A window that is as high as the rows of its list, phList with phCell under phHead. What the layout has stays around its middle.
#pragma once
#include "ui/base_view.h"

class ListWindow : public BaseView {
 protected:
  // `gap`: between rows; `below`: the height of what stands under the list and doesn't show.
  void FitRows(size_t rows, float gap = 0, float below = 0);

 private:
  float close_y_ = 0;  // of its button, in the layout
};
