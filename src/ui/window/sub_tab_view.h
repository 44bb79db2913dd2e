// A page with tabs of its own for subpages, in a row at the top. It is written like a BigWindow:
//
//   class FusePage : public SubTabView {
//     void InitSkin() override { config_tab = {{"common_win2_cfg", 4}}; }  // background of the subpages
//   };
#pragma once
#include "ui/sub_view.h"
#include "ui/window/page_tabs.h"

class SubTabView : public SubView, public PageTabs {
 public:
  SubTabView() : PageTabs(this, this) {}
  void Init() override;
  Node OnGetUiNode(const std::string& name) override;

 protected:
  virtual void InitTabbarData() { InitPagesDef(); }   // creates the pages and chooses their tabs
  virtual float GetTabInterval() const { return 0; }  // between tabs

  TabClass GetTabbarRender() const override { return ClassOf<TabbarBtn>(); }
  std::string GetTabbarBtnRes() const override { return "ty_nav2"; }
  float GetTabbarX() const override { return 72; }
  float GetTabbarY() const override { return 615; }
  bool GetTabIsvertical() const override { return false; }
  float GetTabbarIntervalV() const override { return GetTabInterval(); }
  float GetTabbarIntervalH() const override { return GetTabInterval(); }
  float GetTabbarTxtSize() const override { return 22; }
  float GetScrollW() const override { return 101; }

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void SetVisible(bool visible) override;

 private:
  void ShowTabs(bool show);
};

using SubTabsAtRedDot = StartsAtRedDot<SubTabView>;
