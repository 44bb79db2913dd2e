// Tabs of a page that has too many subpages: a button switches between groups of them. The record of the page lists the groups, and each
// child has the number of its group:
//
//   RoleInfoList = {groups = {{name = "总览"}, {name = "神装", combineCount = 1}}, Intro = {group = 1}, ChuanShi = {group = 2}}
//
// A group opens by `cond`, combineCount (server merges) and combineDay (days since the last one). Before that only its first page can be
// opened; in the last group not even that one. Pages without a class have no tab. The first group has only one page, and no tab.
//
//   lines = New<PageGroups>(this, view_def);  // at phTabs, with btnGroup
//   lines->SelectOpenPage();                  // each time the panel shows
#pragma once
#include "ui/list/tabbar.h"

class PageGroups : public Feature {
 public:
  PageGroups(Panel* panel, ViewDef* pages) : panel_(panel), pages_(pages) {}
  void Init() override;
  void SelectOpenPage();  // shows its group, and marks its tab

 private:
  bool IsGroupOpen(int group) const;
  std::vector<ViewKey> GetPages(int group) const;      // pages with a tab; none until the group opens
  std::vector<ViewKey> GetReachable(int group) const;  // pages that the button can open
  std::vector<ViewKey> GetAllPages(int group) const;   // also before the group opens
  ViewDef* GetFirst(int group) const;                  // its first page, also if that can't be opened yet
  // The next group with reachable pages; else the second one, whose page tells what it needs.
  int GetNext() const;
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
