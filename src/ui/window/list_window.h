// A window that is as high as the rows of its list (phList, phCell). A frame around the list shrinks with it, and nodes above and below it
// move closer. While btnDo is hidden, its room is saved, too.
#pragma once
#include "ui/base_view.h"

class ListWindow : public PopupView {
 protected:
  static constexpr float kGridLine = 90;  // height of a line of cells

  void FitRows(size_t rows, float gap = 0, const char* where = "phList",  // `gap`: between rows
               const char* cell = "phCell");
  int FitCells(size_t cells, int columns);  // the same for phGrid; returns how many cells fill it
  void FitList(const char* where, float height);
};
