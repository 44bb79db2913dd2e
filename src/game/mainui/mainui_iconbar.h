// The buttons at the upper edge, in two lines from the right. What has no room there stands behind a last
// button, in a window of its own. While a panel shows who is fought, only one column is left of them.
#pragma once
#include <set>

#include "game/mainui/mainui_icon.h"

class MainUiIconbar : public Object {
 public:
  void Create(Node parent);
  MainuiIcon* GetIcon(const std::string& window) const;  // none: it doesn't show
  MainuiIcon* GetIcon(const std::string& window, int row) const;
  MainuiIcon* Find(const std::string& window) const { return icons_->Find(window); }
  XNode* GetMoreIcon(const std::string& window) const;  // none: it stands elsewhere
  void SetOpen(bool open) { bar_.SetVisible(open); }
  void UseTop(const std::string& panel, bool on);
  bool IsFolded() const { return is_folded_; }

 private:
  void Arrange(const std::vector<MainuiIcon*>& wanted);
  void Fold(bool fold);
  void FlushMore();
  Own<MainuiIcons> icons_;
  std::vector<MainuiIcon*> wanted_, rest_;  // the rest has no room
  std::set<std::string> panels_;            // in the middle of the upper edge
  bool is_folded_ = false, folds_ = false;  // it is, or will soon
  int fold_timer_ = 0;
  Node bar_, more_;
};
