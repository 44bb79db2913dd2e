// The full-size window: a frame with a title and a close button, and beside it a tab for each page that its record
// has. Written are only the pages (sub_view.h):
//
//   class NobilityView : public BigWindow {};
//   VIEW("Nobility", NobilityView);
//
// ActWindow, ActWindow4 and ActWindow5 (act_window.h) look different and are written alike. A touch beside
// the window closes it, and it flies back to its button on the main interface.
#pragma once
#include "ui/window/page_tabs.h"

class BigWindow : public PopupView, public PageTabs {
 public:
  explicit BigWindow(Point place = {-20, -20});  // from the middle of the screen, with tabs beside it
  void Init() override;
  void Open(std::optional<int> index = {}) override;

  void CloseHelper() override;
  Node OnGetUiNode(const std::string& name) override;

 protected:
  void InitSkin() override;
  // Which pages it has, or which records have tabs; also what differs from other windows of its kind.
  virtual void InitTabbarData() { InitPagesDef(); }

  // The frame's layouts: its ground, the panel in the middle, what lies on top.
  void HideMidSkin();
  void InsertSkinTo(const Skin& skin, std::optional<int> place = {});  // else below what lies on top

  bool showMoneyBar = true;  // while it is open
  bool needFlyToBtn = true;

  void OnLoaded(int index) override;
  void OnShown(int index, bool has_just_loaded) override;
  void SetVisible(bool visible) override;
  void CleanRootNode() override;
  void OnResize() override;
  void UpdateLocalZOrder() override;
  void OnGameCondChange(Name cond) override;

 private:
  void ShowTitle();
  void ShowMoneyBar(bool show);
  void PlaceMoneyBar();
  void PlaceFrame();
  void ComeBack();

  const Point usual_off_pos_;
  Point lone_off_pos_;
  double flyingToBtnTimeOut_ = 0;
  bool has_money_bar_ = false;
};
