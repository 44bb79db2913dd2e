// Tabs for the pages of a page when there are more than fit: in groups, of which one shows, with a button that leads to the next.
// The record of the page names its groups, and each child its own:
//
//   RoleInfoList = {groups = {{name = "总览"}, {name = "神装", combineCount = 1}}, Intro = {group = 1}, ChuanShi = {group = 2}}
//
// A group opens on a day or with the number of a merger of servers, or by a condition: combineDay, combineCount, cond. Until then
// the button leads to its first page alone, and past the last group. Pages that nobody has built have no tab, and a single page
// needs none.
//
//   lines = New<PageGroups>(this, view_def);  // at phTabs, with btnGroup; they show by themselves
#pragma once
#include "ui/list/tabbar.h"

class PageGroups : public Feature {
 public:
  PageGroups(Panel* panel, ViewDef* pages) : panel_(panel), pages_(pages) {}
  void Init() override;
  void Follow();  // the page that is open: call it whenever the panel shows

 private:
  bool IsGroupOpen(int group) const;
  std::vector<ViewKey> GetPages(int group) const;      // that have a tab
  std::vector<ViewKey> GetReachable(int group) const;  // to which the button leads
  std::vector<ViewKey> GetAllPages(int group) const;   // that can be opened
  int GetNext() const;                                 // of the groups that have some
  void Show(int group);
  void ScrollTo(int tab);
  void FlushButton();

  Panel* panel_;
  ViewDef* pages_;
  Node scroll_;
  Own<Tabbar> tabbar_;
  std::vector<ViewKey> shown_;
  int group_ = 0;
};
