// Tabs for the pages of a window, as BigWindow, SubTabView and NavigationBar have them. A tab opens a
// ViewDef, has its name and its red dot, and is visible while its condition holds.
#pragma once
#include "ui/base_view.h"
#include "ui/list/scroll_tabbar.h"

class PageTabs {
 public:
  virtual ~PageTabs() = default;

  // --- these return the number of a tab, 0 if there is none ---
  int GetFirstCanOpen() const;  // the first whose page can open
  int GetFirstRemind() const;   // the first of these with a red dot
  int GetFirstToDo() const;     // GetFirstRemind, or else GetFirstCanOpen
  virtual int CheckPageOpen();  // marks the tab of the open page

 protected:
  // Creates the pages of the window's record, in that order, and a tab for each. Pages without a class are left out.
  void InitPagesDef();
  void InitPagesDef(const std::vector<ViewKey>& pages);  // only these pages

  // `owner` owns the tabs, `window` has the pages.
  PageTabs(Object* owner, BaseView* window) : owner_(owner), window_(window) {}

  // --- settings ---
  std::vector<ViewKey> tabbar_group;   // empty: no tabs
  std::optional<int> tabDefaultIndex;  // marked before a page is open; default: the first
  bool tabbarOnScroll = false;         // for many tabs
  // 1: a tab is hidden while its condition fails. 2: it stays visible, and a press shows the condition. A tab whose record has condType 1
  // follows rule 1 even if this is 2.
  int condType = 1;

  // --- looks, to be overridden ---
  virtual std::string GetTabbarRes(int index) const;  // its title
  virtual TabClass GetTabbarRender() const;
  virtual std::string GetTabbarBtnRes() const { return "toggle_2_normal"; }  // for GetCommonBtn
  virtual std::string GetFullTabbarBtnRes() const { return ResPath::GetCommonBtn(GetTabbarBtnRes()); }
  virtual Node GetTabbarParent() const { return window_->GetRootNode(); }
  virtual float GetTabbarX() const { return 1080; }
  virtual float GetTabbarY() const { return 645; }
  virtual bool GetTabIsvertical() const { return true; }
  virtual float GetTabbarIntervalV() const { return 8; }  // between tabs in a column
  virtual float GetTabbarIntervalH() const { return 0; }  // in a row
  virtual float GetTabbarTxtSize() const { return 24; }
  virtual Point GetTabbarTxtOffset() const { return {}; }
  virtual int GetTabbarSelectAppear() const { return 0; }  // 1: the selected picture lies over the normal one
  virtual std::optional<float> GetTabbarRedX() const { return {}; }  // of the red dot, in the tab
  virtual std::optional<float> GetTabbarRedY() const { return {}; }
  virtual float GetScrollW() const { return 160; }
  virtual float GetScrollH() const { return 590; }
  virtual int GetTabbarZorder() const { return Tabbar::kStripZ; }

  // --- events ---
  virtual int GetDefaultSelect() { return GetFirstCanOpen(); }  // to open if no page is open; 0: none
  virtual void OnTabChange(int index);                          // opens its page

  // --- creation: InitTabbar calls the others once the window has loaded ---
  virtual void InitTabbar();
  virtual Own<Tabbar> GetTabbar() const;                    // a new tab bar
  virtual void OnCreateTabbar(const Tabbar::Names& names);  // places it
  // With tabbarOnScroll: places it in a scroll view.
  virtual void OnCreateTabbarByBtn(const Tabbar::Names& names, float width, float height);
  virtual void TabbarCreate(Node parent, float x, float y, const Tabbar::Names& names);  // adds the tabs

  void UpdateTabbarVisible();       // call it after a change of condType
  void FollowPages();               // marks the open page's tab, or opens a page
  virtual void OnTabbarComplete();  // scrolls the marked tab into view
  virtual void OnGameCondChange(Name cond);
  Node FindTab(const std::string& name) const;  // by the page's keys, or "tabbar2"; for guides

  Own<Tabbar> tabbar;
  Weak<XScrollView> tabbarScroll;

 private:
  void SelectTab(int index);

  Object* owner_;
  BaseView* window_;
};

// Opens on the first tab with a red dot: VIEW("Supreme", StartsAtRedDot<BigWindow>).
template <class Window>
class StartsAtRedDot : public Window {
 protected:
  int GetDefaultSelect() override { return this->GetFirstToDo(); }
};
