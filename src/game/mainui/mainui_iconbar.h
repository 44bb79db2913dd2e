// The buttons at the upper edge, in up to three lines from the right. What has no room there stands behind a
// last button, in a window of its own.
#pragma once
#include "game/mainui/mainui_icon.h"

class MainUiIconbar : public Object {
 public:
  void Create(Node parent);
  MainuiIcon* GetIcon(const std::string& window) const;  // none: it doesn't show
  MainuiIcon* GetIcon(const std::string& window, int row) const;
  MainuiIcon* Find(const std::string& window) const { return icons_->Find(window); }
  void SetOpen(bool open) { bar_.SetVisible(open); }

 private:
  void Arrange(const std::vector<MainuiIcon*>& shown);
  void FlushMore();
  Own<MainuiIcons> icons_;
  std::vector<MainuiIcon*> rest_;  // without room
  Node bar_, more_;
};
