// Items in rows with a button each, for windows that resolve, exchange or wear pieces. The layout has phList with phCell, in which are
// phItem labName richDesc btnDo, and imgRecommend for the best piece; labNone shows if there are no rows.
#pragma once
#include <functional>

#include "net/common_reader.h"
#include "ui/base_view.h"
#include "ui/list/list_view.h"

struct PieceRow {
  ItemPtr item;
  std::string desc;
  std::function<void()> act;  // none: no button
  bool can_act = true;        // its button is enabled
  bool is_better = false;     // than the worn piece
  bool is_recommended = false;
  bool reminds = false;  // a red dot on its button
  bool shines = false;   // its button shines
  bool repeats = false;  // its button can be held, see Node::ClickWhileHeld
};

class PieceRows : public Feature {
 public:
  explicit PieceRows(Panel* page) : page_(page) {}
  void Init() override;
  void SetRows(std::vector<PieceRow> rows);
  // Rows whose item has left the bag slide out. Returns how many seconds that takes; 0: there are none.
  double DismissGone() const;

  // btnDo closes the window and opens `view`. It is hidden if `view` has no class.
  static void ShowWayTo(BaseView* window, const std::string& view);

 private:
  Panel* page_;
  Own<ListView> list_;
};
