// A window that is as high as the rows of its list, phList with phCell. What the layout has stays around its middle: a well that
// holds the list shrinks with it, and what stands above and below comes closer. When btnDo, under the list, doesn't show, its
// room goes too.
#pragma once
#include "ui/base_view.h"

class ListWindow : public PopupView {
 protected:
  void FitRows(size_t rows, float gap = 0, const char* where = "phList",  // `gap`: between rows
               const char* cell = "phCell");
  // The same for phGrid, of cells side by side. Answers how many fill it.
  static constexpr float kGridLine = 90;
  int FitCells(size_t cells, int columns);
  void FitList(const char* where, float height);
};
