// The tabs that a window has for its pages: what BigWindow, SubTabView and NavigationBar share. A tab stands
// for a record of the tree of windows and opens it; it has the record's name and red dot, and shows while its
// condition holds.
#pragma once
#include "ui/base_view.h"
#include "ui/list/scroll_tabbar.h"

class PageTabs {
 public:
  virtual ~PageTabs() = default;

  // --- a tab by its number, 0 when there is none ---
  int GetFirstCanOpen() const;  // whose condition holds
  int GetFirstRemind() const;   // and that has a red dot
  int GetFirstToDo() const;     // that one, or else the first that can open
  virtual int CheckPageOpen();  // whose page is open; it becomes the marked one

 protected:
  // Makes the pages that its record has, in that order, and gives each a tab. Those that nobody has built yet are left out.
  void InitPagesDef();
  void InitPagesDef(const std::vector<ViewKey>& pages);  // the same for some of them

  // The tabs end with what `owner` shows, and follow the pages of `window`.
  PageTabs(Object* owner, BaseView* window) : owner_(owner), window_(window) {}

  // --- settings ---
  std::vector<ViewKey> tabbar_group;   // none: there are no tabs
  std::optional<int> tabDefaultIndex;  // marked before a page is open; else the first
  bool tabbarOnScroll = false;         // for more tabs than there is room
  int condType = 1;  // 2: tabs stay while their condition fails, unless their record has a condType of 1

  // --- looks, to be overridden ---
  virtual std::string GetTabbarRes(int index) const;  // its title
  virtual TabClass GetTabbarRender() const;
  virtual std::string GetTabbarBtnRes() const { return "toggle_2_normal"; }  // among the common buttons
  virtual std::string GetFullTabbarBtnRes() const { return ResPath::GetCommonBtn(GetTabbarBtnRes()); }
  virtual Node GetTabbarParent() const { return window_->GetRootNode(); }
  virtual float GetTabbarX() const { return 1080; }
  virtual float GetTabbarY() const { return 645; }
  virtual bool GetTabIsvertical() const { return true; }
  virtual float GetTabbarIntervalV() const { return 8; }  // between tabs in a column
  virtual float GetTabbarIntervalH() const { return 0; }  // in a row
  virtual float GetTabbarTxtSize() const { return 24; }
  virtual Point GetTabbarTxtOffset() const { return {}; }
  virtual int GetTabbarSelectAppear() const { return 0; }  // 1: the chosen one's picture lies over the normal
  virtual std::optional<float> GetTabbarRedX() const { return {}; }  // of the red dot, in the tab
  virtual std::optional<float> GetTabbarRedY() const { return {}; }
  virtual float GetScrollW() const { return 160; }
  virtual float GetScrollH() const { return 590; }
  virtual int GetTabbarZorder() const { return Tabbar::kStripZ; }

  // --- what happens ---
  virtual int GetDefaultSelect() { return GetFirstCanOpen(); }  // opens when no page is open; 0: none
  virtual void OnTabChange(int index);                          // opens its page

  // --- making them ---
  virtual void InitTabbar();  // with the first nodes of the window
  virtual Own<Tabbar> GetTabbar() const;
  virtual void OnCreateTabbar(const Tabbar::Names& names);
  virtual void OnCreateTabbarByBtn(const Tabbar::Names& names, float width,
                                   float height);  // in a scroll view
  virtual void TabbarCreate(Node parent, float x, float y, const Tabbar::Names& names);
  void UpdateTabbarVisible();       // after a change of condType
  void FollowPages();               // marks the open page's tab, or opens a page
  virtual void OnTabbarComplete();  // scrolls the marked tab into view
  virtual void OnGameCondChange(Name cond);
  Node FindTab(const std::string& name) const;  // "tabbar2", for guides

  Own<Tabbar> tabbar;
  Weak<XScrollView> tabbarScroll;

 private:
  void SelectTab(int index);

  Object* owner_;
  BaseView* window_;
};
