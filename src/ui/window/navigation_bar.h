// Tabs for any window. They are like those of BigWindow, but each may open another window.
//
//   tabs = New<NavigationBar>(this);
//   tabs->SetStyle({.x = 40, .y = 620, .vertical = false});
//   tabs->SetData({"Shop#Hot", "Vip"});
//   tabs->AutoSelectTab();                        // each time the window shows
#pragma once
#include "ui/window/page_tabs.h"
#include "ui/window/tab_skins.h"

class NavigationBar : public Object, public PageTabs {
 public:
  struct Style {
    int type = 0;  // 0: tabs have a text; 1: the whole tab is a picture; 2: a picture in place of the text
    float x = 1080, y = 635;
    std::optional<float> remindX, remindY;
    Node parent;  // default: the window
    TabClass render = ClassOf<BigWinTabRender>();
    std::function<std::string(int index, ViewDef* def)> GetTabbarRes;  // the name or picture of a tab
    std::string fullRes, btnRes = "toggle_2_normal";
    float txtSize = 22;
    bool vertical = true;
    float interval = 8;
    Point txtOffset;
    int selectAppear = 0;
    bool isScroll = false;
    float scrollW = 101, scrollH = 590;
  };

  explicit NavigationBar(BaseView* target, int cond_type = 1);
  void SetStyle(Style look);  // call it first
  void SetData(std::vector<ViewKey> tabs);
  void AutoSelectTab() { FollowPages(); }
  Node GetToggleByIndex(int index) const { return tabbar ? tabbar->GetToggle(index) : Node(); }
  int GetCurSelectIndex() const { return tabbar ? tabbar->GetCurSelectIndex() : 0; }

 protected:
  int GetDefaultSelect() override { return GetFirstToDo(); }
  std::string GetTabbarRes(int index) const override;
  TabClass GetTabbarRender() const override { return style_.render; }
  std::string GetTabbarBtnRes() const override { return style_.btnRes; }
  std::string GetFullTabbarBtnRes() const override;
  Node GetTabbarParent() const override {
    return style_.parent ? style_.parent : PageTabs::GetTabbarParent();
  }
  float GetTabbarX() const override { return style_.x; }
  float GetTabbarY() const override { return style_.y; }
  bool GetTabIsvertical() const override { return style_.vertical; }
  float GetTabbarIntervalV() const override { return style_.interval; }
  float GetTabbarIntervalH() const override { return 30; }
  float GetTabbarTxtSize() const override { return style_.txtSize; }
  Point GetTabbarTxtOffset() const override { return style_.txtOffset; }
  int GetTabbarSelectAppear() const override { return style_.selectAppear; }
  std::optional<float> GetTabbarRedX() const override { return style_.remindX; }
  std::optional<float> GetTabbarRedY() const override { return style_.remindY; }
  float GetScrollW() const override { return style_.scrollW; }
  float GetScrollH() const override { return style_.scrollH; }
  void TabbarCreate(Node parent, float x, float y, const Tabbar::Names& entries) override;

 private:
  Style style_;
};
