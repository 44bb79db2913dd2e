// Items in rows, with a button each. For windows that list pieces to melt, to have, to wear: phList with phCell, in that
// phItem labName richDesc btnDo, and imgRecommend on the best; labNone while there are none.
#pragma once
#include <functional>

#include "net/common_reader.h"
#include "ui/base_view.h"
#include "ui/list/list_view.h"

struct PieceRow {
  ItemPtr item;
  std::string desc;
  std::function<void()> act;  // none: no button
  bool is_better = false;     // than what is worn
  bool is_recommended = false;
  bool reminds = false;  // a red dot on its button
  bool shines = false;   // its button does
};

class PieceRows : public Feature {
 public:
  explicit PieceRows(Panel* page) : page_(page) {}
  void Init() override;
  void SetRows(std::vector<PieceRow> rows);
  // What isn't in the bag any more slides out, for so many seconds; 0: nothing has gone.
  double DismissGone() const;

  // The button below them closes the window and opens another one, or isn't there while nobody has built that.
  static void ShowWayTo(BaseView* window, const std::string& view);

 private:
  Panel* page_;
  Own<ListView> list_;
};
