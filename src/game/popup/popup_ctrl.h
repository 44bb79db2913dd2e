// The popups that tell of something new: items, equipment, functions, skills. Each is an AnnounceView
// (ui/notice/announce_view.h).
#pragma once
#include "feature.h"

class PopupCtrl : public BaseController {
  SINGLETON(PopupCtrl)
  void Init() override;

  // New functions, rows of SysOpenCfg: announced by the role's level, or by their feature.
  void SetStartLevel(int level, int) { told_level_ = level; }  // earlier ones aren't announced
  void ShowLevel(int level);
  void DelayShowSpecial(const std::string& key);
  // Whether the player has used it since the client was started.
  bool HasUsed(const ViewDef* window) const { return used_.contains(window); }
  bool HasUsedSkill(int skill) const { return used_skills_.contains(skill); }

 private:
  std::set<const ViewDef*> used_;
  std::set<int> used_skills_;
  int told_level_ = 1;
  std::set<std::string> waiting_;
};
