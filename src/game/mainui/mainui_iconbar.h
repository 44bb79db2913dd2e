// The top bar: icons at the upper edge, in two lines from the right. Those without room are in a submenu
// behind the last button. While a panel is shown at the middle of the edge, the bar is folded to one column.
#pragma once
#include <set>

#include "game/mainui/mainui_icon.h"

class MainUiIconbar : public Object {
 public:
  void Create(Node parent);
  MainuiIcon* GetIcon(const std::string& window) const;  // null while hidden
  MainuiIcon* GetIcon(const std::string& window, int row) const;
  MainuiIcon* Find(const std::string& window) const { return icons_->Find(window); }
  XNode* GetMoreIcon(const std::string& window) const;  // null unless it is in the submenu
  bool HasRoomFor(const std::string& window) const;     // in the bar while that isn't folded
  void SetOpen(bool open) { bar_.SetVisible(open); }
  void UseTop(const std::string& panel, bool on);
  bool IsFolded() const { return is_folded_; }

 private:
  void Arrange(const std::vector<MainuiIcon*>& wanted);
  void Fold(bool fold);
  void FlushMore();
  Own<MainuiIcons> icons_;
  std::vector<MainuiIcon*> wanted_, rest_;  // `rest_`: in the submenu
  size_t room_ = 0;                         // icons in the bar while that isn't folded
  std::set<std::string> panels_;            // shown at the middle of the upper edge
  bool is_folded_ = false, folds_ = false;  // now, and after `fold_timer_`
  int fold_timer_ = 0;
  Node bar_, more_;
};
