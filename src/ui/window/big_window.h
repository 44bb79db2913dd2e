// The full-size window: a frame with a title, a close button and a tab for each page of its record. A feature writes only the pages
// (sub_view.h):
//
//   class NobilityView : public BigWindow {};
//   VIEW("Nobility", NobilityView);
//
// A window without pages puts its own layout into the frame, by InsertSkinTo in InitSkin.
//
// ActWindow, ActWindow4 and ActWindow5 (act_window.h) only look different. A tap beside the window closes it,
// and it flies back to its button on the main interface.
#pragma once
#include "ui/window/page_tabs.h"

class BigWindow : public PopupView, public PageTabs {
 public:
  explicit BigWindow(Point place = {-20, -20});  // from the middle of the screen; without tabs x is ignored
  void Init() override;
  void Open(std::optional<int> index = {}) override;

  void CloseHelper() override;
  Node OnGetUiNode(const std::string& name) override;

 protected:
  void InitSkin() override;
  // Creates the pages and chooses their tabs. Other settings of the window can be changed here, too.
  virtual void InitTabbarData() { InitPagesDef(); }

  // For InitSkin, after that of the base, which sets the layouts of the frame: background, middle panel, foreground.
  void HideMidSkin();
  // `place`: from 1, the lowest; default: directly below the foreground.
  void InsertSkinTo(const Skin& skin, std::optional<int> place = {});

  bool showMoneyBar = true;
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

  const Point off_pos_with_tabs_;
  Point off_pos_without_tabs_;
  double flyingToBtnTimeOut_ = 0;
  bool has_money_bar_ = false;
};
