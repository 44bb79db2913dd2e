// Variants of BigWindow: ActWindow for events, with tabs inside the frame on the left; ActWindow4 with a
// centred title and pennants as tabs; ActWindow5, a little smaller.
#pragma once
#include "ui/window/big_window.h"
#include "ui/window/tab_skins.h"

class ActWindow : public BigWindow {
 protected:
  void InitSkin() override;
  // With tabbarOnScroll: a blinking arrow below the tabs, which scrolls to the last one.
  void SetAddBtn(bool on) { isAddBtn_ = on; }

  TabClass GetTabbarRender() const override { return ClassOf<ActWinTabRender>(); }
  std::string GetTabbarBtnRes() const override { return "cz_tab_normal"; }
  float GetTabbarX() const override { return 104; }
  float GetTabbarY() const override { return 665; }
  float GetTabbarIntervalV() const override { return 2; }
  float GetTabbarTxtSize() const override { return tabbarOnScroll ? 22 : 24; }
  float GetScrollW() const override { return 148; }
  float GetScrollH() const override { return 450; }
  Point GetTitlePos() const override { return {180, 695}; }

  void OnCreateTabbarByBtn(const Tabbar::Names& names, float width, float height) override;

 private:
  void OnClickArrow();
  bool isAddBtn_ = false;
};

class ActWindow4 : public BigWindow {
 protected:
  ActWindow4() : BigWindow({0, -20}) {}
  void InitSkin() override;

  TabClass GetTabbarRender() const override { return ClassOf<ActWin4TabRender>(); }
  std::string GetTabbarBtnRes() const override { return "toggle_5_normal"; }
  float GetTabbarX() const override { return 1090; }
  float GetTabbarY() const override { return 660; }
  float GetTabbarIntervalV() const override { return -20; }
  float GetTabbarTxtSize() const override { return 22; }
  Point GetTitlePos() const override { return {580, 700}; }
};

class ActWindow5 : public BigWindow {
 protected:
  ActWindow5() : BigWindow({-60, -30}) {}
  void InitSkin() override;

  TabClass GetTabbarRender() const override { return ClassOf<ActWin5TabRender>(); }
  std::string GetTabbarBtnRes() const override { return "toggle_6_normal"; }
  float GetTabbarX() const override { return 1078; }
  float GetTabbarY() const override { return 600; }
  float GetTabbarIntervalV() const override { return 10; }
  Point GetTitlePos() const override { return {600, 665}; }
};
