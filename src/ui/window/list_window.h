// A window that is as high as the rows of its list (phList, phCell). A frame around the list shrinks with it, and nodes above and below it
// move closer. While btnDo is hidden, its room is saved, too.
#pragma once
#include "ui/base_view.h"

class ListWindow : public PopupView {
 protected:
  void FitRows(size_t rows, float gap = 0, const char* where = "phList",  // `gap`: between rows
               const char* cell = "phCell");
  // The same for phGrid. Returns how many cells fill it.
  static constexpr float kGridLine = 90;
  int FitCells(size_t cells, int columns);
  void FitList(const char* where, float height);
};
