// The popups that tell of something new: items, equipment, functions, skills. Each is an AnnounceView
// (ui/notice/announce_view.h).
#pragma once
#include "feature.h"

class PopupCtrl : public BaseController {
  SINGLETON(PopupCtrl)

  // New functions, rows of `sys_open` and `special_sys_open`: announced by the role's level, or by their feature.
  void SetStartLevel(int level, int) { told_level_ = level; }  // earlier ones aren't announced
  void ShowLevel(int level);
  void DelayShowSpecial(const std::string& key);

 private:
  int told_level_ = 1;
  std::set<std::string> waiting_;
};
